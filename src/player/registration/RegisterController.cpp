/*
 * Runs the registration from the reconnect to the finished account. HandleRun opens the
 * connection, PrepareData then fills the model with cults, looks and a first name, and
 * AskForFirstNick ends the preparation once the server has answered or the wait is over. After
 * that Register sends the choice, and OnRegisterResult leads either to Complete or to a message.
 * IsRegisterProcessing and the connection's state together decide IsReady, and a change of either
 * is announced by ReadinessChangedEvent. Answers can come after the controller has stopped, so
 * several steps ask IsRun first.
 */
#include "player/registration/RegisterController.h"

#include <algorithm>

#include "app/signin/PlatformSigninManager.h"
#include "data/tables/IDictProvider.h"
#include "engine/Random.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/AuthScope.h"
#include "framework/Completed.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/Culture.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/FeatureCalls.h"
#include "net/IServerConnection.h"
#include "net/manager/ConnectionManager.h"
#include "net/services/Auth2Service.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "session/login/GameResolver.h"
#include "session/login/IRegistrationProvider.h"
#include "ui/toasts/ToastController.h"

using protocol::auth2::RegisterCmd;

namespace {

/// After so many seconds the player chooses a name without the server's help.
constexpr double PATIENCE = 5;

Task<> CancelLater(Ref<CancellationSource> cancellation) {
  co_await RealSeconds(PATIENCE);
  cancellation->Cancel();
}

// The list must not be empty: the index is drawn below its size, and at() throws if it is out of
// range.
template <class T>
const T& AnyOf(const std::vector<T>& all) {
  return all.at(static_cast<size_t>(Random::Below(static_cast<int32_t>(all.size()))));
}

void ShowError(const char* key) {
  IApp::Instance().ToastController().Show(ToastTheme::Error, GameLocalization::GetValue(key));
}

Ref<ConnectionManager> Connections() { return IApp::Instance().Get<ConnectionManager>(); }

}  // namespace

RegisterController::RegisterController(Ref<RegisterModel> model, Ref<RegisterEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _authService(ServiceFactory::GetService<Auth2Service>()) {}

void RegisterController::HandleRun() {
  // Added before the reconnect, so that changes of state on the way are announced, too.
  Connections()->Connection().OnStateChangedEvent() += {this, &RegisterController::HandleConnectionState};
  Connections()->ReConnect({this, &RegisterController::PrepareData});
}

void RegisterController::HandleStop() {
  Connections()->Connection().OnStateChangedEvent() -= {this, &RegisterController::HandleConnectionState};
}

bool RegisterController::IsReady() const {
  return !Model()->IsRegisterProcessing &&
         Connections()->Connection().CurrentState().State == ConnectionStates::OPEN;
}

void RegisterController::HandleConnectionState() { Events()->ReadinessChangedEvent(); }

void RegisterController::PrepareData() {
  // The connection may open only after the controller has been stopped.
  if (!IsRun()) {
    return;
  }
  const auto model = Model();
  const Dicts dicts = model->Dict->D();
  model->GendersByCults.clear();
  for (const auto& row : dicts->registration_aprs()) {
    // An entry whose look can't be found is logged and left out, so the lists hold no null rows.
    if (const auto apr = DictExt::GetApr(dicts, row.apr_id())) {
      model->GendersByCults[apr->cult_id()].push_back(apr);
    } else {
      Debug::LogError("Cant find apr: {0}", row.apr_id());
    }
  }
  model->Cults.clear();
  for (const auto& cult : dicts->cults()) {
    // Nobody can begin with one that has no looks.
    if (model->GendersByCults.contains(cult.cult_id())) {
      model->Cults.push_back(PartOf(dicts, cult));
    }
  }
  if (!model->Cults.empty()) {
    // The cult goes first, because CurrentGenderAprs looks it up. Its list has at least one look,
    // since only cults found in GendersByCults were taken, so AnyOf has something to draw from.
    model->CurrentCult = AnyOf(model->Cults)->cult_id();
    model->CurrentApr = AnyOf(model->CurrentGenderAprs());
  }
  // This name stays if the server suggests none in time.
  model->CurrentNick = IApp::Instance().Get<PlatformSigninManager>()->CurrentProvider().Nick();
  Routine::Start(AskForFirstNick());
}

Task<> RegisterController::AskForFirstNick() {
  // Keeps the controller alive across the wait, even if its owner lets it go.
  const Ref<RegisterController> alive(this);
  const auto request = AskForNicks("");
  const auto patience = Make<CancellationSource>();
  const auto clock = Routine::Start(CancelLater(patience));
  // Either the answer or the cancellation after PATIENCE seconds ends the wait. The preparation is
  // completed in both cases, so a silent server delays the screen but doesn't block it.
  if (co_await Completed(request, patience)) {
    OnNickGenerated(*request);
  }
  // After an early answer the clock would otherwise run on for the rest of its time.
  clock->Stop();
  if (IsRun()) {
    CompleteInit();
  }
}

Ref<RegisterController::NicksToken> RegisterController::AskForNicks(const std::string& nick) {
  return AddRequestToken(_authService->GetPossibleNicks(nick, Culture::Provider()->GetCulture().Name()));
}

void RegisterController::GenerateNick() {
  AskForNicks("")->AddResultHandler({this, &RegisterController::OnNickGenerated});
}

void RegisterController::OnNickGenerated(NicksToken& token) {
  const auto& variants = token.Result()->variants();
  Model()->PossibleNicks.assign(variants.begin(), variants.end());
  // An empty answer keeps the current name, but the event is raised all the same.
  if (!variants.empty()) {
    SetNick(variants[0]);
  }
  Events()->NickGeneratedEvent();
}

void RegisterController::Register() {
  const auto model = Model();
  const uint32_t aprId = model->CurrentApr ? model->CurrentApr->apr_id() : 0;
  if (!TryRequestRegisterProcessing(model->CurrentNick, aprId)) {
    Debug::LogWarning("Request_Register_Rejected. nick {0} Apr: {1} Model.IsRegisterProcessing.{2} ",
                      model->CurrentNick, aprId, model->IsRegisterProcessing);
  }
}

bool RegisterController::TryRequestRegisterProcessing(const std::string& nick, uint32_t aprId) {
  const auto model = Model();
  if (!IsReady()) {
    return false;
  }
  // Set before the request goes out, so that a second press finds IsReady false and is turned
  // down.
  model->IsRegisterProcessing = true;
  Events()->ReadinessChangedEvent();
  EventBus::Instance().AuthScope->RegistrationRequestEvent.Publish([&](auto& args) {
    args.Nick = nick;
    args.AprId = aprId;
  });
  model->RegistrationProvider->Register(nick, aprId, {this, &RegisterController::OnRegisterResult});
  return true;
}

void RegisterController::OnRegisterResult(int result) {
  if (IsRun()) {
    Model()->IsRegisterProcessing = false;
    HandleRegisterResult(result);
    // Completing may have stopped the controller, so this is asked a second time.
    if (IsRun()) {
      Events()->ReadinessChangedEvent();
    }
  }
}

void RegisterController::HandleRegisterResult(int result) {
  switch (result) {
    case RegisterCmd::OK:
      Complete();
      break;
    case RegisterCmd::INVALID_NICK:
    case RegisterCmd::NICK_ALREADY_EXISTS:
      HandleInvalidNickError(result);
      break;
    case RegisterCmd::CANT_VERIFY:
      ShowError("REGISTER_ERROR/CANT_VERIFY");
      break;
    case RegisterCmd::OLD_CLIENT:
      FeatureCalls::Get().RequireAppUpdate();
      break;
    default:
      ShowError(result == IRegistrationProvider::LOST ? "REGISTER_ERROR/LOST" : "REGISTER_ERROR/REFUSED");
  }
}

void RegisterController::Complete() {
  // Taken as locals before the event, whose listeners may let go of the controller and its model;
  // the game is then resolved without either.
  const auto model = Model();
  const auto resolver = model->GameResolver;
  const auto game = model->Game;
  Events()->RegistrationProcessCompleteEvent();
  resolver->Resolve(game);
}

void RegisterController::HandleInvalidNickError(int result) {
  // The refused name goes along with the request, and the reason is bound to the handler, so the
  // screen hears of the reason and the other names together.
  AskForNicks(Model()->CurrentNick)->AddResultHandler({this, &RegisterController::HandleOtherNicks, result});
}

void RegisterController::HandleOtherNicks(NicksToken& token, int result) {
  const auto& variants = token.Result()->variants();
  Events()->InvalidNickErrorEvent({variants.begin(), variants.end()},
                                  static_cast<RegisterCmd::Result>(result));
}
