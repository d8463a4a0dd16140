/*
 * Holds a player's collections as list elements and works out what a rank takes and how far the
 * player has come. The first answer given to `PopulateModel()` builds the elements from the static
 * data; ranks are then set on them and the progress follows. The same `CollectionData` objects
 * stand in `_collections`, for lookup by id, and in the elements, by category and in one overall
 * list, so a new rank shows in all of them. `GetMaterials()` and `GetProgress()` read the same
 * requirement rows, one to list them and the other to add them up.
 */
#include "session/collections/CollectionsModel.h"

#include <algorithm>

#include "data/cost/ResourceSetExt.h"
#include "data/items/ArtikulData.h"
#include "data/player/UserData.h"
#include "data/rows/MedalAprs.h"
#include "data/tables/DictExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModCollections.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/MedalsManager.h"
#include "session/requirements/RequirementsManager.h"

using protocol::consts::REMOVE_MATERIAL;
using protocol::consts::RESET_MEDALS_REWARD;
using protocol::dic::CollectionsCategoriesDic;

namespace {

bool HasMedal(const UserData& user, uint32_t medalId) {
  return std::ranges::any_of(user.Medals, [&](const auto& medal) { return medal->medal_id() == medalId; });
}

bool IsSold(const protocol::dic::Dictionaries& tables, uint32_t artikulId) {
  return std::ranges::any_of(tables.market_options(), [&](const auto& option) {
    // Only the first item of an offer counts; one that merely comes along with it isn't seen as
    // sold.
    return option.artifacts_size() > 0 && option.artifacts(0).artikul_id() == artikulId;
  });
}

// The pointers lead into `tables`, so the caller must keep those alive while it uses the result.
// Categories with an equal sort order stay in table order.
std::vector<const CollectionsCategoriesDic*> SortedCategories(const protocol::dic::Dictionaries& tables) {
  std::vector<const CollectionsCategoriesDic*> categories;
  for (const auto& category : tables.collections_categories()) {
    categories.push_back(&category);
  }
  std::ranges::stable_sort(categories, {}, &CollectionsCategoriesDic::sort_order);
  return categories;
}

}  // namespace

bool MedalMaterial::BuyableMedal() const {
  const auto row = Medal->Data();
  // Without the player's medal data there is no next medal, and so nothing to buy.
  const auto next = MedalData ? MedalData->NextMedal() : Ref<MedalDicWrapper>();
  return row && !ResourceSetExt::IsZero(row->price()) && next && next->Id() == Medal->Id();
}

CollectionsModel::CollectionsModel(Ref<IGame> game, Ref<UserData> owner, Ref<UserData> loggedUser)
    : OwnedModel(std::move(owner), std::move(loggedUser)), _game(std::move(game)) {}
CollectionsModel::~CollectionsModel() = default;

void CollectionsModel::Dispose() {
  _byCategory.clear();
  _game = nullptr;
  OwnedModel::Dispose();
}

Ref<CollectionData> CollectionsModel::GetCollection(uint32_t collectionId) const {
  const auto found = std::ranges::find(_collections, collectionId, &CollectionData::CollectionId);
  return found == _collections.end() ? Ref<CollectionData>() : *found;
}

// Rows of lists

const CollectionsModel::Elements& CollectionsModel::GetCollections(uint32_t categoryId) const {
  // The result is a reference, so an unknown category needs an empty list that outlives the call.
  static const Elements NONE;
  const auto found = _byCategory.find(categoryId);
  return found == _byCategory.end() ? NONE : found->second;
}

std::vector<Ref<TabBarItemData<>>> CollectionsModel::GetTabBarData() const {
  std::vector<Ref<TabBarItemData<>>> tabs = {
      Make<TabBarItemData<>>(GameLocalization::GetValue("INVENTORY/CHEST_TABS/ALL"))};
  const Dicts dicts = _game->Get<IDictProvider>()->D();
  for (const auto* category : SortedCategories(*dicts)) {
    tabs.push_back(Make<TabBarItemData<>>(category->title(), category->category_id()));
  }
  return tabs;
}

int32_t CollectionsModel::GetAcquiredCollectionsWhitMaxLevelCount(const Elements& elements) {
  return static_cast<int32_t>(std::ranges::count_if(elements, [](const auto& element) {
    // Rank 0 means not acquired, so such a collection isn't counted whatever `IsMaxLevel()` says.
    return element->CollectionData->CurrentRank() > 0 && element->CollectionData->IsMaxLevel();
  }));
}

void CollectionsModel::ClearCallbacks() {
  for (const auto& element : _allElements) {
    element->ClickEventHandler = {};
  }
}

void CollectionsModel::PopulateModel(const protocol::collections::ProtoGetUserCollectionsAns& answer) {
  // Later answers only set ranks, so elements that a view already holds remain the ones in use. A
  // collection that the answer doesn't name keeps its rank.
  if (_collections.empty()) {
    MakeElements();
  }
  for (const auto& owned : answer.user_collections()) {
    if (const auto collection = GetCollection(owned.collection_id())) {
      collection->SetRank(owned.rank());
    }
  }
  RecalculateProgress();
}

void CollectionsModel::MakeElements() {
  const Dicts dicts = _game->Get<IDictProvider>()->D();
  const CollectionDataFactory factory(dicts);
  for (const auto& row : dicts->collections()) {
    const auto element = Make<CollectionListElementArgs>();
    element->CollectionData = factory.Create(PartOf(dicts, row));
    element->Owner = User();
    element->SameUser = IsOwn();
    _collections.push_back(element->CollectionData);
    _byCategory[row.category_id()].push_back(element);
  }
  for (auto& [categoryId, elements] : _byCategory) {
    std::ranges::sort(elements, {}, [](const auto& element) {
      const auto& row = *element->CollectionData->CollectionsDic();
      // With an equal sort order the higher id comes first: ids 3 and 8 give -3 and -8, and -8 is
      // smaller. The wider signed type is needed because negating an unsigned id would wrap
      // around.
      return std::pair(row.sort_order(), -int64_t{row.collection_id()});
    });
  }
  // Joins the sorted categories into one list. A collection whose category has no row of its own
  // is missing from it, though `GetCollection()` still finds it.
  for (const auto* category : SortedCategories(*dicts)) {
    const Elements& elements = GetCollections(category->category_id());
    _allElements.insert(_allElements.end(), elements.begin(), elements.end());
  }
}

// What a rank takes

CollectionMaterials CollectionsModel::GetMaterials(uint32_t requirementId) const {
  CollectionMaterials materials;
  const auto requirement = _game->Get<RequirementsManager>()->GetRequirementDic(requirementId);
  if (!requirement) {
    return materials;
  }
  const auto tables = _game->Get<IDictProvider>();
  const auto inventory = _game->Get<InventoryManager>();
  for (const auto& material : requirement->materials()) {
    const auto& params = material.params();
    if (material.reward_id() == REMOVE_MATERIAL) {
      // Pairs of item id and count: 501, 3, 502, 1 means three of item 501 and one of 502. An id
      // at the end without a count is skipped.
      for (int i = 0; i + 1 < params.size(); i += 2) {
        materials.push_back(ArtikulMaterial{ArtikulData::Create(params[i], *tables),
                                            inventory->GetArtikulCount(params[i]), params[i + 1],
                                            IsSold(*tables->D(), params[i])});
      }
    } else if (material.reward_id() == RESET_MEDALS_REWARD) {
      for (const uint32_t medalId : params) {
        AddMedal(medalId, materials);
      }
    }
  }
  return materials;
}

void CollectionsModel::AddMedal(uint32_t medalId, CollectionMaterials& materials) const {
  const auto tables = _game->Get<IDictProvider>();
  const auto medal = tables->WrappersStorage()->MedalsDicStorage->GetWrapper(medalId);
  const auto row = medal->Data();
  if (!row) {
    DictExt::LogGetWarning(medalId, "Medals");
    return;
  }
  // Tried before the plain medal, with the player's cult and gender. If the medal brings a look,
  // the look is listed in its place.
  if (const auto apr = MedalDicExt::TryGetApr(*row, *tables, User()->CultId(), User()->Gender())) {
    const auto rank = row->collection_id()
                          ? DictExt::GetCollectionRankInfoDic(tables->D(), row->collection_rank())
                          : nullptr;
    materials.push_back(AprMaterial{apr, rank, row, HasMedal(*User(), medalId)});
    return;
  }
  const auto medals = _game->Get<MedalsManager>()->Model();
  // The medals' model may not be there yet; the material then goes without the player's medal
  // data.
  materials.push_back(MedalMaterial{medal, medals ? medals->GetMedalData(medalId) : Ref<MedalData>()});
}

float CollectionsModel::GetProgress(uint32_t requirementId) const {
  const auto requirement = _game->Get<RequirementsManager>()->GetRequirementDic(requirementId);
  if (!requirement) {
    // Without a requirement nothing is left to do, so the progress is full.
    return 1;
  }
  const Dicts dicts = _game->Get<IDictProvider>()->D();
  const auto inventory = _game->Get<InventoryManager>();
  double sum = 0;
  double total = 0;
  const auto addMedal = [&](uint32_t medalId) {
    const auto medal = DictExt::GetMedalDic(dicts, medalId);
    if (!medal) {
      return;
    }
    const bool isHeld = HasMedal(*User(), medalId);
    for (const auto& restriction : medal->restrictions()) {
      // A medal counts by the counters it asks for, each capped at its bound so that a surplus
      // can't make up for another gap. A medal already held counts in full, whatever the counters
      // say.
      const int64_t value = User()->Triggers()->TryGetValue(restriction.trigger_id())->value();
      sum += static_cast<double>(isHeld ? restriction.lower_bound()
                                        : std::min(value, restriction.lower_bound()));
      total += static_cast<double>(restriction.lower_bound());
    }
  };
  for (const auto& material : requirement->materials()) {
    const auto& params = material.params();
    if (material.reward_id() == REMOVE_MATERIAL) {
      for (int i = 0; i + 1 < params.size(); i += 2) {
        // Amounts are added up across all materials, so large counts weigh more. With 4 of 10
        // items and a counter at 5 of 20, the result is 9 / 30 = 0.3; with that medal held it is
        // 24 / 30 = 0.8.
        sum += std::min(inventory->GetArtikulCount(params[i]), params[i + 1]);
        total += params[i + 1];
      }
    } else if (material.reward_id() == RESET_MEDALS_REWARD) {
      std::ranges::for_each(params, addMedal);
    }
  }
  // Avoids dividing by zero when no material asks for an amount.
  return total == 0 ? 1 : static_cast<float>(sum / total);
}

void CollectionsModel::RecalculateProgress() {
  // For another player's collections the progress is left as it is.
  if (!IsOwn()) {
    return;
  }
  // Goes over a copy, so the loop stays valid even if a listener changes `_allElements`.
  for (const auto& element : Elements(_allElements)) {
    const auto rank = element->CollectionData->CurrentCollectionRanksDic();
    const float progress = rank ? GetProgress(rank->requirement_id()) : 1;
    // Stores the new value first and compares the old one with it, so listeners read the new
    // progress and unchanged elements raise no event.
    if (std::exchange(element->Progress, progress) != progress) {
      element->DataChangedEvent();
    }
  }
}
