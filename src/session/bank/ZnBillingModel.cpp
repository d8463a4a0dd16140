/*
 * Offers purchases only once the sign-in is confirmed, and gives each option a price text from
 * `DictionaryPrice()`.
 */
#include "session/bank/ZnBillingModel.h"

#include "data/player/UserData.h"
#include "engine/text/Format.h"
#include "framework/app/IGame.h"
#include "framework/text/StringExt.h"
#include "net/AbstractHTTPService.h"

namespace bank {

bool ZnBillingModel::IsPurchasesAvailable() const { return IsBankAvailable && User()->IsSigninConfirmed(); }

BankOptionData::ExtPriceData ZnBillingModel::GetExtPriceData(const BankOptionData& option) const {
  const double price = DictionaryPrice(option);
  // Both price fields get the same number, and the currency title takes the form that suits it.
  return {price, price, ToText(price) + " " + StringExt::GetDeclension(CurrencyTitle(), price)};
}

}  // namespace bank
