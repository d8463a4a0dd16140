/*
 * Draws one offer of an endless chain and plays its purchase and unlock animations. A data change
 * redraws the whole card, while the two animations are tasks that callers can await. The lock is
 * drawn by one method, used both for the redraw and at the end of the unlock animation.
 */
#include "items/endless/EndlessPaymentOptionView.h"

#include "data/cost/Money.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicAssetsExt.h"
#include "data/rows/DicBankExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicBank.pb.h"
#include "resources/animations/FigureAnimation.h"
#include "ui/assets/GameImage.h"
#include "views/rewards/AbstractRewardsRender.h"

void EndlessPaymentOptionView::HandleDataChanged() {
  // Without data the card keeps its last look.
  if (!Data()) {
    return;
  }
  const auto& card = *Data();
  const auto& row = *card.Option->OptionDic;
  const bool isFree = card.IsFree();
  _backgroundFree->SetActive(isFree);
  _backgroundPaid->SetActive(!isFree);
  _cover->SetAssetId(EndlessPaymentOptionListOptionDicExt::GetCoverAssetId(row));
  _rightArrow->SetActive(bool(card.Node.Next));
  // Only the cheaper ones cost less than they did.
  _saleTopMarker->SetActive(!row.discount_option_id() && !isFree);
  _label->SetText(isFree ? GameLocalization::GetValue("ENDLESS_PAYMENT_OPTION/FREE_LABEL")
                         : card.Option->ExtPrice.ExtPriceString);
  _rewardsRender->SetRewards(RewardInfoExt::ToRewardDataArray(card.GetRewards())).Render();
  ShowLock();
  ShowAmounts();
  const int32_t points = card.Option->VipPointsInteger();
  _vipPoints->SetActive(points > 0);
  _vipPointsValue->SetText("+" + std::to_string(points));
  // Has to come last, because it hides the lock and the sale marker that the steps above may have
  // turned on.
  if (card.IsComplete()) {
    ShowTaken();
  }
}

void EndlessPaymentOptionView::ShowLock() {
  // An offer is locked while another stands before it in the chain, or for good if it is marked
  // so. The open marks follow IsOpen instead.
  _lockOwner->SetActive(Data()->PermanentlyLock || Data()->Node.Prev);
  for (const auto& mark : _openMarks.All()) {
    mark->SetActive(Data()->IsOpen());
  }
}

void EndlessPaymentOptionView::ShowAmounts() {
  // Clearing comes before the early return, so an offer without resources doesn't keep the amounts
  // of the previous one, and repeated calls don't pile rows up.
  _resourcesAmountOwner->DestroyChildren();
  const auto& profit = Data()->Option->ResourceProfit();
  if (!profit) {
    return;
  }
  for (const auto& part : Money::FromResourceSet(profit->amount())) {
    const auto resource = ToResource(part.Type);
    const auto item = _resourceAmontTemplate.Make(_resourcesAmountOwner.Get());
    const auto row = DictExt::GetResourcesDic(Game::Instance()->Get<IDictProvider>()->D(), resource);
    // A resource missing from the tables still gets its amount, with an empty icon id.
    item->SetIconAssetId(row ? ResourcesDicExt::GetIconForResourceBar64AssetId(*row) : std::string());
    item->SetValue(StringUtils::GetNumberStringWithSpaces(part.Value));
    const auto* color =
        _resourceValueColors.Find([&](const auto& config) { return config.ResourcesId == resource; });
    // Resources without a configured colour are drawn in black.
    item->SetColor(color ? color->Color : BLACK);
  }
}

void EndlessPaymentOptionView::ShowTaken() {
  _cover->GetObject().SetActive(false);
  _getMerkerAnimation->GetObject().SetActive(true);
  _getMerkerAnimation->Play(false);
  _rewardsRender->GetObject().SetActive(false);
  _amountOwner->GetObject().SetActive(false);
  _lockOwner->SetActive(false);
  _saleTopMarker->SetActive(false);
}

// Takes about 1.5 seconds, or 2.2 with hiding: a pause of 0.5, then 1 for the fade and the mark,
// then 0.7 for the card to shrink.
Task<> EndlessPaymentOptionView::PlayBuy(bool hide) {
  for (const auto& mark : _openMarks.All()) {
    mark->SetActive(false);
  }
  _getMerkerAnimation->GetObject().SetActive(true);
  _idleBlickAnimation->Play(false);
  co_await Seconds(0.5f);
  // The fades last half a second and run during the one-second wait below, so the content is gone
  // before the card itself starts to shrink.
  for (const auto& group :
       {_cover->Get<CanvasGroup>(), _rewardsRender->Get<CanvasGroup>(), _amountOwner->Get<CanvasGroup>()}) {
    Tween::Alpha(group, 0, 0.5f);
  }
  _getMerkerAnimation->Play(false);
  co_await Seconds(1);
  if (hide) {
    Tween::Scale(*this, 0, 1);
    Tween::Alpha(Get<CanvasGroup>(), 0, 1);
    // Shorter than the one-second tweens above, so the caller goes on while the card is still
    // finishing its way out.
    co_await Seconds(0.7f);
  }
}

Task<> EndlessPaymentOptionView::ShowUnlock() {
  if (!Data() || Data()->PermanentlyLock) {
    co_return;
  }
  _lockAnimation->Play(false);
  co_await Seconds(1.5f);
  // The data may have been cleared or replaced during the wait, so it is checked again, and the
  // lock is drawn from what the card holds now.
  if (Data()) {
    ShowLock();
  }
}

COMPONENT(EndlessPaymentOptionView);
