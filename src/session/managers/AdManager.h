#pragma once

#include "framework/app/GameManager.h"

namespace ads {
class AbstractAdController;
class AbstractAdModel;
class AdEvents;
}  // namespace ads

/// Films that the player may watch for a reward. None of its objects is there in a game without them, as in
/// the tutorial. Who offers a film asks the place for it: `ads::AdPlacements::Find`.
class AdManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual Ref<ads::AbstractAdModel> Model() const { return {}; }
  virtual Ref<ads::AdEvents> Events() const { return {}; }
  virtual Ref<ads::AbstractAdController> Controller() const { return {}; }
};
