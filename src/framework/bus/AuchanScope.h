/*
 * A single purchase event, which carries the artifact.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The auction store.
class AuchanScope final : public AbstractEventBusScope {
 public:
  struct AuchanEventArgs : BaseEventBusEventArgs {
    // The leading colons reach the global type, whose name the member takes over.
    Ref<::ArtifactData> ArtifactData;
  };

  BusEvent<AuchanEventArgs> AuchanBuyArtifactEvent{this};
};
