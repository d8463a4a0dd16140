#pragma once

#include "engine/Shared.h"
#include "protocol/Consts.pb.h"
#include "session/discounts/DiscountData.h"

namespace protocol {
class ResourceSet;
}

/// What an `IDiscountTarget` is told of a discount. Whoever handles the next target may rewrite it: read it
/// at once.
class IDiscountArgs {
 public:
  virtual protocol::consts::DiscountTargets DiscountTarget() const = 0;
  /// The share that is taken off, the same for each resource: 0.2 is 20 %.
  virtual const protocol::ResourceSet& Value() const = 0;
  /// The server's discount, which ends some time; none if only the static data makes it cheaper.
  virtual const Ref<DiscountData>& Data() const = 0;

 protected:
  ~IDiscountArgs() = default;
};

class DiscountArgs : public Object, public IDiscountArgs {
 public:
  /// `coefficient` is the share of the price that is left.
  DiscountArgs(protocol::consts::DiscountTargets target, double coefficient, Ref<DiscountData> data = {});

  protocol::consts::DiscountTargets DiscountTarget() const override { return _target; }
  const protocol::ResourceSet& Value() const override { return *_value; }
  const Ref<DiscountData>& Data() const override { return _data; }

 private:
  const protocol::consts::DiscountTargets _target;
  const Shared<const protocol::ResourceSet> _value;
  const Ref<DiscountData> _data;
};
