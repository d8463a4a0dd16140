#pragma once

#include <map>
#include <vector>

#include "data/tables/IDictProvider.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "session/discounts/IDiscountsProvider.h"

namespace protocol::services {
class ProtoGetDiscountsAns;
}

/// Everything that is cheaper for the player: by the static data's coefficients, and by the server's
/// discounts.
class DiscountsModel final : public AbstractModel, public IDiscountsProvider {
 public:
  DiscountsModel(Ref<UserData> user, Ref<IDictProvider> dictManager);
  ~DiscountsModel() override;

  const Ref<IDictProvider>& DictManager() const { return _dictManager; }
  /// The server's, by their ids. One that has run out stays until the next answer.
  const std::vector<Ref<DiscountData>>& Discounts() const { return _discounts; }

  void PopulateDiscounts(const protocol::services::ProtoGetDiscountsAns& answer);
  /// Reads the coefficients anew.
  void RepopulateServerParams();

  /// Of several for the same target the one that lasts longest.
  Ref<DiscountData> TryGetDiscount(protocol::consts::DiscountTargets target) const override;
  double TryGetDiscountCoeff(protocol::consts::DiscountTargets target) const override;

 private:
  Ref<IDictProvider> _dictManager;
  std::vector<Ref<DiscountData>> _discounts;
  std::map<protocol::consts::DiscountTargets, double> _discountsParams;
};

class DiscountsEvents final : public AbstractMVCEvents {
 public:
  /// The server has told the discounts anew.
  Event<> DiscountsRequestedEvent;
};
