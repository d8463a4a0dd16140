#pragma once

#include "engine/Callback.h"
#include "ui/windows/DialogWindow.h"

class ButtonWithCost;
class Payer;
namespace protocol {
class ResourceSet;
}

/// Asks whether work that takes its time is to be finished now for diamonds: a building, a spell that is
/// learnt. Whoever has too few of them is told how much time they save, and may spend them all the same.
///
///     ConfirmAccelerateWindow::Show(ConfirmAccelerateWindow::ACCELERATE_STUDIES, left->Backtime(), rate,
///                                   player->Money()->money_real(), {this, &School::Accelerate, spellId});
class ConfirmAccelerateWindow final {
 public:
  enum AccelerateType {
    NONE,
    ACCELERATE_STUDIES,
    ACCELERATE_BUILDING,
    ACCELERATE_IMPROVING,
    ACCELERATE_PRODUCTION,
  };

  /// `upgradeTime`: the seconds that are left. `diamondsToTimeRate`: the milliseconds that a diamond buys, a
  /// parameter of the static data; throws if that is 0. Without a single diamond the player is told that he
  /// has run out of them, and there is no dialog.
  static void Show(AccelerateType type, double upgradeTime, double diamondsToTimeRate,
                   double availableDiamonds, Callback<void()> successCallback);
  /// The clan's treasury pays.
  static void ShowForClan(AccelerateType type, double upgradeTime, double diamondsToTimeRate,
                          const protocol::ResourceSet& clanResources, Callback<void()> successCallback);

  /// What it costs to finish a spell now. Diamonds that are too few still buy some of the time; without a
  /// rate nobody can tell a price, and the button is off.
  static void ShowSpellPrice(ButtonWithCost& button, double secondsLeft, const Ref<Payer>& payer);

 private:
  /// In diamonds.
  static double GetPrice(double upgradeTime, double diamondsToTimeRate);
  static void ShowWindow(AccelerateType type, double upgradeTime, double diamondsToTimeRate,
                         double availableDiamonds, Callback<void()> successCallback);
};
