/*
 * Decides whether a finished fight may be followed by a film, and tells listeners when the dropped
 * artifact is gone. The controller combines the fight's result with the server's permission and a
 * requirement, then leaves the last word to the ad provider. Removal of a drop is passed on as the
 * placement's own event, so views needn't know the drop manager.
 */
#include "liveops/ads/BattleFinishAdPlacement.h"

#include "combat/core/GameOverData.h"
#include "data/player/UserData.h"
#include "framework/Debug.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"
#include "session/managers/ArtifactDropManager.h"

namespace ads {

namespace {

// Nothing here reads the constant. Initialising it is what registers the manager under its service
// id.
const bool IS_KNOWN =
    AdPlacements::Add<BattleFinishAdPlacementManager>(protocol::services::BATTLE_FINISH_REWARD);

}  // namespace

void BattleFinishAdPlacementController::HandleRun() {
  AbstractAdPlacementController::HandleRun();
  Listen(Model()->Game()->Get<ArtifactDropManager>()->Events(), &ArtifactDropEvents::OnDropRemoveEvent,
         {this, &BattleFinishAdPlacementController::HandleDropRemoved});
}

Task<bool> BattleFinishAdPlacementController::IsAdAvailable(Ref<GameOverData> gameOver) {
  const auto& profit = gameOver->PlayerProfit.Data;
  const bool hasItem = profit && !profit->drop_items().empty();
  const bool isArena = gameOver->CombatType == protocol::combat::ARENA_COMBAT;
  const bool isAllowed = IsAvailableByServer();
  const bool isMet = Model()->MeetsRequirement("battle_finish_requirement_id");
  const bool isOffered = gameOver->IsWin && hasItem && isArena && isAllowed && isMet;
  Debug::Log(
      "BattleFinishAdEntryView @Init: isWin: {0} hasArtikul {1} correctCombatType {2}, isAdAvailable {3}, "
      "requirementsCompleted {4} ===> needShow {5}",
      gameOver->IsWin, hasItem, isArena, isAllowed, isMet, isOffered);
  // `&&` short-circuits: the provider is asked only if the fight qualifies. The log above is
  // written before that, so needShow can be true and the result still false.
  co_return isOffered&& co_await IsAdAvailableByProvider();
}

}  // namespace ads
