#pragma once

#include "framework/app/Game.h"
#include "session/ads/AdPlacementManager.h"

namespace ads {

/// The places that offer films: `AdPlacements::Find<DailyQuestsAdPlacementManager>(DAILY_QUESTS)`. Each makes
/// itself known in its own source:
///
///     const bool IS_KNOWN = AdPlacements::Add<EnergyRegenAdPlacementManager>(ENERGY_REGEN_BONUS);
class AdPlacements {
 public:
  using Maker = Ref<AbstractAdPlacementManager> (*)(Ref<AdPlacementData>, Ref<IGame>);

  template <class Manager>
  static bool Add(protocol::services::AdPlacement placement) {
    Makers()[placement] = [](Ref<AdPlacementData> data, Ref<IGame> game) {
      return Ref<AbstractAdPlacementManager>(Make<Manager>(std::move(data), std::move(game)));
    };
    return true;
  }

  static std::map<uint32_t, Maker>& Makers();

  /// That of the running game; none without films, or if it isn't such a one.
  template <class Manager>
  static Ref<Manager> Find(uint32_t placement) {
    const auto films = Game::Find<AdManager>();
    const auto model = films ? films->Model() : Ref<AbstractAdModel>();
    return model ? model->TryGetAdPlacementManager<Manager>(placement) : Ref<Manager>();
  }
};

}  // namespace ads
