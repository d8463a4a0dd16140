#include "combat/panels/CombatSpellButton.h"

#include "combat/core/CombatPlayer.h"
#include "combat/core/CombatSpellData.h"
#include "data/cost/ResourceSetExt.h"
#include "data/items/ArtifactData.h"
#include "data/player/IBalanceSource.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "views/price/PriceItemRenderer.h"

COMPONENT(CombatSpellButton);
COMPONENT(CombatSpellButtonV2);

void CombatSpellButton::SetData(const Ref<CombatSpellData>& value) {
  if (value != _data) {
    _data = value;
    HandleDataChanged();
  }
}

void CombatSpellButton::HandleDataChanged() {
  ResetPrices();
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
  DisplayPrice();
  UpdateUserBalanceChanged();
  UpdateSelected();
  UpdateEnabled();
  UpdateCooldown();
}

void CombatSpellButton::LoadImage() {
  if (_data->SpellDic) {
    _image->SetAssetId(SpellDicExt::GetIconAssetId(*_data->SpellDic));
  }
}

// Prices.

void CombatSpellButton::ResetPrices() {
  if (const auto mana = std::exchange(_manaPriceRender, {})) {
    mana->GetObject().Destroy();
  }
  for (const auto& [resource, view] : std::exchange(_pricesViews, {})) {
    view->GetObject().Destroy();
  }
}

void CombatSpellButton::DisplayPrice() {
  const protocol::ResourceSet price = _data->PriceOfUse();
  const auto resources = ResourceSetExt::GetResourcesIds(price, 0);
  const int64_t mana = _data->ManaPriceOfUse();
  _priceBar->SetActive(!resources.empty() || mana > 0);
  const Dicts& dicts = Game::Instance()->Get<IDictProvider>()->D();
  for (const auto resource : resources) {
    const auto view = _priceItemRendererTemplate.Make(_priceBar.Get());
    const auto row = DictExt::GetResourcesDic(dicts, static_cast<uint32_t>(resource));
    view->SetIconAssetId(row ? ResourcesDicExt::GetIcon32AssetId(*row) : "");
    view->SetValue(ResourceSetExt::GetValue(price, resource));
    _pricesViews.emplace(resource, view);
  }
  if (mana > 0) {
    _manaPriceRender = CreateManaPrice(mana);
  }
  ValidateManaPrice();
}

Ref<PriceItemRenderer> CombatSpellButton::CreateManaPrice(int64_t price) {
  const auto view = _priceInManaItemRendererTemplate.Make(_priceInManaBar.Get());
  view->SetValue(static_cast<double>(price));
  const auto row = DictExt::GetUserSkillDic(Game::Instance()->Get<IDictProvider>()->D(),
                                            static_cast<int32_t>(UserSkillsIndexes::CURRENT_MANA_SKILL) + 1);
  view->SetIconAssetId(row ? UserSkillDicExt::GetIconAssetId(*row) : "");
  return view;
}

void CombatSpellButton::UpdateUserBalanceChanged() {
  for (const auto& [resource, view] : _pricesViews) {
    const auto& money = _data->Balance ? _data->Balance->Money() : nullptr;
    view->SetIsOk(money && ResourceSetExt::GetValue(_data->PriceOfUse(), resource) <=
                               ResourceSetExt::GetValue(*money, resource));
  }
}

void CombatSpellButton::ValidateManaPrice() {
  if (_manaPriceRender) {
    const Ref<CombatPlayer> player = _data->Player;
    _manaPriceRender->SetIsOk(player && player->CurrentMana() >= _data->ManaPriceOfUse());
  }
}

// How it looks.

void CombatSpellButton::UpdateEnabled() {
  const bool canUse = _data && _data->CanUse();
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
  _data->StrodeFlag = false;
  _data->UseFlag = false;
  if (!_backlight.IsRunning()) {
    _backlightImage->SetAlpha(0);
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
  return Make<ToolTipData<Ref<CombatSpellData>>>("Prefabs/UI/ToolTip/CombatSpellToolTipViewV2", _data);
}

void CombatSpellButtonV2::HandleDataChanged() {
  CombatSpellButton::HandleDataChanged();
  GetObject().SetActive(!As<FakeCombatSpellData>(Data()));
}

void CombatSpellButtonV2::LoadImage() {
  if (Data()->SpellDic) {
    Icon().SetAssetId(SpellDicExt::GetIcon94x94AssetId(*Data()->SpellDic));
  }
}
