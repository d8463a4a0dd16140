// Rewards that are a number of something.

#include "data/cost/Payer.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicContestsExt.h"
#include "data/rows/DicLiveEventsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/cost/MoneyUtils.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/managers/PortalsManager.h"
#include "session/managers/ThemeDuelStateManager.h"
#include "views/rewards/RewardsRender.h"

using namespace protocol::consts;

namespace {

using List = std::vector<int64_t>;

// Relies on RewardInfo being there: SetRewards drops rewards without one, and whoever calls
// RewardBox::AddReward has to pass one that has it.
const List& Params(const RewardData& reward) { return reward.RewardInfo()->Params; }
// An empty list counts as 0, which DrawExperience skips and DrawResource still draws.
int64_t First(const RewardData& reward) { return Params(reward).empty() ? 0 : Params(reward)[0]; }

// Empty while there is no provider. The renderers test for that and then draw amounts without icon
// or title rather than nothing.
Dicts Tables() {
  const auto provider = Game::Find<IDictProvider>();
  return provider ? provider->D() : Dicts();
}

// Read in two ways: DrawResource looks a row up by its reward type, DrawResources by its position.
// A new order here would therefore give the amounts of a RESOURCES_REWARD to other resources.
constexpr std::pair<uint32_t, Resources> RESOURCES[] = {
    {CRYSTALS_REWARD, CRYSTALS},
    {DIAMONDS_REWARD, DIAMONDS},
    {ENERGY_REWARD, ENERGY},
    {NEW_RESOURCE_REWARD, ONYXES},
    {COLOSSUS_FRAGMENTS_REWARD_CLIENT_ONLY, COLOSSUS_FRAGMENTS},
};

void DrawResource(RewardBox& box, const RewardData& reward) {
  // The search isn't checked for a miss, so each type registered for DrawResource at the end of
  // the file needs its row in RESOURCES.
  const auto found = std::ranges::find(RESOURCES, reward.RewardId(), &std::pair<uint32_t, Resources>::first);
  const double amount =
      MoneyUtils::CalculateResource(found->second, static_cast<double>(First(reward)), false);
  const Dicts dicts = Tables();
  const auto row = dicts ? DictExt::GetResourcesDic(dicts, found->second) : nullptr;
  box.AddValue(Payer::UsualIcon(ToMoneyType(found->second)), StringUtils::GetNumberStringWithSpaces(amount),
               row ? TextOf(*row, row->TITLE) : "");
}

/// Several resources at once; each is drawn as if it came alone.
void DrawResources(RewardBox& box, const RewardData& reward) {
  const List& amounts = Params(reward);
  // Position i of the amounts belongs to row i of RESOURCES: {100, 0, 25} gives crystals and
  // energy, and no diamonds. A shorter list is fine, and amounts beyond the last row are ignored.
  for (size_t i = 0; i < std::min(amounts.size(), std::size(RESOURCES)); ++i) {
    if (amounts[i] != 0) {
      const auto& [type, resource] = RESOURCES[i];
      RewardInfoDecorator part(type);
      // Params holds whole numbers, so the cast drops any fraction that the calculation leaves.
      part.Params = {static_cast<int64_t>(
          MoneyUtils::CalculateResource(resource, static_cast<double>(amounts[i]), true))};
      // Goes back through the registry to DrawResource. The view is thereby recorded under the
      // single resource's type, so that RewardsRender::TryGetRender finds crystals here as well.
      box.AddReward(RewardData(part));
    }
  }
}

void DrawExperience(RewardBox& box, const RewardData& reward) {
  const int64_t amount = First(reward);
  const Dicts dicts = Tables();
  // Nothing is added for zero or less, and a line box that stays empty is hidden by RewardsRender.
  if (amount > 0) {
    const auto row =
        dicts ? DictExt::GetExperienceDic(dicts, reward.RewardId() == PREMIUM_EXP_REWARD ? 2 : 1) : nullptr;
    box.AddValue(row ? ExperienceDicExt::GetIcon32AssetId(*row) : "", std::to_string(amount),
                 row ? ExperienceDicExt::GetTitle(*row) : "");
  }
}

void DrawRatingPoints(RewardBox& box, const RewardData& reward) {
  const List& points = Params(reward);
  const Dicts dicts = Tables();
  // Each position is a kind of rating, and the rows' ids start at 1: {0, 50} skips the first kind
  // and draws 50 with the icon and title of row 2.
  for (uint32_t i = 0; i < points.size(); ++i) {
    if (points[i] > 0) {
      const auto row = dicts ? DictExt::GetUserRatingKindDic(dicts, i + 1) : nullptr;
      box.AddValue(row ? UserRatingKindDicExt::GetIcon32AssetId(*row) : "", std::to_string(points[i]),
                   row ? UserRatingKindDicExt::GetTitle(*row) : "");
    }
  }
}

void DrawThemeDuelPoints(RewardBox& box, const RewardData& reward) {
  const auto event = Game::Find<ThemeDuelStateManager>();
  // Outside of a duel there is no row; the points are then drawn without an icon.
  const auto row = event ? event->CurrentThemeDuel() : nullptr;
  for (const int64_t points : Params(reward)) {
    if (points > 0) {
      // No title is passed, so AddValue leaves the tooltip off.
      box.AddValue(row ? ThemeDuelDicExt::GetIcon32AssetId(*row) : "", std::to_string(points));
    }
  }
}

void DrawPortalCurrency(RewardBox& box, const RewardData& reward) {
  const auto portals = Game::Find<PortalsManager>();
  const auto row = portals ? portals->GetConfig() : nullptr;
  for (const int64_t amount : Params(reward)) {
    if (amount > 0) {
      const std::string text = std::to_string(amount);
      // The same number is either put into the localized probability text or shown bare, depending
      // on the list's own setting and not on the reward.
      box.AddValue(row ? PortalDicExt::GetCurrencyIcon32(*row) : "",
                   box.Render().ShowsPortalChances()
                       ? StringExt::Replacer(GameLocalization::GetValue("PORTALS/PROBABILITY"),
                                             {{"probability", text}})
                       : text);
    }
  }
}

// Constructing an Entry registers it, so these objects are used although nothing refers to them by
// name. They stand at namespace scope because the registry keeps their addresses.
const RewardRenderers::Entry resource({CRYSTALS_REWARD, DIAMONDS_REWARD, ENERGY_REWARD, NEW_RESOURCE_REWARD,
                                       COLOSSUS_FRAGMENTS_REWARD_CLIENT_ONLY},
                                      RewardPlace::LINE, DrawResource);
const RewardRenderers::Entry resources({RESOURCES_REWARD}, RewardPlace::LINE, DrawResources);
const RewardRenderers::Entry experience({EXP_REWARD, PREMIUM_EXP_REWARD}, RewardPlace::LINE, DrawExperience);
const RewardRenderers::Entry ratingPoints({RATING_POINTS}, RewardPlace::LINE, DrawRatingPoints);
const RewardRenderers::Entry duelPoints({THEMEDUEL_POINTS_REWARD}, RewardPlace::LINE, DrawThemeDuelPoints);
const RewardRenderers::Entry portalCurrency({PORTAL_CURRENCY_REWARD}, RewardPlace::LINE, DrawPortalCurrency);

}  // namespace
