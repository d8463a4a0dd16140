#pragma once

#include <functional>
#include <map>
#include <string_view>

#include "engine/Geometry.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "session/bank/BankOptionData.h"

class IDictProvider;
namespace protocol::dic {
class OptionTypesDic;
class PaymentTabsDic;
class PromotionsDic;
}  // namespace protocol::dic
namespace protocol::services {
class ProtoGetOptionArtikulsAns;
}

namespace bank {

/// Analytics reports the names of tabs as they stand here.
enum class BankTabType { Undefined, TabBr, TabOnx, TabCr, TabGS, TabCF };

/// A tab of the bank, and the kind of option that it lists.
struct BankTabData {
  BankOptionData::Type OptionType;
  Row<protocol::dic::PaymentTabsDic> PaymentTabsDic;
  Row<protocol::dic::OptionTypesDic> OptionTypesDic;

  const std::string& Title() const;
  uint32_t TabId() const;
};

/// What the bank sells now, and every option that somebody has asked for.
class BankModel final : public AbstractModel {
 public:
  using Options = std::vector<Ref<BankOptionData>>;

  /// `billing` knows what can be paid for, and the prices in real money.
  BankModel(Ref<UserData> user, Ref<IDictProvider> dictProvider, Ref<AbstractBillingModel> billing);
  ~BankModel() override;
  void Dispose() override;

  const Ref<IDictProvider>& DictProvider() const { return _dictProvider; }
  /// In the order in which they are shown.
  const std::vector<BankTabData>& AvailableBankTabs() const { return _tabs; }

  /// What is on sale, in the order in which it is shown; nothing before the server has told.
  Options GetOptionsByType(BankOptionData::Type type) const;
  /// Whether any that is on sale is such a one.
  bool AnyBankOption(const std::function<bool(const BankOptionData&)>& predicate) const;
  /// Replaces all that is on sale.
  void SetOptionRewards(const std::vector<BankOptionData::Rewards>& rewards);

  /// Whatever is sold anywhere, with its prices of now. Empty if there is no such option, or if it can't be
  /// paid for.
  Ref<BankOptionData> TryGetOption(uint32_t optionId);
  /// By its id as text, as stores know it.
  Ref<BankOptionData> TryGetOption(std::string_view optionId);
  bool IsArtikulOptionActive(uint32_t optionId) const;
  void SetOptionArtikuls(uint32_t optionId, const protocol::services::ProtoGetOptionArtikulsAns& answer);

  void SetActivePromotions(const std::vector<uint32_t>& promotionIds);
  std::vector<Row<protocol::dic::PromotionsDic>> ActivePromotions;

  /// Lets options through that are shown: those that an ad pays for only while there is one.
  Ref<IOptionValidator> OptionValidator;
  /// New offers that the player hasn't seen, on the bank's button.
  int32_t EpNotificationCount = 0;

  // Where the player was in the bank's window.

  int32_t LastSelectedTabIndex = 0;
  /// How far the last tab was scrolled.
  Vector2 LastPosition() const;
  void SetLastPosition(Vector2 position);
  void ResetScrollPositions() { _scrollPositions.clear(); }

 private:
  Ref<BankOptionData> Build(uint32_t optionId) const;
  void Refresh(BankOptionData& option) const;

  Ref<IDictProvider> _dictProvider;
  Ref<AbstractBillingModel> _billing;
  std::vector<BankTabData> _tabs;
  std::map<int32_t, Vector2> _scrollPositions;
  std::map<uint32_t, Ref<BankOptionData>> _optionsById;
  std::map<BankOptionData::Type, Options> _optionsByType;
};

class BankEvents final : public AbstractMVCEvents {
 public:
  /// What is on sale has been replaced.
  Event<> OptionsRewardsChangedEvent;
  /// Of something that is sold once: it has been bought, or it hasn't after all.
  Event<const Ref<BankOptionData>&> SingleTimeSellOptionPurchaseStatusChangedEvent;
  Event<> ActivePromotionsReceivedEvent;
  /// Tells the option's id.
  Event<uint32_t> OptionArtikulsReceivedEvent;
  /// Other things may be on sale by now: `BankController::RequestAvailableOptions` tells.
  Event<> AvailOptionsChangedEvent;
  Event<const Ref<BankOptionData>&> DoExchangeSuccessEvent;
  Event<int32_t> EpNotificationsCountChangedEvent;
};

}  // namespace bank
