/*
 * Shows the enabled gifts as cards for one fixed receiver and sends him the chosen one. OnShow
 * makes the model with that receiver as its target; the mediator makes the cards, passes presses
 * to the controller and updates the cards when the server answers. The large info window shares
 * these handlers and has no controller of its own. The window can also be opened through a hook in
 * FeatureWindows.
 */
#include "liveops/gifts/GiftsWindow.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/motion/Tween.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicPlayer.pb.h"
#include "session/managers/FeatureWindows.h"
#include "session/user/UserManager.h"
#include "ui/canvas/ConfirmationMessage.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

namespace gifts {

namespace {

constexpr float FLIGHT_SECONDS = 0.7f;

void ShowGifts(const Ref<UserData>& user) {
  IApp::Instance().PopupController().Show<GiftsWindow>(Make<GiftsWindowArgs>(user));
}

// The constant is only a means to run the assignment during static initialization; its value isn't
// read.
const bool IS_DONE(FeatureWindows::Get().ShowGifts = ShowGifts);

}  // namespace

GiftsWindowArgs::GiftsWindowArgs(Ref<UserData> owner) : Owner(std::move(owner)) {}
GiftsWindowArgs::~GiftsWindowArgs() = default;

void GiftsWindow::OnShow(GiftsWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto game = Game::Instance();
  const auto users = game->Get<UserManager>();
  _userBadge->Init(args.Owner, users);
  const auto& apr = args.Owner->Apr();
  _userLook->SetAssetId(apr && apr->Data() ? AprDicExt::Get1024AssetId(*apr->Data()) : "");

  const auto model = Make<GiftsModel>(game, users->User());
  model->TargetUser = args.Owner;
  const auto controller = Own(Make<GiftsController>(model, Make<GiftsEvents>()));
  Own(Make<GiftsViewMediator>(this, model, controller->Events(), controller));
  // The mediator has to listen before the first request can be answered, so this comes last.
  controller->Run();
}

void GiftsWindow::Give(const GiftView& gift) {
  // A copy flies, so the card keeps its own icon. The copy hangs on the window itself and starts
  // at the icon's centre.
  const auto picture = gift.Icon().GetObject().Copy(&GetObject());
  picture->Get<GameImage>()->SetAssetId(gift.Icon().AssetId());
  picture->SetPosition(gift.Icon().GetRect().WorldRect().Center());
  Tween::Move(picture, _userLook->GetRect().WorldRect().Center(), FLIGHT_SECONDS).Ease(Ease::IN_OUT_QUAD);
  // Both tweens last FLIGHT_SECONDS, so the copy is destroyed as it arrives, at half its scale.
  Tween::Scale(picture, 0.5f, FLIGHT_SECONDS).Ease(Ease::IN_QUAD).OnComplete([picture] {
    picture->Destroy();
  });
}

void GiftsViewMediator::SetupView(const Ref<GiftsWindow>& view) {
  Listen(Events(), &GiftsEvents::GiftsStatusRequestedEvent, {this, &GiftsViewMediator::Refresh});
  Listen(Events(), &GiftsEvents::GiftSentEvent, {this, &GiftsViewMediator::HandleGiftSent});
  for (const auto& gift : Model()->Gifts()) {
    _giftInstances.push_back(view->GiftTemplate().Make(&view->Content()));
    InitGiftView(gift, _giftInstances.back());
  }
}

void GiftsViewMediator::InitGiftView(const GiftRow& gift, const Ref<GiftView>& view) {
  view->Init(Model()->Game()->Get<UserManager>()->Payer(), gift);
  Listen(view, &GiftView::SendGiftEvent, {this, &GiftsViewMediator::HandleSendGift});
  Listen(view, &GiftView::OpenGiftInfoEvent, {this, &GiftsViewMediator::HandleOpenInfo});
}

void GiftsViewMediator::HandleSendGift(GiftView& view) {
  // Looks the card up by its gift, since the press may come from the info window: the picture then
  // flies from the matching card in the list. If there is none, _sent is empty and nothing flies.
  const auto card = std::ranges::find(_giftInstances, view.GiftDic(), &GiftView::GiftDic);
  _sent = card == _giftInstances.end() ? Ref<GiftView>() : *card;
  Controller()->SendGift(view.GiftDic(), View()->WindowArgs()->Owner);
}

void GiftsViewMediator::HandleOpenInfo(GiftView& view) {
  const auto window = IApp::Instance().PopupController().Show<GiftInfoWindow>(Make<GiftInfoWindowArgs>());
  _infoWindow = window;
  InitGiftView(view.GiftDic(), Ref<GiftView>(&window->GiftView()));
  // The new window still needs its text and button state. Refresh reaches it through _infoWindow,
  // which is why that is set first.
  Refresh();
}

void GiftsViewMediator::HandleGiftSent() {
  if (const Ref<GiftView> gift = _sent) {
    View()->Give(*gift);
  }
  IApp::Instance().ConfirmationMessageController().Show(GetValue("GIFTS/SENT"));
  Refresh();
}

// Once the receiver has got something, the buttons of all cards go off, whichever gift it was, for
// IsGifted knows only users.
void GiftsViewMediator::Refresh() {
  const bool isGifted = Model()->IsGifted(*View()->WindowArgs()->Owner);
  const std::string text = isGifted ? GetValue("GIFTS/GIFT_ALREADY_SENT_TO_USER") : GiftAnnotation(*Model());
  View()->Annotation().SetText(text);
  for (const auto& gift : _giftInstances) {
    gift->SetButtonActive(!isGifted);
  }
  // The window may have been closed since, so both the weak reference and IsAlive are tested.
  if (const Ref<GiftInfoWindow> window = _infoWindow; window && window->IsAlive()) {
    window->Annotation().SetText(text);
    window->GiftView().SetButtonActive(!isGifted);
  }
}

}  // namespace gifts

COMPONENT(gifts::GiftInfoWindow);
COMPONENT(gifts::GiftsWindow);
