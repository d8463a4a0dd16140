/*
 * Holds the products the store has reported and answers from them what an option costs and whether
 * it can be offered. `SetValidProducts` has to come first: until then no option has a store price.
 * Prices arrive as text and are rounded as text for display, while the plain number is passed on
 * beside it.
 */
#include "session/bank/UIAPBillingModel.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "data/player/UserData.h"
#include "data/tables/Row.h"
#include "engine/text/Format.h"
#include "framework/app/IGame.h"
#include "net/AbstractHTTPService.h"
#include "protocol/Dic.pb.h"

namespace bank {

namespace {

/// What stands for a price that isn't known.
constexpr const char* NO_PRICE = "    ";

// Reads a point as the decimal sign whatever the device's locale. Text that doesn't start with a
// number gives 0.
double ToNumber(const std::string& price) {
  double value = 0;
  std::from_chars(price.data(), price.data() + price.size(), value);
  return value;
}

/// With two decimals at most, halves to the even neighbour. It works on the digits: 4.985 is no `double`.
std::string RoundedPrice(const std::string& price) {
  // Without a point this is the length of the text, which makes the number of decimals 0.
  const size_t point = std::min(price.find('.'), price.size());
  const size_t decimals = price.size() - std::min(point + 1, price.size());
  if (decimals <= 2) {
    return ToText(ToNumber(price), decimals == 0 ? "0" : decimals == 1 ? "0.0" : "0.00");
  }
  // For "4.985" this is 4 * 100 + 98 = 498, and "5" is left as the rest.
  int64_t cents =
      std::llround(ToNumber(price.substr(0, point)) * 100) + std::stoll(price.substr(point + 1, 2));
  const std::string rest = price.substr(point + 3);
  const bool isHalf = rest[0] == '5' && rest.find_first_not_of('0', 1) == rest.npos;
  // An exact half is added only to odd cents: 4.985 stays at 498, 4.975 goes from 497 to 498. With
  // "4.9851" the rest is more than half, so it becomes 499.
  cents += isHalf ? cents % 2 : rest[0] >= '5';
  return ToText(static_cast<double>(cents) / 100, "0.00");
}

}  // namespace

UIAPBillingModel::UIAPBillingModel(Ref<IAuthTokenSource> authTokenSource, Ref<DevPayloadPrefs> payloadPrefs,
                                   Ref<IBillingProvider> provider, Ref<IGame> game, Ref<UserData> user)
    : BillingModelForAppMarketWhitProducts(std::move(authTokenSource), std::move(provider), std::move(game),
                                           std::move(user)),
      PayloadPrefs(std::move(payloadPrefs)) {}

void UIAPBillingModel::SetValidProducts(const std::vector<StoreProduct>& products) {
  // The new list replaces the old one entirely; if an id comes twice, the later product wins.
  _validExtPriceProducts.clear();
  for (const auto& product : products) {
    _validExtPriceProducts[product.Id] = product;
  }
}

// The pointer leads into the map and is good only until the next `SetValidProducts`. Null if the
// store hasn't reported the id.
const StoreProduct* UIAPBillingModel::TryGetProduct(const std::string& id) const {
  const auto found = _validExtPriceProducts.find(id);
  return found == _validExtPriceProducts.end() ? nullptr : &found->second;
}

BankOptionData::ExtPriceData UIAPBillingModel::GetExtPriceData(const BankOptionData& option) const {
  const StoreProduct* product = TryGetProduct(option.OptionIdString());
  if (!product) {
    return {0, 0, NO_PRICE};
  }
  // Only the text is rounded: "4.985" in EUR gives the number 4.985 and the text "4.98 EUR".
  return {ToNumber(product->Price), DictionaryPrice(option),
          RoundedPrice(product->Price) + " " + product->Currency};
}

bool UIAPBillingModel::IsOptionValid(const std::string& id) const {
  // The currency matters only for store products; an option priced in resources is valid without
  // it.
  return (HasCurrency() && TryGetProduct(id)) ||
         std::ranges::find(AllResourcePriceOptionIds(), id) != AllResourcePriceOptionIds().end();
}

}  // namespace bank
