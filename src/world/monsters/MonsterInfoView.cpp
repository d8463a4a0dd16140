/*
 * Fills a panel with a monster's picture, texts, rewards and the prices of attacking it or driving
 * it away. Monster and prices are set by separate calls, so a changed account needs only the
 * second.
 */
#include "world/monsters/MonsterInfoView.h"

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/monsters/MonsterData.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountDataDecorator.h"

COMPONENT(world::MonsterInfoView);

namespace world {

namespace {

void InitPrice(const ButtonWithCost& button, const Ref<Payer>& payer, const BattleAccount::Price& price) {
  // No price and a price of nothing but zeros both count as free. The button then gets an empty
  // Money, which replaces the price of the monster before.
  const bool isFree = !price || ResourceSetExt::IsZero(*price);
  button.Price().Init(payer, isFree ? Money() : Money::FromResourceSet(*price));
}

}  // namespace

void MonsterInfoView::SetMonster(const MonsterData& monster, const UserData& user, const Dicts& dicts) {
  _monsterImage->SetAssetId(AprDicExt::GetImageInfoAssetId(*monster.Apr()->Data()));
  _title->SetText(monster.Title());
  _levelCounter->SetLevel(monster.Level());
  // Difficulty and rewards depend on the user who fights; the other texts come from the monster
  // alone.
  _difficulty->SetText(GameLocalization::GetValue(monster.GetDifficultyLocaleKey(user)));
  _description->SetText(monster.Description());
  _rewards->SetRewards(monster.GetRewards(user, dicts)).Render();
}

void MonsterInfoView::SetPrices(const MonsterData& monster, const BattleAccount& account,
                                const Ref<Payer>& payer) {
  InitPrice(*_attackButton, payer, account.GetMonsterAttackCost(monster.MonsterDic()));
  InitPrice(*_kickButton, payer, account.GetMonsterKickCost(monster.MonsterDic()));
}

}  // namespace world
