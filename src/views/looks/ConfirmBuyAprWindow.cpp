/*
 * Asks the player to confirm the purchase of a look, with its price and how long it lasts. `Show`
 * builds the text and the button from the current medal; `HandleContent` then fills in the picture
 * and the discount and watches that medal, closing the window if it changes.
 */
#include "views/looks/ConfirmBuyAprWindow.h"

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

ConfirmBuyAprWindowArgs::ConfirmBuyAprWindowArgs(Ref<aprs::AprData> apr) : AprData(std::move(apr)) {
  Title = GetValue("APRS/APR_BUY_WND_TITLE");
}
ConfirmBuyAprWindowArgs::~ConfirmBuyAprWindowArgs() = default;

Ref<ConfirmBuyAprWindow> ConfirmBuyAprWindow::Show(const Ref<aprs::AprData>& apr,
                                                   Callback<void()> resultCallback) {
  const auto& medal = *apr->CurrentMedal()->Data();
  const auto args = Make<ConfirmBuyAprWindowArgs>(apr);
  // A duration of 0 means the look is kept for good. Otherwise it is in milliseconds: 86400000
  // becomes 86400 seconds before it is formatted.
  const bool isForGood = medal.duration() == 0;
  args->Description =
      StringExt::Replacer(GetValue(isForGood ? "APRS/APR_BUY_DESCRIPTION" : "APRS/TEMP_APR_BUY_DESCRIPTION"),
                          {{"addition", ResourceSetExt::ToLocaleString(medal.price())},
                           {"duration", TimeUtils::Format(TimeUtils::MsToSec(medal.duration()))},
                           {"title", apr->Title()}});
  // With an empty price no buy button is set up here, and so `resultCallback` is not called.
  if (const auto price = Money::FromResourceSet(medal.price()); !price.IsEmpty()) {
    // The button gets its own copy of the price, and its callback captures `resultCallback` by
    // value, because both are used after `Show` has returned.
    args->Buttons = {{.Label = GetValue("BUY"),
                      .ColorOfButton = DialogButtonsConfig::GREEN,
                      .Price = PriceHolder{std::make_shared<const Money>(price),
                                           Game::Instance()->Get<UserManager>()->Payer()},
                      .ButtonCallback = [resultCallback](BaseWindow<>&) { resultCallback(); }}};
  }
  return IApp::Instance().PopupController().Show<ConfirmBuyAprWindow>(args);
}

void ConfirmBuyAprWindow::HandleContent() {
  // The base fills in the common parts of the dialog before the look's own are added.
  BaseDialogWindow::HandleContent();
  const auto& data = WindowArgs()->AprData;
  _aprView->SetData(data->CurrentApr());
  _discountView->SetAprData(data);
  // What is bought is what was asked: another price asks anew.
  Listen(data->CurrentMedal(), &MedalDicWrapper::DataChangedEvent,
         {this, &ConfirmBuyAprWindow::Close, WindowCloseReason::unknown});
}

COMPONENT(ConfirmBuyAprWindow);
