#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/Geometry.h"
#include "engine/scene/FromText.h"

/// What changes the look of a picture, by name: "_GrayscaleAmount" (also "_GrayPhase"), 0 to 1; "_Color",
/// which multiplies; "_MainTex", shown instead of the picture's own; "_ShineLocation", where from 0 to 1 a
/// streak of light stands. Others are kept and do nothing.
class MaterialProperties {
 public:
  using Value = std::variant<float, Color, Ref<Texture>>;

  bool Has(std::string_view name) const { return Find(name); }
  /// The given value if there is none, or one of another kind.
  float Float(std::string_view name, float missing = 0) const;
  Color GetColor(std::string_view name, Color missing = WHITE) const;
  Ref<Texture> GetTexture(std::string_view name) const;
  void Set(std::string_view name, Value value);
  void Clear() { _values.clear(); }

 private:
  const Value* Find(std::string_view name) const;
  std::vector<std::pair<std::string, Value>> _values;
};

/// Properties that several graphics share. What concerns only one of them belongs into its own properties,
/// which count before those of the material.
class Material final : public Object {
 public:
  explicit Material(std::string_view name = {}) : _name(name) {}

  const std::string& Name() const { return _name; }
  /// Which way of drawing it asks for; "additive" ones add light.
  const std::string& Shader() const { return _shader; }
  void SetShader(std::string_view shader) { _shader = shader; }
  Ref<Texture> MainTexture() const { return properties.GetTexture("_MainTex"); }
  /// For one graphic to change on its own.
  Ref<Material> Copy() const;

  MaterialProperties properties;

 private:
  std::string _name;
  std::string _shader;
};

namespace detail {

/// By its name in the style file.
template <>
struct FromText<Ref<Material>> {
  static constexpr std::string_view WANTED = "a material that the style file names";
  static std::optional<Ref<Material>> Read(std::string_view text);
};

}  // namespace detail
