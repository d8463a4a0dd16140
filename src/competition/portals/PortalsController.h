#pragma once

#include "competition/portals/PortalsEvents.h"
#include "competition/portals/PortalsModel.h"
#include "framework/AbstractController.h"
#include "net/services/PortalsService.h"

class Payer;

/// Follows the portal as long as the game runs, and asks what its window and its fight want to know.
class PortalsController final : public AbstractController<PortalsModel, PortalsEvents> {
 public:
  PortalsController(Ref<PortalsModel> model, Ref<PortalsEvents> events, Ref<::PortalsService> service);
  ~PortalsController() override;

  const Ref<::PortalsService>& PortalsService() const { return _service; }

  void GetPortalInfo();
  void RegisterUser();
  /// Until `Unsubscribe`, also after a lost line, the server tells each change, and the stage is asked for.
  void Subscribe();
  void Unsubscribe();
  void GetStageInfo();
  /// Whoever adds a handler finds the answer in the model.
  Ref<AnswerToken<protocol::portal::ProtoGetPortalMonsterInfoAns>> GetCurrentMonster();
  /// To the stage where all others are, for the price that the server has told.
  void ComebackToStage();
  void GetBetPoolInfo();
  void GetJackpotInfo();
  /// Nothing happens without a monster that can be attacked. Who can't pay is told.
  void AttackMonster();

 private:
  void HandleRun() override;
  void RequestFirstData() override { GetPortalInfo(); }

  void HandlePortalInfo(AnswerToken<protocol::portal::ProtoGetPortalInfoAns>& token);
  void HandleRegistered(AnswerToken<protocol::portal::ProtoPortalRegisterAns>& token);
  void HandleMonster(AnswerToken<protocol::portal::ProtoGetPortalMonsterInfoAns>& token);
  void HandleStage(AnswerToken<protocol::portal::ProtoGetPortalStageInfoAns>& token);
  void HandleCameBack(AnswerToken<protocol::portal::ProtoComebackToStageAns>& token);
  void HandleBetPool(AnswerToken<protocol::portal::ProtoGetBetPoolInfoAns>& token);
  void HandleJackpot(AnswerToken<protocol::portal::ProtoGetJackpotInfoAns>& token);
  template <class Answer>
  void HandleSubscription(AnswerToken<Answer>& token);
  template <class Answer>
  void TakeStage(const Shared<Answer>& answer);

  void HandleStarted(const Shared<protocol::portal::ProtoPortalStartedEvt>& news);
  void HandleDone();
  void HandleStageChanged(const Shared<protocol::portal::ProtoPortalStageInfoChangedEvt>& news);
  void HandleUserInfoChanged(const Shared<protocol::portal::ProtoPortalUserInfoChangedEvt>& news);
  void HandleMonsterChanged(const Shared<protocol::portal::ProtoPortalMonsterInfoChangedEvt>& news);

  void UpdateEntryPointBackTime();

  const Ref<::PortalsService> _service;
  bool _isSubscribed = false;
};
