#pragma once

#include "framework/AbstractMVCEvents.h"

class ArtifactData;

class InventoryBaseEvents : public AbstractMVCEvents {
 public:
  /// Once for a burst of changes, 150 ms after the first: redraw lists on it.
  Event<> InventoryChangedEvent;
  /// Something is worn or taken off.
  Event<> EquipmentChangedEvent;
  Event<> SlotsNumChangedEvent;
  Event<const Ref<ArtifactData>&> ArtifactReforgedEvent;
  /// Something new can be worn.
  Event<> NewEquipEvent;
  /// It is here no longer: close the menus and windows that act on it.
  Event<const Ref<ArtifactData>&> ArtifactLeftEvent;
};

class InventoryEvents final : public InventoryBaseEvents {};
/// Of the clan's golem.
class GolemInventoryEvents final : public InventoryBaseEvents {};
