/*
 * Offers a film that refills energy. The model reads the user's regeneration status, both for the
 * amount to fill up to and for whether energy is still recovering; the controller joins this with
 * the server's permission, a requirement and the resource asked for. The provider is consulted
 * last.
 */
#include "liveops/ads/EnergyRegenAdPlacement.h"

#include "data/player/UserData.h"
#include "framework/Debug.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"
#include "session/user/UserManager.h"

namespace ads {

namespace {

const bool IS_KNOWN =
    AdPlacements::Add<EnergyRegenAdPlacementManager>(protocol::services::ENERGY_REGEN_BONUS);

}  // namespace

protocol::ResourceSet EnergyRegenAdPlacementModel::GetEnergyRegenTargetValue() const {
  protocol::ResourceSet target;
  // Only energy is set: with a maximum of 100 the target is 100 energy, not the difference from
  // what the player has now.
  target.set_energy(Game()->Get<UserManager>()->Model()->CurrentEnergyRegenStatus()->MaxEnergy());
  return target;
}

bool EnergyRegenAdPlacementModel::IsEnergyRegenerating() const {
  const auto& status = Game()->Get<UserManager>()->Model()->CurrentEnergyRegenStatus();
  // A recovery time of 0 counts as not regenerating, and then no film is offered.
  return status->EnergyRecoveryBacktime()->Backtime() > 0;
}

Task<bool> EnergyRegenAdPlacementController::IsAdAvailable(protocol::consts::Resources resource) {
  const bool isAllowed = IsAvailableByServer();
  const bool isEnergy = resource == protocol::consts::ENERGY;
  const bool isMet = Model()->MeetsRequirement("energy_refill_requirement_id");
  const bool isRegenerating = Model()->IsEnergyRegenerating();
  if (isAllowed && isEnergy && isMet && isRegenerating) {
    co_return co_await IsAdAvailableByProvider();
  }
  // Reached when one of the four conditions fails. A refusal by the provider has returned above
  // and leaves no line here.
  Debug::Log(
      "EnergyRegenAdPlacementManager @IsAvailable: isAdAvailable {0}, isCorrectResource {1}, "
      "requirementsCompleted {2}, energyIsRegeneratingNow {3} ===> needShow {4}",
      isAllowed, isEnergy, isMet, isRegenerating, false);
  co_return false;
}

}  // namespace ads
