/*
 * Fills a panel with one toggle row per skill and animates the panel open and shut. Init makes the
 * rows from a template, SetSelected writes their state, and a toggle change travels through the
 * row's event to the panel's own. Show and Hide share one tween container, so each stops what the
 * other has running before it adds its own tweens.
 */
#include "items/comparer/SkillSelectorView.h"

#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/DicPlayer.pb.h"

namespace {

constexpr float UNROLL_SECONDS = 0.2f;
constexpr float FADE_SECONDS = 0.1f;

}  // namespace

void SkillSelectorItemView::Awake() {
  Listen(_toggle, &Toggle::ChangedEvent, {this, &SkillSelectorItemView::HandleToggled});
}

void SkillSelectorItemView::SetSkillId(int32_t skillId) {
  _skillId = skillId;
  const auto skill = DictExt::GetUserSkillDic(Game::Instance()->Get<IDictProvider>()->D(), skillId);
  _skillIcon->SetAssetId(UserSkillDicExt::GetIconAssetId(*skill));
  _label->SetText(UserSkillDicExt::GetTitle(*skill));
}

void SkillSelectorView::Init(const std::vector<int32_t>& skillIds) {
  for (const int32_t skillId : skillIds) {
    const auto& item = _allItems.emplace_back(_itemTemplate.Make(&*_container));
    item->SetSkillId(skillId);
    item->SelectEvent += {this, &SkillSelectorView::HandleItemSelected};
  }
}

void SkillSelectorView::SetSelected(const std::set<int32_t>& skillIds) {
  for (const auto& item : _allItems) {
    item->SetSelected(skillIds.contains(item->SkillId()));
  }
}

void SkillSelectorView::Show() {
  if (!GetObject().IsActive()) {
    // An active panel keeps its present scale and alpha, so Show in the middle of a Hide turns
    // round from there instead of jumping to zero.
    _bg->SetLocalScale({1, 0, 1});
    _content->SetAlpha(0);
  }
  GetObject().SetActive(true);
  _tweenContainer.StopAllTweens();
  _tweenContainer.AddTween(Tween::ScaleY(*_bg, 1, UNROLL_SECONDS).Ease(Ease::OUT_QUAD));
  // The delay is 0.2 - 0.1 = 0.1 s, so the content appears in the second half of the unrolling and
  // both end together.
  _tweenContainer.AddTween(
      Tween::Alpha(_content, 1, FADE_SECONDS).Ease(Ease::OUT_QUAD).Delay(UNROLL_SECONDS - FADE_SECONDS));
}

void SkillSelectorView::Hide() {
  _tweenContainer.StopAllTweens();
  // The handler hangs on the longer tween, 0.2 s against 0.1 s, so the object is not switched off
  // before the fade is over.
  _tweenContainer.AddTween(Tween::ScaleY(*_bg, 0, UNROLL_SECONDS)
                               .Ease(Ease::OUT_QUAD)
                               .OnComplete({this, &SkillSelectorView::HandleHidden}));
  _tweenContainer.AddTween(Tween::Alpha(_content, 0, FADE_SECONDS).Ease(Ease::OUT_QUAD));
}

COMPONENT(SkillSelectorItemView);
COMPONENT(SkillSelectorView);
