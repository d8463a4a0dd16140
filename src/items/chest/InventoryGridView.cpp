/*
 * Gives each card the grid's shared args, replacing their view options with the first category's
 * if those are set.
 */
#include "items/chest/InventoryGridView.h"

void InventoryGridScrollView::ShowItem(ArtifactView& card, const Ref<ArtifactData>& artifact) {
  ::ArtifactViewArgs args = ArtifactViewArgs;
  if (Data().front().ExtraArtifactViewOptions != ArtifactViewOptions::None) {
    args.ViewOptions = Data().front().ExtraArtifactViewOptions;
  }
  card.SetMode(args.Mode);
  card.SetArgs(args);
  card.SetData(artifact);
}

COMPONENT(InventoryGridScrollView);
COMPONENT(InventoryGridView);
