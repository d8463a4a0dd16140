/*
 * Switches its object on or off by testing the restrictions of its row in the static data against
 * the current user. The result holds until `Validate` is called again.
 */
#include "player/screen/ShowHideUIElementByRestrictions.h"

#include <algorithm>

#include "data/tables/IDictProvider.h"
#include "protocol/Dic.pb.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"

COMPONENT(ShowHideUIElementByRestrictions);

void ShowHideUIElementByRestrictions::Validate(const IGame& game) {
  const Dicts dicts = game.Get<IDictProvider>()->D();
  const auto& rows = dicts->ui_elements();
  // The key is a field of the row and not its position, hence the search.
  const auto row = std::ranges::find(rows, *_uiElementId, [](const auto& each) { return each.element_id(); });
  if (row != rows.end()) {
    GetObject().SetActive(
        RequirementsManager::CheckRestrictions(row->restrictions(), game.Get<UserManager>()->User()));
  }
}
