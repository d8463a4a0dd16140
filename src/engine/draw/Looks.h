#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Material.h"
#include "engine/Geometry.h"
#include "engine/Service.h"

namespace pugi {
class xml_node;
}

/// One layer of a look. Sizes are in units; colours go from the first corner or edge to the second.
struct LookLayer {
  enum class Kind : uint8_t {
    FILL,
    /// An outline that lies inside the edge.
    RING,
    /// A shadow that falls inwards from the edge.
    INNER,
  };
  Kind kind = Kind::FILL;
  Color top, bottom;
  /// Runs from left to right instead.
  bool isSideways = false;
  /// Cut off where the look ends.
  bool isInside = false;
  /// Stands at the foot of the look, not at its head, if it has a height of its own.
  bool isAtFoot = false;
  float inset = 0;
  float soft = 0;
  float width = 1;   // of a ring
  float down = 0;    // offset
  float height = 0;  // 0 = the whole; up to 1 a share of it; else units
};

/// How a box is painted: layers with round corners, bottom first.
struct Look {
  std::string name;
  float radius = 0;
  std::vector<LookLayer> layers;
  /// How far shadows and glows reach over the box.
  float reach = 0;
};

/// The looks, fonts, materials and sorting layers that the style file names. It is read when the first of
/// them is wanted.
///
///     <font name="body" value="Manrope SemiBold"/>
///     <look name="button" radius="13"><fill top="{top}" bottom="{bottom}"/><ring top="#fff9"
///     bottom="#fff1"/></look> <look name="green" like="button" top="#7df0a4" bottom="#25b46a"/>
class Looks final : public Service<Looks> {
 public:
  /// Takes over the looks, fonts and layers below `styles`; each mistake is logged with `file`.
  void Read(const pugi::xml_node& styles, std::string_view file);

  /// None for "none" and for an unknown name, which is logged once. Lasts as long as this object.
  const Look* Find(std::string_view name);
  /// "Manrope SemiBold" for "body"; an unknown name is returned as it is.
  std::string_view Font(std::string_view name);

  /// The shared one of this name; empty if there is none.
  Ref<Material> FindMaterial(std::string_view name);

  /// The layers of the world, back to front; "Default" has the id 0. An unknown name counts as that.
  int SortingLayer(std::string_view name);
  std::string_view SortingLayerName(int id);

 private:
  /// A look as it is written: others may fill in its names.
  struct Written {
    std::map<std::string, std::string, std::less<>> values;
    std::vector<std::pair<std::string, std::map<std::string, std::string>>> layers;
  };
  void ReadFile();
  void ReadLook(const pugi::xml_node& node, std::string_view file);
  std::optional<LookLayer> ReadLayer(const Written& look, size_t index, std::string& fault) const;

  std::map<std::string, Written, std::less<>> _written;
  std::map<std::string, Look, std::less<>> _looks;
  std::map<std::string, std::string, std::less<>> _fonts;
  std::map<std::string, Ref<Material>, std::less<>> _materials;
  std::vector<std::string> _sortingLayers;
  bool _isRead = false;
};
