#pragma once

#include "engine/Event.h"
#include "engine/Shared.h"

namespace protocol {
class ResourceSet;
}

/// A purse that prices are compared with: a player's, or a clan's treasury.
class IBalanceSource {
 public:
  /// None before the first balance arrives.
  virtual const Shared<const protocol::ResourceSet>& Money() const = 0;

  /// The new balance, and how much it is more than the old one.
  Event<const protocol::ResourceSet&, const protocol::ResourceSet&> BalanceChangedEvent;

 protected:
  ~IBalanceSource() = default;
};
