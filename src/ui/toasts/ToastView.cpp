/*
 * Fills one toast and fades it in or out; the end of the fade-out destroys its object.
 */
#include "ui/toasts/ToastView.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "ui/toasts/ToastController.h"

namespace {
constexpr float FADE_DURATION = 0.2f;
}

void ToastView::Show(const ToastData& data, size_t addedAtIndex) {
  _title->SetText(data.Title);
  _message->SetText(data.Message);
  _addedAtIndex = addedAtIndex;
  _content->SetActive(static_cast<bool>(data.Content));
  if (data.Content) {
    data.Content->SetParent(_content.Get(), SceneObject::Keep::LOCAL);
    data.Content->SetActive(true);
  }
  _canvasGroup->SetAlpha(0);
  _fade = Tween::Alpha(*_canvasGroup, 1, FADE_DURATION).RealTime();
}

void ToastView::Hide() {
  // The fade-in may still be running, and two tweens would then pull the same alpha in opposite
  // directions.
  _fade.Kill();
  _fade =
      Tween::Alpha(*_canvasGroup, 0, FADE_DURATION).RealTime().OnComplete({this, &ToastView::HandleHidden});
}

void ToastView::HandleHidden() { GetObject().Destroy(); }

COMPONENT(ToastView);
