/*
 * Fetches the player's special offers and keeps them current. An answer is turned into bank
 * options with their own rewards and time left, the model is replaced, and listeners are told.
 * Then a timer is set: either for the refresh time that the answer names, or for the moment when
 * the first shown offer runs out. Both lead to a new request. The controller also passes on
 * changes of triggers and of the endless list as events of its own.
 */
#include "items/offers/SpecialOffers.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/text/TimeUtils.h"
#include "framework/TriggersAccumulator.h"
#include "items/endless/EndlessPaymentOptionsListManager.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/BankModel.h"
#include "session/managers/BankManager.h"

using protocol::services::ProtoGetSpecialOfferAns;

// The game is copied, not moved, into the base because the limit is read from it afterwards. A
// negative limit becomes 0; cast directly, it would turn into a huge number.
SpecialOffersModel::SpecialOffersModel(Ref<UserData> user, Ref<IGame> game)
    : OptionsOfferModel(std::move(user), game),
      _maxOffersCount(static_cast<size_t>(std::max(
          DictExt::GetIntParameter(game->Get<IDictProvider>()->D(), "special_offers_options_limit"), 0))) {}

// Worked out anew on each call, so an offer drops out once its time is up, without any change to
// the stored list. The cut comes after the sorting: with a limit of 3 and five running offers, the
// three with the lowest sort order remain, and equals keep the answer's order.
OptionsOfferModel::Options SpecialOffersModel::Offers() const {
  Options offers;
  std::ranges::copy_if(AllOffers(), std::back_inserter(offers), [this](const auto& option) {
    return option->Backtime && option->Backtime->Backtime() > 0 && IsValid(*option);
  });
  std::ranges::stable_sort(offers, {}, [](const auto& option) { return option->SortOrder(); });
  offers.resize(std::min(offers.size(), _maxOffersCount));
  return offers;
}

void SpecialOffersModel::SetOffers(const ProtoGetSpecialOfferAns& answer) {
  Options offers;
  for (const auto& info : answer.special_offers()) {
    if (const auto option = ConstructOption(info)) {
      offers.push_back(option);
    }
  }
  // Qualified because the overload in this class hides the one of the base.
  OptionsOfferModel::SetOffers(std::move(offers));
}

Ref<bank::BankOptionData> SpecialOffersModel::ConstructOption(
    const ProtoGetSpecialOfferAns::SpecialOfferInfo& info) const {
  const auto option = Game()->Get<BankManager>()->BankModel()->TryGetOption(info.option_id());
  if (option) {
    const auto rewards = std::make_shared<protocol::services::OptionRewards>();
    rewards->set_option_id(info.option_id());
    *rewards->mutable_rewards() = info.rewards();
    option->SetOptionRewards(rewards);
    // The answer counts in milliseconds, the timer in seconds: 90000 becomes 90.
    option->Backtime = Make<BackTime>(TimeUtils::MsToSec(info.backtimer()));
  }
  return option;
}

// All or nothing: once viewed, the count is 0 until SetViewed(false).
int32_t SpecialOffersModel::UnseenOptionsCount() const {
  return OptionsViewed ? 0 : static_cast<int32_t>(Offers().size());
}

void SpecialOffersController::HandleRun() {
  using Endless = EndlessPaymentOptionsListEvents;
  using Self = SpecialOffersController;
  Listen(Model()->User()->Triggers(), &TriggersAccumulator::UpdateEvent, {this, &Self::HandleTriggers});
  if (const auto endless = Model()->Game()->Get<EndlessPaymentOptionsListManager>()) {
    Listen(endless->Events(), &Endless::OptionsListTimeOutEvent, {this, &Self::HandleEndlessList});
    Listen(endless->Events(), &Endless::BuySuccessEvent, {this, &Self::HandleEndlessList});
    Listen(endless->Events(), &Endless::OptionsChangedEvent, {this, &Self::HandleEndlessList});
  }
  // HandleOffers sets delays on both calls, so they have to exist before an answer arrives.
  _delayedRequest = Make<BackTime::DelayedCall>(this, &Self::GetSpecialOffer);
  _delayedExpiration = Make<BackTime::DelayedCall>(this, &Self::HandleExpiration);
}

void SpecialOffersController::HandleStop() {
  for (auto* call : {&_delayedRequest, &_delayedExpiration}) {
    // Emptying each field first lets this run twice, as it may when Dispose follows a stop.
    if (const auto delayed = std::exchange(*call, {})) {
      delayed->Dispose();
    }
  }
}

void SpecialOffersController::Dispose() {
  HandleStop();
  AbstractController::Dispose();
}

void SpecialOffersController::GetSpecialOffer() {
  AddRequestToken(ServiceFactory::GetService<ServicesService>()->GetSpecialOffer())
      ->AddResultHandler({this, &SpecialOffersController::HandleOffers});
}

void SpecialOffersController::HandleOffers(AnswerToken<ProtoGetSpecialOfferAns>& token) {
  const auto answer = token.Result();
  // The model comes first, since listeners read the offers from it during the event.
  Model()->SetOffers(*answer);
  Events()->SpecialOffersRequestedEvent();
  const auto offers = Model()->Offers();
  if (answer->refresh_backtimer() != 0) {
    _delayedRequest->SetDelay(TimeUtils::MsToSec(answer->refresh_backtimer()));
  } else if (!offers.empty()) {
    // With 300, 120 and 900 seconds left, the delay follows the one with 120. If there is no
    // refresh time and no offer, neither timer is set.
    const auto soonest = std::ranges::min_element(
        offers.rbegin(), offers.rend(), {}, [](const auto& option) { return option->Backtime->Backtime(); });
    _delayedExpiration->SetDelay((*soonest)->Backtime);
  }
  SetViewed(false);
  CompleteInit();
}

void SpecialOffersController::HandleExpiration() {
  // Listeners redraw at once without the expired offer, rather than waiting for the answer.
  Events()->SpecialOffersRequestedEvent();
  GetSpecialOffer();
}

void SpecialOffersController::SetViewed(bool isViewed) {
  Model()->OptionsViewed = isViewed;
  Events()->UnseenOptionsCountChangedEvent();
}
