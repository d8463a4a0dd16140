#pragma once

#include "session/ads/AdPlacementManager.h"

class GameOverData;

namespace ads {

class BattleFinishAdPlacementEvents final : public AdPlacementEvents {
 public:
  /// What the fight has brought isn't there any more.
  Event<> DropRemovedEvent;
};

class BattleFinishAdPlacementController final
    : public AbstractAdPlacementController<AbstractAdPlacementModel, BattleFinishAdPlacementEvents> {
 public:
  using AbstractAdPlacementController::AbstractAdPlacementController;

  Task<bool> IsAdAvailable(Ref<GameOverData> gameOver);

 private:
  void HandleRun() override;
  void HandleDropRemoved() { Events()->DropRemovedEvent(); }
};

/// After a fight in the arena that has brought an item.
using BattleFinishAdPlacementManager =
    AdPlacementManager<AbstractAdPlacementModel, BattleFinishAdPlacementEvents,
                       BattleFinishAdPlacementController>;

}  // namespace ads
