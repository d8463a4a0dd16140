/*
 * Chooses who follows a link, by its scheme and host, and decides when a link from outside may be
 * followed. A new link, the end of the game's start and the end of a flight each lead to
 * FollowDeepLink, which checks all conditions anew. As long as one isn't met, the link stays with
 * DeepLinkManager and waits for the next of these events.
 */
#include "liveops/links/RoutingManager.h"

#include <algorithm>

#include "app/SceneAppManager.h"
#include "framework/app/ExternAppMethods.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "liveops/links/DeepLinkManager.h"
#include "liveops/links/DefaultGameLocator.h"
#include "session/combat/CombatManager.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<IRouter, RoutingManager>("RoutingManager");

/// Names the game server, which the configuration reads before anybody logs in.
constexpr std::string_view CONNECT_HOST = "connect.app";

class HttpLocator final : public ILocator {
  std::string_view Name() const override { return "HttpLocator"; }
  bool TryExecute(const Link& link) override {
    ExternAppMethods::OpenURL(link.Text);
    return true;
  }
};

// Gives these links a locator, so that TryGetLocator has an answer for them, although there is
// nothing to do: each is refused.
class ConnectAppLocator final : public ILocator {
  std::string_view Name() const override { return "ConnectAppLocator"; }
  bool TryExecute(const Link&) override { return false; }
};

}  // namespace

RoutingManager::RoutingManager(Ref<IGame> game)
    : GameManager(std::move(game)),
      _gameLocator(Make<DefaultGameLocator>(Game())),
      _httpLocator(Make<HttpLocator>()),
      _connectAppLocator(Make<ConnectAppLocator>()) {}

RoutingManager::~RoutingManager() = default;

Ref<ILocator> RoutingManager::TryGetLocator(const Link& link) {
  if (link.IsIntoTheGame()) {
    return _gameLocator;
  }
  if (link.Scheme == "http" || link.Scheme == "https") {
    return _httpLocator;
  }
  // With the game's scheme, any other host that isn't into the game gets no locator.
  return link.Scheme == Link::GAME && link.Host == CONNECT_HOST ? _connectAppLocator : Ref<ILocator>();
}

void RoutingManager::Start() {
  // Comes before the listeners, because FollowDeepLink reads `_deepLinks`.
  _deepLinks = Game()->Application().Get<DeepLinkManager>();
  Listen(_deepLinks, &DeepLinkManager::UriChangedEvent, {this, &RoutingManager::FollowDeepLink});
  Listen(Game()->Get<WorldManager>()->WorldEngineEvents(), &world::WorldEngineEvents::MoveCompleteEvent,
         {this, &RoutingManager::HandleMoveComplete});
  // Slow pictures may keep the loading screen longer than the first flight takes.
  _hasArrived = IsSkyAtRest();
  Listen(Game(), &IGame::InitCompleteEvent, {this, &RoutingManager::FollowDeepLink});
  ReportReady();
}

void RoutingManager::End() {
  // Otherwise the routine could wake up in the next frame and follow a link after the end.
  if (const auto following = std::exchange(_following, {})) {
    following->Stop();
  }
  _gameLocator->Dispose();
}

void RoutingManager::HandleMoveComplete(world::WorldMovementTypes) {
  _hasArrived = true;
  // Where another flight takes the place of this one, it is about to begin.
  if (!_following || _following->IsEnded()) {
    _following = Routine::Start(FollowAfterThisFrame());
  }
}

Task<> RoutingManager::FollowAfterThisFrame() {
  // By the next frame a flight that follows directly is under way; IsSkyAtRest then says no, and
  // the link waits for that flight's end.
  co_await NextFrame();
  FollowDeepLink();
}

bool RoutingManager::IsSkyAtRest() const {
  const auto world = Game()->Get<WorldManager>()->Model();
  return std::ranges::count(SceneAppManager::Instance().CurrentScenes(), Scenes::WorldScene) > 0 && world &&
         !world->IsMovingOnWorldLevel;
}

void RoutingManager::FollowDeepLink() {
  if (!_hasArrived || !Game()->IsInit() || !IsSkyAtRest() || Game()->Get<CombatManager>()->CurrentCombat()) {
    return;
  }
  // The link is taken before it is followed, so an event raised on the way can't follow it a
  // second time, and a newer link that comes meanwhile is kept.
  if (const auto link = _deepLinks->Take(); link && Follow(link->Text) == Followed::UNKNOWN) {
    Debug::LogError("IRouter Locator not found");
  }
}
