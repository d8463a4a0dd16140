#include "world/monsters/IslandMonsterToolTipView.h"

#include "data/rows/DicBossExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicBoss.pb.h"
#include "protocol/DicPlayer.pb.h"

using GameLocalization::GetValue;
using StringExt::Replacer;

COMPONENT(world::IslandMonsterToolTipView);

namespace world {

void IslandMonsterToolTipView::HandleDataChanged() {
  const auto& [monster, user] = Data();
  if (!monster || !monster->HasMonster()) {
    return;
  }
  // Who leads a horde speaks for it.
  const auto dicts = Game::Instance()->Get<IDictProvider>()->D();
  const auto horde = DictExt::TryGetHordeDic(dicts, monster->MonsterDic()->monster_id());
  _title->SetText(horde ? HordeDicExt::GetTitle(*horde) : monster->Title());
  _subTitle->SetText(Replacer(GetValue("LEVEL_WHIT_VALUE"), {{"value", std::to_string(monster->Level())}}));
  _description->SetText(horde ? HordeDicExt::GetDescription(*horde) : monster->Description());
  _subDescription->SetText(Replacer(GetValue("TOOL_TIP/ISLE_MONSTER/COMPLEXITY"),
                                    {{"value", GetValue(monster->GetDifficultyLocaleKey(*user))}}));
}

}  // namespace world
