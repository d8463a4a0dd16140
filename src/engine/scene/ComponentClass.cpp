/*
 * Maps names to component classes, by full name and by the last part alone. Static registrations
 * fill both maps, and Find tries the full names first.
 */
#include "engine/scene/ComponentClass.h"

#include <map>
#include <string>

namespace {

using Names = std::map<std::string, const ComponentClass*, std::less<>>;

/// "chat.ChatWindow"
Names& FullNames() {
  // Created on the first call, as registrations in other source files may run before this file's
  // own statics.
  static Names names;
  return names;
}

/// "ChatWindow"; none where that stands for several.
Names& ShortNames() {
  static Names names;
  return names;
}

}  // namespace

const ComponentClass* ComponentClass::Find(std::string_view name) {
  for (const Names* names : {&FullNames(), &ShortNames()}) {
    if (const auto found = names->find(name); found != names->end()) {
      return found->second;
    }
  }
  return nullptr;
}

detail::ComponentRegistration::ComponentRegistration(const ComponentClass& componentClass) {
  std::string name;
  for (const char letter : componentClass.name) {
    if (letter != ':') {
      name += letter;
    } else if (!name.ends_with('.')) {
      // "chat::ChatWindow" becomes "chat.ChatWindow", as the second colon adds nothing.
      name += '.';
    }
  }
  FullNames()[name] = &componentClass;
  if (const size_t point = name.rfind('.'); point != name.npos) {
    const auto [place, isNew] = ShortNames().emplace(name.substr(point + 1), &componentClass);
    if (!isNew) {
      // The null stays in the map, so a third class of this short name finds it taken too.
      place->second = nullptr;
    }
  }
}
