/*
 * Draws a skill as an icon with its value, the icon coming from the dictionaries, and hides itself
 * when a total holds no bonus.
 */
#include "clans/bosses/SkillIconValue.h"

#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(boss::SkillIconValue);

// Id 0 reads row 1 and id 4 row 5. The row is used at once, so the id must have one.
void boss::SkillIconValue::SetSkill(const Skill& skill) {
  const Dicts dicts = Game::Instance()->Get<IDictProvider>()->D();
  // The rows count from 1.
  const auto row = DictExt::GetUserSkillDic(dicts, skill.Id + 1);
  SetIconAssetId(UserSkillDicExt::GetIconAssetId(*row));
  SetValue(Skill::FormatUserSkillValue(skill.Value, true));
}

void boss::SkillIconValue::ShowTotal(const Skill& bonus, Text& label) {
  const bool hasBonus = bonus.Bonus().amount > 0;
  label.SetText(
      GameLocalization::GetValue(hasBonus ? "BOSS/ASSISTANT_BONUS_PREFIX" : "BOSS/NO_ASSISTANT_BONUS_LABEL"));
  GetObject().SetActive(hasBonus);
  if (hasBonus) {
    SetSkill(bonus);
  }
}
