#pragma once

#include "ui/canvas/ContextMenu.h"
#include "views/items/ArtifactView.h"

class ArtifactContextMenuElement;

/// What can be done with an item, round its picture. It closes when the item has gone, or the card that was
/// pressed shows another one.
class ArtifactContextMenu final : public Component, public IContextMenu<ItemContextMenuOptions> {
 public:
  void Show(const ItemContextMenuOptions& options) override;
  SceneObject& MenuObject() override { return GetObject(); }
  Vector2 MenuSize() const override { return *_menuSize; }

  void OnDestroy() override;

 private:
  void Press(ArtifactContextMenuElement& place);
  void Close();

  Authored<SceneObject> _bg{"_bg"};
  Authored<Text> _itemTitleLabel{"_itemTitleLabel"};
  Authored<ArtifactView> _itemView{"_itemView"};
  /// In the order of the static data's positions.
  AuthoredList<ArtifactContextMenuElement> _elements{"_elements"};
  Authored<Vector2> _menuSize{"_menuSize"};
  /// The card that was pressed.
  Ref<IArtifactView> _pressed;
};
