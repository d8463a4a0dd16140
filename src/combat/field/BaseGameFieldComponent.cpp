/*
 * Keeps the stones of a field in one flat list and turns a press into a swap of two neighbours.
 * From the frame after the press, a routine moves the stone with the finger, and a neighbour
 * slides into its place once the finger is half a cell away. At the end `SwapEvent` offers the
 * pair to its listeners; if the stone's cell is unchanged afterwards, both glide back. Every end
 * of a press goes through `EndPress`, which clears the shared state.
 */
#include "combat/field/BaseGameFieldComponent.h"

#include <algorithm>
#include <cmath>

#include "combat/core/GameFieldGamesData.h"
#include "engine/draw/Camera.h"
#include "engine/motion/TweenSequence.h"
#include "engine/Time.h"

void BaseGameFieldComponent::InitField(const GameFieldGamesData& fieldData, const Ref<UserSettings>&,
                                       float swapDuration) {
  _size = {static_cast<int32_t>(fieldData.XSize), static_cast<int32_t>(fieldData.YSize)};
  // Any stones from before are dropped, and every cell starts empty.
  _allStones.assign(static_cast<size_t>(_size.col) * static_cast<size_t>(_size.row), {});
  _swapDuration = swapDuration;
}

// The cells.

bool BaseGameFieldComponent::IsInField(FieldCell cell) const {
  return cell.col >= 0 && cell.row >= 0 && cell.col < _size.col && cell.row < _size.row;
}

Ref<StoneComponent>& BaseGameFieldComponent::StoneAt(FieldCell cell) {
  // Stored column by column: with 6 rows, column 2 and row 3 give 2 * 6 + 3 = 15. Nothing is
  // tested here, so the cell must lie in the field.
  return _allStones[static_cast<size_t>(cell.col * _size.row + cell.row)];
}

Ref<StoneComponent> BaseGameFieldComponent::TryGetStoneComponentByCoords(int32_t column, int32_t row) const {
  if (!IsInField({column, row})) {
    return {};
  }
  const auto& stone = _allStones[static_cast<size_t>(column * _size.row + row)];
  // A cell may still hold a stone that is no longer alive; to callers it is empty.
  return stone && stone->IsAlive() ? stone : Ref<StoneComponent>();
}

void BaseGameFieldComponent::SwapStones(const Ref<StoneComponent>& from, const Ref<StoneComponent>& to,
                                        float duration) {
  // Both cells are noted first, because `SetPos` overwrites them. The list and the stones change
  // at once and only the picture takes `duration`, so lookups are already right while the stones
  // move.
  const FieldCell fromCell{from->Col(), from->Row()};
  const FieldCell toCell{to->Col(), to->Row()};
  StoneAt(fromCell) = to;
  StoneAt(toCell) = from;
  to->SetPos(fromCell.col, fromCell.row);
  from->SetPos(toCell.col, toCell.row);
  MoveToIdlePosition(from, duration);
  MoveToIdlePosition(to, duration);
}

// Brings the scale back to 1 as well, after the move: a duration of 0.2 takes 0.3 seconds in all.
// A missing stone is allowed, so callers can pass a neighbour that was never found.
void BaseGameFieldComponent::MoveToIdlePosition(const Ref<StoneComponent>& stone, float duration) {
  if (stone && stone->IsAlive()) {
    TweenSequence()
        .Append(Tween::LocalMove(stone, stone->IdlePosition(), duration).Ease(Ease::IN_OUT_QUAD))
        .Append(Tween::Scale(stone, 1, duration / 2))
        .Link(*stone);
  }
}

// The press.

Vector2 BaseGameFieldComponent::FromScreen(Vector2 point) const {
  const auto camera = Camera::Main();
  const auto view = camera ? camera->ViewOf(GetObject().Position().z) : std::nullopt;
  // Without a view the point lands far outside of the field, where `GetStoneUnderPoint` finds
  // nothing.
  constexpr float NOWHERE = -1e6f;
  return view ? (*view * GetObject().ToWorld()).Inverse()(point) : Vector2{NOWHERE, NOWHERE};
}

Ref<StoneComponent> BaseGameFieldComponent::GetStoneUnderPoint(Vector2 point) const {
  const Vector2 size{static_cast<float>(_size.col), static_cast<float>(_size.row)};
  // Half a cell is added because the origin is the middle of the first cell. If cells were 100
  // wide, the point (-40, 130) would become (0.1, 1.8), which is column 0 and row 1.
  const Vector2 cell =
      (point + Vector2{GameFieldInfo::HalfCellSize, GameFieldInfo::HalfCellSize}) / GameFieldInfo::CellSize;
  // Before it becomes whole numbers, which couldn't hold any distance.
  if (!Rect{0, 0, size.x, size.y}.Contains(cell)) {
    return {};
  }
  return TryGetStoneComponentByCoords(static_cast<int32_t>(cell.x), static_cast<int32_t>(cell.y));
}

void BaseGameFieldComponent::HandlePressDown(IPlayerInput& input) {
  // Ends an earlier press first, so that its stones go home and its handler is removed before
  // `_input` is replaced. The event comes before the new press is set up, so a listener that stops
  // the input does not cancel this press.
  StopHandlePlayerInput();
  OnMouseDownEvent();
  _input = &input;
  input.PressEndedEvent += {this, &BaseGameFieldComponent::ClickCanceledEvent};
  _isPressed = true;
  _pressedAt = FromScreen(input.CurrentPointer());
  _pressedIn = Time::Frame();
  _drag = StartRoutine(DragRoutine(_input));
}

Task<> BaseGameFieldComponent::DragRoutine(Ref<IPlayerInput> input) {
  // What is let go at once moves nothing.
  co_await NextFrame();
  SelectPressedStone();
  while (_currentStone && input->IsPressed()) {
    DragBy(FromScreen(input->CurrentPointer()) - _pressedAt);
    co_await NextFrame();
  }
}

void BaseGameFieldComponent::SelectPressedStone() {
  _currentStone = GetStoneUnderPoint(_pressedAt);
  if (_currentStone) {
    _currentStone->SetSelected(true);
  }
}

// `way` is the whole distance since the press, not the step since the last frame, so each call
// starts again from the idle position. The longer axis wins, and a tie goes to the vertical one.
// If cells were 100 wide, (70, -20) would move the stone 70 to the right and, being at least 50,
// pick the right neighbour.
void BaseGameFieldComponent::DragBy(Vector2 way) {
  const bool isHorizontal = std::abs(way.x) > std::abs(way.y);
  const float distance = isHorizontal ? way.x : way.y;
  Vector3 place = _currentStone->IdlePosition();
  float& moved = isHorizontal ? place.x : place.y;
  // At most to the next cell, and never out of the field.
  const float last = static_cast<float>((isHorizontal ? _size.col : _size.row) - 1) * GameFieldInfo::CellSize;
  moved =
      std::clamp(moved + std::clamp(distance, -GameFieldInfo::CellSize, GameFieldInfo::CellSize), 0.0f, last);
  _currentStone->GetObject().SetLocalPosition(place);

  Ref<StoneComponent> target;
  // Uses the distance before it was limited. At the edge the stone stays put, and the lookup finds
  // no target outside.
  if (std::abs(distance) >= GameFieldInfo::HalfCellSize) {
    const int32_t step = distance > 0 ? 1 : -1;
    target = TryGetStoneComponentByCoords(_currentStone->Col() + (isHorizontal ? step : 0),
                                          _currentStone->Row() + (isHorizontal ? 0 : step));
  }
  if (!_neighborStone) {
    _neighborStone = target;
    ShowSwapWithNeighborStone(_swapDuration);
  } else if (_neighborStone != target) {
    // The next one follows a frame later.
    MoveToIdlePosition(std::exchange(_neighborStone, {}), _swapDuration);
  }
}

void BaseGameFieldComponent::ShowSwapWithNeighborStone(float duration) {
  if (!_neighborStone) {
    return;
  }
  _neighbourStoneSequence.Complete();
  _neighbourStoneSequence =
      TweenSequence()
          .Append(Tween::LocalMove(_neighborStone, _currentStone->IdlePosition(), duration))
          .Append(Tween::Scale(_neighborStone, 1, duration / 2));
}

// Each member is emptied as it is read, so a second call finds nothing left to end and returns two
// empty stones.
std::pair<Ref<StoneComponent>, Ref<StoneComponent>> BaseGameFieldComponent::EndPress() {
  _isPressed = false;
  if (const auto input = std::exchange(_input, {})) {
    input->PressEndedEvent -= {this, &BaseGameFieldComponent::ClickCanceledEvent};
  }
  if (const auto drag = std::exchange(_drag, {})) {
    drag->Stop();
  }
  const auto stone = std::exchange(_currentStone, {});
  if (stone) {
    stone->SetSelected(false);
  }
  return {stone, std::exchange(_neighborStone, {})};
}

void BaseGameFieldComponent::ClickCanceledEvent() {
  // Applies only to a release in the frame right after the press; one in the same frame still
  // moves nothing.
  if (!_currentStone && Time::Frame() == _pressedIn + 1) {
    // On a slow device the finger is gone before the routine's first turn.
    SelectPressedStone();
  }
  if (_currentStone) {
    // A quick finger has gone on since the last frame.
    const Vector2 way = FromScreen(_input->CurrentPointer()) - _pressedAt;
    DragBy(way);
    // Changing neighbours takes two calls: the first sends the old one back, the second takes up
    // the new one. No further frame will come, so the second call is made here.
    if (!_neighborStone) {
      DragBy(way);
    }
  }
  const auto [stone, neighbour] = EndPress();
  if (stone && neighbour) {
    const int32_t column = stone->Col();
    const int32_t row = stone->Row();
    SwapEvent(stone, neighbour);
    // A changed cell means that a listener has carried out the swap, and moving the stones is then
    // its business.
    if (stone->Col() != column || stone->Row() != row) {
      return;
    }
    // Nobody has taken the swap, or it still has to wait.
  }
  MoveToIdlePosition(neighbour, _swapDuration);
  MoveToIdlePosition(stone, _swapDuration);
}

// Both stones go back without `SwapEvent`, so nobody is offered the swap.
void BaseGameFieldComponent::StopHandlePlayerInput() {
  const auto [stone, neighbour] = EndPress();
  MoveToIdlePosition(neighbour, _swapDuration);
  MoveToIdlePosition(stone, _swapDuration);
}
