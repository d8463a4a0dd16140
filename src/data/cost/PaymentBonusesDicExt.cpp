/*
 * Chooses the wording for a payment bonus by the number of currencies it raises, and fills in the
 * values which that wording needs. Both public functions call `FillProps` first, which replaces
 * whatever `props` held, and then pick the text or key by the count it returns.
 */
#include "data/cost/PaymentBonusesDicExt.h"

#include "data/cost/ResourceSetExt.h"
#include "data/rows/RowContent.h"
#include "engine/text/Format.h"
#include "protocol/Common.pb.h"
#include "protocol/DicOptions.pb.h"

using protocol::dic::PaymentBonusesDic;

namespace {

// Stands in for the text and for the key alike when there are more than two currencies.
constexpr const char* UNKNOWN_COUNT = "Payment Bonus Text - Unknown resources count";

/// How many currencies the bonus raises, of which texts know up to two.
size_t FillProps(const PaymentBonusesDic& bonus, PaymentBonusesDicExt::Props& props) {
  const Money coefficients = Money::FromResourceSet(bonus.payment_coeff());
  props.clear();
  // With three or more currencies the loop doesn't start, so `props` stays empty. For coefficients
  // of 1.5 crystals and 2 energy it fills `coef1` and `res_icon1` from the crystals, then `coef2`
  // and `res_icon2` from the energy.
  for (size_t i = 0; coefficients.Parts().size() <= 2 && i < coefficients.Parts().size(); ++i) {
    const auto& [type, value] = coefficients.Parts()[i];
    const std::string number = std::to_string(i + 1);
    props.emplace_back("coef" + number, ToText(value, {}, CultureInfo::Invariant()));
    props.emplace_back("res_icon" + number, ResourcesExt::GetTextSpriteName(ToResource(type)));
  }
  return coefficients.Parts().size();
}

}  // namespace

std::string PaymentBonusesDicExt::GetToolTipText(const PaymentBonusesDic& bonus, Props& props) {
  switch (FillProps(bonus, props)) {
    case 0:
      return TextOf(bonus, bonus.NO_COEFF_TOOL_TIP_TEXT);
    case 1:
      return TextOf(bonus, bonus.ONE_COEFF_TOOL_TIP_TEXT);
    case 2:
      return TextOf(bonus, bonus.TWO_COEFF_TOOL_TIP_TEXT);
    default:
      return UNKNOWN_COUNT;
  }
}

std::string PaymentBonusesDicExt::GetLocaleKeyForBank(const PaymentBonusesDic& bonus, Props& props) {
  switch (FillProps(bonus, props)) {
    case 0:
      return "BANK/PAYMENT_BONUS/NO_COEF";
    case 1:
      return "BANK/PAYMENT_BONUS/ONE_COEF";
    case 2:
      return "BANK/PAYMENT_BONUS/TWO_COEF";
    default:
      return UNKNOWN_COUNT;
  }
}
