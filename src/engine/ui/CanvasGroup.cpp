/*
 * Carries a group's alpha into the draw effect of its rectangle and refreshes the controls below
 * when they may have become usable or unusable. While enabled, the group is entered in its
 * rectangle, where hit tests find it.
 */
#include "engine/ui/CanvasGroup.h"

#include <algorithm>

#include "engine/ui/Control.h"
#include "engine/ui/RectTransform.h"

namespace {

void ShowControls(const SceneObject& object) {
  for (const auto& control : object.AllBelow<Control>()) {
    control->Refresh();
  }
}

}  // namespace

void CanvasGroup::SetAlpha(float alpha) {
  // Written so that NaN becomes 0 too.
  _alpha = alpha > 0 ? std::min(alpha, 1.0f) : 0;
  DrawEffect effect = GetRect().Effect();
  // While the group is off, the alpha is only stored; OnEnable applies it.
  effect.alpha = IsLive() ? *_alpha : effect.alpha;
  GetRect().SetEffect(effect);
}

void CanvasGroup::SetInteractable(bool isInteractable) {
  if (_interactable != isInteractable) {
    _interactable = isInteractable;
    ShowControls(GetObject());
  }
}

void CanvasGroup::OnEnable() {
  GetRect()._canvasGroup = this;
  SetAlpha(_alpha);
  if (!_interactable) {
    ShowControls(GetObject());
  }
}

void CanvasGroup::OnDisable() {
  GetRect()._canvasGroup = nullptr;
  DrawEffect effect = GetRect().Effect();
  effect.alpha = 1;
  GetRect().SetEffect(effect);
  ShowControls(GetObject());
}

COMPONENT(CanvasGroup);
