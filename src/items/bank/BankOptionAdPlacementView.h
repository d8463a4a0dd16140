#pragma once

#include "session/ads/BankOptionsAdPlacement.h"
#include "views/ads/AdOfferView.h"

namespace bank {
class BankOptionData;
}

/// On the card of an option that a film pays for: the way to the film.
class BankOptionAdPlacementView final : public AdWatchView {
 public:
  /// Hides for none, and for an option that costs money.
  void Init(const Ref<bank::BankOptionData>& option);

 private:
  Ref<ads::BankOptionsAdPlacementManager> _placement;
  uint32_t _optionId = 0;
};
