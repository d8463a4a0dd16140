#pragma once

#include <functional>
#include <optional>

#include "practice/combat/Fighters.h"
#include "practice/server/GameServer.h"
#include "practice/server/WorldClock.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModRating.pb.h"

namespace practice {

/// How everybody's fights go: `server.Remembered<FightRules>(GameServer::EVERYBODY)`. Tests that don't look
/// want no `pace` and no `thought`.
struct FightRules {
  /// Of the next fight; each one has its own.
  uint32_t seed = 14;
  std::chrono::milliseconds turn{30'000};
  /// Until he has followed the lesson about mana, which he reads meanwhile. The clock has two digits.
  std::chrono::milliseconds lessonTurn{59'000};
  /// How long the other one thinks.
  std::chrono::milliseconds thought{1500};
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

/// A kind of fight: against whom, and what comes of it. Everybody in it needs an id of his own.
struct FightMode {
  Referee::Fighter rival;
  /// Who fights while the player watches, until `StepIn`.
  std::optional<Referee::Fighter> own;
  /// He watches the others until `StepIn`: nobody of his side is there before him.
  bool comesFirst = false;
  /// Behind the two; each round the next ones fight.
  std::vector<Referee::Fighter> mates;
  std::vector<Referee::Fighter> rivals;
  /// How many of their moves the others look at.
  int looks = 4;
  /// All begin with so much; 0: with their own.
  int health = 0;
  /// Of the whole fight, which is lost then; 0: as long as it takes.
  std::chrono::milliseconds time{0};
  /// The module that tells of it: this one, or PARTY_COMBAT, which has messages of its own.
  int service = protocol::consts::STONE_GAME;
  /// Where the client returns after a lost line.
  protocol::main::ClientStates state = protocol::main::COMBAT;
  /// Whoever comes back to a running fight reads its type, and behind it what the kind needs to go on.
  protocol::combat::CombatTypes type = protocol::combat::ARENA_COMBAT;
  std::vector<uint64_t> details;
  /// What the player has paid for it before it began.
  protocol::ResourceSet paid;
  /// What his clan has paid for it, besides the player.
  protocol::ResourceSet clanPrice;
  /// Of an event: how many points its own stones may bring. 0: none of them fall.
  uint64_t pointsLimit = 0;
  /// The client plays it by itself, and nobody hears how it goes.
  bool isScripted = false;
  /// Dresses each fighter for this kind, the player too.
  std::function<void(Referee::Fighter&)> prepare = [](Referee::Fighter&) {};
  /// How the rival leaves the fight: whoever stays hurt is kept here.
  std::function<void(const Referee::Fighter& rival)> leave = [](const Referee::Fighter&) {};
  /// Pays, and returns what the result shows.
  std::function<protocol::combat::PlayerProfit(bool isWin)> end = [](bool) {
    return protocol::combat::PlayerProfit();
  };
  /// Tells the result in place of the usual news.
  std::function<void(bool isWin)> tellEnd;
  /// Follows the result.
  std::function<void(bool isWin)> after = [](bool) {};
};

/// The player's fight, of which he has one at a time.
class Fights {
 public:
  explicit Fights(GameServer& server) : _server(server) {}

  /// Takes the price and calls him when the wait is over, unless he only watches. Returns the answer's
  /// `error_code`.
  int Begin(FightMode mode, const protocol::ResourceSet& price, std::chrono::milliseconds wait);
  /// He has watched, and fights from now on: he joins anew. Returns a `CombatErrors`.
  int StepIn();
  void Join(protocol::combat::ProtoJoinToCombatAns& answer);
  int Act(const Referee::Action& action);
  void End(bool isWin);
  /// Without a result.
  void Cancel();
  /// The same, and the client hears of it.
  void Terminate(protocol::combat::TerminateReason reason = protocol::combat::TECHNICAL_REASON);

  /// The rules' parts of it, as long as it goes on.
  Referee* Current() { return _referee ? &*_referee : nullptr; }
  bool IsJoined() const { return _referee && _isJoined; }
  /// He fights or watches one of this kind.
  bool IsAt(protocol::combat::CombatTypes type) const { return _referee && _mode.type == type; }
  /// One of this kind is prepared, and he hasn't joined it yet.
  bool IsAwaited(protocol::combat::CombatTypes type) const { return IsAt(type) && !_isJoined; }
  /// What the player has burst of an event's stones in the last one.
  uint64_t Points() const { return _points; }
  /// He neither watches nor has fallen.
  bool IsFighting() const { return _isFighting; }
  /// He has turned to something else, and watches no more. If he has fallen, his friends finish it now, and
  /// he isn't told.
  void LookAway();
  /// He still looks at how the last one has ended, and at what it has brought.
  bool IsResultOpen() const { return _isResultOpen; }
  void CloseResult() { _isResultOpen = false; }
  /// Tells what has changed, and goes on when it has been shown.
  void Tell();

  void Keep(Fields& fields);

 private:
  void BeginTurn();
  /// Once, to a newcomer who has learned a spell and can't pay for it yet.
  void PointAtMana();
  void Pass();
  void Miss();
  /// For whoever isn't the player.
  void ActForOther();
  void TellHeld();
  /// As the module of this fight has it.
  void Push(int push, const google::protobuf::Message& message);
  void PushEnd(bool isWin, uint64_t rival, protocol::combat::UserTypes type,
               const protocol::combat::PlayerProfit& profit);
  /// False if he has to wait.
  bool Occupy(protocol::main::ClientStates state);
  void Release();
  /// He has paid for nothing, nor has his clan.
  void PayBack();
  bool IsWatched() const { return _mode.own || _mode.comesFirst; }
  Referee::Fighter Prepared(Referee::Fighter fighter) const;
  /// Something that he says now and then.
  void Tease();
  void SayForRival(const std::string& words);
  FightRules& Rules() { return _server.Remembered<FightRules>(GameServer::EVERYBODY); }
  std::chrono::milliseconds Paced(std::chrono::milliseconds time);
  std::chrono::milliseconds TurnTime();
  /// How long the others think.
  std::chrono::milliseconds Thought();

  GameServer& _server;
  std::optional<Referee> _referee;
  /// What he has paid for it.
  protocol::ResourceSet _price;
  FightMode _mode;
  uint64_t _points = 0;
  bool _isJoined = false;
  bool _isFighting = false;
  bool _isResultOpen = false;
  int _missedTurns = 0;
  int _rivalMoves = 0;
  WorldClock::time_point _jump;
  WorldClock::time_point _turnEnd;
  WorldClock::time_point _fightEnd;
  /// Until then nobody can have seen what a field spell has left.
  WorldClock::time_point _unseenUntil;
  /// What has happened, yet shows later.
  std::vector<Referee::News> _held;
  WorldClock::time_point _heldSince;
  Alarm _nextNews;
  Alarm _nextStep;
  Alarm _timeOut;
};

/// The rival fights as the difference of their levels promises, and spares a beginner.
void MatchRival(GameServer& server, FightMode& mode);
/// Another one each time, as strong as the player or so many levels apart.
uint64_t FindRival(GameServer& server, int levels);
/// Pays for a win. What he gets is told before the result, which counts up to it.
void Reward(GameServer& server, const protocol::combat::PlayerProfit& profit);
/// What somebody so many levels above the player is worth, in victories and in one of the `UserRatingTypes`;
/// a monster's window promises the same.
void AddRating(GameServer& server, int levelsAbove, protocol::combat::PlayerProfit& profit,
               int kind = protocol::rating::HUNTER);
int LevelsAbove(GameServer& server, uint32_t level);
/// Its prices are lower, and its ratings double.
bool HasBattleAccount(GameServer& server);

}  // namespace practice
