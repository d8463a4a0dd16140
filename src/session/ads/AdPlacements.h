#pragma once

#include "session/ads/AdPlacementManager.h"

namespace ads {

/// The places that offer films. Each makes itself known in its own source:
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
};

}  // namespace ads
