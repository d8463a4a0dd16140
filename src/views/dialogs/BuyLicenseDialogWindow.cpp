/*
 * Asks the player to confirm buying a license, then sends the purchase and reports its success.
 * Show gathers the counts and the price from the user manager, builds a dialog with a priced buy
 * button and a cancel button, and returns that dialog to the caller. The buy button runs
 * BuyLicense, whose request goes through the payer, and the result handler shows a toast.
 */
#include "views/dialogs/BuyLicenseDialogWindow.h"

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/PlayerNotices.h"
#include "protocol/Common.pb.h"
#include "session/user/UserManager.h"
#include "ui/guide/GuideTargetView.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetValue;

namespace {

void HandleBuyProcessComplete(OpToken<bool, int32_t>& token) {
  // Any other status passes without a toast from here.
  if (token.Status() == OpTokenStatus::COMPLETE) {
    PlayerNotices::Get().ShowToast(ToastTheme::Info,
                                   GetValue("LICENSE_POPUP/LICENSE_BUY_PURCHASE_COMPLETED"));
  }
}

void BuyLicense() {
  const auto player = Game::Instance()->Get<UserManager>();
  player->Payer()->Await(player->Controller()->BuyLicense())->AddResultHandler(HandleBuyProcessComplete);
}

}  // namespace

Ref<DialogWindow> BuyLicenseDialogWindow::Show() {
  const auto player = Game::Instance()->Get<UserManager>();
  const auto user = player->User();
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("LICENSE_POPUP/LICENSE_BUY_TITLE");
  // The limit in the text is the tree level: 3 licenses at level 5 put 3 and 5 into it.
  args->Description = StringExt::Replacer(GetValue("LICENSE_POPUP/LICENSE_BUY_DESCRIPTION"),
                                          {{"current_count", std::to_string(user->LicenseCount())},
                                           {"max_count", std::to_string(user->TreeLevel())}}) +
                      "<br><br>" + GetValue("LICENSE_POPUP/LICENSE_BUY_HINT");
  // Worked out once, as the dialog opens, and shared with the button's price holder.
  const auto price = std::make_shared<Money>(Money::FromResourceSet(player->Model()->TreeLicencePrice()));
  args->Buttons = {{.Label = GetValue("BUY"),
                    .ColorOfButton = DialogButtonsConfig::GREEN,
                    .Price = PriceHolder{price, player->Payer()},
                    .ButtonCallback = [](BaseWindow<>&) { BuyLicense(); },
                    .GuideTargetId = "dialogs.buy_treasure_license.confirm"},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  const auto dialog = DialogWindow::Show(args);
  // The close button belongs to the dialog, so the guide's id can be attached only after Show has
  // made it.
  dialog->CloseButton().GetObject().Add<GuideTargetView>()->SetId("dialogs.red_cross_btn");
  return dialog;
}
