#pragma once

#include "framework/app/Feature.h"
#include "framework/app/GameManager.h"
#include "items/assistants/AssistantsController.h"

class ManufactureAssistController;

/// Who works for the player.
class Assistants final : public GameManager {
 public:
  using GameManager::GameManager;

  /// None without a player, as in the tutorial.
  const Ref<AssistantsListModel>& Model() const { return _feature.Model; }
  /// Of the one who takes things apart. None if the server doesn't know him.
  static Ref<ManufactureAssistController> Manufacture();

 private:
  void Start() override;
  void End() override { _feature.End(); }

  Feature<AssistantsListModel, AssistantsEvents, AssistantsController> _feature;
};
