#include "player/menu/OptionsMenuLinks.h"

#include "protocol/Dic.pb.h"

namespace {

bool IsInTheGame(const protocol::dic::OptionsMenuButton& button) {
  return button.uri().starts_with("zenthrania:");
}

}  // namespace

SelectedTab OptionsMenuLinks::TabOf(const protocol::dic::OptionsMenuButton& button) {
  if (!IsInTheGame(button)) {
    return SelectedTab::undefined;
  }
  // Their numbers aren't those of the tabs.
  switch (button.button_id()) {
    case 1:
      return SelectedTab::menu_settings;
    case 2:
      return SelectedTab::notifications;
    case 3:
      return SelectedTab::save_progress;
    case 5:
      return SelectedTab::feedback;
    default:
      return SelectedTab::undefined;
  }
}

std::vector<Row<protocol::dic::OptionsMenuButton>> OptionsMenuLinks::OutOfTheGame(const Dicts& dicts) {
  std::vector<Row<protocol::dic::OptionsMenuButton>> links;
  for (const auto& button : dicts->options_menu_buttons()) {
    if (!IsInTheGame(button)) {
      links.push_back(PartOf(dicts, button));
    }
  }
  return links;
}
