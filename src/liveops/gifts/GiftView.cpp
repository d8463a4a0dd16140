#include "liveops/gifts/GiftView.h"

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/RectTransform.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicPlayer.pb.h"

using GameLocalization::GetValue;

namespace gifts {

namespace {
/// Of the cards, in turn.
constexpr const char* COLOURS[] = {"grey", "red", "gold", "green", "violet", "blue"};
}  // namespace

void GiftView::Awake() {
  _costButton->ClickedEvent += {this, &GiftView::HandleSendClicked};
  if (_infoButton) {
    _infoButton->ClickedEvent += {this, &GiftView::HandleInfoClicked};
  }
}

void GiftView::Init(const Ref<Payer>& payer, const GiftRow& gift) {
  _giftDic = gift;
  const std::string colour = COLOURS[gift->sort_order() % std::size(COLOURS)];
  _stage->GetRect().SetLook("art-" + colour);
  if (!_cardLook->empty()) {
    GetRect().SetLook(*_cardLook + colour);
  }
  _icon->SetAssetId(SocialGiftDicExt::GetIconAssetId(*gift));
  _title->SetText(SocialGiftDicExt::GetTitle(*gift));
  if (_description) {
    _description->SetText(SocialGiftDicExt::GetDescription(*gift));
  }
  _costButton->Price().Init(payer, Money::FromResourceSet(gift->price()));
}

std::string GiftsLeftText(const GiftsModel& model) {
  return GetValue("GIFTS/GIFTS_LEFT") + " <b>" + std::to_string(model.GiftsLeft()) + "</b>";
}

std::string MaxGiftsText(const GiftsModel& model) {
  return StringExt::ReplaceTag(GetValue("GIFTS/MAX_GIFTS_TEXT"), "max_gifts",
                               std::to_string(model.MaxSendGifts()));
}

std::string GiftAnnotation(const GiftsModel& model) {
  std::string text = GetValue("GIFTS/SEND_GIFT_TO");
  if (model.TargetUser) {
    text += " \"" + EscapeMarkup(model.TargetUser->Nick()) + "\"";
  }
  return text + "<br>" + MaxGiftsText(model) + "<br>" + GiftsLeftText(model);
}

}  // namespace gifts

COMPONENT(gifts::GiftView);
