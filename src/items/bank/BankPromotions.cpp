/*
 * Puts the running promotions into the bank's gallery as banners and opens a window about the one
 * whose info button is clicked. The mediator requests the promotions, and once the event says that
 * they have come, it hands the model's list to the view. A click goes the other way, from the
 * banner through the view's event to the mediator, which shows the window.
 */
#include "items/bank/BankPromotions.h"

#include <algorithm>

#include "data/rows/DicBankExt.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "items/bank/Bank.h"
#include "protocol/DicBank.pb.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

void BankPromotionView::Awake() { _infoButton->ClickedEvent += {this, &BankPromotionView::HandleInfo}; }

void BankPromotionView::SetPromotionsDic(Row<protocol::dic::PromotionsDic> promotion) {
  _promotionsDic = std::move(promotion);
  _bgImage->SetAssetId(PromotionsDicExt::GetWideBannerAssetId(*_promotionsDic));
  _text->SetText(PromotionsDicExt::GetBannerText(*_promotionsDic));
}

void BankPromotionsView::Start() {
  // Without a running bank there is no mediator, and so nothing asks for promotions.
  if (const auto manager = Bank::Running()) {
    _mediator = Make<BankPromotionsViewMediator>(this, manager->BankModel(), manager->BankEvents(),
                                                 manager->BankController());
  }
}

void BankPromotionsView::OnDestroy() {
  // The field is emptied before Dispose runs, so the mediator can't be disposed of twice.
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

void BankPromotionsView::ShowPromotions(const std::vector<Row<protocol::dic::PromotionsDic>>& promotions) {
  // Compares the rows with those of the present banners, place by place. The same list leaves the
  // banners alone, while a mere change of order builds them all anew.
  if (std::ranges::equal(promotions, _promotions, {}, {}, &BankPromotionView::PromotionsDic)) {
    return;
  }
  // The gallery holds the banners separately from this list, so each has to be taken out there as
  // well.
  for (const auto& banner : std::exchange(_promotions, {})) {
    _bankGallery->RemoveElement(banner->GetObject());
  }
  for (const auto& promotion : promotions) {
    const auto banner = _promotionTemplate.Make(*this);
    banner->SetPromotionsDic(promotion);
    banner->InfoButtonClickedEvent += {this, &BankPromotionsView::HandleInfo};
    _promotions.push_back(banner);
    _bankGallery->AddElement(banner->GetObject());
  }
}

void BankPromotionsViewMediator::SetupView(const Ref<BankPromotionsView>& view) {
  Listen(Events(), &bank::BankEvents::ActivePromotionsReceivedEvent,
         {this, &BankPromotionsViewMediator::ShowPromotions});
  Listen(view, &BankPromotionsView::ShowInfoEvent, {this, &BankPromotionsViewMediator::ShowInfo});
  // Comes last, so that even an answer given at once finds the listeners in place.
  Controller()->RequestActivePromotions();
}

void BankPromotionsViewMediator::ShowInfo(const Row<protocol::dic::PromotionsDic>& promotion) {
  BankPromotionInfoWindow::Show(promotion);
}

BankPromotionInfoWindowArgs::BankPromotionInfoWindowArgs(Row<protocol::dic::PromotionsDic> promotion)
    : PromotionsDic(std::move(promotion)) {
  Title = GetValue("BANK/PROMOTION_INFO_WINDOW/TITLE");
  // Reads the field, as the parameter has already been moved from.
  Description = PromotionsDicExt::GetDescription(*PromotionsDic);
}

Ref<BankPromotionInfoWindow> BankPromotionInfoWindow::Show(Row<protocol::dic::PromotionsDic> promotion) {
  return IApp::Instance().PopupController().Show<BankPromotionInfoWindow>(
      Make<BankPromotionInfoWindowArgs>(std::move(promotion)));
}

void BankPromotionInfoWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  // The picture depends on the promotion; the two labels below are the same for all of them.
  _gameRawImage->SetAssetId(PromotionsDicExt::GetInfoWindowImageAssetId(*WindowArgs()->PromotionsDic));
  _prizeTitle->SetText(GetValue("BANK/PROMOTION_INFO_WINDOW/PRIZE_LABEL"));
  _superPrizeTitle->SetText(GetValue("BANK/PROMOTION_INFO_WINDOW/SUPER_PRIZE_LABEL"));
}

COMPONENT(BankPromotionView);
COMPONENT(BankPromotionsView);
COMPONENT(BankPromotionInfoWindow);
