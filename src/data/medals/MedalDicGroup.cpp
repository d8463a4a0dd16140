/*
 * Groups the medal rows of the static data into chains of ranks and answers questions about a
 * medal by its id. The storage's constructor walks the rows once, finds or makes the group for
 * each and lets AddMedal sort it in by rank; only accepted medals enter the index by id. Lookups
 * then go from id to group, and inside a group from id to rank to wrapper. The functions of
 * MedalUtils use none of this and judge the rewards of a single row.
 */
#include "data/medals/MedalDicGroup.h"

#include <algorithm>

#include "data/tables/DictExt.h"
#include "framework/Debug.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/Dic.pb.h"

using protocol::dic::MedalDic;

bool MedalDicGroup::AddMedal(const Ref<MedalDicWrapper>& medal, Row<protocol::dic::MedalCategoryDic> category,
                             Row<protocol::dic::MedalTypeDic> type) {
  const MedalDic& row = *medal->Data();
  // A taken rank ends the call before anything is changed, so the rejected row has no say in
  // visibility, category or type.
  if (!_medalsByRank.try_emplace(row.rank_id(), medal).second) {
    Debug::LogWarning("Medal {0} has the rank {1} of another one in the chain {2}", row.medal_id(),
                      row.rank_id(), row.chain_id());
    return false;
  }
  _ranksById[row.medal_id()] = row.rank_id();
  _groupId = row.chain_id();
  // A missing category or type row hides the medal just as an invisible one does. Both are read
  // here, before they are moved away below.
  _isVisible = category && category->visible() && type && type->visible() && !(row.flags() & row.DONT_SHOW);
  _medalCategoryDic = std::move(category);
  _medalTypeDic = std::move(type);
  return true;
}

Ref<MedalDicWrapper> MedalDicGroup::GetMedalDicByRank(uint32_t rankId) const {
  const auto found = _medalsByRank.find(rankId);
  return found == _medalsByRank.end() ? Ref<MedalDicWrapper>() : found->second;
}
Ref<MedalDicWrapper> MedalDicGroup::GetMedalDicById(uint32_t medalId) const {
  const auto found = _ranksById.find(medalId);
  return found == _ranksById.end() ? Ref<MedalDicWrapper>() : GetMedalDicByRank(found->second);
}
uint32_t MedalDicGroup::GetRank(uint32_t medalId) const {
  const auto found = _ranksById.find(medalId);
  return found == _ranksById.end() ? 0 : found->second;
}

uint32_t MedalDicGroup::CategoryId() const {
  return _medalCategoryDic ? _medalCategoryDic->category_id() : 0;
}
uint32_t MedalDicGroup::TypeId() const { return _medalTypeDic ? _medalTypeDic->type_id() : 0; }

MedalDicGroupStorage::MedalDicGroupStorage(const IDictProvider& dictProvider) {
  const Dicts dicts = dictProvider.D();
  if (!dicts) {
    return;
  }
  std::unordered_map<uint32_t, Ref<MedalDicGroup>> chains;
  for (const MedalDic& row : dicts->medals()) {
    Ref<MedalDicGroup> alone;
    // Rows with chain 0 get the fresh empty reference, hence a group each. Rows of chain 7, say,
    // share the map's entry, which is empty only at the first of them, so their group is listed
    // once.
    Ref<MedalDicGroup>& group = row.chain_id() ? chains[row.chain_id()] : alone;
    if (!group) {
      group = Make<MedalDicGroup>();
      _groups.push_back(group);
    }
    if (group->AddMedal(dictProvider.WrappersStorage()->MedalsDicStorage->GetWrapper(row.medal_id()),
                        DictExt::GetMedalCategory(dicts, row.category_id()),
                        DictExt::GetMedalType(dicts, row.type_id()))) {
      _groupsByMedalId[row.medal_id()] = group;
    }
  }
}

void MedalDicGroupStorage::Dispose() {
  _groups.clear();
  _groupsByMedalId.clear();
}

Ref<MedalDicGroup> MedalDicGroupStorage::GetGroup(uint32_t medalId) const {
  const auto found = _groupsByMedalId.find(medalId);
  return found == _groupsByMedalId.end() ? Ref<MedalDicGroup>() : found->second;
}
bool MedalDicGroupStorage::IsMedalHasRanks(uint32_t medalId) const {
  const auto group = GetGroup(medalId);
  return group && group->HasRanks();
}
uint32_t MedalDicGroupStorage::GetMaxRank(uint32_t medalId) const {
  const auto group = GetGroup(medalId);
  return group ? group->MaxRank() : 0;
}

namespace {

constexpr uint32_t SKILL_REWARD_TYPES[] = {protocol::consts::USER_SKILLS_REWARD,
                                           protocol::consts::USER_BONUS_SKILLS_REWARD};

bool HasSkills(const protocol::RewardInfo& reward, std::span<const int32_t> skillIndexes) {
  // The upper bit says something else.
  constexpr uint32_t VALUE = 0x7FFFFFFF;
  // With no indexes given this holds for any reward. A parameter of 0x80000000 counts as zero, one
  // of 0x80000005 as 5.
  return std::ranges::all_of(skillIndexes, [&](int32_t index) {
    return index >= 0 && index < reward.params_size() && (reward.params(index) & VALUE);
  });
}

}  // namespace

bool MedalUtils::IsMedalHasRewardsWithSkills(const MedalDic& medal, std::span<const int32_t> skillIndexes) {
  return std::ranges::any_of(SKILL_REWARD_TYPES, [&](uint32_t type) {
    // Looks at the first reward of each type, and a single reward has to cover all the skills:
    // index 1 in one and index 2 in the other is not enough.
    const auto reward = std::ranges::find(medal.rewards(), type, &protocol::RewardInfo::reward_id);
    return reward != medal.rewards().end() && HasSkills(*reward, skillIndexes);
  });
}

bool MedalUtils::IsMedalHasRewardsOtherThanSkills(const MedalDic& medal) {
  return std::ranges::any_of(medal.rewards(), [](const protocol::RewardInfo& reward) {
    return std::ranges::find(SKILL_REWARD_TYPES, reward.reward_id()) == std::end(SKILL_REWARD_TYPES);
  });
}
