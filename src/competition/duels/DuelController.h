#pragma once

#include "competition/duels/DuelModel.h"
#include "framework/AbstractController.h"
#include "framework/app/IGame.h"

class DuelService;
class MainService;
namespace protocol::duel {
class ProtoAttackUserAns;
class ProtoGetDuelStateInfoAns;
class ProtoGetDuelsInfoAns;
class ProtoPayOffAns;
}  // namespace protocol::duel
namespace protocol::main {
class ProtoGetUserSkillsAns;
}

/// Asks for duels, and follows those that the server announces.
class DuelController final : public AbstractController<DuelModel, DuelEvents> {
 public:
  DuelController(Ref<DuelModel> model, Ref<DuelEvents> events, Ref<IGame> game);
  ~DuelController() override;

  /// What there is to know about the duel with the opponent.
  void RequestNecessaryUserInfos();
  void AttackUser();
  void PayOff();
  /// Which duel the server has announced, if there is one.
  void GetDuelStateInfo();
  /// The fight runs already.
  void StartCombatImmediately();
  /// It is announced, and the server has yet to call.
  bool IsCombatAwaited() const;

 private:
  void HandleRun() override;
  void HandleLoggedInAgain() override;

  void HandleDuelsInfo(AnswerToken<protocol::duel::ProtoGetDuelsInfoAns>& token, uint64_t opponentId);
  void GetUserSkills(uint64_t userId);
  void HandleSkills(AnswerToken<protocol::main::ProtoGetUserSkillsAns>& token, uint64_t userId);
  void HandleAttacked(AnswerToken<protocol::duel::ProtoAttackUserAns>& token);
  void HandlePaidOff(AnswerToken<protocol::duel::ProtoPayOffAns>& token);
  void HandleStateInfo(AnswerToken<protocol::duel::ProtoGetDuelStateInfoAns>& token);

  void HandleDuelState(const Shared<protocol::duel::DuelStateInfo>& state);
  /// The fight that waits for the server's call.
  void AwaitCombat(bool isDefender);
  void HandlePaidOffEvent();

  Ref<IGame> _game;
  Ref<DuelService> _duelService;
  Ref<MainService> _mainService;
};
