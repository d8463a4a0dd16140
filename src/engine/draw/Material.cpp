/*
 * Looks up and stores material properties in a list that is searched from the front. Set replaces
 * the value of a name that is there already, whatever kind it was, so each name appears once.
 */
#include "engine/draw/Material.h"

const MaterialProperties::Value* MaterialProperties::Find(std::string_view name) const {
  for (const auto& [key, value] : _values) {
    if (key == name) {
      return &value;
    }
  }
  return nullptr;
}

float MaterialProperties::Float(std::string_view name, float missing) const {
  const Value* value = Find(name);
  const auto* number = value ? std::get_if<float>(value) : nullptr;
  return number ? *number : missing;
}

Color MaterialProperties::GetColor(std::string_view name, Color missing) const {
  const Value* value = Find(name);
  const auto* color = value ? std::get_if<Color>(value) : nullptr;
  return color ? *color : missing;
}

Ref<Texture> MaterialProperties::GetTexture(std::string_view name) const {
  const Value* value = Find(name);
  const auto* texture = value ? std::get_if<Ref<Texture>>(value) : nullptr;
  return texture ? *texture : Ref<Texture>();
}

void MaterialProperties::Set(std::string_view name, Value value) {
  if (const Value* old = Find(name)) {
    *const_cast<Value*>(old) = std::move(value);
  } else {
    _values.emplace_back(name, std::move(value));
  }
}

Ref<Material> Material::Copy() const {
  // The copy gets its own list of properties, so setting one in it leaves this material as it is.
  auto copy = Make<Material>(_name);
  copy->_shader = _shader;
  copy->properties = properties;
  return copy;
}
