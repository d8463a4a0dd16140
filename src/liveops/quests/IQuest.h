#pragma once

#include <google/protobuf/repeated_field.h>

#include <string>

#include "data/tables/Row.h"
#include "engine/Event.h"
#include "framework/time/BackTime.h"

namespace protocol {
class RestrictionInfo;
class RewardInfo;
namespace daily_quests {
class ProtoGetQuestsAns_UserQuest;
}
namespace dic {
class DailyGoalDic;
class DailyQuestsDic;
}  // namespace dic
}  // namespace protocol

namespace quests {

/// A daily quest or a goal. The server says whether its reward was taken; whether it is done follows from the
/// player's counters.
class IQuest : public Object {
 public:
  enum class QuestType {
    Default,
    /// Done by watching a film.
    Ad,
  };
  using UserQuest = protocol::daily_quests::ProtoGetQuestsAns_UserQuest;
  using RestrictionList = google::protobuf::RepeatedPtrField<protocol::RestrictionInfo>;
  using RewardList = google::protobuf::RepeatedPtrField<protocol::RewardInfo>;

  ~IQuest() override;

  /// Another progress.
  Event<> QuestChangedEvent;
  /// A share, above 1 if more was done than was asked for.
  float ApproximateProgress() const { return _approximateProgress; }
  void SetApproximateProgress(float value);
  bool IsCompleted = false;
  bool RewardTaken() const;
  void SetRewardTaken(bool value);
  /// It is done, and its reward still waits.
  bool IsRewardPending() const { return IsCompleted && !RewardTaken(); }

  uint32_t Id() const;
  virtual std::string Title() const = 0;
  virtual std::string Description() const = 0;
  virtual std::string AssetId() const = 0;
  /// "" if it has no large picture.
  virtual std::string LargeIconAssetId() const { return {}; }
  virtual uint32_t CategoryId() const = 0;
  virtual uint32_t SortOrder() const = 0;
  /// What completes it.
  virtual const RestrictionList& Restrictions() const = 0;
  const RewardList& Rewards() const;
  virtual QuestType Type() const { return QuestType::Default; }

 protected:
  explicit IQuest(Shared<UserQuest> quest) : _quest(std::move(quest)) {}

 private:
  Shared<UserQuest> _quest;
  float _approximateProgress = 0;
};

/// What both kinds read of their rows.
template <class QuestDic>
class QuestOf : public IQuest {
 public:
  QuestOf(Shared<UserQuest> quest, Row<QuestDic> dic) : IQuest(std::move(quest)), Dic(std::move(dic)) {}

  const Row<QuestDic> Dic;
  std::string Title() const override;
  std::string Description() const override;
  std::string AssetId() const override;
  uint32_t CategoryId() const override;
  uint32_t SortOrder() const override;
  const RestrictionList& Restrictions() const override;
};

/// One of today's.
class DailyQuestData final : public QuestOf<protocol::dic::DailyQuestsDic> {
 public:
  DailyQuestData(Shared<UserQuest> quest, Row<protocol::dic::DailyQuestsDic> dic);

  QuestType Type() const override;
  /// Until there are others.
  const Ref<::BackTime> BackTime;
};

/// One that stays, and leads the player to where it can be reached.
class GoalData final : public QuestOf<protocol::dic::DailyGoalDic> {
 public:
  using QuestOf::QuestOf;

  std::string LargeIconAssetId() const override;
};

}  // namespace quests
