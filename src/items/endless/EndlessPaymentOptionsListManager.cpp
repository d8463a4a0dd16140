/*
 * Builds the model and controller of the endless list and lets its window come by itself while the
 * next card is free. HandleOptionsReceived schedules that popup once, after an answer;
 * CheckFreeOption is its condition and also what ends it. Once over, it stays over for as long as
 * this manager lives, even if a free card comes up later.
 */
#include "items/endless/EndlessPaymentOptionsListManager.h"

#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "items/endless/EndlessPaymentOptionsListWindow.h"
#include "session/login/ServerTimeManager.h"
#include "session/managers/BankManager.h"
#include "session/managers/BillingManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using Self = EndlessPaymentOptionsListManager;

namespace {

const bool IS_KNOWN = GameManagers::Add<Self>("EndlessPaymentOptionsListManager");

constexpr int32_t VISITS_FOR_HINT = 10;
// Has to stay above zero: the controller's HandlePurchase reads the last of the shown cards
// without a check.
constexpr size_t SHOWN_CARDS = 4;

}  // namespace

void EndlessPaymentOptionsListManager::Start() {
  const auto bank = Game()->Get<BankManager>();
  _feature.Build(Make<EndlessPaymentOptionsListModel>(
                     VISITS_FOR_HINT, SHOWN_CARDS, Game(), Game()->Get<ServerTimeManager>()->CurrentTime(),
                     Game()->Get<IDictProvider>(), bank->BankModel(), Game()->Get<UserManager>()->User()),
                 bank->BankController(), Game()->Get<BillingManager>()->Events());
  // The listeners are in place before Run(), so that they don't miss the first answer.
  Listen(Events(), &EndlessPaymentOptionsListEvents::DiscountWindowShownEvent,
         {this, &Self::UnscheduleWindow});
  Listen(Events(), &EndlessPaymentOptionsListEvents::EndlessPaymentOptionsReceivedEvent,
         {this, &Self::HandleOptionsReceived});
  ReadyAt(Events(), &EndlessPaymentOptionsListEvents::InitEvent);
  Controller()->Run();
}

void EndlessPaymentOptionsListManager::HandleOptionsReceived() {
  auto& args = Model()->EndlessOptionsPopupScheduleArgs;
  if (args || _isPopupOver) {
    return;
  }
  args = Make<PopupScheduleManager::Args>(PopupScheduleManager::WORLD_MOVEMENT);
  // The parameter is in milliseconds and the delay in seconds: 1500 gives 1.5, whose fraction the
  // cast to float keeps.
  args->DelaySeconds = static_cast<float>(DictExt::GetLongParameter(
                           Game()->Get<IDictProvider>()->D(), "endless_payment_options_duration_delay")) /
                       1000;
  args->RepeatTimes = PopupScheduleManager::ALWAYS;
  args->OpenAction = [this] { OpenWindow(); };
  Game()->Get<PopupScheduleManager>()->ScheduleOpenWindow(args, {[this] { return CheckFreeOption(); }});
}

bool EndlessPaymentOptionsListManager::CheckFreeOption() {
  const bool isFree = Model() && Model()->IsFree();
  // More than a question: the first time the answer is no, the popup goes off the schedule for
  // good.
  if (!isFree) {
    UnscheduleWindow();
  }
  return isFree;
}

void EndlessPaymentOptionsListManager::UnscheduleWindow() {
  // Set even if nothing has been scheduled yet, so that a later answer can't schedule it.
  _isPopupOver = true;
  if (Model()) {
    Game()->Get<PopupScheduleManager>()->UnScheduleOpenWindow(Model()->EndlessOptionsPopupScheduleArgs);
  }
}

void EndlessPaymentOptionsListManager::OpenWindow() {
  Game()->Application().PopupController().Show<EndlessPaymentOptionsListWindow>(
      Make<EndlessPaymentOptionsListWindowArgs>(Model()->LastList(), Controller(),
                                                WindowOpenReasonSource::Scheduled));
}
