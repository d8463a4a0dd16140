#include "player/menu/MenuSections.h"

#include <map>

namespace {

std::map<SelectedTab, MenuSections::Section>& Sections() {
  static std::map<SelectedTab, MenuSections::Section> sections;
  return sections;
}

}  // namespace

bool MenuSections::Add(SelectedTab tab, std::string prefab, Factory factory) {
  return Sections().emplace(tab, Section{std::move(prefab), std::move(factory)}).second;
}

const MenuSections::Section* MenuSections::Find(SelectedTab tab) {
  const auto found = Sections().find(tab);
  return found == Sections().end() ? nullptr : &found->second;
}

std::vector<std::string> MenuSections::Prefabs() {
  std::vector<std::string> prefabs;
  for (const auto& [tab, section] : Sections()) {
    prefabs.push_back(section.prefab);
  }
  return prefabs;
}
