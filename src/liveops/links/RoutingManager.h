#pragma once

#include "engine/Task.h"
#include "framework/app/GameManager.h"
#include "session/isles/WorldMovementTypes.h"
#include "session/links/IRouter.h"

class DefaultGameLocator;
class DeepLinkManager;

/// Follows links for all features, and those that come from outside of the game.
class RoutingManager final : public GameManager, public IRouter {
 public:
  explicit RoutingManager(Ref<IGame> game);
  ~RoutingManager() override;

  Ref<ILocator> TryGetLocator(const Link& link) override;

 private:
  void Start() override;
  void End() override;
  void HandleMoveComplete(world::WorldMovementTypes type);
  /// Among the isles, and no flight is under way.
  bool IsSkyAtRest() const;
  void FollowDeepLink();
  Task<> FollowAfterThisFrame();

  const Ref<DefaultGameLocator> _gameLocator;
  const Ref<ILocator> _httpLocator;
  const Ref<ILocator> _connectAppLocator;
  Ref<DeepLinkManager> _deepLinks;
  /// Before the first arrival the loading screen hides whatever opens.
  bool _hasArrived = false;
  Ref<Routine> _following;
};
