#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "framework/CommandsRepository.h"
#include "framework/OpToken.h"
#include "framework/time/DelayedCall.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldModel.h"

class ClansService;
class MonsterData;
class WorldService;
namespace protocol::clans {
class ProtoUserLeftClanEvt;
}
namespace protocol::world {
class ProtoGetAnimationsInfoAns;
class ProtoGetMonsterInfoAns;
class ProtoGetUserIsleInfoAns;
class ProtoIsleMonsterInfoChangedEvt;
class ProtoKickMonsterAns;
class ProtoStartAnimationAns;
}  // namespace protocol::world

namespace world {

/// Decides where the player is on the sky's map. The isles ahead come in chains, which are asked for in time.
class WorldController final : public AbstractController<WorldModel, WorldControllerEvents> {
 public:
  WorldController(Ref<WorldModel> model, Ref<WorldControllerEvents> events);
  ~WorldController() override;

  /// Does nothing on that very isle unless it is to be loaded anew.
  void GoToUserIsle(uint64_t userId, bool force);
  void GoToClanIsle(uint64_t clanId);
  void GoToAxisIsle();
  /// Loads the player's own isle anew.
  void GoHome();
  /// The isle, of any kind, becomes the current one; the sky flies there, and those that were seen before are
  /// dropped.
  void Enter(const Ref<IIsle>& isle);

  // Of the current isle, if it is a player's.

  /// False if it isn't.
  bool TryRequestMonsterForCurrentUserIsle();
  /// False if the fight didn't start.
  bool TryAttackMonsterFromCurrentIsle();
  void KickMonsterFromCurrentIsle();

  void GetIsleAnimationsInfo();
  void StartAnimation(uint32_t animationId, uint64_t ownerId);
  /// Sends a visitor away from the player's own isle.
  void KickFromIsle(uint64_t userId);

  void Dispose() override;
};

}  // namespace world
