#pragma once

#include <map>
#include <vector>

#include "practice/server/GameServer.h"
#include "protocol/ModBoss.pb.h"

/// The boss who comes to the player's isle, and the hunt for him.
namespace practice {

struct BossHelper {
  uint64_t id = 0;
  protocol::boss::MercenaryState state = protocol::boss::INVITED;
  /// He thinks it over.
  Timer answer;
};

/// Somebody in whose team the player is.
struct BossCaptain {
  /// What they have taken from the boss together.
  uint64_t taken = 0;
  /// Until they attack him.
  Timer fight;
};

struct Boss {
  explicit Boss(GameServer& server);
  void Keep(Fields& fields);
  /// He can be fought.
  bool IsAlive() const { return state == protocol::boss::ALIVE; }

  /// The next one has the next number; 0: none has come yet.
  int64_t id = 0;
  int32_t type = 1;
  protocol::boss::InstanceStateType state = protocol::boss::NO_BOSS;
  uint64_t health = 0;
  /// Until he leaves, or the next one comes.
  Timer phase;
  /// Whoever has hurt him hears from one of his minions.
  Timer revenge;

  // The player's team, against this boss.

  /// 0: he has none.
  uint64_t team = 0;
  /// Until they go home.
  Timer teamTime;
  std::vector<BossHelper> helpers;
  /// What they have taken from the boss's health.
  uint64_t score = 0;
  protocol::boss::TeamRewardState rewards = protocol::boss::NO_REWARDS;
  /// Which of its rewards each helper has got.
  std::map<uint32_t, uint64_t> shares;

  // The player as a helper.

  int32_t licences = 1;
  /// Captains who ask him, until each one's time is over.
  std::map<uint64_t, Timer> invitations;
  /// Until the first one does.
  Timer call;
  std::map<uint64_t, BossCaptain> captains;
};

/// The player's; what runs later looks for it anew.
Boss& BossOf(GameServer& server);
/// He has come, in the best of health.
void BringBoss(GameServer& server);
/// So much is left of him. At 0 he falls, and whoever still fights him is sent away.
void SetBossHealth(GameServer& server, uint64_t health);
/// The player's team has taken so much from him.
void HurtBoss(GameServer& server, uint64_t taken);
/// As he is told wherever he is named.
protocol::boss::InstanceInfo TellInstance(GameServer& server);

/// Those on others' isles, of whom the player is told, yet whom he may not hunt.
std::vector<protocol::boss::InstanceInfo> TellOtherBosses();

/// Makes a team for the player, if he has none.
void GatherBossTeam(GameServer& server);
/// He thinks it over, then comes along, or not.
void AskBossHelper(GameServer& server, uint64_t helper);
void AnswerBossCaptain(GameServer& server, uint64_t helper);
/// Somebody who leads a team against the boss.
bool IsBossCaptain(uint64_t id);
/// He would like the player in it.
void InviteToBossTeam(GameServer& server, uint64_t captain);
/// The player goes along: soon they attack the boss.
void JoinBossTeam(GameServer& server, uint64_t captain);
/// The player's team as it is, that of another captain as his id says.
protocol::boss::TeamInfo TellTeamOf(GameServer& server, uint64_t captain);
/// All captains, the best first; the player among them if he has a team.
std::vector<protocol::boss::CaptainRating> TellBossRating(GameServer& server);

using BossReward = protocol::boss::GetTeamRewardsAns::BossRewardInfo;
/// What this captain's team gets for the fallen boss, and who has it. The player's own is shared out by him.
std::vector<BossReward> TellBossRewards(GameServer& server, uint64_t captain);
/// The player's share of it comes by letter.
void PostBossShare(GameServer& server, uint64_t captain);
/// The player's team has it, by the ids of its rewards; he keeps what nobody gets. Soon the next boss comes.
void ShareBossHoard(GameServer& server, std::map<uint32_t, uint64_t> shares);

/// Bars the player's way, if he is idle; two minutes later he attacks. False if he doesn't come.
bool SendBossMinion(GameServer& server);
/// His master has fallen.
void CallOffBossMinion(GameServer& server);

// News for the client, behind the present answer.

/// Him and all that belongs to him. The client only sees him if the player is on his isle by then.
void TellBoss(GameServer& server);
void TellBossTeam(GameServer& server);
/// The player's licences, and whose teams he is in.
void TellBossService(GameServer& server);
void TellBossInvitations(GameServer& server);

}  // namespace practice
