#pragma once

#include "framework/app/Feature.h"
#include "framework/app/GameManager.h"
#include "items/school/SchoolController.h"

/// The player's own mage school; it goes on while nobody looks.
class School final : public GameManager {
 public:
  using GameManager::GameManager;

  // None without a player, as in the tutorial.

  const Ref<SchoolModel>& Model() const { return _feature.Model; }
  const Ref<SchoolEvents>& Events() const { return _feature.Events; }
  const Ref<SchoolController>& Controller() const { return _feature.Controller; }

 private:
  void Start() override;
  void End() override { _feature.End(); }

  Feature<SchoolModel, SchoolEvents, SchoolController> _feature;
};
