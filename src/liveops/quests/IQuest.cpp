/*
 * Joins two sources into one quest: the player's message holds the rewards and whether they were
 * taken, the dictionary row gives the texts, category, order and restrictions. Overloads pick the
 * matching row helper, so one template serves both kinds.
 */
#include "liveops/quests/IQuest.h"

#include "data/rows/DicLiveEventsExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModDailyQuests.pb.h"

namespace quests {

IQuest::~IQuest() = default;

void IQuest::SetApproximateProgress(float value) {
  if (value != _approximateProgress) {
    // Stored before the event, because listeners read it back during the call. IsCompleted has no
    // event of its own, so if both change, it must be set first to be drawn along.
    _approximateProgress = value;
    QuestChangedEvent();
  }
}

bool IQuest::RewardTaken() const { return _quest->reward_taken(); }
void IQuest::SetRewardTaken(bool value) { _quest->set_reward_taken(value); }
uint32_t IQuest::Id() const { return _quest->quest_id(); }
const IQuest::RewardList& IQuest::Rewards() const { return _quest->rewards(); }

namespace {

namespace rows = protocol::dic;

std::string TitleOf(const rows::DailyQuestsDic& row) { return DailyQuestsDicExt::GetTitle(row); }
std::string TitleOf(const rows::DailyGoalDic& row) { return DailyGoalDicExt::GetTitle(row); }
std::string DescriptionOf(const rows::DailyQuestsDic& row) { return DailyQuestsDicExt::GetDescription(row); }
std::string DescriptionOf(const rows::DailyGoalDic& row) { return DailyGoalDicExt::GetDescription(row); }
std::string IconOf(const rows::DailyQuestsDic& row) { return DailyQuestsDicExt::GetIcon(row); }
std::string IconOf(const rows::DailyGoalDic& row) { return DailyGoalDicExt::GetIcon(row); }

}  // namespace

template <class QuestDic>
std::string QuestOf<QuestDic>::Title() const {
  return TitleOf(*Dic);
}
template <class QuestDic>
std::string QuestOf<QuestDic>::Description() const {
  return DescriptionOf(*Dic);
}
template <class QuestDic>
std::string QuestOf<QuestDic>::AssetId() const {
  return IconOf(*Dic);
}
template <class QuestDic>
uint32_t QuestOf<QuestDic>::CategoryId() const {
  return Dic->category_id();
}
template <class QuestDic>
uint32_t QuestOf<QuestDic>::SortOrder() const {
  return Dic->sort_order();
}
template <class QuestDic>
const IQuest::RestrictionList& QuestOf<QuestDic>::Restrictions() const {
  return Dic->restrictions();
}

// The bodies above are visible only here, so both kinds are instantiated here for other source
// files to link.
template class QuestOf<protocol::dic::DailyQuestsDic>;
template class QuestOf<protocol::dic::DailyGoalDic>;

// The quest is copied into the base, not moved, because BackTime still reads it afterwards. A
// backtimer of 90500 gives 90.5; the cast comes before the division to keep the fraction.
DailyQuestData::DailyQuestData(Shared<UserQuest> quest, Row<protocol::dic::DailyQuestsDic> dic)
    : QuestOf(quest, std::move(dic)),
      BackTime(Make<::BackTime>(static_cast<float>(quest->backtimer()) / 1000)) {}

IQuest::QuestType DailyQuestData::Type() const {
  return Dic->placement_id() != 0 ? QuestType::Ad : QuestType::Default;
}

std::string GoalData::LargeIconAssetId() const { return DailyGoalDicExt::GetLargeIcon(*Dic); }

}  // namespace quests
