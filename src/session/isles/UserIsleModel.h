#pragma once

#include "data/player/UserData.h"
#include "engine/Geometry.h"
#include "session/isles/BaseIsleModel.h"
#include "session/isles/IMonsterSource.h"
#include "session/isles/WorldControllerEvents.h"

class AccountDataDecorator;
namespace protocol::consts {
enum Resources : int;
}
namespace protocol::dic {
class IsleInfoDic;
}
namespace protocol::world {
class MonsterInfo;
class ProtoGetUserIsleInfoAns_IsleInformation;
}  // namespace protocol::world

namespace world {

class ClanData;

/// Stands on an isle whose owner has this premium account.
struct UserIsleAccountMarkerData {
  Ref<AccountDataDecorator> Account;
  /// From the middle of the isle, y up.
  Vector2 Position;
};

/// A player's isle as the server tells of it, and what is made of that.
class UserIsleModel final : public BaseIsleModel, public IMonsterSource {
 public:
  using Information = protocol::world::ProtoGetUserIsleInfoAns_IsleInformation;

  /// `accounts`: those that have a marker.
  UserIsleModel(Ref<UserData> owner, Ref<UserData> loggedUser,
                std::vector<Ref<AccountDataDecorator>> accounts, Ref<IDictProvider> dictProvider,
                Ref<IGame> game);
  ~UserIsleModel() override;
  void Dispose() override;

  /// Empty until the server has told of the isle.
  const Shared<Information>& IsleInformation() const { return _information; }
  /// Held, not copied. Makes all buildings anew.
  void SetIsleInformation(Shared<Information> information);
  /// Empty for an unknown kind of isle.
  const Row<protocol::dic::IsleInfoDic>& IsleInfoDic() const { return _isleInfoDic; }
  /// The clan's isle behind this one, empty if there has never been one.
  const Ref<ClanData>& BackClanData() const { return _backClanData; }

  uint64_t OwnerId() const override { return Id(); }
  /// The monster, or the time until the next one; empty if there will be none.
  Ref<MonsterData> Monster() const override;
  /// The monster is one of many, which come one after the other.
  bool IsHorde() const { return _isHorde; }
  /// Only once the server has told of the isle; empty takes the monster away.
  void SetMonster(const protocol::world::MonsterInfo* monster);

  /// The player has paid for the fruit here.
  bool IsLicenceSpent() const;
  void SetLicenceSpent();
  /// The fruit has turned to diamonds.
  bool IsDiamondIsle() const;
  void SetDiamondIsle();
  protocol::consts::Resources IsleBonusResourceType() const;

  double BuildingCancelRecoilCoeff() const;

  const std::vector<UserIsleAccountMarkerData>& CurrentAccountMarkers() const { return _markers; }
  /// Takes them from what the server has told of the isle.
  void ResetAccountMarkers();
  /// Takes them from the owner's accounts; false if they are the same.
  bool UpdateAccountMarkers();

 private:
  void AddAccountMarker(const Ref<AccountDataDecorator>& account);

  std::vector<Ref<AccountDataDecorator>> _accounts;
  std::vector<UserIsleAccountMarkerData> _markers;
  Shared<Information> _information;
  Row<protocol::dic::IsleInfoDic> _isleInfoDic;
  Ref<ClanData> _backClanData;
  Ref<MonsterData> _monster;
  bool _isHorde = false;
};

class UserIsleEvents final : public BaseIsleEvents {
 public:
  Event<MonsterChangeReason> MonsterChangedEvent;
  Event<> MonsterFlewAwayEvent;
  // With the decoration's or the animation's id.
  Event<uint32_t> DecorationAddedEvent;
  Event<uint32_t> DecorationRemovedEvent;
  Event<uint32_t> AnimationStartedEvent;
  Event<> AccountMarkersChangedEvent;
  /// The look of the building of this type.
  Event<uint32_t> IsleViewChangedEvent;
  /// By its place, from 1.
  Event<uint32_t> IsleBonusCollectedEvent;
  Event<> DiamondIsleFoundEvent;
};

}  // namespace world
