#pragma once

#include <string>
#include <utility>
#include <vector>

#include "data/tables/Row.h"
#include "player/menu/MenuSections.h"

namespace protocol::dic {
class OptionsMenuButton;
}

/// The menu's entries in the static data: links to its own tabs, and all others.
namespace OptionsMenuLinks {

/// Names and values that links get to what they are asked for.
using Payload = std::vector<std::pair<std::string, std::string>>;

/// By its name in a link; `undefined` if it leads to none.
SelectedTab TabOf(const protocol::dic::OptionsMenuButton& button);
std::string_view NameOf(SelectedTab tab);
std::vector<Row<protocol::dic::OptionsMenuButton>> WithoutTab(const Dicts& dicts);
/// Brings the player there, which may close the menu.
void Follow(const protocol::dic::OptionsMenuButton& button, const Payload& payload);

}  // namespace OptionsMenuLinks
