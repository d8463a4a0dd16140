/*
 * Builds one line for each resource a cast costs, then one for mana and one for the boost if they
 * are due. SetSpell throws the old lines away, makes new ones and then marks which of them the
 * owner can pay. The two other public methods only renew those marks on existing lines, so a
 * changed price needs SetSpell again.
 */
#include "combat/panels/CombatSpellPrice.h"

#include "combat/core/CombatPlayer.h"
#include "combat/core/CombatSpellData.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/IBalanceSource.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicColossusExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/config/UIResourceConsts.h"
#include "protocol/Common.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicColossus.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCombat.pb.h"
#include "views/price/PriceItemRenderer.h"

COMPONENT(CombatSpellPrice);

namespace {

// A nonzero stone type decides the icon even if its row is missing: the result is then empty, not
// the common mana icon. That one is used only without an owner or with a zero type.
std::string ManaIcon(const Dicts& dicts, const Ref<CombatPlayer>& owner) {
  if (const auto stone = owner ? owner->PlayerInfo()->stone_type() : protocol::combat::EMPTY) {
    const auto row = DictExt::GetStoneDic(dicts, stone);
    return row ? StoneDicExt::GetIcon(*row) : "";
  }
  // Ids in the table are one above the enum's values, so an index of 4 would be looked up as 5.
  constexpr int32_t MANA_ID = static_cast<int32_t>(UserSkillsIndexes::CURRENT_MANA_SKILL) + 1;
  const auto row = DictExt::GetUserSkillDic(dicts, MANA_ID);
  return row ? UserSkillDicExt::GetIconAssetId(*row) : "";
}

}  // namespace

void CombatSpellPrice::SetSpell(const Ref<CombatSpellData>& spell) {
  // The map is emptied before its lines are destroyed, so it holds no dead views, and repeated
  // calls don't pile up lines.
  for (const auto& [resource, view] : std::exchange(_pricesViews, {})) {
    view->GetObject().Destroy();
  }
  for (const auto& mana : {std::exchange(_manaPriceRender, {}), std::exchange(_manaBoostPriceRender, {})}) {
    if (mana) {
      mana->GetObject().Destroy();
    }
  }
  _spell = spell;
  const protocol::ResourceSet price = spell ? spell->PriceOfUse() : protocol::ResourceSet();
  const auto resources = ResourceSetExt::GetResourcesIds(price, 0);
  const int64_t mana = spell ? spell->ManaPriceOfUse() : 0;
  const int64_t boost = spell ? spell->ManaBoostPriceOfUse() : 0;
  // CombatSpellToolTipView reads this flag to decide about its own container, so it has to be set
  // for a null spell too, which hides the price.
  GetObject().SetActive(!resources.empty() || mana > 0 || boost > 0);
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
    // A positive amount proves that there is a spell, since a null one gives 0; the boost relies
    // on the same.
    _manaPriceRender = makeLine(static_cast<double>(mana), ManaIcon(dicts->D(), spell->Player));
  }
  if (boost > 0) {
    _manaBoostPriceRender =
        makeLine(static_cast<double>(boost),
                 DictExt::GetUIResourceAssetId(dicts->D(), UIResourceConsts::MANA_BOOST_ICON_FOR_PRICE));
  }
  UpdateUserBalanceChanged();
  ValidateManaPrice();
}

void CombatSpellPrice::UpdateUserBalanceChanged() {
  for (const auto& [resource, view] : _pricesViews) {
    // Without a spell there are no lines, so the loop never reaches this. Without a balance each
    // line is marked as lacking.
    const auto money = _spell->Balance ? _spell->Balance->Money() : nullptr;
    view->SetIsOk(money && ResourceSetExt::GetValue(_spell->PriceOfUse(), resource) <=
                               ResourceSetExt::GetValue(*money, resource));
  }
}

void CombatSpellPrice::ValidateManaPrice() {
  if (!_spell) {
    return;
  }
  const Ref<CombatPlayer> player = _spell->Player;
  if (_manaPriceRender) {
    // The exact amount is enough: 50 mana pays a price of 50, 49 doesn't. Without a player the
    // line is marked as lacking.
    _manaPriceRender->SetIsOk(player && player->CurrentMana() >= _spell->ManaPriceOfUse());
  }
  if (_manaBoostPriceRender) {
    _manaBoostPriceRender->SetIsOk(player && player->CurrentManaBoost() >= _spell->ManaBoostPriceOfUse());
  }
}
