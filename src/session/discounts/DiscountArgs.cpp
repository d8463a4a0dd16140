#include "session/discounts/DiscountArgs.h"

#include "framework/cost/MoneyUtils.h"

DiscountArgs::DiscountArgs(protocol::consts::DiscountTargets target, double coefficient,
                           Ref<DiscountData> data)
    : _target(target), _value(MoneyUtils::Create(1 - coefficient)), _data(std::move(data)) {}
