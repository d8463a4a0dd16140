#pragma once

#include "engine/Event.h"

class ArtifactData;

/// Between an item's menu or window and the shop that sells it.
struct ArtifactViewEvents {
  /// The player wants it, and to put it on at once or not. Raised for whatever is on offer anywhere.
  static inline Event<const Ref<ArtifactData>&, bool> RequestBuyAuchanItemEvent;
  /// There may be fewer left now.
  static inline Event<> ArtifactSuccessfullyBoughtEvent;
};
