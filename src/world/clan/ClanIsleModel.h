#pragma once

#include "session/isles/BaseIsleModel.h"

class BackTime;
namespace protocol::dic {
class ClanCultDic;
}
namespace protocol {
class ResourceSet;
}
namespace protocol::clanIsle {
class ProtoGetIsleInfoAns_ClanIsleInformation;
}

namespace world {

class ClanBuildingData;
class ClanData;

/// Whose colours the clan's isle has: its cult's, or its hand's where the cult has none.
Row<protocol::dic::ClanCultDic> CultOfIsle(const ClanData& clan, const Dicts& dicts);

/// A clan's isle as the server tells of it, and what is made of that. `User()` is who plays.
class ClanIsleModel final : public BaseIsleModel {
 public:
  using Information = protocol::clanIsle::ProtoGetIsleInfoAns_ClanIsleInformation;

  ClanIsleModel(Ref<UserData> loggedUser, Ref<world::ClanData> clanData, Ref<IDictProvider> dictProvider,
                Ref<IGame> game);
  ~ClanIsleModel() override;

  const Ref<world::ClanData>& ClanData() const { return _clanData; }
  /// It is the isle of the player's own clan.
  bool IsOwn() const;
  /// He leads this clan, so he builds here.
  bool IsHead() const;

  /// Empty until the server has told of the isle.
  const Shared<Information>& IsleInformation() const { return _information; }
  /// Held, not copied. Makes all buildings anew.
  void SetIsleInformation(Shared<Information> information);

  /// Until the golem has recovered; there from the isle's information on.
  const Ref<BackTime>& GolemRecoveryBacktime() const { return _golemRecoveryBacktime; }
  void SetGolemRecoveryBacktime(uint32_t milliseconds);
  /// He recovers, so nobody can attack him.
  bool GolemHasShield() const;
  /// Empty if the isle has no place for him.
  Ref<ClanBuildingData> GolemBuildingData() const;

  double BuildingCancelRecoilCoeff() const;
  /// What comes back if the work on the building is cancelled; nothing without a price.
  protocol::ResourceSet GetCancelImproveMoneyBack(uint32_t buildingType) const;

  // In the look of the clan's cult; "" for an unknown one.

  std::string GetBgAssetId() const;
  std::string GetGolemBubbleAssetId() const;

 private:
  Ref<world::ClanData> _clanData;
  Shared<Information> _information;
  Ref<BackTime> _golemRecoveryBacktime;
};

class ClanIsleEvents final : public BaseIsleEvents {
 public:
  /// His shield is up, or down.
  Event<> GolemStateChangedEvent;
};

}  // namespace world
