#pragma once

#include <functional>
#include <optional>

#include "practice/GameServer.h"
#include "practice/Referee.h"

namespace practice {

/// How everybody's fights go: `server.Remembered<FightRules>(GameServer::EVERYBODY)`. Tests that don't look
/// want no `pace` and no `thought`.
struct FightRules {
  /// Of the next fight; each one has its own.
  uint32_t seed = 14;
  std::chrono::milliseconds turn{30'000};
  /// How long the other one thinks, and how many of his moves he looks at: 2 is weak, 5 is hard.
  std::chrono::milliseconds thought{1500};
  int looks = 4;
  /// What the client needs to show things, times this.
  float pace = 1;
};

/// A call that is put off until another one takes its place.
class Alarm {
 public:
  void Set(GameServer& server, std::chrono::milliseconds delay, std::function<void()> call);
  void Stop() { _call.reset(); }

 private:
  std::shared_ptr<std::function<void()>> _call;
};

/// A kind of fight: against whom, and what comes of it.
struct FightMode {
  Referee::Fighter rival;
  /// Whoever comes back to a running fight reads its type, and behind it what the kind needs to go on.
  protocol::combat::CombatTypes type = protocol::combat::ARENA_COMBAT;
  std::vector<uint64_t> details;
  /// The client plays it by itself, and nobody hears how it goes.
  bool isScripted = false;
  /// Pays, and returns what the result shows.
  std::function<protocol::combat::PlayerProfit(bool isWin)> end;
  /// Follows the result.
  std::function<void(bool isWin)> after = [](bool) {};
};

/// The player's fight, of which he has one at a time.
class Fights {
 public:
  explicit Fights(GameServer& server) : _server(server) {}

  /// Takes the price and calls him when the wait is over. Returns the answer's `error_code`.
  int Begin(FightMode mode, const protocol::ResourceSet& price, std::chrono::milliseconds wait);
  void Join(protocol::combat::ProtoJoinToCombatAns& answer);
  int Act(const Referee::Action& action);
  void End(bool isWin);
  /// Without a result.
  void Cancel();

  /// The rules' parts of it, while he fights.
  Referee* Current() { return _referee ? &*_referee : nullptr; }
  /// Tells what has changed, and goes on when it has been shown.
  void Tell();

 private:
  void BeginTurn();
  void Pass();
  void Miss();
  void ActForRival();
  void TellHeld();
  /// Something that he says now and then.
  void Tease();
  FightRules& Rules() { return _server.Remembered<FightRules>(GameServer::EVERYBODY); }
  std::chrono::milliseconds Paced(std::chrono::milliseconds time);

  GameServer& _server;
  std::optional<Referee> _referee;
  FightMode _mode;
  bool _isJoined = false;
  int _missedTurns = 0;
  int _rivalMoves = 0;
  std::chrono::steady_clock::time_point _jump;
  std::chrono::steady_clock::time_point _turnEnd;
  /// Until then nobody can have seen what a field spell has left.
  std::chrono::steady_clock::time_point _unseenUntil;
  /// What has happened, yet shows later.
  std::vector<Referee::News> _held;
  std::chrono::steady_clock::time_point _heldSince;
  Alarm _nextNews;
  Alarm _nextStep;
};

/// Anybody as a fighter, by his record and the spells that he knows.
Referee::Fighter FighterOf(GameServer& server, uint64_t id);
Referee::Fighter FighterOfMonster(GameServer& server, uint32_t monster);

}  // namespace practice
