/*
 * Holds the model, events and controller of the player's reminder settings as one feature: `Start`
 * builds and runs it, `End` ends it, and the accessors hand out its parts to the schedulers and
 * the menu.
 */
#pragma once

#include "framework/app/Feature.h"
#include "framework/app/GameManager.h"
#include "liveops/notifications/GameNotificationsController.h"

namespace notifications {

class GameNotificationsManager final : public GameManager {
 public:
  using GameManager::GameManager;

  const Ref<GameNotificationsModel>& Model() const { return _feature.Model; }
  const Ref<GameNotificationsEvents>& Events() const { return _feature.Events; }
  const Ref<GameNotificationsController>& Controller() const { return _feature.Controller; }

 private:
  void Start() override;
  void End() override { _feature.End(); }

  Feature<GameNotificationsModel, GameNotificationsEvents, GameNotificationsController> _feature;
};

}  // namespace notifications
