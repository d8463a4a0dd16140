#pragma once

#include "data/tables/DictWrappers.h"
#include "session/discounts/DiscountArgs.h"
#include "session/discounts/IDiscountHandler.h"

class IDiscountsProvider;

namespace aprs {

class AprDicGroupStorage;

/// A discount on one of the medals that bring a look.
class AprDiscountArgs final : public DiscountArgs {
 public:
  AprDiscountArgs(Ref<MedalDicWrapper> medal, Ref<DiscountData> data);
  ~AprDiscountArgs() override;

  const Ref<MedalDicWrapper> Medal;
};

/// Tells a view of every look that is cheaper; it finds its own among them.
class Discounts final : public Object, public IDiscountHandler {
 public:
  Discounts(Ref<AprDicGroupStorage> aprs, Ref<IDiscountsProvider> discountsProvider);
  ~Discounts() override;

  void Handle(const Ref<IDiscountTarget>& target) override;

 private:
  const Ref<AprDicGroupStorage> _aprs;
  const Ref<IDiscountsProvider> _discountsProvider;
};

}  // namespace aprs
