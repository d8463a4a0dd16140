/*
 * Ties the slot machines and the daily gifts to the rest of the game: it registers the manager,
 * builds the feature, opens its windows and keeps the counters on the main screen. Start makes the
 * main screen's mediator before it runs the controller, so the mediator can hear the first
 * answers, and SetView later gives it the screen. The mediator waits for the nearest free spin and
 * then asks the controller, whose event in turn sets the next wait.
 */
#include "liveops/smallgames/SmallGames.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "framework/AbstractViewMediator.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/time/DelayedCall.h"
#include "liveops/smallgames/DailyRewardsWindow.h"
#include "liveops/smallgames/SmallGamesWindow.h"
#include "player/screen/UserInterfaceView.h"
#include "protocol/ModSmallGames.pb.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

using protocol::small_games::DIAMOND_MACHINE;
using protocol::small_games::ONYX_MACHINE;
using protocol::small_games::ProtoRegisterVisitAns;
using DailyRewardsInfo = SmallGamesModel::DailyRewardsInfo;

namespace {

// The class is registered while statics are initialized; the constant is there only to make that
// happen.
const bool IS_KNOWN = GameManagers::Add<SmallGamesManager, SmallGames>("SmallGamesManager");

}  // namespace

/// The main screen's two buttons: how many free spins there are, and whether today's gift waits. It asks for
/// the next free spin when that is due.
class SmallGamesEnterPointViewMediator final
    : public AbstractCozyViewMediator<SmallGamesModel, SmallGamesEvents, SmallGamesController,
                                      UserInterfaceView> {
  using Self = SmallGamesEnterPointViewMediator;

 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

  void Dispose() override {
    _nextFreeSpin->Dispose();
    AbstractCozyViewMediator::Dispose();
  }

 private:
  void OnMade() override {
    // Made before the base class goes on, because AwaitFreeSpin, ResetView and Dispose use it
    // without a null check.
    _nextFreeSpin = Make<BackTime::DelayedCall>(this, &Self::RequestFreeAttempts);
    AbstractCozyViewMediator::OnMade();
  }
  void SetupEvents(const Ref<SmallGamesEvents>& events) override {
    // The wait needs no view, so it is bound here, while the counters are bound along with the
    // view.
    Listen(events, &SmallGamesEvents::FreeAttemptsRequestedEvent, {this, &Self::AwaitFreeSpin});
  }
  void SetupView(const Ref<UserInterfaceView>& view) override {
    Listen(view->UserInterfaceButtonsView().SmallGamesButton(), &IndexButtonBasic::ClickEvent,
           {this, &Self::HandleSmallGamesClicked});
    Listen(Events(), &SmallGamesEvents::FreeAttemptsCountChanged, {this, &Self::ShowFreeAttempts});
    Listen(Model()->DailyRewards, &DailyRewardsInfo::DailyRewardsStatusChangedEvent,
           {this, &Self::ShowDailyReward});
    // This raises FreeAttemptsCountChanged even if nothing has changed, which gives a new view its
    // first number. It has to come after the Listen calls above.
    Controller()->CheckIfNotificationsNeedToUpdate();
    AwaitFreeSpin();
    ShowDailyReward();
  }
  // The next SetupView takes up the wait again.
  void ResetView(const Ref<UserInterfaceView>&) override { _nextFreeSpin->Cancel(); }

  void HandleSmallGamesClicked() {
    Model()->Game()->Get<SmallGamesManager>()->ShowSmallGamesWindow(protocol::small_games::UNKNOWN_MACHINE);
  }
  void ShowFreeAttempts(int32_t count) {
    View()->UserInterfaceButtonsView().SmallGamesButton().Counter().SetValue(count);
  }
  void ShowDailyReward() {
    const bool waits = Model()->DailyRewards->Status() == ProtoRegisterVisitAns::BONUS_NOT_TAKEN;
    View()->UserInterfaceButtonsView().BonusesButton().Counter().SetValue(waits ? 1 : 0);
  }

  // Both machines share one delayed call, set for whichever free spin is due sooner. With equal
  // times the diamond machine's is used.
  void AwaitFreeSpin() {
    const auto& diamond = Model()->Machine(DIAMOND_MACHINE).FreeSpinBacktime;
    const auto& onyx = Model()->Machine(ONYX_MACHINE).FreeSpinBacktime;
    const auto& next = *onyx < *diamond ? onyx : diamond;
    if (next->Backtime() > 0) {
      _nextFreeSpin->SetDelay(next);
    } else {
      _nextFreeSpin->Cancel();
    }
  }
  // The call does not tell which machine was due, so both are tried. GetFreeAttempts sends a
  // request only for a machine that has no attempts and no time left.
  void RequestFreeAttempts() {
    Controller()->GetFreeAttempts(DIAMOND_MACHINE);
    Controller()->GetFreeAttempts(ONYX_MACHINE);
  }

  Ref<BackTime::DelayedCall> _nextFreeSpin;
};

SmallGames::~SmallGames() = default;

void SmallGames::Start() {
  _feature.Build(Make<SmallGamesModel>(Game(), Game()->Get<UserManager>()->User()));
  _enterPoint = Make<SmallGamesEnterPointViewMediator>(Model(), Events(), Controller());
  // Bound before Run(), because the controller completes its start without waiting for any answer.
  ReadyAt(Events(), &SmallGamesEvents::InitEvent);
  Controller()->Run();
}

void SmallGames::End() {
  // The field is emptied first, so a second End, or a SetView after this, finds no mediator and
  // does nothing with it.
  if (const auto enterPoint = std::exchange(_enterPoint, {})) {
    enterPoint->Dispose();
  }
  _feature.End();
}

void SmallGames::SetView(const Ref<UserInterfaceView>& view) {
  if (_enterPoint) {
    _enterPoint->SetView(view);
  }
}

void SmallGames::ShowSmallGamesWindow(protocol::small_games::SlotMachineType type) {
  auto& popups = IApp::Instance().PopupController();
  // An open window is closed first, and the machine is set before the new one is shown. With
  // UNKNOWN_MACHINE the current one is kept.
  popups.Close<SmallGamesWindow>(WindowCloseReason::unknown);
  if (type != protocol::small_games::UNKNOWN_MACHINE) {
    Model()->CurrentSlotMachineType = type;
  }
  popups.Show<SmallGamesWindow>(Make<SmallGamesWindowArgs>(Controller()));
}

void SmallGames::ShowDailyRewardsWindow() {
  auto& popups = IApp::Instance().PopupController();
  popups.Close<DailyRewardsWindow>(WindowCloseReason::unknown);
  popups.Show<DailyRewardsWindow>(Make<SmallGamesWindowArgs>(Controller()));
}
