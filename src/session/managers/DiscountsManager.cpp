/*
 * Tells by level who may see discounts, and hands a target those that apply to it.
 */
#include "session/managers/DiscountsManager.h"

#include "data/player/UserData.h"
#include "session/discounts/DiscountArgs.h"
#include "ui/elements/IDiscountTarget.h"

bool DiscountsManager::AllowShowDiscounts(const UserData& user) {
  return user.Level() >= MIN_LEVEL_TO_SHOW_DISCOUNTS;
}

void DiscountsManager::Handle(const Ref<IDiscountTarget>& target) {
  std::vector<Ref<IDiscountArgs>> discounts;
  for (const auto type : target->DiscountTargets()) {
    const double coefficient = _provider->TryGetDiscountCoeff(type);
    const auto data = _provider->TryGetDiscount(type);
    // A coefficient of 1 without data is no discount; 0.8 is one even without data.
    if (coefficient < 1 || data) {
      discounts.push_back(Make<DiscountArgs>(type, coefficient, data));
    }
  }
  // Called with an empty list too.
  target->Setup(discounts);
}
