#pragma once

#include "competition/shop/PointsPayer.h"
#include "competition/themeduel/ThemeDuelStateController.h"
#include "framework/app/Feature.h"
#include "session/managers/ThemeDuelStateManager.h"

enum class ThemeDuelTargets : uint32_t;

/// The event of theme duels: `game->Get<ThemeDuels>()`.
class ThemeDuels final : public ThemeDuelStateManager {
 public:
  using ThemeDuelStateManager::ThemeDuelStateManager;

  // None before the start; the events are always there.

  const Ref<ThemeDuelStateModel>& Model() const { return _feature.Model; }
  const Ref<ThemeDuelStateController>& Controller() const { return _feature.Controller; }
  const Ref<ThemeDuelStateEvents>& Events() const { return _feature.Events; }
  /// The player's points of the event.
  const Ref<PointsPayer>& Payer() const { return _payer; }

  Row<protocol::dic::ThemeDuelDic> CurrentThemeDuel() const override;
  uint64_t EventBalance() const override;
  Shared<protocol::ResourceSet> Price() const override;
  void ShowThemeDuelWindow(WindowOpenReasonSource source) override;
  /// Without an event the player is told that it is over.
  void ShowWindow(ThemeDuelTargets target, WindowOpenReasonSource source);

  /// Looks for an opponent; without a fight the windows stay.
  void EnterDuel();
  /// All windows close once the player has read it.
  void TellFinished();

 private:
  void Start() override;
  void End() override;
  void HandleEvent();
  void HandleBalance();
  void TellLack();
  void HandleFinishRead();

  Feature<ThemeDuelStateModel, ThemeDuelStateEvents, ThemeDuelStateController> _feature;
  Ref<PointsPayer> _payer;
  /// The player is reading that the event is over.
  bool _isTellingFinish = false;
};
