/*
 * Holds what all ways of paying share: the provider, its currency as the static data has it, and
 * the reading of payment statuses. Making a model first finds the currency and then calls
 * `HandleInit`, where the app store variant sorts the options into products for real money and ids
 * for game resources. Both lists are filled once and not refreshed here.
 */
#include "session/bank/AbstractBillingModel.h"

#include <fmt/format.h>

#include <array>

#include "data/player/UserData.h"
#include "data/rows/DicBankExt.h"
#include "data/rows/DicOptionsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/io/Json.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "net/AbstractHTTPService.h"
#include "protocol/Dic.pb.h"

namespace bank {

namespace {

using Status = ZNBillingVo::PaymentStatusChangedResponse::Status;
// The position is the value of `Status`, and both conversions below rely on it: a new status needs
// its name at the same place, and the array's size raised.
constexpr std::array<std::string_view, 5> STATUS_NAMES = {"Unknown", "Success", "Cancel", "Fail", "Pending"};

}  // namespace

void ZNBillingVo::PaymentStatusChangedResponse::Fields(JsonFields& json) {
  json("status", status);
  json("result", result);
  json("info", info);
}

Status ZNBillingVo::PaymentStatusChangedResponse::GetStatus() const {
  for (size_t i = 0; i < STATUS_NAMES.size(); ++i) {
    // Takes the name or the number: "Fail" and "3" both give `Fail`. The match is exact, so "fail"
    // or "03" falls through to `Unknown`.
    if (status == STATUS_NAMES[i] || status == std::to_string(i)) {
      return static_cast<Status>(i);
    }
  }
  return Status::Unknown;
}

void ZNBillingVo::PaymentStatusChangedResponse::SetStatus(Status value) {
  status = STATUS_NAMES[static_cast<size_t>(value)];
}

std::string ZNBillingVo::PaymentStatusChangedResponse::ToString() const {
  return "status: " + status + ", result: " + result + ", info: " + info;
}

AbstractBillingModel::AbstractBillingModel(Ref<IAuthTokenSource> authTokenSource,
                                           Ref<IBillingProvider> provider, Ref<IGame> game,
                                           Ref<UserData> user)
    : AbstractModel(std::move(user)),
      _authTokenSource(std::move(authTokenSource)),
      _provider(std::move(provider)),
      _game(std::move(game)) {}

AbstractBillingModel::~AbstractBillingModel() = default;

// This can't move to the constructor: `HandleInit` is virtual and would not reach the derived
// class from there.
void AbstractBillingModel::OnMade() {
  const std::string code = _provider->GetCurrencyCode(*this);
  // Found before `HandleInit`, which prices its products by this currency. If the code is unknown
  // the row stays empty, and the getters answer with "" or 0.
  _currenciesDic = DictExt::GetCurrenciesDic(_game->Get<IDictProvider>()->D(), std::string_view(code));
  if (!_currenciesDic) {
    Debug::LogWarning("Nothing can be paid for: the static data has no currency \"{0}\"", code);
  }
  HandleInit();
}

void AbstractBillingModel::Dispose() {
  // Emptied before the call, so the provider is disposed of only once, even if `Dispose` runs
  // again.
  if (const auto provider = std::exchange(_provider, {})) {
    provider->Dispose();
  }
  _game = nullptr;
  CurrentOption = nullptr;
  _authTokenSource = nullptr;
  AbstractModel::Dispose();
}

std::string AbstractBillingModel::CurrencyCode() const {
  return _currenciesDic ? _currenciesDic->currency_code() : "";
}

uint32_t AbstractBillingModel::CurrencyId() const {
  return _currenciesDic ? _currenciesDic->currency_id() : 0;
}

std::string AbstractBillingModel::CurrencyTitle() const {
  return _currenciesDic ? CurrenciesDicExt::GetTitle(*_currenciesDic) : "";
}

std::string AbstractBillingModel::GetDefaultCurrencyCode() const {
  return DictExt::GetStringParameter(_game->Get<IDictProvider>()->D(), "default_currency_code");
}

double AbstractBillingModel::DictionaryPrice(const BankOptionData& option) const {
  // The currency is checked first, so without one the option isn't even looked at.
  return _currenciesDic ? BaseOptionExt::GetExternalPrice(*option.BaseOption, CurrencyId()) : 0;
}

void BillingModelForAppMarketWhitProducts::HandleInit() {
  const Dicts& dicts = Game()->Get<IDictProvider>()->D();
  const auto add = [&](const protocol::dic::BaseOption& option) {
    const std::string id = std::to_string(option.option_id());
    // What decides is whether the option has any real-money entry, in whatever currency, and not
    // whether its price is above 0.
    if (option.external_money().empty()) {
      _resourcePriceIds.push_back(id);
    } else {
      const double price = BaseOptionExt::GetExternalPrice(option, CurrencyId());
      // The price is written in its shortest exact form, so 4.99 becomes "4.99".
      _extPriceProducts.push_back({.Id = id, .Price = fmt::format("{}", price), .Currency = CurrencyCode()});
    }
  };
  const auto addAll = [&](const auto& rows) {
    for (const auto& row : rows) {
      // Some tables wrap the base option in a payment option, others hold it directly. The choice
      // is made at compile time for each row type.
      if constexpr (requires { row.payment_option(); }) {
        add(row.payment_option().base_option());
      } else {
        add(row.base_option());
      }
    }
  };
  // A table that is not passed here ends up in neither list.
  addAll(dicts->diamond_options());
  addAll(dicts->colossus_fragments_options());
  addAll(dicts->crystal_energy_options());
  addAll(dicts->new_resource_options());
  addAll(dicts->artikul_options());
  addAll(dicts->account_options());
  addAll(dicts->market_options());
  addAll(dicts->endless__payment_options_list_options());
}

}  // namespace bank
