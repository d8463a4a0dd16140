/*
 * Sets the look of a place in a context menu, turns a press or a click into `Select`, and animates
 * the menu's opening.
 */
#include "ui/canvas/ContextMenuPlace.h"

#include "engine/motion/Tween.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"

namespace {

constexpr float DURATION = 0.1f;
constexpr float DELAY = 0.02f;

}  // namespace

void ContextMenuPlace::ShowAction(const std::string& title, const std::string& iconAssetId) {
  _labelGroup->SetActive(true);
  _label->SetText(title);
  _bg->GetRect().SetLook(*_enabledBgSprite);
  _iconLoader->GetObject().SetActive(true);
  _iconLoader->SetAssetId(iconAssetId);
  // Undoes the grey that an earlier `ShowObstacle` may have left.
  _iconLoader->SetGrayscale(0);
}

// Leaves the icon and the active states alone, so it relies on `ShowAction` having set them.
void ContextMenuPlace::ShowObstacle(const std::string& reason) {
  _label->SetText(reason);
  _bg->GetRect().SetLook(*_disabledBgSprite);
  _iconLoader->SetGrayscale(1);
}

void ContextMenuPlace::ShowNothing() {
  _labelGroup->SetActive(false);
  _iconLoader->GetObject().SetActive(false);
  _bg->GetRect().SetLook(*_disabledBgSprite);
}

void ContextMenuPlace::OnPointerDown(PointerData&) {
  // This and the opposite test in `OnPointerClick` let just one of the two events act.
  if (!ButtonBehaviour()) {
    Select();
  }
}
void ContextMenuPlace::OnPointerClick(PointerData&) {
  if (ButtonBehaviour()) {
    Select();
  }
}

void ContextMenuPlace::FlyOut(Callback<void()> landed) {
  // Read before the position is reset, since it is the goal of the flight.
  const Vector2 place = GetRect().AnchoredPosition();
  GetRect().SetAnchoredPosition({});
  Tween::AnchoredMove(*this, place, DURATION).Delay(DELAY).Ease(Ease::OUT_QUAD).OnComplete(std::move(landed));
}

void ContextMenus::PopUp(SceneObject& background) {
  background.SetLocalScale(Vector3{0, 0, 0});
  Tween::Scale(background, 1, DURATION).Ease(Ease::OUT_BACK);
}
