/*
 * Asks the player whether to buy a medal's next rank, and tells the caller through a callback if
 * the button is pressed while that rank is still the next. Show takes text, price and button from
 * the next rank's row and opens the window. HandleContent then draws that rank with its discount
 * and closes the window as soon as the rank's data change.
 */
#include "items/medals/ConfirmBuyMedalWindow.h"

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/managers/DiscountsManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

ConfirmBuyMedalWindowArgs::ConfirmBuyMedalWindowArgs(Ref<::MedalData> medal) : MedalData(std::move(medal)) {
  Title = GetValue("MEDALS/MEDAL_BUY_WND_TITLE");
}

Ref<ConfirmBuyMedalWindow> ConfirmBuyMedalWindow::Show(const Ref<MedalData>& medal,
                                                       Callback<void(const Ref<MedalData>&)> resultCallback) {
  // The medal must have a next rank, since its row is read at once. The button's callback keeps
  // this reference to compare with later.
  const auto shown = medal->NextMedal();
  const auto& next = *shown->Data();
  const auto args = Make<ConfirmBuyMedalWindowArgs>(medal);
  args->Description = StringExt::Replacer(GetValue("MEDALS/MEDAL_BUY_DESCRIPTION"),
                                          {{"title", MedalDicExt::GetTitle(next)},
                                           {"rank", std::to_string(medal->NextRank())},
                                           {"addition", ResourceSetExt::ToLocaleString(next.price())}});
  args->Buttons = {{.Label = GetValue("BUY"),
                    .Price = PriceHolder{std::make_shared<const Money>(Money::FromResourceSet(next.price())),
                                         Game::Instance()->Get<UserManager>()->Payer()},
                    .ButtonCallback = [resultCallback, medal, shown](BaseWindow<>&) {
                      // The rank after it would cost something else.
                      if (medal->NextMedal() == shown) {
                        // The callback is given the medal and not the rank, so whoever buys gets
                        // whichever rank is next at that time.
                        resultCallback(medal);
                      }
                    }}};
  return IApp::Instance().PopupController().Show<ConfirmBuyMedalWindow>(args);
}

void ConfirmBuyMedalWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  const auto discounts = Game::Instance()->Get<DiscountsManager>()->DiscountsProvider();
  // A coefficient of 0.8 shows the sale mark and the discount group; at 1 both are off and the
  // group isn't initialised.
  const double coefficient = discounts->TryGetDiscountCoeff(protocol::consts::MEDALS);
  const auto next = WindowArgs()->MedalData->NextMedal();
  _medalView->SetMode(InteractiveBehavior::NonInteractable);
  _medalView->SetData(next);
  _medalView->SetSaleEnabled(coefficient < 1);
  _discountGroup->GetObject().SetActive(coefficient < 1);
  if (coefficient < 1) {
    _discountGroup->Init(coefficient, protocol::consts::MEDALS);
  }
  // What is bought is what was asked: another price asks anew.
  Listen(next, &MedalDicWrapper::DataChangedEvent,
         {this, &ConfirmBuyMedalWindow::Close, WindowCloseReason::unknown});
}

COMPONENT(ConfirmBuyMedalWindow);
