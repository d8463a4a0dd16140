/*
 * Ties the live events' model, events and controller to the life of a game manager, which other
 * code asks for the controller.
 */
#pragma once

#include "framework/app/Feature.h"
#include "framework/app/GameManager.h"
#include "liveops/events/GdEventsController.h"

/// The live events.
class GdEventsManager final : public GameManager {
 public:
  using GameManager::GameManager;

  const Ref<liveevents::GdEventsController>& Controller() const { return _feature.Controller; }

 private:
  void Start() override;
  void End() override { _feature.End(); }

  Feature<liveevents::GdEventsModel, liveevents::GdEventsEvents, liveevents::GdEventsController> _feature;
};
