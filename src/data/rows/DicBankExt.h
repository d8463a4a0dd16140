#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicBank.pb.h"

namespace CurrenciesDicExt {
using Dic = protocol::dic::CurrenciesDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
}  // namespace CurrenciesDicExt

namespace DiscountsDicExt {
using Dic = protocol::dic::DiscountsDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr TextOf<Dic, Dic::DISCOUNT_DESCRIPTION> GetDiscountDescription;
inline constexpr AssetOf<Dic, Dic::ICON> GetIconAssetId;
}  // namespace DiscountsDicExt

namespace EndlessPaymentOptionListDicExt {
using Dic = protocol::dic::EndlessPaymentOptionListDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr TextOf<Dic, Dic::DISCOUNT_CHANCE_TITLE> GetDiscountChanceTitle;
inline constexpr TextOf<Dic, Dic::DISCOUNT_CHANCE_DESCRIPTION> GetDiscountChanceDescription;
}  // namespace EndlessPaymentOptionListDicExt

namespace EndlessPaymentOptionListOptionDicExt {
using Dic = protocol::dic::EndlessPaymentOptionListOptionDic;
inline constexpr AssetOf<Dic, Dic::COVER> GetCoverAssetId;
inline constexpr AssetOf<Dic, Dic::BANK_BG> GetBankBgAssetId;
}  // namespace EndlessPaymentOptionListOptionDicExt

namespace OptionStickerDicExt {
using Dic = protocol::dic::OptionStickerDic;
inline constexpr AssetOf<Dic, Dic::BADGE> GetBadgeAssetId;
inline constexpr RequiredAssetOf<Dic, Dic::SALE_RIBBON_256> GetSaleRibbon256AssetId;
inline constexpr AssetOf<Dic, Dic::MARKET_RIBBON> GetMarketRibbonAssetId;
}  // namespace OptionStickerDicExt

namespace PromotionsDicExt {
using Dic = protocol::dic::PromotionsDic;
inline constexpr TextOf<Dic, Dic::OPTION_BANNER> GetBannerText;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_LIST_NEW> GetEventBannerListAssetId;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_EVENT_NEW> GetEventBannerEventAssetId;
inline constexpr AssetOf<Dic, Dic::INFO_WINDOW_IMAGE> GetInfoWindowImageAssetId;
inline constexpr AssetOf<Dic, Dic::WIDE_BANNER> GetWideBannerAssetId;
}  // namespace PromotionsDicExt
