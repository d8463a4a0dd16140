#include "clans/bosses/SkillIconValue.h"

#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(boss::SkillIconValue);

void boss::SkillIconValue::SetSkill(const Skill& skill) {
  const Dicts dicts = Game::Instance()->Get<IDictProvider>()->D();
  // The rows count from 1.
  const auto row = DictExt::GetUserSkillDic(dicts, skill.Id + 1);
  SetIconAssetId(UserSkillDicExt::GetIconAssetId(*row));
  SetValue(Skill::FormatUserSkillValue(skill.Value, true));
}
