/*
 * Starts and ends the ad service and ties its parts together. Start builds the model, events and
 * controller, attaches the statistics and the readiness signal to the events, and only then runs
 * the controller. End takes them down in reverse order.
 */
#include "liveops/ads/Ads.h"

#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "liveops/ads/AdStatisticsHelper.h"
#include "liveops/ads/IronSourceAdProvider.h"
#include "liveops/ads/PracticeVideos.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacementManager.h"
#include "session/user/UserManager.h"
#include "ui/dev/DevMenuCalls.h"

namespace ads {

namespace {

// Registers the class while static objects are initialised; the value itself is not read here.
const bool IS_KNOWN = GameManagers::Add<AdManager, Ads>("AdManager");

const bool IS_SHOWN_TO_DEVELOPERS(DevMenuCalls::Get().ShowVideoAd = [] {
  const auto films = ::Game::Find<AdManager>();
  // A game that begins or ends has none.
  if (const auto controller = films ? films->Controller() : nullptr) {
    controller->ShowAd(protocol::services::BATTLE_FINISH_REWARD, 0);
  }
});

}  // namespace

std::vector<uint32_t> AdModel::SupportedAdProviders() const { return {protocol::services::IRON_SOURCE}; }

// The id can be ignored, since SupportedAdProviders names a single provider.
Ref<IAdProvider> AdController::CreateAdProvider(uint32_t) {
  return Make<IronSourceAdProvider>(Make<PracticeVideos>());
}

void Ads::Start() {
  _feature.Build(Make<AdModel>(Game()->Get<UserManager>()->User(), Game()));
  _statistics = Make<AdStatisticsHelper>(_feature.Events);
  // Listeners must be in place before Run, or an event raised during it would be missed.
  ReadyAt(_feature.Events, &AdEvents::InitEvent);
  _feature.Controller->Run();
}

void Ads::End() {
  // The statistics let go of the events before the feature that owns them ends. The exchange makes
  // a second End skip this step.
  if (const auto statistics = std::exchange(_statistics, {})) {
    statistics->Dispose();
  }
  _feature.End();
}

}  // namespace ads
