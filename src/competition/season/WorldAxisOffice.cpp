/*
 * Holds what the season's office needs beyond the season: the ratings of colossi, and a timer that
 * keeps the schedule fresh. Running the controller asks for the schedule; each change of it is
 * passed on to the office's listeners and plans the next request. Ratings come one colossus at a
 * time, are stored in the model and then announced by an event without data, so listeners read
 * them from the model.
 */
#include "competition/season/WorldAxisOffice.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/time/BackTime.h"
#include "net/services/ColossusService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/ModColossus.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "session/season/WorldAxisController.h"
#include "ui/windows/PopupController.h"

using protocol::colossus::ProtoGetColossusRatingAns;

// The base is built before the members, so the user is read from the season before the season is
// moved away.
WorldAxisOfficeModel::WorldAxisOfficeModel(Ref<WorldAxisModel> season)
    : AbstractModel(season->User()), _season(std::move(season)) {}
WorldAxisOfficeModel::~WorldAxisOfficeModel() = default;

const ColossusRating* WorldAxisOfficeModel::GetRating(uint32_t colossusId) const {
  const auto found = _ratings.find(colossusId);
  return found == _ratings.end() ? nullptr : &found->second;
}

WorldAxisOfficeController::WorldAxisOfficeController(Ref<WorldAxisOfficeModel> model,
                                                     Ref<WorldAxisOfficeEvents> events,
                                                     Ref<WorldAxisController> season,
                                                     Ref<WorldAxisEvents> seasonEvents)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<ColossusService>()),
      _season(std::move(season)),
      _seasonEvents(std::move(seasonEvents)) {}
WorldAxisOfficeController::~WorldAxisOfficeController() = default;

void WorldAxisOfficeController::HandleRun() {
  // Listening starts before the request, so that its answer cannot be missed.
  Listen(_seasonEvents, &WorldAxisEvents::ScheduleChangedEvent,
         {this, &WorldAxisOfficeController::HandleScheduleChanged});
  _season->GetSchedule();
}

void WorldAxisOfficeController::HandleScheduleChanged() {
  Events()->ScheduleChangedEvent();
  _refresh.Kill();
  // A listener of the event above may have closed the office. A call planned after that would
  // outlive the stop that should have killed it.
  if (IsDisposed()) {
    return;
  }
  const auto& battles = Model()->Season()->ColossusBattles;
  const auto leftOf = [](const auto& battle) {
    return battle->IsValid() ? battle->Backtime()->Backtime() : 0;
  };
  // The soonest battle sets the delay: with 90 and 30 seconds left it is 30. An empty list gives
  // 0, and then no call is planned.
  const float left = battles.empty() ? 0 : leftOf(*std::ranges::min_element(battles, {}, leftOf));
  if (left > 0) {
    // The lower limit keeps requests apart when a battle is about to begin or end.
    _refresh = DelayedCall(std::max(left, WorldAxisController::LEAST_SECONDS_UNTIL_REFRESH),
                           {this, &WorldAxisOfficeController::UpdateSchedule})
                   .RealTime();
  }
}

void WorldAxisOfficeController::UpdateSchedule() {
  // There the server tells of each change.
  const auto world = Game::Instance()->Get<WorldManager>()->Model();
  // Skipping the request plans no further call either; the next ScheduleChangedEvent starts the
  // timer again.
  if (!world || world->CurrentLocationType() != protocol::consts::COLOSSUS_ISLE) {
    _season->GetSchedule();
  }
}

void WorldAxisOfficeController::GetColossusRating(uint32_t colossusId) {
  AddRequestToken(_service->GetColossusRating(colossusId))
      ->AddResultHandler({this, &WorldAxisOfficeController::HandleRating, colossusId});
}

void WorldAxisOfficeController::HandleRating(AnswerToken<ProtoGetColossusRatingAns>& token,
                                             uint32_t colossusId) {
  const auto model = Model();
  // Stored before the event is raised, since listeners look the rating up at once. A newer answer
  // replaces the older one for the same colossus.
  model->AddRating(colossusId, ReadColossusRating(*token.Result(), *model->User(), model->Season()->Dict()));
  Events()->ColossusRatingRequestedEvent();
}

void WorldAxisOfficeController::GoToWorldAxis() {
  const auto sky = Game::Instance()->Get<WorldManager>();
  // Closing all windows takes the office with it, so only the local manager is used afterwards.
  IApp::Instance().PopupController().CloseAll(WindowCloseReason::button);
  sky->GoToAxisIsle();
}
