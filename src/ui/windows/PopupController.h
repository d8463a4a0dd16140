#pragma once

#include <typeinfo>

#include "ui/windows/BaseWindow.h"

/// Where the windows of one layer stand.
class Layer final : public Component {
 public:
  ::LayerId LayerId() const { return _layerId; }

 private:
  Authored<::LayerId> _layerId{"_layerId", ::LayerId::None};
};

/// The stack of all open windows: `popup.Show<BankWindow>(args)`. It decides which window has the focus,
/// where the shared background lies, and which windows are switched off below one that fills the screen.
///
/// Close hooks and listeners run in the middle of its operations and may open and close windows themselves;
/// their faults are logged and cost neither the stack nor the caller. A window's class matches only exactly,
/// never as a base class.
class PopupController final : public Component {
 public:
  /// Throws a `NotFoundWindowKey`, or what the window's `OnShow` throws; the stack is then as it was before.
  Ref<BaseWindow<>> Show(const std::string& windowId, Ref<BaseWindowArgs> args,
                         const std::type_info* windowType = nullptr);
  template <class T>
  Ref<T> Show(Ref<typename T::Args> args) {
    return As<T>(Show(T::WINDOW_ID, std::move(args), &typeid(T)));
  }

  void Close(BaseWindow<>& window, WindowCloseReason reason);
  /// Every open window of this class, the oldest first.
  template <class T>
  void Close(WindowCloseReason reason) {
    for (const auto& window : GetWindows<T>()) {
      Close(*window, reason);
    }
  }
  /// From the top down to the first window that refuses, which then is the top one.
  void CloseAll(WindowCloseReason reason);
  /// All, without asking and without closed events.
  void CloseAllForce();
  /// Does nothing with a window that isn't open.
  void BringWindowToFront(BaseWindow<>& window);

  Ref<BaseWindow<>> TopWindow() const { return _topWindow; }
  size_t OpenedWindowsCount() const { return _openedWindows.size(); }
  int GetVisibleFullscreenWindowsCount() const;
  template <class T>
  bool HasOpenWindow() const {
    return !GetWindows<T>().empty();
  }
  /// In the order in which they were opened.
  template <class T>
  std::vector<Ref<T>> GetWindows() const {
    std::vector<Ref<T>> windows;
    for (const auto& window : _openedWindows) {
      if (typeid(*window) == typeid(T)) {
        windows.push_back(As<T>(window));
      }
    }
    return windows;
  }
  template <class T>
  Ref<T> GetLastWindow() const {
    const auto windows = GetWindows<T>();
    return windows.empty() ? Ref<T>() : windows.back();
  }
  void SetVisibleAllWindows(bool visible);

  Ref<Layer> TryGetLayer(LayerId id) const;
  /// Lays the shared background under the topmost window that wants it, in the highest layer with windows.
  void UpdateBg();

  /// After every change, with the number of open windows that fill the screen.
  Event<int> OnChangeStateEvent;
  Event<const std::string&, const Ref<BaseWindowArgs>&> OnWindowOpenedEvent;
  Event<const std::string&, WindowCloseReason> OnWindowClosedEvent;

 private:
  bool IsOpen(const BaseWindow<>& window) const;
  void Remove(const BaseWindow<>& window);
  void SetTopWindow(const Ref<BaseWindow<>>& window);
  Ref<BaseWindow<>> LastWindow() const;
  static void TellFocus(BaseWindow<>& window, bool focused);
  void ValidateVisibility();
  void HandleChanged();

  Authored<SceneObject> _windowBG{"_windowBG"};
  /// Round a window that fills the screen one still sees the world.
  Authored<std::string> _dialogBGLook{"_dialogBGLook"};
  Authored<std::string> _fullscreenBGLook{"_fullscreenBGLook"};
  Authored<Layer> _defaultLayer{"_defaultLayer"};
  /// From the lowest to the highest.
  AuthoredList<Layer> _layers{"_layers"};
  std::vector<Ref<BaseWindow<>>> _openedWindows;
  Ref<BaseWindow<>> _topWindow;
};
