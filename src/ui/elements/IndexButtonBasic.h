/*
 * Joins a clickable button with its counter, its discount mark and the guide. An owner reads
 * DiscountTargets to learn which discounts matter here and hands the present ones to Setup, which
 * only looks at whether there are any. A click raises ClickEvent first and ResolveEvent after it.
 */
#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"
#include "protocol/Consts.pb.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/IDiscountTarget.h"

class CanvasGroup;
class CounterAutoHide;

/// A large button of the main screen, with a counter and a mark for discounts.
class IndexButtonBasic : public Component,
                         public IDiscountTarget,
                         public IGuideTargetResolveEventProvider,
                         public IPointerClickHandler,
                         public IPointerEnterHandler,
                         public IPointerExitHandler {
 public:
  CounterAutoHide& Counter() const { return *_counter; }
  ::CanvasGroup& CanvasGroup() const { return *_canvasGroup; }
  const std::vector<protocol::consts::DiscountTargets>& DiscountTargets() const override {
    return _discountTargets;
  }
  void Setup(const std::vector<Ref<IDiscountArgs>>& discounts) override;
  SceneObject& GuideTarget() override { return GetObject(); }

  Event<IndexButtonBasic&> ClickEvent;

  /// Ends like a pointer that leaves.
  void OnPointerClick(PointerData& data) override;
  // Both hooks are empty for derived classes to fill. An override of OnPointerExit must bear a
  // call while the pointer is still over the button, since a click makes one.
  void OnPointerEnter(PointerData&) override {}
  void OnPointerExit(PointerData&) override {}

 private:
  Authored<::CanvasGroup> _canvasGroup{"_canvasGroup"};
  Authored<CounterAutoHide> _counter{"_counter"};
  Authored<std::vector<protocol::consts::DiscountTargets>> _discountTargets{"_discountTargets"};
  Authored<SceneObject> _discountWidget{"_discountWidget"};
};
