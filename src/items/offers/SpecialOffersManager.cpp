/*
 * Builds the model, events and controller of the special offers when the game starts, and drops
 * them when it ends. In between, it gives the popup schedule a window to open again and again,
 * under a condition that is checked through the model and the endless list. Without a bank model
 * nothing is built, and the manager reports ready at once.
 */
#include "items/offers/SpecialOffersManager.h"

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/text/TimeUtils.h"
#include "items/endless/EndlessPaymentOptionsListManager.h"
#include "items/offers/SpecialOffersWindow.h"
#include "session/managers/BankManager.h"
#include "session/popups/PopupScheduleManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<SpecialOffersManager>("SpecialOffersManager");

}  // namespace

void SpecialOffersManager::Start() {
  // On this path Model(), Events() and Controller() stay null, so callers have to check them.
  if (!Game()->Get<BankManager>()->BankModel()) {
    ReportReady();
    return;
  }
  _model = Make<SpecialOffersModel>(Game()->Get<UserManager>()->User(), Game());
  _events = Make<SpecialOffersEvents>();
  _controller = Make<SpecialOffersController>(_model, _events);
  ScheduleWindow();
  // Has to come before Run, or an InitEvent raised during Run would be missed.
  ReadyAt(_events, &SpecialOffersEvents::InitEvent);
  _controller->Run();
}

void SpecialOffersManager::End() {
  // The field is already empty while the controller ends, so a second End finds nothing to do.
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
  _model = nullptr;
  _events = nullptr;
}

void SpecialOffersManager::ScheduleWindow() {
  const auto args = Make<PopupScheduleManager::Args>(PopupScheduleManager::WORLD_MOVEMENT);
  // The table holds milliseconds and the schedule takes seconds: 90000 becomes 90.
  args->DelaySeconds = TimeUtils::MsToSec(
      DictExt::GetLongParameter(Game()->Get<IDictProvider>()->D(), "special_offers_duration_delay"));
  args->RepeatTimes = PopupScheduleManager::ALWAYS;
  args->OpenAction = [this] { ShowSpecialOffersWindow(WindowOpenReasonSource::Scheduled); };
  Game()->Get<PopupScheduleManager>()->ScheduleOpenWindow(
      args, {[this] { return _model && !_model->Offers().empty() && !AreHidden(); }});
}

bool SpecialOffersManager::AreHidden() const {
  const auto endless = Game()->Get<EndlessPaymentOptionsListManager>();
  return endless && endless->Model() && endless->Model()->IsRunning();
}

// The window reads its model and events from this controller when shown, so the controller must
// exist by then.
void SpecialOffersManager::ShowSpecialOffersWindow(WindowOpenReasonSource source) {
  const auto args = Make<SpecialOffersWindowArgs>();
  args->Source = source;
  args->Controller = _controller;
  Game()->Application().PopupController().Show<SpecialOffersWindow>(args);
}
