#pragma once

#include "session/ads/AdPlacementManager.h"

namespace ads {

class BankOptionsAdPlacementController final : public AbstractAdPlacementController<> {
 public:
  using AbstractAdPlacementController::AbstractAdPlacementController;

  Task<bool> IsAdAvailable();
};

/// What the bank sells for a film.
using BankOptionsAdPlacementManager =
    AdPlacementManager<AbstractAdPlacementModel, AdPlacementEvents, BankOptionsAdPlacementController>;

}  // namespace ads
