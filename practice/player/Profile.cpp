/*
 * Answers what the client asks about the player and about others: who they are, their skills,
 * counters, medals, level rewards and settings. PROFILE at the end ties each request to its
 * handler, and the handlers read or change what the server remembers, so they share state only
 * through it. Changing the look and buying a level go through the purse first and take effect only
 * once it has paid. INIT_COMPLETE ends the start of a session: it returns the saved settings and
 * then lets the missed news follow.
 */
#include <algorithm>
#include <functional>

#include "practice/combat/Fights.h"
#include "practice/items/Items.h"
#include "practice/items/Medals.h"
#include "practice/items/Payments.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/player/Signins.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicOptions.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"

using namespace protocol::main;
using practice::GameServer;
using practice::Hero;
using practice::Purse;
using practice::WorldClock;

namespace {

struct Profile {
  // Comes with USER_SETTINGS_SAVE and goes back with INIT_COMPLETE as it is; nothing here looks
  // into it.
  std::string settings;
  /// The last level whose reward was taken.
  uint32_t rewarded = 0;
  // From others.
  bool hidesMedals = false;
  // Neither flag removes anything from an answer here: TellMedals sends the medals along with both
  // flags.
  bool hidesLooks = false;
};
const practice::PlayerKept<Profile> KEPT("profile", [](practice::Fields& fields, Profile& profile) {
  fields("settings", profile.settings)("rewarded", profile.rewarded);
  fields("hidesMedals", profile.hidesMedals)("hidesLooks", profile.hidesLooks);
});

void TellTime(ProtoPingAns& answer) { answer.set_timestamp(static_cast<uint64_t>(WorldClock::UtcMillis())); }

void TellPlayer(GameServer& server, ProtoGetUserInfoAns& answer) {
  const auto& hero = server.Remembered<Hero>();
  answer.set_user_id(hero.info.user_id());
  answer.set_nick(hero.info.nick());
  answer.set_apr_id(hero.info.apr_id());
  answer.set_gender(hero.info.gender());
  answer.set_cult_id(hero.info.cult_id());
  answer.set_level(hero.info.level());
  answer.set_exp_curr(hero.experience);
  answer.set_license_count(hero.licences);
  answer.set_tree_level(
      Building(server, hero.info.user_id(), protocol::consts::BUILDING_TREE).building_info().level());
  for (const uint64_t id : server.Remembered<practice::OtherSelves>().ids) {
    answer.add_additional_user_ids(id);
  }
  for (const auto& [type, account] : server.Remembered<practice::Accounts>().byType) {
    // An account that has run out can still be in the map, so the time left decides whether it is
    // told.
    if (account.end.Left()) {
      auto& told = *answer.add_accounts();
      told.set_account_type(type);
      told.set_account_id(account.id);
      told.set_back_timer(static_cast<int64_t>(account.end.Left()));
    }
  }
}

void TellPersons(GameServer& server, const ProtoGetExtUsersInfoCmd& request,
                 ProtoGetExtUsersInfoAns& answer) {
  // One entry for each id asked for, in the same order, so an id that is asked for twice is
  // answered twice.
  for (const uint64_t id : request.user_ids()) {
    auto& user = *answer.add_users();
    *user.mutable_user_info() = Person(server, id);
    user.add_ref_accounts()->set_ref_id(protocol::auth2::ZENTHRA_QUICK);
    if (id == Hero::LUMI || practice::IsWebBankOpen(server)) {
      user.add_ref_accounts()->set_ref_id(protocol::auth2::ZENTHRA_FULL);
    }
    if (practice::HasAccount(server, id)) {
      user.add_ref_accounts()->set_ref_id(protocol::auth2::GOOGLE);
    }
  }
}

// The answer has three parts: items, medals and the character's own numbers. For a player they
// come from what is remembered of him; for others the items come from their clothes and the medals
// stay empty.
void TellSkills(GameServer& server, const ProtoGetUserSkillsCmd& request, ProtoGetUserSkillsAns& answer) {
  auto numbers = practice::OwnNumbers(Person(server, request.user_id()).level());
  // If one is missing, nothing counts.
  answer.mutable_medals();
  if (Hero::IsPlayer(request.user_id())) {
    *answer.mutable_items() = server.Remembered<practice::Items>(request.user_id()).Numbers();
    *answer.mutable_medals() = server.Remembered<practice::Medals>(request.user_id()).Numbers();
  } else {
    // Mages are as strong as their level says, with what they wear.
    const auto clothes = practice::ClothesOf(server, request.user_id());
    // These only point into `clothes`, which must therefore live until NumbersOf has read them.
    std::vector<const practice::Item*> worn;
    std::ranges::transform(clothes, std::back_inserter(worn), [](const auto& item) { return &item; });
    *answer.mutable_items() = practice::NumbersOf(worn);
    // The level gives the whole strength, so the clothes' share is taken out of the character's
    // own: with 100 by level and 30 from clothes, 70 remain, and both parts make 100 again. For
    // golems and dolls nothing is taken out, and their clothes come on top.
    if (!practice::IsGolem(request.user_id()) && !practice::IsDoll(request.user_id())) {
      std::ranges::transform(numbers, answer.items().absolute(), numbers.begin(), std::minus());
    }
  }
  // Must come after the subtraction above, since it copies the numbers as they are now.
  answer.mutable_character()->mutable_absolute()->Add(numbers.begin(), numbers.end());
}

void TellCounters(GameServer& server, ProtoGetUserStatsAns& answer) {
  for (const auto& [trigger, total] : server.Remembered<practice::Counters>().totals) {
    auto& value = *answer.add_triggers();
    value.set_trigger_id(trigger);
    value.set_value(total);
  }
}

// The two flags are set only for players; for others they keep their default, which is false.
void TellMedals(GameServer& server, const ProtoGetUserMedalsCmd& request, ProtoGetUserMedalsAns& answer) {
  if (Hero::IsPlayer(request.user_id())) {
    server.Remembered<practice::Medals>(request.user_id()).Tell(*answer.mutable_medals());
    const auto& profile = server.Remembered<Profile>(request.user_id());
    answer.set_hide_medals(profile.hidesMedals);
    answer.set_hide_aprs(profile.hidesLooks);
  } else {
    for (const uint32_t medal : practice::MedalsOfOther(server, request.user_id())) {
      answer.add_medals()->set_medal_id(medal);
    }
  }
}

void HideMedals(GameServer& server, const ProtoSetMedalsVisibilityCmd& request, protocol::ProtoEmptyAns&) {
  auto& profile = server.Remembered<Profile>();
  profile.hidesMedals = request.hide_medals();
  profile.hidesLooks = request.hide_aprs();
}

/// With the look come its cult and gender.
void ChangeLook(GameServer& server, const protocol::services::ProtoChangeAprCmd& request,
                protocol::services::ProtoChangeAprAns& answer) {
  auto& info = server.Remembered<Hero>().info;
  const auto& look = practice::GetRow<protocol::dic::AprDic>(server, request.new_apr_id());
  // Checked before the payment, so choosing the look he already has costs nothing.
  if (look.apr_id() == info.apr_id()) {
    answer.set_error_code(protocol::services::ProtoChangeAprAns::SAME_CULT_AND_GENDER);
    return;
  }
  answer.set_error_code(practice::PayForService(server, protocol::dic::ServiceOptionsDic::CHANGE_CULT));
  // Anything but 0 means that nothing was taken, so look, gender and cult stay together as they
  // were.
  if (answer.error_code() == 0) {
    info.set_apr_id(look.apr_id());
    info.set_gender(look.gender());
    info.set_cult_id(look.cult_id());
  }
}

/// The hint to the day's quests waits for it: a hint would keep the new level's window back.
constexpr int32_t LEVELS_CELEBRATED = 913;

/// All that he has reached since the last time.
void RewardLevel(GameServer& server, ProtoGetUserLevelRewardAns& answer) {
  auto& profile = server.Remembered<Profile>();
  const uint32_t level = server.Remembered<Hero>().info.level();
  // Nobody is paid for the level that he begins with.
  uint32_t rewarded = std::max(profile.rewarded, Hero(server).info.level());
  // Whoever begins at level 10 and has taken no reward yet is refused at 10 and paid from 11 on.
  if (rewarded >= level) {
    answer.set_error_code(ProtoGetUserLevelRewardAns::ALREADY_GET);
    return;
  }
  profile.rewarded = level;
  auto& purse = server.Remembered<Purse>();
  // Pays level by level: with 3 rewarded and level 5 reached, the rows of 4 and 5 are paid. Earn
  // leaves out what the purse has no room for, and the level counts as rewarded all the same.
  while (rewarded < level) {
    Earn(purse, practice::GetRow<protocol::dic::UserLevelDic>(server, ++rewarded).reward_explicit_get());
  }
  *answer.mutable_current_user_balance() = practice::AsNews(purse.Amounts());
  // Counted only when something was rewarded, since a refusal has returned above.
  practice::Count(server, LEVELS_CELEBRATED);
}

// The answer's `error_code` also carries success: it is then the new level. It is -1 if there is
// no next level, and the purse's own negative code if the price can't be paid.
void BuyLevel(GameServer& server, protocol::ProtoDefaultAns& answer) {
  const auto& hero = server.Remembered<Hero>();
  const auto* next = practice::FindRow<protocol::dic::UserLevelDic>(server, hero.info.level() + 1);
  int code = next ? Pay(server.Remembered<Purse>(), next->price()) : -1;
  if (code == 0) {
    practice::Rise(server);
    // `hero` refers to what is remembered and isn't a copy, so this is the level after Rise.
    code = static_cast<int>(hero.info.level());
  }
  answer.set_error_code(code);
}

// Takes the same step as BuyLevel, but without a price and without asking whether there is a next
// level.
const practice::PlayerOrder RISE("rise", ": the player reaches the next level",
                                 [](GameServer& server, std::istream&) { practice::Rise(server); });

const practice::PlayerScript PROFILE([](GameServer& server) {
  using protocol::consts::MAIN;
  server.On(MAIN, PING, TellTime);
  server.On(MAIN, GET_USER_INFO, TellPlayer);
  server.On(MAIN, GET_SHORT_USERS_INFO, TellPersons);
  server.On(MAIN, GET_USER_SKILLS, TellSkills);
  server.On(MAIN, GET_USER_STATS, TellCounters);
  server.On(MAIN, GET_USER_MEDALS, TellMedals);
  server.On(MAIN, SET_MEDALS_VISIBILITY, HideMedals);
  server.On(MAIN, GET_USER_LEVEL_REWARD, RewardLevel);
  server.On(protocol::consts::SERVICE, protocol::services::CHANGE_APR, ChangeLook);
  server.On(protocol::consts::SERVICE, protocol::services::BUY_NEXT_LEVEL, BuyLevel);

  server.On(MAIN, GET_CLIENT_STATE, [](GameServer& server, ProtoGetClientStateAns& answer) {
    answer = server.Remembered<practice::Business>().Tell();
  });
  server.On(MAIN, USER_SETTINGS_SAVE,
            [](GameServer& server, const ProtoUserSettingsSaveCmd& request, ProtoStackableChangesAns&) {
              server.Remembered<Profile>().settings = request.settings();
            });
  // The settings go into the answer, while the missed news is put off until this handler is done.
  server.On(MAIN, INIT_COMPLETE, [](GameServer& server, ProtoInitCompleteAns& answer) {
    answer.set_settings(server.Remembered<Profile>().settings);
    server.Remembered<practice::Hero>().isStarting = false;
    // Who comes back is led into his own fight, and to no other.
    server.Remembered<practice::Fights>().LookAway();
    server.Later({}, [&server] { practice::TellMissed(server); });
  });
});

}  // namespace
