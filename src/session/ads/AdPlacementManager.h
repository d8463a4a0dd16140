#pragma once

#include "framework/app/Feature.h"
#include "session/ads/AbstractAdPlacementController.h"

namespace ads {

/// What offers films at one place: `TryGetAdPlacementManager` of the model finds it.
class AbstractAdPlacementManager : public Object {
 public:
  AbstractAdPlacementManager(Ref<AdPlacementData> placement, Ref<IGame> game)
      : _placement(std::move(placement)), _game(std::move(game)) {}

  bool AdAvaliableByServer() const { return _placement->IsAvailableByAppServer(); }

 protected:
  const Ref<AdPlacementData>& Placement() const { return _placement; }
  const Ref<IGame>& Game() const { return _game; }

 private:
  Ref<AdPlacementData> _placement;
  Ref<IGame> _game;
};

/// It owns them: `using EnergyRegenAdPlacementManager = AdPlacementManager<EnergyRegenAdPlacementModel,
/// ...>`. The controller runs from the beginning.
template <class M, class E, class C>
class AdPlacementManager : public AbstractAdPlacementManager {
 public:
  using AbstractAdPlacementManager::AbstractAdPlacementManager;

  const Ref<M>& Model() const { return _feature.Model; }
  const Ref<E>& Events() const { return _feature.Events; }
  const Ref<C>& Controller() const { return _feature.Controller; }

  void Dispose() override { _feature.End(); }

 protected:
  void OnMade() override {
    _feature.Build(Make<M>(Placement(), Game()));
    _feature.Controller->Run();
  }

 private:
  Feature<M, E, C> _feature;
};

}  // namespace ads
