#pragma once

#include "views/dialogs/ConfirmSellUserArtifactWindow.h"

/// Tells a member that the golem's chest is full.
class NoFreeSlotsDialogWindow final : public BaseDialogWindow<BaseDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Golem/NoFreeSlotsDialogWindow";

  static void Show();
};

/// The clan gets the price, and repairing it first is no choice here.
class SellGolemArtifactWindowArgs final : public SellUserArtifactWindowArgs {
 public:
  SellGolemArtifactWindowArgs(const Ref<UserData>& golem, Items artifacts, Callback<void(const Items&)> sell);
};

/// Asks before the golem's items are sold or given away.
class ConfirmSellGolemArtifactWindow final : public ConfirmSellUserArtifactWindow {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Golem/ConfirmSellGolemArtifactWindow";

  /// The callback gets what the window has shown.
  static void Show(const Ref<UserData>& golem, Callback<void(const SellUserArtifactWindowArgs::Items&)> sell,
                   SellUserArtifactWindowArgs::Items artifacts);

 private:
  using ConfirmSellUserArtifactWindow::OnShow;
  void OnShow(SellUserArtifactWindowArgs& args) override;
};
