/*
 * Runs a boss for each player as a cycle of timed phases, with the teams that hunt him. `Enter`
 * sets a phase and its timer, and `EndPhase` chooses the next: a living or dead boss becomes an
 * ended one, and after a pause a new one is brought. Damage by the player comes through
 * `HurtBoss`, that by other captains through `FightTogether`; both end in `SetBossHealth`, which
 * settles the boss's death. The state lies in the player's `Boss`, and the Tell functions build
 * the messages from it.
 */
#include "practice/clans/Boss.h"

#include <algorithm>
#include <cmath>
#include <ranges>

#include "practice/clans/Talk.h"
#include "practice/combat/Fights.h"
#include "practice/liveops/News.h"
#include "practice/server/Keeping.h"
#include "practice/World.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicBoss.pb.h"

using namespace protocol::boss;
using protocol::consts::BOSS;
using protocol::dic::BossTypeDic;
using std::chrono::milliseconds;

namespace practice {
namespace {

using namespace std::chrono_literals;

// The category of the player's own boss; those in `TellOtherBosses` have the next two.
constexpr int32_t CATEGORY = 1;
/// Nobody below it is troubled by a boss.
constexpr uint32_t LEVEL = 6;
constexpr milliseconds FIRST_COMES = 30s;
constexpr milliseconds NEXT_COMES = 1min;
constexpr milliseconds STAYS = 3h;
/// His treasure lies there for so long, and longer while it waits to be shared out.
constexpr milliseconds LIES = 5min;
// When this runs out, `EndPhase` shares the treasure in the player's place.
constexpr milliseconds WAITS_TO_BE_SHARED = 30min;
/// Of the `announcements`.
constexpr uint64_t NEWS_OF_HOARD = 5;
constexpr milliseconds TEAM_STAYS = 30min;
constexpr milliseconds HELPER_WAITS = 10min;
constexpr milliseconds THINKS = 3s;
/// After the boss a captain comes who needs the player.
constexpr milliseconds CALLS = 20s;
constexpr milliseconds INVITATION_LASTS = 10min;
constexpr milliseconds GATHERS = 5s;
constexpr milliseconds SENDS_MINION = 10min;

// Told to the client as the number of slots, and also the limit of helpers listed for the player's
// team.
constexpr size_t PLACES = 5;
// The position of damage among a fighter's skills and in the lists of coefficients and bonuses.
constexpr int DAMAGE = Referee::DAMAGE;
/// Would rather do it all alone.
constexpr uint64_t ZENO = 25;

const PlayerKept<Boss> KEPT("boss");

/// Everybody else who leads a team, the best first.
constexpr uint64_t OTHER_CAPTAINS[] = {31, 36, 29, 40, 33, 38, 30, 35, 32, 39, 34, 37};
// Each further captain has 15 less, so the twelfth has 195 - 11 * 15 = 30. The scores are
// unsigned: a longer list needs a higher start or smaller steps.
constexpr uint64_t BEST_SCORE = 195;
constexpr uint64_t SCORES_APART = 15;
/// What one of them takes from the boss with the player's help.
constexpr uint64_t TAKEN_TOGETHER = 40;

const BossTypeDic& TypeOf(GameServer& server) { return GetRow<BossTypeDic>(server, BossOf(server).type); }

// Score and rewards stay, so the player keeps what he has taken when only his team's time is over.
void EndTeam(Boss& boss) {
  boss.team = 0;
  boss.teamTime = {};
  boss.helpers.clear();
}

/// Nobody remembers who has helped whom.
void EndHunt(Boss& boss) {
  // The boss's id, type, state and health are left alone, as are the licences.
  EndTeam(boss);
  boss.revenge = {};
  boss.score = 0;
  boss.rewards = NO_REWARDS;
  boss.shares.clear();
  boss.captains.clear();
  boss.invitations.clear();
}

void TellState(GameServer& server) {
  server.PushBehind(BOSS, INSTANCE_STATE_CHANGED, TellInstance(server).state());
}

void EndTeamTime(GameServer& server) {
  EndTeam(BossOf(server));
  TeamTimeoutEvt news;
  news.set_instance_id(BossOf(server).id);
  server.PushBehind(BOSS, ACTIVE_TEAM_TIMEOUT, news);
}

void EndInvitation(GameServer& server, uint64_t captain) {
  BossOf(server).invitations.erase(captain);
  TellBossInvitations(server);
}

void FightTogether(GameServer& server, uint64_t captain) {
  Boss& boss = BossOf(server);
  // The boss may have died while the team was gathering; then the fight has no effect.
  if (boss.IsAlive()) {
    // No more than he has left: at 25 health it is 25, not 40. Without this the unsigned health
    // would wrap around.
    const uint64_t taken = std::min(boss.health, TAKEN_TOGETHER);
    // Credited before the health changes, since this blow may kill him and the captains' shares
    // are posted at once.
    boss.captains[captain].taken += taken;
    Say(server, Room::LOCATION_ROOM, captain, "He felt that. Well struck, helper!", server.Player());
    SetBossHealth(server, boss.health - taken);
  }
}

// `Enter` and `EndPhase` need each other.
void EndPhase(GameServer& server);

void Enter(GameServer& server, InstanceStateType state, milliseconds time) {
  Boss& boss = BossOf(server);
  boss.state = state;
  boss.phase = server.After(time, [&server] { EndPhase(server); });
}

void EndPhase(GameServer& server) {
  Boss& boss = BossOf(server);
  // A boss who is still alive here has outlasted his three hours and leaves undefeated.
  if (boss.state == ALIVE || boss.state == DEAD) {
    if (boss.rewards == NOT_DISTRIBUTED) {
      // Nobody has got anything: all of it is the captain's.
      ShareBossHoard(server, {});
    }
    // Must follow the sharing, because it clears the score, the helpers and the shares.
    // `ShareBossHoard` has just entered `DEAD` again; the next `Enter` replaces that phase at
    // once.
    EndHunt(boss);
    Enter(server, ENDED, NEXT_COMES);
    TellBoss(server);
  } else if (server.Remembered<Hero>().info.level() < LEVEL) {
    // Looks again every minute until the player has reached the level, and tells the client
    // nothing.
    Enter(server, NO_BOSS, NEXT_COMES);
  } else {
    BringBoss(server);
  }
}

/// With what a helper of this cult adds to the captain's damage.
TeamInfo::MercenaryInfo TellHelper(GameServer& server, uint64_t id, MercenaryState state, int damage) {
  const auto& type = TypeOf(server);
  TeamInfo::MercenaryInfo info;
  *info.mutable_user_info() = Person(server, id);
  info.set_state(state);
  // Only a helper who has agreed shows a bonus; one still thinking shows a waiting time instead.
  if (state == READY) {
    double share = type.mercenary_skill_coefs(DAMAGE);
    // A helper of the cult that this type of boss favours adds an extra share.
    if (type.dominate_cult().cult_id() == info.user_info().cult_id()) {
      share += type.dominate_cult().skill_bonus();
    }
    // Bonuses go by position, so zeros fill the places before that of damage.
    for (int skill = 0; skill < DAMAGE; ++skill) {
      info.add_skill_bonuses(0);
    }
    // At least 1, so that no helper is useless: with a share of 0.1, damage 40 gives 4, but damage
    // 3 gives 0.3, which rounds to 0 and becomes 1.
    info.add_skill_bonuses(static_cast<uint32_t>(std::max(1.0, std::round(share * damage))));
  } else {
    info.set_backtimer(HELPER_WAITS.count());
  }
  return info;
}

int DamageOf(GameServer& server, uint64_t id) {
  return static_cast<int>(FighterOf(server, id).info.user_skills(DAMAGE).absolute_value());
}

/// Somebody has called the next one. That is shown on whichever isle the player is.
void TellCalled(GameServer& server) {
  const auto& hero = server.Remembered<Hero>();
  // Therefore it is sent only while he is on his own isle.
  if (hero.info.level() >= LEVEL && hero.isle == server.Player()) {
    const Boss& boss = BossOf(server);
    CreateRequestEvt news;
    news.set_requester_id(OTHER_CAPTAINS[0]);
    news.set_type(boss.type);
    news.set_category(CATEGORY);
    // Between two bosses the phase runs until the next one comes, so its rest is the countdown.
    news.set_backtimer(static_cast<int64_t>(boss.phase.Left()));
    server.PushBehind(BOSS, CREATE_REQUEST_EVT, news);
  }
}

void AddRating(std::vector<CaptainRating>& rating, uint64_t captain, uint64_t score) {
  CaptainRating row;
  row.set_captain_id(captain);
  row.set_score(score);
  rating.push_back(row);
}

}  // namespace

Boss::Boss(GameServer& server) : phase(server.After(FIRST_COMES, [&server] { EndPhase(server); })) {}

// Each timer is listed with what it does at its end. These actions have to match those given to
// `server.After` elsewhere, or a restored timer would act differently from a fresh one.
void Boss::Keep(Fields& fields) {
  GameServer& server = fields.server;
  fields("id", id)("type", type)("state", state)("health", health);
  fields("phase", phase, [&server] { EndPhase(server); });
  fields("revenge", revenge, [&server] { SendBossMinion(server); });
  fields("team", team)("teamTime", teamTime, [&server] { EndTeamTime(server); });
  fields("helpers", helpers, [&server](Fields& place, BossHelper& helper) {
    place("id", helper.id)("state", helper.state);
    // The action takes a copy of the helper's id, so the id has to be handled first, in the line
    // above.
    place("answer", helper.answer, [&server, id = helper.id] { AnswerBossCaptain(server, id); });
  });
  fields("score", score)("rewards", rewards)("shares", shares)("licences", licences);
  fields("invitations", invitations, [&server](uint64_t captain) { EndInvitation(server, captain); });
  fields("call", call, [&server] { InviteToBossTeam(server, OTHER_CAPTAINS[0]); });
  fields("captains", captains, [&server](Fields& place, uint64_t id, BossCaptain& captain) {
    place("taken", captain.taken)("fight", captain.fight, [&server, id] { FightTogether(server, id); });
  });
}

Boss& BossOf(GameServer& server) { return server.Remembered<Boss>(); }

void BringBoss(GameServer& server) {
  Boss& boss = BossOf(server);
  // A new number for each boss; `TellBoss` takes 0 to mean that none has come yet.
  ++boss.id;
  boss.health = static_cast<uint64_t>(TypeOf(server).monster_skills(Referee::MAX_HEALTH));
  // Clears the last hunt before the new phase begins, so that old captains can invite the player
  // again.
  EndHunt(boss);
  boss.call = server.After(CALLS, [&server] { InviteToBossTeam(server, OTHER_CAPTAINS[0]); });
  Enter(server, ALIVE, STAYS);
  TellBoss(server);
}

void SetBossHealth(GameServer& server, uint64_t health) {
  Boss& boss = BossOf(server);
  boss.health = health;
  // The client hears of the change only at home, but the health is stored and a death is settled
  // wherever he is.
  if (server.Remembered<Hero>().isle == server.Player()) {
    // It names no boss: elsewhere it would mean another one.
    MonsterHealthEvt news;
    news.set_current_health(health);
    server.PushBehind(BOSS, MONSTER_HEALTH_CHANGED, news);
  }
  // The second condition lets the death be settled only once: `Enter` below makes him `DEAD`.
  if (health > 0 || !boss.IsAlive()) {
    return;
  }
  auto& fights = server.Remembered<Fights>();
  // The player may be fighting this very boss while another captain's blow kills him; that fight
  // is broken off.
  if (fights.Current() &&
      fights.Current()->Rival().Id() == FighterOfMonster(server, TypeOf(server).monster_id()).Id()) {
    fights.Terminate(protocol::combat::BOSS_KICKED);
  }
  // Whoever hasn't agreed yet gets no part. This has to come before the checks for an empty team
  // below.
  std::erase_if(boss.helpers, [](const BossHelper& helper) { return helper.state != READY; });
  boss.teamTime = {};
  boss.revenge = {};
  CallOffBossMinion(server);
  boss.invitations.clear();
  // Without helpers there is nothing to divide, so the player's share is posted at once.
  if (boss.score && boss.helpers.empty()) {
    PostBossShare(server, server.Player());
  }
  // Somebody has to share only if the player did damage and has helpers: 50 points with one helper
  // wait to be shared, 50 points alone or 0 points don't.
  boss.rewards = boss.score && !boss.helpers.empty() ? NOT_DISTRIBUTED : NO_REWARDS;
  for (const auto& [captain, fights] : boss.captains) {
    PostBossShare(server, captain);
  }
  // The rewards must be settled by now, as they decide between 30 and 5 minutes. The client is
  // told afterwards, so it hears of the new phase.
  Enter(server, DEAD, boss.rewards == NOT_DISTRIBUTED ? WAITS_TO_BE_SHARED : LIES);
  TellState(server);
  TellBossInvitations(server);
  ActiveTeamArchivedEvt news;
  news.set_instance_id(boss.id);
  server.PushBehind(BOSS, ACTIVE_TEAM_ARCHIVED, news);
  if (boss.rewards == NOT_DISTRIBUTED) {
    TellNews(server, NEWS_OF_HOARD);
    // There is a first helper: `NOT_DISTRIBUTED` is set only if the team isn't empty.
    Say(server, Room::LOCATION_ROOM, boss.helpers.front().id, "Well? Who gets what?", server.Player());
  }
}

void ShareBossHoard(GameServer& server, std::map<uint32_t, uint64_t> shares) {
  Boss& boss = BossOf(server);
  // Rewards and shares are stored before the post goes out, so that it can find them.
  boss.rewards = DISTRUTED;
  boss.shares = std::move(shares);
  ForgetNews(server, NEWS_OF_HOARD);
  PostBossShare(server, server.Player());
  // Starts the dead phase anew: from now on the treasure lies for five minutes, however long it
  // has waited.
  Enter(server, DEAD, LIES);
  TellState(server);
}

void HurtBoss(GameServer& server, uint64_t taken) {
  Boss& boss = BossOf(server);
  // Limits a blow to the health that is left, so the score counts only real damage and the
  // subtraction below can't wrap.
  taken = std::min(boss.health, taken);
  boss.score += taken;
  // Each blow puts the minion off by another ten minutes. This and the score come before
  // `SetBossHealth`, which on a death clears the timer and looks at the score.
  boss.revenge = server.After(SENDS_MINION, [&server] { SendBossMinion(server); });
  SetBossHealth(server, boss.health - taken);
}

InstanceInfo TellInstance(GameServer& server) {
  const Boss& boss = BossOf(server);
  InstanceInfo info;
  info.set_id(boss.id);
  info.set_type(boss.type);
  info.set_category(CATEGORY);
  info.mutable_location()->set_type(protocol::consts::USER_ISLE);
  info.mutable_location()->set_id(server.Player());
  info.mutable_state()->set_instance_id(boss.id);
  info.mutable_state()->set_current_state(boss.state);
  // The time left until `EndPhase`, whatever the phase is.
  info.mutable_state()->set_next_phase_backtimer(static_cast<int64_t>(boss.phase.Left()));
  info.set_current_health(boss.health);
  info.set_allowed(true);
  return info;
}

std::vector<InstanceInfo> TellOtherBosses() {
  using namespace protocol::consts;
  struct Row {
    int32_t type;
    int32_t category;
    LocationTypes place;
    uint64_t isle;
    InstanceStateType state;
    uint64_t health;
  };
  constexpr int64_t FIRST_ID = 1'000'000;
  constexpr milliseconds STAY = 5h;
  std::vector<InstanceInfo> infos;
  for (const Row& row :
       {Row{2, CATEGORY + 1, USER_ISLE, 17, ALIVE, 640}, Row{3, CATEGORY + 1, USER_ISLE, 19, LOCKED, 1500},
        Row{2, CATEGORY + 2, CLAN_ISLE, 1002, ALIVE, 810}}) {
    InstanceInfo info;
    // High numbers keep these apart from the player's own bosses, who count up one by one: isle 17
    // gives 1000017.
    info.set_id(FIRST_ID + static_cast<int64_t>(row.isle));
    info.set_type(row.type);
    info.set_category(row.category);
    info.mutable_location()->set_type(row.place);
    info.mutable_location()->set_id(row.isle);
    info.mutable_state()->set_instance_id(info.id());
    info.mutable_state()->set_current_state(row.state);
    // A fixed time that doesn't run down: each answer says five hours.
    info.mutable_state()->set_next_phase_backtimer(STAY.count());
    info.set_current_health(row.health);
    infos.push_back(info);
  }
  return infos;
}

// The teams

void GatherBossTeam(GameServer& server) {
  Boss& boss = BossOf(server);
  // Calling it again neither changes the team nor prolongs its time.
  if (!boss.team) {
    boss.team = static_cast<uint64_t>(boss.id);
    boss.teamTime = server.After(TEAM_STAYS, [&server] { EndTeamTime(server); });
  }
}

void AskBossHelper(GameServer& server, uint64_t helper) {
  const auto answer = [&server, helper] { AnswerBossCaptain(server, helper); };
  BossOf(server).helpers.push_back({.id = helper, .answer = server.After(THINKS, answer)});
  // The client sees the helper as asked before he answers.
  TellBossTeam(server);
}

void AnswerBossCaptain(GameServer& server, uint64_t helper) {
  auto& helpers = BossOf(server).helpers;
  // He may have been dropped while he was thinking, as when the boss died or the team's time ran
  // out.
  const auto found = std::ranges::find(helpers, helper, &BossHelper::id);
  if (found == helpers.end()) {
    return;
  }
  // This still shows him as asked; his decision is told only at the end. Unlike the other news it
  // uses `Push`, whose result says whether the client was reached.
  if (!server.Push(BOSS, TEAM_INFO_CHANGED, TellTeamOf(server, server.Player()))) {
    // The client tells of whom it knows as asked. While the line is down, nobody answers.
    found->answer = server.After(THINKS, [&server, helper] { AnswerBossCaptain(server, helper); });
    return;
  }
  if (helper != ZENO) {
    found->state = READY;
  } else {
    // After this `found` is no longer valid, but `helper` is a copy and can still speak.
    helpers.erase(found);
    Say(server, Room::LOCATION_ROOM, helper, "I hunt alone. My hat insists.", server.Player());
  }
  TellBossTeam(server);
}

bool IsBossCaptain(uint64_t id) { return std::ranges::count(OTHER_CAPTAINS, id) > 0; }

void InviteToBossTeam(GameServer& server, uint64_t captain) {
  Boss& boss = BossOf(server);
  // Whoever the player has already joined against this boss doesn't ask again. An invitation that
  // is still open just gets a new time.
  if (boss.IsAlive() && !boss.captains.contains(captain)) {
    boss.invitations[captain] =
        server.After(INVITATION_LASTS, [&server, captain] { EndInvitation(server, captain); });
    TellBossInvitations(server);
  }
}

void JoinBossTeam(GameServer& server, uint64_t captain) {
  // Makes the captain's entry at once, before the fight: from now on he doesn't invite any more,
  // and the player shows in his team.
  BossOf(server).captains[captain].fight =
      server.After(GATHERS, [&server, captain] { FightTogether(server, captain); });
}

TeamInfo TellTeamOf(GameServer& server, uint64_t captain) {
  const Boss& boss = BossOf(server);
  const bool isOwn = captain == server.Player();
  // The helpers' bonuses are parts of their captain's damage, not of their own.
  const int damage = DamageOf(server, captain);
  TeamInfo team;
  team.set_instance_id(boss.id);
  *team.mutable_captain()->mutable_user_info() = Person(server, captain);
  team.mutable_captain()->set_slots_count(PLACES);
  // Nobody else's is called like the player's.
  team.set_team_id(isOwn ? static_cast<uint64_t>(boss.id) : 1000 * static_cast<uint64_t>(boss.id) + captain);
  // The player's own team is the stored one; all others are made up from the captain's number.
  // With boss 3 the player's team is 3 and that of captain 31 is 1000 * 3 + 31 = 3031.
  if (isOwn) {
    // Whoever was asked in exchange for somebody waits until he has gone.
    for (const BossHelper& helper : boss.helpers | std::views::take(PLACES)) {
      *team.add_mercenaries() = TellHelper(server, helper.id, helper.state, damage);
    }
    team.set_timeout_backtimer(static_cast<int64_t>(boss.teamTime.Left()));
    return team;
  }
  // Odd captains have three helpers and even ones two, always of their own parity: 31 leads 33, 35
  // and 37, while 36 leads 38 and 40.
  for (uint64_t i = 1; i <= 2 + captain % 2; ++i) {
    *team.add_mercenaries() = TellHelper(server, captain + 2 * i, READY, damage);
  }
  if (boss.captains.contains(captain)) {
    *team.add_mercenaries() = TellHelper(server, server.Player(), READY, damage);
  }
  return team;
}

std::vector<CaptainRating> TellBossRating(GameServer& server) {
  const Boss& boss = BossOf(server);
  std::vector<CaptainRating> rating;
  uint64_t score = BEST_SCORE;
  for (const uint64_t captain : OTHER_CAPTAINS) {
    const auto helped = boss.captains.find(captain);
    // The player's help can change the order: with 40 more, captain 36 goes from 180 to 220 and
    // passes 31 with 195.
    AddRating(rating, captain, score + (helped == boss.captains.end() ? 0 : helped->second.taken));
    score -= SCORES_APART;
  }
  // The player is listed as soon as he has a team, even with 0 points.
  if (boss.team || boss.score) {
    AddRating(rating, server.Player(), boss.score);
  }
  // The sort is stable and the player was added last, so with equal points he stands behind the
  // others.
  std::ranges::stable_sort(rating, std::greater(), &CaptainRating::score);
  for (size_t i = 0; i < rating.size(); ++i) {
    rating[i].set_place(i + 1);
  }
  return rating;
}

// News

void TellBoss(GameServer& server) {
  const Boss& boss = BossOf(server);
  // With no boss about, the call for the next one is told first, even before the first boss has
  // ever come.
  if (boss.state == NO_BOSS || boss.state == ENDED) {
    TellCalled(server);
  }
  if (!boss.id) {
    return;
  }
  InstanceInfoEvt news;
  *news.mutable_instance_info() = TellInstance(server);
  server.PushBehind(BOSS, INSTANCE_INFO, news);
  // The team matters only while he lives; services and invitations are told in any case.
  if (boss.team && boss.IsAlive()) {
    TellBossTeam(server);
  }
  TellBossService(server);
  TellBossInvitations(server);
}

void TellBossTeam(GameServer& server) {
  server.PushBehind(BOSS, TEAM_INFO_CHANGED, TellTeamOf(server, server.Player()));
}

void TellBossService(GameServer& server) {
  const Boss& boss = BossOf(server);
  MercenaryTeamsEvt news;
  news.set_instance_id(boss.id);
  news.set_license_count(boss.licences);
  for (const auto& [captain, fights] : boss.captains) {
    auto& team = *news.add_teams();
    team.set_captain_id(captain);
    // Takes the number from `TellTeamOf`, so that both messages name the team alike.
    team.set_team_id(TellTeamOf(server, captain).team_id());
  }
  server.PushBehind(BOSS, MERCENARY_TEAMS_CHANGED, news);
}

void TellBossInvitations(GameServer& server) {
  const Boss& boss = BossOf(server);
  MercenaryInvitesEvt news;
  news.set_instance_id(boss.id);
  // The message carries the complete list, so an invitation that has ended is told by its absence.
  for (const auto& [captain, time] : boss.invitations) {
    auto& invite = *news.add_captain_invites();
    invite.set_captain_id(captain);
    invite.set_backtimer(static_cast<int64_t>(time.Left()));
  }
  server.PushBehind(BOSS, MERCENARY_INVITES_CHANGED, news);
}

}  // namespace practice
