#pragma once

#include <map>
#include <string>

#include "data/tables/IDictProvider.h"

class IGuideTarget;
namespace protocol::dic {
class CollectionRanksDic;
class CollectionRanksInfoDic;
class CollectionsDic;
class MedalDic;
}  // namespace protocol::dic

/// A collection as the static data tells it. A rank is got with what its requirement asks for, and brings a
/// medal. Ranks count from 1; lookups are empty for one that isn't there, which the log tells.
class CollectionDicGroup final : public Object {
 public:
  using Ranks = std::map<uint32_t, Row<protocol::dic::CollectionRanksDic>>;
  using Medals = std::map<uint32_t, Row<protocol::dic::MedalDic>>;

  CollectionDicGroup(Dicts dicts, Row<protocol::dic::CollectionsDic> collection, Ranks ranks, Medals medals);

  const Row<protocol::dic::CollectionsDic>& CollectionsDic() const { return _collection; }
  uint32_t MaxRank() const { return static_cast<uint32_t>(_ranks.size()); }
  Row<protocol::dic::MedalDic> GetMedal(uint32_t rank) const;
  Row<protocol::dic::CollectionRanksDic> GetCollectionRanksDic(uint32_t rank) const;
  /// The frames of this rank, in whatever collection; empty if it has none.
  Row<protocol::dic::CollectionRanksInfoDic> TryGetRankInfo(uint32_t rank) const;

 private:
  Dicts _dicts;
  Row<protocol::dic::CollectionsDic> _collection;
  Ranks _ranks;
  Medals _medals;
};

/// A collection as one player has it.
class CollectionData final : public Object {
 public:
  CollectionData(Ref<::CollectionDicGroup> collectionDicGroup, std::string nonCollectionAvatarAssetId,
                 std::string nonCollectionMedalAssetId);

  const Ref<::CollectionDicGroup>& CollectionDicGroup() const { return _group; }
  const Row<protocol::dic::CollectionsDic>& CollectionsDic() const { return _group->CollectionsDic(); }
  uint32_t CollectionId() const;
  std::string Title() const;
  /// For searches.
  std::string TitleToLower() const;

  /// 0 before the first.
  uint32_t CurrentRank() const { return _currentRank; }
  uint32_t MaxRank() const { return _group->MaxRank(); }
  /// The last one stays the next one.
  uint32_t NextRank() const;
  bool IsMaxLevel() const { return _currentRank == MaxRank(); }
  /// Before the first rank that of the first.
  Row<protocol::dic::MedalDic> CurrentMedalDic() const;
  Row<protocol::dic::MedalDic> NextMedalDic() const;
  /// Of the next rank.
  Row<protocol::dic::CollectionRanksDic> CurrentCollectionRanksDic() const;

  // The frames around ranks that the player doesn't have.

  const std::string& NonCollectionAvatarAssetId() const { return _nonCollectionAvatarAssetId; }
  const std::string& NonCollectionMedalAssetId() const { return _nonCollectionMedalAssetId; }

  /// Whether a hint points at this one.
  bool IsGuideTarget(IGuideTarget& target) const;

  // For the model.

  void SetRank(uint32_t rank) { _currentRank = std::min(rank, MaxRank()); }
  void IncreaseRank() { _currentRank = NextRank(); }

 private:
  Ref<::CollectionDicGroup> _group;
  std::string _nonCollectionAvatarAssetId;
  std::string _nonCollectionMedalAssetId;
  uint32_t _currentRank = 0;
};

/// Makes collections of the present static data: `CollectionDataFactory(provider->D()).Create(row)`.
class CollectionDataFactory final {
 public:
  explicit CollectionDataFactory(Dicts dicts);

  /// One that nobody has yet.
  Ref<CollectionData> Create(const Row<protocol::dic::CollectionsDic>& collection) const;

 private:
  Dicts _dicts;
  std::map<uint32_t, CollectionDicGroup::Ranks> _ranks;
  std::map<uint32_t, CollectionDicGroup::Medals> _medals;
  std::string _nonCollectionAvatarAssetId;
  std::string _nonCollectionMedalAssetId;
};
