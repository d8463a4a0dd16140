#pragma once

#include "engine/scene/Authored.h"
#include "ui/assets/GameAnimationView.h"

/// The movements of the hand, as its animation calls them.
enum class GraphicPointerAnimation {
  click,
  double_click,
  long_click,
  swipe_down,
  swipe_left,
  swipe_right,
  swipe_up
};

struct GraphicPointerViewArgs {
  GraphicPointerAnimation Animation = GraphicPointerAnimation::click;
  /// Of the fingertip, seen from the middle of the object above.
  Vector2 Position;
  /// Degrees, counterclockwise.
  float Angle = 0;
};

/// A hand that shows again and again what to do.
class GraphicPointerView final : public Component {
 public:
  void Init(const GraphicPointerViewArgs& args);
  void SetPosition(Vector2 position);
  void SetRotation(float degrees);
  void PlayAnimation(GraphicPointerAnimation animation, bool loop);
  /// The asset id of its animation.
  void SetGraphicPointer(const std::string& assetId) { _gameAnimationView->SetAssetId(assetId); }

  /// It is never in the way of a press.
  void Awake() override { _gameAnimationView->SetInteractable(false); }

 private:
  Authored<GameAnimationView> _gameAnimationView{"_gameAnimationView"};
};
