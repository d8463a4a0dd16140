#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "ui/windows/BaseWindowArgs.h"

class PopupController;

enum class ResourceBarColor { Default, Light, Dark };

template <class TArgs = void>
class BaseWindow;

/// What all windows have in common. The window stack makes, drives and ends them; a window only asks it to.
///
/// A window class names its template: `static constexpr const char* WINDOW_ID =
/// "Prefabs/UI/Windows/Bank/BankWindow";`
template <>
class BaseWindow<void> : public Component {
 public:
  const std::string& WindowId() const { return _windowId; }
  const Ref<BaseWindowArgs>& WindowArgs() const { return _windowArgs; }

  /// It doesn't want the shared background under it.
  bool HideBG() const { return _hideBG; }
  void SetHideBG(bool hideBG);
  ::ResourceBarColor ResourceBarColor() const { return _resourceBarColor; }
  bool IsActiveResourceBar() const { return _isActiveResourceBar; }
  /// Covers the whole screen: what lies below it is switched off.
  virtual bool IsFullscreenWindow() const { return true; }
  /// A window may refuse to be closed together with all others.
  virtual bool CheckForClose() { return true; }

  // Requests to the stack; they do nothing on a window that is closed already.

  void Close(WindowCloseReason reason);
  void BringToFront();

  /// Raised when the window closes, before it lets go of what it showed.
  Event<> onClose;

  /// Nobody closes a window that goes with the whole scene. Who overrides this calls it too.
  void OnDestroy() override { EndParts(); }

 protected:
  /// Throws if these are of another class than the window takes; asked before it opens.
  virtual void CheckArgs(const BaseWindowArgs* args) const = 0;
  virtual void OnShow(const Ref<BaseWindowArgs>& args) = 0;
  /// Whether its buttons can be pressed once it is shown: they can't if an `OnShow` has forgotten its base.
  virtual bool IsWayOutOpen() const { return true; }
  /// Releases what `OnShow` has built, if that ends neither with the window's parts nor by `Own`.
  virtual void OnClose() = 0;
  /// A window that gets the focus back is shown again.
  virtual void OnFocusChanged(bool focused);
  virtual void OnVisibleChanged(bool visible) { GetObject().SetActive(visible); }

  /// Subscribes until the window closes: what happens later in that frame finds no `WindowArgs` any more.
  template <class Source, class Owner, class AnyEvent>
  void Listen(Source&& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    if (IsAlive()) {
      _subscriptions.Listen(source, event, std::move(handler));
    }
  }

  /// Ends this part with the window, also if `OnShow` fails behind it: a controller by its `End`, all else by
  /// `Dispose`. The last one goes first, so the controller comes before its mediator:
  ///
  ///     const auto controller = Own(Make<MarketController>(model, events));
  ///     Own(Make<MarketViewMediator>(this, model, events, controller));
  ///     controller->Run();
  template <class T>
  Ref<T> Own(Ref<T> part) {
    if constexpr (requires { part->End(); }) {
      KeepPart({part, &T::End});
    } else {
      KeepPart({part, &T::Dispose});
    }
    return part;
  }

 private:
  friend class PopupController;

  void End();
  void KeepPart(Callback<void()> end);
  void EndParts();

  Authored<bool> _hideBG{"_hideBG", false};
  Authored<::ResourceBarColor> _resourceBarColor{"_resourceBarColor", ::ResourceBarColor::Default};
  Authored<bool> _isActiveResourceBar{"_isActiveResourceBar", true};
  std::string _windowId;
  Ref<BaseWindowArgs> _windowArgs;
  Weak<PopupController> _stack;
  Subscriptions _subscriptions;
  /// How each part of its own is ended.
  std::vector<Callback<void()>> _parts;
};

namespace detail {
[[noreturn]] void ThrowWrongArgs(const BaseWindowArgs* args, const Component& window);
}

/// A window that is opened with a `TArgs`.
template <class TArgs>
class BaseWindow : public BaseWindow<> {
 public:
  using Args = TArgs;

  /// Empty before `OnShow` and after `OnClose`.
  Ref<TArgs> WindowArgs() const { return Ref<TArgs>(static_cast<TArgs*>(BaseWindow<>::WindowArgs().Get())); }

 protected:
  virtual void OnShow(TArgs& args) = 0;

  void CheckArgs(const BaseWindowArgs* args) const final {
    if (!dynamic_cast<const TArgs*>(args)) {
      detail::ThrowWrongArgs(args, *this);
    }
  }
  void OnShow(const Ref<BaseWindowArgs>& args) final { OnShow(static_cast<TArgs&>(*args)); }
};
