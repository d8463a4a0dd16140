#pragma once

#include <array>

#include "combat/core/CombatEvents.h"
#include "engine/Subscriptions.h"

class IFieldChange;
namespace protocol {
class Point;
}
namespace protocol::combat {
enum StonesTypes : int;
}

/// Counts what happens in a fight: stones that burst, spells, turns. Field changes name only cells, so it
/// keeps a field of its own. A mode derives from it and says what is done with the facts.
class CombatEventStatisticsObserver : public Object {
 public:
  explicit CombatEventStatisticsObserver(Ref<CombatEvents> events);
  ~CombatEventStatisticsObserver() override;
  void Dispose() override;

  /// Something didn't fit, so nothing more is counted in this fight.
  bool LogCorrupted() const { return _logCorrupted; }

  // By the spell's id.

  Event<uint32_t> OnUseSpell;
  Event<uint32_t> OnUseElixir;
  /// How many stones of one colour burst at once, and whether on the player's own turn.
  Event<int32_t, protocol::combat::StonesTypes, bool> OnMatchStones;
  /// Whether it is the player's own.
  Event<bool> OnTurn;

 protected:
  void OnMade() override { ListenEvents(); }
  virtual void ListenEvents();
  void UnlistenEvents() { _subscriptions.Clear(); }

  const Ref<CombatEvents>& Events() const { return _events; }
  /// Until the end, or until something didn't fit.
  template <class Source, class Owner, class AnyEvent>
  void Listen(Source&& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    _subscriptions.Listen(source, event, std::move(handler));
  }

 private:
  static constexpr size_t DimX = 6;
  static constexpr size_t DimY = 6;

  void OnSwitchTurn(protocol::combat::TurnStates state);
  void OnSpellUsed(const Ref<CombatSpellData>& spell);
  void OnCombatGameEvents(const Ref<CombatFieldChangesConvItem>& item);

  void Count(const CombatFieldChangesConvItem& item);
  void CountDestroyed(const IFieldChange& change);
  void LetFall();
  /// Throws if the field has no such cell.
  protocol::combat::StonesTypes& At(const protocol::Point& cell);

  Ref<CombatEvents> _events;
  Subscriptions _subscriptions;
  /// By column, each from the bottom.
  std::array<std::array<protocol::combat::StonesTypes, DimY>, DimX> _field{};
  protocol::combat::TurnStates _currentState{};
  bool _logCorrupted = false;
};
