/*
 * Keeps the view of a window's offers in step with the model. Each redraw reads the offers anew,
 * has the view place its parts for that number, and gives the picker fresh cards. A purchase goes
 * to the bank controller, and its outcome comes back as an event: success takes the option out of
 * the model, brings up the thanks and redraws. The card in the middle is announced on the UI event
 * bus.
 */
#include "items/offers/OptionsOfferView.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/app/IGame.h"
#include "framework/bus/UiScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicBank.pb.h"
#include "protocol/DicEvents.pb.h"
#include "session/bank/BankController.h"
#include "session/billing/BillingEvents.h"
#include "session/managers/BankManager.h"
#include "session/managers/BillingManager.h"
#include "session/managers/GameEventsManager.h"
#include "ui/elements/IndexButtonBasic.h"
#include "ui/windows/BaseWindow.h"

using bank::BankOptionData;
using GameLocalization::GetTranslation;
using Self = OptionsOfferViewMediator;

namespace {

/// To the left of the offers that remain.
constexpr float BESIDE_OFFERS = -400;

/// So few fill the view only if they come twice.
bool ComesTwice(size_t count) { return count == 3 || count == 4; }

}  // namespace

void OptionBoughtView::Init() {
  _title->SetText(GetTranslation("SPECIAL_OFFERS/OPTION_BOUGHT_TITLE"));
  _description->SetText(GetTranslation("SPECIAL_OFFERS/OPTION_BOUGHT_DESCRIPTION") + "<br><br>" +
                        GetTranslation("SPECIAL_OFFERS/TAKE_MAIL_REWARDS"));
  _button->GetBelow<Text>()->SetText(GetTranslation("SPECIAL_OFFERS/TO_MAIL"));
}

void OptionsOfferView::ShowBought() {
  _optionBoughtView->GetObject().SetActive(true);
  _optionBoughtView->Init();
}

// Reads from the scene whether the thanks are showing, so ShowBought has to come before it. The
// notice appears only if there are neither offers nor thanks.
void OptionsOfferView::Arrange(size_t offersCount) {
  const bool isBought = _optionBoughtView->GetObject().IsActiveSelf();
  _notice->SetActive(offersCount == 0 && !isBought);
  _optionBoughtView->GetRect().SetAnchoredPosition({offersCount ? BESIDE_OFFERS : 0, 0});
  // A single one and the thanks share the middle.
  const float shift = isBought && offersCount == 1 ? -BESIDE_OFFERS / 2 : 0;
  // With one offer left after a purchase, the shift is 400 / 2 = 200: the offer moves to 200, and
  // the thanks, at -400 within their shifted parent, end up at -200, so the pair is centred. With
  // two or more offers nothing shifts and the thanks stay at -400. Only x changes; y is kept.
  for (RectTransform* part : {&_picker->GetRect(), &_optionBoughtView->GetObject().Parent()->GetRect()}) {
    part->SetAnchoredPosition({shift, part->AnchoredPosition().y});
  }
}

void OptionsOfferViewMediator::SetupView(const Ref<OptionsOfferView>& view) {
  const auto& game = Model()->Game();
  const auto billing = game->Get<BillingManager>()->Events();
  Listen(billing, &bank::BillingEvents::BuyOptionSuccessEvent, {this, &Self::BuyOptionSuccessHandler});
  Listen(billing, &bank::BillingEvents::BuyOptionErrorEvent, {this, &Self::BuyOptionErrorHandler});
  Listen(game->Get<BankManager>()->BankEvents(), &bank::BankEvents::DoExchangeSuccessEvent,
         {this, &Self::HandleExchanged});
  Listen(view->InBankButton(), &IndexButtonBasic::ClickEvent, {this, &Self::OpenBank});
  Listen(view->OptionBoughtView().Button(), &Button::ClickedEvent, {this, &Self::OpenInbox});
  Listen(view->Picker(), &SpecialOfferPicker::SelectionChangedEvent, {this, &Self::HandleSelection});
  // The first drawing; later ones follow a purchase.
  UpdateView();
}

void OptionsOfferViewMediator::UpdateView() {
  auto offers = Model()->Offers();
  // Arrange needs the true number, so it comes before the doubling. Three offers become six cards,
  // yet the layout still counts three.
  View()->Arrange(offers.size());
  if (ComesTwice(offers.size())) {
    // Copied first, since inserting a vector's own range into itself is not allowed: growing it
    // would invalidate the iterators.
    const auto once = offers;
    offers.insert(offers.end(), once.begin(), once.end());
  }
  SpecialOfferPicker& picker = View()->Picker();
  std::vector<SpecialOfferPicker::Card> cards;
  for (const auto& option : offers) {
    // Each appearance gets its own args, even where an option comes twice. The handlers hold plain
    // pointers to this mediator and to the picker, which is why the picker drops its cards when it
    // is destroyed.
    const auto& card = cards.emplace_back(Make<BankOptionListElementArgs>());
    card->ViewArgs = Make<BankOptionViewArgs>(option);
    card->BuyButtonClickHandler = {this, &Self::Buy};
    card->ForceViewSelectedEvent = {&picker, &SpecialOfferPicker::ScrollTo};
  }
  picker.SetCards(std::move(cards));
}

void OptionsOfferViewMediator::Buy(const Ref<BankOptionData>& option) {
  Model()->Game()->Get<BankManager>()->BankController()->BuyOption(option);
}

// The option must be gone and the thanks active before UpdateView, which reads both. Buying is
// held last, so that the new cards are the ones that turn pale.
void OptionsOfferViewMediator::BuyOptionSuccessHandler(const Ref<BankOptionData>& option) {
  Model()->RemoveOption(option);
  View()->ShowBought();
  UpdateView();
  View()->Picker().HoldBuying();
}

void OptionsOfferViewMediator::HandleExchanged(const Ref<BankOptionData>& option) {
  // The bank sells for game money, too, while its window lies over this one.
  if (std::ranges::count(Model()->Offers(), option) > 0) {
    BuyOptionSuccessHandler(option);
  }
}

void OptionsOfferViewMediator::HandleSelection(const SpecialOfferPicker::Card& card) {
  EventBus::Instance().UiScope->OfferSelectionChangedEvent.Publish(
      [&](auto& args) { args.BankOptionData = card->ViewArgs->BankOptionData; });
}

void OptionsOfferViewMediator::OpenInbox() {
  const auto window = View()->GetAbove<BaseWindow<>>();
  Model()->Game()->Get<GameEventsManager>()->OpenListView(protocol::dic::EventCategoriesDic::BONUSES);
  window->Close(WindowCloseReason::button);
}

void OptionsOfferViewMediator::OpenBank() {
  Model()->Game()->Get<BankManager>()->ShowBankWindow(protocol::dic::OptionTypesDic::DIAMOND,
                                                      WindowOpenReasonSource::SpecialOffer);
}

COMPONENT(OptionBoughtView);
COMPONENT(OptionsOfferView);
