/*
 * Turns the events of a `LongTap` on the same object into calls to the app's tooltip controller.
 * The start of a press and its completion both lead to `Show`, which the controller tells apart by
 * whether this source is already its current one. A cancelled press leads to `Hide`.
 */
#include "ui/tooltips/ToolTip.h"

#include "framework/app/IApp.h"
#include "framework/components/LongTap.h"

IToolTipDataProvider& ToolTip::ToolTipDataProvider() {
  const auto provider = Get<IToolTipDataProvider>();
  if (!provider) {
    throw std::logic_error("IToolTipDataProvider not Found " + GetObject().Name());
  }
  return *provider;
}

Vector2 ToolTip::GetStartPosition() const { return Get<LongTap>()->StartTouchPosition(); }

// Adds the `LongTap` on first need, so `SetEnabled` may come before `Start`.
LongTap& ToolTip::Detector() {
  const auto longTap = Get<LongTap>();
  return longTap ? *longTap : *GetObject().Add<LongTap>();
}

void ToolTip::SetEnabled(bool isEnabled) {
  Component::SetEnabled(isEnabled);
  Detector().SetEnabled(isEnabled);
}

void ToolTip::Start() {
  LongTap& longTap = Detector();
  longTap.StartLongTapEvent += {this, &ToolTip::HandlePressed};
  longTap.LongTapEvent += {this, &ToolTip::Show};
  longTap.CancelLongTapEvent += {this, &ToolTip::Hide};
}

void ToolTip::HandlePressed() {
  // Another finger may have taken its place when it was pressed before.
  Hide();
  Show();
}

void ToolTip::Show() { IApp::Instance().ToolTipController().Show(*this); }
void ToolTip::Hide() {
  // `OnDisable` ends here too, and may run when the app is gone already.
  if (IApp::IsThere()) {
    IApp::Instance().ToolTipController().Hide(*this);
  }
}

COMPONENT_INTERFACE(IToolTipDataProvider);
COMPONENT(ToolTip);
