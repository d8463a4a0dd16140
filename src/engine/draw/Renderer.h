#pragma once

#include <string_view>

#include "engine/draw/Material.h"
#include "engine/draw/WorldGraphic.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

/// A component that is seen in the world, at the place of its object.
class Renderer : public Component, public WorldGraphic {
 public:
  /// The layers stand in the style file, those behind the default one have negative ids.
  int SortingLayerId() const override { return _sortingLayer; }
  void SetSortingLayerId(int id) { _sortingLayer = id; }
  std::string_view SortingLayerName() const;
  void SetSortingLayerName(std::string_view name);
  int SortingOrder() const override { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }

  /// The shared one; what concerns this renderer alone belongs into its properties.
  const Ref<Material>& GetMaterial() const { return _material.Get(); }
  MaterialProperties& Properties() { return _properties; }
  const MaterialProperties& Properties() const { return _properties; }

  /// What it covers, in the object's own units.
  virtual Rect LocalBounds() const = 0;
  Rect WorldBounds() const;
  /// In the object's own units; material and properties hold already.
  virtual void Paint(Painter& painter) const = 0;

  float DistanceFrom(const Camera& camera) const override;
  void PaintFor(const Camera& camera, Painter& painter) override;

 private:
  Authored<int> _sortingLayer{"_sortingLayerId", 0};
  Authored<int> _sortingOrder{"_sortingOrder", 0};
  Authored<Ref<Material>> _material{"_material"};
  MaterialProperties _properties;
};
