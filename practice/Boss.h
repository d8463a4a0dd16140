#pragma once

#include <map>
#include <set>
#include <vector>

#include "practice/GameServer.h"
#include "protocol/ModBoss.pb.h"

/// The boss who comes to the player's isle, and the hunt for him.
namespace practice {

struct BossHelper {
  uint64_t id = 0;
  protocol::boss::MercenaryState state = protocol::boss::INVITED;
  /// He thinks it over; when it is over he comes along.
  Timer answer;
};

struct Boss {
  explicit Boss(GameServer& server);
  void Keep(Fields& fields);

  /// The next one has the next number; 0: none has come yet.
  int64_t id = 0;
  int32_t type = 1;
  protocol::boss::InstanceStateType state = protocol::boss::NO_BOSS;
  uint64_t health = 0;
  /// Until the next state: then he leaves, or another one comes.
  Timer phase;

  // The player's team. It lasts as long as this boss.

  /// 0: he has none.
  uint64_t team = 0;
  std::vector<BossHelper> helpers;
  /// What it has taken from the boss's health.
  uint64_t score = 0;
  protocol::boss::TeamRewardState rewards = protocol::boss::NO_REWARDS;
  /// What it has won, once the boss has fallen: by whom it is taken, if it is shared out.
  std::vector<protocol::boss::GetTeamRewardsAns::BossRewardInfo> treasure;

  // The player as a helper.

  int32_t licences = 0;
  /// Captains who ask him, until each one's time is over.
  std::map<uint64_t, Timer> invitations;
  /// Those in whose teams he is.
  std::set<uint64_t> captains;
};

/// The player's; what runs later looks for it anew.
Boss& BossOf(GameServer& server);
/// He has come: with all his health, and without a team.
void BringBoss(GameServer& server);
/// So much is left of him. At 0 he falls, and his treasure is to be shared out.
void SetBossHealth(GameServer& server, uint64_t health);

/// The team of this captain, the player or anybody else: that of others follows from his id.
protocol::boss::TeamInfo TellTeamOf(GameServer& server, uint64_t captain);
/// With his place among all captains.
protocol::boss::CaptainRating TellRatingOf(GameServer& server, uint64_t captain);

// News for the client, behind the present answer.

/// Him and all that belongs to him. He is only seen if the player stands on his isle by then.
void TellBoss(GameServer& server);
void TellBossTeam(GameServer& server);
/// The player's licences, and whose teams he is in.
void TellBossService(GameServer& server);
void TellBossInvitations(GameServer& server);

}  // namespace practice
