#include "engine/motion/FigureGraphic.h"

#include <algorithm>

#include "engine/draw/Painter.h"

float FigureGraphic::PreferredWidth() const { return GetFigure() ? GetFigure()->Size().x : UNSET; }

float FigureGraphic::PreferredHeight(float width) const {
  return GetFigure() ? GetFigure()->Size().y * width / GetFigure()->Size().x : UNSET;
}

void FigureGraphic::OnEnable() {
  Graphic::OnEnable();
  Appear();
}

void FigureGraphic::Draw(Painter& painter) {
  if (const Ref<Texture> pose = Pose()) {
    const Rect room = ContentRect();
    const float scale = std::min(room.width / pose->Size().x, room.height / pose->Size().y);
    const Vector2 size = pose->Size() * scale;
    painter.DrawPicture(*pose, {room.Center().x - size.x / 2, room.Center().y - size.y / 2, size.x, size.y},
                        {.color = GetColor()});
  }
}

COMPONENT(FigureGraphic);
