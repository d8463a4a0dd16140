#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/Object.h"

class SceneObject;

/// What the menu has tabs for. The numbers are those of the static data's links.
enum class SelectedTab : int32_t {
  /// The links out of the game.
  undefined = 0,
  save_progress = 1,
  menu_settings = 2,
  notifications = 3,
  feedback = 4
};

/// What stands behind the menu's tabs. A feature adds its own from one of its sources; a tab without a
/// section isn't shown:
///
///     const bool IS_ADDED = MenuSections::Add(SelectedTab::feedback, "Prefabs/UI/Menu/Feedback",
///                                             [](SceneObject& section) { return Make<Feedback>(section); });
namespace MenuSections {

/// Gets the section's object once it stands in the menu, and returns what is disposed when another tab opens
/// or the menu closes. None if the template does all by itself.
using Factory = std::function<Ref<Object>(SceneObject& section)>;

struct Section {
  std::string prefab;
  Factory factory;
};

bool Add(SelectedTab tab, std::string prefab, Factory factory = {});
/// None if nobody has added one.
const Section* Find(SelectedTab tab);
/// Of all sections.
std::vector<std::string> Prefabs();

}  // namespace MenuSections
