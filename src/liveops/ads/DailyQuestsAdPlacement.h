#pragma once

#include "session/ads/AdPlacementManager.h"

namespace ads {

class DailyQuestsAdPlacementController final : public AbstractAdPlacementController<> {
 public:
  using AbstractAdPlacementController::AbstractAdPlacementController;

  Task<bool> IsAdAvailable();
};

/// Quests that are done by watching a film.
using DailyQuestsAdPlacementManager =
    AdPlacementManager<AbstractAdPlacementModel, AdPlacementEvents, DailyQuestsAdPlacementController>;

}  // namespace ads
