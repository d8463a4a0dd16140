/*
 * Waits until the player has let time pass in their own turn, then looks for a swap that completes
 * a pattern and points at it again and again. One routine waits and searches, a second repeats the
 * display, and a restart stops both. Swaps, presses, destroyed stones and changes of interactivity
 * restart the wait, whereas the end of the fight just stops it. The search tries kinds of stones
 * by priority, then patterns, anchors and placements, and takes the first that fits.
 */
#include "combat/field/IdleHint.h"

#include <algorithm>
#include <numeric>

#include "combat/scene/ITurnStatePointer.h"
#include "engine/Random.h"
#include "protocol/ModCombat.pb.h"
#include "ui/guide/GuideTargets.h"
#include "ui/progress/ProgressBar.h"

namespace {

FieldCell operator+(FieldCell a, FieldCell b) { return {a.col + b.col, a.row + b.row}; }

/// All ways to lay a pattern over an anchor at one of its corners, upright or turned over its diagonal.
std::vector<std::vector<FieldCell>> PlacementsOf(const std::vector<std::string>& map) {
  const auto rows = static_cast<int32_t>(map.size());
  std::vector<std::vector<FieldCell>> placements;
  // The three bits choose the axis and the direction along each axis, which gives 8 placements.
  for (int way = 0; way < 8; ++way) {
    const bool isTransposed = (way & 4) != 0;
    const bool isToTheLeft = (way & 2) != 0;
    const bool isDownward = (way & 1) != 0;
    auto& places = placements.emplace_back();
    for (int32_t row = 0; row < rows; ++row) {
      const auto columns = static_cast<int32_t>(map[static_cast<size_t>(row)].size());
      for (int32_t column = 0; column < columns; ++column) {
        if (map[static_cast<size_t>(row)][static_cast<size_t>(column)] != 'x') {
          continue;
        }
        const FieldCell at = isTransposed ? FieldCell{row, column} : FieldCell{column, row};
        const FieldCell last =
            isTransposed ? FieldCell{rows - 1, columns - 1} : FieldCell{columns - 1, rows - 1};
        // Left and down shift the pattern without mirroring it: "xx.x" covers columns 0, 1 and 3
        // to the right of the anchor, but -3, -2 and 0 to the left.
        places.push_back({isToTheLeft ? at.col - last.col : at.col, isDownward ? at.row - last.row : at.row});
      }
    }
  }
  return placements;
}

}  // namespace

void IdleHint::Start() {
  Listen(_field, &GameFieldComponent::OnGameOver, {this, &IdleHint::StopHint});
  Listen(_field, &GameFieldComponent::SwapEvent, {this, &IdleHint::RestartHint});
  for (auto event : {&GameFieldComponent::OnStoneDestroyed, &GameFieldComponent::OnInteractiveChanged}) {
    Listen(_field, event, {this, &IdleHint::RestartHint});
  }
  Listen(_field, &GameFieldComponent::OnMouseDownEvent, {this, &IdleHint::RestartHint});
  RestartHint();
}

void IdleHint::RestartHint() {
  StopHint();
  _idle = StartRoutine(Idle());
}

// Ends the routines only. Glows already lit stay until the field's HideHint runs, as it does on a
// press or with new stones.
void IdleHint::StopHint() {
  for (Ref<Routine>* routine : {&_idle, &_showing}) {
    // The member is emptied before the stop, so a repeated call finds nothing left to do.
    if (const auto running = std::exchange(*routine, {})) {
      running->Stop();
    }
  }
}

bool IdleHint::IsMyTurn() const {
  // Without a turn pointer it is never the player's turn, and no hint appears.
  const auto pointer = _turnPointer ? _turnPointer->Get<ITurnStatePointer>() : Ref<ITurnStatePointer>();
  return pointer && pointer->TurnState() == protocol::combat::MY_TURN;
}

bool IdleHint::IsWanted() const { return IsMyTurn() && _field->IsInteractive() && !_field->IsPressed(); }

Task<> IdleHint::Idle() {
  for (;;) {
    // Puts off the first check, so that a restart from an event never searches while that event is
    // still being handled.
    co_await NextFrame();
    co_await Until([this] { return IsWanted(); });
    co_await Seconds(_waitDuration);
    // The turn may have ended or the field may have shut during the wait.
    if (!IsWanted()) {
      continue;
    }
    if (HintInfo hint = FindHint()) {
      _showing = StartRoutine(ShowHint(std::move(hint)));
    }
    // One search is enough for a turn, whether it found something or not; only a restart brings
    // another sooner.
    co_await Until([this] { return !IsMyTurn(); });
  }
}

Task<> IdleHint::ShowHint(HintInfo hint) {
  for (;;) {
    // Two hints at once would point at two swaps.
    co_await Until([] { return !GuideTargets::Get().HasTarget(); });
    float duration = 0;
    for (const auto& stone : hint.Stones) {
      // Glows from one template last equally long, so the last value stands for all; without a
      // template it is 0.
      duration = _field->Glow(*stone, false);
    }
    _field->Glow(*hint.Destination, true);
    _field->ShowTurnHint(*hint.Source, *hint.Destination);
    Bump(*hint.Source, *hint.Destination);
    Bump(*hint.Destination, *hint.Source);
    co_await Seconds(duration);
    _field->HideHint();
    co_await Seconds(_delay);
  }
}

void IdleHint::Bump(StoneComponent& from, const StoneComponent& to) {
  // As if a stone had burst behind it.
  const FieldCell behind[] = {{2 * from.Col() - to.Col(), 2 * from.Row() - to.Row()}};
  from.Impact(behind);
}

// The search.

HintInfo IdleHint::FindHint() const {
  // If there is no bar, the player does not count as healthy and CROSS stays in the search.
  const bool isHealthy = _playerHpBar && _playerHpBar->Value() >= 1;
  for (const StonesTypes type : *_priority) {
    if (type == protocol::combat::CROSS && isHealthy) {
      continue;
    }
    if (HintInfo hint = CheckHint(type)) {
      return hint;
    }
  }
  return {};
}

HintInfo IdleHint::CheckHint(StonesTypes type) const {
  std::vector<size_t> order(_patterns.Count());
  std::iota(order.begin(), order.end(), 0);
  // Shuffles the indices and leaves the records alone. With the flag off the loop does not run,
  // and the authored order holds.
  for (size_t left = order.size(); _shufflePatterns && left > 1; --left) {
    std::swap(order[left - 1], order[static_cast<size_t>(Random::Below(static_cast<int32_t>(left)))]);
  }
  for (const size_t pattern : order) {
    const auto placements = PlacementsOf(_patterns[pattern].Map);
    for (int32_t column = 0; column < static_cast<int32_t>(_field->ColNum()); ++column) {
      for (int32_t row = 0; row < static_cast<int32_t>(_field->RowNum()); ++row) {
        // Only a stone of the wanted kind can be an anchor; for other cells the loop below is
        // skipped.
        const bool isAnchor = static_cast<bool>(StoneOfType({column, row}, type));
        for (size_t i = 0; isAnchor && i < placements.size(); ++i) {
          if (HintInfo hint = CheckStone({column, row}, type, placements[i])) {
            return hint;
          }
        }
      }
    }
  }
  return {};
}

Ref<StoneComponent> IdleHint::StoneOfType(FieldCell cell, StonesTypes type) const {
  const auto stone = _field->TryGetStoneComponentByCoords(cell.col, cell.row);
  return stone && stone->StoneType() == type ? stone : Ref<StoneComponent>();
}

HintInfo IdleHint::CheckStone(FieldCell anchor, StonesTypes type,
                              const std::vector<FieldCell>& places) const {
  HintInfo hint;
  for (const FieldCell place : places) {
    const FieldCell cell = anchor + place;
    // Placements may reach over the field's edge, so the lookup has to give nothing there.
    if (const auto stone = StoneOfType(cell, type)) {
      hint.Stones.push_back(stone);
      continue;
    }
    // One gap, which a stone from outside of the match fills.
    const auto gap = _field->TryGetStoneComponentByCoords(cell.col, cell.row);
    // An empty cell cannot be swapped, and a second gap would need a second swap.
    if (!gap || hint.Destination) {
      return {};
    }
    hint.Destination = gap;
    for (const FieldCell way : {FieldCell{0, 1}, FieldCell{1, 0}, FieldCell{0, -1}, FieldCell{-1, 0}}) {
      // A neighbour that is itself part of the pattern would leave a new gap behind. For places 0,
      // 1 and 2 in a row with the gap at 2, the source may come from above, from the right or from
      // below, in that order.
      const bool isInMatch = std::ranges::find(places, place + way) != places.end();
      if (!hint.Source && !isInMatch) {
        hint.Source = StoneOfType(cell + way, type);
      }
    }
    if (!hint.Source) {
      return {};
    }
    // The source glows with the stones of the match, though it lies outside of the pattern.
    hint.Stones.push_back(hint.Source);
  }
  return hint;
}

COMPONENT(IdleHint);
