/*
 * Turns the events of the ad scope into records of two themes. Init ties an event to a record's
 * name and, where there is more to tell, to a function that fills the properties. Most of these
 * functions start from AddTransaction, which describes the ad transaction behind the event. The
 * listeners are registered by name when the program sets up its static data.
 */
#include "analytics/AnalyticsParts.h"
#include "framework/bus/AdScope.h"
#include "liveops/ads/AdStatisticsHelper.h"
#include "protocol/ModServices.pb.h"
#include "protocol/Names.h"
#include "session/ads/AdTransaction.h"
#include "session/ads/IAdProvider.h"

namespace {

/// Films that pay for something, from the offer to the reward.
class AdAnalyticsListener final : public AbstractAnalyticsListener {
  std::string_view Theme() const override { return "ad"; }
  void Init() override;
};

/// Without a transaction the names are there all the same.
void AddTransaction(const AdScope::AdEventArgs& args, EventProperties& properties) {
  // The assignment replaces whatever was in the properties, so anything else has to be set after
  // this call.
  properties = {{"ad_placement", {}}, {"ad_source", {}}, {"option_id", {}}};
  if (const auto& transaction = args.AdTransaction) {
    properties.Set("ad_placement", protocol::ProgramName(transaction->ADPlacement));
    properties.Set("ad_source", protocol::ProgramName(transaction->Source));
    properties.Set("option_id", transaction->OptionId);
  }
}

// For a failed film: the transaction's properties come first, because AddTransaction starts the
// set afresh. The event must carry ErrorData, which is read without a check.
void AddError(const AdScope::AdErrorEventArgs& args, EventProperties& properties) {
  AddTransaction(args, properties);
  // Without a transaction the id is empty, just like that of a transaction that has none yet.
  const std::string id = args.AdTransaction ? args.AdTransaction->TransactionId() : "";
  // Both cases are sent as a property without a value rather than as an empty text.
  properties.Set("transaction_id", id.empty() ? EventProperty() : EventProperty(id));
  properties.Set("code", args.ErrorData->Code);
  properties.Set("error_message", args.ErrorData->Message);
  properties.Set("error_code", args.ErrorData->ErrorCode);
}

// Keeps "not known" apart from zero: no value gives an empty text, 0 gives "0".
std::string TextOf(const std::optional<int32_t>& seconds) { return seconds ? std::to_string(*seconds) : ""; }

void AdAnalyticsListener::Init() {
  const auto& scope = Bus().AdScope;
  On(scope, &AdScope::AdWatchedEvent, "watch_success", AddTransaction);
  On(scope, &AdScope::AdAppRequestEvent, "app_request", AddTransaction);
  On(scope, &AdScope::AdProviderRequestEvent, "provider_request", AddTransaction);
  On(scope, &AdScope::AdErrorEvent, "watch_error", AddError);
  On(scope, &AdScope::AdPlacementShownEvent, "placement_shown",
     [](const auto& args, EventProperties& properties) {
       // The placement comes from the event itself, as no transaction is asked for here.
       properties = {{"ad_placement", protocol::ProgramName(args.AdPlacement)}, {"option_id", args.OptionId}};
     });
  On(scope, &AdScope::AdTransactionClosedEvent, "ad_transaction_closed",
     [](const auto& args, EventProperties& properties) {
       properties = {{"callback_delay_sec", TextOf(args.Info->CallbackDelaySec())},
                     {"transaction_lifetime_sec", TextOf(args.Info->TransactionLifeDurationSec())},
                     {"transaction_id", args.Info->TransactionId},
                     {"option_id", args.Info->OptionId}};
     });
}

/// Each film that was seen to its end, for the service that counts those.
class AfVideoAdAnalyticsListener final : public AbstractAnalyticsListener {
  std::string_view Theme() const override { return "af_video_ad"; }
  // AdAnalyticsListener hears the same event as "watch_success", so one film can lead to two
  // records. This one adds no properties.
  void Init() override { On(Bus().AdScope, &AdScope::AdWatchedEvent, "Af_ad_view"); }
};

// The constant exists for the calls that set it. Because of the &&, the second listener is added
// only if the first call returned true.
const bool ARE_KNOWN = AnalyticsParts::AddListener<AdAnalyticsListener>("AdAnalyticsListener") &&
                       AnalyticsParts::AddListener<AfVideoAdAnalyticsListener>("AfVideoAdAnalyticsListener");

}  // namespace
