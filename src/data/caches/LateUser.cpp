#include "data/caches/LateUser.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "engine/Time.h"
#include "framework/app/Game.h"

/// Whoever is missed in one frame: a rating asks for all its captains at once.
class LateUsers final : public Object {
 public:
  static void Request(CacheManager& caches, const Ref<LateUser>& user) {
    static Weak<LateUsers> latest;
    auto batch = latest.Lock();
    if (!batch || batch->_frame != Time::Frame()) {
      batch = Make<LateUsers>();
      latest = batch;
    }
    batch->_missing.push_back(user);
    caches.GetEndOfFrameCacheRequestAccumulator(caches.UsersBasic())
        ->GetData({batch, &LateUsers::HandleUsers}, {user->Id()});
  }

 private:
  void HandleUsers(int64_t, const std::vector<Ref<UserData>>& users) {
    for (const auto& late : std::exchange(_missing, {})) {
      const auto found =
          std::ranges::find(users, late->Id(), [](const auto& user) { return user->UserId(); });
      if (found != users.end() && *found != late->_user) {
        late->_user = *found;
        late->ChangedEvent();
      }
    }
  }

  const int32_t _frame = Time::Frame();
  std::vector<Ref<LateUser>> _missing;
};

void LateUser::OnMade() {
  if (const auto caches = Game::Find<CacheManager>()) {
    // Perhaps as he was a while ago: then the same object gets what is new.
    _user = caches->UsersBasic()->Find(_id);
    LateUsers::Request(*caches, Ref<LateUser>(this));
  }
}
