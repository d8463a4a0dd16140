#pragma once

#include "engine/scene/Component.h"
#include "ui/tooltips/ToolTipData.h"

class LongTap;

/// Shows the tooltip of its object while the player keeps a finger on it; a `LongTap` beside it detects that,
/// a component that implements `IToolTipDataProvider` tells what to show.
class ToolTip : public Component, public IToolTipSource {
 public:
  IToolTipDataProvider& ToolTipDataProvider() override;
  Vector2 GetStartPosition() const override;

  /// Together with its detector.
  void SetEnabled(bool isEnabled) override;

  void Start() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  void HandleShow(LongTap&);
  void HandleHide(LongTap&);
};
