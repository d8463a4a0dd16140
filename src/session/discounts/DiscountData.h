#pragma once

#include "data/tables/Row.h"
#include "engine/Object.h"

class BackTime;
namespace protocol::dic {
class DiscountsDic;
}

/// Something that the server sells for less until a countdown has run out.
class DiscountData final : public Object {
 public:
  /// Empty without a row of this id.
  static Ref<DiscountData> Create(uint32_t discountId, float seconds, const Dicts& dicts);
  DiscountData(float seconds, Row<protocol::dic::DiscountsDic> dic);
  ~DiscountData() override;

  const Row<protocol::dic::DiscountsDic> Dic;
  const Ref<::BackTime> BackTime;
  /// Opens what is cheaper, in the game that runs then; null if nothing does.
  void (*const Action)();
};
