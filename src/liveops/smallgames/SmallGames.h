/*
 * Declares the manager that holds the model, events and controller of the small games together
 * with the main screen's mediator, all of them made in Start.
 */
#pragma once

#include "framework/app/Feature.h"
#include "liveops/smallgames/SmallGamesController.h"
#include "session/managers/SmallGamesManager.h"

// Complete only in the source file, which is why the destructor is defined there.
class SmallGamesEnterPointViewMediator;

/// The body of `SmallGamesManager`: slot machines, and the rewards for daily visits.
class SmallGames final : public SmallGamesManager {
 public:
  using SmallGamesManager::SmallGamesManager;
  ~SmallGames() override;

  // Start() builds what these three return, so they are of no use before it.
  const Ref<SmallGamesModel>& Model() const { return _feature.Model; }
  const Ref<SmallGamesEvents>& Events() const { return _feature.Events; }
  const Ref<SmallGamesController>& Controller() const { return _feature.Controller; }

  void SetView(const Ref<UserInterfaceView>& view) override;
  void ShowDailyRewardsWindow() override;
  void ShowSmallGamesWindow(protocol::small_games::SlotMachineType type) override;

 private:
  void Start() override;
  void End() override;

  Feature<SmallGamesModel, SmallGamesEvents, SmallGamesController> _feature;
  // Null before Start() and after End().
  Ref<SmallGamesEnterPointViewMediator> _enterPoint;
};
