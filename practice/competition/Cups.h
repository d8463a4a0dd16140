#pragma once

#include <random>
#include <vector>

#include "practice/server/GameServer.h"
#include "practice/World.h"

/// What the two kinds of cups share.
namespace practice {

/// Neighbours fight each other. Rounds count down to the final, 1.
struct Cup {
  /// Everybody has so much health.
  static constexpr int HEALTH = 60;

  struct Fighter {
    uint64_t id = 0;
    int health = HEALTH;
    /// 0: still in play.
    uint32_t loseRound = 0;
  };

  /// Two for each battle of this round, also of one that is over.
  std::vector<Fighter*> OfRound(uint32_t round);
  /// None if he has lost before.
  Fighter* OpponentOf(uint64_t id, uint32_t round);
  /// One of a battle that goes on loses some health, and with it perhaps the battle. Null if all are over but
  /// for this one's.
  Fighter* Strike(uint32_t round, uint64_t notThis);
  /// The round is over for him.
  void Lose(uint64_t id, uint32_t round);
  /// Whoever has won begins the next one whole.
  void Heal();

  std::vector<Fighter> fighters;
  std::mt19937 chance{14};
};

/// How a battle of a cup has ended.
struct BattleEnd {
  /// The news may say more. Whoever has fought hears it also behind a lost line.
  template <class News>
  void Tell(GameServer& server, int push, News news) const {
    news.set_tnm_type(cup);
    news.set_winner_id(winner);
    news.set_loser_id(loser);
    if (winner == server.Player() || loser == server.Player()) {
      Announce(server, module, push, news);
    } else {
      server.Push(module, push, news);
    }
  }

  int module;
  uint32_t cup;
  uint64_t winner;
  uint64_t loser;
};

}  // namespace practice
