#pragma once

#include <memory>

#include "engine/draw/Material.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Painter;

/// Something that is seen in the world. What is drawn first stands behind: by sorting layer, then by order,
/// then the farther first.
class Renderer : public Component {
 public:
  /// The layers stand in the style file, those behind the default one have negative ids.
  int SortingLayerId() const { return _sortingLayer; }
  void SetSortingLayerId(int id) { _sortingLayer = id; }
  std::string_view SortingLayerName() const;
  void SetSortingLayerName(std::string_view name);
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }

  /// The shared one; what concerns this renderer alone belongs into its properties.
  const Ref<Material>& GetMaterial() const { return _material; }
  void SetMaterial(Ref<Material> material) { _material = std::move(material); }
  MaterialProperties& Properties() { return _properties; }
  const MaterialProperties& Properties() const { return _properties; }

  /// What it covers, in the object's own units.
  virtual Rect LocalBounds() const = 0;
  Rect WorldBounds() const;
  /// In the object's own units; material and properties hold already.
  virtual void Paint(Painter& painter) const = 0;

 private:
  Authored<int> _sortingLayer{"_sortingLayerId", 0};
  Authored<int> _sortingOrder{"_sortingOrder", 0};
  Ref<Material> _material;
  MaterialProperties _properties;
};

/// Paints all that is live in the world, as each live camera sees it; cameras with a higher depth come later.
void PaintWorld(Painter& painter);
