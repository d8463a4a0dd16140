/*
 * Fills a discount badge with a percentage or description and, where there is an end to wait for,
 * a row with the time left. Each `Init` takes another source but ends in `DisplayBackTime`, so a
 * badge that is used again doesn't keep an old time.
 */
#include "views/discounts/DiscountGroup.h"

#include <cmath>

#include "data/info/InformationRows.h"
#include "data/rows/DicBankExt.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicBank.pb.h"
#include "session/discounts/DiscountArgs.h"
#include "session/managers/DiscountsManager.h"
#include "views/info/TitleRowView.h"

using GameLocalization::GetValue;

// `coefficient` is the part still to be paid: 0.8 gives a share of 0.2 and shows 20%.
void DiscountGroup::Init(double coefficient, protocol::consts::DiscountTargets target,
                         const std::string& key) {
  DisplayDiscountAmount(1 - coefficient, key);
  const auto discount =
      Game::Instance()->Get<DiscountsManager>()->DiscountsProvider()->TryGetDiscount(target);
  // No discount on the target means no time row; the percentage stays.
  DisplayBackTime(discount ? discount->BackTime : nullptr);
}

void DiscountGroup::Init(double coefficient, const std::string& key) {
  DisplayDiscountAmount(1 - coefficient, key);
  DisplayBackTime({});
}

void DiscountGroup::Init(const DiscountData& discount) {
  _discountText->SetText(DiscountsDicExt::GetDiscountDescription(*discount.Dic));
  DisplayBackTime(discount.BackTime);
}

void DiscountGroup::Init(const IDiscountArgs& discount) {
  // This value is already the share taken off, so it isn't subtracted from 1.
  DisplayDiscountAmount(discount.Value().money_game(), DEFAULT_DISCOUNT_KEY);
  DisplayBackTime(discount.Data() ? discount.Data()->BackTime : nullptr);
}

// 0.125 becomes 12.5 and is shown as 12%, while 0.135 would be shown as 14%.
void DiscountGroup::DisplayDiscountAmount(double value, const std::string& key) {
  // A half goes to the even neighbour.
  const std::string percent = fmt::format("{:.0f}%", std::nearbyint(value * 100));
  _discountText->SetText(StringExt::ReplaceTag(GetValue(key), "percent", percent));
}

void DiscountGroup::DisplayBackTime(const Ref<BackTime>& value) {
  _backtimeRow->GetObject().SetActive(static_cast<bool>(value));
  if (value) {
    _backtimeRow->SetData(Make<BackTimeRow>(GetValue("DISCOUNTS/TIME_REMAINING"), value, 0));
  }
}

COMPONENT(DiscountGroup);
