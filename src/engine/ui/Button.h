#pragma once

#include "engine/ui/Control.h"

/// Tells its handlers of clicks, in order.
class Button : public Control, public IPointerClickHandler {
 public:
  AuthoredEvent<> ClickedEvent{"clicked"};

  /// As a finger does; nothing while it is off.
  void Click();
  void OnPointerClick(PointerData& data) override;
};
