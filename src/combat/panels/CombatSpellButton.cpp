/*
 * Keeps one button in step with the spell it holds. SetData redraws everything, but only when the
 * reference differs, so changes inside the same spell must be announced through the Update
 * methods. UpdateEnabled and UpdateSelected compare the spell with a remembered flag and call a
 * virtual handler only when it flips. A click passes the spell on through OnClickEvent while the
 * button is enabled.
 */
#include "combat/panels/CombatSpellButton.h"

#include "combat/core/CombatSpellData.h"
#include "combat/panels/CombatSpellToolTipView.h"
#include "data/rows/DicItemsExt.h"
#include "protocol/DicItems.pb.h"
#include "ui/IGuideTarget.h"

COMPONENT(CombatSpellButton);
COMPONENT(CombatSpellButtonV2);

void CombatSpellButton::Awake() {
  if (const auto target = Get<IGuideTarget>()) {
    target->GetComponent().SetEnabled(false);
  }
}

void CombatSpellButton::SetData(const Ref<CombatSpellData>& value) {
  if (value != _data) {
    _data = value;
    HandleDataChanged();
  }
}

void CombatSpellButton::HandleDataChanged() {
  // Comes before the return for missing data, so that an empty button also loses its old price
  // lines.
  _price->SetSpell(_data);
  // Without data both state objects are off; data without combat info turns on only the second
  // one.
  const bool isReal = _data && _data->SpellCombatInfo();
  _workStateOwner->SetActive(isReal);
  if (_noDataStateOwner) {
    _noDataStateOwner->SetActive(_data && !isReal);
  }
  if (!_data) {
    return;
  }
  if (_toolTip) {
    _toolTip->SetEnabled(_data->SpellDic != nullptr);
  }
  LoadImage();
  UpdateSelected();
  UpdateEnabled();
  UpdateCooldown();
}

void CombatSpellButton::LoadImage() {
  if (_data->SpellDic) {
    _image->SetAssetId(SpellDicExt::GetIconAssetId(*_data->SpellDic));
  }
}

// How it looks.

void CombatSpellButton::UpdateEnabled() {
  const bool canUse = _data && _data->CanUse();
  // The exchange stores the new state first, so the handler already reads it. The flag begins as
  // false, which is why Start calls the handler once to paint the disabled look.
  if (std::exchange(_enabled, canUse) != canUse) {
    HandleEnabledChanged();
  }
}

void CombatSpellButton::HandleEnabledChanged() {
  _image->SetGrayscale(_enabled ? 0 : 1);
  GetRect().SetLook(_enabled ? *_enabledLook : *_disabledLook);
  ValidateManaPrice();
}

void CombatSpellButton::UpdateSelected() {
  const bool isSelected = _data && _data->Selected;
  if (std::exchange(_selected, isSelected) != isSelected) {
    HandleSelectChanged();
  }
}

void CombatSpellButton::HandleSelectChanged() {
  _backlightImage->SetAlpha(0);
  _selectedImage->SetActive(_selected);
}

void CombatSpellButton::UpdateCooldown() {
  const uint32_t cooldown = _data ? _data->Cooldown() : 0;
  _cooldownField->SetText(std::to_string(cooldown));
  _cooldownView->SetActive(cooldown != 0);
}

void CombatSpellButton::UpdateStrobe() {
  if (!_data || (!_data->StrodeFlag && !_data->UseFlag)) {
    return;
  }
  // Both requests are used up even while a flash is running, so those that arrive meanwhile merge
  // into it.
  _data->StrodeFlag = false;
  _data->UseFlag = false;
  if (!_backlight.IsRunning()) {
    _backlightImage->SetAlpha(0);
    // The loops go back and forth, so an even number of them ends at the alpha of 0 it began with.
    _backlight = Tween::Alpha(_backlightImage, 1, APPLY_TWEEN_DURATION).Loops(4, LoopKind::BACK_AND_FORTH);
  }
}

// Presses.

void CombatSpellButton::OnPointerClick(PointerData&) {
  if (_enabled) {
    OnClickEvent(_data);
  }
}

Ref<BaseToolTipData> CombatSpellButton::GetData() {
  const std::string id = _data ? _data->ToolTipId() : "";
  return Make<ToolTipData<Ref<CombatSpellData>>>(id.empty() ? CombatSpellToolTipView::TOOL_TIP_ID : id,
                                                 _data);
}

void CombatSpellButtonV2::HandleDataChanged() {
  CombatSpellButton::HandleDataChanged();
  GetObject().SetActive(!As<FakeCombatSpellData>(Data()));
}

void CombatSpellButtonV2::LoadImage() {
  // The data needs no null test here: the base HandleDataChanged returns before LoadImage when
  // there is none.
  if (Data()->SpellDic) {
    Icon().SetAssetId(SpellDicExt::GetIcon94x94AssetId(*Data()->SpellDic));
  }
}
