#pragma once

#include "items/chest/InventoryBaseViewMediator.h"

/// The chest of the own clan's golem, and beside it the player's bag, out of which he fills it.
class GolemInventoryChestWindow final : public InventoryChestWindow {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Golem/GolemInventoryWindow";

  void ShowHint(bool isEmpty) { _hint->SetActive(isEmpty); }

 private:
  using InventoryChestWindow::OnShow;
  void OnShow(InventoryChestWindowOptions& args) override;
  Ref<InventoryBaseViewMediator> CreateMediator() override;

  /// How to fill it.
  Authored<SceneObject> _hint{"_hint"};
};

/// The clan's treasury pays for slots, and only the clan's head buys them.
class GolemInventoryViewMediator final : public InventoryBaseViewMediator {
 public:
  using InventoryBaseViewMediator::InventoryBaseViewMediator;

 private:
  void SetupView(const Ref<InventoryChestWindow>& view) override;
  void ShowHint();
  void BuySlotClickHandler() override;
  void RenderSlotsPrice() override;
};
