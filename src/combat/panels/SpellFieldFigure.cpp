/*
 * Draws the cells of a spell's template around its target and takes the release of the pointer
 * there. A new spell clears the old cells before it builds its own, and the collider works only
 * while there is a spell.
 */
#include "combat/panels/SpellFieldFigure.h"

#include <cstdlib>

#include "combat/core/CombatSpellData.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"

COMPONENT(SpellFieldFigure);

namespace {

constexpr float CELL_SIZE = 88;
/// How far a spell reaches, in cells. What a row wants beyond that is left out.
constexpr int REACH = 5;

}  // namespace

// Just one cell in size, so a release over the outer cells doesn't count.
void SpellFieldFigure::Awake() { _collider->SetSize({CELL_SIZE, CELL_SIZE}); }

void SpellFieldFigure::SetSpell(const Ref<CombatSpellData>& value) {
  if (value != _spell) {
    _spell = value;
    _collider->SetEnabled(_spell != nullptr);
    ShowCells();
  }
}

void SpellFieldFigure::ShowCells() {
  _cells->DestroyChildren();
  if (!_spell || !_spell->SpellDic) {
    return;
  }
  for (const auto& point : _spell->SpellDic->template_()) {
    if (std::abs(point.x()) > REACH || std::abs(point.y()) > REACH) {
      continue;
    }
    const bool isCenter = point.x() == 0 && point.y() == 0;
    const auto cell = (isCenter ? _centerCell : _cell).Make(_cells.Get());
    // Offsets are counted from the target: the point (2, -1) lands at (176, -88).
    cell->GetObject().SetLocalPosition(
        {CELL_SIZE * static_cast<float>(point.x()), CELL_SIZE * static_cast<float>(point.y()), 0});
  }
}
