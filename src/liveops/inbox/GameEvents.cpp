/*
 * Brings the inbox to life and ties it to the main screen's button. Start builds model, events and
 * controller, then the mediator for the button, and runs the controller last. A request to open
 * goes through the controller and comes back as an event, on which the mediator shows the list
 * window or brings the open one forward. End takes things down the other way round.
 */
#include "liveops/inbox/GameEvents.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "liveops/inbox/GameEventsListWindow.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModEvents.pb.h"
#include "session/user/UserManager.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/windows/PopupController.h"

namespace {
// The value itself isn't read here. It is there so that its initializer enters the manager under
// this name when the program starts.
const bool IS_KNOWN = GameManagers::Add<GameEventsManager, GameEvents>("GameEventsManager");
}

// The button

void GameEventsEnterPointViewMediator::SetupEvents(const Ref<GameEventsEvents>& events) {
  // Others open it, too.
  Listen(events, &GameEventsEvents::OpenRequestEvent,
         {this, &GameEventsEnterPointViewMediator::HandleOpenRequest});
  Listen(events, &GameEventsEvents::CloseRequestEvent,
         {this, &GameEventsEnterPointViewMediator::CloseWindow});
}
void GameEventsEnterPointViewMediator::ResetEvents(const Ref<GameEventsEvents>&) { CloseWindow(); }

void GameEventsEnterPointViewMediator::SetupView(const Ref<UserInterfaceView>& view) {
  Listen(view->UserInterfaceButtonsView().GameEventsButton(), &IndexButtonBasic::ClickEvent,
         {this, &GameEventsEnterPointViewMediator::HandleClicked});
  Listen(Events(), &GameEventsEvents::NotViewedEventCountChangedEvent,
         {this, &GameEventsEnterPointViewMediator::ShowCount});
  // The event tells of changes only, so the count that is already there has to be shown once by
  // hand.
  ShowCount();
}

void GameEventsEnterPointViewMediator::ShowCount() {
  View()->UserInterfaceButtonsView().GameEventsButton().Counter().SetValue(
      Model()->TotalNotViewedEventCount());
}

void GameEventsEnterPointViewMediator::HandleOpenRequest() {
  // The reference may still lead to a window that has been closed, hence the second check. An open
  // one is used again, so there aren't two lists at once.
  if (const Ref<GameEventsListWindow> window = _eventsWindow; window && window->IsAlive()) {
    window->BringToFront();
    window->ShowDefaultCategory();
    return;
  }
  const auto args = Make<GameEventsListWindowArgs>();
  args->Model = Model();
  args->Controller = Controller();
  _eventsWindow = IApp::Instance().PopupController().Show<GameEventsListWindow>(args);
}

void GameEventsEnterPointViewMediator::CloseWindow() {
  // The reference is emptied before Close is called, so a second call finds nothing to close.
  if (const Ref<GameEventsListWindow> window = std::exchange(_eventsWindow, {})) {
    window->Close(WindowCloseReason::unknown);
  }
}

// The manager

void GameEvents::Start() {
  // Comes first, as Model(), Events() and Controller() below read what it builds. ReadyAt stands
  // before Run so that an InitEvent sent during the run isn't missed.
  _feature.Build(Make<GameEventsModel>(Game(), Game()->Get<UserManager>()->User()));
  _enterPoint = Make<GameEventsEnterPointViewMediator>(Model(), Events(), Controller());
  ReadyAt(Events(), &GameEventsEvents::InitEvent);
  Controller()->Run();
}

void GameEvents::End() {
  // The mediator uses the feature's parts, so it goes before them. Once `_enterPoint` is empty,
  // SetView does nothing.
  if (const auto enterPoint = std::exchange(_enterPoint, {})) {
    enterPoint->Dispose();
  }
  _feature.End();
}

void GameEvents::SetView(const Ref<UserInterfaceView>& view) {
  if (_enterPoint) {
    _enterPoint->SetView(view);
  }
}

void GameEvents::OpenListView(protocol::dic::EventCategoriesDic_Category category) {
  const auto isIt = [&](const auto& row) { return row->category_id() == category; };
  const bool isKnown = std::ranges::any_of(Model()->AvaliableCategories(), isIt);
  // A category that the inbox doesn't have at the moment is dropped, and the list is asked for
  // without one.
  Controller()->RequestOpenListView(isKnown ? std::optional(category) : std::nullopt);
}
