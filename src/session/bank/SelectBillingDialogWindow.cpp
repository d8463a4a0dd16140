/*
 * Builds a dialog with one button and one picture for each way to pay. The arguments turn the
 * configurations into buttons when they are made; the window adds the pictures once its content is
 * set up. A press passes the chosen provider and the option to the callback of whoever opened it.
 */
#include "session/bank/SelectBillingDialogWindow.h"

#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "session/bank/BankOptionData.h"
#include "ui/assets/GameAssetView.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

namespace bank {

SelectBillingDialogWindowArgs::SelectBillingDialogWindowArgs(Ref<IGame> game, Ref<BankOptionData> option,
                                                             std::vector<Config> configs,
                                                             SelectCallback callback)
    : Game(std::move(game)),
      Option(std::move(option)),
      Configs(std::move(configs)),
      Callback(std::move(callback)) {
  Title = GetValue("BILLING/SELECT_BILLING/DIALOG/TITLE");
  Description = GetValue("BILLING/SELECT_BILLING/DIALOG/DESCRIPTION");
  // Goes through the member, since the parameter of nearly the same name has been moved from by
  // now.
  for (const Config& config : Configs) {
    // Each button holds its own copies of callback, id and option, so it doesn't refer to the
    // loop's variable, which is gone when the player presses.
    Buttons.push_back({.Label = GetValue(config.ButtonLabelLocaleKey),
                       .ButtonCallback = [callback = Callback, id = config.Id,
                                          option = Option](BaseWindow<>&) { callback(id, option); }});
  }
}

SelectBillingDialogWindowArgs::~SelectBillingDialogWindowArgs() = default;

Ref<SelectBillingDialogWindow> SelectBillingDialogWindow::Show(
    const Ref<IGame>& game, const Ref<BankOptionData>& option,
    std::vector<SelectBillingDialogWindowArgs::Config> configs,
    SelectBillingDialogWindowArgs::SelectCallback callback) {
  return game->Application().PopupController().Show<SelectBillingDialogWindow>(
      Make<SelectBillingDialogWindowArgs>(game, option, std::move(configs), std::move(callback)));
}

void SelectBillingDialogWindow::HandleContent() {
  // The base class sets up its part first; the pictures are added to that.
  BaseDialogWindow::HandleContent();
  const Dicts& dicts = WindowArgs()->Game->Get<IDictProvider>()->D();
  // The same order as the buttons, so the first picture belongs to the first button.
  for (const auto& config : WindowArgs()->Configs) {
    const auto image = _imageTemplate.Make(_billingImages.Get());
    // Switched on explicitly, so the copy doesn't depend on whether the template is active.
    image->GetObject().SetActive(true);
    image->SetAssetId(DictExt::GetUIResourceAssetId(dicts, config.UIResourceKey));
  }
}

}  // namespace bank

COMPONENT(bank::SelectBillingDialogWindow);
