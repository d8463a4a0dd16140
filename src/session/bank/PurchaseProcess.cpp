/*
 * Leads a purchase from the tap on an option to the billing controller, directly or by way of a
 * choice between two providers. With the choice, the requirement is checked first and then the
 * dialog is shown. Picking the provider that is running buys at once; picking the other asks for
 * confirmation, stores the choice and restarts the game. Each of these stages except the direct
 * purchase reports to the billing event scope.
 */
#include "session/bank/PurchaseProcess.h"

#include <limits>

#include "data/player/UserData.h"
#include "engine/io/Preferences.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/BillingScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/Dic.pb.h"
#include "session/bank/AbstractBillingModel.h"
#include "session/bank/SelectBillingDialogWindow.h"
#include "session/billing/AbstractBillingController.h"
#include "session/login/GameRestart.h"
#include "session/managers/BillingManager.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetValue;

namespace bank {

void DefaultPurchaseProcess::Run(const Ref<BankOptionData>& option) { _controller->BuyOption(option); }

PurchaseProcess::PurchaseProcess(uint32_t requirementId, Ref<IGame> game,
                                 Ref<AbstractBillingController> controller)
    : _requirementId(requirementId), _game(std::move(game)), _controller(std::move(controller)) {}

void PurchaseProcess::Run(const Ref<BankOptionData>& option) {
  // A player who doesn't meet the requirement gets no dialog and buys nothing, not even with the
  // current provider.
  if (!CheckRequirement(option)) {
    return;
  }
  using Config = SelectBillingDialogWindowArgs::Config;
  // Both ways are offered whichever is running; `Select` sorts out later whether a switch is
  // needed.
  const std::vector<Config> configs = {
      {BillingProviderId::Uiap, "BILLING/SELECT_BILLING/DIALOG/GOOGLE_PLAY_BTN_LABEL",
       "SELECT_BILLING_DIALOG_GOOGLE_PLAY"},
      {BillingProviderId::Zn, "BILLING/SELECT_BILLING/DIALOG/ZN_BANK_BTN_LABEL",
       "SELECT_BILLING_DIALOG_ZN_BANK"}};
  SelectBillingDialogWindow::Show(_game, option, configs, {this, &PurchaseProcess::Select});
  EventBus::Instance().BillingScope->ShowSelectBillingDialogEvent.Publish([&](auto& args) {
    args.ProviderId = CurrentProviderId();
    args.BankOptionData = option;
  });
}

// Returns true if the purchase may go on. Otherwise it has already shown the requirement to the
// player and reported the error, so the caller just stops.
bool PurchaseProcess::CheckRequirement(const Ref<BankOptionData>& option) {
  const auto requirements = _game->Get<RequirementsManager>();
  const auto user = _game->Get<UserManager>()->User();
  // The id is tested first, so with 0 no requirement is looked up.
  if (!_requirementId || requirements->Check(_requirementId, user)) {
    return true;
  }
  FeatureCalls::Get().ShowRequirementsWindow(user, user, requirements->GetRequirementDic(_requirementId), "");
  EventBus::Instance().BillingScope->PurchaseRequirementsErrorEvent.Publish([&](auto& args) {
    args.ProviderId = CurrentProviderId();
    args.BankOptionData = option;
    // No payment was tried, so there is no provider's error code to pass on; the text carries the
    // reason.
    args.ErrorCode = std::numeric_limits<int32_t>::min();
    args.ErrorMessage = "user_not_complete_requirements";
  });
  return false;
}

void PurchaseProcess::Select(BillingProviderId id, const Ref<BankOptionData>& option) {
  if (id == CurrentProviderId()) {
    _controller->BuyOption(option);
  } else {
    ShowSwitchDialog(id, option);
  }
}

void PurchaseProcess::ShowSwitchDialog(BillingProviderId id, const Ref<BankOptionData>& option) {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("BILLING/SELECT_BILLING/DIALOG/TITLE");
  // The description goes by the target: choosing `Zn` gives the text about moving to the web bank,
  // any other id the one about moving back.
  args->Description = GetValue(id == BillingProviderId::Zn
                                   ? "BILLING/SELECT_BILLING/DIALOG/FROM_GOOGLE_TO_ZN_BANK_DESCRIPTION"
                                   : "BILLING/SELECT_BILLING/DIALOG/FROM_ZN_BANK_TO_GOOGLE_DESCRIPTION");
  // Id and option are bound to the button, because the answer comes after this method has
  // returned. Cancelling has no callback, so everything stays as it was.
  args->Buttons = {{.Label = GetValue("SELECT"),
                    .ButtonCallback = {this, &PurchaseProcess::ConfirmSelectBillingCallback, id, option}},
                   {.Label = GetValue("CANCEL")}};
  DialogWindow::Show(args);
}

// The option isn't bought here. It is only passed along with the event, and `BuyOption` isn't
// called before the restart.
void PurchaseProcess::ConfirmSelectBillingCallback(BillingProviderId id, const Ref<BankOptionData>& option) {
  EventBus::Instance().BillingScope->ProviderSelectedEvent.Publish([&](auto& args) {
    args.ProviderId = id;
    args.BankOptionData = option;
  });
  // Written and saved before the restart, so that the choice is on the device when the new game
  // starts.
  Preferences::Get().SetInt(BillingManager::PREFERENCE, static_cast<int32_t>(id));
  Preferences::Get().Save();
  _game->Application().GameRestart()->Restart(_game);
}

// Asked of the controller's model each time rather than remembered, so it names the provider that
// is in use.
BillingProviderId PurchaseProcess::CurrentProviderId() const {
  return _controller->Model()->Provider()->ProviderId();
}

}  // namespace bank
