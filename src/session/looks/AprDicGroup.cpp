/*
 * Sorts the medals that bring a look into groups, one for each collection and one for each medal
 * without a collection. Collect walks the table of medals once and fills the list of groups, the
 * index by medal and the list of discounted medals together. Within a group the medals are ordered
 * by rank, and a rank is taken only once.
 */
#include "session/looks/AprDicGroup.h"

#include "data/rewards/RewardInfoExt.h"
#include "data/rows/MedalAprs.h"
#include "data/tables/DictExt.h"
#include "framework/Debug.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/Dic.pb.h"

namespace aprs {

AprDicGroup::~AprDicGroup() = default;

// Medals are kept by rank, so this goes through them all. The reference points into the group's
// own map.
const Ref<MedalDicWrapper>& AprDicGroup::GetMedalDicById(uint32_t medalId) const {
  const auto found =
      std::ranges::find(_medals, medalId, [](const auto& entry) { return entry.second->Id(); });
  if (found == _medals.end()) {
    throw std::out_of_range("no such medal in the look's group: " + std::to_string(medalId));
  }
  return found->second;
}

uint32_t AprDicGroup::CategoryId() const { return _category ? _category->category_id() : 0; }
bool AprDicGroup::IsVisible() const { return _category && _category->visible(); }

bool AprDicGroup::AddMedal(const Ref<MedalDicWrapper>& medal, Row<protocol::dic::MedalCategoryDic> category) {
  const auto& row = *medal->Data();
  // The medal that came first keeps the rank, and a refused one leaves the group's collection and
  // category as they were.
  if (!_medals.emplace(row.collection_rank(), medal).second) {
    Debug::LogWarning("Medal {0} has the rank of another one in collection {1}", row.medal_id(),
                      row.collection_id());
    return false;
  }
  _collectionId = row.collection_id();
  _category = std::move(category);
  return true;
}

void AprDicGroupStorage::Collect(const IDictProvider& dictionaries) {
  _groups.clear();
  _groupsByMedalId.clear();
  _medalsWhitDiscount.clear();
  std::map<uint32_t, Ref<AprDicGroup>> groupsByCollection;
  for (const auto& row : dictionaries.D()->medals()) {
    if (!RewardInfoExt::GetRewardInfoByType(row.rewards(), protocol::consts::VIEWS_REWARD)) {
      continue;
    }
    const auto medal = dictionaries.WrappersStorage()->MedalsDicStorage->GetWrapper(row.medal_id());
    if (MedalDicExt::IsSetDiscount(row)) {
      _medalsWhitDiscount.push_back(medal);
    }
    Ref<AprDicGroup> single;
    // Medals of one collection share a slot in the map, while collection 0 gets an empty one for
    // each row. Rows with the collections 0, 7, 7 and 0 thus make three groups.
    Ref<AprDicGroup>& group = row.collection_id() ? groupsByCollection[row.collection_id()] : single;
    if (!group) {
      group = Make<AprDicGroup>();
      _groups.push_back(group);
    }
    // A refused medal stays out of the index too, so that each id found there is also known to its
    // group.
    if (group->AddMedal(medal, DictExt::GetMedalCategory(dictionaries.D(), row.category_id()))) {
      _groupsByMedalId.emplace(row.medal_id(), group);
    }
  }
}

}  // namespace aprs
