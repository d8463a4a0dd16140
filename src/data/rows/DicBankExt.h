/*
 * Reads texts and pictures of currencies, discounts, payment options, stickers and promotions out
 * of their rows. Each getter names one field and leaves the lookup to `TextOf`, `AssetOf` or
 * `RequiredAssetOf`, so a new field needs just one more line of this kind. There is no state and
 * no order of calls.
 */
#pragma once

#include "data/rows/RowContent.h"

namespace CurrenciesDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
}  // namespace CurrenciesDicExt

namespace DiscountsDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
std::string GetDiscountDescription(const auto& row) { return TextOf(row, row.DISCOUNT_DESCRIPTION); }
std::string GetIconAssetId(const auto& row) { return AssetOf(row, row.ICON); }
}  // namespace DiscountsDicExt

namespace EndlessPaymentOptionListDicExt {
std::string GetTitle(const auto& row) { return TextOf(row, row.TITLE); }
// Title and description of the chance are fields of their own, and don't fall back to `TITLE`.
std::string GetDiscountChanceTitle(const auto& row) { return TextOf(row, row.DISCOUNT_CHANCE_TITLE); }
std::string GetDiscountChanceDescription(const auto& row) {
  return TextOf(row, row.DISCOUNT_CHANCE_DESCRIPTION);
}
}  // namespace EndlessPaymentOptionListDicExt

namespace EndlessPaymentOptionListOptionDicExt {
// Takes the row of a single option, not that of the list, which has the texts above.
std::string GetCoverAssetId(const auto& row) { return AssetOf(row, row.COVER); }
std::string GetBankBgAssetId(const auto& row) { return AssetOf(row, row.BANK_BG); }
}  // namespace EndlessPaymentOptionListOptionDicExt

namespace OptionStickerDicExt {
std::string GetBadgeAssetId(const auto& row) { return AssetOf(row, row.BADGE); }
// The one picture here that is asked for as required; badge and market ribbon go through
// `AssetOf`.
std::string GetSaleRibbon256AssetId(const auto& row) { return RequiredAssetOf(row, row.SALE_RIBBON_256); }
std::string GetMarketRibbonAssetId(const auto& row) { return AssetOf(row, row.MARKET_RIBBON); }
}  // namespace OptionStickerDicExt

namespace PromotionsDicExt {
// Gives text from `OPTION_BANNER`, while the other banner getters of a promotion give asset ids.
std::string GetBannerText(const auto& row) { return TextOf(row, row.OPTION_BANNER); }
std::string GetDescription(const auto& row) { return TextOf(row, row.DESCRIPTION); }
// This and the next getter read the fields that end in `_NEW`, which their own names don't show.
std::string GetEventBannerListAssetId(const auto& row) { return AssetOf(row, row.EVENT_BANNER_LIST_NEW); }
std::string GetEventBannerEventAssetId(const auto& row) { return AssetOf(row, row.EVENT_BANNER_EVENT_NEW); }
std::string GetInfoWindowImageAssetId(const auto& row) { return AssetOf(row, row.INFO_WINDOW_IMAGE); }
std::string GetWideBannerAssetId(const auto& row) { return AssetOf(row, row.WIDE_BANNER); }
}  // namespace PromotionsDicExt
