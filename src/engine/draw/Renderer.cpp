#include "engine/draw/Renderer.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/Looks.h"
#include "engine/draw/Painter.h"
#include "engine/scene/World.h"

COMPONENT_INTERFACE(Renderer);

std::string_view Renderer::SortingLayerName() const { return Looks::Get().SortingLayerName(_sortingLayer); }
void Renderer::SetSortingLayerName(std::string_view name) { _sortingLayer = Looks::Get().SortingLayer(name); }

Rect Renderer::WorldBounds() const {
  const Affine map = GetObject().ToWorld();
  const Rect local = LocalBounds();
  const Vector2 corners[] = {map(local.Min()), map({local.Right(), local.y}), map(local.Max()),
                             map({local.x, local.Top()})};
  const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return Rect::Between({left, bottom}, {right, top});
}

void PaintWorld(Painter& painter) {
  struct Entry {
    Renderer* renderer;
    int layer;
    int order;
    float z;
  };
  // Kept for its memory: a frame of the world allocates nothing more.
  static std::vector<Entry> entries;
  entries.clear();
  const auto collect = [](auto& self, const SceneObject& object) -> void {
    for (Component* component : object.Components()) {
      auto* renderer = component->IsLive() ? dynamic_cast<Renderer*>(component) : nullptr;
      if (renderer) {
        entries.push_back(
            {renderer, renderer->SortingLayerId(), renderer->SortingOrder(), object.Position().z});
      }
    }
    for (size_t i = 0; i < object.ChildCount(); ++i) {
      if (object.Child(i).IsActive()) {
        self(self, object.Child(i));
      }
    }
  };
  const auto cameras = Camera::All();
  if (cameras.empty()) {
    return;
  }
  collect(collect, World::Get().Root());
  std::stable_sort(entries.begin(), entries.end(), [](const Entry& a, const Entry& b) {
    return std::tie(a.layer, a.order, b.z) < std::tie(b.layer, b.order, a.z);
  });
  for (const auto& camera : cameras) {
    for (const Entry& entry : entries) {
      const auto view = camera->ViewOf(entry.z);
      if (!view) {
        continue;
      }
      const Painter::Saved saved(painter);
      painter.Transform(*view * entry.renderer->GetObject().ToWorld());
      painter.Apply(entry.renderer->GetMaterial().Get(), &entry.renderer->Properties());
      if (painter.IsVisible(entry.renderer->LocalBounds())) {
        entry.renderer->Paint(painter);
      }
    }
  }
}
