#pragma once

#include <optional>
#include <string>
#include <string_view>

class SceneObject;

/// The attributes that every element has, whatever stands on it: `width`, `padding`, `at` and so on for an
/// object of a canvas, `x`, `y`, `z`, `rotation` and `scale` for one in the world.
namespace PlaceAttributes {

/// None if it is done. If there is no such attribute, an empty text; else what would have been a value.
std::optional<std::string> Set(SceneObject& object, std::string_view name, std::string_view value,
                               bool isOnCanvas);

}  // namespace PlaceAttributes
