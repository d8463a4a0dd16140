#pragma once

#include "ui/canvas/ContextMenu.h"
#include "ui/canvas/ContextMenuPlace.h"
#include "views/players/UserMenu.h"
#include "views/players/UserView.h"

/// The button of an action in a player's menu.
class UserContextMenuElement final : public ContextMenuPlace {
 public:
  /// None for an empty place.
  const Ref<AbstractUserContextMenuElement>& Element() const { return _element; }
  void SetElement(Ref<AbstractUserContextMenuElement> element);

  /// Never of an empty place.
  Event<UserContextMenuElement&> SelectEvent;

 private:
  void Select() override;

  Ref<AbstractUserContextMenuElement> _element;
};

/// What can be done about a player, round his face.
class UserContextMenu final : public Component, public IContextMenu<Ref<UserMenuContext>> {
 public:
  void Show(const Ref<UserMenuContext>& context) override;
  SceneObject& MenuObject() override { return GetObject(); }
  Vector2 MenuSize() const override { return *_menuSize; }

 private:
  void Press(UserContextMenuElement& place);

  Authored<SceneObject> _bg{"_bg"};
  Authored<Text> _itemTitleLabel{"_itemTitleLabel"};
  Authored<players::UserView> _itemView{"_itemView"};
  /// In the order of the static data's positions.
  AuthoredList<UserContextMenuElement> _elements{"_elements"};
  Authored<Vector2> _menuSize{"_menuSize"};
  Ref<UserMenuContext> _context;
};
