#pragma once

#include <array>
#include <chrono>
#include <memory>
#include <utility>
#include <vector>

#include "practice/StoneField.h"

namespace practice {

/// A duel's rules and its present state. It knows no clock and no line: whoever has it asks for the news and
/// tells them in time.
class Referee {
 public:
  struct Spell {
    /// As the client is told it: with its price and, if it is an elixir, how many are left.
    protocol::combat::SpellCombat told;
    /// Health that the other one loses, and that its caster gets back.
    int damage = 0;
    int healing = 0;
    /// What bursts around the cell that it is cast on.
    std::vector<StoneField::Cell> cells;
    /// Turns until it is ready.
    uint32_t rest = 0;
  };
  struct Fighter {
    /// `user_skills` are his numbers as they are now; his spells stand below.
    protocol::combat::PlayerInfo info;
    std::vector<Spell> spells;
    uint64_t Id() const { return info.user_info().user_id(); }
  };
  /// What both are told `at` so long after the move that has caused it.
  struct News {
    std::chrono::milliseconds at;
    int push;
    std::shared_ptr<const google::protobuf::Message> message;
  };
  using Action = protocol::combat::ProtoPlayerActionCmd;
  /// By their place among the fighter's numbers.
  enum Numbers { MAX_HEALTH = 1, MAX_MANA, HEALTH, MANA, DAMAGE, HEALING, MANA_REGAIN };

  /// The first one begins.
  Referee(uint32_t seed, Fighter first, Fighter second);

  /// What the one whose turn it is does. Returns a `CombatErrors`; what is refused changes nothing.
  int Act(const Action& action);
  /// What he should do: a spell that helps, else the best of so many random swaps.
  Action Choose(int looks);
  /// The next turn.
  void Pass(std::chrono::milliseconds time);
  /// Sets a number of the first one, 0, or of the other, 1.
  void Set(int side, Numbers which, int amount);

  uint64_t Turn() const { return _fighters[_turn].Id(); }
  /// Has moved, and waits for the next turn.
  bool HasMoved() const { return _hasMoved; }
  /// The news that nobody has taken yet tell of other stones.
  bool HasChangedField() const;
  /// Somebody has no health left.
  bool IsOver() const;
  bool IsWonBy(uint64_t id) const;
  const Fighter& Rival() const { return _fighters[1]; }
  const StoneField& Field() const { return _field; }

  /// The state as it is; the first fighter's side is told as the own one.
  protocol::combat::JoinToCombatInfo Join(std::chrono::milliseconds left) const;
  /// In the order of their times.
  std::vector<News> TakeNews();
  /// When the last move will have been shown.
  std::chrono::milliseconds ShownAfter() const { return _shownAfter; }

 private:
  int Swap(const Action& action);
  int Cast(const Action& action);
  /// Bursts these cells, then whatever line the falling stones make.
  void Settle(std::vector<StoneField::Cell> burst, bool isCast);
  void Score(const std::vector<StoneField::Cell>& burst);
  int Number(const Fighter& fighter, Numbers which) const;
  void Add(Fighter& fighter, Numbers which, int amount);
  /// Tells the numbers of those who have changed.
  void TellNumbers(std::chrono::milliseconds at);
  /// The first one's spells that rest.
  protocol::combat::ProtoSpellCoolDownChangedEvt Rests() const;
  void TellRests();
  void Tell(std::chrono::milliseconds at, protocol::combat::CombatEvents push,
            std::shared_ptr<const google::protobuf::Message> message);
  Fighter& Actor() { return _fighters[_turn]; }
  Fighter& Other() { return _fighters[1 - _turn]; }

  Chance _chance;
  StoneField _field;
  std::array<Fighter, 2> _fighters;
  std::array<bool, 2> _hasChanged{};
  int _turn = 0;
  bool _hasMoved = false;
  /// The one who moved goes on.
  bool _isAgain = false;
  std::vector<News> _news;
  std::chrono::milliseconds _shownAfter{0};
};

}  // namespace practice
