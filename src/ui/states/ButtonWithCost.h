#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/Button.h"

class Money;
class Payer;

/// Shows an amount, and whether somebody can pay it. `Price` of the shared game views implements it.
class IPriceView {
 public:
  /// `by` pays. Without one the amount only stands there, and everybody may press.
  virtual void Init(const Ref<Payer>& by, const Money& price) = 0;
  /// Not while a request of this purse is under way.
  virtual bool IsOpen() const = 0;
  /// Whether it can be paid. If not, the player is told what is missing.
  virtual bool Accept() = 0;

  /// Whoever can't pay all of it may press as well: he gets a part.
  bool TakesPart = false;

  /// Another price, another balance, or a payment has begun or ended.
  Event<> ChangedEvent;

 protected:
  ~IPriceView() = default;
};

/// A button with a price on it. Only a press that can be paid clicks. While its purse pays for something, it
/// takes no presses.
class ButtonWithCost final : public Button {
 public:
  IPriceView& Price() const { return *_price; }

  void Awake() override;
  void OnEnable() override;
  void OnPointerClick(PointerData&) override;

 protected:
  void ShowState() override;

 private:
  void HandlePriceChanged();
  Task<> TurnGrey();

  Authored<IPriceView> _price{"_price"};
  Ref<Routine> _turningGrey;
  bool _isGrey = false;
};
