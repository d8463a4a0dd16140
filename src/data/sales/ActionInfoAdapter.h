#pragma once

#include "data/cost/Money.h"
#include "engine/Shared.h"

namespace protocol {
namespace auchan {
class ActionInfo;
enum ActionState : int;
}  // namespace auchan
namespace portal {
class ActionInfo;
}
namespace themeduel {
class ActionInfo;
}
}  // namespace protocol

/// A sale that lasts for some time, in whichever shop.
class IActionInfo : public Object {
 public:
  /// Only for players with a trade account.
  virtual bool MarketAccount() const = 0;
  /// How many are left. Whoever holds the record sees the change.
  virtual uint32_t Quantity() const = 0;
  virtual void SetQuantity(uint32_t value) = 0;
  /// Without the sale.
  virtual Money NormalPrice() const = 0;
  /// The states of all shops have the same values.
  virtual protocol::auchan::ActionState State() const = 0;
};

/// Each shop has records of its own. They are held, not copied.
namespace ActionInfoAdapter {

Ref<IActionInfo> Create(Shared<protocol::auchan::ActionInfo> info);
Ref<IActionInfo> Create(Shared<protocol::themeduel::ActionInfo> info);
Ref<IActionInfo> Create(Shared<protocol::portal::ActionInfo> info);

}  // namespace ActionInfoAdapter
