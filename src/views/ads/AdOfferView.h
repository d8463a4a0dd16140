#pragma once

#include <functional>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"
#include "session/ads/AbstractAdPlacementController.h"
#include "views/ads/AdOffer.h"

/// Offers the films of one place: it asks whether there is one, and its button starts it.
class AdOfferView : public Component {
 public:
  Button& WatchButton() const { return *_watchButton; }

  void Awake() override;
  void OnDestroy() override { EndOffer(); }

 protected:
  /// `optionId`: what the film pays for in the bank, or 0. `what` is handed to the place's `IsAdAvailable`.
  template <class Manager, class... What>
  void BeginOffer(const Ref<Manager>& placement, uint32_t optionId, What... what) {
    EndOffer();
    const auto controller = placement->Controller();
    _question = [controller, what...] { return controller->IsAdAvailable(what...); };
    _watch = [controller, optionId] { controller->ShowAd(optionId); };
    _offer = Make<AdOffer>(placement->Model()->AdPlacementId(), optionId,
                           Callback<void(bool)>(this, &AdOfferView::ShowAvailable));
    Ref<ads::AdPlacementEvents> events = placement->Events();
    ListenToData(events, &ads::AdPlacementEvents::AdRewardedEvent, {this, &AdOfferView::HandleRewarded});
    ListenToData(events, &ads::AdPlacementEvents::AdAvailabilityPossiblyChangedEvent,
                 {this, &AdOfferView::HandleMayHaveChanged});
    Ask();
  }
  void Ask() { _offer->Ask(_question()); }
  void EndOffer();

  virtual void ShowAvailable(bool isAvailable) = 0;
  /// The server may have other films by now, or the service.
  virtual void HandleMayHaveChanged() {}
  /// The player has seen the film.
  virtual void HandleRewarded() {}

 private:
  void HandleWatch();

  Authored<Button> _watchButton{"_watchButton"};
  Ref<AdOffer> _offer;
  std::function<Task<bool>()> _question;
  std::function<void()> _watch;
};

/// Where there is no film it says so, and goes on asking.
class AdWatchView : public AdOfferView {
 public:
  SceneObject& LoadingGroup() const { return *_loadingGroup; }

 protected:
  void ShowAvailable(bool isAvailable) override;
  void HandleMayHaveChanged() override { Ask(); }

 private:
  Authored<SceneObject> _loadingGroup{"_loadingGroup"};
};
