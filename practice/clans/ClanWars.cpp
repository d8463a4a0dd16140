/*
 * Keeps the one war that the player's clan can have at a time and carries it from state to state.
 * Begin starts it with a preparation, Enter sets a state with its timer, and EndState decides what
 * follows when that runs out: the battle, or a truce once the battle's time is over. A won fight
 * or a payoff ends it sooner. Finish and MakePeace write the history before they clear the war,
 * for Remember reads what Forget wipes. Handlers that need a war go through WarOf, which hides
 * that of a clan the player has left.
 */
#include <algorithm>
#include <cmath>
#include <istream>

#include "engine/text/CultureInfo.h"
#include "practice/clans/Clan.h"
#include "practice/clans/Talk.h"
#include "practice/combat/Fights.h"
#include "practice/content/ContentServer.h"
#include "practice/liveops/Letters.h"
#include "practice/liveops/News.h"
#include "practice/Player.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModClanWar.pb.h"

// The wars of the player's clan: declared, prepared, fought at the enemy's golem, remembered.

using namespace protocol::clanWar;
using practice::Clan;
using practice::Fights;
using practice::GameServer;
using practice::WorldClock;
using protocol::consts::CLAN_WARS;
using std::chrono::milliseconds;
using WarRecord = ProtoGetWarsHistoryAns::WarHistoryRecord;

namespace {

using namespace std::chrono_literals;

constexpr milliseconds PREPARATION = 3min;
/// Nobody gets ready any faster.
constexpr milliseconds SHORTEST_PREPARATION = 20s;
constexpr milliseconds WAR = 10min;
constexpr milliseconds SEASON = 20 * 24h;
constexpr uint32_t SEASON_ID = 1;
/// Among the clan's ratings.
constexpr int HONOUR = protocol::rating::HONOR - 1;
constexpr int32_t HONOUR_OF_WAR = 20;
/// Who waits for the battle goes there by himself meanwhile.
constexpr milliseconds BEFORE_THE_CALL = 8s;
/// Of the `announcements`.
constexpr uint64_t NEWS_OF_WAR = 3;
constexpr uint64_t NEWS_OF_BATTLE = 4;
/// Of the `event_types`.
constexpr uint32_t LETTER_OF_WAR = 26;
/// As "clan_war_results" has them.
enum Results : uint32_t { VICTORY = 1, DEFEAT, TRUCE };

// What is remembered of the wars for one player. Peace is told by the enemy alone: the clan, the
// number and the history stay when a war is over.
struct ClanWars {
  /// Whose war it is. He may have left the clan.
  uint64_t clan = 0;
  /// 0: there is peace.
  uint64_t enemy = 0;
  // True if the player's clan has declared the war. It settles which side may accelerate and which
  // may slow down or pay.
  bool isAttacker = false;
  ClanWarStates state = UNKNOWN_CLAN_WAR_STATE;
  /// Of the state.
  practice::Timer end;
  /// Until somebody calls the player to the battle.
  practice::Timer call;
  /// What the player has had to do with it, a `State`.
  uint32_t part = 0;
  // How many have begun, and with that the id of the latest. The first gets 1, so that 0 can mean
  // none in a request.
  uint32_t wars = 0;
  /// The latest first.
  std::vector<WarRecord> history;
};

// Named ahead, since the kept timers and Enter call them.
void EndState(GameServer& server);
void CallToBattle(GameServer& server);

const practice::PlayerKept<ClanWars> KEPT("clanWars", [](practice::Fields& fields, ClanWars& wars) {
  fields("clan", wars.clan)("enemy", wars.enemy)("isAttacker", wars.isAttacker)("state", wars.state);
  // A timer is kept together with what it has to do at its end. Both calls must stay the same as
  // those in Enter, or a war that is read back would go on differently.
  fields("end", wars.end, [&server = fields.server] { EndState(server); });
  fields("call", wars.call, [&server = fields.server] { CallToBattle(server); });
  fields("part", wars.part)("wars", wars.wars)("history", wars.history);
});

/// Null without a war of his present clan.
ClanWars* WarOf(GameServer& server) {
  auto& wars = server.Remembered<ClanWars>();
  const Clan* clan = practice::OwnClan(server);
  // Whoever gets a war from here may dereference OwnClan without a test, and the callers do.
  return clan && wars.enemy && wars.clan == clan->Id() ? &wars : nullptr;
}

protocol::ResourceSet Crystals(int amount) {
  protocol::ResourceSet set;
  set.set_money_game(amount);
  return set;
}
protocol::ResourceSet PriceOfWar() { return Crystals(500); }
protocol::ResourceSet PriceOfPeace() { return Crystals(800); }

uint32_t LeagueOf(GameServer& server, const Clan& clan) {
  return practice::TellClan(server, clan.Id()).league_info().league_id();
}

// The league is asked at each call, so prices and contributions follow the clan when it changes
// league.
const protocol::dic::SeasonLeagueDic& Rules(GameServer& server, const Clan& clan) {
  return practice::GetRow<protocol::dic::SeasonLeagueDic>(server, SEASON_ID, LeagueOf(server, clan));
}

// How it goes

ClanWarInfo TellWar(GameServer& server, const ClanWars& wars) {
  ClanWarInfo war;
  war.set_war_id(wars.wars);
  *war.mutable_attacker_info() = practice::TellClan(server, wars.isAttacker ? wars.clan : wars.enemy);
  *war.mutable_defender_info() = practice::TellClan(server, wars.isAttacker ? wars.enemy : wars.clan);
  war.set_back_timer(static_cast<uint32_t>(wars.end.Left()));
  war.set_war_state(wars.state);
  // With 5 members here and 7 over there the enemy counts 8. An attack then gives 5 attackers and
  // 8 defenders, a defence the reverse.
  const auto own = static_cast<uint32_t>(practice::OwnClan(server)->members.size());
  const auto others = static_cast<uint32_t>(practice::MakeClan(server, wars.enemy).members.size()) + 1;
  war.set_attackers_count(wars.isAttacker ? own : others);
  war.set_defenders_count(wars.isAttacker ? others : own);
  war.set_initial_preparation_time(PREPARATION.count());
  war.set_min_preparation_time(SHORTEST_PREPARATION.count());
  // 180,000 less 20,000 milliseconds, which is 160,000.
  war.set_speedup_interval_len((PREPARATION - SHORTEST_PREPARATION).count());
  *war.mutable_payoff_cost() = PriceOfPeace();
  return war;
}

// The state comes as a parameter, because a paid-off war is told after Forget has reset the one in
// wars.
void TellState(GameServer& server, const ClanWars& wars, ClanWarStates state) {
  ProtoWarStateChangedEvt news;
  news.set_war_id(wars.wars);
  news.set_new_state(state);
  news.set_next_state_backtimer(static_cast<uint32_t>(wars.end.Left()));
  server.PushBehind(CLAN_WARS, WAR_STATE_CHANGED, news);
}

// During a war each change of state passes here. Both timers are replaced, since those of the
// previous state mean nothing in the new one.
void Enter(GameServer& server, ClanWars& wars, ClanWarStates state, milliseconds time) {
  wars.state = state;
  wars.end = server.After(time, [&server] { EndState(server); });
  wars.call = {};
  if (state == WAR_STATE_ACTIVE) {
    practice::ForgetNews(server, NEWS_OF_WAR);
    wars.call = server.After(BEFORE_THE_CALL, [&server] { CallToBattle(server); });
  }
  // Told last, as the news carry the time left on the new timer.
  TellState(server, wars, state);
}

/// Nobody gets to the player's golem as long as something protects him.
void BeginBattle(GameServer& server, ClanWars& wars) {
  // An attacker doesn't wait here. For a defender with 45 seconds of protection left the
  // preparation lasts 45 seconds more, and EndState then comes back here, so protection renewed
  // meanwhile puts the battle off again.
  const milliseconds rest(wars.isAttacker ? 0 : practice::ProtectionOf(server, *practice::OwnClan(server)));
  if (rest.count()) {
    // PutOffBattle may have led here from a battle that was already called.
    practice::ForgetNews(server, NEWS_OF_BATTLE);
    Enter(server, wars, WAR_STATE_PREPAIR, rest);
  } else {
    Enter(server, wars, WAR_STATE_ACTIVE, WAR);
  }
}

/// The first member who isn't the player says it to the others.
void SayInClan(GameServer& server, const std::string& text) {
  // The clan must exist. If the player is alone in it, nothing is said.
  const auto& members = practice::OwnClan(server)->members;
  const auto other = std::ranges::find_if(members, [&](uint64_t id) { return id != server.Player(); });
  if (other != members.end()) {
    practice::Say(server, practice::Room::CLAN_ROOM, *other, text);
  }
}

/// He fights for his clan, or watches.
bool IsAtBattle(GameServer& server) {
  // Watch has the clan written into the fighters through mode.prepare, and that is the mark of
  // such a fight here.
  const auto* fight = server.Remembered<Fights>().Current();
  return fight && fight->Rival().info.has_clan_info();
}

void CallToBattle(GameServer& server) {
  // Asked again at the moment of the call, since the war may be over by now.
  if (WarOf(server) && !IsAtBattle(server)) {
    practice::TellNews(server, NEWS_OF_BATTLE);
    SayInClan(server, "It has begun! Everybody to the golem. Yes, you too.");
  }
}

void Begin(GameServer& server, const Clan& clan, uint64_t enemy, bool isAttacker) {
  // There must be peace, for the fields of a war under way would be overwritten; both callers ask
  // WarOf first. The number rises before Enter, which already sends it.
  auto& wars = server.Remembered<ClanWars>();
  wars.clan = clan.Id();
  wars.enemy = enemy;
  wars.isAttacker = isAttacker;
  wars.part = 0;
  ++wars.wars;
  Enter(server, wars, WAR_STATE_PREPAIR, PREPARATION);
  // Only the side that is attacked has to be told.
  if (!isAttacker) {
    practice::TellNews(server, NEWS_OF_WAR);
    Post(server, {.type = LETTER_OF_WAR, .from = enemy});
    SayInClan(server, "They have declared war on us! Has anybody seen my good boots?");
  }
}

void Remember(GameServer& server, ClanWars& wars, Results result) {
  Clan& clan = *practice::OwnClan(server);
  const protocol::ClanInfo enemy = practice::TellClan(server, wars.enemy);
  // Gives 20 honour for a victory, -20 for a defeat and 0 for a truce, in the record and in the
  // rating alike.
  const int32_t sign = result == VICTORY ? 1 : result == DEFEAT ? -1 : 0;
  WarRecord war;
  war.set_war_id(wars.wars);
  war.set_opponent_clan_id(wars.enemy);
  war.set_result(result);
  // The record holds the enemy's level and honour of this moment, while TellHistory fills in the
  // name and the reason against a new war when somebody asks.
  war.set_opponent_ziggurat_level(
      practice::MakeClan(server, wars.enemy).Level(protocol::consts::BUILDING_ZIGGURAT));
  war.set_opponent_honor_rating(static_cast<uint32_t>(enemy.total_ratings(HONOUR)));
  war.set_honor_rating_delta(sign * HONOUR_OF_WAR);
  war.set_war_date(static_cast<uint64_t>(WorldClock::UtcMillis()));
  // The stake, whatever the outcome was.
  war.set_war_win_rating_delta(HONOUR_OF_WAR);
  *war.mutable_war_declaration_cost() = PriceOfWar();
  if (result == VICTORY) {
    *war.mutable_balance_delta() = Rules(server, clan).war_contribution_amount();
    clan.EarnRating(protocol::rating::WAR_WINS, 1);
    clan.EarnRating(protocol::rating::ROBBERY, std::llround(war.balance_delta().money_game()));
  }
  clan.EarnRating(protocol::rating::HONOR, sign * HONOUR_OF_WAR);
  wars.history.insert(wars.history.begin(), war);
}

/// After a fight a golem needs a rest, so that the next war has to wait.
void LayToRest(GameServer& server, Clan& clan) {
  // The length of the rest depends on the golem's present level.
  const auto& golem = practice::GetRow<protocol::dic::ClanBuildingLevelDic>(
      server, protocol::consts::BUILDING_GOLEM, clan.Level(protocol::consts::BUILDING_GOLEM));
  clan.shield =
      server.After(milliseconds(golem.war_restoration_time()), [&server] { practice::TellShield(server); });
  // The shield is told twice: soon after this, and by its own timer when it runs out.
  server.Later({}, [&server] { practice::TellShield(server); });
}

/// There is peace, and nobody fights for it any more.
void Forget(GameServer& server, ClanWars& wars) {
  // The enemy goes first: by the time the fight is cancelled below, WarOf gives null, so that the
  // fight's callbacks find no war to finish or to reward.
  wars.enemy = 0;
  wars.state = UNKNOWN_CLAN_WAR_STATE;
  wars.end = {};
  wars.call = {};
  practice::ForgetNews(server, NEWS_OF_WAR);
  practice::ForgetNews(server, NEWS_OF_BATTLE);
  if (IsAtBattle(server)) {
    server.Remembered<Fights>().Cancel();
  }
}

void Finish(GameServer& server, ClanWars& wars, Results result, ClanWarFinishReasons reason) {
  // Remember reads the same row before it moves any rating. Taking it ahead of that call keeps the
  // treasury and the history at the same amount.
  const auto won = result == VICTORY ? Rules(server, *practice::OwnClan(server)).war_contribution_amount()
                                     : protocol::ResourceSet();
  Remember(server, wars, result);
  Forget(server, wars);
  ProtoClanWarCompleteEvt news;
  news.set_end_reason(reason);
  news.set_is_win(result == VICTORY);
  // Who still fights for the golem reads in it how that has ended.
  server.Later({}, [&server, news] { Announce(server, CLAN_WARS, CLAN_WAR_COMPLETE, news); });
  Earn(practice::OwnClan(server)->treasury, won);
  LayToRest(server, *practice::OwnClan(server));
}

// Unlike Finish, a paid peace brings no contribution and no rest for the golem, and the player
// hears of it as a change of state.
void MakePeace(GameServer& server, ClanWars& wars) {
  Remember(server, wars, TRUCE);
  Forget(server, wars);
  TellState(server, wars, WAR_STATE_PAYED_OFF);
}

void EndState(GameServer& server) {
  // The war stays in store for a player who has left its clan, so its timer can still run out.
  ClanWars* wars = WarOf(server);
  if (!wars) {
    // Its clan goes on without him.
    server.Remembered<ClanWars>().enemy = 0;
  } else if (wars->state == WAR_STATE_ACTIVE) {
    // Time has run out before a fight was won.
    Finish(server, *wars, TRUCE, WAR_FINISHED_ON_TIMEOUT);
  } else {
    // Both kinds of preparation lead here, the plain and the accelerated one.
    BeginBattle(server, *wars);
  }
}

// What the clan does

int WhyNoWar(GameServer& server, const Clan& clan, const protocol::ClanInfo& enemy) {
  const auto& curses = enemy.restrictions();
  // The first reason that holds is the answer, so a clan with a debt and without a golem hears of
  // the debt. The troubles of the player's clan come before that of the enemy. Nothing is changed
  // here, which lets the lists ask this for many clans.
  return WarOf(server)                                               ? YOUR_CLAN_IN_WAR
         : clan.debt.money_game() > 0                                ? HAS_CREDIT_DEBT
         : !clan.Level(protocol::consts::BUILDING_GOLEM)             ? GOLEM_NOT_BUILD
         : clan.shield.Left()                                        ? GOLEM_NOT_RECOVERY
         : LeagueOf(server, clan) != enemy.league_info().league_id() ? CLANS_MUST_BE_IN_SAME_LEAGUE
         : !curses.empty()                                           ? OPPONENT_CLAN_IN_WAR
                                                                     : ALL_OK;
}

/// Null, and an error in the answer, if he doesn't lead the clan.
template <class Answer>
Clan* LedClan(GameServer& server, Answer& answer) {
  // Unlike practice::LedClan this writes the error too, into whichever type of answer the command
  // has.
  Clan* clan = practice::OwnClan(server);
  if (!clan || clan->Head() != server.Player()) {
    answer.set_error_code(CLAN_WAR_DISABLED);
    return nullptr;
  }
  return clan;
}

void Declare(GameServer& server, const ProtoDeclarateWarCmd& request, ProtoDeclarateWarAns& answer) {
  Clan* clan = LedClan(server, answer);
  if (!clan) {
    return;
  }
  const uint64_t enemy = request.target_clan_id();
  // A clan can't fight itself, and an unknown id must not reach TellClan.
  if (!practice::IsClan(server, enemy) || enemy == clan->Id()) {
    answer.set_error_code(CLAN_WAR_DISABLED);
    return;
  }
  // The code passes through three steps: the reasons against a war, the payment, the beginning.
  // Each needs ALL_OK from the one before, so a refused war costs nothing, and ALL_OK has to be
  // the code with which Pay reports success.
  answer.set_error_code(WhyNoWar(server, *clan, practice::TellClan(server, enemy)));
  if (answer.error_code() == ALL_OK) {
    answer.set_error_code(Pay(clan->treasury, PriceOfWar()));
  }
  if (answer.error_code() == ALL_OK) {
    Begin(server, *clan, enemy, true);
  }
}

/// The war that gets ready, if it is the one that is meant.
template <class Answer>
ClanWars* ComingWar(GameServer& server, uint32_t warId, bool isAttacker, Answer& answer) {
  // The caller says which side the player must be on: true for Accelerate, false for SlowDown and
  // PayOff. The number keeps a late command for an earlier war from touching the present one.
  ClanWars* wars = LedClan(server, answer) ? WarOf(server) : nullptr;
  if (!wars || wars->wars != warId || wars->isAttacker != isAttacker || wars->state == WAR_STATE_ACTIVE) {
    // Also replaces the error that LedClan may have written.
    answer.set_error_code(WAR_NOT_FOUND);
    return nullptr;
  }
  return wars;
}

void Accelerate(GameServer& server, const ProtoAcceleratePreparationCmd& request,
                ProtoAcceleratePreparationAns& answer) {
  ClanWars* wars = ComingWar(server, request.war_id(), true, answer);
  if (!wars) {
    return;
  }
  Clan& clan = *practice::OwnClan(server);
  answer.set_error_code(Pay(clan.treasury, Rules(server, clan).war_speedup_cost()));
  if (answer.error_code() == ALL_OK) {
    // The time that was left is replaced: 150 seconds become 20.
    Enter(server, *wars, WAR_STATE_ACCELERATED, SHORTEST_PREPARATION);
  }
}

void SlowDown(GameServer& server, const ProtoCancelAccelerationCmd& request,
              protocol::ProtoDefaultAns& answer) {
  ClanWars* wars = ComingWar(server, request.war_id(), false, answer);
  if (!wars) {
    return;
  }
  Clan& clan = *practice::OwnClan(server);
  answer.set_error_code(Pay(clan.treasury, Rules(server, clan).war_cancel_speedup_cost()));
  if (answer.error_code() == ALL_OK) {
    // The preparation starts over in full: 12 seconds left become 180.
    Enter(server, *wars, WAR_STATE_PREPAIR, PREPARATION);
  }
}

void PayOff(GameServer& server, const ProtoPayOffCmd& request, protocol::ProtoDefaultAns& answer) {
  ClanWars* wars = ComingWar(server, request.war_id(), false, answer);
  if (!wars) {
    return;
  }
  // Asked before Pay, so that the refusal takes no crystals.
  if (wars->state == WAR_STATE_ACCELERATED) {
    answer.set_error_code(CANCEL_ACCELERATION_BEFORE_PAYOFF);
    return;
  }
  answer.set_error_code(Pay(practice::OwnClan(server)->treasury, PriceOfPeace()));
  if (answer.error_code() == ALL_OK) {
    MakePeace(server, *wars);
  }
}

// What there is to read

void TellActiveWar(GameServer& server, ProtoGetActiveWarInfoAns& answer) {
  // In peace the answer stays without war_info.
  if (const ClanWars* wars = WarOf(server)) {
    *answer.mutable_war_info()->mutable_war_info() = TellWar(server, *wars);
    answer.mutable_war_info()->set_user_current_state(wars->part);
  }
}

void TellSeason(GameServer&, ProtoGetCurrentSeasonInfoAns& answer) {
  answer.mutable_current_season()->set_season_id(SEASON_ID);
  // 20 days are 1,728,000,000 milliseconds, which still fits into 32 bits with a sign.
  answer.mutable_current_season()->set_backtimer(SEASON.count());
}

void TellPolitics(GameServer& server, const ProtoRequestClanPolicyCmd& request,
                  ProtoRequestClanPolicyAns& answer) {
  const Clan* own = practice::OwnClan(server);
  if (!own || request.blitz_war_only()) {
    return;
  }
  const auto& culture = CultureInfo::Invariant();
  // Titles are compared in lower case. An empty one is found in each name, so it filters nothing.
  const std::string wanted = culture.ToLower(request.title());
  std::vector<protocol::ClanInfo> clans;
  for (uint64_t id = practice::FIRST_CLAN; id <= practice::LAST_CLAN; ++id) {
    const auto clan = practice::TellClan(server, id);
    const bool isMeant = clan.league_info().league_id() == request.league_id() &&
                         culture.ToLower(clan.title()).find(wanted) != std::string::npos;
    // While a war is on, WhyNoWar objects to every clan, so the list of those ready for war is
    // empty then.
    if (id != own->Id() && isMeant &&
        (!request.ready_for_war_only() || WhyNoWar(server, *own, clan) == ALL_OK)) {
      clans.push_back(clan);
    }
  }
  // Highest honour first, the lower id first among equals; the pages are cut by the same order.
  const auto key = [](const protocol::ClanInfo& clan) {
    return std::pair(-clan.total_ratings(HONOUR), clan.clan_id());
  };
  std::ranges::sort(clans, {}, key);
  const ClanWars* war = WarOf(server);
  // The filters above may have left the enemy out, and then nothing is moved.
  const auto enemy = war ? std::ranges::find(clans, war->enemy, &protocol::ClanInfo::clan_id) : clans.end();
  const bool hasEnemy = enemy != clans.end();
  if (hasEnemy) {
    // Brings the enemy to the front and leaves the others in order: A, B, E, C becomes E, A, B, C.
    std::rotate(clans.begin(), enemy, enemy + 1);
  }
  auto next = clans.begin();
  // The search needs a sorted range. An enemy at the front breaks the order, so the search starts
  // behind it.
  if (request.previous_clan_id()) {
    // The enemy stands on the first page only.
    next = std::ranges::upper_bound(
        clans.begin() + (hasEnemy ? 1 : 0), clans.end(),
        std::pair(-int64_t{request.previous_honor_rating()}, request.previous_clan_id()), {}, key);
  }
  for (; next != clans.end() && answer.clans_list_size() < static_cast<int>(request.lines_count()); ++next) {
    auto& policy = *answer.add_clans_list();
    *policy.mutable_clan_info() = *next;
    policy.set_war_declaration_error(WhyNoWar(server, *own, *next));
    policy.set_war_win_rating_delta(HONOUR_OF_WAR);
    *policy.mutable_war_declaration_cost() = PriceOfWar();
  }
}

void TellHistory(GameServer& server, const ProtoGetWarsHistoryCmd& request, ProtoGetWarsHistoryAns& answer) {
  const Clan* own = practice::OwnClan(server);
  const auto& history = server.Remembered<ClanWars>().history;
  auto next = history.begin();
  if (request.previous_war_id()) {
    // After 4 in a history of 5, 4, 3 comes 3. An unknown id gives the end, and the answer stays
    // empty.
    next = std::ranges::find(history, request.previous_war_id(), &WarRecord::war_id);
    next += next == history.end() ? 0 : 1;
  }
  for (; own && next != history.end() && answer.wars_size() < static_cast<int>(request.lines_count());
       ++next) {
    auto& war = *answer.add_wars();
    // A copy is filled in, so the name and the reason against a new war don't get into the kept
    // history.
    war = *next;
    war.set_opponent_clan_name(practice::TellClan(server, war.opponent_clan_id()).title());
    war.set_war_declaration_error(WhyNoWar(server, *own, practice::TellClan(server, war.opponent_clan_id())));
  }
}

void TellBank(GameServer& server, ProtoGetSeasonBankDistributionAns& answer) {
  // The lower bound of a group decides: 0 gives 12,000, 1 gives 6,000, 4 gives 2,400. The 1 that
  // is added also keeps the divisor from being zero.
  constexpr int WHOLE = 12'000;
  for (const auto& places : practice::Content(server).Tables().season_rewards()) {
    auto& bank = *answer.add_bank_distribution();
    bank.set_league_id(places.league_id());
    bank.set_lower_place_bound(places.place_lower_bound());
    bank.set_upper_place_bound(places.place_upper_bound());
    *bank.mutable_bank_part() = Crystals(WHOLE / static_cast<int>(places.place_lower_bound() + 1));
  }
}

// The fight

void Watch(GameServer& server, const ProtoJoinClanCombatAsViewerCmd& request,
           protocol::combat::ProtoJoinToCombatAns& answer) {
  // On either side, at the most.
  constexpr size_t FIGHTERS = 3;
  constexpr int32_t NO_SUCH_FIGHT = -100;
  ClanWars* wars = WarOf(server);
  auto& fights = server.Remembered<Fights>();
  if (!wars || wars->wars != request.clan_war_id() || wars->state != WAR_STATE_ACTIVE ||
      fights.IsFighting()) {
    answer.set_error_code(NO_SUCH_FIGHT);
    return;
  }
  practice::FightMode mode;
  mode.type = protocol::combat::CLAN_COMBAT;
  // At home the others are there already.
  mode.comesFirst = wars->isAttacker && wars->part == ProtoGetActiveWarInfoAns::ActiveWarInfo::UNKNOWN;
  mode.rival = practice::FighterOf(server, practice::GOLEMS + wars->enemy);
  for (const uint64_t member : practice::MakeClan(server, wars->enemy).members) {
    // The golem, as the rival, takes one of the three places, so at most two members follow.
    if (mode.rivals.size() + 1 < FIGHTERS) {
      mode.rivals.push_back(practice::FighterOf(server, member));
    }
  }
  const uint64_t golem = practice::GOLEMS + wars->clan;
  if (!wars->isAttacker) {
    // They have come for him.
    mode.mates.push_back(practice::FighterOf(server, golem));
  }
  for (const uint64_t member : practice::OwnClan(server)->members) {
    // There are at most two mates, besides own or the player who comes first. In a defence with A,
    // B and C as the other members, A becomes own, the golem and B are the mates, and C is left
    // out.
    if (member == server.Player() || mode.mates.size() + 1 == FIGHTERS) {
      continue;
    }
    if (mode.own || mode.comesFirst) {
      mode.mates.push_back(practice::FighterOf(server, member));
    } else {
      mode.own = practice::FighterOf(server, member);
    }
  }
  if (!mode.own && !mode.comesFirst) {
    // He is the only member: then the golem fights for him.
    mode.own = practice::FighterOf(server, golem);
    // In a defence the golem is among the mates already and would stand there twice.
    mode.mates.clear();
  }
  // Time ends the war first, and the fight with it.
  mode.time = milliseconds(wars->end.Left()) + 1s;
  mode.prepare = [&server](practice::Referee::Fighter& fighter) {
    if (practice::IsGolem(fighter.Id())) {
      fighter.info.set_user_type(protocol::combat::GOLEM);
    }
    *fighter.info.mutable_clan_info() = practice::TellClan(server, practice::ClanIdOf(server, fighter.Id()));
  };
  // Rewards a player who has stepped in and gives a mere viewer an empty profit. It needs the war,
  // so it has to run before mode.after, where Finish forgets it.
  mode.end = [&server](bool isWin) {
    protocol::combat::PlayerProfit profit;
    const ClanWars* war = WarOf(server);
    if (isWin && war && war->part == ProtoGetActiveWarInfoAns::ActiveWarInfo::PARTICIPANT) {
      *profit.mutable_resources() = Crystals(300);
      profit.set_experience(60);
      Reward(server, profit);
    }
    return profit;
  };
  mode.after = [&server](bool isWin) {
    // A lost fight changes nothing here: the war goes on until its time is up or another fight is
    // won.
    if (ClanWars* war = isWin ? WarOf(server) : nullptr) {
      Finish(server, *war, VICTORY, WAR_FINISHED_ON_FIGHTERS_KILLED);
    }
  };
  // mode is moved away here and must not be used below.
  answer.set_error_code(fights.Begin(std::move(mode), {}, {}));
  if (answer.error_code() == 0) {
    fights.Join(answer);
  }
}

void StepIn(GameServer& server, const ProtoJoinClanCombatCmd& request, ProtoJoinClanCombatAns& answer) {
  ClanWars* wars = WarOf(server);
  // The fight is asked last, so that a command for another war doesn't let the player into this
  // one.
  if (!wars || wars->wars != request.clan_war_id() || server.Remembered<Fights>().StepIn() != 0) {
    answer.set_error_code(WAR_NOT_FOUND);
  } else {
    // This is what mode.end rewards, and what keeps comesFirst off when he comes to watch again.
    wars->part = ProtoGetActiveWarInfoAns::ActiveWarInfo::PARTICIPANT;
  }
}

void StopWatching(GameServer& server, ProtoJoinClanCombatAns&) {
  // A fight of another kind must not be cancelled by this command.
  if (!IsAtBattle(server)) {
    return;
  }
  auto& fights = server.Remembered<Fights>();
  if (fights.IsFighting()) {
    // He has left before he heard that he was let in.
    server.Remembered<ClanWars>().part = ProtoGetActiveWarInfoAns::ActiveWarInfo::UNKNOWN;
    fights.Cancel();
  }
  fights.LookAway();
}

}  // namespace

protocol::ResourceSet practice::LeftByWar(GameServer& server, protocol::ResourceSet gift) {
  if (const ClanWars* wars = WarOf(server)) {
    const double tax =
        NumberParameter(server, wars->state == WAR_STATE_ACTIVE ? "war_active_phase_income_tax"
                                                                : "war_preparation_income_tax");
    // Rounds down: with a tax of 0.25 a gift of 10 leaves 7, and a gift of 1 leaves nothing.
    const auto left = [&](double amount) { return std::floor(amount * (1 - tax)); };
    gift.set_money_game(left(gift.money_game()));
    gift.set_money_real(left(gift.money_real()));
    gift.set_energy(left(gift.energy()));
    gift.set_new_resource(left(gift.new_resource()));
    gift.set_colossus_fragments(left(gift.colossus_fragments()));
  }
  return gift;
}

void practice::PutOffBattle(GameServer& server) {
  ClanWars* wars = WarOf(server);
  // The protection has to be tested here: without it BeginBattle would enter the battle anew and
  // give it another full ten minutes. A player who is at the battle already isn't pulled out of
  // it.
  if (wars && !wars->isAttacker && wars->state == WAR_STATE_ACTIVE && !IsAtBattle(server) &&
      ProtectionOf(server, *OwnClan(server))) {
    BeginBattle(server, *wars);
  }
}

namespace {

const practice::PlayerScript WARS([](GameServer& server) {
  server.On(CLAN_WARS, DECLARATE_WAR, Declare);
  server.On(CLAN_WARS, ACCELERATE_WAR_PREPARATION, Accelerate);
  server.On(CLAN_WARS, CANCEL_ACCELERATION, SlowDown);
  server.On(CLAN_WARS, PAY_OFF, PayOff);
  server.On(CLAN_WARS, GET_ACTIVE_WAR_INFO, TellActiveWar);
  server.On(CLAN_WARS, GET_CURRENT_SEASON_INFO, TellSeason);
  server.On(CLAN_WARS, REQUEST_POLITICS, TellPolitics);
  server.On(CLAN_WARS, GET_WARS_HISTORY, TellHistory);
  server.On(CLAN_WARS, GET_SEASON_BANK_DISTRIBUTION, TellBank);
  server.On(CLAN_WARS, JOIN_COMBAT_AS_VIEWER, Watch);
  server.On(CLAN_WARS, REQUEST_CLAN_COMBAT, StepIn);
  server.On(CLAN_WARS, UNJOIN_COMBAT_AS_VIEWER, StopWatching);
});

void ChangeWar(GameServer& server, std::istream& words) {
  std::string end;
  words >> end;
  const Clan* clan = practice::OwnClan(server);
  ClanWars* wars = WarOf(server);
  // Without a word there must be peace, with one there must be a war. An unknown word in peacetime
  // therefore hears that there is peace.
  if (!clan || (end.empty() ? wars != nullptr : !wars)) {
    throw std::runtime_error(!clan ? "There is no clan" : wars ? "There is a war already" : "There is peace");
  }
  if (end.empty()) {
    if (practice::ProtectionOf(server, *clan)) {
      throw std::runtime_error("Nobody can attack the golem now: his shield or a spell protects him");
    }
    // The enemy is the clan with the last id, and the player's clan defends itself.
    Begin(server, *clan, practice::LAST_CLAN, false);
  } else if (end == "now") {
    // Protection that has come up since the declaration still makes the battle wait.
    BeginBattle(server, *wars);
  } else if (end == "paid") {
    MakePeace(server, *wars);
  } else if (end == "over") {
    Finish(server, *wars, TRUCE, WAR_FINISHED_ON_TIMEOUT);
  } else {
    throw std::runtime_error("war wants nothing, \"now\", \"paid\" or \"over\"");
  }
}
const practice::PlayerOrder ORDER("war",
                                  "[now|paid|over]: a clan declares war on the player's; it begins at once, "
                                  "the enemy buys itself off, or time is up",
                                  ChangeWar);

}  // namespace
