#pragma once

#include "framework/app/Feature.h"
#include "framework/app/GameManager.h"
#include "items/shop/ShopController.h"

/// The player's own shop, which sells while nobody looks: `game->Get<Shop>()->Controller()`.
class Shop final : public GameManager {
 public:
  using GameManager::GameManager;

  // None without a player and his isle, as in the tutorial.

  const Ref<ShopModel>& Model() const { return _feature.Model; }
  const Ref<ShopEvents>& Events() const { return _feature.Events; }
  const Ref<ShopController>& Controller() const { return _feature.Controller; }

 private:
  void Start() override;
  void End() override { _feature.End(); }

  Feature<ShopModel, ShopEvents, ShopController> _feature;
};
