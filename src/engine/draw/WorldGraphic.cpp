/*
 * Gathers all live graphics of the object tree into one flat list, each with the tint and clip it
 * has inherited, then sorts and paints that list for one camera after another. The tree is walked
 * once per call, so between cameras only the distances and the resulting order change. Tint and
 * clip are set for each entry inside a saved painter state, because neighbours in the sorted list
 * may come from quite different branches.
 */
#include "engine/draw/WorldGraphic.h"

#include <algorithm>
#include <tuple>
#include <vector>

#include "engine/draw/Camera.h"
#include "engine/draw/Painter.h"
#include "engine/draw/WorldClip.h"
#include "engine/draw/WorldTint.h"
#include "engine/scene/GuardedOnce.h"
#include "engine/scene/World.h"

COMPONENT_INTERFACE(WorldGraphic);
COMPONENT(WorldClip);
COMPONENT(WorldTint);

namespace {

/// What holds for everything below an object.
struct Surroundings {
  Color tint = WHITE;
  /// The nearest one.
  const WorldClip* clip = nullptr;
};

struct Entry {
  WorldGraphic* graphic;
  Component* component;
  int layer;
  int order;
  float distance;
  /// In the tree, which decides between equals.
  size_t place;
  Surroundings around;
};

// `around` is a copy: what an object adds reaches its later components and its children, but not
// its siblings. A tint or clip that is listed after a graphic on the same object leaves that
// graphic as it is.
void Collect(const SceneObject& object, Surroundings around, std::vector<Entry>& entries) {
  for (Component* component : object.Components()) {
    if (!component->IsLive()) {
      continue;
    }
    if (auto* graphic = dynamic_cast<WorldGraphic*>(component)) {
      entries.push_back({graphic, component, graphic->SortingLayerId(), graphic->SortingOrder(), 0,
                         entries.size(), around});
    } else if (const auto* own = dynamic_cast<const WorldTint*>(component)) {
      const Color color = own->GetColor();
      Color& tint = around.tint;
      // Nested tints multiply: 0.5 below 0.5 gives 0.25.
      tint = {tint.r * color.r, tint.g * color.g, tint.b * color.b, tint.a * color.a};
    } else if (const auto* clip = dynamic_cast<const WorldClip*>(component)) {
      around.clip = clip;
    }
  }
  if (object.HasRect()) {
    // What stands on a canvas is painted by that.
    return;
  }
  for (size_t i = 0; i < object.ChildCount(); ++i) {
    if (object.Child(i).IsActive()) {
      Collect(object.Child(i), around, entries);
    }
  }
}

void Apply(const WorldClip& clip, const Camera& camera, Painter& painter) {
  const SceneObject& object = clip.GetObject();
  if (const auto view = camera.ViewOf(object.Position().z)) {
    const Affine toScreen = *view * object.ToWorld();
    // Two opposite corners describe the whole area only as long as nothing turns it.
    painter.Clip(Rect::Between(toScreen(clip.Area().Min()), toScreen(clip.Area().Max())));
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
  Collect(World::Get().Root(), {}, entries);
  for (const Camera* camera : Camera::All()) {
    if (!camera->IsAlive()) {
      continue;
    }
    for (Entry& entry : entries) {
      entry.distance = entry.graphic->DistanceFrom(*camera);
    }
    // The distances are swapped between the sides so that the farther comes first: with 10 and 4
    // in the same layer and order, 10 is painted before 4. `place` settles ties, since std::sort
    // doesn't keep equals in their order.
    std::sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
      return std::tie(a.layer, a.order, b.distance, a.place) <
             std::tie(b.layer, b.order, a.distance, b.place);
    });
    for (const Entry& entry : entries) {
      const Painter::Saved saved(painter);
      painter.Tint(entry.around.tint);
      if (entry.around.clip) {
        Apply(*entry.around.clip, *camera, painter);
      }
      GuardedOnce(*entry.component, [&] { entry.graphic->PaintFor(*camera, painter); });
    }
  }
}
