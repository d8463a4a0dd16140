#pragma once

#include <map>
#include <span>
#include <unordered_map>
#include <vector>

#include "data/tables/DictWrappers.h"

namespace protocol::dic {
class MedalCategoryDic;
class MedalTypeDic;
}  // namespace protocol::dic

/// One medal with all its ranks, as the static data tells it.
class MedalDicGroup final : public Object {
 public:
  using Ranks = std::map<uint32_t, Ref<MedalDicWrapper>>;

  /// The latest one decides about the type, the category and whether the medal is seen. Of two with the same
  /// rank the first stays; returns whether this one did.
  bool AddMedal(const Ref<MedalDicWrapper>& medal, Row<protocol::dic::MedalCategoryDic> category,
                Row<protocol::dic::MedalTypeDic> type);

  const Ranks& MedalsByRank() const { return _medalsByRank; }
  bool HasRanks() const { return _medalsByRank.size() > 1; }
  uint32_t FirstRank() const { return _medalsByRank.empty() ? 0 : _medalsByRank.begin()->first; }
  uint32_t MaxRank() const { return _medalsByRank.empty() ? 0 : _medalsByRank.rbegin()->first; }
  /// None for an unknown rank, such as 0.
  Ref<MedalDicWrapper> GetMedalDicByRank(uint32_t rankId) const;
  /// None for another medal's id.
  Ref<MedalDicWrapper> GetMedalDicById(uint32_t medalId) const;
  /// 0 for another medal's id.
  uint32_t GetRank(uint32_t medalId) const;

  /// The chain of its rows; 0 for a medal without ranks.
  uint32_t GroupId() const { return _groupId; }
  uint32_t CategoryId() const;
  uint32_t TypeId() const;
  const Row<protocol::dic::MedalCategoryDic>& MedalCategoryDic() const { return _medalCategoryDic; }
  const Row<protocol::dic::MedalTypeDic>& MedalTypeDic() const { return _medalTypeDic; }
  /// Whether lists have it, and a toast announces it.
  bool IsVisible() const { return _isVisible; }

 private:
  Ranks _medalsByRank;
  std::map<uint32_t, uint32_t> _ranksById;
  uint32_t _groupId = 0;
  Row<protocol::dic::MedalCategoryDic> _medalCategoryDic;
  Row<protocol::dic::MedalTypeDic> _medalTypeDic;
  bool _isVisible = false;
};

/// All medals, grouped once: `game->Get<MedalsManager>()->MedalDicGroupStorage()`.
class MedalDicGroupStorage final : public Object {
 public:
  explicit MedalDicGroupStorage(const IDictProvider& dictProvider);
  void Dispose() override;

  /// In the order of their first rows.
  const std::vector<Ref<MedalDicGroup>>& MedalDicGroups() const { return _groups; }
  /// None for an unknown id.
  Ref<MedalDicGroup> GetGroup(uint32_t medalId) const;
  bool IsMedalHasRanks(uint32_t medalId) const;
  uint32_t GetMaxRank(uint32_t medalId) const;

 private:
  std::vector<Ref<MedalDicGroup>> _groups;
  std::unordered_map<uint32_t, Ref<MedalDicGroup>> _groupsByMedalId;
};

namespace MedalUtils {

/// Whether one of its rewards changes all these skills, which count from 0.
bool IsMedalHasRewardsWithSkills(const protocol::dic::MedalDic& medal, std::span<const int32_t> skillIndexes);
bool IsMedalHasRewardsOtherThanSkills(const protocol::dic::MedalDic& medal);

}  // namespace MedalUtils
