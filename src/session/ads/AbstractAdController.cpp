/*
 * Takes one ad at a time from the player's wish to the end of the film. ShowAd() stores a
 * transaction as the model's CurrentTransaction and asks the server to open it;
 * HandleTransactionCreated() attaches the answer and starts the film at the default provider. The
 * provider's events then announce the reward, report an error or end the transaction.
 * CurrentTransaction is what ties the steps together: while it is set, a further ShowAd() is
 * refused, and a late answer is recognised by comparing with it.
 */
#include "session/ads/AbstractAdController.h"

#include <ranges>

#include "data/player/UserData.h"
#include "framework/app/IApp.h"
#include "framework/bus/AdScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/ModServices.pb.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"

using GameLocalization::GetTranslation;

namespace ads {

namespace {

Ref<ServicesService> Services() { return ServiceFactory::GetService<ServicesService>(); }

void ShowErrorAlert(const AdErrorEventData& error) {
  const std::string code = std::to_string(error.Code);
  const std::string errorCode = std::to_string(error.ErrorCode);
  const auto fill = [&](const std::string& key) {
    return StringExt::Replacer(GetTranslation(key),
                               {{"code", code}, {"error_code", errorCode}, {"message", error.Message}});
  };
  const auto args = Make<AlertArgs>();
  args->Title = fill("AD/WATCH_ERROR/TITLE");
  args->Description = fill("AD/WATCH_ERROR/DESC");
  Alert::Show(args);
}

// There is no provider's event behind a refusal by the server, so one is made up, with -1 for both
// codes, to go through the same alert.
void ShowServerErrorAlert() { ShowErrorAlert(*Make<AdErrorEventData>(-1, -1, "App server error")); }

std::string TextOf(const Ref<AdTransaction>& transaction) {
  return transaction ? transaction->ToString() : std::string();
}

}  // namespace

// Providers

void AbstractAdController::OnMade() {
  AbstractController::OnMade();
  InitializeAdProviders();
}

void AbstractAdController::InitializeAdProviders() {
  for (const uint32_t id : Model()->SupportedAdProviders()) {
    const auto provider = CreateAdProvider(id);
    _providers[id] = provider;
    provider->AdRewardedEvent += {this, &AbstractAdController::HandleRewarded};
    provider->AdErrorEvent += {this, &AbstractAdController::HandleError};
    provider->AdClosedEvent += {this, &AbstractAdController::HandleClosed};
    provider->AdAvailabilityChangedEvent += {this, &AbstractAdController::HandleAvailability};
    // Comes after the handlers are attached, so that an event raised during Init() isn't lost.
    provider->Init(std::to_string(Model()->User()->UserId()));
  }
}

void AbstractAdController::Dispose() {
  // Holds this object until the method ends, even if the last other reference goes away on the
  // way.
  const Ref<Object> alive(this);
  AbstractController::Dispose();
  // The map is emptied before the loop starts, so DefaultProvider() finds nothing if it is called
  // while the providers are being taken down.
  for (const auto& provider : std::exchange(_providers, {}) | std::views::values) {
    // Detached before the provider's Dispose(), so that events raised by it no longer arrive here.
    provider->AdRewardedEvent -= {this, &AbstractAdController::HandleRewarded};
    provider->AdErrorEvent -= {this, &AbstractAdController::HandleError};
    provider->AdClosedEvent -= {this, &AbstractAdController::HandleClosed};
    provider->AdAvailabilityChangedEvent -= {this, &AbstractAdController::HandleAvailability};
    provider->Dispose();
  }
}

Ref<IAdProvider> AbstractAdController::DefaultProvider() const {
  // Empty if the default id isn't among the supported ones for which a provider was made.
  const auto found = _providers.find(Model()->DefaultAdProviderId());
  return found == _providers.end() ? Ref<IAdProvider>() : found->second;
}

Task<bool> AbstractAdController::CheckIfAdAvailableByProvider(Ref<AdPlacementData> placement) {
  // This reference lives in the coroutine, so the provider survives the wait even if Dispose()
  // empties the map meanwhile. Without a model or a provider the answer is false.
  const auto provider = Model() ? DefaultProvider() : Ref<IAdProvider>();
  co_return provider&& co_await provider->IsAdAvailable(placement);
}

// What the server allows

void AbstractAdController::HandleRun() {
  if (!Model()->IsFeatureAvailable()) {
    return;
  }
  // The placements must exist before the loop below can listen to their timers.
  Model()->InitPlacements();
  for (const auto& placement : Model()->Placements() | std::views::values) {
    Listen(placement, &AdPlacementData::BacktimerCompleteEvent,
           {this, &AbstractAdController::HandlePlacementBacktimer});
  }
  Listen(Services(), &ServicesService::TransactionClosedEvent,
         {this, &AbstractAdController::HandleTransactionClosed});
}

void AbstractAdController::RequestFirstData() {
  // Both ways lead to CompleteInit(): at once when the feature is off, otherwise from
  // HandlePlacementInfo() when the answer is there.
  if (Model()->IsFeatureAvailable()) {
    RequestPlacementInfo(AbstractAdModel::SupportedAdPlacements());
  } else {
    CompleteInit();
  }
}

void AbstractAdController::RequestPlacementInfo(const std::vector<uint32_t>& placementIds) {
  AddRequestToken(Services()->GetAdPlacementInfo(placementIds, Model()->DefaultAdProviderId()))
      ->AddResultHandler({this, &AbstractAdController::HandlePlacementInfo});
}

void AbstractAdController::HandlePlacementInfo(AnswerToken<Infos>& token) {
  for (const auto& info : token.Result()->placements()) {
    // The model is updated before the event, so that listeners read the new data.
    Model()->UpdatePlacementInfo(info);
    Events()->AdPlacementDataChangedEvent(info.placement_id());
  }
  // Also reached by the requests that follow a backtimer, so CompleteInit() has to bear being
  // called again.
  CompleteInit();
}

void AbstractAdController::HandlePlacementBacktimer(AdPlacementData& placement) {
  Debug::Log(
      "AbstractAdController @PlacementOnBacktimerCompleteEvent for placement {0}, request placement info!",
      placement.ToString());
  // Asks for this placement alone; the answer takes the same way as the first one, through
  // HandlePlacementInfo().
  RequestPlacementInfo({placement.AdPlacementId});
}

// From the wish to the film

void AbstractAdController::ShowAd(protocol::services::AdPlacement placement, uint32_t optionId) {
  if (!Model()->IsFeatureAvailable()) {
    Debug::Log("AbstractAdController @ShowAd: feature is not available");
    return;
  }
  const std::string& name = AdPlacement_Name(placement);
  const auto data = Model()->TryGetAdPlacementData(placement);
  if (!data) {
    Debug::LogError("AdController: @ShowAd placement {0} not supported!", name);
    return;
  }
  Debug::Log("ShowAd {0}", name);
  if (!data->IsAvailableByAppServer()) {
    Debug::Log(
        "AbstractAdController @ShowAd: Can't show ad {0} because it is not available by app server right now",
        name);
    // Of the refusals in this method, this is the one that the player gets to see; the others are
    // just logged.
    ShowServerErrorAlert();
    return;
  }
  // The earlier transaction stays until the film closes or fails, the server opens none, or the
  // request is dropped.
  if (const auto current = Model()->CurrentTransaction) {
    Debug::Log(
        "VideoAdController @ShowAd: show add called but there is a current transaction already: {0}, wait "
        "till current transaction cleared",
        current->ToString());
    return;
  }
  const uint32_t source = Model()->DefaultAdProviderId();
  const auto transaction =
      Make<AdTransaction>(static_cast<protocol::services::AdSource>(source), placement, optionId);
  // Set before the request goes out, so that a second call is refused while the answer is still on
  // its way.
  Model()->CurrentTransaction = transaction;
  Debug::Log("VideoAdController @CreateCurrentTransaction, current transaction: {0}",
             transaction->ToString());
  EventBus::Instance().AdScope->AdAppRequestEvent.Publish(
      [&](auto& args) { args.AdTransaction = transaction; });
  // The transaction travels with the handler, which can then tell whether the answer still belongs
  // to the current one.
  AddRequestToken(Services()->CreateAdPlacementTx(placement, source, optionId))
      ->AddResultHandler({this, &AbstractAdController::HandleTransactionCreated, transaction});
}

void AbstractAdController::HandleTransactionCreated(AnswerToken<Created>& token,
                                                    const Ref<AdTransaction>& transaction) {
  const auto& answer = token.Result();
  Debug::Log("AbstractAdController @HandleServiceCreateAdPlacementTx: payload received: name {0} tid {1}",
             answer->placement().name(), answer->transaction_id());
  // Done before the checks, because the placement's new data holds whatever becomes of this
  // transaction.
  Model()->UpdatePlacementInfo(answer->placement());
  if (Model()->CurrentTransaction != transaction) {
    // An earlier film has ended late, and this one with it.
    Debug::Log("Nobody waits for the transaction {0} any more", answer->transaction_id());
    // The server has already opened this one, so it must be told that no film will follow. With an
    // empty id there is nothing to reject.
    if (!answer->transaction_id().empty()) {
      Services()->RejectAdPlacement(answer->transaction_id());
    }
    return;
  }
  if (answer->transaction_id().empty()) {
    Debug::Log(
        "AbstractAdController @HandleServiceCreateAdPlacementTx transaction is NULL - it is an error! show "
        "alert");
    // The server opened nothing, so no reject is sent; clearing the local side lets the player try
    // again.
    ShowServerErrorAlert();
    ClearCurrentTransaction();
    return;
  }
  // From here on the Payload marks a transaction that the server has opened:
  // HandleRequestsDropped() now leaves it alone, and RejectCurrentTransaction() will reject it.
  transaction->Payload = answer;
  Events()->TransactionCreatedEvent(transaction);
  EventBus::Instance().AdScope->AdProviderRequestEvent.Publish(
      [&](auto& args) { args.AdTransaction = transaction; });
  // Comes last, so that an event raised from within the call finds the Payload set and the
  // listeners already told.
  DefaultProvider()->ShowAd(answer->placement().name(), PayloadParameters(*answer));
}

IAdProvider::Payload AbstractAdController::PayloadParameters(const Created& answer) const {
  IAdProvider::Payload payload(answer.payload_params().begin(), answer.payload_params().end());
  // An existing entry isn't replaced by emplace(), so a user_id sent by the server wins over the
  // one from the model.
  if (!payload.emplace("user_id", std::to_string(Model()->User()->UserId())).second) {
    Debug::LogWarning("AbstractAdController @GetPayloadParameters result already contains user_id field");
  }
  return payload;
}

void AbstractAdController::HandleRequestsDropped() {
  // Without a Payload the answer was still awaited and its request is now gone, so the transaction
  // would block each later ShowAd(). With one, the film has been handed to the provider, whose
  // events end it.
  if (const auto transaction = Model()->CurrentTransaction; transaction && !transaction->Payload) {
    ClearCurrentTransaction();
  }
}

// From the film to the reward

void AbstractAdController::HandleRewarded() {
  const auto transaction = Model()->CurrentTransaction;
  Debug::Log("AdController @ProviderOnAdRewardedEvent {0} Current transaction: {1}",
             Model()->DefaultAdProviderId(), TextOf(transaction));
  if (!transaction) {
    Debug::LogWarning(
        "AdController @ProviderOnAdRewardedEvent {0} ad rewarded buy there is no current transaction! skip "
        "this callback",
        Model()->DefaultAdProviderId());
    return;
  }
  // The transaction stays current after the reward; it is HandleClosed() or an error that ends it.
  Events()->AdRewardedEvent(transaction);
  EventBus::Instance().AdScope->AdWatchedEvent.Publish([&](auto& args) { args.AdTransaction = transaction; });
}

void AbstractAdController::HandleClosed() {
  Debug::Log("AdController @ProviderOnAdClosedEvent {0} Current transaction: {1}",
             Model()->DefaultAdProviderId(), TextOf(Model()->CurrentTransaction));
  // Ends the local side alone, without a word to the server; the server reports its own end
  // through HandleTransactionClosed().
  ClearCurrentTransaction();
}

void AbstractAdController::HandleError(const Ref<AdErrorEventData>& error) {
  const auto transaction = Model()->CurrentTransaction;
  Debug::Log("AdController @ProviderOnAdErrorEvent {0} Current transaction: {1}",
             Model()->DefaultAdProviderId(), TextOf(transaction));
  // Published before the reject below, while the transaction is still current. Subscribers must
  // expect an empty one, as a provider can fail with no ad under way.
  EventBus::Instance().AdScope->AdErrorEvent.Publish([&](auto& args) {
    args.AdTransaction = transaction;
    args.ErrorData = error;
  });
  // Gives just a warning if there is nothing to reject; the alert follows in both cases.
  RejectCurrentTransaction();
  ShowErrorAlert(*error);
}

void AbstractAdController::HandleAvailability(bool isAvailable) {
  Events()->AdAvaliabilityChangedEvent(isAvailable);
}

void AbstractAdController::RejectCurrentTransaction() {
  const auto transaction = Model()->CurrentTransaction;
  // A transaction that still waits for the server's answer stays in place as well, since it has no
  // Payload yet; the answer or a dropped request decides about it.
  if (!transaction || !transaction->Payload) {
    Debug::LogWarning("AbstractAdController @CancelCurrentAd try cancel, but current transaction is null");
    return;
  }
  Services()->RejectAdPlacement(transaction->TransactionId());
  ClearCurrentTransaction();
}

void AbstractAdController::ClearCurrentTransaction() {
  Debug::Log("AbstractAdController @ClearCurrentTransaction, current transaction: {0}",
             TextOf(Model()->CurrentTransaction));
  Model()->CurrentTransaction = nullptr;
}

void AbstractAdController::HandleTransactionClosed(
    const Shared<protocol::services::AdTransactionClosedEvt>& message) {
  const std::string id = message->transaction_id();
  Debug::Log(
      "AbstractAdController @ServicesServiceOnTransactionClosedEvent, transaction: {0} closed on server", id);
  // Passes on the id and leaves CurrentTransaction as it is: the film may have closed, and another
  // ad may have begun, before this message arrives.
  Events()->TransactionClosedEvent(id);
  IApp::Instance().ToastController().Show(ToastTheme::Ad, GetTranslation("AD/TRANSACTION_CLOSED_TOAST"));
}

}  // namespace ads
