#pragma once

#include <vector>

#include "engine/Object.h"

class IDiscountArgs;

namespace protocol::consts {
enum DiscountTargets : int;
}

/// A view that shows whether there is a discount on what it leads to.
class IDiscountTarget {
 public:
  /// The kinds of discounts that concern it.
  virtual const std::vector<protocol::consts::DiscountTargets>& DiscountTargets() const = 0;
  /// Those that there are now.
  virtual void Setup(const std::vector<Ref<IDiscountArgs>>& discounts) = 0;

 protected:
  ~IDiscountTarget() = default;
};
