/*
 * Keeps the bosses by id, each id once, and makes and disposes of their instances. `AddBoss`
 * builds one from the server's record and the static data, `RemoveBoss` takes it out, and
 * `GetBoss` gives null for an unknown id.
 */
#include "clans/bosses/BossModel.h"

#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "protocol/ModBoss.pb.h"

namespace boss {

BossModel::BossModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)), _game(std::move(game)) {}

// `AddBoss` can't make a boss after this, as it needs `_game`.
void BossModel::Dispose() {
  AbstractModel::Dispose();
  _game = nullptr;
}

Ref<BossInstance> BossModel::GetBoss(int64_t id) const {
  const auto found = _storage.find(id);
  return found == _storage.end() ? Ref<BossInstance>() : found->second;
}

int32_t BossModel::TotalNotificationNum() const {
  int32_t sum = 0;
  for (const auto& [id, instance] : _storage) {
    sum += instance->Model()->NumNotifications();
  }
  return sum;
}

// A known boss comes back as he was, without taking `info` over. Null means that
// `BossInfo::Create` gave nothing.
Ref<BossInstance> BossModel::AddBoss(const Shared<protocol::boss::InstanceInfo>& info) {
  if (const auto known = GetBoss(info->id())) {
    Debug::LogWarning("BossModel: @AddBoss boss with id {0} already exist", info->id());
    return known;
  }
  const auto dicts = _game->Get<IDictProvider>();
  const auto bossInfo = BossInfo::Create(info->type(), info->category(), *dicts);
  if (!bossInfo) {
    return {};
  }
  Debug::Log("BossModel: Add boss {0}", info->id());
  return _storage[info->id()] = Make<BossInstance>(Make<BossInstanceModel>(dicts, User(), bossInfo, info));
}

void BossModel::RemoveBoss(const Ref<BossInstance>& instance) {
  const int64_t id = instance->Model()->Id();
  // Disposed only if its id was stored, so a second removal just warns.
  if (_storage.erase(id)) {
    instance->Dispose();
  } else {
    Debug::LogWarning("BossModel: @RemoveBoss boss with id {0} not exist in model", id);
  }
}

}  // namespace boss
