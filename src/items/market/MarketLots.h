#pragma once

#include <optional>

#include "data/cost/Money.h"
#include "data/items/ArtifactData.h"
#include "session/bank/BankOptionData.h"
#include "ui/lists/SelectableListElement.h"

/// By what a kind of item is found and ordered, in the player's language.
struct MarketKindName {
  std::string TitleToLower;
  std::string SortKey;
};

/// An item that the market sells.
class MarketLotData : public Object {
 public:
  /// Who sells it; also the place of the tab that shows it.
  enum class DataType { UNKNOWN = -1, USER, OPTION };

  MarketLotData(Ref<ArtifactData> artifact, Shared<const MarketKindName> name)
      : Artifact(std::move(artifact)), Name(std::move(name)) {}

  virtual DataType Type() const = 0;
  /// In the game's own money.
  virtual Money Price() const = 0;
  /// As it is shown, of what is sold for real money.
  virtual std::optional<std::string> TryGetExtPrice() const { return {}; }
  virtual std::optional<int32_t> TryGetVipPoints() const { return {}; }

  const Ref<ArtifactData> Artifact;
  const Shared<const MarketKindName> Name;
  /// A ribbon across its card; may be empty.
  std::string StickerAssetId;
};

/// Another player's.
class UserMarketLotData final : public MarketLotData {
 public:
  UserMarketLotData(Ref<ArtifactData> artifact, Shared<const MarketKindName> name, Money price)
      : MarketLotData(std::move(artifact), std::move(name)), _price(std::move(price)) {}

  DataType Type() const override { return DataType::USER; }
  Money Price() const override { return _price; }

 private:
  const Money _price;
};

/// The mages' guild's, which is an offer of the bank.
class MarketOptionData final : public MarketLotData {
 public:
  MarketOptionData(Ref<ArtifactData> artifact, Shared<const MarketKindName> name,
                   Ref<bank::BankOptionData> option)
      : MarketLotData(std::move(artifact), std::move(name)), BankOptionData(std::move(option)) {}

  DataType Type() const override { return DataType::OPTION; }
  Money Price() const override { return BankOptionData->Price ? *BankOptionData->Price : Money(); }
  std::optional<std::string> TryGetExtPrice() const override;
  std::optional<int32_t> TryGetVipPoints() const override { return BankOptionData->VipPointsInteger(); }

  const Ref<bank::BankOptionData> BankOptionData;
};

/// A lot in the lists. It stays the same object as long as it is on sale.
class MarketLotListElementArgs final : public SelectableListElementArgs<> {
 public:
  explicit MarketLotListElementArgs(Ref<MarketLotData> lot) : Lot(std::move(lot)) {}

  uint64_t ArtifactId() const { return Lot->Artifact->ArtifactId(); }

  Ref<MarketLotData> Lot;
};
using MarketLot = Ref<MarketLotListElementArgs>;
using MarketLotList = std::vector<MarketLot>;
