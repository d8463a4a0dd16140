/*
 * Declares the manager through which the game reaches the sky: its calls go to the controller
 * inside `_feature`, and its looks are kept in `_styles`. Both are set up by `Start` and taken
 * down by `End`.
 */
#pragma once

#include "framework/app/Feature.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/managers/WorldManager.h"
#include "world/travel/WorldController.h"

namespace world {

/// The sky with its isles. It is ready when the player's own isle is known.
class World final : public WorldManager {
 public:
  explicit World(Ref<IGame> game);
  ~World() override;

  Ref<WorldModel> Model() const override { return _feature.Model; }
  Ref<WorldControllerEvents> Events() const override { return _feature.Events; }
  Ref<world::WorldEngineEvents> WorldEngineEvents() const override { return _engineEvents; }
  // May be empty, so callers check it before use.
  const Ref<WorldController>& Controller() const { return _feature.Controller; }
  Ref<IAssetsProvider> GetAssetsProvider(const std::string& name) const override;

  // The sky's look, for the developer menu.

  void ShowEveningClouds();
  void ShowUsualClouds();

  void GoHome() override;
  void GoToUserIsleById(uint64_t ownerId) override;
  void GoToClanIsleById(uint64_t clanId) override;
  void GoToAxisIsle() override;
  void KickFromIsle(uint64_t userId) override;
  void RequestMonster(uint64_t ownerId) override;
  bool TryAttackMonsterFromCurrentIsle() override;
  void KickMonsterFromCurrentIsle() override;

 private:
  void Start() override;
  void End() override;
  static Task<> LogClouds(Ref<AssetsProvider> clouds);

  Feature<WorldModel, WorldControllerEvents, WorldController> _feature;
  // Made with the object, so it is there before `Start`. The name needs `world::`, because the
  // method `WorldEngineEvents` hides the type inside this class.
  Ref<world::WorldEngineEvents> _engineEvents = Make<world::WorldEngineEvents>();
  // Empty outside the time between `Start` and `End`.
  std::vector<Ref<AssetsProvider>> _styles;
};

}  // namespace world
