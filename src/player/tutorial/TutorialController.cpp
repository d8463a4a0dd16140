/*
 * Opens a session without an account, then runs the fight inside the script. Three requests follow
 * one another, each sent by the handler of the one before: the session, the user, his isles.
 * CompleteInit ends this chain even when the server reports an error, and the model then lacks the
 * answers that HasStory asks for. Later the conveyor calls StartCombat, and the events of the
 * fight are passed on to the view's mediator. Two flags record how far the field has come, and
 * NeedsServer is derived from them.
 */
#include "player/tutorial/TutorialController.h"

#include "app/signin/PlatformSigninManager.h"
#include "combat/tutorial/TutorialCombat.h"
#include "combat/tutorial/TutorialCombatController.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "framework/locale/Culture.h"
#include "net/services/TutorialService.h"
#include "protocol/ModTutorial.pb.h"
#include "protocol/ModWorld.pb.h"
#include "protocol/Names.h"
#include "session/login/Auth.h"
#include "session/login/SilentServer.h"
#include "ui/guide/TutorialStepsConveyor.h"

using protocol::tutorial::ProtoGetTutorialUserInfoAns;
using protocol::tutorial::ProtoStartTutorialAns;
using protocol::world::ProtoGetUserIsleInfoAns;
using protocol::world::ProtoGetUserIsleInfoCmd;

TutorialController::TutorialController(Ref<TutorialModel> model, Ref<TutorialEvents> events,
                                       Ref<TutorialService> service)
    : AbstractController(std::move(model), std::move(events)),
      _tutorialService(std::move(service)),
      _conveyor(Make<TutorialStepsConveyor>(TutorialModel::GetActionsSequence())) {}

TutorialController::~TutorialController() = default;

void TutorialController::OnMade() {
  AbstractController::OnMade();
  _conveyor->Append<int>(StepActionType::StartCombat, {0}, [this](int) { StartCombat(); });
}

// Who the player is.

void TutorialController::HandleRun() {
  const auto platform =
      Model()->Game->Application().Get<PlatformSigninManager>()->CurrentProvider().Platform();
  AddRequestToken(_tutorialService->StartTutorial(Culture::Provider()->GetCulture().Name(), platform))
      ->AddResultHandler({this, &TutorialController::HandleStarted});
}

void TutorialController::HandleStarted(AnswerToken<ProtoStartTutorialAns>& token) {
  const auto& answer = *token.Result();
  // Nobody has signed in, which is what tells it from a login.
  const auto data = Make<AuthData>();
  data->UserId = answer.user_id();
  data->SessionId = answer.session_id();
  data->DictPath = answer.dic_path();
  data->CdnPath = answer.cdn_path();
  data->DictNameSource = Make<DictNameSource>(answer.dic_name());
  // The login data is set before the error code is looked at, since even a refused session goes on
  // to registration. HandleUser also reads the user's id back from there.
  Model()->Game->Application().Auth()->LoggedManager().SetupAuthData(data);
  if (!data->CheckData()) {
    return;  // the player is told, and all begins anew
  }
  if (answer.error_code() < 0) {
    Debug::LogError("OnStartTutorial error: {0}",
                    protocol::ProgramName(static_cast<ProtoStartTutorialAns::Errors>(answer.error_code())));
    // Both answers are still null here, so HasStory is false and the mediator shows the
    // registration at once.
    CompleteInit();
    return;
  }
  AddRequestToken(_tutorialService->GetUserInfo())->AddResultHandler({this, &TutorialController::HandleUser});
}

void TutorialController::HandleUser(AnswerToken<ProtoGetTutorialUserInfoAns>& token) {
  Model()->UserAns = token.Result();
  const uint64_t userId = Model()->Game->Login().AuthData()->UserId;
  AddRequestToken(_tutorialService->GetUserIsleInfo(userId, ProtoGetUserIsleInfoCmd::LIST_OF_USERS))
      ->AddResultHandler({this, &TutorialController::HandleIsle});
}

void TutorialController::HandleIsle(AnswerToken<ProtoGetUserIsleInfoAns>& token) {
  if (const auto status = token.Result()->status_code(); status == ProtoGetUserIsleInfoAns::NO_ERROR) {
    Model()->IsleAns = token.Result();
  } else {
    // `IsleAns` stays null, which leads to registration just as a refused session does.
    Debug::LogError("OnUserIsleAns StatusCode: {0}", protocol::ProgramName(status));
  }
  CompleteInit();
}

// The script.

void TutorialController::GotoNextState() { _conveyor->Continue(); }

void TutorialController::StartCombat() {
  _combat = Make<TutorialCombat>(_conveyor, Model()->Game, Model()->User());
  // The wait begins before TryRun, so it also covers a fight that does not start.
  _awaiting = Routine::Start(AwaitField());
  if (_combat->TryRun()) {
    Listen(_combat->Events(), &TutorialCombatEvents::RequestPrepareView,
           {this, &TutorialController::HandleCombatView});
    Listen(_combat->Events(), &TutorialCombatEvents::InitEvent, {this, &TutorialController::HandleFightInit});
    Listen(_combat->Events(), &TutorialCombatEvents::CombatComplete,
           {this, &TutorialController::HandleCombatComplete});
  }
}

void TutorialController::HandleCombatView() {
  // The event goes first: its handler activates the combat view before the server is asked to
  // resume the fight.
  Events()->RequestPrepareCombatViewEvent();
  AddRequestToken(_tutorialService->ResumeTutorialBattle())
      ->AddResultHandler({this, &TutorialController::HandleFightResumed});
}

void TutorialController::HandleFightResumed() {
  // Set even if the fight is gone, because NeedsServer asks only whether the answer has come.
  _isFieldOpen = true;
  // The fight may have been left meanwhile.
  if (const auto model = _combat->Model()) {
    model->CombatOnPause = false;
    _combat->Events()->CombatGameEventsFinish();
  }
}

void TutorialController::HandleFightInit() {
  _isFieldThere = true;
  Events()->RequestPrepareGuideViewEvent();
}

Task<> TutorialController::AwaitField() {
  // NeedsServer is asked only after the silence. If the fight's InitEvent and the answer to
  // ResumeTutorialBattle have both come by then, in whatever order, or registration has begun,
  // nothing is started anew.
  co_await SilentServer::Instance().Silence();
  if (NeedsServer()) {
    co_await SilentServer::Instance().BeginAnew();
  }
}

void TutorialController::HandleStop() {
  // The routine is stopped first, so that it cannot start the session anew during the teardown.
  // Each field is emptied before its object is stopped, so a second call finds nothing to do. The
  // conveyor goes last because the fight was given it.
  if (const auto awaiting = std::exchange(_awaiting, {})) {
    awaiting->Stop();
  }
  if (const auto combat = std::exchange(_combat, {})) {
    combat->Stop();
    combat->Dispose();
  }
  _conveyor->Dispose();
}
