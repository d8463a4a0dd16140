#include "combat/panels/CombatSpellPrice.h"

#include "combat/core/CombatPlayer.h"
#include "combat/core/CombatSpellData.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/IBalanceSource.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/Common.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "views/price/PriceItemRenderer.h"

COMPONENT(CombatSpellPrice);

void CombatSpellPrice::SetSpell(const Ref<CombatSpellData>& spell) {
  for (const auto& [resource, view] : std::exchange(_pricesViews, {})) {
    view->GetObject().Destroy();
  }
  if (const auto mana = std::exchange(_manaPriceRender, {})) {
    mana->GetObject().Destroy();
  }
  _spell = spell;
  const protocol::ResourceSet price = spell ? spell->PriceOfUse() : protocol::ResourceSet();
  const auto resources = ResourceSetExt::GetResourcesIds(price, 0);
  const int64_t mana = spell ? spell->ManaPriceOfUse() : 0;
  GetObject().SetActive(!resources.empty() || mana > 0);
  const auto dicts = Game::Instance()->Get<IDictProvider>();
  const auto makeLine = [&](double value, const std::string& icon) {
    const auto line = _priceItemRendererTemplate.Make(*this);
    line->SetIconAssetId(icon);
    line->SetValue(value);
    return line;
  };
  for (const auto resource : resources) {
    const auto row = DictExt::GetResourcesDic(dicts->D(), static_cast<uint32_t>(resource));
    _pricesViews.emplace(resource,
                         makeLine(ResourceSetExt::GetValue(price, resource),
                                  row ? ResourcesDicExt::GetIconForPriceSpellInCombatAssetId(*row) : ""));
  }
  if (mana > 0) {
    constexpr int32_t MANA_ID = static_cast<int32_t>(UserSkillsIndexes::CURRENT_MANA_SKILL) + 1;
    const auto row = DictExt::GetUserSkillDic(dicts->D(), MANA_ID);
    _manaPriceRender = makeLine(static_cast<double>(mana), row ? UserSkillDicExt::GetIconAssetId(*row) : "");
  }
  UpdateUserBalanceChanged();
  ValidateManaPrice();
}

void CombatSpellPrice::UpdateUserBalanceChanged() {
  for (const auto& [resource, view] : _pricesViews) {
    const auto money = _spell->Balance ? _spell->Balance->Money() : nullptr;
    view->SetIsOk(money && ResourceSetExt::GetValue(_spell->PriceOfUse(), resource) <=
                               ResourceSetExt::GetValue(*money, resource));
  }
}

void CombatSpellPrice::ValidateManaPrice() {
  if (_manaPriceRender) {
    const Ref<CombatPlayer> player = _spell->Player;
    _manaPriceRender->SetIsOk(player && player->CurrentMana() >= _spell->ManaPriceOfUse());
  }
}
