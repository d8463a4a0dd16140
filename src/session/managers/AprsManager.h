#pragma once

#include <functional>
#include <vector>

#include "data/tables/Row.h"
#include "framework/app/GameManager.h"

class UserData;
namespace aprs {
class AprData;
class AprDicGroupStorage;
class AprsController;
class AprsEvents;
class AprsModel;
}  // namespace aprs
namespace protocol::dic {
class AprDic;
}

/// The player's looks.
class AprsManager : public GameManager {
 public:
  using GameManager::GameManager;

  // None until the feature runs, and in the tutorial.

  virtual Ref<aprs::AprsModel> Model() const { return {}; }
  virtual Ref<aprs::AprsEvents> Events() const { return {}; }
  virtual Ref<aprs::AprsController> Controller() const { return {}; }
  virtual Ref<aprs::AprDicGroupStorage> AprDicGroupStorage() const { return {}; }

  /// All looks of the player, or those that the filter lets through.
  virtual void ShowAprsWindow(std::function<bool(const aprs::AprData&)> = {}) { NotBuilt(__func__); }
  /// All looks of somebody.
  virtual void ShowAprsWindow(const Ref<UserData>& /*owner*/) { NotBuilt(__func__); }
  /// One look of the player. Throws if no medal brings it.
  virtual void ShowOwnAprInfoWindow(const Row<protocol::dic::AprDic>&) { NotBuilt(__func__); }
  virtual void ShowOwnAprInfoWindow(uint32_t /*medalId*/, const Row<protocol::dic::AprDic>&) {
    NotBuilt(__func__);
  }
  /// One of a list that the player can leaf through, with the feature that it belongs to.
  virtual void ShowAprInfoWindow(const Ref<aprs::AprData>&, std::vector<Ref<aprs::AprData>> /*aprsList*/,
                                 const Ref<aprs::AprsController>&) {
    NotBuilt(__func__);
  }
};
