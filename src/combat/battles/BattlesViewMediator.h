/*
 * Mediator between the battles window and its controller: SetupView makes the subscriptions, and
 * the private methods redraw prices, counters, locks and the theme duel's button, or answer a
 * press.
 */
#pragma once

#include "combat/battles/BattlesController.h"
#include "combat/battles/BattlesWindow.h"
#include "framework/AbstractViewMediator.h"

class BattlesViewMediator final
    : public AbstractCozyViewMediator<BattlesModel, BattlesEvents, BattlesController, BattlesWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 protected:
  void SetupView(const Ref<BattlesWindow>& view) override;

 private:
  void ShowPrices();
  void ShowPrice(BattlesWndButton& button);
  void HandleThemeDuelChanged();
  void HandleBossNotifications();
  void ValidateLocks();
  void BtnEventClickHandler(BattlesWndButton& button);
  void HandleFightAsked(bool isStarted);
};
