/*
 * Shows a pet's picture and health, and fills the tooltip that describes the pet. `SetData` lets
 * the subclass draw a new pet before the health is shown at once, while `UpdateHealth` can put
 * that off until a hit has been played. Both end in `ShowHealth`, which alone compares the health
 * with the dead flag and tells the subclass of a change.
 */
#include "combat/panels/PetView.h"

#include "combat/core/CombatPlayer.h"
#include "data/items/ArtifactData.h"
#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "resources/animations/FigureAnimation.h"
#include "ui/tooltips/TextToolTip.h"

COMPONENT_INTERFACE(AbstractPetView);
COMPONENT(PetViewV2);
COMPONENT(PetAvatar);
COMPONENT(PetToolTipView);

void AbstractPetView::SetVisible(bool value) {
  _visible = value;
  GetObject().SetActive(value);
}

void AbstractPetView::SetData(const Ref<PetData>& value) {
  if (value == _pet) {
    return;
  }
  _pet = value;
  if (_pet) {
    HandleDataChanged(*_pet);
    _isDead = false;
    UpdateHealth(0);
  }
}

void AbstractPetView::UpdateHealth(float delay) {
  if (delay <= 0) {
    ShowHealth();
  } else {
    // The health is read when the delay ends, not now, so what happens in between is shown too.
    // The link ties the waiting call to this component.
    DelayedCall(delay, {this, &AbstractPetView::ShowHealth}).RealTime().Link(*this);
  }
}

void AbstractPetView::ShowHealth() {
  if (!_pet) {
    return;
  }
  const int64_t current = _pet->CurrentHeal();
  const int64_t total = _pet->TotalHeal();
  // The division below needs a total other than 0. The bar keeps what it showed before.
  if (total == 0) {
    Debug::LogWarning("The pet {0} has no health at all", _pet->Title());
    return;
  }
  const std::string value = std::to_string(current) + "/" + std::to_string(total);
  _healBar->ToolTip().SetText(
      CurrentHealUserSkillDic
          ? StringExt::Replacer(UserSkillDicExt::GetToolTipFormattedTitleWhitValue(*CurrentHealUserSkillDic),
                                {{"value", value}})
          : value);
  _healBar->SetText(StringUtils::GetShortNumberString(static_cast<double>(current)));
  // Both are cast first: 30 / 120 in whole numbers would give 0 instead of 0.25.
  _healBar->SetValue(static_cast<float>(current) / static_cast<float>(total));
  // Runs the handler only on a change, so another update at 0 doesn't start the death animation
  // again.
  if (const bool isDead = current <= 0; isDead != _isDead) {
    _isDead = isDead;
    HandleIsDeadChanged();
  }
}

void PetViewV2::HandleDataChanged(const PetData& pet) {
  _image->SetAssetId(ArtikulDicExt::GetPetIconAssetId(*pet.Artifact()->ArtikulDic()));
}

void PetViewV2::HandleIsDeadChanged() {
  if (IsDead() && _deathAnimation) {
    _deathAnimation->Play(false);
  }
  _image->SetGrayscale(IsDead() ? 1 : 0);
}

Ref<BaseToolTipData> PetAvatar::GetData() {
  // Needs an `AbstractPetView` on the same object, as the result isn't tested.
  return Make<ToolTipData<Ref<PetData>>>(PetToolTipView::TOOL_TIP_ID, Get<AbstractPetView>()->Data());
}

void PetToolTipView::HandleDataChanged() {
  if (const auto& pet = Data()) {
    _title->SetText(pet->Title());
    _subTitle->SetText(GameLocalization::GetValue("COMBAT/PET/LEVEL") + " " +
                       std::to_string(pet->Artifact()->MinLevel()));
    _descriptionTitle->SetText(ArtikulDicExt::GetDescription(*pet->Artifact()->ArtikulDic()));
  }
}
