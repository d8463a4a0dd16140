/*
 * Remembers which isle is the current one, finds cached isles by id and reads world settings from
 * the static tables. SetCurrentIsle is the one place that writes the isle, its kind and its view
 * as a player's isle, so the three agree.
 */
#include "session/isles/WorldModel.h"

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/Names.h"

using namespace protocol::consts;

namespace world {

WorldModel::WorldModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)), _game(std::move(game)) {}

WorldModel::~WorldModel() = default;

void WorldModel::Dispose() {
  _game = nullptr;
  AbstractModel::Dispose();
}

void WorldModel::SetCurrentIsle(Ref<IIsle> isle) {
  _locationType = isle ? isle->LocationType() : UNKNOWN_LOCATION_TYPE;
  // Has to come before the move below, which empties `isle`. For an isle of another kind the
  // result is empty.
  _currentUserIsle = As<UserIsle>(isle);
  _currentIsle = std::move(isle);
}

uint64_t WorldModel::GetCurrentLocationId() const {
  if (!_currentIsle) {
    throw std::logic_error("WorldModel: no isle is the current one");
  }
  return _currentIsle->Id();
}

bool WorldModel::IsAtHome() const { return _currentUserIsle && _currentUserIsle->Id() == User()->UserId(); }

Ref<UserIsle> WorldModel::GetUserIsle(uint64_t userId) const {
  // The player's own isle is held outside of the heap, so it is tried first.
  return OwnUserIsle && OwnUserIsle->Id() == userId ? OwnUserIsle : UserIsleHeap->GetIsle(userId);
}

Ref<AbstractIsle> WorldModel::GetIsleByTypeAndId(LocationTypes type, uint64_t id) const {
  switch (type) {
    case USER_ISLE:
      return GetUserIsle(id);
    case CLAN_ISLE:
      return GetClanIsle(id);
    default:
      Debug::LogWarning("WorldModel: @GetIsleByTypeAndId unsupported isle location: {0}",
                        protocol::ProgramName(type));
      return {};
  }
}

int32_t WorldModel::CacheTtl() const {
  // Zero stands for "not read yet"; a table value of 0 would be looked up again at each call.
  if (_cacheTtl == 0) {
    _cacheTtl = DictExt::GetIntParameter(Dictionaries(), "user_isle_cache_ttl");
  }
  return _cacheTtl;
}

double WorldModel::BuildingCancelRecoilCoeff() const {
  return DictExt::GetDoubleParameter(Dictionaries(), "building_cancel_recoil");
}

Dicts WorldModel::Dictionaries() const { return _game->Get<IDictProvider>()->D(); }

}  // namespace world
