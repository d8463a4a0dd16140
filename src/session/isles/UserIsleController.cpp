#include "session/isles/UserIsleController.h"

namespace world {

void UserIsleController::SetIsleInformation(Shared<UserIsleModel::Information> information) {
  Model()->SetIsleInformation(std::move(information));
  Events()->IsleInformationChangedEvent();
}

}  // namespace world
