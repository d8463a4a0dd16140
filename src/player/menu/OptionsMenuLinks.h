#pragma once

#include <vector>

#include "data/tables/Row.h"
#include "player/menu/MenuSections.h"

namespace protocol::dic {
class OptionsMenuButton;
}

/// The menu's entries in the static data: links to its own tabs, and links out of the game.
namespace OptionsMenuLinks {

/// `undefined` if it leads to none.
SelectedTab TabOf(const protocol::dic::OptionsMenuButton& button);
std::vector<Row<protocol::dic::OptionsMenuButton>> OutOfTheGame(const Dicts& dicts);

}  // namespace OptionsMenuLinks
