/*
 * Shows a fighter's balance as a row of icons with amounts. The template pairs each resource with
 * a renderer; Awake gives the renderers their table rows, and SetBalance later brings only the
 * amounts.
 */
#include "combat/panels/CombatUserBalance.h"

#include "data/cost/ResourceSetExt.h"
#include "data/rows/DicAssetsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/text/StringUtils.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicAssets.pb.h"

COMPONENT(CombatUserBalanceItemRenderer);
COMPONENT(CombatUserBalance);

void CombatUserBalanceItemRenderer::SetResourcesDic(Row<protocol::dic::ResourcesDic> value) {
  _resourcesDic = std::move(value);
  // An empty row clears the icon instead of leaving the former one.
  _icon->SetAssetId(_resourcesDic ? AssetOrNone(ResourcesDicExt::GetIcon32AssetId, *_resourcesDic) : "");
}

void CombatUserBalanceItemRenderer::SetValue(double value) {
  // The full amount is kept because the field shows a shortened one, from which GetData couldn't
  // restore it.
  _value = value;
  _valueField->SetText(StringUtils::GetShortNumberString(value));
}

Ref<BaseToolTipData> CombatUserBalanceItemRenderer::GetData() {
  // Without a row the tooltip is the bare number; with a title of "Gold" it begins with "Gold: ".
  const std::string title = _resourcesDic ? ResourcesDicExt::GetTitle(*_resourcesDic) + ": " : "";
  return Make<ToolTipData<std::string>>(BaseToolTipData::DEFAULT_ID,
                                        title + StringUtils::GetNumberStringWithSpaces(_value));
}

void CombatUserBalance::Awake() {
  const auto dicts = Game::Instance()->Get<IDictProvider>();
  for (size_t i = 0; i < _balanceItems.Count(); ++i) {
    _balanceItems[i].ItemRenderer->SetResourcesDic(
        DictExt::GetResourcesDic(dicts->D(), static_cast<uint32_t>(*_balanceItems[i].ResourceId)));
  }
}

void CombatUserBalance::SetBalance(const protocol::ResourceSet& balance) {
  for (size_t i = 0; i < _balanceItems.Count(); ++i) {
    _balanceItems[i].ItemRenderer->SetValue(ResourceSetExt::GetValue(balance, _balanceItems[i].ResourceId));
  }
}
