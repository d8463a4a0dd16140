#pragma once

#include <google/protobuf/repeated_field.h>

#include "combat/core/GameFieldGamesData.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Component.h"

class GameOverData;
class SpellFieldFigure;
class UserSettings;
namespace protocol::combat {
enum StonesTypes : int;
class CellInfo;
}  // namespace protocol::combat

/// The looks of one fight's stones.
class StoneSkinProvider final : public Object {
 public:
  void SetAtlas(Ref<SpriteAtlas> atlas);
  void AddColor(protocol::combat::StonesTypes stoneType, Color color);
};

/// A stone on the field.
class StoneComponent final : public Component {
 public:
  int32_t Col() const;
  int32_t Row() const;
  protocol::combat::StonesTypes StoneType() const;
};

/// The stones of a fight. The row 0 lies at the bottom. Times are seconds.
class GameFieldComponent final : public Component {
 public:
  using Cells = google::protobuf::RepeatedPtrField<protocol::combat::CellInfo>;

  /// Once, before the first stones come.
  void InitField(const GameFieldGamesData& fieldData, const Ref<UserSettings>& settings, float swapDuration);
  StoneSkinProvider& StoneSkin() const;
  ::SpellFieldFigure& SpellFieldFigure() const;
  uint32_t ColNum() const;
  uint32_t RowNum() const;
  /// None for an empty cell and outside of the field.
  Ref<StoneComponent> TryGetStoneComponentByCoords(int32_t column, int32_t row) const;

  // What happens to the stones. Cells outside of the field are left out.

  void ShowAddStones(const Cells& cells, float duration);
  void ShowAddStonesFromCenter(const Cells& cells, float duration);
  /// Ends when the last stone has fallen, never inside this call.
  Task<> ShowDestroyStones(std::vector<Ref<StoneComponent>> stones, float destroyDuration,
                           float shiftDuration);
  void ShowSwapStones(int32_t fromColumn, int32_t fromRow, int32_t toColumn, int32_t toRow, float duration);
  void ShowClearFieldToCenter(float duration);
  void ShowEndAnimation(const GameOverData& gameOver);
  void HideHint();

  // What the player may do.

  bool IsInteractive() const;
  void SetIsInteractive(bool value);
  /// A drag ends without a swap.
  void StopHandlePlayerInput();
  void SetFieldBlackoutVisible(bool value);
  /// The figure of a spell follows the pointer over the cells.
  void SetEnableFollowFieldEffectFigureOnPointer(bool value);

  /// The stone that was dragged, and the one in whose place it was dropped.
  Event<const Ref<StoneComponent>&, const Ref<StoneComponent>&> SwapEvent;
  /// Any press on the field.
  Event<> OnMouseDownEvent;
  Event<> OnStoneDestroyed;
  Event<> OnGameOver;
  Event<> OnInteractiveChanged;
};
