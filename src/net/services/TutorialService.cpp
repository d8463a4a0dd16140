/*
 * Sends the requests of the TUTORIAL service and returns a token for each answer. Starting the
 * tutorial fills in its message field by field, while the other calls hand their arguments to
 * Request. No order of calls is enforced here, so it is up to the caller to start before logging
 * steps or fighting.
 */
#include "net/services/TutorialService.h"

#include "net/services/ServiceTable.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModTutorial.pb.h"
#include "protocol/ModWorld.pb.h"

using namespace protocol;
using namespace protocol::tutorial;
using protocol::world::ProtoGetUserIsleInfoAns;

TutorialService::TutorialService() : AbstractService(consts::TUTORIAL) {}

Ref<AnswerToken<ProtoStartTutorialAns>> TutorialService::StartTutorial(const std::string& language,
                                                                       consts::ClientPlatform platform) {
  ProtoStartTutorialCmd request;
  request.set_language(language);
  request.set_platform(platform);
  // The message lives on this method's stack, so the pointer is good only until Send returns.
  return Send<ProtoStartTutorialAns>(START_TUTORIAL, &request);
}

Ref<AnswerToken<ProtoLogTutorialStepAns>> TutorialService::LogTutorialStep(uint32_t tutorialId,
                                                                           uint32_t stepId,
                                                                           const std::string& parameters) {
  return Request<ProtoLogTutorialStepAns>(LOG_TUTORIAL_STEP, tutorialId, stepId, parameters);
}

Ref<AnswerToken<ProtoDefaultAns>> TutorialService::StartTutorialBattle() {
  return Request<ProtoDefaultAns>(START_TUTORIAL_BATTLE);
}

Ref<AnswerToken<ProtoResumeTutorialBattleAns>> TutorialService::ResumeTutorialBattle() {
  return Request<ProtoResumeTutorialBattleAns>(RESUME_TUTORIAL_BATTLE);
}

Ref<AnswerToken<ProtoGetTutorialUserInfoAns>> TutorialService::GetUserInfo() {
  return Request<ProtoGetTutorialUserInfoAns>(GET_USER_INFO);
}

// Answers with the same message as WorldService::GetUserIsleInfo, but the request goes to the
// TUTORIAL service.
Ref<AnswerToken<ProtoGetUserIsleInfoAns>> TutorialService::GetUserIsleInfo(
    uint64_t userId, protocol::world::ProtoGetUserIsleInfoCmd_RequestedTypeInfo flag) {
  return Request<ProtoGetUserIsleInfoAns>(GET_USER_ISLE_INFO, userId, flag);
}
