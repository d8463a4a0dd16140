/*
 * Finds pictures, amounts and looks for rewards, and fills the small views that show prizes and
 * jackpots. One table ties each money reward to its resource, wheel symbol and look; a reward that
 * is not in it counts as a thing and takes its picture from the reward dictionary. Prizes and
 * jackpots enter the same renderer by different Init overloads, which both end in Show. The
 * dictionaries are fetched through the running game on each lookup.
 */
#include "liveops/smallgames/PrizeViews.h"

#include <algorithm>

#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicSmallGamesExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/motion/Tween.h"
#include "engine/text/CultureInfo.h"
#include "engine/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/config/UIResourceConsts.h"
#include "framework/cost/MoneyUtils.h"
#include "framework/text/StringUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicSmallGames.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "views/players/UserView.h"

using namespace protocol::consts;
using namespace protocol::small_games;

namespace {

// One kind of money. A reward type without a row in the table below is drawn as a thing, and
// ResourceOf gives nothing for it.
struct Prize {
  uint32_t RewardType;
  Resources Resource;
  SlotMachineSymbol Symbol;
  const char* Look;
};
constexpr Prize PRIZES[] = {
    {CRYSTALS_REWARD, CRYSTALS, CRYSTAL_SYMBOL, "item-violet"},
    {DIAMONDS_REWARD, DIAMONDS, DIAMOND_SYMBOL, "item-blue"},
    {ENERGY_REWARD, ENERGY, ENERGY_SYMBOL, "item-gold"},
    {NEW_RESOURCE_REWARD, ONYXES, ONYX_SYMBOL, "item-grey"},
};
constexpr const char* THINGS_LOOK = "item-green";

/// Null for all but money.
const Prize* MoneyPrize(const protocol::RewardInfo& reward) {
  const auto* prize = std::ranges::find(PRIZES, reward.reward_id(), &Prize::RewardType);
  return prize == std::end(PRIZES) ? nullptr : prize;
}

Dicts Tables() { return Game::Instance()->Get<IDictProvider>()->D(); }

/// Things of a group are whichever they may be.
std::string AmountOf(const protocol::RewardInfo& reward) {
  // No params means no number. A group with several params gets none either, while a group with a
  // single one still shows it.
  if (reward.params().empty() || (reward.reward_id() == ARTIKUL_GROUP_REWARD && reward.params_size() > 1)) {
    return {};
  }
  const Prize* prize = MoneyPrize(reward);
  const double amount = reward.params(0);
  // Money passes through CalculateResource before it is shortened; other amounts are shortened as
  // they come.
  return StringUtils::GetShortNumberString(
      prize ? MoneyUtils::CalculateResource(prize->Resource, amount, false) : amount);
}

}  // namespace

std::string SlotPrizes::SymbolIcon(uint32_t symbolId) {
  const Dicts dicts = Tables();
  if (symbolId == UNKNOWN_SYMBOL) {
    return DictExt::GetUIResourceAssetId(dicts, UIResourceConsts::SLOT_MACHINE_QUESTION);
  }
  const auto row = DictExt::GetSlotMachineSymbolDic(dicts, symbolId);
  // An id without a row gives an empty icon id rather than an error.
  return row ? SlotMachineSymbolDicExt::GetIconAssetId(*row) : "";
}

std::string SlotPrizes::IconOf(const protocol::RewardInfo& reward) {
  if (const Prize* prize = MoneyPrize(reward)) {
    return SymbolIcon(prize->Symbol);
  }
  const auto row = DictExt::GetRewardDic(Tables(), reward.reward_id());
  return row ? RewardDicExt::GetIconAssetId(*row) : "";
}

std::optional<Resources> SlotPrizes::ResourceOf(const protocol::RewardInfo& reward) {
  const Prize* prize = MoneyPrize(reward);
  return prize ? std::optional(prize->Resource) : std::nullopt;
}

void SmallGamesResourceRenderer::Init(const Money& resource) {
  // The text is formatted with the invariant culture, so it does not vary with the player's
  // locale. A resource without a row gets an empty icon id.
  const auto row = DictExt::GetResourcesDic(Tables(), ToResource(resource.Type()));
  Show(row ? ResourcesDicExt::GetIcon64AssetId(*row) : "",
       ToText(resource.Value(), "", CultureInfo::Invariant()));
}

void SmallGamesResourceRenderer::Init(const protocol::RewardInfo& rewardInfo) {
  Show(SlotPrizes::IconOf(rewardInfo), AmountOf(rewardInfo));
}

void SmallGamesResourceRenderer::Show(const std::string& icon, const std::string& value) {
  _icon->SetAssetId(icon);
  _value->SetText(value);
  if (_plate) {
    _plate->SetActive(!value.empty());
  }
}

void RewardsDisplay::DisplayRewards(const Rewards& rewards) {
  _contentParent->DestroyChildren();
  _emptyNote->SetActive(rewards.empty());
  // Goes backwards, so the last prize becomes the first child and also appears first. With three
  // prizes, i runs 2, 1, 0 and the delays are 0, 0.08 and 0.16 seconds.
  for (int i = rewards.size() - 1; i >= 0; --i) {
    const auto prize = _resourceRendererTemplate.Make(_contentParent.Get());
    const Prize* money = MoneyPrize(rewards[i]);
    prize->GetRect().SetLook(money ? money->Look : THINGS_LOOK);
    prize->Init(rewards[i]);
    // Starts from nothing, so a prize stays unseen until its delay is over; OUT_BACK then grows it
    // slightly past full size before it settles.
    prize->GetObject().SetLocalScale(0);
    Tween::Scale(prize, 1, 0.35f)
        .Ease(Ease::OUT_BACK)
        .Delay(0.08f * static_cast<float>(rewards.size() - 1 - i));
  }
}

void JackpotInfoView::SetJackpotInfo(const SmallGamesModel::JackpotInfo& info) {
  _userView->SetUserData(info.User);
  _nickname->SetText(info.Nickname);
  _date->SetText(info.DateString);
  _resourceRenderer->Init(info.Resources);
  GetObject().SetActive(true);
}

// Any type other than DIAMOND_MACHINE goes to the onyx view, so pass only one of the two machines.
void LastJackpotsView::SetJackpot(SlotMachineType type, const SmallGamesModel::JackpotInfo& info) {
  (type == DIAMOND_MACHINE ? _diamondJackpot : _onyxJackpot)->SetJackpotInfo(info);
}

COMPONENT(SmallGamesResourceRenderer);
COMPONENT(RewardsDisplay);
COMPONENT(JackpotInfoView);
COMPONENT(LastJackpotsView);
