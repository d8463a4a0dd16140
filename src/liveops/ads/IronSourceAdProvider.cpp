/*
 * Joins a rewarded video library to the game's ad provider interface. Init subscribes to the
 * library and starts it with the app key from the settings; from then on its events are logged and
 * raised again as the provider's own. Availability is answered from the library's current state,
 * and Dispose cuts the subscriptions before it releases the library.
 */
#include "liveops/ads/IronSourceAdProvider.h"

#include "app/platform/SettingsAssets.h"
#include "engine/io/Assets.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "framework/Debug.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacementData.h"

namespace ads {

using Self = IronSourceAdProvider;

uint32_t IronSourceAdProvider::ProviderId() const { return protocol::services::IRON_SOURCE; }

void IronSourceAdProvider::Init(const std::string& userId) {
  // The subscriptions come before Start because a library may raise events from within it:
  // PracticeVideos reports its availability right there, and a later listener would miss that.
  _subscriptions.Listen(_videos, &IRewardedVideos::ClickedEvent, {this, &Self::HandleClicked});
  _subscriptions.Listen(_videos, &IRewardedVideos::StartedEvent, {this, &Self::HandleStarted});
  _subscriptions.Listen(_videos, &IRewardedVideos::EndedEvent, {this, &Self::HandleEnded});
  _subscriptions.Listen(_videos, &IRewardedVideos::OpenedEvent, {this, &Self::HandleOpened});
  _subscriptions.Listen(_videos, &IRewardedVideos::ClosedEvent, {this, &Self::HandleClosed});
  _subscriptions.Listen(_videos, &IRewardedVideos::AvailabilityChangedEvent,
                        {this, &Self::HandleAvailability});
  _subscriptions.Listen(_videos, &IRewardedVideos::ShowFailedEvent, {this, &Self::HandleShowFailed});
  _subscriptions.Listen(_videos, &IRewardedVideos::RewardedEvent, {this, &Self::HandleRewarded});
  const auto& settings =
      Assets::Get().Settings<IronSourceSettingsDataAsset>(ResourcesConfigPaths::IronSourceSettings);
  // Some players are children.
  _videos->Start(settings.Settings.AppKey, userId, {{"AdMob_TFCD", "true"}, {"AdMob_TFUA", "true"}});
}

void IronSourceAdProvider::Dispose() {
  // Cleared first, so that nothing the library raises while it is disposed of reaches the
  // handlers.
  _subscriptions.Clear();
  // Taking the reference out makes a second Dispose harmless and lets IsAdAvailable answer false
  // afterwards.
  if (const auto videos = std::exchange(_videos, {})) {
    videos->Dispose();
  }
}

Task<bool> IronSourceAdProvider::IsAdAvailable(Ref<AdPlacementData> placement) {
  // The null check must stay in front, as the other two call into the library. The cap is counted
  // by placement name, so one place can be used up while another still has films.
  co_return _videos && _videos->IsAvailable() && !_videos->IsCapped(placement->Name());
}

void IronSourceAdProvider::HandleClicked(const std::string& placement) {
  Debug::Log("IronSourceAdProvider: @OnRewardedVideoAdClickedEvent, placement: {0}", placement);
  AdClickedEvent(placement);
}

void IronSourceAdProvider::HandleStarted() {
  Debug::Log("IronSourceAdProvider: @OnRewardedVideoAdStartedEvent");
  AdStartedEvent();
}

void IronSourceAdProvider::HandleEnded() {
  Debug::Log("IronSourceAdProvider: @OnRewardedVideoAdEndedEvent");
  AdEndedEvent();
}

void IronSourceAdProvider::HandleOpened() {
  Debug::Log("IronSourceAdProvider: @OnRewardedVideoAdOpenedEvent");
  AdOpenedEvent();
}

// Closing says nothing of a reward: PracticeVideos raises it also for a film that was broken off.
// The reward comes through HandleRewarded.
void IronSourceAdProvider::HandleClosed() {
  Debug::Log("IronSourceAdProvider: @OnRewardedVideoAdClosedEvent");
  AdClosedEvent();
}

void IronSourceAdProvider::HandleAvailability(bool isAvailable) {
  Debug::Log("IronSourceAdProvider: @OnRewardedVideoAvailabilityChangedEvent, available {0}", isAvailable);
  AdAvailabilityChangedEvent(isAvailable);
}

void IronSourceAdProvider::HandleShowFailed(int32_t code, const std::string& description) {
  Debug::Log("IronSourceAdProvider: @OnRewardedVideoAdShowFailedEvent, error: {0} {1}", code, description);
  // The library gives a single code, which fills both number fields: 1023 arrives as 1023 and
  // 1023, followed by the description.
  AdErrorEvent(Make<AdErrorEventData>(code, code, description));
}

void IronSourceAdProvider::HandleRewarded(const std::string& placement) {
  Debug::Log("IronSourceAdProvider: @OnRewardedVideoAdRewardedEvent, placement {0}", placement);
  AdRewardedEvent(placement);
}

}  // namespace ads
