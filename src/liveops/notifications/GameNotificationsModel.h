#pragma once

#include <map>
#include <vector>

#include "data/tables/Row.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"

namespace protocol::dic {
class NotificationCategoryDic;
class NotificationGroupDic;
}  // namespace protocol::dic

namespace notifications {

/// Reminders that the player turns on and off together.
class NotificationGroupData final : public Object {
 public:
  explicit NotificationGroupData(Row<protocol::dic::NotificationGroupDic> groupDic);
  ~NotificationGroupData() override;

  const Row<protocol::dic::NotificationGroupDic> GroupDic;

  uint32_t GroupId() const;
  std::string Title() const;
  bool IsGroupEnabled() const { return _isGroupEnabled; }
  void SetIsGroupEnabled(bool isEnabled);

  Event<const Ref<NotificationGroupData>&> GroupEnabledChangedEvent;

 private:
  bool _isGroupEnabled;
};

class NotificationCategoryData final : public Object {
 public:
  using GroupList = std::vector<Ref<NotificationGroupData>>;

  NotificationCategoryData(Row<protocol::dic::NotificationCategoryDic> categoryDic, GroupList groups);
  ~NotificationCategoryData() override;

  std::string Title() const;

  const Row<protocol::dic::NotificationCategoryDic> NotificationCategoryDic;
  /// In the order in which they are shown.
  const GroupList Groups;
};

/// Which reminders the player wants.
class GameNotificationsModel final : public AbstractModel {
 public:
  GameNotificationsModel(Ref<UserData> user, const Dicts& dicts);
  ~GameNotificationsModel() override;

  /// In the order in which they are shown.
  const std::vector<Ref<NotificationCategoryData>>& NotificationCategories() const { return _categories; }
  /// Also those without a category, which nobody sees and which stay off.
  const std::vector<uint32_t>& AllGroupIds() const { return _allGroupIds; }

  /// None for a group that has no category.
  Ref<NotificationGroupData> GetGroup(uint32_t groupId) const;
  bool IsGroupEnabled(uint32_t groupId) const;
  /// By the group that it belongs to; one without a group is off.
  bool IsNotificationEnabled(uint32_t notificationId) const;

 private:
  std::vector<Ref<NotificationCategoryData>> _categories;
  std::vector<uint32_t> _allGroupIds;
  std::map<uint32_t, uint32_t> _groupByNotificationId;
  /// What a group without a category says of its reminders.
  std::map<uint32_t, bool> _defaults;
};

class GameNotificationsEvents final : public AbstractMVCEvents {
 public:
  Event<const Ref<NotificationGroupData>&> GroupEnabledChangedEvent;
  /// The id of each reminder in the group.
  Event<uint32_t> NotificationEnabledChangedEvent;
};

}  // namespace notifications
