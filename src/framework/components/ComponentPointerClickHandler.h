#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

/// Turns what the pointer does on its object into events, for objects that are no buttons.
class ComponentPointerClickHandler final : public Component,
                                           public IPointerClickHandler,
                                           public IPointerDownHandler,
                                           public IPointerEnterHandler,
                                           public IPointerExitHandler {
 public:
  /// The data names this component's object as the clicked one.
  Event<PointerData&> OnClickEvent;
  Event<PointerData&> OnPointerDownEvent;
  Event<PointerData&> OnPointerEnterEvent;
  Event<PointerData&> OnPointerExitEvent;

  void OnPointerClick(PointerData& data) override;
  void OnPointerDown(PointerData& data) override { OnPointerDownEvent(data); }
  void OnPointerEnter(PointerData& data) override { OnPointerEnterEvent(data); }
  void OnPointerExit(PointerData& data) override { OnPointerExitEvent(data); }
};
