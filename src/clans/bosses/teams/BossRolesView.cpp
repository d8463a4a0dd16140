/*
 * Shows the boss's cult spells in a ring and describes the selected one. SetupView fills the ring
 * from the boss's data and selects the first spell; later clicks go through HandleClicked to the
 * same Select, which marks the spell in the ring and draws its details. A spell's level follows
 * from the number of helpers of its cult.
 */
#include "clans/bosses/teams/BossRolesView.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/IDictProvider.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(boss::BossSpellsRing);
COMPONENT(boss::BossRolesView);

namespace boss {

void BossSpellsRing::Init(const GenericListArgs<SpellItemArgs>& args) {
  GenericList::Init(args);
  const auto count = static_cast<float>(Elements().size());
  for (size_t i = 0; i < Elements().size(); ++i) {
    // Sine for x and cosine for y start at the top and go clockwise. Of four spells with radius
    // 100, the second has the angle pi/2 and stands at (100, 0), on the right.
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / count;
    Elements()[i]->GetRect().SetAnchoredPosition({*_radius * std::sin(angle), *_radius * std::cos(angle)});
  }
}

void BossSpellsRing::Select(uint32_t spellId) {
  for (const auto& element : Elements()) {
    element->SetSelected(element->Args()->SpellId == spellId);
  }
}

Ref<IViewMediator<>> BossRolesView::CreateMediator(const BossInstance& instance) {
  return Make<BossRolesViewMediator>(instance.Model(), instance.Events(), instance.Controller());
}

void BossRolesView::ShowSpell(const BossCultSpellData& cultSpell, const SpellData& spell) {
  _cultIcon->SetAssetId(CultDicExt::GetIcon64AssetId(*cultSpell.CultDic));
  _cultTitle->SetText(CultDicExt::GetTitle(*cultSpell.CultDic));
  _spellTitle->SetText(SpellDicExt::GetTitle(*cultSpell.SpellDic));
  _spellIcon->SetAssetId(SpellDicExt::GetIconAssetId(*cultSpell.SpellDic));
  _spellDescription->Init(spell, "LEVEL_WHIT_VALUE", {});
}

void BossRolesViewMediator::SetupView(const Ref<BossRolesView>& view) {
  const auto& spells = Model()->BossInfo()->CultSpells;
  view->StateController().SetCurrentState(spells.empty() ? WindowStates::EMPTY_STATE
                                                         : WindowStates::DEFAULT_STATE);
  // The call of spells.front() below needs at least one spell.
  if (spells.empty()) {
    return;
  }
  std::vector<Ref<SpellItemArgs>> items;
  for (const auto& spell : spells) {
    items.push_back(Make<SpellItemArgs>(*spell.SpellDic, LevelOf(spell)));
  }
  Listen(view->Spells(), &BossSpellsRing::onClick, {this, &BossRolesViewMediator::HandleClicked});
  view->Spells().Init(items);
  view->ShowBoss(*Model()->BossInfo());
  Select(spells.front());
}

uint32_t BossRolesViewMediator::LevelOf(const BossCultSpellData& spell) const {
  // No helpers of the cult give level 1, and so does one; three give level 3.
  return std::max(1u, static_cast<uint32_t>(Model()->GetAssistantsByCultId(spell.CultId()).size()));
}

void BossRolesViewMediator::HandleClicked(const Ref<SpellItemArgs>& item) {
  const auto& spells = Model()->BossInfo()->CultSpells;
  // The items were made from this list in SetupView, which is why the id is expected to be there.
  Select(*std::ranges::find(spells, item->SpellId, &BossCultSpellData::SpellId));
}

void BossRolesViewMediator::Select(const BossCultSpellData& spell) {
  View()->Spells().Select(spell.SpellId());
  // The level is counted anew, so the description follows the helpers present at the moment of
  // selection.
  View()->ShowSpell(spell, SpellData(Model()->DictProvider()->D(), spell.SpellId(), LevelOf(spell)));
}

}  // namespace boss
