#pragma once

#include "framework/AbstractController.h"
#include "liveops/notifications/GameNotificationsModel.h"
#include "liveops/notifications/NotificationSchedulers.h"

class NotifierService;
namespace protocol::notifier {
class GetGroupsCmd_Ans;
}

namespace notifications {

/// The server keeps what the player wants to be reminded of.
class GameNotificationsController final
    : public AbstractController<GameNotificationsModel, GameNotificationsEvents> {
 public:
  GameNotificationsController(Ref<GameNotificationsModel> model, Ref<GameNotificationsEvents> events,
                              Ref<IGame> game);
  ~GameNotificationsController() override;

 private:
  using Answer = protocol::notifier::GetGroupsCmd_Ans;

  void RequestFirstData() override;
  void HandleStop() override;
  void HandleLoggedInAgain() override;

  void HandleGroups(AnswerToken<Answer>& token);
  void InitSchedulers();
  void HandleGroupEnabledChanged(const Ref<NotificationGroupData>& group);
  void Send(const Ref<NotificationGroupData>& group);
  void HandleSaved(uint32_t groupId);

  const Ref<IGame> _game;
  const Ref<NotifierService> _notifierService;
  std::vector<Ref<LocalNotificationScheduler>> _schedulers;
  /// How many changes of a group the server hasn't answered yet.
  std::map<uint32_t, int> _unsaved;
};

}  // namespace notifications
