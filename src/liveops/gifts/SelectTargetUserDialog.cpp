/*
 * Lists users who may get a gift and sends it to each one chosen. HandleContent fills in the gift,
 * its price and one row per user; the mediator listens to the rows and sets their state. The
 * controller and its events come with the args, so the window that opened the dialog hears the
 * same answers. Presses and answers alike end in UpdateView.
 */
#include "liveops/gifts/SelectTargetUserDialog.h"

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "liveops/gifts/GiftView.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"

using GameLocalization::GetValue;

namespace gifts {

SelectTargetUserDialogArgs::SelectTargetUserDialogArgs(GiftRow gift, Ref<GiftsController> controller,
                                                       GiftsController::Users users)
    : Gift(std::move(gift)), Controller(std::move(controller)), Users(std::move(users)) {
  Title = GetValue("GIFTS/SEND_GIFT_TO");
  Description = GetValue("GIFTS/SELECT_TARGET_USER_DIALOG/DESCRIPTION");
}
SelectTargetUserDialogArgs::~SelectTargetUserDialogArgs() = default;

void UserItemView::Awake() { _button->ClickedEvent += {this, &UserItemView::HandleClicked}; }

// The button shows only if neither flag is set. The mark and the done look need isGifted, so a row
// whose gift is still on its way has no button and no mark.
void UserItemView::SetIsGifted(bool isGifted, bool isAwaited) {
  _button->GetObject().SetActive(!isGifted && !isAwaited);
  _mark->SetActive(isGifted);
  _player->GetRect().SetLook(isGifted ? "cardDone" : "card");
}

void SelectTargetUserDialog::OnShow(SelectTargetUserDialogArgs& args) {
  BaseDialogWindow::OnShow(args);
  const auto& controller = args.Controller;
  // Only the mediator is owned here. The controller is the opener's, so it isn't run again.
  Own(Make<SelectTargetUserDialogMediator>(this, controller->Model(), controller->Events(), controller));
}

void SelectTargetUserDialog::HandleContent() {
  BaseDialogWindow::HandleContent();
  const auto args = WindowArgs();
  const auto& gift = *args->Gift;
  _icon->SetAssetId(SocialGiftDicExt::GetIconAssetId(gift));
  _giftTitle->SetText(SocialGiftDicExt::GetTitle(gift));
  _price->Init(args->Controller->Model()->Game()->Get<UserManager>()->Payer(),
               Money::FromResourceSet(gift.price()));
  for (const auto& user : args->Users) {
    _renderers.push_back(_userItemRenderTemplate.Make(&*_scrollContentOwner));
    _renderers.back()->SetData(user);
  }
}

void SelectTargetUserDialogMediator::SetupView(const Ref<SelectTargetUserDialog>& view) {
  using Self = SelectTargetUserDialogMediator;
  Listen(Events(), &GiftsEvents::GiftsStatusRequestedEvent, {this, &Self::UpdateView});
  Listen(Events(), &GiftsEvents::GiftSentEvent, {this, &Self::UpdateView});
  // A refusal leaves the model as it was, but the row's button has to come back.
  Listen(Events(), &GiftsEvents::GiftRefusedEvent, {this, &Self::UpdateView});
  // The rows are listened to once, here, so HandleContent must have made them before.
  for (const auto& row : view->Renderers()) {
    Listen(row, &UserItemView::SelectEvent, {this, &Self::HandleSelected});
  }
  UpdateView();
}

void SelectTargetUserDialogMediator::UpdateView() {
  const auto view = View();
  const auto model = Model();
  for (const auto& row : view->Renderers()) {
    row->SetIsGifted(model->IsGifted(*row->Data()), Controller()->IsSendingTo(*row->Data()));
  }
  // Without rows the text says that there is nobody; with rows but nothing left it names the
  // limit. With 5 allowed and 5 gifted, GiftsLeft() is 0 and the list is hidden.
  const bool isAnybodyThere = !view->Renderers().empty();
  const bool canChoose = isAnybodyThere && model->GiftsLeft() > 0;
  view->UsersList().SetActive(canChoose);
  view->ReasonDescription().GetObject().SetActive(!canChoose);
  view->ReasonDescription().SetText(
      GetValue(isAnybodyThere ? "GIFTS/SEND_GIFT_LIMIT_HAS_BEEN_REACHED" : "GIFTS/NO_ANY_ONE_TO_SEND_GIFT"));
  view->GiftsLeftField().SetText(GiftsLeftText(*model));
  view->GiftsMaxField().SetText(MaxGiftsText(*model));
}

void SelectTargetUserDialogMediator::HandleSelected(const Ref<UserData>& user) {
  Controller()->SendGift(View()->WindowArgs()->Gift, user);
  // SendGift has already noted the user as awaited, so his button goes at once and not only with
  // the answer.
  UpdateView();
}

}  // namespace gifts

COMPONENT(gifts::UserItemView);
COMPONENT(gifts::SelectTargetUserDialog);
