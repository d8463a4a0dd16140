/*
 * Decides for the discount marks of looks whether they are seen and what they say. The badge
 * searches the given discounts for the medal that its look is at, so SetAprData must come before
 * Setup. The sticker works out a percentage from the medal's price, and the short mark is only
 * switched on or off.
 */
#include "views/looks/AprDiscountView.h"

#include <algorithm>
#include <cmath>

#include "data/rows/DicPlayerExt.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicPlayer.pb.h"
#include "session/looks/AprDiscounts.h"

void AprDiscountView::Setup(const std::vector<Ref<IDiscountArgs>>& discounts) {
  const auto own = std::ranges::find_if(discounts, [&](const auto& discount) {
    // Discounts of another kind fail the cast and are passed over.
    const auto look = As<aprs::AprDiscountArgs>(discount);
    return look && look->Medal == _aprData->CurrentMedal();
  });
  const bool isShown = !_aprData->IsAprAchieved() && own != discounts.end();
  GetObject().SetActive(isShown);
  if (isShown) {
    _discountGroup->Init(**own);
  }
}

void DetailAprDiscountView::SetData(const Ref<aprs::IAprDataDiscountProvider>& provider) {
  const bool isShown = provider && provider->HasDiscount() && provider->GetAprData()->IsOwn();
  GetObject().SetActive(isShown);
  if (!isShown) {
    return;
  }
  const auto data = provider->GetAprData();
  const auto& marker = data->SaleMarkersDic();
  _image->SetAssetId(marker ? AssetOrNone(SaleMarkersDicExt::GetAprAssetId, *marker) : "");
  // A half goes to the even neighbour.
  const double percent = std::nearbyint((1 - data->CurrentMedal()->Data()->price_coeff()) * 100);
  // A price_coeff of 0.75 gives (1 - 0.75) * 100 = 25, and one of 0.875 gives 12.5, which is
  // rounded to 12.
  _saleWidgetText->SetText(StringExt::ReplaceTag(GameLocalization::GetValue("DISCOUNT_WHIT_VALUE"), "value",
                                                 std::to_string(static_cast<int>(percent))));
}

void ShortAprDiscountView::SetData(const Ref<aprs::IAprDataDiscountProvider>& provider) {
  // Unlike the sticker, the mark doesn't depend on whose look it is.
  _view->SetActive(provider && provider->HasDiscount());
}

COMPONENT(AprDiscountView);
COMPONENT(DetailAprDiscountView);
COMPONENT(ShortAprDiscountView);
COMPONENT(AprDiscountHolder);
