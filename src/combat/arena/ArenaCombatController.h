/*
 * Adds to the common combat controller how an arena fight is requested and announced. The base
 * calls the protected overrides, while the private handlers take the server's answers to the two
 * kinds of request.
 */
#pragma once

#include "combat/arena/ArenaCombatModel.h"
#include "combat/core/CombatController.h"

class WorldService;

class ArenaCombatController final : public ModeController<CombatController, ArenaCombatModel> {
 public:
  ArenaCombatController(Ref<ArenaCombatModel> model, Ref<::CombatEvents> events, Ref<ICombatService> service,
                        Ref<WorldService> worldService);
  ~ArenaCombatController() override;

 protected:
  void RequestFight() override;
  void HandleJoinToCombatInfoChanged() override;
  void HandleGameOverInfoChanged(const GameOverData& gameOver) override;

 private:
  using RequestToken = AnswerToken<protocol::combat::ProtoRequestCombatAns>;

  void HandlePutJoinServiceRequest(RequestToken& token);
  void HandleAttackMonsterServiceRequest(RequestToken& token);

  /* Used for attacking monsters; searches go through the combat service of the base. */
  Ref<WorldService> _worldService;
};
