/*
 * Holds the model, events and controller of the discounts together and gives out the controller.
 */
#pragma once

#include "framework/app/Feature.h"
#include "session/discounts/DiscountsController.h"
#include "session/managers/DiscountsManager.h"

/// The body of `DiscountsManager`.
class Discounts final : public DiscountsManager {
 public:
  using DiscountsManager::DiscountsManager;

  Ref<DiscountsController> Controller() const override { return _feature.Controller; }

 private:
  void Start() override;
  void End() override;
  // Called at the start and after each level change; without permission the provider is emptied.
  void ResolveDiscountsProvider();

  Feature<DiscountsModel, DiscountsEvents, DiscountsController> _feature;
};
