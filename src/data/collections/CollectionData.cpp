/*
 * Joins the static rows of a collection with the player's rank in it. The factory sorts all rank
 * and medal rows by collection once, then gives each new collection its share as a group, from
 * which the medals and ranks are looked up. A lookup that finds nothing gives an empty row, so
 * callers must check.
 */
#include "data/collections/CollectionData.h"

#include "data/rows/DicCollectionsExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/CultureInfo.h"
#include "framework/Debug.h"
#include "protocol/Dic.pb.h"
#include "ui/IGuideTarget.h"

using namespace protocol::dic;

CollectionDicGroup::CollectionDicGroup(Dicts dicts, Row<::CollectionsDic> collection, Ranks ranks,
                                       Medals medals)
    : _dicts(std::move(dicts)),
      _collection(std::move(collection)),
      _ranks(std::move(ranks)),
      _medals(std::move(medals)) {}

Row<MedalDic> CollectionDicGroup::GetMedal(uint32_t rank) const {
  const auto found = _medals.find(rank);
  if (found == _medals.end()) {
    Debug::Log("Medal of this rank was not found in this collection");
    return nullptr;
  }
  return found->second;
}

Row<CollectionRanksDic> CollectionDicGroup::GetCollectionRanksDic(uint32_t rank) const {
  const auto found = _ranks.find(rank);
  if (found == _ranks.end()) {
    Debug::Log("CollectionRank with such index was not found in this collection");
    return nullptr;
  }
  return found->second;
}

// These rows are searched by rank alone, as they belong to no single collection. Unlike the other
// lookups, a miss isn't logged.
Row<CollectionRanksInfoDic> CollectionDicGroup::TryGetRankInfo(uint32_t rank) const {
  const auto& rows = _dicts->collection_rank_info();
  const auto found = std::ranges::find(rows, rank, &CollectionRanksInfoDic::rank);
  return found == rows.end() ? nullptr : PartOf(_dicts, *found);
}

CollectionData::CollectionData(Ref<::CollectionDicGroup> collectionDicGroup,
                               std::string nonCollectionAvatarAssetId, std::string nonCollectionMedalAssetId)
    : _group(std::move(collectionDicGroup)),
      _nonCollectionAvatarAssetId(std::move(nonCollectionAvatarAssetId)),
      _nonCollectionMedalAssetId(std::move(nonCollectionMedalAssetId)) {}

uint32_t CollectionData::CollectionId() const { return CollectionsDic()->collection_id(); }
std::string CollectionData::Title() const { return CollectionsDicExt::GetTitle(*CollectionsDic()); }
std::string CollectionData::TitleToLower() const { return CultureInfo::Current().ToLower(Title()); }

// Rank 2 of 5 gives 3; at the highest rank it stays there, so the lookups below don't run past the
// end.
uint32_t CollectionData::NextRank() const { return IsMaxLevel() ? MaxRank() : _currentRank + 1; }
Row<MedalDic> CollectionData::CurrentMedalDic() const {
  // At rank 0 no medal is earned yet, so the one of the next rank is shown.
  return _group->GetMedal(_currentRank ? _currentRank : NextRank());
}
Row<MedalDic> CollectionData::NextMedalDic() const { return _group->GetMedal(NextRank()); }
Row<CollectionRanksDic> CollectionData::CurrentCollectionRanksDic() const {
  // Looks up the rank that the player is working towards, not the one he has: at rank 2 of 5 it is
  // the row of rank 3.
  return _group->GetCollectionRanksDic(NextRank());
}

bool CollectionData::IsGuideTarget(IGuideTarget& target) const {
  return target.CheckParams({CollectionId()});
}

// The parameter has been moved from when the asset ids are looked up, so they read `_dicts`. That
// member must therefore be declared before them.
CollectionDataFactory::CollectionDataFactory(Dicts dicts)
    : _dicts(std::move(dicts)),
      _nonCollectionAvatarAssetId(DictExt::GetUIResourceAssetId(_dicts, "NO_COLLECTION_AVATAR")),
      _nonCollectionMedalAssetId(DictExt::GetUIResourceAssetId(_dicts, "NO_COLLECTION_MEDAL")) {
  for (const CollectionRanksDic& rank : _dicts->collection_ranks()) {
    // If two rows share collection and rank, the later one wins.
    _ranks[rank.collection_id()][rank.rank()] = PartOf(_dicts, rank);
  }
  for (const MedalDic& medal : _dicts->medals()) {
    // Medals with the collection id 0 are left out, so they can't turn up in any group.
    if (medal.collection_id() != 0) {
      _medals[medal.collection_id()][medal.collection_rank()] = PartOf(_dicts, medal);
    }
  }
}

// `collection` must not be empty, since its id is read here.
Ref<CollectionData> CollectionDataFactory::Create(const Row<CollectionsDic>& collection) const {
  // Gives a copy of the collection's map, or an empty map if there are no such rows. Searching
  // with `find` leaves the factory's own maps unchanged, which `[]` would not.
  const auto of = [&](const auto& all) {
    const auto found = all.find(collection->collection_id());
    return found == all.end() ? typename std::decay_t<decltype(all)>::mapped_type() : found->second;
  };
  return Make<CollectionData>(Make<CollectionDicGroup>(_dicts, collection, of(_ranks), of(_medals)),
                              _nonCollectionAvatarAssetId, _nonCollectionMedalAssetId);
}
