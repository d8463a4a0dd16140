/*
 * Supplies the rules and data of a fight between two squads on top of the team combat base.
 * Players built here carry two flags, whose panel is the user's own and whose turn it is, and each
 * change of skills leaves behind how far the mana boost moved. The join info gives the user's own
 * id and side, so lookups by player and the question of who may cast rest on it. Texts for the
 * wait and the cost of the next fight are worked out on request.
 */
#include "competition/vortex/VortexCombatModel.h"

#include <limits>

#include "data/player/UserData.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicItemsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/Collections.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/managers/AccountsManager.h"

using namespace protocol::combat;
using GameLocalization::GetValue;

// The delta is taken before the base call, while CurrentManaBoost() still gives the old value.
// With 30 stored and 45 arriving it becomes 15, with 10 arriving it becomes -20. On the very first
// set there is nothing to compare with, so it stays 0.
void VortexCombatPlayer::SetPlayerSkills(const PlayerSkills& skills) {
  constexpr int BOOST = static_cast<int>(UserSkillsIndexes::CURRENT_MANA_BOOST_SKILL);
  if (skills.size() > BOOST && AbsoluteSkills().Count() > 0) {
    LastManaBoostDelta = skills[BOOST].absolute_value() - CurrentManaBoost();
  }
  TeamCombatPlayer::SetPlayerSkills(skills);
}

bool VortexCombatSpellData::CanUse() const {
  const Ref<CombatPlayer> player = Player;
  return player && player->CurrentHealth() > 0 && CombatSpellData::CanUse();
}
std::string VortexCombatSpellData::AnimationAssetId() const {
  return SpellDic ? SpellDicExt::GetAnimationCanvasAssetId(*SpellDic) : "";
}

std::string VortexCombatEventData::AnimationAssetId() const {
  return CombatEventDicExt::GetAnimationCanvasAssetId(*EventDic);
}

VortexCombatModel::Levels VortexCombatModel::LevelRangeForAvail(const Dicts& dicts) {
  try {
    const auto range = DictExt::GetArrayParameter(dicts, "party_combat_level_range");
    return {ValueAt(range, 0), ValueAt(range, 1)};
  } catch (const std::exception& fault) {
    // The server decides.
    Debug::LogWarning("{0}", fault.what());
    // From 0 to the largest int32_t, so a range that can't be read shuts out no level here.
    return {0, std::numeric_limits<int32_t>::max()};
  }
}

CombatTypes VortexCombatModel::CombatType() const { return PARTY_COMBAT; }

VortexCombatModel::AwaitText VortexCombatModel::GetAwaitText() const {
  return {GetValue("AWAIT_COMBAT/VORTEX/TITLE"), GetValue("AWAIT_COMBAT/VORTEX/DESCRIPTION")};
}

Shared<protocol::ResourceSet> VortexCombatModel::GetNextCombatCost() const {
  const auto accounts = Dependencies()->Game->Get<AccountsManager>();
  const auto cost = accounts->Model()->BattleAccount->GetPartyCombatCost(*User());
  // The caller gets a copy of his own, or null when there is no cost.
  return cost ? std::make_shared<protocol::ResourceSet>(*cost) : nullptr;
}

// The mages

Ref<CombatPlayer> VortexCombatModel::CreatePlayer(const Shared<PlayerInfo>& playerInfo) {
  // For the user's own entry, level and rank come from his local data. They are written into the
  // message before the base builds the player from it.
  const bool isMine = playerInfo->user_info().user_id() == JoinToCombatInfo()->my_user_id();
  if (isMine) {
    playerInfo->mutable_user_info()->set_level(User()->Level());
    playerInfo->mutable_user_info()->set_rank_id(User()->RankId());
  }
  const auto player = As<VortexCombatPlayer>(TeamCombatModel::CreatePlayer(playerInfo));
  player->IsMyPlayer = isMine;
  player->IsTurn = player->UserId() == JoinToCombatInfo()->turn_user_id();
  return player;
}

Ref<CombatEventData> VortexCombatModel::CreateCombatEventData(Row<protocol::dic::CombatEventDic> row) {
  return Make<VortexCombatEventData>(std::move(row));
}

Ref<CombatPlayer> VortexCombatModel::MyPlayer() const {
  // Empty as long as there is no join info.
  return JoinToCombatInfo() ? TryGetPlayer(JoinToCombatInfo()->my_user_id()) : Ref<CombatPlayer>();
}

TurnStates VortexCombatModel::GetTurnState(uint64_t userId) const {
  // The base is asked only about a player who is found; for others the answer is NO_TURN.
  return TryGetPlayer(userId) ? TeamCombatModel::GetTurnState(userId) : NO_TURN;
}

bool VortexCombatModel::GetSpellsEnabled(uint64_t userId) const {
  const auto player = TryGetPlayer(userId);
  // Sides are compared and the turn is not looked at. An id without a player gives false.
  return player && player->Side() == JoinToCombatInfo()->my_side();
}
