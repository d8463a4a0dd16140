/*
 * Joins the table rows of categories and groups into the tree that the settings show, and answers
 * whether a group or a single reminder is on. The switch itself lives in each group object; beside
 * the tree the model keeps a flat list of ids, the defaults and an index from reminder to group.
 * The constructor fills all of these once, and afterwards only the switches change.
 */
#include "liveops/notifications/GameNotificationsModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rows/DicInterfaceExt.h"
#include "framework/Debug.h"
#include "protocol/Dic.pb.h"

namespace notifications {

NotificationGroupData::NotificationGroupData(Row<protocol::dic::NotificationGroupDic> groupDic)
    : GroupDic(std::move(groupDic)), _isGroupEnabled(GroupDic->default_setting()) {}
NotificationGroupData::~NotificationGroupData() = default;

uint32_t NotificationGroupData::GroupId() const { return GroupDic->group_id(); }
std::string NotificationGroupData::Title() const { return NotificationGroupDicExt::GetTitle(*GroupDic); }

void NotificationGroupData::SetIsGroupEnabled(bool isEnabled) {
  // The new value is stored before the event goes out, so handlers already read it. Setting the
  // same value again publishes nothing.
  if (std::exchange(_isGroupEnabled, isEnabled) != isEnabled) {
    GroupEnabledChangedEvent(Ref<NotificationGroupData>(this));
  }
}

NotificationCategoryData::NotificationCategoryData(Row<protocol::dic::NotificationCategoryDic> categoryDic,
                                                   GroupList groups)
    : NotificationCategoryDic(std::move(categoryDic)), Groups(std::move(groups)) {}
NotificationCategoryData::~NotificationCategoryData() = default;

std::string NotificationCategoryData::Title() const {
  return NotificationCategoryDicExt::GetTitle(*NotificationCategoryDic);
}

GameNotificationsModel::GameNotificationsModel(Ref<UserData> user, const Dicts& dicts)
    : AbstractModel(std::move(user)) {
  const auto bySortOrder = [](const auto& row) { return row->sort_order(); };
  for (const auto& category : dicts->notifications_categories()) {
    NotificationCategoryData::GroupList groups;
    for (const auto& group : dicts->notifications_groups()) {
      // A group whose category id matches no category row lands in no list, so `GetGroup` won't
      // find it.
      if (group.category_id() == category.category_id()) {
        groups.push_back(Make<NotificationGroupData>(PartOf(dicts, group)));
      }
    }
    // Stable, so groups with an equal sort order keep the order of the table.
    std::ranges::stable_sort(groups, {}, [&](const auto& group) { return bySortOrder(group->GroupDic); });
    _categories.push_back(Make<NotificationCategoryData>(PartOf(dicts, category), std::move(groups)));
  }
  std::ranges::stable_sort(
      _categories, {}, [&](const auto& category) { return bySortOrder(category->NotificationCategoryDic); });
  for (const auto& group : dicts->notifications_groups()) {
    _allGroupIds.push_back(group.group_id());
    _defaults.emplace(group.group_id(), group.default_setting());
    for (const uint32_t notification : group.notifications()) {
      // `emplace` keeps the first entry: if groups 2 and 5 both name reminder 7, it stays with 2,
      // and the claim of 5 is only logged.
      const auto [known, isNew] = _groupByNotificationId.emplace(notification, group.group_id());
      if (!isNew) {
        Debug::LogError(
            "GameNotificationModel: notification id already accociated with group {0}, group trying to add: "
            "{1}",
            known->second, group.group_id());
      }
    }
  }
}

GameNotificationsModel::~GameNotificationsModel() = default;

Ref<NotificationGroupData> GameNotificationsModel::GetGroup(uint32_t groupId) const {
  for (const auto& category : _categories) {
    const auto found = std::ranges::find(category->Groups, groupId, &NotificationGroupData::GroupId);
    if (found != category->Groups.end()) {
      return *found;
    }
  }
  return {};
}

bool GameNotificationsModel::IsGroupEnabled(uint32_t groupId) const {
  const auto group = GetGroup(groupId);
  return group && group->IsGroupEnabled();
}

bool GameNotificationsModel::IsNotificationEnabled(uint32_t notificationId) const {
  const auto found = _groupByNotificationId.find(notificationId);
  if (found == _groupByNotificationId.end()) {
    return false;
  }
  const auto group = GetGroup(found->second);
  // A group outside the tree has no switch, so its table default answers. `at` finds an entry
  // because the constructor records a default for each group before indexing its reminders.
  return group ? group->IsGroupEnabled() : _defaults.at(found->second);
}

}  // namespace notifications
