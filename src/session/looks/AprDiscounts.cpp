/*
 * Makes one discount for each medal on the storage's list of discounted ones and hands them to the
 * target in a single call, even when the list is empty.
 */
#include "session/looks/AprDiscounts.h"

#include "protocol/Consts.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/discounts/IDiscountsProvider.h"
#include "session/looks/AprDicGroup.h"
#include "ui/elements/IDiscountTarget.h"

using protocol::consts::AVATARS;

namespace aprs {

AprDiscountArgs::AprDiscountArgs(Ref<MedalDicWrapper> medal, Ref<DiscountData> data)
    : DiscountArgs(AVATARS, medal->Data()->price_coeff(), std::move(data)), Medal(std::move(medal)) {}
AprDiscountArgs::~AprDiscountArgs() = default;

Discounts::Discounts(Ref<AprDicGroupStorage> aprs, Ref<IDiscountsProvider> discountsProvider)
    : _aprs(std::move(aprs)), _discountsProvider(std::move(discountsProvider)) {}
Discounts::~Discounts() = default;

void Discounts::Handle(const Ref<IDiscountTarget>& target) {
  // Asked for once, so all the discounts of this call share the same data.
  const auto data = _discountsProvider->TryGetDiscount(AVATARS);
  std::vector<Ref<IDiscountArgs>> discounts;
  for (const auto& medal : _aprs->MedalsWhitDiscount()) {
    discounts.push_back(Make<AprDiscountArgs>(medal, data));
  }
  target->Setup(discounts);
}

}  // namespace aprs
