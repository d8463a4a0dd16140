/*
 * Declares one event for a click on a discount, so that listeners learn which discount was chosen.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// The list of discounts.
class DiscountsScope final : public AbstractEventBusScope {
 public:
  struct DiscountClickEventArgs : BaseEventBusEventArgs {
    Ref<::DiscountData> DiscountData;
  };

  BusEvent<DiscountClickEventArgs> DiscountClickEvent{this};
};
