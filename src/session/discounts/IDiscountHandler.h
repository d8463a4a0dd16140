#pragma once

#include "engine/Object.h"

class IDiscountTarget;

/// Fills views that show discounts.
class IDiscountHandler {
 public:
  /// Tells it of all discounts that concern it now, maybe of none.
  virtual void Handle(const Ref<IDiscountTarget>& target) = 0;

 protected:
  ~IDiscountHandler() = default;
};
