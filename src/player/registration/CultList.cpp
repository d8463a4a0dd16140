/*
 * Places the cult signs on two arcs of a circle and marks the chosen one, which grows and gets its
 * backing image, while the others fade as long as the description panel is open. The places are
 * worked out in Init from the number of signs. The fade listens to the panel alone, so after a
 * change of choice Reevaluate has to be called from outside.
 */
#include "player/registration/CultList.h"

#include <cmath>

#include "data/rows/DicPlayerExt.h"
#include "engine/motion/Tween.h"
#include "player/registration/RegistrationParts.h"
#include "protocol/DicPlayer.pb.h"
#include "ui/assets/GameImage.h"

COMPONENT(CultListElement);
COMPONENT(CultSectorList);
COMPONENT(CultsFade);

namespace {

/// So far up and down from the middle, in radians, a side of the wheel is used.
constexpr float HALF_SIDE = 1.05f;

}  // namespace

void CultListElement::OnInit(const Ref<CultListElementArgs>& args) {
  _cultImage->SetAssetId(CultDicExt::GetIcon46x52AssetId(*args->CultDic));
  SetSelected(Selected());
}

void CultListElement::SetSelected(bool selected) {
  SelectedGenericListElement::SetSelected(selected);
  _selectedImage->SetActive(selected);
  Tween::Scale(*this, selected ? 1.3f : 1, 0.2f).Ease(Ease::OUT_BACK);
}

void CultSectorList::Init(const CultSelectorListArgs& args) {
  SelectorGenericList::Init(args);
  // Clockwise from the upper right, half of them on each side: the mage stands between.
  const auto& signs = Elements();
  const size_t right = (signs.size() + 1) / 2;
  for (size_t i = 0; i < signs.size(); ++i) {
    const bool isRight = i < right;
    const size_t place = isRight ? i : i - right;
    const size_t count = isRight ? right : signs.size() - right;
    // A sign sits in the middle of its equal share of the side. With five signs the right side has
    // three, at heights 2/3, 0 and -2/3, and the left has two, at 1/2 and -1/2.
    const float height = 1 - 2 * (static_cast<float>(place) + 0.5f) / static_cast<float>(count);
    const float angle = HALF_SIDE * height;
    const Vector2 onRight = Vector2{std::cos(angle), std::sin(angle)} * _radius;
    // Turning the point by half a circle puts the first left sign at the bottom, which keeps the
    // order clockwise.
    signs[i]->GetRect().SetAnchoredPosition(isRight ? onRight : Vector2{} - onRight);
  }
}

void CultsFade::Awake() { _panel->CurrentStateChangedEvent += {this, &CultsFade::Reevaluate}; }

void CultsFade::Reevaluate() {
  constexpr float DIMMED = 0.35f;
  const bool isRead = _panel->CurrentState() == SpellsAndCultDescriptionPanelState::Open;
  for (const auto& cult : _cultsLementsOwner->AllBelow<CultListElement>()) {
    const float alpha = isRead && !cult->Selected() ? DIMMED : 1;
    Tween::Alpha(cult->CultImage(), alpha, 0.15f);
  }
}
