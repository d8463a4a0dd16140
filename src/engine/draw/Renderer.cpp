/*
 * Places a component's picture in the world for a camera. A derived class gives LocalBounds and
 * Paint in the object's own units; PaintFor puts the camera's view, the object's place, the
 * material and the properties around them.
 */
#include "engine/draw/Renderer.h"

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/draw/Looks.h"
#include "engine/draw/Painter.h"

COMPONENT_INTERFACE(Renderer);

std::string_view Renderer::SortingLayerName() const { return Looks::Get().SortingLayerName(_sortingLayer); }
void Renderer::SetSortingLayerName(std::string_view name) { _sortingLayer = Looks::Get().SortingLayer(name); }

Rect Renderer::WorldBounds() const {
  const Affine map = GetObject().ToWorld();
  const Rect local = LocalBounds();
  // All four corners are mapped, since the box around a turned object is larger than its
  // rectangle: a 2 by 2 square turned by 45 degrees needs about 2.83 by 2.83.
  const Vector2 corners[] = {map(local.Min()), map({local.Right(), local.y}), map(local.Max()),
                             map({local.x, local.Top()})};
  const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
  const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
  return Rect::Between({left, bottom}, {right, top});
}

float Renderer::DistanceFrom(const Camera& camera) const {
  // Along z alone: an object at 5 and a camera at -10 give 15.
  return GetObject().Position().z - camera.GetObject().Position().z;
}

void Renderer::PaintFor(const Camera& camera, Painter& painter) {
  const auto view = camera.ViewOf(GetObject().Position().z);
  const bool isFlownPast = !camera.IsOrthographic();
  // Without a view an orthographic camera is done; for a perspective one Paint still runs, faded
  // to nothing.
  if (!view && !isFlownPast) {
    return;
  }
  const Painter::Saved saved(painter);
  if (isFlownPast) {
    painter.DrawOnce();
  }
  if (!view) {
    // Its pictures are there when it comes near.
    painter.Fade(0);
    Paint(painter);
    return;
  }
  // Comes before IsVisible, which is asked in the object's own units.
  painter.Transform(*view * GetObject().ToWorld());
  painter.Apply(GetMaterial().Get(), &_properties);
  if (painter.IsVisible(LocalBounds())) {
    Paint(painter);
  }
}
