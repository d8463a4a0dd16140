/*
 * Keeps the player's switches for groups of notifications in step with the server. The first
 * answer fills the model, then the schedulers are started and the groups are listened to, and only
 * then is the controller ready. From there on each change of a switch is announced to the game and
 * sent to the server. Sendings without an answer are counted by group, so that they can be
 * repeated after a new login.
 */
#include "liveops/notifications/GameNotificationsController.h"

#include "data/tables/IDictProvider.h"
#include "engine/Log.h"
#include "framework/app/IGame.h"
#include "framework/bus/NotificationScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "net/services/NotifierService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/ModNotifier.pb.h"

namespace notifications {

GameNotificationsController::GameNotificationsController(Ref<GameNotificationsModel> model,
                                                         Ref<GameNotificationsEvents> events, Ref<IGame> game)
    : AbstractController(std::move(model), std::move(events)),
      _game(std::move(game)),
      _notifierService(ServiceFactory::GetService<NotifierService>()) {}

GameNotificationsController::~GameNotificationsController() = default;

void GameNotificationsController::RequestFirstData() {
  AddRequestToken(_notifierService->GetGroups())
      ->AddResultHandler({this, &GameNotificationsController::HandleGroups});
}

void GameNotificationsController::HandleGroups(AnswerToken<Answer>& token) {
  // A second answer would build the schedulers again and listen to each group twice.
  if (IsInit()) {
    return;
  }
  for (const auto& settings : token.Result()->settings()) {
    if (const auto group = Model()->GetGroup(settings.group_id())) {
      // Nobody here listens to the groups until InitSchedulers, so the values from the server
      // aren't sent back to it as changes.
      group->SetIsGroupEnabled(settings.enabled());
    } else {
      Debug::LogWarning("GameNotificationsController: Group with id {0} not found in Model",
                        settings.group_id());
    }
  }
  InitSchedulers();
  // Handlers of the event may drop the last reference to this controller; `alive` keeps it until
  // CompleteInit has run.
  const Ref<Object> alive(this);
  EventBus::Instance().NotificationScope->NotificationSettingsInitializedEvent.Publish();
  CompleteInit();
}

void GameNotificationsController::InitSchedulers() {
  _schedulers = MakeSchedulers(_game->Get<IDictProvider>()->D());
  for (const auto& scheduler : _schedulers) {
    // One that can't be started costs no other, and not the game's start.
    Guarded([&] { scheduler->Init(_game); });
  }
  for (const auto& category : Model()->NotificationCategories()) {
    for (const auto& group : category->Groups) {
      Listen(group, &NotificationGroupData::GroupEnabledChangedEvent,
             {this, &GameNotificationsController::HandleGroupEnabledChanged});
    }
  }
}

void GameNotificationsController::HandleStop() {
  // The list is emptied first, so a second stop finds nothing to dispose of.
  for (const auto& scheduler : std::exchange(_schedulers, {})) {
    scheduler->Dispose();
  }
}

void GameNotificationsController::HandleGroupEnabledChanged(const Ref<NotificationGroupData>& group) {
  Events()->GroupEnabledChangedEvent(group);
  for (const uint32_t notification : group->GroupDic->notifications()) {
    Events()->NotificationEnabledChangedEvent(notification);
  }
  Send(group);
  EventBus::Instance().NotificationScope->NotificationSettingsChangedEvent.Publish(
      [&](auto& args) { args.GroupSettings = group; });
  Debug::Log("group {0} is enabled changed to {1}", group->Title(), group->IsGroupEnabled());
}

void GameNotificationsController::Send(const Ref<NotificationGroupData>& group) {
  const auto settings =
      Shared<protocol::notifier::GroupSettings>(std::make_shared<protocol::notifier::GroupSettings>());
  settings->set_group_id(group->GroupId());
  settings->set_enabled(group->IsGroupEnabled());
  // Counts sendings, not groups: a switch flipped twice in a row stands at 2, and the group counts
  // as saved only after both answers.
  ++_unsaved[group->GroupId()];
  AddRequestToken(_notifierService->UpdateGroups({settings}))
      ->AddResultHandler({this, &GameNotificationsController::HandleSaved, group->GroupId()});
}

void GameNotificationsController::HandleSaved(uint32_t groupId) {
  // For a group without an entry the index makes one at 0; it falls to -1 and is erased at once,
  // so no empty entries stay behind.
  if (--_unsaved[groupId] <= 0) {
    _unsaved.erase(groupId);
  }
}

void GameNotificationsController::HandleLoggedInAgain() {
  // Send adds to `_unsaved`, so the loop runs over the old map, taken out beforehand. One sending
  // for each group is enough, as it carries the present state: a count of 3 starts again at 1.
  for (const auto& [groupId, count] : std::exchange(_unsaved, {})) {
    Send(Model()->GetGroup(groupId));
  }
}

}  // namespace notifications
