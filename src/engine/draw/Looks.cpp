/*
 * Turns the style file into looks, fonts, materials and sorting layers that can be asked for by
 * name. Every lookup first calls ReadFile, which loads the file once and hands its root to Read;
 * Read also takes further styles from outside, whose fonts and materials replace those of the same
 * name. A look has two forms: ReadLook keeps it as written in _written, so that later looks can
 * build on it, and ReadLayer turns each written layer into a finished one for _looks.
 */
#include "engine/draw/Looks.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <pugixml.hpp>
#include <utility>

#include "engine/io/Assets.h"
#include "engine/Log.h"
#include "engine/scene/StyleFile.h"

namespace {

constexpr std::string_view STYLE_FILE = "style.xml";

// The whole text must be a number: "13" is read, "13px" is not. from_chars also takes "inf" and
// "nan", hence the test for a finite one. `number` may be changed even when the answer is false.
bool ReadNumber(std::string_view text, float& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size() && std::isfinite(number);
}

std::optional<LookLayer::Kind> KindOf(std::string_view element) {
  if (element == "fill") {
    return LookLayer::Kind::FILL;
  }
  if (element == "ring") {
    return LookLayer::Kind::RING;
  }
  if (element == "inner") {
    return LookLayer::Kind::INNER;
  }
  return std::nullopt;
}

Ref<Material> ReadMaterial(const pugi::xml_node& node) {
  auto material = Make<Material>(node.attribute("name").value());
  material->SetShader(node.attribute("shader").value());
  for (const auto& attribute : node.attributes()) {
    const std::string_view text = attribute.value();
    // Names that begin with an underscore are properties; the others are passed over. A value that
    // is neither a number nor a known colour is skipped without a message.
    if (float number = 0; attribute.name()[0] != '_') {
      continue;
    } else if (ReadNumber(text, number)) {
      material->properties.Set(attribute.name(), number);
    } else if (const auto color = StyleFile::Get().FindColor(text)) {
      material->properties.Set(attribute.name(), *color);
    }
  }
  return material;
}

float Reach(const LookLayer& layer) {
  // A glow of 8 moved by -3 and inset by 2 reaches 8 + 3 - 2 = 9 units over the box. A layer that
  // is cut off at the edge reaches nowhere.
  return layer.isInside ? 0 : std::max(0.0f, layer.soft + std::abs(layer.down) - layer.inset);
}

}  // namespace

void Looks::ReadFile() {
  // Set before the file is read, since Read calls this method again and would otherwise never come
  // back. A file that can't be loaded is therefore logged once and not tried again.
  if (std::exchange(_isRead, true)) {
    return;
  }
  const std::filesystem::path path = Assets::Get().PathOf(STYLE_FILE);
  pugi::xml_document document;
  if (const auto result = document.load_file(path.c_str())) {
    Read(document.document_element(), STYLE_FILE);
  } else {
    Log::Error(path.string() + ": " + result.description());
  }
}

void Looks::Read(const pugi::xml_node& styles, std::string_view file) {
  ReadFile();
  for (const pugi::xml_node& node : styles) {
    const std::string_view kind = node.name();
    const std::string name = node.attribute("name").value();
    if (kind == "font") {
      _fonts[name] = node.attribute("value").value();
    } else if (kind == "material") {
      _materials[name] = ReadMaterial(node);
    } else if (kind == "look") {
      ReadLook(node, file);
    } else if (kind == "sortingLayers") {
      std::string_view names = node.attribute("names").value();
      // Splits at each bar: "A|B" gives A, then B. min turns npos into the length before 1 is
      // added, so the last name ends the loop. Names are appended to those of an earlier Read.
      while (!names.empty()) {
        const size_t end = std::min(names.find('|'), names.size());
        _sortingLayers.emplace_back(names.substr(0, end));
        names.remove_prefix(std::min(end + 1, names.size()));
      }
    }
  }
}

void Looks::ReadLook(const pugi::xml_node& node, std::string_view file) {
  const std::string name = node.attribute("name").value();
  const auto tell = [&](const std::string& fault) {
    Log::Error(std::string(file) + ": the look " + name + ": " + fault);
  };
  Written written;
  if (const auto like = node.attribute("like")) {
    const auto base = _written.find(like.value());
    if (base == _written.end()) {
      tell(std::string("there is no look ") + like.value() + " before it");
      return;
    }
    // A copy of the base with its unfilled names: the attributes below overwrite its values, and
    // the layers below are added on top of its own.
    written = base->second;
  }
  for (const auto& attribute : node.attributes()) {
    written.values[attribute.name()] = attribute.value();
  }
  for (const pugi::xml_node& layer : node.children()) {
    if (layer.type() == pugi::node_element) {
      auto& [kind, values] = written.layers.emplace_back();
      kind = layer.name();
      for (const auto& attribute : layer.attributes()) {
        values[attribute.name()] = attribute.value();
      }
    }
  }

  Look look;
  look.name = name;
  if (const auto radius = written.values.find("radius");
      radius != written.values.end() && !ReadNumber(radius->second, look.radius)) {
    tell("the radius " + radius->second + " is no number");
  }
  // Layers are read anew for each look, so those taken from a base see this look's values. A
  // faulty one is logged and left out; the rest stay.
  for (size_t i = 0; i < written.layers.size(); ++i) {
    std::string fault;
    if (const auto layer = ReadLayer(written, i, fault)) {
      look.layers.push_back(*layer);
      look.reach = std::max(look.reach, Reach(*layer));
    } else if (fault.empty()) {
      // It has names to be filled in, so it only serves others.
      look.layers.clear();
      break;
    } else {
      tell(fault);
    }
  }
  if (!look.layers.empty()) {
    // Assigning keeps the address within the map, so a pointer that Find gave out earlier now
    // shows the new look.
    _looks[name] = std::move(look);
  }
  _written[name] = std::move(written);
}

std::optional<LookLayer> Looks::ReadLayer(const Written& look, size_t index, std::string& fault) const {
  const auto& [element, values] = look.layers[index];
  const auto kind = KindOf(element);
  if (!kind) {
    fault = "there is no layer <" + element + ">";
    return std::nullopt;
  }
  LookLayer layer;
  layer.kind = *kind;
  const std::pair<std::string_view, float LookLayer::*> numbers[] = {
      {"inset", &LookLayer::inset}, {"soft", &LookLayer::soft},     {"width", &LookLayer::width},
      {"y", &LookLayer::down},      {"height", &LookLayer::height},
  };
  const std::pair<std::string_view, bool LookLayer::*> flags[] = {{"inside", &LookLayer::isInside},
                                                                  {"foot", &LookLayer::isAtFoot}};
  // The map yields names in alphabetical order, so "color" overwrites a "bottom" before it and is
  // itself overwritten by "left", "right" or "top" after it.
  for (const auto& [name, written] : values) {
    std::string_view text = written;
    // Filled in only if the whole text is a name in braces, and just once: a value that is itself
    // in braces isn't looked up again. Returning with an empty fault tells ReadLook that this look
    // is a pattern for others.
    if (text.starts_with('{') && text.ends_with('}')) {
      const auto filled = look.values.find(text.substr(1, text.size() - 2));
      if (filled == look.values.end()) {
        return std::nullopt;
      }
      text = filled->second;
    }
    const auto number = std::find_if(std::begin(numbers), std::end(numbers),
                                     [&name = name](const auto& entry) { return entry.first == name; });
    const auto flag = std::find_if(std::begin(flags), std::end(flags),
                                   [&name = name](const auto& entry) { return entry.first == name; });
    bool isRead = true;
    if (number != std::end(numbers)) {
      isRead = ReadNumber(text, layer.*number->second);
    } else if (flag != std::end(flags)) {
      layer.*flag->second = text == "true";
    } else if (name == "color" || name == "top" || name == "bottom" || name == "left" || name == "right") {
      const auto color = StyleFile::Get().FindColor(text);
      isRead = color.has_value();
      layer.isSideways = layer.isSideways || name == "left" || name == "right";
      if (isRead && name != "bottom" && name != "right") {
        layer.top = *color;
      }
      if (isRead && name != "top" && name != "left") {
        layer.bottom = *color;
      }
    } else {
      fault = "<" + element + "> has no \"" + name + "\"";
      return std::nullopt;
    }
    if (!isRead) {
      fault = "\"" + std::string(text) + "\" doesn't fit " + name;
      return std::nullopt;
    }
  }
  return layer;
}

const Look* Looks::Find(std::string_view name) {
  ReadFile();
  auto found = _looks.find(name);
  if (found == _looks.end()) {
    if (name.empty() || name == "none") {
      return nullptr;
    }
    Log::Warning("There is no look " + std::string(name));
    // An empty one, so that it is told only once.
    found = _looks.emplace(name, Look{}).first;
  }
  return found->second.layers.empty() ? nullptr : &found->second;
}

std::string_view Looks::Font(std::string_view name) {
  ReadFile();
  const auto found = _fonts.find(name);
  // An unknown name comes back as the caller's own view, so its text must outlive the result.
  return found == _fonts.end() ? name : found->second;
}

Ref<Material> Looks::FindMaterial(std::string_view name) {
  ReadFile();
  const auto found = _materials.find(name);
  return found == _materials.end() ? Ref<Material>() : found->second;
}

int Looks::SortingLayer(std::string_view name) {
  ReadFile();
  const auto place = [this](std::string_view layer) {
    return std::find(_sortingLayers.begin(), _sortingLayers.end(), layer) - _sortingLayers.begin();
  };
  const auto found = place(name);
  // Counted from "Default": with "Back|Default|Front" the ids are -1, 0 and 1.
  return found == static_cast<ptrdiff_t>(_sortingLayers.size()) ? 0
                                                                : static_cast<int>(found - place("Default"));
}

std::string_view Looks::SortingLayerName(int id) {
  ReadFile();
  const auto first =
      std::find(_sortingLayers.begin(), _sortingLayers.end(), "Default") - _sortingLayers.begin();
  // An id too far below becomes a huge index here and so ends at "Default", like one too far
  // above.
  const auto index = static_cast<size_t>(first + id);
  return index < _sortingLayers.size() ? std::string_view(_sortingLayers[index]) : "Default";
}

std::optional<Ref<Material>> detail::FromText<Ref<Material>>::Read(std::string_view text) {
  Ref<Material> material = Looks::Get().FindMaterial(text);
  // Empty text is a valid way to ask for no material; an unknown name is a failure.
  return material || text.empty() ? std::optional(material) : std::nullopt;
}
