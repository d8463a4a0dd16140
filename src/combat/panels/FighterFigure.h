#pragma once

#include "combat/panels/ICombatPLayerView.h"
#include "engine/draw/WorldText.h"
#include "ui/assets/GameAssetView.h"

/// A fighter in the world, with the feet on the object's place: breathes, strikes, is hit and falls. The
/// animations are those of its figure; a mere picture leaps and shakes.
class FighterFigure final : public Component {
 public:
  void SetAssetId(const std::string& assetId);
  /// The end of a fight stays: nothing else is played after it.
  void Play(FighterMove move);
  /// Where it was struck, and what that has cost: a number that rises. A gain is above 0.
  void ShowHealthDelta(int64_t delta);
  void SetGrayscale(float value, float duration) { _view->SetGrayscale(value, duration); }

  void Awake() override;

 private:
  void HandleReady() { StandUp(); }
  void HandleMoveEnded();
  void StandUp();
  void Shake(FighterMove move);

  Authored<GameAssetViewSpriteRenderer> _view{"_view"};
  Authored<SpriteRenderer> _blow{"_blow"};
  Template<WorldText> _number{"_number"};
  /// In the colours of a loss and of a gain.
  Authored<Color> _lossColor{"_lossColor"};
  Authored<Color> _gainColor{"_gainColor"};
  bool _isOver = false;
};
