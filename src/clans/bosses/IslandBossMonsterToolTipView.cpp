/*
 * Fills a boss's tooltip from his model: the upper part is built from his monster's row and the
 * player, the requirements from the restrictions of his category. Without data both parts stay as
 * they are.
 */
#include "clans/bosses/IslandBossMonsterToolTipView.h"

#include "data/monsters/MonsterData.h"
#include "data/tables/IDictProvider.h"
#include "protocol/Common.pb.h"
#include "protocol/DicBoss.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/requirements/RequirementsInfoProvider.h"

COMPONENT(boss::IslandBossMonsterToolTipView);

void boss::IslandBossMonsterToolTipView::HandleDataChanged() {
  if (const auto& model = Data()) {
    const BossInfo& info = *model->BossInfo();
    _monsterToolTipView->SetData(Make<IslandBossMonsterToolTipVO>(
        MonsterData::Create(info.MonsterDic->monster_id(), {}, *model->DictProvider()), model->User()));
    _requirementsView->SetData(
        Make<RequirementsInfoProvider>(model->User(), model->User(), info.BossCategoryDic->restrictions()));
  }
}
