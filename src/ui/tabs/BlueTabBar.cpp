/*
 * Moves one marker between the tabs of a bar by making it a child of the selected tab. The first
 * selection sizes it and fades it in, later ones glide it over from where it stood. A reset takes
 * it back to the bar before the tabs are destroyed.
 */
#include "ui/tabs/BlueTabBar.h"

#include "engine/motion/ParticleGraphic.h"
#include "engine/ui/CanvasGroup.h"

namespace {

constexpr float PARTICLES_PER_PIXEL = 0.25f;
constexpr float DURATION = 0.4f;
constexpr float INTRO_DELAY = 0.1f;
constexpr float OVERSHOOT = 0.9f;
/// By how much the selector is wider than its tab.
constexpr float EXTRA_WIDTH = 30;

}  // namespace

void BlueTabBar::KillTweens() {
  Tween::KillAll(*_selector);
  Tween::KillAll(_selector->GetObject());
}

void BlueTabBar::OnDestroy() {
  KillTweens();
  TabBar::OnDestroy();
}

void BlueTabBar::ResetView() {
  KillTweens();
  // It outlives the tab on which it stands.
  SceneObject& selector = _selector->GetObject();
  selector.SetParent(&GetObject(), SceneObject::Keep::WORLD);
  selector.SetAsFirstSibling();
  TabBar::ResetView();
}

void BlueTabBar::HandleSelected() {
  KillTweens();
  SceneObject& selector = _selector->GetObject();
  SceneObject& tab = SelectedView()->GetSceneObject();
  const float width = tab.GetRect().Size().x;
  if (_selectorParticles) {
    // A tab 200 wide gives a radius of 92 and a rate of 23.
    const float radius = width * 0.5f - 8;
    _selectorParticles->SetArea({radius, _selectorParticles->Area().y});
    _selectorParticles->SetRate(radius * PARTICLES_PER_PIXEL);
  }
  // Keeping the world place lets the glide start at the old tab; the intro sets a place of its
  // own.
  selector.SetParent(&tab, _initialAnimationShown ? SceneObject::Keep::WORLD : SceneObject::Keep::LOCAL);
  selector.SetAsFirstSibling();
  if (!_initialAnimationShown) {
    PlayIntro(width);
    return;
  }
  Tween::AnchoredMoveX(selector, width * 0.5f, DURATION).Ease(Ease::OUT_BACK, OVERSHOOT);
  Tween::Width(selector, width + EXTRA_WIDTH, DURATION).Ease(Ease::OUT_QUAD);
}

void BlueTabBar::PlayIntro(float tabWidth) {
  // The flag turns true when the fade completes, so a selection before that plays the intro again.
  Tween::Alpha(*_selector, 1, DURATION).Delay(INTRO_DELAY).OnComplete({this, &BlueTabBar::HandleIntroShown});
  RectTransform& rect = _selector->GetRect();
  rect.Style().isFloating = true;
  rect.SetPivot({0.5f, 0.5f});
  // Counted from the tab's left edge, half its width is its middle; the later glides rely on these
  // anchors.
  rect.SetAnchors({0, 0.5f}, {0, 0.5f});
  rect.SetSizeDelta({0, rect.SizeDelta().y});
  rect.SetAnchoredPosition({tabWidth * 0.5f, 0});
  Tween::Width(rect, tabWidth + EXTRA_WIDTH, DURATION).Ease(Ease::OUT_QUAD).Delay(INTRO_DELAY);
}

COMPONENT(BlueTabBar);
