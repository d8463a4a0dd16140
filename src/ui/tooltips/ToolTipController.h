#pragma once

#include "ui/tooltips/ToolTipData.h"

class ComponentPointerClickHandler;
struct PointerData;

/// Shows one tooltip at a time: first a circle that fills beside the finger, then the panel, which stays
/// until the next press anywhere. That press does nothing else.
class ToolTipController final : public Component, public IToolTipController {
 public:
  void Show(IToolTipSource& source) override;
  void Hide(IToolTipSource& source) override;

  /// Where the middle of something of this size stands beside a point, in pixels: above and to the right if
  /// it fits there, else on the side where it does, else in the middle of the screen.
  static Vector2 GetPosition(Vector2 point, Vector2 size, Vector2 radius, Vector2 screen);

  void Awake() override;

 private:
  void ShowAwait();
  void ShowPanel();
  Task<> PlacePanel();
  void HandleOverlapPressed(PointerData&) { Hide(*_currentSource); }
  Vector2 PlaceFor(RectTransform& target) const;

  /// Catches every press while a panel stands.
  Authored<ComponentPointerClickHandler> _overlap{"_overlap"};
  Authored<SceneObject> _awaitAnimation{"_awaitAnimation"};
  Ref<IToolTipSource> _currentSource;
  /// Whose circle another finger's has replaced; they are heard again once they were hidden.
  std::vector<Ref<IToolTipSource>> _previousSources;
  Ref<SceneObject> _currentView;
};
