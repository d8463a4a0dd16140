/*
 * Supplies the functions behind `PriceCalls`: writing a price, checking it against a balance and
 * refusing it. They are installed while static objects are initialized, so nobody has to call this
 * code by name. The check and the refusal share `LackOf`, so they agree on what is missing.
 */
#include <optional>

#include "data/cost/ResourceSetExt.h"
#include "data/player/IBalanceSource.h"
#include "framework/text/StringUtils.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "ui/states/PriceText.h"

using namespace protocol::consts;

namespace {

std::string ToText(const Money& price) {
  std::string text;
  for (const auto& [type, value] : price) {
    text += text.empty() ? "" : ", ";
    // Points of events are no resource and have no name here.
    text += ToResource(type) == UNKNOWN_RESOURCE
                ? StringUtils::GetNumberStringWithSpaces(value)
                : ResourceSetExt::ToLocaleString(Money::FromResource(type, value));
  }
  return text;
}

/// The first currency of which the purse has too little. Points of events lie elsewhere: the server decides.
std::optional<Resources> LackOf(const Ref<IBalanceSource>& balance, const Money& price) {
  // Without a balance nothing counts as lacking, but a balance whose money isn't known yet counts
  // as 0 of everything.
  if (balance) {
    const protocol::ResourceSet money = balance->Money() ? *balance->Money() : protocol::ResourceSet();
    for (const auto& [type, value] : price) {
      const Resources resource = ToResource(type);
      if (resource != UNKNOWN_RESOURCE && ResourceSetExt::GetValue(money, resource) < value) {
        return resource;
      }
    }
  }
  return std::nullopt;
}

// The value itself carries nothing; its initializer is there to install the functions.
const bool ARE_KNOWN = [] {
  PriceCalls& calls = PriceCalls::Get();
  calls.ToText = ToText;
  calls.CanPay = [](const Ref<IBalanceSource>& balance, const Money& price) {
    return !LackOf(balance, price);
  };
  calls.Refuse = [](const Ref<IBalanceSource>& balance, const Money& price) {
    // Only the first lack is shown, in the order of the price's parts, even if several currencies
    // fall short.
    if (const auto lack = LackOf(balance, price)) {
      FeatureCalls::Get().ShowNotEnoughResourcesWindow(*lack);
    }
  };
  return true;
}();

}  // namespace
