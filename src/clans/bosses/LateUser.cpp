/*
 * Takes whatever user the cache finds at once, then asks for the data at the frame's end and
 * raises ChangedEvent only when a different object arrives.
 */
#include "clans/bosses/LateUser.h"

#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"

void boss::LateUser::OnMade() {
  if (const auto caches = Game::Find<CacheManager>()) {
    _user = caches->UsersBasic()->Find(_id);
    caches->GetEndOfFrameCacheRequestAccumulator(caches->UsersBasic())
        ->GetData({this, &LateUser::HandleUsers}, {_id});
  }
}

void boss::LateUser::HandleUsers(int64_t, const std::vector<Ref<UserData>>& users) {
  if (!users.empty() && users.front() != _user) {
    _user = users.front();
    ChangedEvent();
  }
}
