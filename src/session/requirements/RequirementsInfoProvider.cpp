/*
 * Turns a price, restrictions and materials into titled groups of rows for display, in that order.
 * Ids are resolved through the static dictionaries, and what they lack gets no row. The amounts
 * shown come from whoever is logged in, even when the requirement is looked at for another user.
 * For that reason restriction and item rows get a verdict only when both users are the same.
 */
#include "session/requirements/RequirementsInfoProvider.h"

#include <fmt/format.h>

#include <algorithm>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/InventoryManager.h"
#include "session/requirements/RequirementsManager.h"

namespace {

/// "" stands for the usual title.
std::optional<std::string> TitleOr(const std::optional<std::string>& title, const char* usualKey) {
  // Three cases: an empty text becomes the localized usual title, any other text is kept, and no
  // value stays no value, which means no title.
  return title && title->empty() ? GameLocalization::GetValue(usualKey) : title;
}

Dicts CurrentDicts() { return Game::Instance()->Get<IDictProvider>()->D(); }

}  // namespace

// The price is copied into a message of its own, so the rows can share it after the caller's
// message is gone.
CostRequirementsInfoProvider::CostRequirementsInfoProvider(Ref<IBalanceSource> balanceSource,
                                                           Ref<UserData> loggedUser,
                                                           const protocol::ResourceSet& cost)
    : AbstractInformationProvider(std::move(loggedUser)),
      _balanceSource(std::move(balanceSource)),
      _cost(std::make_shared<protocol::ResourceSet>(cost)) {}
CostRequirementsInfoProvider::~CostRequirementsInfoProvider() = default;

InformationRows CostRequirementsInfoProvider::GetRows() const {
  // Something free gives no rows at all, so its title does not appear either.
  if (ResourceSetExt::IsZero(*_cost)) {
    return {};
  }
  auto row = Make<ValueRow>();
  row->Price = _cost;
  row->User = LoggedUser();
  row->BalanceSource = _balanceSource;
  InformationRows rows;
  AddGroup(rows, TitleOr(CostTitle, "REQUIREMENTS/COST"), {row});
  return rows;
}

RequirementsInfoProvider::RequirementsInfoProvider(Ref<UserData> user, Ref<UserData> loggedUser,
                                                   Restrictions restrictions, Materials materials,
                                                   Ref<CostRequirementsInfoProvider> costProvider)
    : AbstractUserInformationProvider(std::move(user), std::move(loggedUser)),
      _restrictions(std::move(restrictions)),
      _materials(std::move(materials)),
      _costProvider(std::move(costProvider)) {}

RequirementsInfoProvider::~RequirementsInfoProvider() = default;

InformationRows RequirementsInfoProvider::GetRows() const {
  InformationRows rows;
  // The price part is optional; without a provider the rows begin with the restrictions.
  if (_costProvider) {
    Add(rows, _costProvider->GetRows());
  }
  AddGroup(rows, TitleOr(RestrictionsTitle, "REQUIREMENTS/RESTRICTIONS"), GetRestrictionRows());
  AddGroup(rows, TitleOr(MaterialsTitle, "REQUIREMENTS/MATERIALS"), GetMaterialRows());
  return rows;
}

InformationRows RequirementsInfoProvider::GetRestrictionRows() const {
  const Dicts dicts = CurrentDicts();
  InformationRows rows;
  for (const protocol::RestrictionInfo& restriction : _restrictions) {
    const auto trigger = DictExt::GetTriggerDic(dicts, static_cast<uint32_t>(restriction.trigger_id()));
    // Only the row is left out: RequirementsManager checks a restriction by its counter and does
    // not need the trigger's description.
    if (!trigger) {
      DictExt::LogGetWarning(static_cast<uint32_t>(restriction.trigger_id()), "Triggers");
      continue;
    }
    const int64_t value = LoggedUser()->Triggers()->TryGetValue(restriction.trigger_id())->value();
    const int64_t lower = restriction.lower_bound();
    // Progress is capped at the goal, so the remainder never falls below 0: with a lower bound of
    // 10, a counter of 3 shows 3 and 7 remaining, and a counter of 12 shows 10 and 0 remaining.
    const int64_t current = std::min(value, lower);
    const auto write = [](int64_t number) {
      return StringUtils::GetNumberStringWithSpaces(static_cast<double>(number));
    };
    auto row = Make<ValueRow>(StringExt::Replacer(TriggerDicExt::GetDescription(*trigger),
                                                  {{"total", write(lower)},
                                                   {"current", write(current)},
                                                   {"remain", write(lower - current)},
                                                   {"lower_bound", write(lower)},
                                                   {"upper_bound", write(restriction.upper_bound())}}));
    // The counter belongs to the logged user, so it says nothing about whether another user
    // passes; the row then keeps its default validity.
    if (User() == LoggedUser()) {
      // The verdict needs the uncapped counter. With bounds 10 to 11 and a counter of 12, the
      // capped 10 would pass although 12 is too high.
      row->IsValid = RequirementsManager::CheckRestriction(restriction, value);
    }
    rows.push_back(std::move(row));
  }
  return rows;
}

InformationRows RequirementsInfoProvider::GetMaterialRows() const {
  InformationRows items;
  // Medals are gathered apart, so they follow the items however the materials are mixed.
  InformationRows medals;
  for (const protocol::RewardInfo& material : _materials) {
    const auto& params = material.params();
    if (material.reward_id() == protocol::consts::REMOVE_MATERIAL) {
      // Params are pairs of item id and amount: 7, 2, 9, 1 asks for two of item 7 and one of item
      // 9. A last id without an amount is ignored, and the bound keeps the read of i + 1 inside
      // the list.
      for (int i = 0; i + 1 < params.size(); i += 2) {
        AddItem(params[i], params[i + 1], items);
      }
    } else if (material.reward_id() == protocol::consts::RESET_MEDALS_REWARD) {
      // Here each param is a medal id by itself, without amounts.
      for (const uint32_t medalId : params) {
        AddMedal(medalId, medals);
      }
    }
  }
  Add(items, medals);
  return items;
}

void RequirementsInfoProvider::AddItem(uint32_t artikulId, uint32_t needed, InformationRows& rows) const {
  const auto artikul = DictExt::GetArtikul(CurrentDicts(), artikulId);
  // An unknown item is passed over without the warning that triggers and medals get.
  if (!artikul) {
    return;
  }
  // The inventory holds the items of whoever plays, which is why the verdict below depends on the
  // two users being the same.
  const uint32_t held = Game::Instance()->Get<InventoryManager>()->GetArtikulCount(artikulId);
  auto row = Make<ValueRow>(ArtikulDicExt::GetTitle(*artikul), fmt::format("{}/{}", held, needed));
  row->IconAssetId = ArtikulDicExt::GetIconAssetId(*artikul);
  if (User() == LoggedUser()) {
    row->IsValid = held >= needed;
  }
  rows.push_back(std::move(row));
}

void RequirementsInfoProvider::AddMedal(uint32_t medalId, InformationRows& rows) const {
  const auto medal = DictExt::GetMedalDic(CurrentDicts(), medalId);
  if (!medal) {
    DictExt::LogGetWarning(medalId, "Medals");
    return;
  }
  // A medal is either owned or not, so its progress is 0/1 or 1/1. Unlike an item row, this one
  // gets its verdict whoever the requirement is looked at for.
  const bool isOwned =
      std::ranges::any_of(LoggedUser()->Medals, [&](const auto& own) { return own->medal_id() == medalId; });
  auto row = Make<ValueRow>(MedalDicExt::GetTitle(*medal), isOwned ? "1/1" : "0/1");
  row->IsValid = isOwned;
  rows.push_back(std::move(row));
}

InformationRows RequirementsInfoProviderWhitCommonTitle::GetRows() const {
  // The common title stands first and is there even if the base class has no rows to add.
  InformationRows rows = {Make<CommonRow>(Title)};
  Add(rows, RequirementsInfoProvider::GetRows());
  return rows;
}
