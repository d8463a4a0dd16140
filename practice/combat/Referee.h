#pragma once

#include <array>
#include <chrono>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <utility>
#include <vector>

#include "practice/combat/StoneField.h"

namespace practice {

/// A fight's rules and its present state. It knows no clock and no line: whoever has it asks for the news and
/// tells them in time.
///
/// On both sides the first in the row fights, and the rest wait behind him. When both have had their turn,
/// a new round begins, and they go to the end of their rows. Who has fallen leaves with the next turn.
///
/// Whoever has a `stone_type` gets his mana from stones of that colour only, and a boost from all others.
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
    /// A swap may take more than half of his health at once: whoever hunts him has paid for such blows.
    bool isBoss = false;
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
  enum Numbers {
    MAX_HEALTH = 1,
    MAX_MANA,
    HEALTH,
    MANA,
    DAMAGE,
    HEALING,
    MANA_REGAIN,
    MAX_BOOST = 15,
    BOOST
  };

  /// The first of all is the player, or whom he watches, and begins.
  Referee(uint32_t seed, std::vector<Fighter> own, std::vector<Fighter> others);
  Referee(uint32_t seed, Fighter first, Fighter second);

  /// What the one whose turn it is does. Returns a `CombatErrors`; what is refused changes nothing.
  int Act(const Action& action) { return Act(action, Turn()); }
  /// Spells may also be cast when a friend has the turn.
  int Act(const Action& action, uint64_t id);
  /// What the one whose turn it is should do: a spell that helps, else the best of so many random swaps.
  Action Choose(int looks);
  /// A swap that brings mana and leaves the other one no skulls, with what it bursts; none if there is no
  /// such.
  std::optional<protocol::combat::ProtoShowHintEvt> FindMana() const;
  /// Stones of an event fall, too, from the beginning on: each one that bursts is a point, up to so many.
  void DropTheme(uint64_t limit);
  uint64_t Points(uint64_t id) const;
  /// Who has points, for whoever comes back.
  std::vector<protocol::combat::ProtoThemeScoreChangedEvt> AllPoints() const;
  /// The next turn.
  void Pass(std::chrono::milliseconds time);
  /// Sets a number of the player, 0, or of whoever fights on the other side, 1.
  void Set(int side, Numbers which, int amount);
  /// One more spell for the player, before he joins.
  void Teach(Spell spell);
  /// The player has watched, and fights from now on in place of whom he has watched. If his side has the
  /// turn, it is his.
  void StepIn(Fighter player);

  uint64_t Turn() const { return _sides[_turn].front().Id(); }
  /// Has moved, and waits for the next turn.
  bool HasMoved() const { return _hasMoved; }
  /// The news that nobody has taken yet tell of other stones.
  bool HasChangedField() const;
  /// A side has nobody left.
  bool IsOver() const { return !IsStanding(0) || !IsStanding(1); }
  bool IsWon() const { return !IsStanding(1); }
  /// Who fights on the other side.
  const Fighter& Rival() const { return _sides[1].front(); }
  /// As he is, or as he has left; null if he has never been here.
  const Fighter* Find(uint64_t id) const;
  bool HasLeft(uint64_t id) const;
  const StoneField& Field() const { return _field; }

  /// The state as it is, with what is left of the turn.
  protocol::combat::JoinToCombatInfo Join(std::chrono::milliseconds left) const;
  /// In the order in which they have left.
  const std::vector<Fighter>& Fallen() const { return _fallen; }
  /// In the order of their times.
  std::vector<News> TakeNews();
  /// When the last move will have been shown.
  std::chrono::milliseconds ShownAfter() const { return _shownAfter; }

 private:
  int Swap(const Action& action);
  int Cast(const Action& action, Fighter& caster);
  bool CanCast(const Fighter& caster, const Spell& spell, StoneField::Cell aim) const;
  /// His mana, and one of the elixirs if it is one; then the spell rests.
  void Pay(Fighter& caster, Spell& spell);
  /// Whom the spell is aimed at, or usually hits; null if it can't hit him.
  Fighter* TargetOf(const Action& action, const Spell& spell, Fighter& caster);
  /// An elixir that heals, for somebody who is well.
  bool IsWasted(const Spell& spell, const Fighter& target) const;
  /// Whether the next move can take skulls, once this field has settled.
  bool LaysSkullsOpen(StoneField field) const;
  /// Bursts these cells, then whatever line the falling stones make.
  void Settle(Fighter& actor, std::vector<StoneField::Cell> burst, bool isCast);
  void Score(Fighter& actor, const std::vector<StoneField::Cell>& burst);
  /// A spell has felled whoever is opposite.
  void EndTurnOfFallen();
  bool IsStanding(int side) const;
  /// The player, or whoever fights for him.
  Fighter& Own();
  int Number(const Fighter& fighter, Numbers which) const;
  void Add(Fighter& fighter, Numbers which, int amount);
  /// Tells the numbers of those who have changed.
  void TellNumbers(std::chrono::milliseconds at);
  /// The player's spells that rest.
  protocol::combat::ProtoSpellCoolDownChangedEvt Rests() const;
  void TellRests();
  void Tell(std::chrono::milliseconds at, protocol::combat::CombatEvents push,
            std::shared_ptr<const google::protobuf::Message> message);
  Fighter& Actor() { return _sides[_turn].front(); }
  Fighter& Other() { return _sides[1 - _turn].front(); }

  Chance _chance;
  StoneField _field;
  std::array<std::vector<Fighter>, 2> _sides;
  std::vector<Fighter> _fallen;
  uint64_t _player;
  uint64_t _pointsLimit = 0;
  std::map<uint64_t, uint64_t> _points;
  /// Whose numbers nobody has been told yet.
  std::set<uint64_t> _changed;
  int _turn = 0;
  /// So much health the present move can still take: a swap at most half of the whole, but for a boss.
  int _blow = 0;
  bool _hasMoved = false;
  /// The one who moved goes on.
  bool _isAgain = false;
  std::vector<News> _news;
  std::chrono::milliseconds _shownAfter{0};
};

}  // namespace practice
