#pragma once

#include <memory>

#include "engine/scene/Authored.h"
#include "engine/ui/Button.h"

class IBalanceSource;
class Money;

/// Shows an amount, and whether somebody can pay it. The price view of the shared game views implements it.
class IPriceView {
 public:
  virtual void Init(const Ref<IBalanceSource>& balance, const std::shared_ptr<const Money>& price) = 0;
  /// Whether it can be paid. If not, the player is told what is missing.
  virtual bool Accept() { return true; }

 protected:
  ~IPriceView() = default;
};

/// A button with a price on it. Only a press that can be paid clicks.
class ButtonWithCost final : public Button {
 public:
  IPriceView& Price() const { return *_price; }

  void OnPointerClick(PointerData&) override {
    if (IsUsable() && _price->Accept()) {
      Click();
    }
  }

 private:
  Authored<IPriceView> _price{"_price"};
};
