/*
 * Prices the rest of a timed piece of work in diamonds and asks whether to finish it now. Show and
 * ShowForClan differ in whose diamonds count and in the notice that comes up when there isn't even
 * one; both hand over to ShowWindow, which builds the dialog. GetPrice is the one formula behind
 * the dialog and the spell button. Nothing is paid here: the dialog's button only runs the
 * callback that the caller passed.
 */
#include "views/underway/ConfirmAccelerateWindow.h"

#include <cmath>

#include "data/cost/Payer.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/Format.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/MathUtils.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "ui/states/ButtonWithCost.h"

using GameLocalization::GetValue;

namespace {

// NONE lands in the default together with ACCELERATE_IMPROVING, so a new kind of work without a
// case of its own gets the improving title.
const char* TitleKey(ConfirmAccelerateWindow::AccelerateType type) {
  switch (type) {
    case ConfirmAccelerateWindow::ACCELERATE_STUDIES:
      return "ACCELERATE_STUDIES_WND_TITLE";
    case ConfirmAccelerateWindow::ACCELERATE_BUILDING:
      return "ACCELERATE_BUILDING_WND_TITLE";
    case ConfirmAccelerateWindow::ACCELERATE_PRODUCTION:
      return "ACCELERATE_PRODUCTION_WND_TITLE";
    default:
      return "ACCELERATE_IMPROVING_WND_TITLE";
  }
}

}  // namespace

// The seconds become milliseconds to match the rate, and a diamond that is begun counts whole: 90
// seconds at 60000 ms a diamond make 1.5, so the price is 2.
double ConfirmAccelerateWindow::GetPrice(double upgradeTime, double diamondsToTimeRate) {
  return std::ceil(MathUtils::SaferDivide(upgradeTime * 1000, diamondsToTimeRate));
}

void ConfirmAccelerateWindow::ShowSpellPrice(ButtonWithCost& button, double secondsLeft,
                                             const Ref<Payer>& payer) {
  const double rate =
      DictExt::GetDoubleParameter(Game::Instance()->Get<IDictProvider>()->D(), "money_real_to_time_rate");
  // GetPrice divides by the rate, so 0 must not reach it; the button goes off and gets an empty
  // Money instead.
  button.SetInteractable(rate > 0);
  button.Price().TakesPart = true;
  button.Price().Init(
      payer, rate > 0 ? Money::FromResource(MoneyType::DIAMONDS, GetPrice(secondsLeft, rate)) : Money());
}

void ConfirmAccelerateWindow::Show(AccelerateType type, double upgradeTime, double diamondsToTimeRate,
                                   double availableDiamonds, Callback<void()> successCallback) {
  // The bar is one diamond and not the price; ShowWindow deals with the case where the price is
  // higher.
  if (availableDiamonds >= 1) {
    ShowWindow(type, upgradeTime, diamondsToTimeRate, availableDiamonds, std::move(successCallback));
  } else {
    FeatureCalls::Get().ShowNotEnoughResourcesWindow(protocol::consts::DIAMONDS);
  }
}

void ConfirmAccelerateWindow::ShowForClan(AccelerateType type, double upgradeTime, double diamondsToTimeRate,
                                          const protocol::ResourceSet& clanResources,
                                          Callback<void()> successCallback) {
  // The clan's notice takes the full price as a resource set, while the player's notice only names
  // the resource.
  protocol::ResourceSet price;
  price.set_money_real(GetPrice(upgradeTime, diamondsToTimeRate));
  if (clanResources.money_real() >= 1) {
    ShowWindow(type, upgradeTime, diamondsToTimeRate, clanResources.money_real(), std::move(successCallback));
  } else {
    ExpectedClanBillingErrors::ShowNotEnoughResourcesWindow(price);
  }
}

void ConfirmAccelerateWindow::ShowWindow(AccelerateType type, double upgradeTime, double diamondsToTimeRate,
                                         double availableDiamonds, Callback<void()> successCallback) {
  const double price = GetPrice(upgradeTime, diamondsToTimeRate);
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue(TitleKey(type));
  // With a price of 10 and 4 diamonds at 60000 ms each, the second text names 4 diamonds and 240
  // seconds. The floor drops parts of a millisecond before the division turns them into seconds.
  args->Description =
      price <= availableDiamonds
          ? StringExt::Replacer(GetValue("ACCELERATE_TEXT_ENOUGH_MONEY"), {{"money", ToText(price)}})
          : StringExt::Replacer(
                GetValue("ACCELERATE_TEXT_NO_MONEY"),
                {{"money", ToText(availableDiamonds)},
                 {"time", TimeUtils::Format(std::floor(availableDiamonds * diamondsToTimeRate) / 1000)}});
  // Both texts come with this same button. The callback moves into its closure, because the press
  // comes after this call has returned.
  args->Buttons = {
      {.Label = DialogWindow::YES_LABEL(),
       .ButtonCallback = [confirmed = std::move(successCallback)](BaseWindow<>&) { confirmed(); },
       .GuideTargetId = "dialogs.lower_btn_group"}};
  DialogWindow::Show(args);
}
