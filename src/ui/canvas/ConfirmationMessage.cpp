/*
 * Shows queued messages one at a time and blocks input meanwhile. `Show` appends to the queue,
 * `HandleQueue` starts the next message if none is up, and a delayed call to `HandleOver` ends it
 * and turns to the queue again. The blocker passes presses on to chosen buttons.
 */
#include "ui/canvas/ConfirmationMessage.h"

#include <algorithm>

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/Text.h"

namespace {
constexpr float FADE_DURATION = 0.2f;
}

void ConfirmationMessageRenderer::Show(const std::string& message, float duration) {
  _message->SetText(message);
  _fadeIn.Kill();
  _fadeOut.Kill();
  _canvasGroup->SetAlpha(0);
  _fadeIn = Tween::Alpha(*_canvasGroup, 1, FADE_DURATION).RealTime();
  // The fade ends with the message: for a duration of 2 it starts after 1.8. Durations below 0.2
  // start it at once.
  _fadeOut = Tween::Alpha(*_canvasGroup, 0, FADE_DURATION)
                 .Delay(std::max(duration - FADE_DURATION, 0.0f))
                 .RealTime();
}

void ConfirmationMessageController::Show(std::string message, float duration) {
  _queue.push_back({std::move(message), duration});
  HandleQueue();
}

void ConfirmationMessageController::HandleQueue() {
  if (_isShowing || _queue.empty()) {
    return;
  }
  const ConfirmationMessageData message = std::move(_queue.front());
  _queue.pop_front();
  _isShowing = true;
  _confirmationMessageRenderer->GetObject().SetActive(true);
  _confirmationMessageRenderer->Show(message.Message, message.Duration);
  _block->SetActive(true);
  _delayedCall = DelayedCall(message.Duration, {this, &ConfirmationMessageController::HandleOver}).RealTime();
}

void ConfirmationMessageController::HandleOver() {
  // Cleared before `HandleQueue`, which would otherwise return at once and leave the queue
  // waiting.
  _isShowing = false;
  _confirmationMessageRenderer->GetObject().SetActive(false);
  _block->SetActive(false);
  HandleQueue();
}

void ConfirmationMessageController::Hide() {
  // Otherwise the old call would cut the next message short.
  _delayedCall.Kill();
  HandleOver();
}

void UIBlockerWithButtons::OnPointerDown(PointerData& data) {
  for (const auto& button : _activeButtons.All()) {
    if (button->GetRect().WorldRect().Contains(data.position)) {
      button->ClickedEvent();
      // Where places overlap, the first in the list gets the press.
      return;
    }
  }
}

COMPONENT(ConfirmationMessageRenderer);
COMPONENT(ConfirmationMessageController);
COMPONENT(UIBlockerWithButtons);
