#pragma once

#include "engine/Callback.h"
#include "net/errors/ExpectedErrorsHandler.h"

// Refusals about items: in the inventory, in shops and as gifts.

class ExpectedItemErrors final : public TabledErrors {
 public:
  ExpectedItemErrors();
};

/// Merging and splitting stacks, swapping slots.
class ExpectedStackableChangesErrors final : public TabledErrors {
 public:
  enum class Action { DEFAULT, MERGE, SPLIT };
  explicit ExpectedStackableChangesErrors(Action action = Action::DEFAULT);
};

class ExpectedBuySlotErrors final : public TabledErrors {
 public:
  ExpectedBuySlotErrors();
};

/// The player shop and the market.
class ExpectedBuyArtifactErrors final : public TabledErrors {
 public:
  ExpectedBuyArtifactErrors();
};

/// Taking an item back from one's own shop.
class ExpectedFromShop2UserErrors final : public TabledErrors {
 public:
  ExpectedFromShop2UserErrors();
};

/// Putting an item up for sale.
class ExpectedFromUser2ShopErrors final : public TabledErrors {
 public:
  ExpectedFromUser2ShopErrors();
};

class ExpectedFromThemeDuelShop2UserErrors final : public TabledErrors {
 public:
  ExpectedFromThemeDuelShop2UserErrors();
};

class ExpectedPortalBuyArtifactItemErrors final : public TabledErrors {
 public:
  ExpectedPortalBuyArtifactItemErrors();
};

/// The shop of special offers.
class ExpectedAuchanError final : public TabledErrors {
 public:
  /// The callback tells the player that this item needs a trade account.
  explicit ExpectedAuchanError(Callback<void()> showNoTradeAccount);
  bool Handle(int32_t errorCode) const override;

 private:
  const Callback<void()> _showNoTradeAccount;
};

class ExpectedSendGiftErrors final : public TabledErrors {
 public:
  ExpectedSendGiftErrors();
};

class ExpectedBuyMedalErrors final : public TabledErrors {
 public:
  ExpectedBuyMedalErrors();
};
