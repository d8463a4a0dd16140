/*
 * Holds the state of one player and raises events when it changes. Nick, level, gender, looks and
 * cult are written into the shared record itself, so its other holders see them too; experience,
 * counts and money live in fields of their own. The setters store the value before they raise its
 * event, so a listener already reads the new one. A whole new record comes in through
 * `SetUserInfo`, which compares nothing but the level.
 */
#include "data/player/UserData.h"

#include <algorithm>
#include <limits>

#include "data/clans/ClanData.h"
#include "data/cost/ResourceSetExt.h"
#include "data/tables/DictExt.h"
#include "framework/cost/MoneyUtils.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"

using protocol::ResourceSet;

namespace {

/// Seconds over which changes of the counters are gathered.
constexpr float TRIGGER_DELAY = 0.1f;
/// The account that the client makes without asking.
constexpr uint32_t QUICK_ACCOUNT = 111;

}  // namespace

UserData::UserData(Shared<protocol::UserInfo> userInfo)
    : _userInfo(std::move(userInfo)),
      _triggers(Make<TriggersAccumulator>(TRIGGER_DELAY)),
      _accounts(Make<AccountsStorage>()) {}
UserData::~UserData() = default;

// Looks and cult are found by the ids in the record, which must not be null. They are set
// directly, so no event is raised.
Ref<UserData> UserData::Create(Shared<protocol::UserInfo> userInfo, const IDictProvider& provider) {
  auto user = Make<UserData>(std::move(userInfo));
  user->_apr = provider.WrappersStorage()->AprDicStorage->GetWrapper(user->_userInfo->apr_id());
  user->_cultDic = DictExt::GetCult(provider.D(), user->CultId());
  return user;
}

void UserData::SetUserInfo(Shared<protocol::UserInfo> value) {
  // The old record is held until the levels have been compared. Passing the same object again
  // after changing it in place raises nothing, since both sides are then one record.
  const auto before = std::exchange(_userInfo, std::move(value));
  if (!before || !_userInfo) {
    return;
  }
  UpdatePremiumExp();
  if (before->level() != _userInfo->level()) {
    OnUserLevelChangedEvent();
  }
}

void UserData::UpdatePremiumExp() {
  // Widened so that signed and unsigned numbers aren't compared. With a minimum of 10, level 9
  // gives false and level 10 true; a minimum of -1 gives true at level 0 already.
  IsPremiumExp = PremiumExpMinLevel < 0 || int64_t{Level()} >= PremiumExpMinLevel;
}

uint64_t UserData::UserId() const { return _userInfo->user_id(); }
uint32_t UserData::CultId() const { return _userInfo->cult_id(); }
uint32_t UserData::RankId() const { return _userInfo->rank_id(); }
uint64_t UserData::ClanId() const { return _userInfo->clan_info().clan_id(); }

bool UserData::IsClanHead() const {
  // False as well while the clan or its head isn't known.
  return ClanData && ClanData->HeadUser && ClanData->HeadUser->UserId() == UserId();
}

bool UserData::IsSigninConfirmed() const {
  // With no accounts at all this is false.
  return std::ranges::any_of(RefAccounts,
                             [](const auto& account) { return account->ref_id() != QUICK_ACCOUNT; });
}

const std::string& UserData::Nick() const { return _userInfo->nick(); }

void UserData::SetNick(const std::string& value) {
  if (value != Nick()) {
    _userInfo->set_nick(value);
    OnUserNickChangedEvent();
  }
}

uint32_t UserData::Level() const { return _userInfo->level(); }

void UserData::SetLevel(uint32_t value) {
  if (value == Level()) {
    return;
  }
  _userInfo->set_level(value);
  // Raised before the premium flag is brought up to date. A listener that needs `IsPremiumExp`
  // belongs on the level event, which comes after it.
  OnUserInfoChangedEvent();
  UpdatePremiumExp();
  OnUserLevelChangedEvent();
}

uint32_t UserData::Gender() const { return _userInfo->gender(); }

void UserData::SetGender(uint32_t value) {
  if (value != Gender()) {
    _userInfo->set_gender(value);
    OnUserGenderChangedEvent();
  }
}

void UserData::SetApr(Ref<AprDicWrapper> value) {
  // Needs a wrapper with data. The id is written each time, while the event depends on whether the
  // wrapper is another object.
  _userInfo->set_apr_id(value->Data()->apr_id());
  if (std::exchange(_apr, std::move(value)) != _apr) {
    OnUserAprChangedEvent(_apr);
  }
}

void UserData::SetCult(Row<protocol::dic::CultDic> value) {
  // Rows are compared, not cult ids. A differing row must not be null, as its id goes into the
  // record.
  if (value != _cultDic) {
    _cultDic = std::move(value);
    _userInfo->set_cult_id(_cultDic->cult_id());
    OnUserCultChangedEvent(_cultDic);
  }
}

void UserData::SetExperience(int64_t value) {
  if (std::exchange(_experience, value) != value) {
    OnUserExperienceChangedEvent();
  }
}

void UserData::SetLicenseCount(uint32_t value) {
  if (const uint32_t before = std::exchange(_licenseCount, value); before != value) {
    OnUserLicenseCountChangedEvent(before, value);
  }
}

void UserData::SetTreeLevel(uint32_t value) {
  if (std::exchange(_treeLevel, value) != value) {
    OnUserTreeLevelChangedEvent();
  }
}

void UserData::SetMoney(const ResourceSet& value) {
  // A new object replaces the old balance, so whoever still holds the old one sees it unchanged.
  const auto before = std::exchange(_money, std::make_shared<ResourceSet>(value));
  // The first balance is no gain. What isn't a number marks the currencies that not everybody has.
  constexpr double NONE = std::numeric_limits<double>::quiet_NaN();
  // An amount that goes from 100 to 130 is told as 30, and from 130 to 80 as -50.
  const ResourceSet delta =
      before ? ResourceSetExt::GetDelta(*before, value) : MoneyUtils::Create(0, 0, 0, NONE, NONE);
  if (!ResourceSetExt::IsZero(delta)) {
    BalanceChangedEvent(*_money, delta);
  }
}

void UserData::SetRawUserSkills(const protocol::main::ProtoSkillsChangedEvt& value) {
  _skillsData.SetRawData(value);
  // Raised for each message without comparing, even while a source is still missing and the sums
  // haven't been worked out.
  UserSkillsChangedEvent();
}
