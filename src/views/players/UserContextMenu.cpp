/*
 * Fills the menu of a player and runs the action that is pressed. Show draws the player, collects
 * the actions offered for him and gives each button the one for its position; a press comes back
 * through SelectEvent to Press, which handles it and hides the menu.
 */
#include "views/players/UserContextMenu.h"

#include "data/player/UserData.h"
#include "engine/ui/Text.h"
#include "framework/app/IApp.h"

COMPONENT(UserContextMenuElement);
COMPONENT(UserContextMenu);

void UserContextMenuElement::SetElement(Ref<AbstractUserContextMenuElement> element) {
  _element = std::move(element);
  if (_element) {
    ShowAction(_element->Title(), _element->IconAssetId());
  } else {
    ShowNothing();
  }
}

void UserContextMenuElement::Select() {
  // Keeps an empty place silent, so Press can use Element() without a check.
  if (_element) {
    SelectEvent(*this);
  }
}

void UserContextMenu::Show(const Ref<UserMenuContext>& context) {
  _context = context;
  _itemTitleLabel->SetText(context->User->Nick());
  _itemView->SetUserData(context->User);
  ContextMenus::PopUp(*_bg);

  const auto offered = ContextMenus::Arrange(UserMenu::GetElements(*context), _elements.Count());
  uint32_t position = 0;
  for (const auto& place : _elements.All()) {
    // Positions count from 1, so the number is raised before the search: the first button asks for
    // 1. One without an action is given none, which clears what it showed before.
    const auto element = offered.find(++position);
    place->SetElement(element == offered.end() ? nullptr : element->second);
    place->SelectEvent += {this, &UserContextMenu::Press};
    place->FlyOut({});
  }
}

void UserContextMenu::Press(UserContextMenuElement& place) {
  // What it does may end the menu.
  const auto context = _context;
  place.Element()->Handle(*context);
  if (IsAlive()) {
    IApp::Instance().ContextMenuController().ForceHide();
  }
}
