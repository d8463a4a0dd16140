/*
 * Runs the button that leads to the special offers. The view makes its mediator on waking and
 * disposes of it when destroyed. The mediator listens to the offers' events and shows or hides the
 * button, its countdown, its counter and its ad marker accordingly. Meanwhile a routine changes
 * the banner from offer to offer; it is restarted on each full update and stopped when the view is
 * reset.
 */
#include "items/offers/SpecialOffersButtonView.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Button.h"
#include "framework/app/Game.h"
#include "framework/text/TimeUtils.h"
#include "items/offers/SpecialOffersManager.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/progress/BacktimeView.h"
#include "ui/windows/BaseWindowArgs.h"

using Self = SpecialOffersEnterPointViewMediator;

namespace {

// In seconds; no banner gives way sooner, whatever the table says.
constexpr float MIN_REFRESH_INTERVAL = 60;

}  // namespace

void SpecialOffersButtonView::Awake() {
  const auto manager = Game::Find<SpecialOffersManager>();
  // Without a manager or its controller there is nothing to show: the object is switched off and
  // no mediator is made, which OnDestroy allows for.
  if (manager && manager->Controller()) {
    _mediator = Make<Self>(this, manager->Model(), manager->Events(), manager->Controller());
  } else {
    GetObject().SetActive(false);
  }
}

void SpecialOffersButtonView::OnDestroy() {
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

void SpecialOffersEnterPointViewMediator::SetupView(const Ref<SpecialOffersButtonView>& view) {
  Listen(Events(), &SpecialOffersEvents::SpecialOffersRequestedEvent, {this, &Self::UpdateView});
  Listen(Events(), &SpecialOffersEvents::UnseenOptionsCountChangedEvent, {this, &Self::ShowCount});
  Listen(Events(), &SpecialOffersEvents::NeedValidateEntryPointEvent, {this, &Self::ValidateEp});
  Listen(view->ButtonArea(), &Button::ClickedEvent, {this, &Self::HandleClicked});
  UpdateView();
}

void SpecialOffersEnterPointViewMediator::ResetView(const Ref<SpecialOffersButtonView>&) { StopTurning(); }

void SpecialOffersEnterPointViewMediator::UpdateView() {
  ValidateEp();
  // The old routine has to stop before its field is overwritten, or it would go on turning banners
  // beside the new one.
  StopTurning();
  _turning = Routine::Start(TurnBanners());
  const auto offers = Model()->Offers();
  // The countdown shows the offer that ends first: 300, 120 and 900 seconds give 120. Reading
  // Backtime needs no check, as Offers leaves out options without one.
  float left = offers.empty() ? 0 : offers.front()->Backtime->Backtime();
  for (const auto& option : offers) {
    left = std::min(left, option->Backtime->Backtime());
  }
  View()->BacktimeView().SetBackTime(Make<BackTime>(left));
  ShowCount();
  View()->AdMarker().SetActive(std::ranges::any_of(offers, &bank::BankOptionData::IsAdOption));
}

// Also called alone when the endless list changes, since that can alter the visibility but not the
// offers.
void SpecialOffersEnterPointViewMediator::ValidateEp() {
  View()->GetObject().SetActive(!Model()->Offers().empty() &&
                                !Model()->Game()->Get<SpecialOffersManager>()->AreHidden());
}

void SpecialOffersEnterPointViewMediator::ShowCount() {
  View()->RedCounter().SetValue(Model()->UnseenOptionsCount());
}

Task<> SpecialOffersEnterPointViewMediator::TurnBanners() {
  const float delay = TimeUtils::MsToSec(
      DictExt::GetLongParameter(Model()->Game()->Get<IDictProvider>()->D(), "special_offers_duration_delay"));
  const float wanted = delay > 0 ? static_cast<float>(Model()->Offers().size()) / delay : 0;
  // Never ends by itself; StopTurning has to end it. The banner is set before the first wait, so
  // it appears at once.
  while (true) {
    UpdateBanner();
    co_await Seconds(std::max(wanted, MIN_REFRESH_INTERVAL));
  }
}

void SpecialOffersEnterPointViewMediator::StopTurning() {
  if (const auto turning = std::exchange(_turning, {})) {
    turning->Stop();
  }
}

void SpecialOffersEnterPointViewMediator::UpdateBanner() {
  const auto offers = Model()->Offers();
  // Guards the modulo below against a division by zero.
  if (offers.empty()) {
    View()->GameAssetView().SetAssetId("");
    return;
  }
  // The index outlives a change of the list, and the modulo brings it back into range: after index
  // 4 of five offers, a list of two gives 5 % 2 = 1.
  _index = (_index + 1) % static_cast<int32_t>(offers.size());
  View()->GameAssetView().SetAssetId(offers[static_cast<size_t>(_index)]->IsleImageAssetId);
}

void SpecialOffersEnterPointViewMediator::HandleClicked() {
  Model()->Game()->Get<SpecialOffersManager>()->ShowSpecialOffersWindow(
      WindowOpenReasonSource::DefaultSource);
}

COMPONENT(SpecialOffersButtonView);
