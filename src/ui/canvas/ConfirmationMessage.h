#pragma once

#include <deque>

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"

class Button;
class CanvasGroup;
class Text;

/// Fades a message in and out again.
class ConfirmationMessageRenderer final : public Component {
 public:
  void Show(const std::string& message, float duration);

 private:
  Authored<Text> _message{"_message"};
  Authored<CanvasGroup> _canvasGroup{"_canvasGroup"};
  Tween _fadeIn;
  Tween _fadeOut;
};

/// Short confirmations one after another ("Bought"), each for its time, while nothing else can be pressed.
class ConfirmationMessageController final : public Component {
 public:
  void Show(std::string message) { Show(std::move(message), DefaultDuration); }
  void Show(std::string message, float duration);
  /// Ends the present message; the next one follows at once.
  void Hide();

  void OnDestroy() override { _delayedCall.Kill(); }

  float DefaultDuration = 2;

 private:
  struct ConfirmationMessageData {
    std::string Message;
    float Duration;
  };

  void HandleQueue();
  void HandleOver();

  Authored<ConfirmationMessageRenderer> _confirmationMessageRenderer{"_confirmationMessageRenderer"};
  Authored<SceneObject> _block{"_block"};
  std::deque<ConfirmationMessageData> _queue;
  Tween _delayedCall;
  bool _isShowing = false;
};

/// Blocks all input but for some buttons below it: a press on one of their places presses that button.
class UIBlockerWithButtons final : public Component, public IPointerDownHandler {
 public:
  void OnPointerDown(PointerData& data) override;

 private:
  AuthoredList<Button> _activeButtons{"_activeButtons"};
};
