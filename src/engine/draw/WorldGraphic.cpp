#include "engine/draw/WorldGraphic.h"

#include <algorithm>
#include <tuple>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/WorldTint.h"
#include "engine/scene/GuardedOnce.h"
#include "engine/scene/World.h"

COMPONENT_INTERFACE(WorldGraphic);
COMPONENT(WorldTint);

namespace {

struct Entry {
  WorldGraphic* graphic;
  Component* component;
  int layer;
  int order;
  float distance;
  /// In the tree, which decides between equals.
  size_t place;
  Color tint;
};

void Collect(const SceneObject& object, Color tint, std::vector<Entry>& entries) {
  for (Component* component : object.Components()) {
    if (!component->IsLive()) {
      continue;
    }
    if (auto* graphic = dynamic_cast<WorldGraphic*>(component)) {
      entries.push_back(
          {graphic, component, graphic->SortingLayerId(), graphic->SortingOrder(), 0, entries.size(), tint});
    } else if (const auto* own = dynamic_cast<const WorldTint*>(component)) {
      const Color color = own->GetColor();
      tint = {tint.r * color.r, tint.g * color.g, tint.b * color.b, tint.a * color.a};
    }
  }
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    if (object.Child(i).IsActive()) {
      Collect(object.Child(i), tint, entries);
    }
  }
}

}  // namespace

void PaintWorld(Painter& painter) {
  if (Camera::All().empty()) {
    return;
  }
  // Kept for its memory.
  static std::vector<Entry> entries;
  entries.clear();
  Collect(World::Get().Root(), WHITE, entries);
  for (const Camera* camera : Camera::All()) {
    if (!camera->IsAlive()) {
      continue;
    }
    for (Entry& entry : entries) {
      entry.distance = entry.graphic->DistanceFrom(*camera);
    }
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
      return std::tie(a.layer, a.order, b.distance, a.place) <
             std::tie(b.layer, b.order, a.distance, b.place);
    });
    for (const Entry& entry : entries) {
      const Painter::Saved saved(painter);
      painter.Tint(entry.tint);
      GuardedOnce(*entry.component, [&] { entry.graphic->PaintFor(*camera, painter); });
    }
  }
}
