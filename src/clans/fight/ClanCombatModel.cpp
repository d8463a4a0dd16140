/*
 * Keeps the fighters of both clans in two rows, indexed by whether the side is the player's own.
 * Newcomers join at the back, the front ones fight, and each round sends them to the back. Whoever
 * is removed may be remembered as the last of his side, so that a result can still name somebody
 * when a row is empty. The join info tells which side is the own one, so it has to be set before
 * players are added. In view mode the front fighter of the own row stands in for the player.
 */
#include "clans/fight/ClanCombatModel.h"

#include <algorithm>

#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/requirements/RequirementsManager.h"

using namespace protocol::combat;

std::string ClanCombatSpellData::AnimationAssetId() const {
  return SpellDic ? SpellDicExt::GetAnimationCanvasAssetId(*SpellDic) : "";
}
std::string ClanCombatEventData::AnimationAssetId() const {
  return AssetOf(*EventDic, EventDic->ANIMATION_CANVAS);
}

clans::GameOverData::GameOverData() : Reason(protocol::clanWar::UNKNOWN_CLAN_WAR_FINISH_REASON) {
  CombatType = CLAN_COMBAT;
}

ClanCombatModel::ClanCombatModel(Ref<CombatDependencies> dependencies, Ref<BackTime> awaitCombatBackTime,
                                 Ref<UserData> loggedUser, Ref<UserData> user)
    : TeamCombatModel(std::move(dependencies), std::move(awaitCombatBackTime), std::move(loggedUser),
                      std::move(user)) {}

// The war

Shared<IClanWars::ActiveWar> ClanCombatModel::ActiveWar() const {
  const auto wars = Dependencies()->Game->Get<IClanWars>();
  return wars ? wars->TryGetActiveWar() : Shared<IClanWars::ActiveWar>();
}
bool ClanCombatModel::IsWarActive() const {
  const auto war = ActiveWar();
  return war && war->war_info().war_state() == protocol::clanWar::WAR_STATE_ACTIVE;
}
void ClanCombatModel::RequestUpdateActiveWar() {
  if (const auto wars = Dependencies()->Game->Get<IClanWars>()) {
    wars->RequestUpdateActiveWar();
  }
}

uint32_t ClanCombatModel::JointRequirementId() const {
  return static_cast<uint32_t>(
      DictExt::GetIntParameter(Dependencies()->DictProvider->D(), "join_requirement_id"));
}
bool ClanCombatModel::JoinAvail() const {
  const auto requirements = Dependencies()->Game->Get<RequirementsManager>();
  // Without a requirements manager joining is allowed. So false also means that there is a
  // manager, and `TryRequestCombat` uses it unchecked in that case.
  return !requirements || requirements->Check(JointRequirementId(), User());
}

Shared<protocol::ResourceSet> ClanCombatModel::GetNextCombatCost() const {
  // An empty set is a cost of nothing; null means that the war isn't active and there is no cost
  // to tell.
  return IsWarActive() ? std::make_shared<protocol::ResourceSet>() : Shared<protocol::ResourceSet>();
}

// The fighters

bool ClanCombatModel::IsOwnSide(uint32_t side) const {
  // Before the join info is there, this is false for both sides, and everybody would be sorted
  // into the enemy row.
  return JoinToCombatInfo() && side == JoinToCombatInfo()->my_side();
}

Ref<CombatPlayer> ClanCombatModel::MyPlayer() const {
  const auto& own = PlayersOf(true);
  if (IsViewMode) {
    return own.empty() ? Ref<CombatPlayer>() : own.front();
  }
  // Null once he has been removed from the row; `FighterOf` then turns to `_last`.
  const auto found = std::ranges::find(own, User()->UserId(), &CombatPlayer::UserId);
  return found == own.end() ? Ref<CombatPlayer>() : *found;
}

Ref<CombatPlayer> ClanCombatModel::CreatePlayer(const Shared<PlayerInfo>& playerInfo) {
  const auto player = TeamCombatModel::CreatePlayer(playerInfo);
  As<ClanCombatPlayer>(player)->IsMyPlayer = player->UserId() == User()->UserId();
  // `RemovePlayer` leaves this reference alone, so the enemy's clan and the result of the war can
  // still be taken from a fallen golem.
  if (playerInfo->user_type() == GOLEM && !IsOwn(*player)) {
    _enemyGolem = player;
  }
  // Fills a gap only: clan data that the user has already isn't replaced by that of the message.
  if (!player->User()->ClanData && playerInfo->has_clan_info()) {
    player->User()->ClanData =
        world::ClanData::Create(Shared<protocol::ClanInfo>(playerInfo, playerInfo->mutable_clan_info()),
                                Dependencies()->DictProvider->D());
  }
  return player;
}

Ref<CombatEventData> ClanCombatModel::CreateCombatEventData(Row<protocol::dic::CombatEventDic> row) {
  return Make<ClanCombatEventData>(std::move(row));
}

Ref<CombatPlayer> ClanCombatModel::AddPlayer(const Shared<PlayerInfo>& playerInfo) {
  const auto player = TeamCombatModel::AddPlayer(playerInfo);
  _rows[IsOwn(*player)].push_back(player);
  return player;
}

Ref<CombatPlayer> ClanCombatModel::RemovePlayer(uint64_t userId) {
  const auto player = TeamCombatModel::RemovePlayer(userId);
  if (player) {
    // The row decides, not the side number: whoever isn't found in the own row is treated as an
    // enemy.
    const bool isOwn = std::ranges::count(_rows[true], player) != 0;
    std::erase(_rows[isOwn], player);
    // The player himself stays for the result.
    if (!isOwn || !_last[isOwn] || !As<ClanCombatPlayer>(_last[isOwn])->IsMyPlayer) {
      // If the player falls and a clanmate after him, `_last[true]` still holds the player. On the
      // enemy side each removal replaces the one before.
      _last[isOwn] = player;
    }
  }
  return player;
}

Ref<CombatPlayer> ClanCombatModel::FighterOf(bool isOwn) const {
  if (const auto player = isOwn ? MyPlayer() : Ref<CombatPlayer>()) {
    return player;
  }
  // A fallen player is preferred to clanmates who still stand, since the result is his. For the
  // enemy this is false, and the front of the row comes first.
  const bool isFallen = isOwn && _last[isOwn] && As<ClanCombatPlayer>(_last[isOwn])->IsMyPlayer;
  return isFallen || _rows[isOwn].empty() ? _last[isOwn] : _rows[isOwn].front();
}

Ref<world::ClanData> ClanCombatModel::ClanOf(bool isOwn) const {
  const auto& row = _rows[isOwn];
  // An empty own row can fall back on the player's clan. There is no such source for the enemy,
  // hence null.
  return !row.empty() ? row.front()->User()->ClanData : isOwn ? User()->ClanData : Ref<world::ClanData>();
}

ClanCombatModel::Fighters ClanCombatModel::MovePlayers() {
  Fighters moved;
  for (const bool isOwn : {true, false}) {
    auto& row = _rows[isOwn];
    if (row.size() > 1) {
      // A, B, C becomes B, C, A, and `row.back()` is then A, who has just fought. A lone fighter
      // stays in front and isn't reported as moved.
      std::ranges::rotate(row, row.begin() + 1);
      moved.push_back(row.back());
    }
  }
  return moved;
}

TurnStates ClanCombatModel::GetTurnState(uint64_t userId) const {
  const TurnStates state = TeamCombatModel::GetTurnState(userId);
  // Just this one state is replaced for a watcher; the others pass unchanged.
  return IsViewMode && state == MY_TURN ? LEFT_PLAYER : state;
}
bool ClanCombatModel::GetSpellsEnabled(uint64_t userId) const {
  return !IsViewMode && TeamCombatModel::GetSpellsEnabled(userId);
}
