#pragma once

#include "items/menu/AbstractArtifactContextMenuElement.h"
#include "ui/assets/GameAssetView.h"
#include "ui/canvas/ContextMenuPlace.h"

class IGuideTarget;

/// The button of an action in an item's menu and in its window: `<ItemAction field="_buttonTemplate"/>`.
class ArtifactContextMenuElement final : public ContextMenuPlace, public IGuideTargetResolveEventProvider {
 public:
  /// None for an empty place.
  const Ref<AbstractArtifactContextMenuElement>& Element() const { return _element; }
  /// What can't be done yet with the item is grey, and says why.
  void SetElement(Ref<AbstractArtifactContextMenuElement> element, IArtifactView& view);
  /// None in a template that the hint guide doesn't point at.
  Ref<IGuideTarget> OwnTarget() const;
  SceneObject& GuideTarget() override { return GetObject(); }

  /// Never of an empty place.
  Event<ArtifactContextMenuElement&> SelectEvent;

 private:
  void Select() override;

  Ref<AbstractArtifactContextMenuElement> _element;
};
