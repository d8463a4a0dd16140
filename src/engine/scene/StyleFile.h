#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Service.h"

/// What assets/style.xml says about colours and about the attributes that a style stands for. Its looks and
/// fonts are read by those who draw.
class StyleFile final : public Service<StyleFile> {
 public:
  using Attributes = std::vector<std::pair<std::string, std::string>>;

  /// Without a readable file there are no styles; `Fault()` tells what is wrong with one that is there.
  explicit StyleFile(const std::filesystem::path& file);

  /// None if there is no style of this name.
  const Attributes* Find(std::string_view style) const;
  /// "#fc0" and the like, a name of the file, or one of the common colours.
  std::optional<Color> FindColor(std::string_view text) const;

  const std::string& Fault() const { return _fault; }

 private:
  std::map<std::string, Attributes, std::less<>> _styles;
  std::map<std::string, Color, std::less<>> _colors;
  std::string _fault;
};
