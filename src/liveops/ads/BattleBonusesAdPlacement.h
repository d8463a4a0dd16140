#pragma once

#include "session/ads/AdPlacementManager.h"

class MedalData;
namespace protocol {
class RestrictionInfo;
namespace main {
class MedalInfo;
}
}  // namespace protocol

namespace ads {

class BattleBonusesAdModel final : public AbstractAdPlacementModel {
 public:
  using AbstractAdPlacementModel::AbstractAdPlacementModel;

  /// The first one that the player may have, or none.
  Ref<MedalData> GetAppropriateBonus() const;
  std::vector<Ref<MedalData>> GetAchievedBonuses() const;
  bool IsBonus(uint32_t medalId) const;
};

class BattleBonusesAdEvents final : public AdPlacementEvents {
 public:
  /// The player has got a bonus, or lost one.
  Event<> BonusAchievedChangedEvent;
};

class BattleBonusesAdController final
    : public AbstractAdPlacementController<BattleBonusesAdModel, BattleBonusesAdEvents> {
 public:
  using AbstractAdPlacementController::AbstractAdPlacementController;

  Task<bool> IsAdAvailable();

 private:
  void HandleRun() override;
  void HandleMedalAdded(const Shared<protocol::main::MedalInfo>& medal);
  void HandleMedalsChanged(uint32_t medalId);
};

/// Medals that make the player stronger against monsters for a while.
using BattleBonusesAdPlacementManager =
    AdPlacementManager<BattleBonusesAdModel, BattleBonusesAdEvents, BattleBonusesAdController>;

}  // namespace ads
