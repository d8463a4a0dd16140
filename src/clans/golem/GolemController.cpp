/*
 * Loads what a golem wears and can do into the model, then raises the event on which the view
 * draws. Items are asked for at the start, and only for another clan's golem; skills are asked for
 * on demand, for either. Both ways through the first request end in CompleteInit and the same
 * event, so listeners needn't know whether the server was asked.
 */
#include "clans/golem/GolemController.h"

#include "data/player/ProtoCastExt.h"
#include "data/player/UserData.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"

using protocol::main::ProtoGetUserArtifactsAns;
using protocol::main::ProtoGetUserSkillsAns;

namespace {

Ref<MainService> Main() { return ServiceFactory::GetService<MainService>(); }

}  // namespace

void GolemController::RequestFirstData() {
  if (!Model()->IsOwn()) {
    AddRequestToken(Main()->GetUserArtifacts(Model()->GolemUserData()->UserId()))
        ->AddResultHandler({this, &GolemController::HandleArtifacts});
    return;
  }
  // The game keeps the own golem's things.
  CompleteInit();
  Events()->GolemUserInfoRequestedEvent();
}

void GolemController::HandleArtifacts(AnswerToken<ProtoGetUserArtifactsAns>& token) {
  // The slots are filled before the event, whose listeners read the inventory.
  Model()->InventoryModel()->ParseSlotChanges(ChangesOf(token.Result(), *token.Result()->mutable_changes()));
  CompleteInit();
  Events()->GolemUserInfoRequestedEvent();
}

void GolemController::GetGolemSkills() {
  // The exchange sets the flag and tests its old value in one step: a second call before the
  // answer sends nothing.
  if (!std::exchange(_isAskingForSkills, true)) {
    AddRequestToken(Main()->GetUserSkills(Model()->GolemUserData()->UserId()),
                    {this, &GolemController::GetGolemSkills})
        ->AddResultHandler({this, &GolemController::HandleSkills});
  }
}

void GolemController::HandleSkills(AnswerToken<ProtoGetUserSkillsAns>& token) {
  _isAskingForSkills = false;
  const auto golem = Model()->GolemUserData();
  golem->SetRawUserSkills(ProtoGetUserSkillsAnsExt::ToSkillChangedEvt(*token.Result()));
  // The totals come from the golem's own data, so the raw skills must be set first.
  Model()->GolemSkills = UserSkillUtils::GetUserSkills(golem->SkillsData().TotalAbsoluteSkills());
  Events()->GolemSkillsRequestedEvent();
}
