#pragma once

#include <span>

#include "combat/field/StoneSkinProvider.h"
#include "engine/draw/SpriteRenderer.h"
#include "framework/pools/IPoolElement.h"
#include "resources/animations/IGameAnimation.h"

class CellMark;
class IStoneParticles;

/// The measures of a field.
struct GameFieldInfo {
  static constexpr float CellSize = 88;
  static constexpr float HalfCellSize = 44;
};

/// A cell of the field; the row 0 lies at the bottom.
struct FieldCell {
  int32_t col = 0;
  int32_t row = 0;

  bool operator==(const FieldCell&) const = default;
};

/// A stone on the field. What happens to its looks happens to its picture, so its own place stays exact.
class StoneComponent final : public Component, public IPoolElement<StoneComponent>, public IGrayscalable {
 public:
  /// As after it was made: it stands still, upright and in full colour.
  void Init();
  /// False if it has that place already.
  bool SetPos(int32_t col, int32_t row);
  int32_t Col() const { return _cell.col; }
  int32_t Row() const { return _cell.row; }
  /// In the field, where its cell is.
  Vector3 IdlePosition() const { return _idlePosition; }

  void SetSkin(Ref<StoneSkinProvider> skin) { _skin = std::move(skin); }
  protocol::combat::StonesTypes StoneType() const { return _stoneType; }
  void SetStoneType(protocol::combat::StonesTypes value);
  /// A selected one is larger and lies above the others.
  bool Selected() const { return _selected; }
  void SetSelected(bool value);

  /// From wherever it is to its cell.
  void Fall(float duration, float delay);
  /// Takes half of the duration.
  void DoFade(float endValue, float duration, float delay = 0);
  /// It goes back to its pool in the end.
  void ShowDestroyAnimation(float duration, float delay, const Ref<IStoneParticles>& particles);
  /// Pushes it away from the cells of destroyed stones nearby.
  void Impact(std::span<const FieldCell> sources, float delay = 0);
  /// 1 is grey, 0 coloured.
  void SetGrayscale(float value) override;

 private:
  void Settle();
  void StartDestroying(float duration, const Ref<IStoneParticles>& particles);

  Authored<SpriteRenderer> _spriteRenderer{"_spriteRenderer"};
  /// Follows it when it falls.
  Authored<CellMark> _streak{"_streak"};
  Ref<StoneSkinProvider> _skin;
  Vector3 _idlePosition;
  FieldCell _cell{-1, -1};
  protocol::combat::StonesTypes _stoneType{};
  bool _selected = false;
};
