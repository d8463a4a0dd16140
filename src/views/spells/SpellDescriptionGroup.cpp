/*
 * Shows a spell's title, description and cost of use at one level. Init reads the level that the
 * spell has, InitNext the one after it, and both end in ShowPrices, which handles money and mana
 * apart. The dictionary tables come from the running Game, so its provider has to be there first.
 */
#include "views/spells/SpellDescriptionGroup.h"

#include "data/cost/Payer.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"

namespace {

/// The row of the skill that spells are paid with.
constexpr int32_t CURRENT_MANA = 5;

std::string TitleOf(const char* key, uint32_t level) {
  return StringExt::Replacer(GameLocalization::GetValue(key), {{"value", std::to_string(level)}});
}

Dicts Tables() { return Game::Instance()->Get<IDictProvider>()->D(); }

}  // namespace

void SpellDescriptionGroup::Init(const SpellData& spell, const char* titleKey, const Ref<Payer>& payer) {
  _title->SetText(TitleOf(titleKey, spell.Level()));
  _description->SetText(spell.Description());
  ShowPrices(spell.PriceOfUse(), spell.ManaPriceOfUse(), payer);
}

// Dereferences the next level's row without a check, so a caller rules out the maximum level
// first, as SpellUpgradeTitledListElement does.
void SpellDescriptionGroup::InitNext(const SchoolSpellData& spell, const Ref<Payer>& payer) {
  const auto& next = *spell.SpellNextLevelDic;
  _title->SetText(TitleOf("SCHOOL/SPELL/UPGRADE_TO_LEVEL", next.level()));
  // The description comes from a temporary SpellData for the next level, since the spell's own
  // Description is for the current one.
  _description->SetText(SpellData(Tables(), next.spell_id(), next.level()).Description());
  ShowPrices(spell.PriceOfUseNext(), spell.ManaPriceOfUseNext(), payer);
}

void SpellDescriptionGroup::ShowPrices(const protocol::ResourceSet& cost, int64_t manaPrice,
                                       const Ref<Payer>& payer) {
  const auto price = Money::FromResourceSet(cost);
  // Money and mana hide separately: an empty cost with a mana price of 30 leaves the mana part
  // alone on show.
  _price->GetObject().SetActive(!price.IsEmpty());
  _price->Init(payer, price);
  _manaPrice->GetObject().SetActive(manaPrice > 0);
  const auto mana = DictExt::GetUserSkillDic(Tables(), CURRENT_MANA);
  _manaPrice->SetIconAssetId(mana ? UserSkillDicExt::GetIconAssetId(*mana) : "");
  _manaPrice->SetValue(static_cast<double>(manaPrice));
}

COMPONENT(SpellDescriptionGroup);
