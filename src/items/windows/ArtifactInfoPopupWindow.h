#pragma once

#include "session/managers/IArtifactDrop.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/items/ArtifactView.h"

class ArtifactInfoActionButtonsView;
class ArtifactNotesView;
class ItemPage;

/// All there is to know about an item, and what can be done with it. It follows the item, and closes once it
/// has gone. Shops derive theirs, whose templates have a price in place of the buttons.
class ArtifactInfoPopupWindow : public ClosableBaseWindow<ArtifactInfoPopupWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/ArtifactInfoPopupWindow";

  void OnShow(ArtifactInfoPopupWindowArgs& args) override;

 private:
  void DrawArtifactInfo();
  void HandleInventoryChanged();
  void HandleDropChanged(protocol::main::DropTypes, const Ref<ArtifactData>&) { CloseGone(); }
  void CloseGone() { Close(WindowCloseReason::unknown); }

  Authored<ItemPage> _page{"_page"};
  Authored<ArtifactView> _artifactView{"_artifactView"};
  Authored<ArtifactNotesView> _notesView{"_notesView", Field::MAY_MISS};
  Authored<ArtifactInfoActionButtonsView> _actionButtonsView{"_actionButtonsView", Field::MAY_MISS};
};
