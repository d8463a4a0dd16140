#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/windows/ArtifactActionPopupWindow.h"
#include "session/inventory/InventoryBaseController.h"

class BattleAccount;
class Payer;

/// Chooses the price of a repair or a reforge, and has it done. Whose inventory it is tells a derived class.
class ArtifactActionBaseViewMediator
    : public AbstractCozyViewMediator<InventoryBaseModel, InventoryBaseEvents, InventoryBaseController,
                                      ArtifactActionPopupWindow> {
 public:
  ArtifactActionBaseViewMediator(const Ref<InventoryBaseController>& controller, Ref<Payer> payer);
  ~ArtifactActionBaseViewMediator() override;

 protected:
  /// Whether it may cost what the static data asks of those with a battle account.
  virtual bool HasBattleAccount() const = 0;
  void SetupView(const Ref<ArtifactActionPopupWindow>& view) override;
  void ShowPrice();

 private:
  void ShowDurability();
  void HandleArtifactChanged();
  void HandleClicked();

  const Ref<Payer> _payer;
  Ref<ArtifactData> _artifact;
  bool _isRepair = false;
};

/// For the player's own items.
class UserArtifactActionViewMediator final : public ArtifactActionBaseViewMediator {
 public:
  static Ref<UserArtifactActionViewMediator> Create();

  UserArtifactActionViewMediator(const Ref<InventoryBaseController>& controller, Ref<Payer> payer,
                                 Ref<BattleAccount> battleAccount);
  ~UserArtifactActionViewMediator() override;

 private:
  void SetupView(const Ref<ArtifactActionPopupWindow>& view) override;
  bool HasBattleAccount() const override;

  const Ref<BattleAccount> _battleAccount;
};
