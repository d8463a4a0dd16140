#include "engine/scene/ComponentClass.h"

#include <map>
#include <string>

namespace {

/// By full name, "chat.ChatWindow", and by the last part of it; none where that stands for several.
std::map<std::string, const ComponentClass*, std::less<>>& Classes() {
  static std::map<std::string, const ComponentClass*, std::less<>> classes;
  return classes;
}

}  // namespace

const ComponentClass* ComponentClass::Find(std::string_view name) {
  auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : found->second;
}

detail::ComponentRegistration::ComponentRegistration(const ComponentClass& componentClass) {
  std::string name;
  for (const char letter : componentClass.name) {
    if (letter != ':') {
      name += letter;
    } else if (!name.ends_with('.')) {
      name += '.';
    }
  }
  Classes()[name] = &componentClass;
  if (const size_t point = name.rfind('.'); point != name.npos) {
    const auto [place, isNew] = Classes().emplace(name.substr(point + 1), &componentClass);
    if (!isNew) {
      place->second = nullptr;
    }
  }
}
