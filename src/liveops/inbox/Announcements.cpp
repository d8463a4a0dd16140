/*
 * Queues the news rows that the player hasn't read and shows them as popups, one at a time. Ids
 * come from the service's list or its push event, are looked up in the static data, and wait in
 * the model until the popup scheduler finds it filled and runs the open action. Showing a row
 * takes it out of the queue and reports it as read. Its id stays among the unconfirmed ones until
 * the server has answered, so a list that arrives in between can't bring it back.
 */
#include "liveops/inbox/Announcements.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "liveops/inbox/AnnouncementsWindow.h"
#include "net/services/AnnouncementsService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModAnnouncements.pb.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using Self = AnnouncementsController;

namespace {

// The constant exists for its initializer, which registers the manager during static
// initialization.
const bool IS_KNOWN = GameManagers::Add<AnnouncementsManager>("AnnouncementsManager");

/// From the arrival to the first news.
constexpr float DELAY_OPEN = 1;

uint64_t IdOf(const AnnouncementsModel::News& news) { return news->announcement_id(); }

}  // namespace

AnnouncementsModel::~AnnouncementsModel() = default;

void AnnouncementsModel::Add(std::vector<News> news) {
  // The sort is stable, so rows with the same sort_order keep the order in which they came. If 5
  // waits already and the batch is 7 (order 2) and 5 (order 1), it becomes 5, 7; then 5 is skipped
  // and the queue is 5, 7.
  std::ranges::stable_sort(news, {}, [](const News& row) { return row->sort_order(); });
  for (const News& row : news) {
    if (!std::ranges::count(_notifications, IdOf(row), IdOf)) {
      _notifications.push_back(row);
    }
  }
}
void AnnouncementsModel::Remove(uint64_t id) {
  std::erase_if(_notifications, [&](const News& news) { return IdOf(news) == id; });
}

AnnouncementsController::AnnouncementsController(Ref<AnnouncementsModel> model,
                                                 Ref<AnnouncementsEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<AnnouncementsService>()) {}
AnnouncementsController::~AnnouncementsController() = default;

void Self::HandleRun() {
  using Popups = PopupScheduleManager;
  const auto& game = *Model()->Game;
  _schedule = Make<Popups::Args>(Popups::FORCE_RUN | Popups::WORLD_MOVEMENT | Popups::POPUP_COUNT_CHANGED);
  _schedule->RepeatTimes = Popups::ALWAYS;
  // The scheduler keeps a lambda with a plain pointer to this controller, so HandleStop has to
  // unschedule it.
  _schedule->OpenAction = [this] { Notify(); };
  // The condition also guards Notify: GetCurrent takes the front of the list, which must not be
  // empty.
  game.Get<Popups>()->ScheduleOpenWindow(_schedule, {[this] { return !Model()->IsEmpty(); }});
  Listen(_service, &AnnouncementsService::ThereIsNewAnnouncementsEvent, {this, &Self::HandleNews});
  Listen(game.Get<WorldManager>()->WorldEngineEvents(), &world::WorldEngineEvents::MoveCompleteEvent,
         {this, &Self::HandleFirstMove});
}

void Self::RequestFirstData() {
  AddRequestToken(_service->GetList())->AddResultHandler({this, &Self::HandleList});
}

void Self::HandleStop() {
  _delayTween.Kill();
  if (const auto popups = Model()->Game->Get<PopupScheduleManager>()) {
    popups->UnScheduleOpenWindow(_schedule);
  }
}

void Self::HandleList(AnswerToken<Answer>& token) {
  // On the first answer IsInit is still false, so the rows only wait; the first window is then
  // left to HandleFirstMove.
  AddNotifications(*token.Result());
  if (IsInit()) {
    OpenNextWindow();
  }
  CompleteInit();
}

void Self::HandleNews(const Shared<Answer>& news) {
  // The first list will have them, too.
  if (IsInit()) {
    AddNotifications(*news);
    OpenNextWindow();
  }
}

void Self::AddNotifications(const Answer& answer) {
  std::vector<AnnouncementsModel::News> news;
  for (const auto& announcement : answer.announcements()) {
    // The server may not know yet that it was read.
    if (std::ranges::count(_unconfirmed, announcement.announcement_id())) {
      continue;
    }
    // An id without a row is dropped here, so that IdOf and the window can dereference what the
    // model holds.
    if (auto row = DictExt::TryGetAnnouncementsDic(Model()->Game->Get<IDictProvider>()->D(),
                                                   announcement.announcement_id())) {
      news.push_back(std::move(row));
    }
  }
  Model()->Add(std::move(news));
}

void Self::HandleFirstMove() {
  if (!std::exchange(_hasMoved, true)) {
    OpenLater();
  }
}

void Self::OpenLater() {
  // Killing the earlier call keeps one delayed opening pending at most.
  _delayTween.Kill();
  _delayTween = DelayedCall(DELAY_OPEN, {this, &Self::OpenNextWindow}).RealTime();
}

void Self::OpenNextWindow() {
  if (!Model()->Game->IsInit()) {
    // The window would lie over the loading screen.
    return OpenLater();
  }
  Model()->Game->Get<PopupScheduleManager>()->OpenNextAvaliableWindow(PopupScheduleManager::FORCE_RUN);
}

void Self::Notify() {
  const auto args = Make<AnnouncementsWindowArgs>();
  args->Game = Model()->Game;
  // The arguments hold their own copy of the row handle, as ReadNotification removes the list
  // entry to which GetCurrent refers.
  args->Notification = Model()->GetCurrent();
  args->IsResourceBarInteractive = false;
  const uint64_t id = IdOf(args->Notification);
  // Before the window, which may fail to open each time.
  ReadNotification(id);
  Model()->Game->Application().PopupController().Show<AnnouncementsWindow>(args);
}

void Self::ReadNotification(uint64_t id) {
  Model()->Remove(id);
  // The id is noted before the request goes out; from here on AddNotifications skips it.
  _unconfirmed.push_back(id);
  AddRequestToken(_service->Read(id))->AddResultHandler({this, &Self::HandleFirstRead, id});
}

void Self::HandleFirstRead(AnswerToken<protocol::announcements::ProtoReadCmd_Ans>& token, uint64_t id) {
  HandleRead(id);
  if (token.Result()->error_code() != protocol::announcements::ProtoReadCmd::NOT_FOUND) {
    return;
  }
  // While it waited for the player, what it tells has come to its end.
  for (const auto& window :
       Model()->Game->Application().PopupController().GetWindows<AnnouncementsWindow>()) {
    if (IdOf(window->WindowArgs()->Notification) == id) {
      window->Close(WindowCloseReason::outside);
    }
  }
}

void Self::SendRead(uint64_t id) {
  AddRequestToken(_service->Read(id))->AddResultHandler({this, &Self::HandleRead, id});
}

void Self::HandleLoggedInAgain() {
  // An id leaves this list only when a read is answered, so one whose answer got lost is sent
  // again at each new login. These repeats go to HandleRead alone and close no window.
  for (const uint64_t id : _unconfirmed) {
    SendRead(id);
  }
  AbstractController::HandleLoggedInAgain();
}

// The manager

void AnnouncementsManager::Start() {
  _feature.Build(Make<AnnouncementsModel>(Game(), Game()->Get<UserManager>()->User()));
  // Subscribed before Run, so that an InitEvent raised while it runs isn't missed.
  ReadyAt(_feature.Events, &AnnouncementsEvents::InitEvent);
  _feature.Controller->Run();
}
