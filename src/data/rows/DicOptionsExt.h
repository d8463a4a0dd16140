#pragma once

#include "data/rows/RowContent.h"
#include "protocol/DicOptions.pb.h"

namespace BaseOptionExt {
/// In real money; 0 if the option has no price in this currency.
inline double GetExternalPrice(const protocol::dic::BaseOption& option, uint32_t currencyId) {
  for (const auto& price : option.external_money()) {
    if (price.currency_id() == currencyId) {
      return price.external_money();
    }
  }
  return 0;
}
}  // namespace BaseOptionExt

namespace AccountOptionsDicExt {
using Dic = protocol::dic::AccountOptionsDic;
inline constexpr TextOf<Dic, Dic::TITLE> GetTitle;
inline constexpr AssetOf<Dic, Dic::BANK_BG> GetBankBgAssetId;
}  // namespace AccountOptionsDicExt

namespace ArtikulOptionsDicExt {
using Dic = protocol::dic::ArtikulOptionsDic;
inline constexpr TextOf<Dic, Dic::PURCHASE_TITLE> GetPurchaseTitle;
inline constexpr TextOf<Dic, Dic::EVENT_PROMO_TITLE> GetEventPromoTitle;
inline constexpr TextOf<Dic, Dic::EVENT_PROMO_DESCRIPTION> GetEventPromoDescription;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_LIST_NEW> GetEventBannerListAssetId;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_EVENT> GetEventBannerEventAssetId;
inline constexpr AssetOf<Dic, Dic::BANK_BG> GetBankBgAssetId;
inline constexpr AssetOf<Dic, Dic::SPECIAL_OFFER_ISLAND> GetSpecialOfferIslandIconAssetId;
inline constexpr AssetOf<Dic, Dic::SPECIAL_OFFER_BANNER> GetSpecialOfferBannerAssetId;
}  // namespace ArtikulOptionsDicExt

namespace ColossusFragmentsOptionsDicExt {
using Dic = protocol::dic::ColossusFragmentsOptionsDic;
inline constexpr TextOf<Dic, Dic::PURCHASE_TITLE> GetPurchaseTitle;
inline constexpr TextOf<Dic, Dic::EVENT_PROMO_TITLE> GetEventPromoTitle;
inline constexpr TextOf<Dic, Dic::EVENT_PROMO_DESCRIPTION> GetEventPromoDescription;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_LIST_NEW> GetEventBannerListAssetId;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_EVENT> GetEventBannerEventAssetId;
inline constexpr AssetOf<Dic, Dic::BANK_BG> GetBankBgAssetId;
}  // namespace ColossusFragmentsOptionsDicExt

namespace CrystalEnergyOptionsDicExt {
using Dic = protocol::dic::CrystalEnergyOptionsDic;
inline constexpr TextOf<Dic, Dic::PURCHASE_TITLE> GetPurchaseTitle;
inline constexpr TextOf<Dic, Dic::EVENT_PROMO_TITLE> GetEventPromoTitle;
inline constexpr TextOf<Dic, Dic::EVENT_PROMO_DESCRIPTION> GetEventPromoDescription;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_LIST_NEW> GetEventBannerListAssetId;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_EVENT> GetEventBannerEventAssetId;
inline constexpr AssetOf<Dic, Dic::BANK_BG> GetBankBgAssetId;
inline constexpr AssetOf<Dic, Dic::SPECIAL_OFFER_ISLAND> GetSpecialOfferIslandIconAssetId;
}  // namespace CrystalEnergyOptionsDicExt

namespace DiamondOptionsDicExt {
using Dic = protocol::dic::DiamondOptionsDic;
inline constexpr TextOf<Dic, Dic::PURCHASE_TITLE> GetPurchaseTitle;
inline constexpr TextOf<Dic, Dic::EVENT_PROMO_TITLE> GetEventPromoTitle;
inline constexpr TextOf<Dic, Dic::EVENT_PROMO_DESCRIPTION> GetEventPromoDescription;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_LIST_NEW> GetEventBannerListAssetId;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_EVENT_NEW> GetEventBannerEventAssetId;
inline constexpr AssetOf<Dic, Dic::BANK_BG> GetBankBgAssetId;
inline constexpr AssetOf<Dic, Dic::SPECIAL_OFFER_ISLAND> GetSpecialOfferIslandIconAssetId;
}  // namespace DiamondOptionsDicExt

namespace NewResourceOptionsDicExt {
using Dic = protocol::dic::NewResourceOptionsDic;
inline constexpr TextOf<Dic, Dic::PURCHASE_TITLE> GetPurchaseTitle;
inline constexpr TextOf<Dic, Dic::EVENT_PROMO_TITLE> GetEventPromoTitle;
inline constexpr TextOf<Dic, Dic::EVENT_PROMO_DESCRIPTION> GetEventPromoDescription;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_LIST_NEW> GetEventBannerListAssetId;
inline constexpr AssetOf<Dic, Dic::EVENT_BANNER_EVENT_NEW> GetEventBannerEventAssetId;
inline constexpr AssetOf<Dic, Dic::BANK_BG> GetBankBgAssetId;
inline constexpr AssetOf<Dic, Dic::SPECIAL_OFFER_ISLAND> GetSpecialOfferIslandIconAssetId;
}  // namespace NewResourceOptionsDicExt

namespace PaymentBonusesDicExt {
using Dic = protocol::dic::PaymentBonusesDic;
inline constexpr TextOf<Dic, Dic::DESCRIPTION> GetDescription;
inline constexpr AssetOf<Dic, Dic::ANIMATION> GetAnimationAssetId;
inline constexpr AssetOf<Dic, Dic::BANNER> GetBannerAssetId;
}  // namespace PaymentBonusesDicExt
