/*
 * Draws the board and the fading marks over its cells, and drives the tweens of the stone glow and
 * of the swap arrow. Everything measures from the centre of cell 0,0, so a cell's centre lies at
 * its column and row times the cell size. A glow sets one of two marks going and reports its
 * length; its user has to stop it, since the end of the tween hides nothing.
 */
#include "combat/field/FieldHints.h"

#include "engine/draw/Painter.h"

namespace {

constexpr float CELL = GameFieldInfo::CellSize;
constexpr Rect CELL_RECT{-CELL / 2, -CELL / 2, CELL, CELL};

void DrawLook(Painter& painter, std::string_view name, const Rect& rect) {
  if (const Look* look = Looks::Get().Find(name)) {
    painter.DrawBox(*look, rect);
  }
}

}  // namespace

Rect FieldBoard::LocalBounds() const {
  // The cells of a board with 6 columns reach from -0.5 to 5.5 cells, and the frame adds its width
  // on both sides.
  const Vector2 frame{_frameWidth, _frameWidth};
  return Rect::Between(CELL_RECT.Min() - frame, CELL_RECT.Min() + *_cells * CELL + frame);
}

void FieldBoard::Paint(Painter& painter) const {
  const Rect frame = LocalBounds();
  DrawLook(painter, "board", frame);
  for (int column = 0; static_cast<float>(column) < _cells->x; ++column) {
    for (int row = 0; static_cast<float>(row) < _cells->y; ++row) {
      DrawLook(painter, (column + row) % 2 == 0 ? "cellB" : "cellA",
               {CELL_RECT.x + CELL * static_cast<float>(column), CELL_RECT.y + CELL * static_cast<float>(row),
                CELL, CELL});
    }
  }
  if (*_stud) {
    const Vector2 size{_studSize, _studSize};
    // Studs are centred a quarter of the frame's width inside its outer edge, 3 units for a width
    // of 12.
    const float inset = _frameWidth / 4;
    for (const float x : {frame.x + inset, frame.Right() - inset}) {
      for (const float y : {frame.y + inset, frame.Top() - inset}) {
        painter.DrawPicture(**_stud, {x - size.x / 2, y - size.y / 2, size.x, size.y});
      }
    }
  }
}

Rect CellMark::LocalBounds() const { return CELL_RECT; }

void CellMark::Paint(Painter& painter) const {
  if (_alpha <= 0) {
    return;
  }
  const Painter::Saved saved(painter);
  painter.Fade(_alpha);
  DrawLook(painter, *_markLook, CELL_RECT);
}

float StoneGlow::Glow(bool isGoal) {
  CellMark& ring = isGoal ? *_goalRing : *_ring;
  ring.GetObject().SetActive(true);
  ring.SetAlpha(0);
  // Up and down again.
  Tween::Alpha(ring, 1, _defaultDuration / 2).Ease(Ease::OUT_SINE).Loops(2, LoopKind::BACK_AND_FORTH);
  return _defaultDuration;
}

void StoneGlow::StopGlow() {
  // Which mark was started is not recorded, so both are stopped.
  for (const auto* ring : {&_ring, &_goalRing}) {
    Tween::KillAll(**ring);
    (*ring)->GetObject().SetActive(false);
  }
}

void TurnHint::SetVisible(bool value) {
  if (value == Visible()) {
    return;
  }
  GetObject().SetActive(value);
  _bobbing.Kill();
  if (value) {
    // The killed tween may have left the arrow halfway up, and the next bobbing would start from
    // there.
    _arrow->SetLocalPosition({});
    _bobbing = Tween::LocalMoveY(_arrow, 6, 0.5f)
                   .Ease(Ease::IN_OUT_SINE)
                   .Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
  }
}

void TurnHint::Move(int32_t srcX, int32_t srcY, int32_t dstX, int32_t dstY) {
  // The arrow's up axis points to the destination, and it stands midway: from 2,3 to 3,3 that is
  // 2.5,3 in cells.
  GetObject().SetUp({static_cast<float>(dstX - srcX), static_cast<float>(dstY - srcY)});
  GetObject().SetLocalPosition(
      {static_cast<float>(srcX + dstX) * CELL / 2, static_cast<float>(srcY + dstY) * CELL / 2});
}

COMPONENT(FieldBoard);
COMPONENT(CellMark);
COMPONENT(StoneGlow);
COMPONENT(TurnHint);
