/*
 * Passes a window's requests on to its stack and takes the window down when it closes. `End` first
 * cuts the link to the stack, then tells the listeners and the derived class, ends the parts and
 * lastly destroys the object.
 */
#include "ui/windows/BaseWindow.h"

#include <fmt/format.h>

#include "engine/ClassName.h"
#include "engine/Log.h"
#include "ui/windows/PopupController.h"

void BaseWindow<>::SetHideBG(bool hideBG) {
  _hideBG = hideBG;
  if (_stack) {
    _stack->UpdateBg();
  }
}

void BaseWindow<>::Close(WindowCloseReason reason) {
  if (_stack) {
    _stack->Close(*this, reason);
  }
}

void BaseWindow<>::BringToFront() {
  if (_stack) {
    _stack->BringWindowToFront(*this);
  }
}

void BaseWindow<>::OnFocusChanged(bool focused) {
  if (focused) {
    OnVisibleChanged(true);
  }
}

void BaseWindow<>::KeepPart(Callback<void()> end) {
  if (IsAlive()) {
    _parts.push_back(std::move(end));
  } else {
    // Nothing would end the part later, so it ends at once.
    end();
  }
}

void BaseWindow<>::EndParts() {
  while (!_parts.empty()) {
    // Taken out before it is ended, so that a nested call can't end the same part twice.
    const Callback<void()> end = std::move(_parts.back());
    _parts.pop_back();
    Guarded(end);
  }
}

void BaseWindow<>::End() {
  const Ref<BaseWindow<>> alive(this);
  // From here on its own requests do nothing.
  _stack = {};
  Guarded([&] { onClose(); });
  Guarded([&] { OnClose(); });
  EndParts();
  onClose.Clear();
  _subscriptions.Clear();
  // Cleared this late so that `OnClose` and the parts can still read the arguments.
  _windowArgs = nullptr;
  GetObject().Destroy();
}

void detail::ThrowWrongArgs(const BaseWindowArgs* args, const Component& window) {
  throw std::invalid_argument(fmt::format("Can`t apply args ({}) to window ({})",
                                          args ? ClassName(*args) : "none", ClassName(window)));
}
