/*
 * Connects callers that don't know the player's classes to the current player, through functions
 * registered in FeatureCalls and DevMenuCalls. Registration happens while the program's globals
 * are initialised, before a game exists, so the functions look the player up anew at each call and
 * keep no reference. Without a player they give a neutral answer, such as 0, an empty text or
 * null, or do nothing.
 */
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/Random.h"
#include "framework/app/Game.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/DicProfile.pb.h"
#include "session/managers/ITutorialManager.h"
#include "session/user/UserManager.h"
#include "ui/dev/DevMenuCalls.h"
#include "ui/windows/BaseDialogWindow.h"

namespace {

/// None without a game, and until the player is known.
Ref<UserManager> Find() {
  const auto manager = Game::Find<UserManager>();
  // The functions below use Model() unchecked, so a manager without one has to count as absent.
  return manager && manager->Model() ? manager : Ref<UserManager>();
}

uint64_t UserId() {
  if (const auto player = Find()) {
    return player->User()->UserId();
  }
  // Until the player is known the tutorial's user stands in for him; 0 means that there is
  // neither.
  const auto tutorial = Game::Find<ITutorialManager>();
  const auto stranger = tutorial ? tutorial->GetUser() : Ref<UserData>();
  return stranger ? stranger->UserId() : 0;
}
Shared<const protocol::auth::BanInfo> BanInfo() {
  const auto player = Find();
  return player ? player->Model()->BanInfo : nullptr;
}
void PayOffBan() {
  if (const auto player = Find()) {
    player->Controller()->PayoffBan();
  }
}

std::shared_ptr<const PriceHolder> PriceForPlayer(const protocol::ResourceSet& price) {
  const auto player = Find();
  // Without a player the price is still built, with a null payer.
  return std::make_shared<PriceHolder>(PriceHolder{std::make_shared<Money>(Money::FromResourceSet(price)),
                                                   player ? player->Payer() : Ref<BalancePayer>()});
}

uint32_t ShoppingLevelsDiff() {
  const auto player = Find();
  // A level without a row counts as a difference of 0.
  const auto row =
      player ? DictExt::GetShoppingDiff(player->Model()->Dictionaries()->D(), player->User()->Level())
             : nullptr;
  return row ? row->levels_diff() : 0;
}
std::string MedalTitle(uint32_t medalId) {
  const auto player = Find();
  const auto row = player ? DictExt::GetMedalDic(player->Model()->Dictionaries()->D(), medalId) : nullptr;
  return row ? MedalDicExt::GetTitle(*row) : std::string();
}

double RealMoney() {
  const auto player = Find();
  // Money can be null, as it is set from the server's balance answer.
  const auto money = player ? player->User()->Money() : nullptr;
  return money ? money->money_real() : 0;
}
uint32_t Level() {
  const auto player = Find();
  return player ? player->User()->Level() : 0;
}
std::string RandomAppearanceImage() {
  const auto player = Find();
  const Dicts dicts = player ? player->Model()->Dictionaries()->D() : Dicts();
  // Checked first, because an empty table has no index to draw; with 5 rows the draw is 0 to 4.
  return dicts && dicts->aprs_size() > 0
             ? AprDicExt::GetImageListAssetId(dicts->aprs(Random::Below(dicts->aprs_size())))
             : std::string();
}
void BuyNextLevel() {
  if (const auto player = Find()) {
    player->Controller()->BuyNextLevel();
  }
}

const bool ARE_DONE = [] {
  FeatureCalls::Get().UserId = UserId;
  FeatureCalls::Get().BanInfo = BanInfo;
  FeatureCalls::Get().PayOffBan = PayOffBan;
  FeatureCalls::Get().PriceForPlayer = PriceForPlayer;
  FeatureCalls::Get().ShoppingLevelsDiff = ShoppingLevelsDiff;
  FeatureCalls::Get().MedalTitle = MedalTitle;
  DevMenuCalls::Get().RealMoney = RealMoney;
  DevMenuCalls::Get().Level = Level;
  DevMenuCalls::Get().RandomAppearanceImage = RandomAppearanceImage;
  DevMenuCalls::Get().BuyNextLevel = BuyNextLevel;
  return true;
}();

}  // namespace
