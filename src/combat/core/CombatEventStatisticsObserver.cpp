/*
 * Mirrors the stones on the field from the stream of field changes and turns each burst into one
 * count per colour. Changes pass through Count in the order they arrive, and each one works on the
 * field that the previous one left, so none may be missed or reordered. The last turn state seen
 * decides whether a burst is credited to the player. An exception while counting ends all
 * listening.
 */
#include "combat/core/CombatEventStatisticsObserver.h"

#include <algorithm>
#include <utility>

#include "combat/core/CombatSpellData.h"
#include "combat/core/FieldChange.h"
#include "data/items/ArtifactData.h"
#include "framework/Debug.h"
#include "protocol/ModCombat.pb.h"

using namespace protocol::combat;

CombatEventStatisticsObserver::CombatEventStatisticsObserver(Ref<::CombatEvents> events)
    : _events(std::move(events)) {}

CombatEventStatisticsObserver::~CombatEventStatisticsObserver() = default;

void CombatEventStatisticsObserver::Dispose() {
  // Subscriptions go first, so that no fight event can reach the handlers while the outgoing
  // events are being emptied.
  UnlistenEvents();
  OnUseSpell.Clear();
  OnUseElixir.Clear();
  OnMatchStones.Clear();
  OnTurn.Clear();
}

void CombatEventStatisticsObserver::ListenEvents() {
  using Observer = CombatEventStatisticsObserver;
  Listen(_events, &::CombatEvents::SwitchTurn, {this, &Observer::OnSwitchTurn});
  Listen(_events, &::CombatEvents::SpellUsed, {this, &Observer::OnSpellUsed});
  // Everybody's swaps are among them, and refused ones a second time, back.
  Listen(_events, &::CombatEvents::CombatGameEvents, {this, &Observer::OnCombatGameEvents});
}

void CombatEventStatisticsObserver::OnSwitchTurn(TurnStates state) {
  // Kept as well as passed on, because later bursts are credited by it. Any state but MY_TURN, a
  // team mate's included, counts as not the player's own.
  _currentState = state;
  OnTurn(state == MY_TURN);
}

void CombatEventStatisticsObserver::OnSpellUsed(const Ref<CombatSpellData>& spell) {
  const auto item = spell->Artifact();
  (item && item->Artikul() ? OnUseElixir : OnUseSpell)(spell->Id());
}

void CombatEventStatisticsObserver::OnCombatGameEvents(const Ref<CombatFieldChangesConvItem>& item) {
  try {
    Count(*item);
  } catch (const std::exception& fault) {
    // The fight goes on.
    Debug::LogError("Gathering combat statistics failed with error: {0}", fault.what());
    // After a failed change the mirrored field can no longer be relied on, and later bursts would
    // be counted under wrong colours. Spells and turns stop too, since they share the same
    // subscriptions.
    _logCorrupted = true;
    UnlistenEvents();
  }
}

void CombatEventStatisticsObserver::Count(const CombatFieldChangesConvItem& item) {
  switch (item.ChangeType) {
    case ADD:
      for (const auto& cell : item.Change->Points()) {
        At(cell.coordinate()) = cell.stone_id();
      }
      break;
    case DESTROY:
      CountDestroyed(*item.Change);
      break;
    case protocol::combat::CLEAR:
      _field = {};
      break;
    case SWAP:
      std::swap(At(item.Swap->src()), At(item.Swap->dst()));
      break;
    default:
      break;
  }
}

void CombatEventStatisticsObserver::CountDestroyed(const IFieldChange& change) {
  // In the order in which the colours appear.
  std::vector<std::pair<StonesTypes, int32_t>> counts;
  for (const auto& cell : change.Points()) {
    // The colour has to be read from the mirror before the cell is emptied, as the change names
    // only the cell.
    const StonesTypes colour = std::exchange(At(cell.coordinate()), EMPTY);
    auto found = std::ranges::find(counts, colour, &std::pair<StonesTypes, int32_t>::first);
    if (found == counts.end()) {
      found = counts.insert(counts.end(), {colour, 0});
    }
    ++found->second;
  }
  // Closes the gaps before the next change names its cells. A column A, EMPTY, B, EMPTY, C, D from
  // the bottom becomes A, B, C, D, EMPTY, EMPTY.
  LetFall();
  for (const auto& [colour, count] : counts) {
    OnMatchStones(count, colour, _currentState == MY_TURN);
  }
}

void CombatEventStatisticsObserver::LetFall() {
  for (auto& column : _field) {
    const auto stones =
        std::ranges::stable_partition(column, [](StonesTypes stone) { return stone != EMPTY; });
    std::ranges::fill(stones, EMPTY);
  }
}

StonesTypes& CombatEventStatisticsObserver::At(const protocol::Point& cell) {
  // Valid indexes are 0 to 5. A negative coordinate turns into a huge size_t, so at() throws for
  // it just as it does for 6.
  return _field.at(static_cast<size_t>(cell.x())).at(static_cast<size_t>(cell.y()));
}
