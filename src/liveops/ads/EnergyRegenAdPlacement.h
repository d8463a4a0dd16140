#pragma once

#include "session/ads/AdPlacementManager.h"

namespace protocol {
class ResourceSet;
namespace consts {
enum Resources : int;
}
}  // namespace protocol

namespace ads {

class EnergyRegenAdPlacementModel final : public AbstractAdPlacementModel {
 public:
  using AbstractAdPlacementModel::AbstractAdPlacementModel;

  /// What the film fills the purse up to.
  protocol::ResourceSet GetEnergyRegenTargetValue() const;
  bool IsEnergyRegenerating() const;
};

class EnergyRegenAdPlacementController final
    : public AbstractAdPlacementController<EnergyRegenAdPlacementModel> {
 public:
  using AbstractAdPlacementController::AbstractAdPlacementController;

  /// `resource`: what the player has run out of.
  Task<bool> IsAdAvailable(protocol::consts::Resources resource);
};

/// Energy, where there isn't enough.
using EnergyRegenAdPlacementManager =
    AdPlacementManager<EnergyRegenAdPlacementModel, AdPlacementEvents, EnergyRegenAdPlacementController>;

}  // namespace ads
