#pragma once

#include "framework/app/Feature.h"
#include "framework/app/GameManager.h"
#include "items/endless/EndlessPaymentOptionsListController.h"

/// Offers that the player takes one after the other. While the next one is free their window comes by itself,
/// from time to time.
class EndlessPaymentOptionsListManager final : public GameManager {
 public:
  using GameManager::GameManager;

  const Ref<EndlessPaymentOptionsListModel>& Model() const { return _feature.Model; }
  const Ref<EndlessPaymentOptionsListEvents>& Events() const { return _feature.Events; }
  const Ref<EndlessPaymentOptionsListController>& Controller() const { return _feature.Controller; }

 private:
  void Start() override;
  void End() override { _feature.End(); }
  void HandleOptionsReceived();
  bool CheckFreeOption();
  void UnscheduleWindow();
  void OpenWindow();

  Feature<EndlessPaymentOptionsListModel, EndlessPaymentOptionsListEvents,
          EndlessPaymentOptionsListController>
      _feature;
  /// It doesn't come by itself any more in this game.
  bool _isPopupOver = false;
};
