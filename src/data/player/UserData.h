#pragma once

#include <string>
#include <vector>

#include "data/player/AccountsStorage.h"
#include "data/player/IBalanceSource.h"
#include "data/player/UserSkillsData.h"
#include "data/tables/DictWrappers.h"

class TriggersAccumulator;
namespace protocol {
class RefAccountInfo;
class UserInfo;
namespace dic {
class CultDic;
class UserLevelDic;
}  // namespace dic
namespace main {
class MedalInfo;
}
}  // namespace protocol
namespace world {
class ClanData;
}

/// A player: whoever plays on this device, and everybody whom the client shows. The users cache keeps one
/// object for each, so "the same player" is the same object.
class UserData final : public Object, public IBalanceSource {
 public:
  /// The record is held, not copied.
  static Ref<UserData> Create(Shared<protocol::UserInfo> userInfo, const IDictProvider& provider);
  explicit UserData(Shared<protocol::UserInfo> userInfo);
  ~UserData() override;

  const Shared<protocol::UserInfo>& UserInfo() const { return _userInfo; }
  /// For the users cache: a newer record of this player. Only another level is told of.
  void SetUserInfo(Shared<protocol::UserInfo> value);

  uint64_t UserId() const;
  uint32_t CultId() const;
  uint32_t RankId() const;
  /// 0 without a clan.
  uint64_t ClanId() const;
  bool IsClanHead() const;
  /// The player can log in from another device, too.
  bool IsSigninConfirmed() const;

  // Setting one of these raises its event, if it is another value.

  const std::string& Nick() const;
  void SetNick(const std::string& value);
  uint32_t Level() const;
  void SetLevel(uint32_t value);
  uint32_t Gender() const;
  void SetGender(uint32_t value);
  const Ref<AprDicWrapper>& Apr() const { return _apr; }
  void SetApr(Ref<AprDicWrapper> value);
  const Row<protocol::dic::CultDic>& CultDic() const { return _cultDic; }
  void SetCult(Row<protocol::dic::CultDic> value);
  int64_t Experience() const { return _experience; }
  void SetExperience(int64_t value);
  uint32_t LicenseCount() const { return _licenseCount; }
  void SetLicenseCount(uint32_t value);
  uint32_t TreeLevel() const { return _treeLevel; }
  void SetTreeLevel(uint32_t value);
  const Shared<const protocol::ResourceSet>& Money() const override { return _money; }
  void SetMoney(const protocol::ResourceSet& value);

  const UserSkillsData& SkillsData() const { return _skillsData; }
  /// What a message lacks stays as it was.
  void SetRawUserSkills(const protocol::main::ProtoSkillsChangedEvt& value);
  const Shared<const protocol::main::ProtoSkillsChangedEvt>& RawUserSkills() const {
    return _skillsData.RawData();
  }

  /// The player's counters.
  const Ref<TriggersAccumulator>& Triggers() const { return _triggers; }
  /// The premium accounts.
  const Ref<AccountsStorage>& Accounts() const { return _accounts; }

  // The users cache fills these in.

  std::vector<Shared<protocol::main::MedalInfo>> Medals;
  bool HideMedals = false;
  bool HideAprs = false;
  /// The accounts by which the player logs in.
  std::vector<Shared<protocol::RefAccountInfo>> RefAccounts;
  Ref<world::ClanData> ClanData;

  // And these the player's own controller.

  /// Other players of the same person.
  std::vector<uint64_t> AdditionalUserIds;
  Row<protocol::dic::UserLevelDic> LevelDic;
  /// From this level on, wins give premium experience; below 0 always.
  int32_t PremiumExpMinLevel = 0;
  bool IsPremiumExp = false;

  /// By `SetLevel` only.
  Event<> OnUserInfoChangedEvent;
  Event<> OnUserLevelChangedEvent;
  Event<> OnUserNickChangedEvent;
  Event<> OnUserGenderChangedEvent;
  Event<const Ref<AprDicWrapper>&> OnUserAprChangedEvent;
  Event<const Row<protocol::dic::CultDic>&> OnUserCultChangedEvent;
  Event<> OnUserExperienceChangedEvent;
  /// The old and the new count.
  Event<uint32_t, uint32_t> OnUserLicenseCountChangedEvent;
  Event<> OnUserTreeLevelChangedEvent;
  Event<> UserSkillsChangedEvent;

 private:
  void UpdatePremiumExp();

  Shared<protocol::UserInfo> _userInfo;
  Ref<AprDicWrapper> _apr;
  Row<protocol::dic::CultDic> _cultDic;
  int64_t _experience = 0;
  uint32_t _licenseCount = 0;
  uint32_t _treeLevel = 0;
  Shared<const protocol::ResourceSet> _money;
  UserSkillsData _skillsData;
  Ref<TriggersAccumulator> _triggers;
  Ref<AccountsStorage> _accounts;
};
