/*
 * Sends the requests for visits, free attempts, jackpots, spins and stored things, and brings the
 * answers into the model. Handlers change the model first and raise their event after, so
 * listeners can read the new state from it. A run attaches its listeners before it sends the first
 * requests, and after another login the state is asked for again. One spin at a time may be under
 * way: _launched holds its machine until the answer comes or the requests are dropped.
 */
#include "liveops/smallgames/SmallGamesController.h"

#include "data/cost/Payer.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/SmallGamesScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/services/ServiceFactory.h"
#include "net/services/SmallGamesService.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"

using protocol::main::SLOT_MACHINE;
using namespace protocol::small_games;
using Self = SmallGamesController;

namespace {

constexpr SlotMachineType MACHINES[] = {DIAMOND_MACHINE, ONYX_MACHINE};

}  // namespace

SmallGamesController::SmallGamesController(Ref<SmallGamesModel> model, Ref<::SmallGamesEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<SmallGamesService>()) {}
SmallGamesController::~SmallGamesController() = default;

void Self::HandleRun() {
  Listen(_service, &SmallGamesService::AdditionalRewardChangedEvent,
         {this, &Self::HandleAdditionalRewardChanged});
  Listen(_service, &SmallGamesService::RewardChangedEvent, {this, &Self::HandleRewardChanged});
  const auto drops = Model()->Game()->Get<ArtifactDropManager>()->Events();
  Listen(drops, &ArtifactDropEvents::OnReadyDropEvent, {this, &Self::HandleDropReady});
  Listen(drops, &ArtifactDropEvents::OnArtifactDropRemoveEvent, {this, &Self::HandleArtifactRemoved});
  Listen(drops, &ArtifactDropEvents::OnDropRemoveEvent, {this, &Self::HandleDropRemoved});
  RegisterVisit();
  for (const SlotMachineType type : MACHINES) {
    GetFreeAttempts(type);
  }
  // Nobody waits for the answers.
  CompleteInit();
}

void Self::HandleRequestsDropped() {
  // The answer to a running spin will not come any more, so listeners are told that it failed. The
  // exchange clears _launched before the event, so a new spin can be launched from a listener.
  if (const auto type = std::exchange(_launched, {})) {
    Events()->WheelResultReceivedEvent(*type, false);
  }
}

void Self::HandleLoggedInAgain() {
  // A spin or a gift may have counted whose answer was lost.
  RegisterVisit();
  for (const SlotMachineType type : MACHINES) {
    // Asks even if the model still has attempts, unlike GetFreeAttempts, since that count may be
    // out of date.
    RequestFreeAttempts(type);
  }
  RequestLastDrop();
}

// The visit

void Self::RegisterVisit() {
  AddRequestToken(_service->RegisterVisit())->AddResultHandler({this, &Self::HandleRegisterVisit});
}

void Self::HandleRegisterVisit(AnswerToken<ProtoRegisterVisitAns>& token) {
  // The stored things do not come with this answer. The drop manager announces them, and
  // HandleDropReady puts them into the model.
  if (token.Result()->slot_machine_has_drop()) {
    RequestLastDrop();
  }
  Model()->PopulateModel(token.Result());
  Events()->VisitRegisteredEvent();
}

void Self::HandleAdditionalRewardChanged(const Shared<ProtoAdditionalRewardChangedEvt>& news) {
  const auto& visit = Model()->DailyRewards->RegisterVisitAns();
  // The news can come before the visit is answered. There is nothing to write the flag into then,
  // and the answer brings its own.
  if (!visit) {
    Debug::Log(
        "SmallGamesController @SmallGamesServiceOnAdditionalRewardChangedEvent: additionalRewardChanged "
        "event received but Model is not initialized yet, skip event");
    return;
  }
  Debug::Log(
      "SmallGamesController @SmallGamesServiceOnAdditionalRewardChangedEvent: additionalRewardChanged "
      "event received, change ui if needed");
  visit->set_can_take_additional(news->can_take_additional());
  Events()->CanTakeAdditionalChangedEvent();
}

void Self::TakeDailyBonus() {
  AddBusyRequestToken(_service->TakeDailyBonus())->AddResultHandler({this, &Self::HandleDailyBonus});
}

void Self::HandleDailyBonus(AnswerToken<ProtoTakeDailyBonusAns>& token) {
  // A negative code only shows a toast: the model stays as it was and no event is raised.
  if (token.Result()->error_code() < 0) {
    IApp::Instance().ToastController().Show(
        ToastTheme::Info, GameLocalization::GetTranslation("DAILY_REWARDS/REWARD_RECEIVED_ANNOTATION"));
    return;
  }
  const auto& days = Model()->DailyRewards;
  // The status and the day's own flag are both set before the event, because the window reads the
  // flag when it redraws today's panel. Without a reward for today, only the status changes.
  days->SetStatus(ProtoRegisterVisitAns::BONUS_ALREADY_TAKEN);
  if (const auto today = days->TodaysReward()) {
    today->set_taken(true);
  }
  Events()->DailyBonusTakenEvent();
  // Besides the feature's own listeners, those on the shared bus are told.
  EventBus::Instance().SmallGamesScope->DailyBonusTakenEvent.Publish();
}

// Free attempts

void Self::GetFreeAttempts(SlotMachineType type) {
  // Sends a request only when no attempts are left and the wait is over. With 2 attempts, or with
  // none but some time still to go, it raises the event at once, so the main screen sets its wait
  // again either way.
  const auto& machine = Model()->Machine(type);
  if (machine.FreeAttempts == 0 && machine.FreeSpinBacktime->Backtime() == 0) {
    RequestFreeAttempts(type);
  } else {
    Events()->FreeAttemptsRequestedEvent();
  }
}

void Self::RequestFreeAttempts(SlotMachineType type) {
  AddRequestToken(_service->GetFreeAttempts(type))->AddResultHandler({this, &Self::HandleFreeAttempts, type});
}

void Self::HandleFreeAttempts(AnswerToken<FreeAttemptsInfo>& token, SlotMachineType type) {
  // The model comes first: the event makes the main screen read the new time of the next free
  // spin.
  Model()->SetFreeAttempts(*token.Result(), type);
  CheckIfNotificationsNeedToUpdate();
  Events()->FreeAttemptsRequestedEvent();
}

// The number of free attempts is announced on each call, changed or not, and new views rely on
// that. The number of stored things is announced only when it differs from the last one: going
// from 3 to 5 raises the event, 5 to 5 does not.
void Self::CheckIfNotificationsNeedToUpdate() {
  Events()->FreeAttemptsCountChanged(static_cast<int32_t>(Model()->TotalFreeAttempts()));
  const auto count = static_cast<int32_t>(Model()->ArtifactsWithSortOrders.size());
  if (std::exchange(Model()->RewardNotificationsCount, count) != count) {
    Events()->RewardSlotMachineNotificationsCountChangedEvent(count);
  }
}

// Jackpots

void Self::GetJackpotInfo() {
  const SlotMachineType type = Model()->CurrentSlotMachineType;
  // The machine is bound to the handler, because the current one may have changed by the time the
  // answer comes.
  AddRequestToken(_service->GetJackpotInfo(type))->AddResultHandler({this, &Self::HandleJackpot, type});
}

void Self::HandleJackpot(AnswerToken<ProtoGetJackpotInfoAns>& token, SlotMachineType type) {
  Model()->SetJackpot(token.Result()->resources(), type);
  Events()->JackpotRequestedEvent(type);
}

void Self::GetLastJackpotInfos() {
  for (const SlotMachineType type : MACHINES) {
    AddRequestToken(_service->GetLastJackpotInfo(type))
        ->AddResultHandler({this, &Self::HandleLastJackpot, type});
  }
}

void Self::HandleLastJackpot(AnswerToken<LastJackpotAnswer>& token, SlotMachineType type) {
  // Nobody has won yet.
  if (token.Result()->errorcode() >= 0) {
    Model()->SetLastJackpot(token.Result(), type);
    Events()->LastJackpotRequestedEvent(type);
  }
}

// A spin

void Self::LaunchWheel(SlotMachineType type, uint32_t scrollCount) {
  // Refuses a second spin while one is under way, and any type that is not one of the two
  // machines.
  if (_launched || (type != DIAMOND_MACHINE && type != ONYX_MACHINE)) {
    return;
  }
  _launched = type;
  // Read before the request goes out, since HandleLaunch lowers the count. It decides whether the
  // spin is paid for, and is reported on the bus later.
  const uint32_t freeAttempts = Model()->Machine(type).FreeAttempts;
  const auto request = AddRequestToken(type == ONYX_MACHINE ? _service->LaunchWheelsOnyx(scrollCount)
                                                            : _service->LaunchWheelsDiamond(scrollCount));
  // Only a spin without a free attempt costs something, so only then does the payer wait for the
  // request.
  if (freeAttempts == 0) {
    Model()->Game()->Get<UserManager>()->Payer()->Await(request);
  }
  request->AddResultHandler({this, &Self::HandleLaunch, type, scrollCount, freeAttempts});
}

void Self::HandleLaunch(AnswerToken<SmallGamesModel::Spin>& token, SlotMachineType type, uint32_t scrollCount,
                        uint32_t freeAttempts) {
  // Cleared before any event, so a listener to the result may launch the next spin at once.
  _launched.reset();
  const auto spin = token.Result();
  // After an expected billing error the model is left alone, and listeners hear that the spin
  // failed.
  if (ExpectedErrorsHandler::HandleErrorChain(spin->error_code(), ExpectedBillingErrors())) {
    Events()->WheelResultReceivedEvent(type, false);
    return;
  }
  Model()->WheelResult = spin;
  Model()->SetJackpot(spin->jackpot(), type);
  // The count is unsigned, so it is lowered only from above 0. A launch uses up one attempt
  // whatever scrollCount is: 3 becomes 2, and 0 stays 0 after a paid spin.
  if (uint32_t& left = Model()->Machine(type).FreeAttempts; left > 0) {
    --left;
  }
  Events()->WheelResultReceivedEvent(type, true);
  EventBus::Instance().SmallGamesScope->SlotMachineSpinEvent.Publish([&](auto& args) {
    args.SlotMachineType = type;
    args.SpinCount = scrollCount;
    // The count from before the launch, so 0 here means that the spin was paid for.
    args.FreeAttemptsCount = freeAttempts;
  });
}

// The storage

void Self::RequestLastDrop() {
  Model()->Game()->Get<ArtifactDropManager>()->Controller()->RequestGetLastDrop(SLOT_MACHINE);
}
void Self::TakeAllDrop() {
  Model()->Game()->Get<ArtifactDropManager>()->Controller()->TakeAllDrop(SLOT_MACHINE);
}
void Self::SellAllDrop() {
  Model()->Game()->Get<ArtifactDropManager>()->Controller()->SellAllDrop(SLOT_MACHINE);
}

void Self::HandleDropReady(DropTypes dropType) {
  // The drop manager reports other types of drop as well, and those must not replace what the slot
  // machines have stored.
  if (dropType == SLOT_MACHINE) {
    Model()->SetLastDrop(Model()->Game()->Get<ArtifactDropManager>()->Controller()->GetDrop(dropType));
    CheckIfNotificationsNeedToUpdate();
    Events()->LastDropRequestedEvent();
  }
}

// The type is not looked at: an artifact that is not stored here erases nothing, though
// StorageChangedEvent is raised all the same.
void Self::HandleArtifactRemoved(DropTypes, const Ref<ArtifactData>& artifact) {
  std::erase_if(Model()->ArtifactsWithSortOrders,
                [&](const auto& stored) { return stored.Artifact == artifact; });
  Events()->StorageChangedEvent();
  CheckIfNotificationsNeedToUpdate();
}

void Self::HandleDropRemoved(DropTypes dropType) {
  if (dropType == SLOT_MACHINE) {
    // The stored list is not emptied here. It is asked for again, and HandleDropReady replaces it
    // when the drop is ready.
    RequestLastDrop();
  }
}
