#include "items/menu/ArtifactContextMenuElement.h"

#include "ui/IGuideTarget.h"

void ArtifactContextMenuElement::SetElement(Ref<AbstractArtifactContextMenuElement> element) {
  _element = std::move(element);
  if (_element) {
    ShowAction(_element->Title(), _element->IconAssetId());
  } else {
    ShowNothing();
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
