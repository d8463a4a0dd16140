/*
 * Asks the player for a rating through a scheduled popup and sends the answer to the server. The
 * manager builds the model and runs the controller, which schedules the window if the dictionary
 * names a requirement. The window calls back into the controller with the stars or with a refusal.
 * The controller reports success to the window through its events and to the rest of the game
 * through the bus.
 */
#include "liveops/rating/RateGame.h"

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/bus/RateGameScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "liveops/rating/RateGameWindow.h"
#include "net/services/ServiceFactory.h"
#include "net/services/SocialService.h"
#include "protocol/Common.pb.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace {

// Initialized at program start, which registers the manager by name without a call from elsewhere.
const bool IS_KNOWN = GameManagers::Add<RateGameManager>("RateGameManager");

int32_t Parameter(const IGame& game, const char* name) {
  return DictExt::GetIntParameter(game.Get<IDictProvider>()->D(), name);
}

RateGameScope& Bus() { return *EventBus::Instance().RateGameScope; }

}  // namespace

// The game is moved last: _game is declared after the two constants, so they are read while the
// pointer is still there.
RateGameModel::RateGameModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)),
      RatePositiveBound(Parameter(*game, "social_rate_us_lower_bound")),
      RequirementId(static_cast<uint32_t>(Parameter(*game, "social_rate_us_id"))),
      _game(std::move(game)) {}

void RateGameModel::Dispose() {
  _game = nullptr;
  AbstractModel::Dispose();
}

RateGameController::RateGameController(Ref<RateGameModel> model, Ref<RateGameEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<SocialService>()) {}

void RateGameController::HandleRun() {
  using Popups = PopupScheduleManager;
  const auto model = Model();
  // Without a requirement nothing is scheduled and _schedule stays null, which HandleStop checks
  // for.
  if (!model->IsFeatureAvailable()) {
    Debug::Log("RateGameController: HandleRun - feature is not available, req id: {0} positive bound: {1}",
               model->RequirementId, model->RatePositiveBound);
    return;
  }
  _schedule = Make<Popups::Args>(Popups::WORLD_MOVEMENT);
  _schedule->DelaySeconds = 1;
  _schedule->RepeatTimes = Popups::ALWAYS;
  _schedule->OpenAction = [this] { ShowRateGameWindow(); };
  // IsNeedToShowRateGameWindow is passed along as the condition, so the requirement isn't checked
  // here but left to the scheduler.
  model->Game()->Get<Popups>()->ScheduleOpenWindow(_schedule,
                                                   {[this] { return IsNeedToShowRateGameWindow(); }});
}

void RateGameController::HandleStop() {
  const auto popups = Model()->Game()->Get<PopupScheduleManager>();
  if (popups && _schedule) {
    popups->UnScheduleOpenWindow(_schedule);
  }
}

bool RateGameController::IsNeedToShowRateGameWindow() const {
  return Model()->Game()->Get<RequirementsManager>()->Check(Model()->RequirementId, Model()->User());
}

void RateGameController::ShowRateGameWindow() {
  const auto args = Make<RateGameWindowArgs>();
  args->Controller = this;
  args->Source = WindowOpenReasonSource::Scheduled;
  Model()->Game()->Application().PopupController().Show<RateGameWindow>(args);
}

void RateGameController::RateGame(uint32_t rate) {
  Bus().RateGameRequestEvent.Publish([&](auto& args) { args.Rate = rate; });
  AddBusyRequestToken(_service->RateGame(rate))
      ->AddResultHandler({this, &RateGameController::HandleRated, rate});
}

void RateGameController::HandleRated(AnswerToken<protocol::ProtoDefaultAns>& token, uint32_t rate) {
  const int32_t code = token.Result()->error_code();
  // Only negative codes are failures. The window then gets no RateGameEvent and stays on the
  // stars.
  if (code < 0) {
    Debug::LogWarning("RateGameController: rate game server handler error {0}", code);
    return;
  }
  Events()->RateGameEvent(rate);
  Bus().RateGameSuccessEvent.Publish([&](auto& args) { args.Rate = rate; });
}

void RateGameController::RegisterCloseButtonClicked() {
  // 0 stands for a refusal; it can't be mistaken for a rating, since the window doesn't send a
  // rating of 0.
  _service->RateGame(0);
  Bus().RateGameCancelEvent.Publish();
}

void RateGameManager::Start() {
  _feature.Build(Make<RateGameModel>(Game(), Game()->Get<UserManager>()->User()));
  _feature.Controller->Run();
  ReportReady();
}
