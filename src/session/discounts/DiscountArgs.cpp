/*
 * Turns the share of the price that is left into the share taken off: a coefficient of 0.8 is
 * stored as 0.2.
 */
#include "session/discounts/DiscountArgs.h"

#include "framework/cost/MoneyUtils.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"

DiscountArgs::DiscountArgs(protocol::consts::DiscountTargets target, double coefficient,
                           Ref<DiscountData> data)
    : _target(target),
      _value(std::make_shared<protocol::ResourceSet>(MoneyUtils::Create(1 - coefficient))),
      _data(std::move(data)) {}
