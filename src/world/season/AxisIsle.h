#pragma once

#include "session/isles/AbstractIsle.h"
#include "session/isles/BaseIsleController.h"
#include "session/isles/BaseIsleModel.h"

namespace world {

class AxisIsleModel final : public BaseIsleModel {
 public:
  using BaseIsleModel::BaseIsleModel;
};

class AxisIsleEvents final : public BaseIsleEvents {};

/// Tells of the season's changes as of the isle's.
class AxisIsleController final : public BaseIsleController<AxisIsleModel, AxisIsleEvents> {
 public:
  using BaseIsleController::BaseIsleController;

 private:
  void HandleRun() override;
  void HandleScheduleChanged() { Events()->IsleInformationChangedEvent(); }
};

/// The isle on which the colossi stand. There is one; its id is 0.
class AxisIsle final : public IsleOf<AxisIsleModel, AxisIsleEvents, AxisIsleController> {
 public:
  AxisIsle(Ref<UserData> loggedUser, Ref<IGame> game);
  ~AxisIsle() override;

  protocol::consts::LocationTypes LocationType() const override;
  /// It has no buildings.
  bool TryOpenBuildingByType(uint32_t) override { return false; }

 private:
  void OnMade() override;

  Ref<UserData> _loggedUser;
  Ref<IGame> _game;
};

}  // namespace world
