/*
 * Fills a list with one row for each configured stone kind, once, when the component starts. A
 * routine takes the kinds in their configured order, waits for each sprite, looks up the stone's
 * table entry and writes its amount. Without tables or a game field no row is made.
 */
#include "combat/scene/StoneValuesWidgetView.h"

#include <cstdlib>

#include "combat/field/GameFieldComponent.h"
#include "data/skills/Skills.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/DicColossus.pb.h"
#include "protocol/ModCombat.pb.h"

namespace {

// An index outside the list counts as 0, so a stone with skills for one side only still gets a
// sum.
int64_t AmountAt(const google::protobuf::RepeatedField<uint64_t>& skills, int index) {
  return index >= 0 && index < skills.size()
             ? protocol::UnpackSkillBonus(static_cast<uint32_t>(skills[index])).amount
             : 0;
}

}  // namespace

void StoneValuesWidgetView::Start() { StartRoutine(ShowRows()); }

Task<> StoneValuesWidgetView::ShowRows() {
  const auto dicts = Game::Find<IDictProvider>();
  for (size_t i = 0; dicts && _gameField && i < _stoneSkillSpriteConfigs.Count(); ++i) {
    const auto& config = _stoneSkillSpriteConfigs[i];
    const auto& skin = _gameField->StoneSkin();
    // A sprite that is late holds back the rows after it too, which keeps their order.
    co_await Until([&] { return static_cast<bool>(skin.TryGetSprite(config.StonesType)); });
    const auto stone = DictExt::GetStoneDic(dicts->D(), static_cast<uint32_t>(*config.StonesType));
    if (!stone) {
      continue;
    }
    const auto row = _rowTemplate.Make(_owner.Get());
    row->StoneImg().SetSprite(skin.TryGetSprite(config.StonesType));
    row->SkillImg().SetSprite(config.SkillSprite);
    // The sign is dropped: -3 for the opponent and 0 for the own side show as 3.
    const int64_t value = AmountAt(stone->user_skills(), config.Skillndex) +
                          AmountAt(stone->opp_user_skills(), config.Skillndex);
    row->ValueField().SetText(std::to_string(std::abs(value)));
  }
}

COMPONENT(StoneValuesWidgetRowView);
COMPONENT(StoneValuesWidgetView);
