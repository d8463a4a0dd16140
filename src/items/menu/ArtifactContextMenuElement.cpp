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

Ref<IGuideTarget> ArtifactContextMenuElement::GuideTarget() const { return Get<IGuideTarget>(); }

void ArtifactContextMenuElement::Select() {
  if (!_element) {
    return;
  }
  if (const auto target = GuideTarget(); target && !ButtonBehaviour()) {
    // The menu closes on the press, so the hint guide would wait for a click that never comes.
    target->ResolveEvent(*target);
  }
  SelectEvent(*this);
}

COMPONENT(ArtifactContextMenuElement);
