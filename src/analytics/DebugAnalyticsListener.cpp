#include <fmt/ranges.h>

#include "analytics/AnalyticsParts.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/bus/BankScope.h"
#include "protocol/DicOptions.pb.h"
#include "protocol/ModServices.pb.h"

namespace {

/// Watches for what can't be, one case after the other.
class DebugAnalyticsListener final : public AbstractAnalyticsListener {
 public:
  void Init() override {
    On(Bus().BankScope, &BankScope::PaymentBonusReceivedEvent,
       [this](const auto& args) { FindUnknownBonus(args); });
  }

 private:
  std::string_view Theme() const override { return "debug"; }

  /// The server gives a bonus that the static data lack.
  void FindUnknownBonus(const BankScope::PaymentBonusEventArgs& args) {
    if (!args.Ans || !args.Ans->pay_bonus_id()) {
      return;
    }
    _bonusIds.push_back(args.Ans->pay_bonus_id());
    if (!DictExt::GetPaymentBonusDic(args.Game->Get<IDictProvider>()->D(), _bonusIds.back())) {
      LogEvent("task_107447",
               {{"task_id", "107447"}, {"ids_list", fmt::format("{}", fmt::join(_bonusIds, ","))}});
    }
  }

  /// All of this run.
  std::vector<uint32_t> _bonusIds;
};

const bool IS_KNOWN = AnalyticsParts::AddListener<DebugAnalyticsListener>("DebugAnalyticsListener");

}  // namespace
