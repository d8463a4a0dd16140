#pragma once

#include "competition/portals/PortalsController.h"
#include "competition/shop/PointsPayer.h"
#include "engine/Task.h"
#include "framework/app/Feature.h"
#include "session/managers/PortalsManager.h"
#include "ui/windows/BaseWindowArgs.h"

/// The portal beside the player's isle: `game->Get<Portals>()`.
class Portals final : public PortalsManager {
 public:
  using PortalsManager::PortalsManager;

  // None before the start; the events are always there.

  const Ref<PortalsModel>& Model() const { return _feature.Model; }
  const Ref<PortalsEvents>& Events() const { return _feature.Events; }
  const Ref<PortalsController>& Controller() const { return _feature.Controller; }
  /// What the player has of the portal's currency.
  const Ref<PointsPayer>& Payer() const { return _payer; }

  Row<protocol::dic::PortalDic> GetConfig() const override;
  void ShowPortalsWindow() override;
  /// Only while a portal is open.
  void ShowWindow(PortalsTargets target, WindowOpenReasonSource source);
  /// Who guards the stage now, as the server tells it; none if it doesn't.
  Task<Ref<PortalMonsterData>> GetMonster();

 private:
  void Start() override;
  void End() override;
  void HandleBalance();
  void HandleState();
  void TellLack();

  Feature<PortalsModel, PortalsEvents, PortalsController> _feature;
  Ref<PointsPayer> _payer;
};
