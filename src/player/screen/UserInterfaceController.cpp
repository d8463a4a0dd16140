/*
 * Turns changes in the world, the user and the windows into the events of the main screen, and
 * handles the reward of a new level. A stored property says that a new level still has to be
 * announced; the popup schedule checks it through `HasLevelReward` and raises the notification
 * when it may. `GetUserLevelReward` then asks the server, and the answer clears the property and
 * reports the result. `_awaitedLevel` links these steps and keeps the player from being told twice
 * while a request is out.
 */
#include "player/screen/UserInterfaceController.h"

#include <utility>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/IApp.h"
#include "framework/LocalProps.h"
#include "framework/TriggersAccumulator.h"
#include "net/errors/ExpectedErrorsHandler.h"
#include "net/errors/WorldErrors.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using world::WorldControllerEvents;
using world::WorldEngineEvents;

// The base class is initialised before `_game`, so `game` is still set when the user is taken from
// it and is moved only afterwards.
UserInterfaceModel::UserInterfaceModel(Ref<IGame> game)
    : AbstractModel(game->Get<UserManager>()->User()), _game(std::move(game)) {}

void UserInterfaceModel::Dispose() {
  // From here on `Game()` is empty, so whatever needs the game has to be finished before the model
  // is disposed.
  _game = nullptr;
  AbstractModel::Dispose();
}

void UserInterfaceController::HandleRun() {
  const auto& game = Model()->Game();
  const auto user = Model()->User();
  const auto world = game->Get<WorldManager>();
  Listen(world->Events(), &WorldControllerEvents::CurrentIsleChangedEvent,
         {this, &UserInterfaceController::HandleLocationChanged});
  const auto flights = world->WorldEngineEvents();
  Listen(flights, &WorldEngineEvents::MoveStartEvent,
         {this, &UserInterfaceController::HandleMovementChanged});
  Listen(flights, &WorldEngineEvents::MoveCompleteEvent, {this, &UserInterfaceController::HandleArrived});
  Listen(user, &UserData::OnUserLevelChangedEvent, {this, &UserInterfaceController::HandleLevelChanged});
  Listen(user->Triggers(), &TriggersAccumulator::UpdateEvent,
         {this, &UserInterfaceController::HandleTriggersChanged});
  Listen(game->Application().PopupController(), &PopupController::OnChangeStateEvent,
         {this, &UserInterfaceController::HandleWindowsChanged});

  _newLevel = Make<PopupScheduleManager::Args>(PopupScheduleManager::FORCE_RUN |
                                               PopupScheduleManager::WORLD_MOVEMENT |
                                               PopupScheduleManager::POPUP_COUNT_CHANGED);
  _newLevel->RepeatTimes = PopupScheduleManager::ALWAYS;
  // The action and the condition below both capture a bare `this`, so the entry must leave the
  // schedule before the controller goes; `HandleStop` sees to that.
  _newLevel->OpenAction = [this] { Events()->NotifyUserGotNewLevelEvent(); };
  game->Get<PopupScheduleManager>()->ScheduleOpenWindow(_newLevel, {[this] { return HasLevelReward(); }});
}

void UserInterfaceController::HandleStop() {
  // The game may be over already.
  if (const auto schedule = Model()->Game()->Get<PopupScheduleManager>()) {
    schedule->UnScheduleOpenWindow(_newLevel);
  }
  _newLevel = nullptr;
}

// A new level

void UserInterfaceController::HandleArrived(world::WorldMovementTypes type) {
  HandleMovementChanged();
  if (type == world::WorldMovementTypes::TO_ISLE_AFTER_LEVEL_CHANGES && HasLevelReward()) {
    // It was reached in a fight, where nobody could tell him. Sales come only after it.
    HandleLevelChanged();
  }
}

// Does not raise the notification itself but makes the schedule look again at once; the condition
// given in `HandleRun` still decides.
void UserInterfaceController::HandleLevelChanged() {
  Model()->Game()->Get<PopupScheduleManager>()->OpenNextAvaliableWindow(PopupScheduleManager::FORCE_RUN);
}

bool UserInterfaceController::HasLevelReward() const {
  const auto& player = *Model()->Game()->Get<UserManager>()->Model();
  int64_t level = 0;
  // The order matters: an outstanding request ends the test first, and `level` has its stored
  // value only after `TryGetProp` has succeeded.
  if (_awaitedLevel != 0 ||
      !player.LocalProps()->TryGetProp(LocalProps::Scopes::User,
                                       LocalProps::Names::ReceivedNewUserLevelForNotify, level) ||
      level == 0 || level > player.User()->Level()) {
    // A higher level was reached by another account of this device.
    return false;
  }
  // The row is that of the user's present level, not of the stored one. With 4 stored and the user
  // at 5, the reward of level 5 decides. A missing row or an empty reward means that there is
  // nothing to tell.
  const auto row = DictExt::GetUserLevelDic(player.Dictionaries()->D(), player.User()->Level());
  return row && !ResourceSetExt::IsZero(row->reward_explicit_get());
}

void UserInterfaceController::ForgetNewLevel(uint32_t level) {
  const auto props = Model()->Game()->Get<UserManager>()->Model()->LocalProps();
  int64_t reached = 0;
  props->TryGetProp(LocalProps::Scopes::User, LocalProps::Names::ReceivedNewUserLevelForNotify, reached);
  // A level reached while the request was out stays noted: if the answer is for level 5 and 6 is
  // stored, 6 <= 5 is false and the player will still hear of 6. Without a stored value `reached`
  // stays 0 and the removal runs as well.
  if (reached <= level) {
    props->Remove(LocalProps::Scopes::User, LocalProps::Names::ReceivedNewUserLevelForNotify)->Commit();
  }
}

void UserInterfaceController::GetUserLevelReward(uint32_t level) {
  // Set before the request goes out, so that `HasLevelReward` answers no until the answer comes or
  // the request is dropped.
  _awaitedLevel = level;
  AddRequestToken(ServiceFactory::GetService<MainService>()->GetUserLevelReward())
      ->AddResultHandler({this, &UserInterfaceController::HandleGetUserLevelReward});
}

void UserInterfaceController::HandleGetUserLevelReward(
    AnswerToken<protocol::main::ProtoGetUserLevelRewardAns>& token) {
  // Resets the mark and passes on the level it held. This happens before the error code is looked
  // at, so a refused reward is not announced again either.
  ForgetNewLevel(std::exchange(_awaitedLevel, 0));
  const auto& answer = *token.Result();
  const bool isGiven =
      !ExpectedErrorsHandler::HandleErrorChain(answer.error_code(), ExpectedGetUserLevelRewardErrors());
  if (isGiven) {
    // The balance is set before the event below, so its listeners already find the new one.
    Model()->Game()->Get<UserManager>()->Controller()->SetBalance(answer.current_user_balance());
  }
  Events()->UserLevelGetRewardStateChangedEvent(isGiven);
}

void UserInterfaceController::HandleRequestsDropped() {
  // Only the mark is cleared. The stored property remains, so `HasLevelReward` can become true
  // again and the level can be announced once more.
  _awaitedLevel = 0;
  Events()->UserLevelRewardLostEvent();
}
