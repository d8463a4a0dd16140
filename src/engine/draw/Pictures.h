#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/draw/Sprite.h"
#include "engine/Service.h"

/// The pictures that the client ships with, by name: "sky/tree-bloom" is an SVG or PNG file under
/// assets/pictures, "🐉" is drawn from the colour emoji font.
class Pictures final : public Service<Pictures> {
 public:
  /// The whole picture as a sprite, the same one each time. Empty if there is none; the log tells it once.
  Ref<Sprite> Find(std::string_view name);
  /// Adds one that was made or downloaded, or replaces it.
  void Add(std::string_view name, Ref<Sprite> picture);

 private:
  Ref<Sprite> Load(const std::string& name);

  std::map<std::string, Ref<Sprite>, std::less<>> _pictures;
};
