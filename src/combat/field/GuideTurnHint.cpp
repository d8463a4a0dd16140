/*
 * Turns a hint from the server into the shape, bounds, hand position and swipe direction that a
 * guide can ask for. Show checks the cells, then stores both ends of the swap, the box around the
 * lit cells and their mask; the hint counts as shown as long as that mask exists. A swap resolves
 * and hides the hint, while destroyed stones merely hide it.
 */
#include "combat/field/GuideTurnHint.h"

#include <algorithm>

#include "combat/field/GameFieldComponent.h"
#include "framework/Debug.h"
#include "protocol/Common.pb.h"
#include "protocol/ModCombat.pb.h"
#include "ui/guide/GuideTargetView.h"

namespace {

constexpr float CELL = GameFieldInfo::CellSize;
constexpr uint32_t OPAQUE = ~0u;
/// Where the finger of a swiping hand begins, seen from the hand's place.
constexpr Vector2 FINGER{54, -117};

FieldCell CellAt(const protocol::Point& point) { return {point.x(), point.y()}; }

Vector2 PlaceOf(FieldCell cell) {
  return Vector2{static_cast<float>(cell.col), static_cast<float>(cell.row)};
}

}  // namespace

void GuideTurnHint::Awake() {
  Hide();
  const auto field = Get<GameFieldComponent>();
  Listen(field, &GameFieldComponent::SwapEvent, {this, &GuideTurnHint::HandleSwapped});
  // It was chosen for the stones as they lay.
  Listen(field, &GameFieldComponent::OnStoneDestroyed, {this, &GuideTurnHint::Hide});
}

void GuideTurnHint::Show(const protocol::combat::ProtoShowHintEvt& hint) {
  // The source is always lit, the destination only if it is among the changed points.
  std::vector<FieldCell> cells{CellAt(hint.src())};
  std::ranges::transform(hint.changed_points(), std::back_inserter(cells), CellAt);
  const auto field = Get<GameFieldComponent>();
  // Checked before any member is written, so a refused hint leaves an earlier one as it was.
  if (!std::ranges::all_of(cells, [&](FieldCell cell) { return field->IsInField(cell); })) {
    Debug::LogWarning("A hint of a turn lies outside of the field");
    return;
  }
  _source = CellAt(hint.src());
  _destination = CellAt(hint.dst());
  const auto [left, right] = std::ranges::minmax(cells, {}, &FieldCell::col);
  const auto [low, high] = std::ranges::minmax(cells, {}, &FieldCell::row);
  _min = {left.col, low.row};
  _max = {right.col, high.row};

  const auto size = static_cast<int>(CELL);
  // Both ends of the box belong to it, hence the 1: columns 2 to 4 make a mask three cells wide.
  const auto mask = Texture::New((_max.col - _min.col + 1) * size, (_max.row - _min.row + 1) * size);
  Bitmap lit(size, size);
  std::ranges::fill(lit.pixels, OPAQUE);
  for (const FieldCell cell : cells) {
    mask->SetPixels((cell.col - _min.col) * size, (cell.row - _min.row) * size, lit);
  }
  _shape = Make<Sprite>("turn-hint", mask);
  // A new shape is a new target.
  const auto target = Get<GuideTargetView>();
  target->SetEnabled(false);
  target->SetEnabled(true);
}

void GuideTurnHint::Hide() {
  _shape = nullptr;
  Get<GuideTargetView>()->SetEnabled(false);
}

void GuideTurnHint::HandleSwapped() {
  // Swaps made while no hint is shown must not resolve anything.
  if (IsShown()) {
    ResolveEvent(*this);
    Hide();
  }
}

Rect GuideTurnHint::Bounds() const {
  const Affine toWorld = GetObject().ToWorld();
  const Vector2 half{CELL / 2, CELL / 2};
  // Half a cell is added around the outer centres: columns 1 to 3 reach from 0.5 to 3.5 cells.
  return Rect::Between(toWorld(PlaceOf(_min) * CELL - half), toWorld(PlaceOf(_max) * CELL + half));
}

Vector2 GuideTurnHint::GetPosition() const {
  // Measured from the middle of the box: a source in column 1 of columns 1 to 3 lies one cell to
  // the left. Taking off FINGER puts the fingertip on the stone, not the hand's own origin.
  return (PlaceOf(_source) - (PlaceOf(_min) + PlaceOf(_max)) / 2) * CELL - FINGER;
}

std::string GuideTurnHint::GetState() const {
  const int32_t columns = _destination.col - _source.col;
  const int32_t rows = _destination.row - _source.row;
  // Exactly one difference must be zero, so the same cell and a diagonal give "none". Distance
  // does not count: two columns to the right is still "swipe_right".
  if ((columns == 0) == (rows == 0)) {
    return "none";
  }
  return columns == 0 ? (rows < 0 ? "swipe_down" : "swipe_up") : columns < 0 ? "swipe_left" : "swipe_right";
}

COMPONENT(GuideTurnHint);
