#pragma once

#include "engine/scene/Authored.h"
#include "liveops/notifications/GameNotificationsModel.h"
#include "ui/states/ComponentWithStates.h"

class Text;
class Toggle;

namespace notifications {

/// What a group's picture shows, by the group's number.
enum class ReminderPicture { BELL, ENERGY, QUEST, SPELL, BUILDING, WORKSHOP, HELPER, SPINS };

/// A switch for reminders of one kind, with the picture of that kind.
class NotificationGroupsSettingsView final : public ComponentWithStates<ReminderPicture> {
 public:
  void SetData(const Ref<NotificationGroupData>& group);

 private:
  void HandleToggled(bool isOn) { _group->SetIsGroupEnabled(isOn); }

  Authored<Text> _label{"_label"};
  Authored<Text> _example{"_example"};
  Authored<Toggle> _toggle{"_toggle"};
  Ref<NotificationGroupData> _group;
};

class NotificationCategorySettingsView final : public Component {
 public:
  void SetData(const NotificationCategoryData& category);

 private:
  Authored<Text> _title{"_title"};
  Authored<SceneObject> _container{"_container"};
  Template<NotificationGroupsSettingsView> _groupTemplate{"_groupTemplate"};
};

/// The menu's section of reminders.
class NotificationSettingsView final : public Component {
 public:
  void SetData(const std::vector<Ref<NotificationCategoryData>>& categories);

 private:
  Authored<SceneObject> _container{"_container"};
  Template<NotificationCategorySettingsView> _categoryTemplate{"_categoryTemplate"};
};

}  // namespace notifications
