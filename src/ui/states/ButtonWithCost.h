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

 protected:
  ~IPriceView() = default;
};

/// A button with a price on it.
class ButtonWithCost final : public Button {
 public:
  IPriceView& Price() const { return *_price; }

 private:
  Authored<IPriceView> _price{"_price"};
};
