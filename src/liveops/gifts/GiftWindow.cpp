/*
 * Shows one gift and lets the player pick who gets it. OnShow builds a model, a controller and a
 * mediator for the window, and the send button stays off until the server has told who already got
 * something. A press loads up to ten candidates and opens SelectTargetUserDialog with the same
 * controller, so a gift sent there also refreshes the text here.
 */
#include "liveops/gifts/GiftWindow.h"

#include "clans/chat/Chats.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "liveops/gifts/SelectTargetUserDialog.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace gifts {

namespace {
constexpr size_t USERS_LIMIT = 10;
}

void GiftWindow::OnShow(GiftWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto game = Game::Instance();
  const auto model = Make<GiftsModel>(game, game->Get<UserManager>()->User());
  const auto controller = Own(Make<GiftsController>(model, Make<GiftsEvents>()));
  Own(Make<GiftWindowMediator>(this, model, controller->Events(), controller));
  // Comes after the mediator is made, so that it already listens when the first answer arrives.
  controller->Run();
  // They are asked for when somebody wants to see them.
  const auto chats = game->Get<chat::Chats>();
  // GetTargetUsers reads the favourites without waiting for them. Asking now gives the list time
  // to arrive before the first press; until then favourites may be missing among the candidates.
  if (chats && chats->Controller() && !chats->Model()->IsFavoritesPrepared) {
    chats->Controller()->RequestFavoritesList();
  }
}

void GiftWindow::OnClose() {
  IApp::Instance().PopupController().Close<SelectTargetUserDialog>(WindowCloseReason::unknown);
  WindowWhitCloseButton::OnClose();
}

void GiftWindowMediator::SetupView(const Ref<GiftWindow>& view) {
  Listen(Events(), &GiftsEvents::GiftsStatusRequestedEvent, {this, &GiftWindowMediator::RefreshAnnotation});
  Listen(Events(), &GiftsEvents::GiftSentEvent, {this, &GiftWindowMediator::RefreshAnnotation});
  Listen(view->GiftView(), &GiftView::SendGiftEvent, {this, &GiftWindowMediator::HandleSendGift});
  view->GiftView().Init(Model()->Game()->Get<UserManager>()->Payer(), view->WindowArgs()->Gift);
  view->GiftView().SetButtonActive(false);
}

void GiftWindowMediator::RefreshAnnotation() {
  View()->GiftView().SetButtonActive(true);
  View()->Annotation().SetText(GiftAnnotation(*Model()));
}

void GiftWindowMediator::HandleSendGift() {
  // exchange returns the old value, so only the press that turns the flag from false to true
  // starts a search.
  if (!std::exchange(_isChoosing, true)) {
    Routine::Start(ChooseUser());
  }
}

Task<> GiftWindowMediator::ChooseUser() {
  // Keeps the mediator alive across the wait, since _isChoosing is written after it.
  const Ref<GiftWindowMediator> alive(this);
  auto users = co_await Controller()->GetTargetUsers(USERS_LIMIT);
  _isChoosing = false;
  // The window may have closed meanwhile.
  if (const auto view = View()) {
    IApp::Instance().PopupController().Show<SelectTargetUserDialog>(
        Make<SelectTargetUserDialogArgs>(view->WindowArgs()->Gift, Controller(), std::move(users)));
  }
}

}  // namespace gifts

COMPONENT(gifts::GiftWindow);
