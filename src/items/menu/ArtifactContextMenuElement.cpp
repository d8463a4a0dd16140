/*
 * Shows one action in one place of a menu, or nothing, and reports a press together with the place
 * itself.
 */
#include "items/menu/ArtifactContextMenuElement.h"

#include "ui/IGuideTarget.h"

void ArtifactContextMenuElement::SetElement(Ref<AbstractArtifactContextMenuElement> element,
                                            IArtifactView& view) {
  _element = std::move(element);
  if (!_element) {
    ShowNothing();
    return;
  }
  ShowAction(_element->Title(), _element->IconAssetId());
  // The obstacle is asked for once, as the place is filled; a later change of the item doesn't
  // update it here.
  if (const std::string obstacle = _element->FindObstacle(view); !obstacle.empty()) {
    ShowObstacle(obstacle);
  }
}

Ref<IGuideTarget> ArtifactContextMenuElement::OwnTarget() const { return Get<IGuideTarget>(); }

void ArtifactContextMenuElement::Select() {
  if (_element) {
    // First, since the menu ends with what is selected.
    ResolveEvent(*this);
    SelectEvent(*this);
  }
}

COMPONENT(ArtifactContextMenuElement);
