#pragma once

#include <string>
#include <vector>

#include "data/tables/Row.h"

class BackTime;
class UserData;
namespace protocol {
class ClanInfo;
class ResourceSet;
}  // namespace protocol
namespace protocol::dic {
class ClanCultDic;
class ClanLeagueDic;
class ClanRestrictionDic;
class CultDic;
}  // namespace protocol::dic

namespace world {

/// Something that a clan may not do for a while.
struct ClanCurseData {
  /// Empty for an unknown kind.
  Row<protocol::dic::ClanRestrictionDic> ClanRestrictionDic;
  Ref<::BackTime> BackTime;
};

/// A clan as all features show it. A fraction is a clan that stands for a whole hand: the right one has the
/// cults 1 to 3, the left one 4 to 6.
class ClanData final : public Object {
 public:
  /// The record is held, not copied.
  static Ref<ClanData> Create(Shared<protocol::ClanInfo> clanInfo, const Dicts& dicts);
  ~ClanData() override;

  uint64_t ClanId() const;
  const Shared<protocol::ClanInfo>& ClanInfo() const { return _clanInfo; }
  /// A newer record of this clan.
  void SetClanInfo(Shared<protocol::ClanInfo> clanInfo, const Dicts& dicts);

  bool IsFraction() const;
  bool IsLeftHandClan() const;
  bool IsRightHandClan() const;
  static bool GetIsFraction(uint32_t flags) { return flags & 1; }
  static bool GetIsLeftHandClan(uint32_t flags, uint32_t cultId) {
    return GetIsFraction(flags) && IsPartOfLeftHandClan(cultId);
  }
  static bool GetIsRightHandClan(uint32_t flags, uint32_t cultId) {
    return GetIsFraction(flags) && IsPartOfRightHandClan(cultId);
  }
  static bool IsPartOfLeftHandClan(uint32_t cultId) { return cultId > 3; }
  static bool IsPartOfRightHandClan(uint32_t cultId) { return cultId < 4; }
  /// Whether players of this cult may belong to the clan.
  bool ContainsCult(uint32_t cultId) const;

  bool HasCreditDebt() const;
  /// Takes these bits away and returns what is left.
  uint32_t ClearTreasuryFlag(uint32_t flag);

  // These rows are empty if the static data lacks them.

  /// The cult of the clan, or its hand.
  const Row<protocol::dic::ClanCultDic>& ClanCultDic() const { return _clanCultDic; }
  /// The hand; empty if the clan isn't a fraction.
  Row<protocol::dic::ClanCultDic> TryGetFractionCultDic() const;
  const Row<protocol::dic::CultDic>& CultDic() const { return _cultDic; }
  const Row<protocol::dic::ClanLeagueDic>& ClanLeagueDic() const { return _clanLeagueDic; }
  std::string GetClanCultIconAssetId() const;

  /// Those that still last.
  const std::vector<ClanCurseData>& Restrictions();

  /// What joining a clan costs whose ziggurat has this level; empty for an unknown level.
  static Shared<const protocol::ResourceSet> GetJoinPrice(uint32_t zigguratLevel, const Dicts& dicts);

  /// Set by whoever learns them. The users cache keeps them: the head's own record leads here.
  Weak<UserData> HeadUser;
  Weak<UserData> Golem;

 private:
  Shared<protocol::ClanInfo> _clanInfo;
  Row<protocol::dic::ClanCultDic> _clanCultDic;
  Row<protocol::dic::CultDic> _cultDic;
  Row<protocol::dic::ClanLeagueDic> _clanLeagueDic;
  std::vector<ClanCurseData> _restrictions;
};

}  // namespace world
