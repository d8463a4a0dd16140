/*
 * Shows one way to attack with its price and skill bonuses, and lets two arrows walk through its
 * variants. SetData must come before the other calls that read a variant; it starts at index 0.
 * Each later change of the index ends in Render, which draws from CurrentVariant. Once the arrows
 * have been pressed often enough, a picker window takes over, and its choice comes back through
 * SelectVariant.
 */
#include "clans/bosses/fight/BossAttackOptionView.h"

#include <algorithm>

#include "clans/bosses/fight/BossAttackOptionPickerDialogWindow.h"
#include "data/cost/Payer.h"
#include "framework/app/Game.h"
#include "session/user/UserManager.h"

COMPONENT(boss::BossAttackSkillBonusView);
COMPONENT(boss::BossAttackOptionView);

namespace boss {

void ShowPrice(const ButtonWithCost& button, const BossAttackOptionVariant& variant) {
  const auto users = Game::Find<UserManager>();
  // The server says what is missing.
  button.Price().TakesPart = true;
  button.Price().Init(users ? users->Payer() : Ref<BalancePayer>(), Money::FromResourceSet(variant.Price()));
}

// What it adds

void BossAttackSkillBonusView::Awake() {
  _pool = Make<SceneObjectPool<SkillIconValue>>(_skillIconValueTemplate, *_container);
}

void BossAttackSkillBonusView::SetSkills(const Skills& skills) {
  // The list is emptied before the loop, so each icon goes back to the pool once and the new ones
  // start a fresh list.
  for (const auto& view : std::exchange(_currentViews, {})) {
    view->GetObject().SetActive(false);
    _pool->Release(view);
  }
  for (const auto& [id, skill] : skills) {
    if (skill.Bonus().amount > 0) {
      const auto view = _pool->Get();
      // A reused icon still has its old place among its siblings; moving it to the end makes the
      // order follow the skills.
      view->GetObject().SetAsLastSibling();
      view->GetObject().SetActive(true);
      view->SetSkill(skill);
      _currentViews.push_back(view);
    }
  }
}

// The block

void BossAttackOptionView::Awake() {
  Listen(_incrementButton, &Button::ClickedEvent, {this, &BossAttackOptionView::Step, 1});
  Listen(_decrementButton, &Button::ClickedEvent, {this, &BossAttackOptionView::Step, -1});
  Listen(_attackButton, &Button::ClickedEvent, {this, &BossAttackOptionView::HandleAttack});
}

void BossAttackOptionView::OnDestroy() { ForgetPicker(); }

void BossAttackOptionView::SetData(const Ref<BossAttackOption>& value) {
  _data = value;
  const bool hasChoice = value->Variants().size() > 1;
  _incrementButton->GetObject().SetActive(hasChoice);
  _decrementButton->GetObject().SetActive(hasChoice);
  _currentVariantIndex = 0;
  Render();
}

const Ref<BossAttackOptionVariant>& BossAttackOptionView::CurrentVariant() const {
  return _data->Variants()[_currentVariantIndex];
}

void BossAttackOptionView::Render() {
  const BossAttackOptionVariant& variant = *CurrentVariant();
  _bossAttackSkillBonusView->GetObject().SetActive(variant.HasBonusSkills());
  _noBonus->SetActive(!variant.HasBonusSkills());
  if (variant.HasBonusSkills()) {
    _bossAttackSkillBonusView->SetSkills(variant.BonusSkills());
  }
  ShowPrice(*_attackButton, variant);
}

void BossAttackOptionView::SelectVariant(const Ref<BossAttackOptionVariant>& variant) {
  SelectVariant(variant->VariantId());
}

void BossAttackOptionView::SelectVariant(int32_t variantId) {
  const auto& variants = _data->Variants();
  const auto found =
      std::ranges::find(variants, variantId, [](const auto& each) { return each->VariantId(); });
  if (found != variants.end()) {
    _currentVariantIndex = static_cast<size_t>(found - variants.begin());
    Render();
  }
}

void BossAttackOptionView::Step(int by) {
  if (!_data) {
    return;
  }
  // The third press doesn't step: the wheel opens on the variant reached by the second. SetData
  // leaves the count as it is.
  if (++_changeButtonClickNum >= CLICKS_TO_OPEN_VALUE_PICKER) {
    OpenPicker();
    return;
  }
  const size_t count = _data->Variants().size();
  // Adding count keeps a step back from 0 in range: with 4 variants, (0 + 4 - 1) % 4 = 3, and a
  // step on from 3 gives (3 + 4 + 1) % 4 = 0. The cast turns -1 into a huge number, but the
  // unsigned sum wraps back.
  _currentVariantIndex = (_currentVariantIndex + count + static_cast<size_t>(by)) % count;
  Render();
}

void BossAttackOptionView::OpenPicker() {
  ForgetPicker();
  _pickerWindow = BossAttackOptionPickerDialogWindow::Show(_data, CurrentVariant());
  _pickerWindow->SelectedEvent += {this, &BossAttackOptionView::HandleSelected};
  _pickerWindow->onClose += {this, &BossAttackOptionView::ForgetPicker};
}

void BossAttackOptionView::ForgetPicker() {
  // Clears the field first, so a second call does nothing. Without this, a picker that outlives
  // the view would still hold its handlers.
  if (const auto picker = std::exchange(_pickerWindow, {})) {
    picker->SelectedEvent -= {this, &BossAttackOptionView::HandleSelected};
    picker->onClose -= {this, &BossAttackOptionView::ForgetPicker};
  }
}

}  // namespace boss
