#pragma once

#include <string>

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoDefaultAns;
}  // namespace protocol
namespace protocol::consts {
enum ClientPlatform : int;
}  // namespace protocol::consts
namespace protocol::tutorial {
class ProtoGetTutorialUserInfoAns;
class ProtoLogTutorialStepAns;
class ProtoResumeTutorialBattleAns;
class ProtoStartTutorialAns;
}  // namespace protocol::tutorial
namespace protocol::world {
enum ProtoGetUserIsleInfoCmd_RequestedTypeInfo : int;
class ProtoGetUserIsleInfoAns;
}  // namespace protocol::world

/// The first session of a new player, who has no account yet: its steps, its fight, and the player and isle
/// that it shows.
class TutorialService final : public AbstractService {
 public:
  TutorialService();

  Ref<AnswerToken<protocol::tutorial::ProtoStartTutorialAns>> StartTutorial(
      const std::string& language, protocol::consts::ClientPlatform platform);
  Ref<AnswerToken<protocol::tutorial::ProtoLogTutorialStepAns>> LogTutorialStep(
      uint32_t tutorialId, uint32_t stepId, const std::string& parameters);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> StartTutorialBattle();
  Ref<AnswerToken<protocol::tutorial::ProtoResumeTutorialBattleAns>> ResumeTutorialBattle();
  Ref<AnswerToken<protocol::tutorial::ProtoGetTutorialUserInfoAns>> GetUserInfo();
  Ref<AnswerToken<protocol::world::ProtoGetUserIsleInfoAns>> GetUserIsleInfo(
      uint64_t userId, protocol::world::ProtoGetUserIsleInfoCmd_RequestedTypeInfo flag);
};
