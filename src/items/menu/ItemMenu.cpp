/*
 * Keeps a table of makers of actions, one for a place, and builds from it the list that a menu
 * shows. Features fill the table through `Add` while the program's static objects are being set
 * up. `GetElements` makes fresh objects at each call, so the titles and icons set for one item
 * don't reach another item's menu.
 */
#include "items/menu/ItemMenu.h"

#include <algorithm>
#include <map>

#include "protocol/DicInterface.pb.h"

using protocol::dic::ArtikulMenuActionDic;

namespace {

/// Only where a window asks for them.
constexpr ItemMenu::Actions CHOSEN_ONLY[] = {ArtikulMenuActionDic::TO_SHOP_ACTION_SHOP_CONTEXT,
                                             ArtikulMenuActionDic::PUT_IN_MANUFACTURE_ASSISTANT_CUSTOM,
                                             ArtikulMenuActionDic::EQUIP_TO_DOLL,
                                             ArtikulMenuActionDic::UNEQUIP_FROM_DOLL};

auto& Places() {
  // Made on first use, since an `Add` from another source may run before the statics of this one
  // are ready.
  static std::map<ItemMenuPlace, std::function<Ref<AbstractArtifactContextMenuElement>()>> places;
  return places;
}

}  // namespace

bool ItemMenu::Add(ItemMenuPlace place, std::function<Ref<AbstractArtifactContextMenuElement>()> make) {
  // A place that is taken keeps its first maker, and the answer is then false.
  return Places().emplace(place, std::move(make)).second;
}

const std::vector<ItemMenu::Actions>& ItemMenu::DefaultActions() {
  static const std::vector<Actions> actions = [] {
    std::vector<Actions> all;
    // The numbers of an enum may have gaps, which `Actions_IsValid` leaves out.
    for (int action = 0; action < ArtikulMenuActionDic::Actions_ARRAYSIZE; ++action) {
      if (ArtikulMenuActionDic::Actions_IsValid(action) &&
          std::ranges::count(CHOSEN_ONLY, static_cast<Actions>(action)) == 0) {
        all.push_back(static_cast<Actions>(action));
      }
    }
    return all;
  }();
  return actions;
}

ItemMenu::Elements ItemMenu::GetElements(const std::optional<std::vector<Actions>>& customActions,
                                         IArtifactView& view) {
  Elements all;
  for (const auto& [place, make] : Places()) {
    all.push_back(make());
  }
  Elements offered;
  // An empty choice offers nothing; only a missing one falls back to the usual actions.
  for (const Actions action : customActions ? *customActions : DefaultActions()) {
    for (const auto& element : all) {
      if (element->ActionId() == action && element->IsOffered(view)) {
        // Has to come after `IsOffered`, which has made sure that there is an item: `Setup` reads
        // its type without asking.
        element->Setup(view);
        offered.push_back(element);
      }
    }
  }
  return offered;
}

Event<ItemMenu::Actions>& ItemMenu::ActionHandledEvent() {
  static Event<Actions> event;
  return event;
}
