/*
 * An adapter between IRewardedVideos and IAdProvider: calls go down to the library, and its events
 * come back up through the private handlers. The library is handed over at construction but stays
 * silent here until Init subscribes and starts it.
 */
#pragma once

#include "engine/Subscriptions.h"
#include "liveops/ads/IRewardedVideos.h"

namespace ads {

/// The films of a phone.
class IronSourceAdProvider final : public IAdProvider {
 public:
  explicit IronSourceAdProvider(Ref<IRewardedVideos> videos) : _videos(std::move(videos)) {}
  void Dispose() override;

  uint32_t ProviderId() const override;
  void Init(const std::string& userId) override;
  void ShowAd(const std::string& adName, const Payload& payload) override { _videos->Show(adName, payload); }
  Task<bool> IsAdAvailable(Ref<AdPlacementData> placement) override;

 private:
  void HandleClicked(const std::string& placement);
  void HandleStarted();
  void HandleEnded();
  void HandleOpened();
  void HandleClosed();
  void HandleAvailability(bool isAvailable);
  void HandleShowFailed(int32_t code, const std::string& description);
  void HandleRewarded(const std::string& placement);

  // Disposed of together with the provider, and null from then on.
  Ref<IRewardedVideos> _videos;
  Subscriptions _subscriptions;
};

}  // namespace ads
