/*
 * Looks up option prices by currency and reads the texts and banners of option rows. The getters
 * common to several kinds of options are written once in OptionContentExt and reach the others
 * through using-directives or namespace aliases. A namespace with a using-directive can add
 * getters or replace a common one, while an alias is the same namespace under another name, so a
 * change to it affects each user.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace BaseOptionExt {
/// In real money; 0 if the option has no price in this currency.
double GetExternalPrice(const auto& option, uint32_t currencyId) {
  for (const auto& price : option.external_money()) {
    // The first match wins if a currency is listed twice. With prices 0.99 for currency 1 and 1.49
    // for currency 2, asking for 2 gives 1.49 and asking for 3 gives 0.
    if (price.currency_id() == currencyId) {
      return price.external_money();
    }
  }
  // A listed price of 0 looks the same to the caller as no price, and an empty list ends here too.
  return 0;
}
}  // namespace BaseOptionExt

namespace AccountOptionsDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetBankBgAssetId(const auto& row) { return AssetOf(row, row.BANK_BG); }
}  // namespace AccountOptionsDicExt

/// What the rows of most options have.
namespace OptionContentExt {
std::string GetPurchaseTitle(const auto& row) { return TextOf(row, row.PURCHASE_TITLE); }
std::string GetEventPromoTitle(const auto& row) { return TextOf(row, row.EVENT_PROMO_TITLE); }
std::string GetEventPromoDescription(const auto& row) { return TextOf(row, row.EVENT_PROMO_DESCRIPTION); }
std::string GetEventBannerListAssetId(const auto& row) { return AssetOf(row, row.EVENT_BANNER_LIST_NEW); }
std::string GetEventBannerEventAssetId(const auto& row) { return AssetOf(row, row.EVENT_BANNER_EVENT); }
std::string GetBankBgAssetId(const auto& row) { return AssetOf(row, row.BANK_BG); }
// A row type without this constant can still use the namespace, since a template's body is
// compiled for a row type only when called with it.
std::string GetSpecialOfferIslandIconAssetId(const auto& row) {
  return AssetOf(row, row.SPECIAL_OFFER_ISLAND);
}
}  // namespace OptionContentExt

namespace ArtikulOptionsDicExt {
using namespace OptionContentExt;
std::string GetSpecialOfferBannerAssetId(const auto& row) { return AssetOf(row, row.SPECIAL_OFFER_BANNER); }
}  // namespace ArtikulOptionsDicExt

namespace ColossusFragmentsOptionsDicExt = OptionContentExt;
namespace CrystalEnergyOptionsDicExt = OptionContentExt;

namespace DiamondOptionsDicExt {
using namespace OptionContentExt;
// Takes the place of the common getter in qualified calls, as a direct declaration is found before
// those of a using-directive. Pulling DiamondOptionsDicExt in with another using-directive and
// calling it unqualified would make both visible and the call ambiguous.
std::string GetEventBannerEventAssetId(const auto& row) { return AssetOf(row, row.EVENT_BANNER_EVENT_NEW); }
}  // namespace DiamondOptionsDicExt

/// These rows have the same texts and pictures.
namespace NewResourceOptionsDicExt = DiamondOptionsDicExt;

namespace PaymentBonusesDicExt {
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetAnimationAssetId(const auto& row) { return AssetOf(row, row.ANIMATION); }
std::string GetBannerAssetId(const auto& row) { return AssetOf(row, row.BANNER); }
}  // namespace PaymentBonusesDicExt
