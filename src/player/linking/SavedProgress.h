#pragma once

#include "engine/motion/Tween.h"
#include "player/linking/ProgressSaverController.h"
#include "session/managers/ProgressSaverManager.h"
#include "session/popups/PopupScheduleManager.h"

class Button;

/// Account linking, for as long as a game runs, and its button on the main screen.
class SavedProgress final : public ProgressSaverManager {
 public:
  static constexpr const char* ASSET_RESOURCE_PATH = "Prefabs/UI/Animation/Google-Signin-Button";

  using ProgressSaverManager::ProgressSaverManager;

  const Ref<ProgressSaverController>& Controller() const { return _controller; }

  void SetView(const Ref<UserInterfaceView>& view) override;
  void ShowAccountLinkDialogWindow() override;
  static void ShowProgressSaverWindow();

 private:
  void Start() override;
  void End() override;
  void ValidateButton();

  void TellNews();
  void HandleArrived();
  void OpenNews();
  void ShowNews() const;

  Ref<AccountLinker> _accountLinker;
  Ref<ProgressSaverController> _controller;
  Ref<Button> _button;
  Ref<PopupScheduleManager::Args> _news;
  Tween _newsDelay;
};
