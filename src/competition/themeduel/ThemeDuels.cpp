/*
 * Binds the theme duel event to the rest of the game. The start builds its model, events and
 * controller and a payer for its points; afterwards news from the events runs through two
 * handlers, which bring the payer up to date before they pass the news on. The window and the
 * fights open only while the model names a current event. Otherwise the player gets a dialog, and
 * closing it closes all windows.
 */
#include "competition/themeduel/ThemeDuels.h"

#include "competition/themeduel/NotEnoughTdScoreWindow.h"
#include "competition/themeduel/ThemeDuelCombat.h"
#include "competition/themeduel/ThemeDuelWindow.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

namespace {

const bool IS_KNOWN = GameManagers::Add<ThemeDuelStateManager, ThemeDuels>("ThemeDuelStateManager");

}  // namespace

void ThemeDuels::Start() {
  _feature.Build(Make<ThemeDuelStateModel>(Game()->Get<UserManager>()->User(), Game()->Get<IDictProvider>()));
  // Made before the handlers are subscribed and the controller runs, since both handlers use the
  // payer without a check.
  _payer = Make<PointsPayer>(MoneyType::THEME_DUEL_POINTS, Callback<void()>(this, &ThemeDuels::TellLack));
  Listen(Events(), &ThemeDuelStateEvents::CurrentThemeDuelChanged, {this, &ThemeDuels::HandleEvent});
  Listen(Events(), &ThemeDuelStateEvents::EventBalanceChanged, {this, &ThemeDuels::HandleBalance});
  ReadyAt(Events(), &ThemeDuelStateEvents::ThemeDuelStateReceived);
  // Last, so that news raised during the run already finds its listeners.
  _feature.Controller->Run();
}

void ThemeDuels::End() {
  _feature.End();
  // The member is emptied first, so `Payer()` gives none while the payer is being disposed of, and
  // a second call finds nothing left to do.
  if (const auto payer = std::exchange(_payer, {})) {
    payer->Dispose();
  }
}

// Icon and balance are set before the change is passed on, so its listeners find a payer that fits
// the new event. They hear `EventBalanceChanged` first.
void ThemeDuels::HandleEvent() {
  const auto event = CurrentThemeDuel();
  _payer->SetIcon(event ? ThemeDuelDicExt::GetIcon32AssetId(*event) : "");
  HandleBalance();
  CurrentThemeDuelChanged();
}
void ThemeDuels::HandleBalance() {
  _payer->SetBalance(EventBalance());
  EventBalanceChanged();
}

Row<protocol::dic::ThemeDuelDic> ThemeDuels::CurrentThemeDuel() const {
  return Model() ? Model()->CurrentThemeDuel() : nullptr;
}
uint64_t ThemeDuels::EventBalance() const {
  // A negative balance counts as 0: -5 gives 0, where the bare cast would give a huge number.
  return Model() ? static_cast<uint64_t>(std::max<int64_t>(Model()->EventBalance(), 0)) : 0;
}
Shared<protocol::ResourceSet> ThemeDuels::Price() const { return Model() ? Model()->Price() : nullptr; }

void ThemeDuels::ShowThemeDuelWindow(WindowOpenReasonSource source) {
  ShowWindow(ThemeDuelTargets::None, source);
}

void ThemeDuels::ShowWindow(ThemeDuelTargets target, WindowOpenReasonSource source) {
  if (CurrentThemeDuel()) {
    IApp::Instance().PopupController().Show<ThemeDuelWindow>(Make<ThemeDuelWindowArgs>(target, source));
  } else {
    TellFinished();
  }
}

void ThemeDuels::EnterDuel() {
  if (!CurrentThemeDuel()) {
    TellFinished();
  } else if (ThemeDuelCombat::TryRun(Game(), protocol::combat::ProtoRequestCombatCmd::ARENA_EQUAL_COMBAT)) {
    IApp::Instance().PopupController().CloseAll(WindowCloseReason::button);
  }
}

void ThemeDuels::TellFinished() {
  // The flag is set by the first call and cleared once the dialog closes, so further calls in
  // between open no second dialog.
  if (std::exchange(_isTellingFinish, true)) {
    return;
  }
  const auto dialog =
      DialogWindow::Show(GetValue("THEMEDUEL/EVENT_IS_FINISHED"),
                         GetValue("THEMEDUEL/EVENT_IS_FINISHED_DESCRIPTION"), DialogWindow::OK_LABEL());
  dialog->onClose += {this, &ThemeDuels::HandleFinishRead};
}
void ThemeDuels::HandleFinishRead() {
  _isTellingFinish = false;
  IApp::Instance().PopupController().CloseAll(WindowCloseReason::outside);
}

void ThemeDuels::TellLack() {
  IApp::Instance().PopupController().Show<NotEnoughTdScoreWindow>(Make<NotEnoughTdScoreWindowArgs>());
}
