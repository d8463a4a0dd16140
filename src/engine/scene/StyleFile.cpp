/*
 * Reads the style file once into two maps, one for colours and one for styles, and answers lookups
 * from them.
 */
#include "engine/scene/StyleFile.h"

#include <pugixml.hpp>

StyleFile::StyleFile(const std::filesystem::path& file) {
  pugi::xml_document document;
  if (auto result = document.load_file(file.c_str()); !result) {
    // A missing file is no fault, only an empty set of styles.
    _fault = result.status == pugi::status_file_not_found ? "" : result.description();
    return;
  }
  for (pugi::xml_node entry : document.first_child().children()) {
    const std::string name = entry.attribute("name").value();
    if (std::string_view(entry.name()) == "color") {
      if (auto color = Color::Parse(entry.attribute("value").value())) {
        _colors[name] = *color;
      } else {
        // Reading goes on after a bad colour, so the last one is what `Fault()` tells.
        _fault = "the colour \"" + name + "\" can't be read";
      }
    } else if (std::string_view(entry.name()) == "style") {
      // A second entry of the same name adds its attributes to the first.
      Attributes& attributes = _styles[name];
      for (pugi::xml_attribute attribute : entry.attributes()) {
        if (std::string_view(attribute.name()) != "name") {
          attributes.emplace_back(attribute.name(), attribute.value());
        }
      }
    }
  }
}

const StyleFile::Attributes* StyleFile::Find(std::string_view style) const {
  auto found = _styles.find(style);
  return found == _styles.end() ? nullptr : &found->second;
}

std::optional<Color> StyleFile::FindColor(std::string_view text) const {
  auto found = _colors.find(text);
  // The file's names come first and can replace a common colour.
  return found == _colors.end() ? Color::Parse(text) : found->second;
}
