/*
 * Declares the ad manager that the game uses, with the model and the controller it needs. Ads
 * keeps these in one Feature and hands them out through the getters of AdManager, so callers
 * depend on the abstract types alone. The model names the providers, and the controller makes
 * them.
 */
#pragma once

#include "framework/app/Feature.h"
#include "session/ads/AbstractAdController.h"
#include "session/managers/AdManager.h"

namespace ads {

class AdStatisticsHelper;

/// As on a phone: one service shows films.
class AdModel final : public AbstractAdModel {
 public:
  using AbstractAdModel::AbstractAdModel;
  std::vector<uint32_t> SupportedAdProviders() const override;
};

class AdController final : public AbstractAdController {
 public:
  using AbstractAdController::AbstractAdController;

 private:
  // Makes the provider for an id; the single one that the model lists needs no choice.
  Ref<IAdProvider> CreateAdProvider(uint32_t providerId) override;
};

class Ads final : public AdManager {
 public:
  using AdManager::AdManager;

  Ref<AbstractAdModel> Model() const override { return _feature.Model; }
  Ref<AdEvents> Events() const override { return _feature.Events; }
  Ref<AbstractAdController> Controller() const override { return _feature.Controller; }

 private:
  void Start() override;
  void End() override;

  Feature<AdModel, AdEvents, AdController> _feature;
  // Set from Start to End only, as it listens to the events of _feature.
  Ref<AdStatisticsHelper> _statistics;
};

}  // namespace ads
