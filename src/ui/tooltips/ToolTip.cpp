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

void ToolTip::SetEnabled(bool isEnabled) {
  Component::SetEnabled(isEnabled);
  Get<LongTap>()->SetEnabled(isEnabled);
}

void ToolTip::Start() {
  const auto longTap = Get<LongTap>();
  longTap->StartLongTapEvent += {this, &ToolTip::HandleShow};
  longTap->LongTapEvent += {this, &ToolTip::HandleShow};
  longTap->CancelLongTapEvent += {this, &ToolTip::HandleHide};
}

void ToolTip::HandleShow(LongTap&) { IApp::Instance().ToolTipController().Show(*this); }
void ToolTip::HandleHide(LongTap&) { IApp::Instance().ToolTipController().Hide(*this); }

void ToolTip::OnDisable() {
  if (IApp::IsThere()) {
    IApp::Instance().ToolTipController().Hide(*this);
  }
}

void ToolTip::OnDestroy() {
  const auto longTap = Get<LongTap>();
  longTap->StartLongTapEvent -= {this, &ToolTip::HandleShow};
  longTap->LongTapEvent -= {this, &ToolTip::HandleShow};
  longTap->CancelLongTapEvent -= {this, &ToolTip::HandleHide};
}

COMPONENT_INTERFACE(IToolTipDataProvider);
COMPONENT(ToolTip);
