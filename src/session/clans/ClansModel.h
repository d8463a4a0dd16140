#pragma once

#include <vector>

#include "data/tables/IDictProvider.h"
#include "framework/AbstractModel.h"
#include "session/clans/TreasuryData.h"

class IUserInfoWrapper;
namespace protocol {
class BuildingInfo;
class RestrictionInfo;
class UserInfo;
}  // namespace protocol
namespace protocol::clanIsle {
class ProtoGetIsleInfoAns_ClanIsleInformation;
}  // namespace protocol::clanIsle
namespace protocol::consts {
enum ClanBuildingTypes : int;
}

/// The player's own clan, for as long as the game runs. All features read it here; nobody keeps a membership
/// of his own.
class ClansModel final : public AbstractModel {
 public:
  using IsleInformation = protocol::clanIsle::ProtoGetIsleInfoAns_ClanIsleInformation;

  /// `users` may be none, in tests: then there is no golem.
  ClansModel(Ref<UserData> user, Ref<IDictProvider> dictionaries, Ref<IUserInfoWrapper> users);
  ~ClansModel() override;
  void Dispose() override;

  /// 0 without a clan.
  uint64_t OwnClanId() const { return _ownClanId; }
  void SetClanId(uint64_t id) { _ownClanId = id; }
  /// None without a clan, and until the server has told of it.
  const Ref<TreasuryData>& Treasury() const { return _treasury; }
  void SetTreasury(Ref<TreasuryData> treasury);
  /// The treasury for prices and their buttons, whichever clan that is.
  const Ref<BalancePayer>& Payer() const { return _payer; }
  /// The clan's isle as the server has told it last. The isle in the sky may have the same record. None
  /// without a clan, and until the server has told of it.
  const Shared<IsleInformation>& ClanIsleInfo() const { return _clanIsleInfo; }
  /// None before the clan has one.
  const Ref<UserData>& GolemUserData() const { return _golemUserData; }

  /// The clan's isle tells that the player is its head.
  bool IsHead() const;
  /// None without a clan.
  Shared<IsleInformation> TryGetOwnClanIsleInfo() const;
  /// None without a clan, and for what its isle has no place for.
  Shared<protocol::BuildingInfo> TryGetBuilding(protocol::consts::ClanBuildingTypes type) const;
  /// What founding a clan asks of a player's counters, and leading one. What can't be read asks nothing.
  std::vector<protocol::RestrictionInfo> GetClanCreationRestrictions() const;

  /// The player belongs to this clan; also when its golem is there.
  void SetOwnClanIsleInfo(Shared<IsleInformation> info);
  /// A newer record of the same clan.
  void UpdateOwnClanIsleInfo(Shared<IsleInformation> info) { _clanIsleInfo = std::move(info); }
  /// Somebody else leads it now.
  void SetHead(const protocol::UserInfo& head);
  /// He has none any more.
  void DissociateClanFromUser();

  /// The current static data.
  const Dicts& Dict() const { return _dictionaries->D(); }

 private:
  Ref<IDictProvider> _dictionaries;
  Ref<IUserInfoWrapper> _users;
  uint64_t _ownClanId = 0;
  Ref<TreasuryData> _treasury;
  Ref<BalancePayer> _payer;
  Shared<IsleInformation> _clanIsleInfo;
  Ref<UserData> _golemUserData;
};
