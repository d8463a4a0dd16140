#pragma once

#include "framework/AbstractController.h"
#include "framework/app/IGame.h"
#include "session/ads/AbstractAdController.h"
#include "session/managers/AdManager.h"

namespace ads {

/// Of one place that offers films; some places keep more in it.
class AbstractAdPlacementModel : public AbstractModel {
 public:
  AbstractAdPlacementModel(Ref<AdPlacementData> placement, Ref<IGame> game);
  ~AbstractAdPlacementModel() override;
  void Dispose() override;

  const Ref<AdPlacementData>& PlacementData() const { return _placement; }
  protocol::services::AdPlacement AdPlacementId() const;
  const Ref<IGame>& Game() const { return _game; }
  /// Whether the player meets the requirement that this parameter names; without one he does.
  bool MeetsRequirement(std::string_view parameter) const;

 private:
  Ref<AdPlacementData> _placement;
  Ref<IGame> _game;
};

class AdPlacementEvents : public AbstractMVCEvents {
 public:
  /// Ask anew whether there is a film.
  Event<> AdAvailabilityPossiblyChangedEvent;
  /// The player has seen the film that was offered here.
  Event<> AdRewardedEvent;
};

/// Passes on the wish for a film, and what becomes of it. A place adds its own `IsAdAvailable`, which asks
/// the provider last.
template <class M = AbstractAdPlacementModel, class E = AdPlacementEvents>
class AbstractAdPlacementController : public AbstractController<M, E> {
 public:
  using AbstractController<M, E>::AbstractController;

  /// `optionId`: what the film pays for in the bank, or 0.
  void ShowAd(uint32_t optionId) { Ads()->Controller()->ShowAd(this->Model()->AdPlacementId(), optionId); }

 protected:
  void HandleRun() override {
    const auto events = Ads()->Events();
    this->Listen(events, &AdEvents::AdPlacementDataChangedEvent,
                 {this, &AbstractAdPlacementController::HandlePlacementChanged});
    this->Listen(events, &AdEvents::AdRewardedEvent, {this, &AbstractAdPlacementController::HandleRewarded});
    this->Listen(events, &AdEvents::AdAvaliabilityChangedEvent,
                 {this, &AbstractAdPlacementController::HandleAvailabilityChanged});
  }

  bool IsAvailableByServer() const { return this->Model()->PlacementData()->IsAvailableByAppServer(); }
  Task<bool> IsAdAvailableByProvider() {
    return Ads()->Controller()->CheckIfAdAvailableByProvider(this->Model()->PlacementData());
  }

 private:
  Ref<AdManager> Ads() const { return this->Model()->Game()->template Get<AdManager>(); }

  void HandlePlacementChanged(uint32_t placementId) {
    if (placementId == this->Model()->PlacementData()->AdPlacementId) {
      this->Events()->AdAvailabilityPossiblyChangedEvent();
    }
  }
  void HandleRewarded(const Ref<AdTransaction>& transaction) {
    if (transaction->ADPlacement == this->Model()->AdPlacementId()) {
      this->Events()->AdRewardedEvent();
    }
  }
  void HandleAvailabilityChanged() { this->Events()->AdAvailabilityPossiblyChangedEvent(); }
};

}  // namespace ads
