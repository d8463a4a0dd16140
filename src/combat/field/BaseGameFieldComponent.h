#pragma once

#include "combat/field/StoneComponent.h"
#include "engine/motion/Tween.h"
#include "ui/elements/PlayerInput.h"

class UserSettings;
struct GameFieldGamesData;

/// The cells of a field with their stones, and the finger that swaps two of them. Its own place is the middle
/// of the lower left cell. Presses come through the collider of its object.
class BaseGameFieldComponent : public Component, public IInputPressHandler {
 public:
  /// Once, before the first stones come.
  virtual void InitField(const GameFieldGamesData& fieldData, const Ref<UserSettings>& settings,
                         float swapDuration);
  uint32_t ColNum() const { return static_cast<uint32_t>(_size.col); }
  uint32_t RowNum() const { return static_cast<uint32_t>(_size.row); }
  bool IsInField(FieldCell cell) const;
  /// None for an empty cell and outside of the field.
  Ref<StoneComponent> TryGetStoneComponentByCoords(int32_t column, int32_t row) const;

  void HandlePressDown(IPlayerInput& input) override;
  /// From a press on the field until its end.
  bool IsPressed() const { return _isPressed; }
  /// A drag ends without a swap.
  void StopHandlePlayerInput();

  /// The stone that was dragged, and the one in whose place it was dropped.
  Event<const Ref<StoneComponent>&, const Ref<StoneComponent>&> SwapEvent;
  /// Any press on the field.
  Event<> OnMouseDownEvent;

 protected:
  /// Of a cell in the field.
  Ref<StoneComponent>& StoneAt(FieldCell cell);
  const std::vector<Ref<StoneComponent>>& AllStones() const { return _allStones; }
  void SwapStones(const Ref<StoneComponent>& from, const Ref<StoneComponent>& to, float duration);
  /// Where a point of the screen lies in the field.
  Vector2 FromScreen(Vector2 point) const;

 private:
  Task<> DragRoutine(Ref<IPlayerInput> input);
  void SelectPressedStone();
  void DragBy(Vector2 way);
  void ClickCanceledEvent();
  /// Ends the press and gives back what it held.
  std::pair<Ref<StoneComponent>, Ref<StoneComponent>> EndPress();
  Ref<StoneComponent> GetStoneUnderPoint(Vector2 point) const;
  void ShowSwapWithNeighborStone(float duration);
  static void MoveToIdlePosition(const Ref<StoneComponent>& stone, float duration);

  std::vector<Ref<StoneComponent>> _allStones;
  /// The number of its columns and rows.
  FieldCell _size;
  float _swapDuration = 0;
  Ref<IPlayerInput> _input;
  /// In the field.
  Vector2 _pressedAt;
  int32_t _pressedIn = 0;
  Ref<Routine> _drag;
  Ref<StoneComponent> _currentStone;
  /// Stands in its place as long as it is dragged that far.
  Ref<StoneComponent> _neighborStone;
  Tween _neighbourStoneSequence;
  bool _isPressed = false;
};
