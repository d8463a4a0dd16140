/*
 * Keeps open windows in a vector, the oldest first, beside a separate reference to the one with
 * the focus. Opening and closing change both before or around the windows' hooks, then end in
 * HandleChanged, which places the background, switches covered windows off and tells listeners.
 * Since hooks can call back into the controller, loops that run them walk over copies, and state
 * is checked again after a hook returns.
 */
#include "ui/windows/PopupController.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/ClassName.h"
#include "engine/Log.h"
#include "engine/scene/Templates.h"
#include "engine/ui/RectTransform.h"
#include "framework/Debug.h"
#include "ui/windows/WindowErrors.h"

namespace {

/// Windows count by the layer that they were opened for; an unknown one lies below all others.
int HeightOf(const BaseWindow<>& window) { return static_cast<int>(window.WindowArgs()->Layer); }

// Looks up the template and checks it before anything is copied, so a failure here leaves the
// stack untouched. Without a windowType any window class will do.
Ref<BaseWindow<>> FindOriginal(const std::string& windowId, const std::type_info* windowType) {
  const auto object = Templates::Get().FindObject(windowId);
  if (!object) {
    throw NotFoundWindowObject(fmt::format("Not found window GameObject. [{}]", windowId), windowId);
  }
  auto window = object->Get<BaseWindow<>>();
  if (!window) {
    throw NotFoundWindowScript(fmt::format("Found window GameObject, but not found window script. [{}] [{}]",
                                           windowId, object->Name()),
                               windowId);
  }
  // typeid of the dereferenced window gives its actual class, so a template with a subclass of the
  // wanted window is refused as well.
  if (windowType && *windowType != typeid(*window)) {
    throw IncorrectWindowTypeFound(
        fmt::format(
            "Found window GameObject, but found window script [{}] not equal with target [{}]. [{}] [{}]",
            ClassName(*window), ClassName(*windowType), windowId, object->Name()),
        windowId);
  }
  return window;
}

}  // namespace

Ref<BaseWindow<>> PopupController::Show(const std::string& windowId, Ref<BaseWindowArgs> args,
                                        const std::type_info* windowType) {
  const auto original = FindOriginal(windowId, windowType);
  original->CheckArgs(args.Get());

  // A layer without an entry in the list falls back to the default one for placing the copy, while
  // HeightOf goes on using the layer asked for.
  const Ref<Layer> layer = TryGetLayer(args->Layer);
  const Ref<BaseWindow<>> window =
      CopyOf(original, layer ? &layer->GetObject() : &_defaultLayer->GetObject());
  // Id, stack and arguments are set, and the window is on the stack as the top one, before OnShow
  // runs. An OnShow that closes its own window or opens another thus finds the controller in
  // order.
  window->_windowId = windowId;
  window->_stack = Weak<PopupController>(this);
  window->_windowArgs = args;
  _openedWindows.push_back(window);
  if (const Ref<BaseWindow<>> before = std::exchange(_topWindow, window)) {
    TellFocus(*before, false);
  }
  try {
    window->OnShow(args);
  } catch (...) {
    // OnShow may have closed the window before it threw; then Close has cleaned up already, and
    // End must not run twice. Otherwise the window is taken out and the one now last gets the
    // focus. No closed event is sent, as no opened event was.
    if (IsOpen(*window)) {
      Remove(*window);
      window->End();
      SetTopWindow(LastWindow());
      HandleChanged();
    }
    throw;
  }
  // A window that closed itself during OnShow has dropped its listeners, so only one that is still
  // open is checked.
  if (IsOpen(*window) && !window->IsWayOutOpen()) {
    Debug::LogError("{} has a dead close button: an OnShow of it doesn't call that of its base",
                    ClassName(*window));
  }
  HandleChanged();
  Guarded([&] { OnWindowOpenedEvent(windowId, args); });
  return window;
}

void PopupController::Close(BaseWindow<>& window, WindowCloseReason reason) {
  if (!IsOpen(window)) {
    return;
  }
  // The stack may hold the last reference, and the window is still needed after Remove, for End
  // and for the closed event.
  const Ref<BaseWindow<>> alive(&window);
  const bool wasTop = _topWindow == alive;
  // Off the stack before End, so a hook that closes the same window again ends at the IsOpen check
  // above.
  Remove(window);
  window.End();
  // A hook of the window may have opened another one, which has the focus already.
  if (wasTop && _topWindow == alive) {
    SetTopWindow(LastWindow());
  }
  HandleChanged();
  Guarded([&] { OnWindowClosedEvent(window.WindowId(), reason); });
}

void PopupController::CloseAll(WindowCloseReason reason) {
  // Hooks may change the stack during the loop. A window they open isn't in this copy and stays
  // open; one they close is skipped by the IsOpen check.
  const auto windows = _openedWindows;
  for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
    if (!IsOpen(**window)) {
      continue;
    }
    // One that can't even tell goes too.
    bool mayClose = true;
    Guarded([&] { mayClose = (*window)->CheckForClose(); });
    if (!mayClose) {
      break;
    }
    Remove(**window);
    (*window)->End();
    Guarded([&] { OnWindowClosedEvent((*window)->WindowId(), reason); });
  }
  // The focus moves once, after the loop. With A, B and C open and B refusing, C closes, B gets
  // the focus and A is never asked. If the top window itself refuses, nothing changes and it isn't
  // told again.
  SetTopWindow(LastWindow());
  HandleChanged();
}

void PopupController::CloseAllForce() {
  // Stack and top are emptied before the first End, so hooks meet an empty controller, and a
  // window that they open goes onto the new stack and survives.
  const auto windows = std::exchange(_openedWindows, {});
  _topWindow = nullptr;
  for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
    (*window)->End();
  }
  HandleChanged();
}

void PopupController::BringWindowToFront(BaseWindow<>& window) {
  if (!IsOpen(window)) {
    return;
  }
  // Between Remove and push_back the stack doesn't hold the window, so this reference has to.
  const Ref<BaseWindow<>> alive(&window);
  Remove(window);
  _openedWindows.push_back(alive);
  window.GetObject().SetAsLastSibling();
  if (const Ref<BaseWindow<>> before = std::exchange(_topWindow, alive)) {
    TellFocus(*before, false);
  }
  // The other one's hook may have closed it.
  if (_topWindow == alive) {
    TellFocus(window, true);
  }
  HandleChanged();
}

// Counts open windows that fill the screen, including those that ValidateVisibility has switched
// off.
int PopupController::GetVisibleFullscreenWindowsCount() const {
  return static_cast<int>(std::count_if(_openedWindows.begin(), _openedWindows.end(),
                                        [](const auto& window) { return window->IsFullscreenWindow(); }));
}

void PopupController::SetVisibleAllWindows(bool visible) {
  // A copy, so that a window may leave the stack from within its hook.
  for (const auto& window : std::vector(_openedWindows)) {
    window->OnVisibleChanged(visible);
  }
}

Ref<Layer> PopupController::TryGetLayer(LayerId id) const {
  for (const auto& layer : _layers.All()) {
    if (layer->LayerId() == id) {
      return layer;
    }
  }
  return {};
}

// Searches the layers from the highest down and stops at the first that has a window. If all
// windows there hide the background it is switched off, even if a window in a lower layer wants
// it.
void PopupController::UpdateBg() {
  const auto layers = _layers.All();
  Ref<Layer> chosen = layers.empty() ? Ref<Layer>(_defaultLayer) : layers.front();
  Ref<BaseWindow<>> above;
  for (auto layer = layers.rbegin(); layer != layers.rend(); ++layer) {
    const auto stands = [&](const auto& window) {
      return window->WindowArgs()->Layer == (*layer)->LayerId();
    };
    if (std::none_of(_openedWindows.begin(), _openedWindows.end(), stands)) {
      continue;
    }
    chosen = *layer;
    for (const auto& window : _openedWindows) {
      if (stands(window) && !window->HideBG()) {
        // Overwritten on each match, so the window opened last wins.
        above = window;
      }
    }
    break;
  }
  // First to the end, so that its own place doesn't count.
  _windowBG->SetParent(&chosen->GetObject(), SceneObject::Keep::LOCAL);
  // With windows at 0 and 1 and the background last at 2, giving it index 1 moves the upper window
  // to 2 and puts the background right below it. Had the background stood at 0, that window's
  // index would have been 2, and the background would have landed above it.
  _windowBG->SetAsLastSibling();
  _windowBG->SetActive(static_cast<bool>(above));
  _windowBG->SetSiblingIndex(above ? above->GetObject().SiblingIndex() : 0);
  _windowBG->GetRect().SetLook(above && above->IsFullscreenWindow() ? *_fullscreenBGLook : *_dialogBGLook);
}

bool PopupController::IsOpen(const BaseWindow<>& window) const {
  // Compares addresses, not contents.
  return std::find(_openedWindows.begin(), _openedWindows.end(), &window) != _openedWindows.end();
}

void PopupController::Remove(const BaseWindow<>& window) {
  std::erase_if(_openedWindows, [&](const auto& open) { return open == &window; });
}

Ref<BaseWindow<>> PopupController::LastWindow() const {
  return _openedWindows.empty() ? Ref<BaseWindow<>>() : _openedWindows.back();
}

// Tells only the new window: the former top one has already left the stack when this is called.
void PopupController::SetTopWindow(const Ref<BaseWindow<>>& window) {
  if (_topWindow != window) {
    _topWindow = window;
    if (window) {
      TellFocus(*window, true);
    }
  }
}

void PopupController::TellFocus(BaseWindow<>& window, bool focused) {
  Guarded([&] { window.OnFocusChanged(focused); });
}

void PopupController::ValidateVisibility() {
  const auto windows = _openedWindows;
  // What fills the screen hides what was opened before it, but nothing in a higher layer: that would leave
  // the background alone above it, and the player with a dead screen.
  int hidden = -1;
  // From the newest to the oldest, each compared with the highest layer filled so far. If a
  // Default window (1) fills the screen, older Default windows go off, since 1 > 1 fails, while an
  // older System window (2) stays on.
  for (auto window = windows.rbegin(); window != windows.rend(); ++window) {
    (*window)->GetObject().SetActive(HeightOf(**window) > hidden);
    if ((*window)->IsFullscreenWindow()) {
      hidden = std::max(hidden, HeightOf(**window));
    }
  }
}

void PopupController::HandleChanged() {
  UpdateBg();
  ValidateVisibility();
  // Comes last, so listeners find background and visibility settled and may open or close windows
  // themselves.
  Guarded([&] { OnChangeStateEvent(GetVisibleFullscreenWindowsCount()); });
}

COMPONENT(Layer);
COMPONENT(PopupController);
