/*
 * Keeps the model of the event in step with the server. The full state is requested as the first
 * data and after a new login; in between, the pushes handled here change it. Both ways end in the
 * model's setters, which raise the events.
 */
#pragma once

#include "competition/themeduel/ThemeDuelStateModel.h"
#include "framework/AbstractController.h"

class ThemeDuelService;
namespace protocol::themeduel {
class ProtoGetThemeDuelEventStateAns;
class ProtoUserEntryAttempsChangedEvt;
class ProtoUserScoreChangedEvt;
}  // namespace protocol::themeduel

class ThemeDuelStateController final : public AbstractController<ThemeDuelStateModel, ThemeDuelStateEvents> {
 public:
  ThemeDuelStateController(Ref<ThemeDuelStateModel> model, Ref<ThemeDuelStateEvents> events);
  ~ThemeDuelStateController() override;

 private:
  void HandleRun() override;
  void RequestFirstData() override { RequestState(); }
  /// Whatever was pushed meanwhile isn't repeated.
  void HandleLoggedInAgain() override { RequestState(); }

  // Answered in `HandleState`, which sets the event before points and entries.
  void RequestState();
  void HandleState(AnswerToken<protocol::themeduel::ProtoGetThemeDuelEventStateAns>& token);
  void HandleStateChanged(const Shared<protocol::themeduel::ProtoThemeDuelStateChangedEvt>& news);
  void HandleBalanceChanged(const Shared<protocol::themeduel::ProtoUserScoreChangedEvt>& news);
  void HandleEntryAttemptChanged(const Shared<protocol::themeduel::ProtoUserEntryAttempsChangedEvt>& news);

  Ref<ThemeDuelService> _themeDuelService;
};
