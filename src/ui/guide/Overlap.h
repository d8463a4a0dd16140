#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/states/ComponentWithStates.h"

enum class OverlapType {
  UNKNOWN,
  BLACK_SHADE,  // only what is lit can be pressed
  TRANSPARENT   // a press anywhere counts
};

/// The shade itself.
class Overlap final : public ComponentWithStates<OverlapType>, public IPointerClickHandler {
 public:
  void SetShadeAlpha(float alpha) { _image->SetAlpha(alpha); }

  /// Only while it is transparent.
  Event<> ClickEvent;

  void Awake() override { SetCurrentState(OverlapType::BLACK_SHADE); }
  void OnPointerClick(PointerData&) override;

 protected:
  void HandleCurrentStateChanged(OverlapType fromState, OverlapType toState) override;

 private:
  Authored<Image> _image{"_image"};
  Authored<Color> _blackShadeColor{"_blackShadeColor", BLACK};
  Authored<Color> _transparentColor{"_transparentColor", BLACK};
};
