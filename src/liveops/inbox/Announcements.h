#pragma once

#include <list>

#include "data/tables/Row.h"
#include "framework/AbstractController.h"
#include "framework/AbstractModel.h"
#include "framework/app/Feature.h"
#include "session/popups/PopupScheduleManager.h"

class AnnouncementsService;
namespace protocol::announcements {
class ProtoGetListCmd_Ans;
class ProtoReadCmd_Ans;
}  // namespace protocol::announcements
namespace protocol::dic {
class AnnouncementsDic;
}

/// News for everybody that this player hasn't seen yet.
class AnnouncementsModel final : public AbstractModel {
 public:
  using News = Row<protocol::dic::AnnouncementsDic>;

  AnnouncementsModel(Ref<IGame> game, Ref<UserData> user)
      : AbstractModel(std::move(user)), Game(std::move(game)) {}
  ~AnnouncementsModel() override;

  const Ref<IGame> Game;

  /// Behind those that wait already, in their own order. One that waits doesn't wait twice.
  void Add(std::vector<News> news);
  void Remove(uint64_t id);
  bool IsEmpty() const { return _notifications.empty(); }
  /// The next one to be shown.
  const News& GetCurrent() const { return _notifications.front(); }

 private:
  std::list<News> _notifications;
};

class AnnouncementsEvents final : public AbstractMVCEvents {};

/// Shows the news one after the other, while the player does nothing else.
class AnnouncementsController final : public AbstractController<AnnouncementsModel, AnnouncementsEvents> {
 public:
  AnnouncementsController(Ref<AnnouncementsModel> model, Ref<AnnouncementsEvents> events);
  ~AnnouncementsController() override;

  /// Seen: it doesn't come again.
  void ReadNotification(uint64_t id);

 private:
  using Answer = protocol::announcements::ProtoGetListCmd_Ans;

  void HandleRun() override;
  void RequestFirstData() override;
  void HandleStop() override;
  void HandleLoggedInAgain() override;

  void HandleList(AnswerToken<Answer>& token);
  void HandleNews(const Shared<Answer>& news);
  void AddNotifications(const Answer& answer);
  void HandleFirstMove();
  void OpenLater();
  void OpenNextWindow();
  void Notify();
  void SendRead(uint64_t id);
  void HandleFirstRead(AnswerToken<protocol::announcements::ProtoReadCmd_Ans>& token, uint64_t id);
  void HandleRead(uint64_t id) { std::erase(_unconfirmed, id); }

  const Ref<AnnouncementsService> _service;
  Ref<PopupScheduleManager::Args> _schedule;
  Tween _delayTween;
  bool _hasMoved = false;
  /// Those of which the server may not know that they were read.
  std::vector<uint64_t> _unconfirmed;
};

class AnnouncementsManager final : public GameManager {
 public:
  using GameManager::GameManager;

 private:
  void Start() override;
  void End() override { _feature.End(); }

  Feature<AnnouncementsModel, AnnouncementsEvents, AnnouncementsController> _feature;
};
