#include "engine/scene/ComponentClass.h"

#include <map>

namespace {

std::map<std::string_view, const ComponentClass*>& Classes() {
  static std::map<std::string_view, const ComponentClass*> classes;
  return classes;
}

}  // namespace

const ComponentClass* ComponentClass::Find(std::string_view name) {
  auto found = Classes().find(name);
  return found == Classes().end() ? nullptr : found->second;
}

detail::ComponentRegistration::ComponentRegistration(const ComponentClass& componentClass) {
  std::string_view name = componentClass.name;
  if (const size_t colon = name.rfind(':'); colon != name.npos) {
    name.remove_prefix(colon + 1);
  }
  Classes()[name] = &componentClass;
}
