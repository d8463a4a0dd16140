/*
 * Fills the tooltip of a spell in four steps: title and level, description, price, and the items
 * that modify it. Each step is virtual and gets the spell by reference; with null data none of
 * them runs.
 */
#include "combat/panels/CombatSpellToolTipView.h"

#include "data/info/InformationRows.h"
#include "data/items/ArtikulData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"

COMPONENT(CombatSpellToolTipView);

void CombatSpellToolTipView::HandleDataChanged() {
  if (const auto& spell = Data()) {
    HandleTitle(*spell);
    HandleDescription(*spell);
    HandlePriceOfUse(*spell);
    HandleModifiers(*spell);
  }
}

void CombatSpellToolTipView::HandleTitle(const CombatSpellData& spell) {
  _title->SetText(spell.Title());
  _subTitle->SetText(StringExt::Replacer(GameLocalization::GetValue("LEVEL_WHIT_VALUE"),
                                         {{"value", std::to_string(spell.Level())}}));
}

void CombatSpellToolTipView::HandleDescription(const CombatSpellData& spell) {
  _descriptionField->SetText(spell.Description());
}

void CombatSpellToolTipView::HandlePriceOfUse(const CombatSpellData&) {
  // SetSpell keeps a shared reference, which the plain parameter can't give, so the spell is taken
  // from Data again.
  _priceOfUsage->SetSpell(Data());
  // Must follow SetSpell, which switches the price off for a free spell. The price's own flag is
  // read, so a container hidden earlier doesn't keep itself hidden.
  _priceOfUsageContainer->SetActive(_priceOfUsage->GetObject().IsActiveSelf());
}

void CombatSpellToolTipView::HandleModifiers(const CombatSpellData& spell) {
  _modifiersRoot->SetActive(!spell.ModificatorsFromActiveArtifacts.empty());
  const auto dicts = Game::Instance()->Get<IDictProvider>();
  for (const ModifierData& modifier : spell.ModificatorsFromActiveArtifacts) {
    const auto artikul = ArtikulData::Create(modifier.ModifierInfo->artikul_id(), *dicts);
    _modifierRowTemplate.Make(_modifiersContainer.Get())->SetData(ModifierRow::Create(modifier, {}, artikul));
  }
}
