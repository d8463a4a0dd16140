/*
 * Scrolls a row of effects by pages and, in the pressable row, shows the details of the pressed
 * effect. The count decides whether the scroll controls can be seen, and a click on one of the two
 * buttons asks `GetScrollValue` for a target and glides there. A press looks upwards from the
 * touched object for its effect and passes that on to the widget.
 */
#include "combat/panels/LongEffectsView.h"

#include "combat/panels/CombatLongEffectToolTipView.h"
#include "combat/panels/LongEffect.h"
#include "engine/motion/Tween.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/RectTransform.h"

COMPONENT(LongEffectsView);
COMPONENT(LongEffectsWhitWidgetView);
COMPONENT(LongEffectWidget);

void LongEffectsView::Awake() {
  Listen(_upButton, &Button::ClickedEvent, {this, &LongEffectsView::Scroll, false});
  Listen(_downButton, &Button::ClickedEvent, {this, &LongEffectsView::Scroll, true});
  // Applies a count that was stored before `Awake`; the initial -1 hides the controls.
  ValidateControls(_count);
}

void LongEffectsView::ValidateControlsEnabled(int32_t count) {
  _count = count;
  ValidateControls(count);
}

void LongEffectsView::ValidateControls(int32_t count) {
  for (const auto& control : _controls.All()) {
    control->SetActive(count >= 1 && count > _maxCountForScroll);
  }
}

std::optional<float> LongEffectsView::GetScrollValue(bool isDown) const {
  const float view = _scrollView->ViewSize().y;
  const float hidden = _scrollView->Content().Size().y - view;
  if (hidden <= 0) {
    return std::nullopt;
  }
  // Position 1 is the top and 0 the bottom. With a content of 1000 and a view of 400, 600 are
  // hidden: from 1 a page down leads to 1 - 400/600 = 0.33, and the next one, cut to the 200 left,
  // to 0.
  const float position = _scrollView->VerticalPosition();
  const float above = hidden * (1 - position);
  const float room = isDown ? hidden - above : above;
  const float page = std::min(view, room) / hidden;
  return isDown ? position - page : position + page;
}

void LongEffectsView::Scroll(bool isDown) {
  if (const auto target = GetScrollValue(isDown)) {
    Tween::To(_scrollView, &ScrollArea::VerticalPosition, &ScrollArea::SetVerticalPosition, *target,
              _scrollDuration);
  }
}

void LongEffectWidget::SetData(const Ref<EffectData>& data) {
  const bool isShown = _view->Data() != data;
  // Hiding also empties the view, so a third press on the same effect shows it again.
  _view->SetData(isShown ? data : Ref<EffectData>());
  GetObject().SetActive(isShown);
}

void LongEffectsWhitWidgetView::OnPointerDown(PointerData& data) {
  if (const auto effect =
          data.hoveredObject ? data.hoveredObject->GetAbove<LongEffectV2>() : Ref<LongEffectV2>()) {
    _widget->SetData(effect->Data());
  }
}
