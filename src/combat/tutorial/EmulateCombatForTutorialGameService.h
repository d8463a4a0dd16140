#pragma once

#include "combat/field/StoneComponent.h"
#include "engine/Subscriptions.h"
#include "engine/Task.h"
#include "net/services/ICombatService.h"

class TutorialStepsConveyor;
namespace protocol::combat {
class ProtoJoinToCombatAns;
}

/// The server of a stranger's first fight. The real one brings the fighters; whatever happens then is told
/// here, move by move, and the player wins. Only the swap that is next in the story is taken.
///
/// The story's steps go on with it. It ends with `Dispose`, also in the middle of a move.
class EmulateCombatForTutorialGameService final : public Object, public ICombatService {
 public:
  struct Swap {
    FieldCell From;
    FieldCell To;
  };

  EmulateCombatForTutorialGameService(Ref<ICombatService> server, Ref<TutorialStepsConveyor> steps,
                                      uint64_t myUserId);
  ~EmulateCombatForTutorialGameService() override;
  void Dispose() override;

  /// What the player is to do; none while it isn't his turn.
  const Swap* ExpectedSwap() const;

  Ref<AnswerToken<protocol::combat::ProtoRequestCombatAns>> PutJoinRequest(
      protocol::combat::ProtoRequestCombatCmd_ArenaCombatTypes arenaCombatType,
      protocol::combat::CombatTypes combatType) override;
  Ref<OpToken<>> JoinToCombat() override;
  Ref<AnswerToken<protocol::ProtoDefaultAns>> PlayerAction(
      protocol::combat::PlayerActionTypes id, const Shared<protocol::Point>& src,
      const Shared<protocol::Point>& dst, const Shared<protocol::SpellKey>& spellKey,
      const std::vector<uint64_t>& targetUserIds) override;
  Ref<AnswerToken<protocol::ProtoEmptyAns>> RewardsGot() override;

 protected:
  void OnMade() override;

 private:
  using Skills = protocol::combat::ProtoSkillsChangedEvt;

  void HandleJump(const Shared<protocol::combat::ProtoJumpToCombatEvt>& message) {
    JumpToCombatEvent(message);
  }
  void HandleJoined(AnswerToken<protocol::combat::ProtoJoinToCombatAns>& token);
  /// The player's swap, and what the other one does then.
  Task<> PlayRound();
  void TellField();
  void TellHealth();
  void TellTurn(uint64_t userId);

  const Ref<ICombatService> _server;
  const Ref<TutorialStepsConveyor> _steps;
  const uint64_t _myUserId;
  Subscriptions _subscriptions;
  // What both have by now.
  Shared<Skills> _mySkills;
  Shared<Skills> _opponentSkills;
  /// The move that comes next.
  size_t _move = 0;
  Ref<Routine> _playing;
  bool _isPlaying = false;
};
