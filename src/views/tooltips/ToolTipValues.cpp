/*
 * Answers what a tooltip asks of a monster by passing the question to its MonsterData. The isle's
 * variant first looks for a horde row and lets that give title and description, and falls back to
 * the base class when there is none. Level and difficulty aren't overridden there, so they stay
 * those of the single monster.
 */
#include "views/tooltips/ToolTipValues.h"

#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/rows/DicBossExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/DicBoss.pb.h"
#include "protocol/DicPlayer.pb.h"

namespace {

Row<protocol::dic::HordeDic> HordeOf(const MonsterData& monster) {
  return DictExt::TryGetHordeDic(Game::Instance()->Get<IDictProvider>()->D(),
                                 monster.MonsterDic()->monster_id());
}

}  // namespace

AbstractMonsterToolTipVO::AbstractMonsterToolTipVO(Ref<MonsterData> monster, Ref<UserData> loggedUser)
    : _monster(std::move(monster)), _loggedUser(std::move(loggedUser)) {}
// Defined here, where MonsterData and UserData are complete types; the header only declares them.
AbstractMonsterToolTipVO::~AbstractMonsterToolTipVO() = default;

uint32_t AbstractMonsterToolTipVO::GetLevel() const { return _monster->Level(); }
std::string AbstractMonsterToolTipVO::GetTitle() const { return _monster->Title(); }
std::string AbstractMonsterToolTipVO::GetDescription() const { return _monster->Description(); }
// Depends on who is logged in, so _loggedUser must not be null here; the other getters don't touch
// it.
std::string AbstractMonsterToolTipVO::GetDifficultyLocaleKey() const {
  return _monster->GetDifficultyLocaleKey(*_loggedUser);
}

std::string IslandMonsterToolTipVO::GetTitle() const {
  const auto horde = HordeOf(*Monster());
  return horde ? HordeDicExt::GetTitle(*horde) : AbstractMonsterToolTipVO::GetTitle();
}

std::string IslandMonsterToolTipVO::GetDescription() const {
  const auto horde = HordeOf(*Monster());
  return horde ? HordeDicExt::GetDescription(*horde) : AbstractMonsterToolTipVO::GetDescription();
}
