#pragma once

#include "engine/Object.h"
#include "framework/EventProperties.h"

/// Where a window stands. Higher layers are drawn above lower ones.
enum class LayerId { None, Default, System };

enum class WindowCloseReason {
  /// Code closes a window that it has opened.
  unknown,
  /// The window's close button, or the area around a dialog.
  close,
  /// A dialog's button, or a window's back button.
  button,
  /// Something outside of the window: navigation, a feature that ends.
  outside,
};

/// Who opened a window, for analytics; `DefaultSource` is the player.
enum class WindowOpenReasonSource {
  DefaultSource,
  ResourceBarClick,
  ExpectedBillingError,
  Event,
  Discounts,
  Accounts,
  PaymentBonus,
  SpecialOffer,
  Scheduled,
  GameActivityLocator,
  Lobby,
  Window,
  ThemeDuelCombat,
  PortalCombat,
};

/// What a window is opened with; each window class derives its own.
class BaseWindowArgs : public Object {
 public:
  LayerId Layer = LayerId::Default;
  /// Whether the resource bar takes input while the window is on top.
  bool IsResourceBarInteractive = true;
  WindowOpenReasonSource Source = WindowOpenReasonSource::DefaultSource;
  /// For listeners of the opened event.
  EventProperties Properties;
};
