/*
 * Declares the controller that loads a golem's items at the start and his skills when asked, and
 * reports both through GolemEvents.
 */
#pragma once

#include "clans/golem/GolemModel.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"

namespace protocol::main {
class ProtoGetUserArtifactsAns;
class ProtoGetUserSkillsAns;
}  // namespace protocol::main

/// Asks what a golem wears and can do.
class GolemController final : public AbstractController<GolemModel, GolemEvents> {
 public:
  using AbstractController::AbstractController;

  void GetGolemSkills();

 private:
  void RequestFirstData() override;
  // A dropped request never reaches HandleSkills, so the flag falls here too; otherwise
  // GetGolemSkills would stay silent from then on.
  void HandleRequestsDropped() override { _isAskingForSkills = false; }
  void HandleArtifacts(AnswerToken<protocol::main::ProtoGetUserArtifactsAns>& token);
  void HandleSkills(AnswerToken<protocol::main::ProtoGetUserSkillsAns>& token);

  bool _isAskingForSkills = false;
};
