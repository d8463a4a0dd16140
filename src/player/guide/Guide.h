#pragma once

#include "framework/app/Feature.h"
#include "player/guide/GuideController.h"
#include "session/managers/GuideManager.h"

namespace guide {

class Guide final : public GuideManager {
 public:
  using GuideManager::GuideManager;

  /// Of the running game; there may be none.
  static Ref<Guide> OfGame();

  const Ref<GuideModel>& Model() const { return _feature.Model; }
  const Ref<GuideEvents>& Events() const { return _feature.Events; }
  const Ref<GuideController>& Controller() const { return _feature.Controller; }

  bool HasTarget() const override { return Model() && Model()->Current; }
  void RunTutorial(uint32_t tutorialId) override { Controller()->RunTutorial(tutorialId); }
  void ShowControlWindow() override;

  /// The player wants hints; this device remembers it.
  static bool IsOn();
  void SwitchOn(bool isOn);

 private:
  void Start() override;
  void End() override { _feature.End(); }

  Feature<GuideModel, GuideEvents, GuideController> _feature;
};

}  // namespace guide
