/*
 * Mirrors the player's data into analytics user properties. When the user data is initialised,
 * SetAll sends nearly the whole profile; after that, each change event calls the setter for the
 * part that has changed. Most setters only read UserData and pass values on, so they can be
 * repeated in any order. Three of the events are logged as well: a new nick, a new level and the
 * purchase of a tree licence. The one thing kept between calls is the list of named triggers,
 * built on first use.
 */
#include <optional>

#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsUserPropertyNames.h"
#include "analytics/listeners/AccountProperty.h"
#include "analytics/listeners/GameAnalyticsListener.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "engine/text/CultureInfo.h"
#include "framework/app/IGame.h"
#include "framework/bus/UserScope.h"
#include "framework/time/BackTime.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/Names.h"
#include "session/user/UserManager.h"

namespace {

using protocol::dic::AccountDic;
namespace Names = AnalyticsUserPropertyNames;

/// Keeps the player's profile up to date.
class UserAnalyticsListener final : public GameAnalyticsListener {
 public:
  void Init() override;

 private:
  // The id finds the trigger among the player's own; property is the finished name, put together
  // once so that later changes need not build it again.
  struct LoggableTrigger {
    int32_t id;
    std::string property;
  };

  std::string_view Theme() const override { return "user"; }

  template <class Value>
  void Set(std::string_view property, Value&& value) {
    AnalyticsServiceProxy().SetUserProperty(property, std::forward<Value>(value));
  }

  // Each tells what the player has of it now.

  void SetAll(const UserData& user, const Dicts& dicts);
  void SetNick(const UserData& user) { Set(Names::NICK, user.Nick()); }
  void SetCult(const UserData& user) { Set(Names::CULT_ID, user.CultId()); }
  void SetApr(const UserData& user) { Set(Names::APR_ID, user.UserInfo()->apr_id()); }
  void SetGender(const UserData& user) { Set(Names::GENDER_ID, user.Gender()); }
  void SetExp(const UserData& user) { Set(Names::EXP, static_cast<uint64_t>(user.Experience())); }
  void SetLevel(const UserData& user) { Set(Names::LEVEL, user.Level()); }
  void SetSkills(const UserData& user);
  // Called only from SetAll, as Init subscribes to no event of its own for the rank.
  void SetRank(const UserData& user) { Set(Names::RANK_ID, user.RankId()); }
  void SetBalanceProperties(const UserData& user);
  void SetTriggerProperties(const UserData& user, const Dicts& dicts);
  void SetRefData(const UserData& user);
  void SetAccounts(const UserData& user);
  void SetTreeLicenceCount(const UserData& user) { Set(Names::TREE_LICENCE_COUNT, user.LicenseCount()); }
  void SetClan(const UserData& user);

  /// Those that have a name, as the first game's static data has them.
  std::optional<std::vector<LoggableTrigger>> _loggableTriggers;
};

std::string ToLower(std::string_view text) { return CultureInfo::Invariant().ToLower(text); }

/// "skill_10_luck"
std::string SkillProperty(int32_t id) {
  // Ids are one higher than the values of UserSkillsIndexes, so id 10 looks up the name of value
  // 9.
  std::string name = ToLower(EnumName(static_cast<UserSkillsIndexes>(id - 1)));
  // A value without a name falls back to its number, so that the property is still distinct: id 40
  // would give "skill_40_39".
  if (name.empty()) {
    name = std::to_string(id - 1);
  }
  constexpr std::string_view NEEDLESS = "_skill";
  // Compared after ToLower, so the suffix is found whatever its case in the enum. "luck_skill"
  // would be cut to "luck".
  if (name.ends_with(NEEDLESS)) {
    name.resize(name.size() - NEEDLESS.size());
  }
  return "skill_" + std::to_string(id) + "_" + name;
}

void UserAnalyticsListener::Init() {
  const auto& scope = Bus().UserScope;
  // Subscribes a setter that needs nothing but the user. The inner lambda outlives Init, so it
  // copies this and set; the outer one may capture by reference, being used only within Init. The
  // event must carry UserData.
  const auto keep = [&](auto event, void (UserAnalyticsListener::*set)(const UserData&)) {
    On(scope, event, [this, set](const auto& args) { (this->*set)(*args.UserData); });
  };
  using Self = UserAnalyticsListener;
  // Triggers need the static data besides the user, so this event and TriggersChangedEvent pass
  // TablesOf(args) and cannot go through keep.
  On(scope, &UserScope::UserDataInitializedEvent,
     [this](const auto& args) { SetAll(*args.UserData, TablesOf(args)); });
  keep(&UserScope::BalanceChangedEvent, &Self::SetBalanceProperties);
  On(scope, &UserScope::TriggersChangedEvent,
     [this](const auto& args) { SetTriggerProperties(*args.UserData, TablesOf(args)); });
  // The property is set before the event is logged, so the profile already has the new nick by
  // then. The same order holds for the level below.
  On(scope, &UserScope::NickChangedEvent, [this](const auto& args) {
    SetNick(*args.UserData);
    LogEvent("nick_changed");
  });
  keep(&UserScope::AprChangedEvent, &Self::SetApr);
  keep(&UserScope::CultChangedEvent, &Self::SetCult);
  keep(&UserScope::GenderChangedEvent, &Self::SetGender);
  On(scope, &UserScope::LevelChangedEvent, [this](const auto& args) {
    SetLevel(*args.UserData);
    LogEvent("level_changed", {{"level", args.UserData->Level()}});
  });
  keep(&UserScope::SkillsChangedEvent, &Self::SetSkills);
  keep(&UserScope::ExpChangedEvent, &Self::SetExp);
  keep(&UserScope::AccountsChangedEvent, &Self::SetAccounts);
  keep(&UserScope::TreeLicenceCountChangedEvent, &Self::SetTreeLicenceCount);
  On(scope, &UserScope::BuyTreeLicenceSuccessEvent, "buy_tree_licence",
     [](const auto& args, EventProperties& properties) {
       // The word template is needed because the type of args is deduced, and without it the
       // compiler would read the < after Get as a comparison. The price is taken from the user
       // model when the event is handled, the count from the event's UserData.
       AddPrice(properties, args.Game->template Get<UserManager>()->Model()->TreeLicencePrice());
       properties.Set("tree_licence_count", args.UserData->LicenseCount());
     });
  keep(&UserScope::UserClanUpdatedEvent, &Self::SetClan);
}

// The clan is not among these: it is sent by SetClan when UserClanUpdatedEvent comes.
void UserAnalyticsListener::SetAll(const UserData& user, const Dicts& dicts) {
  SetNick(user);
  SetCult(user);
  SetApr(user);
  SetGender(user);
  SetExp(user);
  SetLevel(user);
  SetSkills(user);
  SetRank(user);
  SetBalanceProperties(user);
  SetTriggerProperties(user, dicts);
  SetRefData(user);
  SetAccounts(user);
  SetTreeLicenceCount(user);
}

// Each skill gets a property of its own, named by SkillProperty. Skills that are not in the map
// are left as they were last sent.
void UserAnalyticsListener::SetSkills(const UserData& user) {
  for (const auto& [id, skill] : user.SkillsData().TotalAbsoluteSkills()) {
    Set(SkillProperty(id), skill.AbsoluteValue);
  }
}

void UserAnalyticsListener::SetBalanceProperties(const UserData& user) {
  // Without money data nothing is sent, so the earlier balances stay in place and are not turned
  // into zeros.
  if (const auto& money = user.Money()) {
    Set(Names::BALANCE_DIAMONDS, money->money_real());
    Set(Names::BALANCE_CRYSTALS, money->money_game());
    Set(Names::BALANCE_ONYXES, money->new_resource());
    Set(Names::BALANCE_COLOSSUS_FRAGMENTS, money->colossus_fragments());
    Set(Names::BALANCE_ENERGY, money->energy());
  }
}

void UserAnalyticsListener::SetTriggerProperties(const UserData& user, const Dicts& dicts) {
  // The static data is walked only on the first call, and dicts is not looked at afterwards.
  // emplace comes before the loop, so even a table without named triggers counts as done and is
  // not walked again.
  if (!_loggableTriggers) {
    _loggableTriggers.emplace();
    for (const auto& trigger : dicts->triggers()) {
      // Only named triggers are told. Trigger 12 with the name "tower" would become
      // "trigger_12_tower".
      if (!trigger.name().empty()) {
        _loggableTriggers->push_back(
            {static_cast<int32_t>(trigger.trigger_id()),
             "trigger_" + std::to_string(trigger.trigger_id()) + "_" + trigger.name()});
      }
    }
  }
  // Sends the whole list each time, not just the trigger that has changed.
  for (const auto& trigger : *_loggableTriggers) {
    Set(trigger.property, user.Triggers()->TryGetValue(trigger.id)->value());
  }
}

// AccountProperty makes both the property's name and its value from the network's id and the nick,
// so accounts in several networks can be told side by side.
void UserAnalyticsListener::SetRefData(const UserData& user) {
  for (const auto& account : user.RefAccounts) {
    const auto [name, nick] = AccountProperty(account->ref_id(), account->ref_nick());
    Set(name, nick);
  }
}

void UserAnalyticsListener::SetAccounts(const UserData& user) {
  for (const auto kind :
       {AccountDic::BATTLE_ACCOUNT, AccountDic::MANUFACTURE_ACCOUNT, AccountDic::MARKET_ACCOUNT}) {
    const auto account = user.Accounts()->TryGetAccount(kind);
    // A missing account is sent as 0, not skipped, so the three properties are set on each call.
    Set("account_" + ToLower(protocol::ProgramName(kind)) + "_backtime",
        account ? account->BackTime()->Backtime() : 0.0F);
  }
}

void UserAnalyticsListener::SetClan(const UserData& user) {
  const auto& clan = user.ClanData;
  // A player without a clan gets all five properties overwritten with empty values; otherwise the
  // profile would go on showing the clan he has left.
  if (!clan) {
    Set(Names::CLAN_ID, 0);
    Set(Names::CLAN_NAME, "");
    Set(Names::CLAN_LEAGUE_ID, 0);
    Set(Names::CLAN_LEAGUE_TITLE, "");
    Set(Names::CLAN_CHIEF, false);
    return;
  }
  const auto& league = clan->ClanLeagueDic();
  Set(Names::CLAN_ID, std::to_string(clan->ClanId()));
  Set(Names::CLAN_NAME, clan->ClanInfo()->title());
  Set(Names::CLAN_LEAGUE_ID, clan->ClanInfo()->league_info().league_id());
  // A clan may have no league row, and then the title is empty while the league id is still sent.
  Set(Names::CLAN_LEAGUE_TITLE, league ? ClanLeagueDicExt::GetTitle(*league) : "");
  Set(Names::CLAN_CHIEF, user.IsClanHead());
}

// The name is the same as in other files, but the unnamed namespace keeps each constant apart.
const bool IS_KNOWN = AnalyticsParts::AddListener<UserAnalyticsListener>("UserAnalyticsListener");

}  // namespace
