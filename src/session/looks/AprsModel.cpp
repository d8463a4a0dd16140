/*
 * Holds the looks of one player in two ways: by medal, for finding them, and by category, for
 * showing them. SetMedals builds both from the groups of the static data and then enters the
 * player's medals into the looks, which both share. A medal entered later through one is therefore
 * seen through the other as well.
 */
#include "session/looks/AprsModel.h"

#include <algorithm>

#include "data/tables/DictExt.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/discounts/IDiscountHandler.h"

namespace aprs {

AprsModel::AprsModel(Ref<UserData> user, Ref<UserData> loggedUser, Ref<IGame> game,
                     Ref<IDictProvider> dictProvider, Ref<aprs::AprDicGroupStorage> aprDicGroupStorage)
    : OwnedModel(std::move(user), std::move(loggedUser)),
      _game(std::move(game)),
      _dictProvider(std::move(dictProvider)),
      _aprDicGroupStorage(std::move(aprDicGroupStorage)) {}
AprsModel::~AprsModel() = default;

// Looks can't be built after this, since SetMedals and the search by medal both need the
// dictionaries.
void AprsModel::Dispose() {
  DiscountHandler = nullptr;
  _dictProvider = nullptr;
  _game = nullptr;
  OwnedModel::Dispose();
}

AprsModel::AprDatas AprsModel::AllVisibleAprs() const {
  AprDatas all;
  for (const auto& category : _visibleCategories) {
    // VisibleAprs throws for a category that has no visible look. Those in this list have one, as
    // both are filled together.
    const auto& aprs = VisibleAprs(category->category_id());
    all.insert(all.end(), aprs.begin(), aprs.end());
  }
  return all;
}

void AprsModel::SetMedals(const std::vector<Shared<protocol::main::MedalInfo>>& medalInfos) {
  _aprDataByMedalId.clear();
  _visibleCategories.clear();
  _visibleAprs.clear();
  for (const auto& group : _aprDicGroupStorage->AprDicGroups()) {
    const auto data = AprData::Create(group, User(), LoggedUser(), *_dictProvider);
    for (const auto& [rank, medal] : group->MedalsByCollectionRank()) {
      // The same object stands under each rank, so a change through one medal's id is seen through
      // the others.
      _aprDataByMedalId[medal->Id()] = data;
    }
    if (group->IsVisible()) {
      AprDatas& aprs = _visibleAprs[group->CategoryId()];
      // The first visible look of a category brings the category into the list, so it is there
      // once.
      if (aprs.empty()) {
        _visibleCategories.push_back(DictExt::GetMedalCategory(_dictProvider->D(), group->CategoryId()));
      }
      aprs.push_back(data);
    }
  }
  // Categories with equal sort_order keep the order in which the groups came.
  std::ranges::stable_sort(_visibleCategories, {},
                           [](const auto& category) { return category->sort_order(); });
  // The order stays when the player gets a higher rank.
  for (auto& [categoryId, aprs] : _visibleAprs) {
    // No look has a medal yet, so each is placed by its lowest rank. If its ranks have the
    // sort_order 5 and 40, it stands at 5 even for a player who has the second.
    std::ranges::stable_sort(aprs, {},
                             [](const auto& data) { return data->CurrentMedal()->Data()->sort_order(); });
  }
  for (const auto& medalInfo : medalInfos) {
    // A medal that brings no look isn't in the map and is passed over.
    if (const auto found = _aprDataByMedalId.find(medalInfo->medal_id()); found != _aprDataByMedalId.end()) {
      found->second->AddMedalInfo(medalInfo, *_dictProvider);
    }
  }
}

Ref<AprData> AprsModel::TryGetAprDataByAprId(uint32_t aprId) const {
  // Compares the pictures that the looks have now. One that belongs only to a rank below the
  // current medal isn't found.
  const auto found = std::ranges::find_if(_aprDataByMedalId, [&](const auto& entry) {
    const auto& apr = entry.second->CurrentApr();
    return apr && apr->Id() == aprId;
  });
  return found != _aprDataByMedalId.end() ? found->second : Ref<AprData>();
}

Ref<AprData> AprsModel::TryGetAprDataByAprId(uint32_t medalId, uint32_t aprId) const {
  if (auto data = TryGetAprDataByAprId(aprId)) {
    return data;
  }
  const auto& groups = _aprDicGroupStorage->AprDicGroupsByMedalId();
  const auto group = groups.find(medalId);
  // This look is made for the caller and not kept in the model, so medals added later don't reach
  // it, and another call makes another one.
  return group != groups.end() ? AprData::Create(group->second, User(), LoggedUser(), *_dictProvider)
                               : Ref<AprData>();
}

}  // namespace aprs
