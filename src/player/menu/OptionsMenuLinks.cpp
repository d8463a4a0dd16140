/*
 * Sorts the static data's menu buttons into links to the menu's own tabs and all the rest, and
 * follows a link with the payload added. `TabOf` makes that choice for both the tab bar and
 * `WithoutTab`, so a button never counts as both.
 */
#include "player/menu/OptionsMenuLinks.h"

#include <algorithm>

#include "framework/app/Game.h"
#include "protocol/Dic.pb.h"
#include "session/links/IRouter.h"

namespace {

constexpr std::pair<SelectedTab, std::string_view> NAMES[] = {
    {SelectedTab::save_progress, "save_progress"},
    {SelectedTab::menu_settings, "menu_settings"},
    {SelectedTab::notifications, "notifications"},
    {SelectedTab::feedback, "feedback"},
};

bool IsInTheGame(const protocol::dic::OptionsMenuButton& button) {
  return button.uri().starts_with("zenthrania:");
}

}  // namespace

SelectedTab OptionsMenuLinks::TabOf(const protocol::dic::OptionsMenuButton& button) {
  for (const auto& [tab, name] : NAMES) {
    // The name may stand anywhere in the link, and the first match in the order of `NAMES` wins: a
    // link holding both "feedback" and "menu_settings" gives `menu_settings`. Links with another
    // scheme never lead to a tab.
    if (IsInTheGame(button) && button.uri().find(name) != std::string::npos) {
      return tab;
    }
  }
  return SelectedTab::undefined;
}

std::string_view OptionsMenuLinks::NameOf(SelectedTab tab) {
  const auto found = std::ranges::find(NAMES, tab, [](const auto& entry) { return entry.first; });
  // Covers `undefined` as well as a tab that is not in the table.
  return found == std::end(NAMES) ? "undefined" : found->second;
}

std::vector<Row<protocol::dic::OptionsMenuButton>> OptionsMenuLinks::WithoutTab(const Dicts& dicts) {
  std::vector<Row<protocol::dic::OptionsMenuButton>> links;
  for (const auto& button : dicts->options_menu_buttons()) {
    if (TabOf(button) == SelectedTab::undefined) {
      links.push_back(PartOf(dicts, button));
    }
  }
  return links;
}

void OptionsMenuLinks::Follow(const protocol::dic::OptionsMenuButton& button, const Payload& payload) {
  std::string address = button.uri();
  for (const auto& [name, value] : payload) {
    // Looked up anew for each pair, so only the first one can bring the question mark: "a" with
    // x=1 and y=2 becomes "a?x=1&y=2".
    address += (address.find('?') == std::string::npos ? "?" : "&") + name + "=" + value;
  }
  Game::Find<IRouter>()->FollowButton(address);
}
