/*
 * Declares the inbox's manager and the mediator behind its button on the main screen. The manager
 * owns the feature and the mediator from Start to End; the mediator watches the count and the
 * requests, and looks after the list window.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "framework/app/Feature.h"
#include "liveops/inbox/GameEventsController.h"
#include "player/screen/UserInterfaceView.h"
#include "session/managers/GameEventsManager.h"

class GameEventsListWindow;

/// The main screen's button: its counter, and the window that it opens.
class GameEventsEnterPointViewMediator final
    : public AbstractCozyViewMediator<GameEventsModel, GameEventsEvents, GameEventsController,
                                      UserInterfaceView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupEvents(const Ref<GameEventsEvents>& events) override;
  void SetupView(const Ref<UserInterfaceView>& view) override;
  void ResetEvents(const Ref<GameEventsEvents>& events) override;

  void ShowCount();
  // Asks the controller and doesn't open the window itself, so a click takes the same way as
  // OpenListView.
  void HandleClicked() { Controller()->RequestOpenListView(); }
  void HandleOpenRequest();
  void CloseWindow();

  // Doesn't keep the window alive, so it has to be checked before each use.
  Weak<GameEventsListWindow> _eventsWindow;
};

/// The body of `GameEventsManager`.
class GameEvents final : public GameEventsManager {
 public:
  using GameEventsManager::GameEventsManager;

  // This and the two below are filled by Start; before that there is nothing behind them.
  const Ref<GameEventsModel>& Model() const { return _feature.Model; }
  const Ref<GameEventsEvents>& Events() const { return _feature.Events; }
  const Ref<GameEventsController>& Controller() const { return _feature.Controller; }

  void SetView(const Ref<UserInterfaceView>& view) override;
  void OpenListView(protocol::dic::EventCategoriesDic_Category category) override;

 private:
  void Start() override;
  void End() override;

  Feature<GameEventsModel, GameEventsEvents, GameEventsController> _feature;
  // Empty before Start and after End, which SetView checks.
  Ref<GameEventsEnterPointViewMediator> _enterPoint;
};
