/*
 * Chooses the music of an arena fight and the price of fighting again, both by whether a monster
 * was requested.
 */
#include "combat/arena/ArenaCombatModel.h"

#include "combat/arena/ArenaCombat.h"
#include "framework/app/IGame.h"
#include "protocol/Common.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/audio/IGameAudio.h"
#include "session/managers/AccountsManager.h"

ArenaCombatModel::~ArenaCombatModel() = default;

PlayLists ArenaCombatModel::GetPlayList() const {
  return RequestedMonster ? PlayLists::COMBAT_WITH_MONSTER_THEME : CombatModel::GetPlayList();
}

Shared<protocol::ResourceSet> ArenaCombatModel::GetNextCombatCost() const {
  // Only a defeat by a monster has a price to resume. GameOver is read here, so the result must be
  // there first.
  if (RequestedMonster && GameOver->LoosePlayer != MyPlayer()) {
    return {};
  }
  const auto account = Dependencies()->Game->Get<AccountsManager>()->Model()->BattleAccount;
  const auto cost = RequestedMonster
                        ? RequestedMonster->GetResumeMonsterAttackCost(*account)
                        : ArenaCombat::PriceOf(RequestedArena->RequestedCombatType, *account, *User());
  // Hands out a copy, so the caller can't change the account's price through it.
  return cost ? std::make_shared<protocol::ResourceSet>(*cost) : nullptr;
}
