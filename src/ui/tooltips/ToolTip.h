#pragma once

#include "engine/scene/Component.h"
#include "ui/tooltips/ToolTipData.h"

class LongTap;

/// Shows the tooltip of its object when the player keeps a finger on it. A component of that object which
/// implements `IToolTipDataProvider` tells what to show.
class ToolTip : public Component, public IToolTipSource {
 public:
  IToolTipDataProvider& ToolTipDataProvider() override;
  Vector2 GetStartPosition() const override;

  /// Together with the `LongTap` that detects the finger.
  void SetEnabled(bool isEnabled) override;

  void Start() override;
  void OnDisable() override { Hide(); }

 private:
  LongTap& Detector();
  void HandlePressed();
  void Show();
  void Hide();
};
