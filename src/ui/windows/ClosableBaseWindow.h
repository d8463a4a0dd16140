/*
 * Wires a window's close and back buttons to its closing. OnShow subscribes virtual handlers to
 * the buttons' click events and OnClose takes them off again, so a subclass changes what a button
 * does by overriding the handler, without subscribing anew.
 */
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/QuickPresses.h"
#include "ui/windows/BaseWindow.h"

/// A window with a close button, which closes it.
template <class TArgs>
class WindowWhitCloseButton : public BaseWindow<TArgs> {
 public:
  Button& CloseButton() const { return *_closeButton; }

 protected:
  using BaseWindow<TArgs>::OnShow;

  virtual void HandleCloseButton() { this->Close(WindowCloseReason::close); }

  // PopupController::Show asks this right after OnShow and logs an error if nobody listens to the
  // button, which happens when an override of OnShow leaves out its base.
  bool IsWayOutOpen() const override { return !_closeButton->ClickedEvent.IsEmpty(); }

  /// Who overrides these calls them too.
  void OnShow(TArgs&) override {
    _closeButton->ClickedEvent += {this, &WindowWhitCloseButton::HandleCloseButton};
    _closeButton->GetObject().Add<QuickPresses>();
  }
  void OnClose() override { _closeButton->ClickedEvent -= {this, &WindowWhitCloseButton::HandleCloseButton}; }

 private:
  Authored<Button> _closeButton{"_closeButton"};
};

/// For views that take over a window's two buttons.
class IWindowWithCloseBackButtons {
 public:
  virtual Button& GetCloseButton() const = 0;
  virtual Button& GetBackButton() const = 0;
  virtual void CloseWindow(WindowCloseReason reason) = 0;

 protected:
  ~IWindowWithCloseBackButtons() = default;
};

namespace detail {
// Defined in the .cpp, so that the template below needs no include of IApp or PopupController
// here.
void CloseAllWindows(WindowCloseReason reason);
}

/// A window with two buttons: close ends all windows that allow it, back only this one.
template <class TArgs>
class ClosableBaseWindow : public WindowWhitCloseButton<TArgs>, public IWindowWithCloseBackButtons {
  using Base = WindowWhitCloseButton<TArgs>;

 public:
  Button& BackButton() const { return *_backButton; }

  Button& GetCloseButton() const final { return this->CloseButton(); }
  Button& GetBackButton() const final { return *_backButton; }
  void CloseWindow(WindowCloseReason reason) final { this->Close(reason); }

 protected:
  using Base::OnShow;

  // Closing runs from the top of the stack down, so a window above this one that refuses leaves
  // this one open too.
  void HandleCloseButton() override { detail::CloseAllWindows(WindowCloseReason::close); }
  virtual void HandleBackButton() { this->Close(WindowCloseReason::button); }

  // Both buttons need a listener: a live close button doesn't make up for a dead back button.
  bool IsWayOutOpen() const override { return Base::IsWayOutOpen() && !_backButton->ClickedEvent.IsEmpty(); }

  void OnShow(TArgs& args) override {
    Base::OnShow(args);
    _backButton->ClickedEvent += {this, &ClosableBaseWindow::HandleBackButton};
    _backButton->GetObject().Add<QuickPresses>();
  }
  void OnClose() override {
    Base::OnClose();
    _backButton->ClickedEvent -= {this, &ClosableBaseWindow::HandleBackButton};
  }

 private:
  Authored<Button> _backButton{"_backButton"};
};
