/*
 * Adds to a spell's tooltip a row for each assistant whose cult has the spell, with his name,
 * avatar and skills. HandleModifiers lets the base draw first, then makes the rows, and SetData
 * fills each.
 */
#include "clans/bosses/fight/BossCombatSpellToolTipView.h"

#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModBoss.pb.h"

COMPONENT(boss::MercenarieRowView);
COMPONENT(boss::BossCombatSpellToolTipView);

namespace boss {

void MercenarieRowView::SetData(const TeamAssistantData& data) {
  const auto& user = data.UserData();
  _title->SetText(user->Nick());
  _avatar->SetData(user->Apr());
  const Dicts dicts = Game::Instance()->Get<IDictProvider>()->D();
  for (const auto& [id, skill] : SkillCollection(data.RawMercenaryInfo()->skill_bonuses())) {
    // The zero test comes first and spares the lookup; a skill without a row is left out too.
    const auto row = skill.IsZero() ? nullptr : DictExt::GetUserSkillDic(dicts, id);
    if (row) {
      _skillRowTemplate.Make(_skillsContainer.Get())
          ->SetText(UserSkillDicExt::GetTitle(*row) + ": +" + skill.ToFormattedString());
    }
  }
}

void BossCombatSpellToolTipView::HandleModifiers(const CombatSpellData& spell) {
  CombatSpellToolTipView::HandleModifiers(spell);
  // Throws std::bad_cast for any other kind of spell, so this view needs those of
  // BossCombatSpellDataFactory.
  const auto& assistants = dynamic_cast<const BossCombatSpellData&>(spell).Assistants;
  _mercenariesContainerRoot->SetActive(!assistants.empty());
  for (const auto& assistant : assistants) {
    _mercenariesTemplate.Make(_mercenariesContainer.Get())->SetData(*assistant);
  }
}

}  // namespace boss
