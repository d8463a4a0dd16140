/*
 * Fills the places round a pressed item and passes a press on to the action behind the place.
 * `Show` subscribes to the card and to the item's leaving, then asks `ItemMenu` for the offered
 * actions and spreads them over the places by position. Both subscriptions end in `Close`, and
 * `OnDestroy` takes back the one on the card, which can outlive the menu.
 */
#include "items/menu/ArtifactContextMenu.h"

#include <algorithm>

#include "framework/app/IApp.h"
#include "items/menu/ArtifactContextMenuElement.h"
#include "items/menu/ItemMenu.h"
#include "protocol/DicInterface.pb.h"
#include "ui/IGuideTarget.h"
#include "views/items/ItemLeaving.h"

namespace {

/// The hint guide may point at this very action.
void ShowGuideTarget(ArtifactContextMenuElement& place) {
  if (const auto target = place.OwnTarget()) {
    const auto& element = place.Element();
    target->GetComponent().SetEnabled(element && target->CheckParams({element->ActionId()}));
  }
}

/// The first place is the one that shines. Who can't wear yet what he is offered had better just buy it.
void PutPossibleFirst(std::map<uint32_t, Ref<AbstractArtifactContextMenuElement>>& offered,
                      IArtifactView& view) {
  const auto first = offered.find(1);
  const auto buy = std::ranges::find_if(offered, [](const auto& place) {
    return place.second->ActionId() == protocol::dic::ArtikulMenuActionDic::BUY_ACTION;
  });
  // With wearing in place 1 and buying in place 3, an obstacle to wearing makes it buying in 1 and
  // wearing in 3. If buying is first already, the swap changes nothing.
  if (first != offered.end() && buy != offered.end() && !first->second->FindObstacle(view).empty()) {
    std::swap(first->second, buy->second);
  }
}

}  // namespace

void ArtifactContextMenu::Show(const ItemContextMenuOptions& options) {
  _pressed = options.ItemView;
  _pressed->ArtifactChangedEvent() += {this, &ArtifactContextMenu::Close};
  const Ref<ArtifactData> artifact = _pressed->Artifact();
  GetObject().Add<ItemLeaving>()->Watch({artifact}, {this, &ArtifactContextMenu::Close});

  _itemTitleLabel->SetText(artifact->Title());
  _itemView->SetArgs(_pressed->Args());
  _itemView->SetData(artifact);
  ContextMenus::PopUp(*_bg);

  auto offered = ContextMenus::Arrange(ItemMenu::GetElements(_pressed->Args().CustomActions, *_pressed),
                                       _elements.Count());
  PutPossibleFirst(offered, *_pressed);
  uint32_t position = 0;
  for (const auto& place : _elements.All()) {
    // Positions count from 1, so the number goes up before the search. A gap leaves its place
    // empty and doesn't move the later actions up.
    const auto element = offered.find(++position);
    place->SetElement(element == offered.end() ? nullptr : element->second, *_pressed);
    place->SelectEvent += {this, &ArtifactContextMenu::Press};
    place->FlyOut([place] { ShowGuideTarget(*place); });
  }
}

void ArtifactContextMenu::OnDestroy() {
  // Empty if `Show` never ran. It is cleared before the unsubscribing, so a second call does
  // nothing.
  if (const auto pressed = std::exchange(_pressed, {})) {
    pressed->ArtifactChangedEvent() -= {this, &ArtifactContextMenu::Close};
  }
}

void ArtifactContextMenu::Press(ArtifactContextMenuElement& place) {
  // What it does may close the window with the card, and this menu with it.
  const Ref<IArtifactView> pressed = _pressed;
  place.Element()->Press(*pressed);
  // The action may have destroyed this menu, and then there is nothing left to hide.
  if (IsAlive()) {
    IApp::Instance().ContextMenuController().ForceHide();
  }
}

void ArtifactContextMenu::Close() { IApp::Instance().ContextMenuController().RequestHide(); }

COMPONENT(ArtifactContextMenu);
