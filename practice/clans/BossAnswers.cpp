/*
 * Answers the client when the player hunts the boss on his own isle, from making a team to
 * fighting with it. HUNT ties each request to its handler, which looks the boss up anew with
 * BossOf and then either sets an error code or hands the change to the practice functions. A team
 * has to exist before helpers are asked or an attack begins, and both need a living boss. An
 * attack turns the chosen variant and the helpers' bonuses into a FightMode, whose hooks later
 * take the damage from the boss and pay the player. Two orders bring about the same states by
 * hand, without the client.
 */
#include <algorithm>
#include <istream>
#include <stdexcept>

#include "practice/clans/Boss.h"
#include "practice/combat/Fights.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"

// The player hunts the boss on his isle.

using namespace protocol::boss;
using practice::Boss;
using practice::BossHelper;
using practice::BossOf;
using practice::Fights;
using practice::GameServer;
using practice::Referee;
using protocol::consts::BOSS;
using protocol::dic::BossTypeDic;

namespace {

using namespace std::chrono_literals;

/// Whoever is exchanged is asked before the other one goes.
constexpr size_t MOST_HELPERS = 6;
/// Whom the player may ask.
constexpr uint64_t FIRST_HELPER = 16;
// Both ends belong to the range: 16 and 28 are helpers, 13 in all, while 15 and 29 are not.
constexpr uint64_t LAST_HELPER = 28;
bool IsHelper(uint64_t id) { return id >= FIRST_HELPER && id <= LAST_HELPER; }
/// What one fight takes from him at most.
constexpr uint64_t HEALTH_OF_A_FIGHT = 110;

// The team

void CreateTeam(GameServer& server, CreateTeamAns& answer) {
  // Without a living boss the answer carries the error alone, and no team is made.
  if (!BossOf(server).IsAlive()) {
    answer.set_error_code(INVALID_INSTANCE_STATE);
    return;
  }
  practice::GatherBossTeam(server);
  *answer.mutable_team_info() = practice::TellTeamOf(server, server.Player());
}

// Place 0 tells that the player is not in the rating. The count takes in every row all the same:
// with five other captains and no team of his own he gets count 5, place 0.
void TellPlace(GameServer& server, GetPlaceAns& answer) {
  const auto rating = practice::TellBossRating(server);
  answer.set_captains_count(rating.size());
  const auto own = std::ranges::find(rating, server.Player(), &CaptainRating::captain_id);
  answer.set_place(own == rating.end() ? 0 : own->place());
}

// The list is the same at any time, whoever is in the team already. Whether somebody on it can be
// asked now is for Refusal to say.
void TellHelpers(GetMercenariesAns& answer) {
  for (uint64_t id = FIRST_HELPER; id <= LAST_HELPER; ++id) {
    answer.add_mercenary_ids(id);
  }
}

// The first condition that holds gives the error, so their order matters. With six helpers, asking
// one of them once more gives NO_FREE_SLOTS, not MERCENARY_ALREADY_HAS_ACTIVE_TEAM. Whoever still
// thinks it over takes up a slot as well, since the size counts helpers in every state.
ErrorTypes Refusal(GameServer& server, uint64_t helper) {
  const Boss& boss = BossOf(server);
  return !boss.IsAlive()                                             ? INVALID_INSTANCE_STATE
         : !boss.team                                                ? TEAM_NOT_FOUND
         : helper == server.Player()                                 ? NOT_ALLOWED_INVITE_HIMSELF
         : !IsHelper(helper)                                         ? INVALID_MERCENARY
         : boss.helpers.size() >= MOST_HELPERS                       ? NO_FREE_SLOTS
         : std::ranges::count(boss.helpers, helper, &BossHelper::id) ? MERCENARY_ALREADY_HAS_ACTIVE_TEAM
                                                                     : NO_ERRORS;
}

void Invite(GameServer& server, const InviteMercenaryCmd& request, InviteMercenaryAns& answer) {
  // The code is set even when it is NO_ERRORS, and it tells only that the helper has been asked.
  // Whether he comes along is decided later.
  answer.set_error_code(Refusal(server, request.user_id()));
  if (answer.error_code() == NO_ERRORS) {
    practice::AskBossHelper(server, request.user_id());
  }
}

void SendAway(GameServer& server, const KickMercenaryCmd& request, DefaultAns& answer) {
  auto& helpers = BossOf(server).helpers;
  // The number of erased helpers serves as the condition: at 0 nobody had this id, so the client
  // gets an error and no news of the team. A helper who hasn't answered yet can be sent away too,
  // and his timer goes with his entry.
  if (std::erase_if(helpers, [&](const auto& each) { return each.id == request.user_id(); })) {
    practice::TellBossTeam(server);
  } else {
    answer.set_error_code(MERCENARY_NOT_FOUND);
  }
}

void TellTeams(GameServer& server, const GetCaptainTeamListCmd& request, GetCaptainTeamListAns& answer) {
  const Boss& boss = BossOf(server);
  const bool isOwn = request.captain_id() == server.Player();
  // An empty list without an error is the answer for another boss, for the player without a team,
  // and for other captains once the boss has ENDED. The player's own team is still told then, as
  // long as he has one.
  if (request.instance_id() != boss.id || (isOwn ? !boss.team : boss.state == ENDED)) {
    return;
  }
  const TeamInfo team = practice::TellTeamOf(server, request.captain_id());
  auto& told = *answer.add_teams_info();
  told.set_team_id(team.team_id());
  for (const auto& helper : team.mercenaries()) {
    // Helpers who are not READY, such as those only INVITED, are left out of this list.
    if (helper.state() == READY) {
      told.add_mercenary_ids(helper.user_info().user_id());
    }
  }
  // Only the player's own team has a stored reward state. For another captain it follows from the
  // boss: NO_REWARDS while he lives, DISTRUTED otherwise.
  told.set_state(isOwn ? boss.rewards : boss.IsAlive() ? NO_REWARDS : DISTRUTED);
  const auto rating = practice::TellBossRating(server);
  const auto captain = std::ranges::find(rating, request.captain_id(), &CaptainRating::captain_id);
  // A captain who is missing from the rating is told with score 0.
  told.set_score(captain == rating.end() ? 0 : captain->score());
}

// The fight

using Variant = BossTypeDic::AttackOption::OptionVariant;

/// Null: there is no such attack.
const Variant* FindAttack(const BossTypeDic& type, const BeginBattleCmd& request) {
  // The variant is sought only within the option that was found, so both ids have to fit together.
  // The result points into the given type and is good only as long as that row is.
  const auto& options = type.attack_option_set();
  const auto option = std::ranges::find(options, request.option_id(), &BossTypeDic::AttackOption::option_id);
  if (option == options.end()) {
    return nullptr;
  }
  const auto& variants = option->variant_set();
  const auto variant = std::ranges::find(variants, request.variant_id(), &Variant::variant_id);
  return variant == variants.end() ? nullptr : &*variant;
}

/// By position, what the attack and the helpers add to the captain's numbers.
std::vector<int> Bonuses(GameServer& server, const Variant& attack) {
  std::vector<int> sums(attack.skill_bonuses().begin(), attack.skill_bonuses().end());
  const TeamInfo team = practice::TellTeamOf(server, server.Player());
  for (const auto& helper : team.mercenaries()) {
    // The transform stops at the shorter range, so the sums must first grow, with zeros, or a
    // longer helper's last bonuses would be lost. They never shrink: {1, 2} and a helper's {3, 0,
    // 4} become {1, 2, 0}, then {4, 2, 4}.
    sums.resize(std::max(sums.size(), static_cast<size_t>(helper.skill_bonuses_size())));
    std::ranges::transform(helper.skill_bonuses(), sums, sums.begin(), std::plus());
  }
  return sums;
}

/// The more helpers of a cult there are, the better its spell.
void TeachHelpersSpells(GameServer& server, const BossTypeDic& type) {
  for (const auto& row : type.mercenary_cult_spells()) {
    // The count of READY helpers of the row's cult goes to SpellOf as its last number: three of
    // them ask for the spell with 3. Without any, the spell isn't taught.
    const auto count = std::ranges::count_if(BossOf(server).helpers, [&](const BossHelper& helper) {
      return helper.state == READY && practice::Person(server, helper.id).cult_id() == row.cult_id();
    });
    if (count) {
      server.Remembered<Fights>().Current()->Teach(
          practice::SpellOf(server, row.spell_id(), static_cast<uint32_t>(count)));
    }
  }
}

void Pay(const google::protobuf::RepeatedPtrField<protocol::RewardInfo>& rewards,
         protocol::combat::PlayerProfit& profit) {
  // Amounts come in hundredths, so 250 pays 2.5. Each reward needs at least one parameter, and
  // kinds other than crystals and diamonds are passed over.
  constexpr double HUNDREDTHS = 100;
  for (const auto& reward : rewards) {
    const double amount = static_cast<double>(reward.params(0)) / HUNDREDTHS;
    if (reward.reward_id() == protocol::consts::CRYSTALS_REWARD) {
      profit.mutable_resources()->set_money_game(amount);
    } else if (reward.reward_id() == protocol::consts::DIAMONDS_REWARD) {
      profit.mutable_resources()->set_money_real(amount);
    }
  }
}

practice::FightMode FightWithBoss(GameServer& server, const BossTypeDic& type, const Variant& attack) {
  const auto& monster = practice::GetRow<protocol::dic::MonsterDic>(server, type.monster_id());
  // One fight is only a part of the hunt: a boss with 250 left enters it with 110, one with 40
  // left enters it with 40.
  const uint64_t health = std::min(BossOf(server).health, HEALTH_OF_A_FIGHT);
  practice::FightMode mode;
  mode.type = protocol::combat::BOSS_COMBAT;
  mode.rival = practice::FighterOfMonster(server, type.monster_id());
  mode.rival.isBoss = true;
  // Both numbers are set alike, so the rival begins with a full bar, however much the boss has
  // lost before.
  for (const auto number : {Referee::MAX_HEALTH, Referee::HEALTH}) {
    mode.rival.info.mutable_user_skills(number)->set_absolute_value(static_cast<int32_t>(health));
  }
  // The bonuses are summed up now and copied into the hook, so a helper who is sent away later
  // doesn't change them.
  mode.prepare = [player = server.Player(), bonuses = Bonuses(server, attack)](Referee::Fighter& fighter) {
    // The test of the id stands in the loop's condition, so for the rival the loop ends before its
    // first step. A bonus's position is also the index of the skill it raises.
    for (size_t i = 0; i < bonuses.size() && fighter.Id() == player; ++i) {
      auto& number = *fighter.info.mutable_user_skills(static_cast<int>(i));
      number.set_absolute_value(number.absolute_value() + bonuses[i]);
    }
  };
  // What was taken is the health at the start less what is left: 110 and 30 give 80. The minimum
  // keeps the unsigned difference from wrapping round if the rival has more left than he began
  // with.
  mode.leave = [&server, health](const Referee::Fighter& rival) {
    const auto left = static_cast<uint64_t>(rival.info.user_skills(Referee::HEALTH).absolute_value());
    practice::HurtBoss(server, health - std::min(left, health));
  };
  // The server and both rows are held by reference and must outlive the fight.
  mode.end = [&server, &type, &monster](bool isWin) {
    protocol::combat::PlayerProfit profit;
    Pay(isWin ? type.battle_win_rewards() : type.battle_loss_rewards(), profit);
    // A lost fight pays too, by its own list, but just resources, which go straight into the
    // purse. Experience and rating are for a win, and are put into the profit before Reward gets
    // it.
    if (isWin) {
      profit.set_experience(static_cast<int32_t>(monster.reward_exp()));
      AddRating(server, practice::LevelsAbove(server, monster.level()), profit);
      Reward(server, profit);
    } else {
      Earn(server.Remembered<practice::Purse>(), profit.resources());
    }
    return profit;
  };
  return mode;
}

void Attack(GameServer& server, const BeginBattleCmd& request, BeginBattleAns& answer) {
  const Boss& boss = BossOf(server);
  const auto& type = practice::GetRow<BossTypeDic>(server, boss.type);
  const Variant* attack = FindAttack(type, request);
  // The attack may be null up to here. It is used further down only because this check has turned
  // null into COMBAT_NOT_ALLOWED.
  answer.set_error_code(!boss.IsAlive() ? INVALID_INSTANCE_STATE
                        : !boss.team    ? TEAM_NOT_FOUND
                        : !attack       ? COMBAT_NOT_ALLOWED
                                        : NO_ERRORS);
  if (answer.error_code() != NO_ERRORS) {
    return;
  }
  const int code =
      server.Remembered<Fights>().Begin(FightWithBoss(server, type, *attack), attack->price(), 0ms);
  // A busy player has an error of the boss's own. Any other code but 0 is passed on as it is in
  // the second error field.
  if (code == practice::Business::BUSY) {
    answer.set_error_code(TEAM_IN_BATTLE);
  } else if (code) {
    answer.set_ext_error_code(code);
  } else {
    // The spells are taught to the current fight, so this has to wait until Begin has returned 0.
    TeachHelpersSpells(server, type);
  }
}

const practice::PlayerScript HUNT([](GameServer& server) {
  server.On(BOSS, READY_TO_LISTEN, [](GameServer& server, protocol::ProtoEmptyAns&) { TellBoss(server); });
  server.On(BOSS, GET_INSTANCE_LIST, [](GameServer& server, GetInstanceListAns& answer) {
    // Number 0 means that no boss has come yet, so the list holds only those on other isles.
    if (BossOf(server).id) {
      *answer.add_instances() = practice::TellInstance(server);
    }
    for (const auto& info : practice::TellOtherBosses()) {
      *answer.add_instances() = info;
    }
  });
  server.On(BOSS, CREATE_TEAM, CreateTeam);
  server.On(BOSS, GET_PLACE, TellPlace);
  server.On(BOSS, GET_MERCENARIES, TellHelpers);
  server.On(BOSS, INVITE_MERCENARY, Invite);
  server.On(BOSS, KICK_MERCENARY, SendAway);
  server.On(BOSS, GET_CAPTAIN_TEAM_LIST, TellTeams);
  server.On(BOSS, BEGIN_BATTLE, Attack);
});

/// Whoever comes back to his isle sees who has come there meanwhile.
const practice::PlayerArrival ARRIVAL([](GameServer& server, int type, uint64_t id) {
  if (type == protocol::consts::USER_ISLE && id == server.Player()) {
    TellBoss(server);
  }
  for (const auto& info : practice::TellOtherBosses()) {
    // Type and id must both fit, as the id alone doesn't tell what kind of place it is.
    if (info.location().type() == type && info.location().id() == id) {
      InstanceInfoEvt news;
      *news.mutable_instance_info() = info;
      server.PushBehind(BOSS, INSTANCE_INFO, news);
    }
  }
});

// Orders

const practice::PlayerOrder HEALTH("boss",
                                   "HEALTH: the boss is there, and has so much left; 0: he has fallen",
                                   [](GameServer& server, std::istream& words) {
                                     uint64_t health = 0;
                                     // Words that are no number are refused before anything
                                     // changes.
                                     if (!(words >> health)) {
                                       throw std::runtime_error("boss wants a number like 100");
                                     }
                                     // A living boss keeps his number and only gets the new
                                     // health. Otherwise a new one comes first, so 0 without a
                                     // boss brings one who falls at once.
                                     if (!BossOf(server).IsAlive()) {
                                       practice::BringBoss(server);
                                     }
                                     practice::SetBossHealth(server, health);
                                   });

const practice::PlayerOrder HELPER("helper", "ID: somebody comes along against the boss, like 28",
                                   [](GameServer& server, std::istream& words) {
                                     uint64_t id = 0;
                                     if (!(words >> id) || !IsHelper(id)) {
                                       throw std::runtime_error("helper wants somebody like 28");
                                     }
                                     // The order matters: the team is there before he is asked,
                                     // and he is asked before he answers. Answering here spares
                                     // the wait while he thinks it over.
                                     practice::GatherBossTeam(server);
                                     practice::AskBossHelper(server, id);
                                     practice::AnswerBossCaptain(server, id);
                                   });

}  // namespace
