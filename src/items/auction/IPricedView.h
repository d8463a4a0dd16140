#pragma once

#include "engine/Object.h"

class Money;
class Payer;

/// An item's card whose price isn't paid from the player's purse, as in the shops of events.
class IPricedView {
 public:
  virtual const Money& Cost() const = 0;
  virtual const Ref<Payer>& Purse() const = 0;

 protected:
  ~IPricedView() = default;
};
