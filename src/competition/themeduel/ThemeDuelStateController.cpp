/*
 * Carries the server's word on the event into the model. A requested answer can set event, points
 * and entries together, while each kind of pushed news brings one of them. The model raises its
 * own events as values change; the controller adds one after each answer or new state, so that
 * listeners take up new countdowns even if the event is the same.
 */
#include "competition/themeduel/ThemeDuelStateController.h"

#include "net/services/ServiceFactory.h"
#include "net/services/ThemeDuelService.h"
#include "protocol/ModThemeDuel.pb.h"

using namespace protocol::themeduel;

ThemeDuelStateController::ThemeDuelStateController(Ref<ThemeDuelStateModel> model,
                                                   Ref<ThemeDuelStateEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _themeDuelService(ServiceFactory::GetService<ThemeDuelService>()) {}
ThemeDuelStateController::~ThemeDuelStateController() = default;

void ThemeDuelStateController::HandleRun() {
  using Self = ThemeDuelStateController;
  Listen(_themeDuelService, &ThemeDuelService::BalanceChangedEvent, {this, &Self::HandleBalanceChanged});
  Listen(_themeDuelService, &ThemeDuelService::EntryAttemptChangedEvent,
         {this, &Self::HandleEntryAttemptChanged});
  Listen(_themeDuelService, &ThemeDuelService::StateChangedEvent, {this, &Self::HandleStateChanged});
}

void ThemeDuelStateController::RequestState() {
  AddRequestToken(_themeDuelService->GetThemeDuelState())
      ->AddResultHandler({this, &ThemeDuelStateController::HandleState});
}

void ThemeDuelStateController::HandleState(AnswerToken<ProtoGetThemeDuelEventStateAns>& token) {
  const auto& answer = *token.Result();
  const auto model = Model();
  const auto events = Events();
  // Comes first, as a different event sets points and entries to 0; the other way round the
  // player's values would be lost.
  model->SetCurrentThemeDuel(answer.has_event_info() ? &answer.event_info() : nullptr, *events);
  // Without user info the values stay as the call above left them.
  if (answer.has_user_info()) {
    model->SetEventBalance(static_cast<int64_t>(answer.user_info().event_balance()), *events);
    model->SetEventEntryAttempt(static_cast<int32_t>(answer.user_info().battle_entry_attempt()), *events);
  }
  events->ThemeDuelStateReceived();
}

void ThemeDuelStateController::HandleStateChanged(const Shared<ProtoThemeDuelStateChangedEvt>& news) {
  const auto events = Events();
  Model()->SetCurrentThemeDuel(news->has_info() ? &news->info() : nullptr, *events);
  // Raised for each such news once the model is up to date; `CurrentThemeDuelChanged` alone
  // wouldn't tell of new times for the same event.
  events->CurrentThemeDuelStateChanged(*news);
}

void ThemeDuelStateController::HandleBalanceChanged(const Shared<ProtoUserScoreChangedEvt>& news) {
  Model()->SetEventBalance(static_cast<int64_t>(news->event_balance()), *Events());
}
void ThemeDuelStateController::HandleEntryAttemptChanged(
    const Shared<ProtoUserEntryAttempsChangedEvt>& news) {
  Model()->SetEventEntryAttempt(static_cast<int32_t>(news->attempts()), *Events());
}
