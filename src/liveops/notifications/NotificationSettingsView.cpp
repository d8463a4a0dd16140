/*
 * Builds the menu's section of reminders from the model, top down: the section makes a view for
 * each category, and that makes a row for each group. A press on a row's toggle goes straight into
 * the shared group object, whose event tells those who listen. Rows read the group once, in
 * `SetData`, and don't follow later changes made elsewhere.
 */
#include "liveops/notifications/NotificationSettingsView.h"

#include "data/rows/DicInterfaceExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "framework/app/Game.h"
#include "liveops/notifications/GameNotificationsManager.h"
#include "player/menu/MenuSections.h"
#include "protocol/DicInterface.pb.h"

COMPONENT(notifications::NotificationCategorySettingsView);
COMPONENT(notifications::NotificationGroupsSettingsView);
COMPONENT(notifications::NotificationSettingsView);

namespace notifications {

namespace {

const bool IS_IN_THE_MENU =
    MenuSections::Add(SelectedTab::notifications, "Prefabs/UI/Menu/Notifications", [](SceneObject& section) {
      section.Get<NotificationSettingsView>()->SetData(
          Game::Find<GameNotificationsManager>()->Model()->NotificationCategories());
      return Ref<Object>();
    });

}  // namespace

void NotificationGroupsSettingsView::SetData(const Ref<NotificationGroupData>& group) {
  _group = group;
  _label->SetText(group->Title());
  const auto& reminders = group->GroupDic->notifications();
  // The title of the group's first reminder serves as the example; without a reminder or its row
  // the text stays empty.
  const auto first = reminders.empty() ? nullptr
                                       : DictExt::GetLocalNotificationDic(Game::Find<IDictProvider>()->D(),
                                                                          static_cast<int32_t>(reminders[0]));
  _example->SetText(first ? LocalNotificationDicExt::GetTitle(*first) : "");
  const uint32_t id = group->GroupId();
  // The group's number is also the picture's: 3 shows `SPELL`, 7 shows `SPINS`, and 8 or more
  // falls back to `BELL`.
  SetCurrentState(id <= static_cast<uint32_t>(ReminderPicture::SPINS) ? static_cast<ReminderPicture>(id)
                                                                      : ReminderPicture::BELL);
  // Set silently, so that showing the present state isn't taken for a press by the player.
  _toggle->SetIsOnSilently(group->IsGroupEnabled());
  Listen(_toggle, &Toggle::ChangedEvent, {this, &NotificationGroupsSettingsView::HandleToggled});
}

void NotificationCategorySettingsView::SetData(const NotificationCategoryData& category) {
  _title->SetText(category.Title());
  for (const auto& group : category.Groups) {
    _groupTemplate.Make(_container.Get())->SetData(group);
  }
}

void NotificationSettingsView::SetData(const std::vector<Ref<NotificationCategoryData>>& categories) {
  for (const auto& category : categories) {
    _categoryTemplate.Make(_container.Get())->SetData(*category);
  }
}

}  // namespace notifications
