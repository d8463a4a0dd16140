#pragma once

#include "session/isles/BaseIsleController.h"
#include "session/isles/UserIsleModel.h"

namespace world {

class UserIsleController final : public BaseIsleController<UserIsleModel, UserIsleEvents> {
 public:
  using BaseIsleController::BaseIsleController;

  /// The server has told of the isle anew.
  void SetIsleInformation(Shared<UserIsleModel::Information> information);
};

}  // namespace world
