/*
 * Collects the makers of menu actions and turns them into the list offered for one player.
 * GetElements makes new elements at each call, asks each whether it applies and reads titles and
 * icons only for those that do. The map is sorted by UserMenuPlace, so the list follows that enum
 * in whatever order the makers were added.
 */
#include "views/players/UserMenu.h"

#include <map>

#include "data/rows/DicInterfaceExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/Debug.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/Names.h"

using Maker = std::function<Ref<AbstractUserContextMenuElement>()>;

namespace {

std::map<UserMenuPlace, Maker>& Makers() {
  // Made at first use, because Add is called while constants of other sources are initialised,
  // when a map at file level might not exist yet.
  static std::map<UserMenuPlace, Maker> makers;
  return makers;
}

}  // namespace

void AbstractUserContextMenuElement::Setup() {
  const auto id = ActionId();
  const auto row =
      DictExt::GetUserMenuActionDic(Game::Instance()->Get<IDictProvider>()->D(), static_cast<uint32_t>(id));
  if (!row) {
    Debug::LogWarning("AbstractUserContextMenuElement: not found UserMenuActionDic for element {0}",
                      protocol::ProgramName(id));
    // Title and icon stay empty and the position 0, which is none.
    return;
  }
  _title = UserMenuActionDicExt::GetTitle(*row);
  _iconAssetId = UserMenuActionDicExt::GetIconAssetId(*row);
  _position = row->menu_position();
}

bool UserMenu::Add(UserMenuPlace place, Maker make) {
  // The first maker of a place stays; a second one is dropped and gets false.
  return Makers().emplace(place, std::move(make)).second;
}

UserMenu::Elements UserMenu::GetElements(const UserMenuContext& context) {
  Elements elements;
  for (const auto& [place, make] : Makers()) {
    const auto element = make();
    if (element->Validate(context)) {
      element->Setup();
      elements.push_back(element);
    }
  }
  return elements;
}
