/*
 * Keeps the colour, grey and material properties of something drawn, and its place in the
 * rectangle's list of graphics while it is enabled. Changes of look ask for painting, while
 * enabling and disabling ask for a new layout. Paint sets up the painter and then calls the
 * subclass's Draw.
 */
#include "engine/ui/Graphic.h"

#include <algorithm>

#include "engine/draw/Painter.h"
#include "engine/scene/GuardedOnce.h"
#include "engine/ui/Canvases.h"

void Graphic::SetColor(Color color) {
  if (_color.Get() != color) {
    _color = color;
    MarkForPainting();
  }
}

void Graphic::SetGrey(float grey) {
  if (_grey != grey) {
    _grey = grey;
    MarkForPainting();
  }
}

void Graphic::SetProperty(std::string_view name, MaterialProperties::Value value) {
  _properties.Set(name, std::move(value));
  MarkForPainting();
}

void Graphic::Paint(Painter& painter) {
  if (_color->a <= 0) {
    return;
  }
  Painter::Saved saved(painter);
  GuardedOnce(*this, [&] {
    painter.Apply(GetMaterial().Get(), &_properties);
    painter.Grey(_grey);
    Draw(painter);
  });
}

void Graphic::OnEnable() {
  RectTransform& rect = GetRect();
  // In the order of the components, whatever was enabled first.
  rect._graphics.clear();
  // The list is built anew from all components, and this graphic gets in only if it already counts
  // as live here.
  for (Component* component : GetObject().Components()) {
    if (auto* graphic = dynamic_cast<Graphic*>(component); graphic && graphic->IsLive()) {
      rect._graphics.push_back(graphic);
    }
  }
  MarkForLayout();
}

void Graphic::OnDisable() {
  std::erase(GetRect()._graphics, this);
  MarkForLayout();
}

Rect Graphic::ContentRect() const {
  const BoxStyle& style = GetRect().Style();
  const Rect rect = GetRect().LocalRect();
  // Padding larger than the rectangle gives 0 and no negative size: a width of 20 with 15 at each
  // side would come to -10.
  return {rect.x + style.paddingLeft, rect.y + style.paddingBottom,
          std::max(0.0f, rect.width - style.paddingLeft - style.paddingRight),
          std::max(0.0f, rect.height - style.paddingTop - style.paddingBottom)};
}

void Graphic::MarkForPainting() { Canvases::MarkForPainting(); }
void Graphic::MarkForLayout() { GetRect().MarkForRebuild(); }

COMPONENT_INTERFACE(Graphic);
