#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/tables/Row.h"
#include "engine/Event.h"

class ArtikulData;
class BackTime;
class Money;
namespace protocol::dic {
class AccountOptionsDic;
class ArtikulOptionsDic;
class BaseOption;
class ColossusFragmentsOptionsDic;
class CrystalEnergyOptionsDic;
class DiamondOptionsDic;
class EndlessPaymentOptionListOptionDic;
class MarketOptionsDic;
class NewResourceOptionsDic;
class PaymentOption;
class ResourceProfit;
enum OptionTypesDic_OptionType : int;
}  // namespace protocol::dic
namespace protocol::services {
class OptionRewards;
}

namespace bank {

class AbstractBillingModel;

/// An item that an option brings.
struct BankOptionArtikulContainerData {
  Ref<::ArtikulData> ArtikulData;
  /// What is in it, if it is a container.
  std::vector<Ref<::ArtikulData>> ContainerArtikulData;
};

/// One thing that the player can buy: an amount of a currency, a parcel, a lot in the market, a premium
/// account, a card of the endless list. `BankModel::TryGetOption` has one object for each id, the same as
/// long as a game runs.
class BankOptionData : public Object {
 public:
  using Type = protocol::dic::OptionTypesDic_OptionType;
  using Profit = Row<protocol::dic::ResourceProfit>;
  using Rewards = Shared<const protocol::services::OptionRewards>;

  /// The price in real money.
  struct ExtPriceData {
    /// 0 for what is bought with the game's own money.
    double ExtPriceValue = 0;
    /// By the static data; the store may charge in another currency.
    double ExtPriceValueDictionary = 0;
    std::string ExtPriceString;
  };

  template <class Dic>
  static Ref<BankOptionData> Create(const Row<Dic>& row, const AbstractBillingModel& billing);
  explicit BankOptionData(Type optionType) : OptionType(optionType) {}
  ~BankOptionData() override;

  // Taken anew from the static data whenever somebody looks the option up. `FillBillingData` comes last.

  void FillPaymentOptionData(const Row<protocol::dic::PaymentOption>& row);
  void FillArtikulOption(const Row<protocol::dic::ArtikulOptionsDic>& row);
  void FillBillingData(const AbstractBillingModel& billing);

  const Type OptionType;
  Row<protocol::dic::BaseOption> BaseOption;
  uint32_t OptionId() const;
  const std::string& OptionIdString() const;
  uint32_t SortOrder() const;

  ExtPriceData ExtPrice;
  /// In the game's own money; none if the option doesn't cost any.
  std::shared_ptr<const Money> Price;
  double VipPoints = 0;
  int32_t VipPointsInteger() const { return static_cast<int32_t>(VipPoints); }

  // "" where there is none.
  std::string BankBgAssetId;
  std::string PurchaseTitle;
  std::string EventPromoTitle;
  std::string EventPromoDescription;
  std::string IsleImageAssetId;

  /// What the player gets, and how much of it is a bonus. Empty for all that is no resource.
  const Profit& ResourceProfit() const { return _resourceProfit; }
  void SetResourceProfit(Profit profit);
  /// What the next purchase brings besides, by the server; empty before it has told.
  const Rewards& OptionRewards() const { return _optionRewards; }
  void SetOptionRewards(Rewards rewards);
  /// 0 for none.
  uint32_t StickerId() const { return _stickerId; }
  void SetStickerId(uint32_t id);
  /// A payment is under way.
  bool IsProcessing() const { return _isProcessing; }
  void SetIsProcessing(bool isProcessing);

  uint32_t PurchaseCount = 0;
  /// To the end of the offer; none if it stays.
  Ref<BackTime> Backtime;
  /// What a parcel brings; nothing before `BankController::GetOptionArtikuls` has asked for it.
  std::optional<std::vector<BankOptionArtikulContainerData>> ArtikulContainers;
  /// How many players like it, from 0 to 3.
  int32_t StarsNum = 0;

  bool SingleTimeSell = false;
  bool WasPurchasedThisSession = false;
  /// Whether it can still be bought, once or again.
  bool IsValid() const { return !SingleTimeSell || !WasPurchasedThisSession; }
  /// Of the ad that pays for it, or 0.
  uint32_t PlacementId = 0;
  bool IsAdOption() const { return PlacementId != 0; }
  bool NeedShowFaqButton() const;
  bool NeedShowTitle() const { return NeedShowFaqButton(); }

  Event<> RewardsChangedEvent;
  /// Also raised by each look at a parcel, so its handlers don't look the option up again.
  Event<> ResourceProfitChangedEvent;
  Event<> IsProcessingChangedEvent;
  Event<> StickerIdChangedEvent;

 private:
  Profit _resourceProfit;
  Rewards _optionRewards;
  uint32_t _stickerId = 0;
  bool _isProcessing = false;
  mutable std::string _optionIdString;
};

/// A premium account for some time.
class AccountOptionData final : public BankOptionData {
 public:
  explicit AccountOptionData(Row<protocol::dic::AccountOptionsDic> row);
  ~AccountOptionData() override;

  const Row<protocol::dic::AccountOptionsDic> AccountOptionsDic;
  /// Its price is shown as the former one; none for most.
  Ref<AccountOptionData> ParentAccountOption;
};

/// A card of the endless list.
class EndlessPaymentOptionData final : public BankOptionData {
 public:
  explicit EndlessPaymentOptionData(Row<protocol::dic::EndlessPaymentOptionListOptionDic> row);
  ~EndlessPaymentOptionData() override;

  const Row<protocol::dic::EndlessPaymentOptionListOptionDic> OptionDic;
};

/// Knows whether an option may be shown now.
class IOptionValidator {
 public:
  virtual bool IsOptionValid(const BankOptionData& option) const = 0;

 protected:
  ~IOptionValidator() = default;
};

}  // namespace bank
