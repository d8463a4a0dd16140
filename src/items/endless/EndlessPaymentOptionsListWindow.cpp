/*
 * Shows the next cards of an endless list as a row and plays what a purchase does to it. The
 * mediator listens to the model's events, to clicks on the row and to the closing of the window: a
 * press goes to the controller's TryBuy, and the purchase comes back as BuySuccessEvent and turns
 * into an animation. The window keeps the views in `_items`, in the order of their places, and the
 * running animations in `_routines`, which stop when the row is rebuilt or the window closes. The
 * mediator's `_left` remembers the cards of the last display or purchase, so a changed-options
 * event rebuilds the row only if the model's differ.
 */
#include "items/endless/EndlessPaymentOptionsListWindow.h"

#include <algorithm>

#include "data/rows/DicBankExt.h"
#include "engine/device/Device.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/app/IApp.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "protocol/DicBank.pb.h"
#include "ui/windows/PopupController.h"

using Window = EndlessPaymentOptionsListWindow;
using Mediator = EndlessPaymentOptionsListWindowMediator;

EndlessPaymentOptionsListWindowArgs::EndlessPaymentOptionsListWindowArgs(
    Ref<EndlessPaymentOptionListData> listData, Ref<EndlessPaymentOptionsListController> controller,
    WindowOpenReasonSource source)
    : ListData(std::move(listData)), Controller(std::move(controller)) {
  IsResourceBarInteractive = false;
  Source = source;
}

void EndlessPaymentOptionsListWindow::OnShow(EndlessPaymentOptionsListWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<Mediator>(this, controller->Model(), controller->Events(), controller));
  // The animations are coroutines that hold views of this window, so they must not go on after it
  // has closed.
  onClose += {this, &EndlessPaymentOptionsListWindow::StopPlaying};
}

// One handler on the owner serves the whole row, so cards that come and go need no subscription of
// their own.
ComponentPointerClickHandler& EndlessPaymentOptionsListWindow::OptionClickHandler() const {
  return *_itemsOwner->Get<ComponentPointerClickHandler>();
}

void EndlessPaymentOptionsListWindow::SetTitle(const std::string& title) {
  for (const auto& text : _title.All()) {
    text->SetText(title);
  }
}

// The row

void EndlessPaymentOptionsListWindow::CreateItems(const Cards& toShow, const Cards& left) {
  // Must come first: a purchase still playing would go on with destroyed views and add its card to
  // the new row. A bought card is taken out of `_items` before its object is destroyed, so the
  // owner is emptied as a whole instead of going through the list.
  StopPlaying();
  _items.clear();
  _itemsOwner->DestroyChildren();
  for (const auto& card : toShow) {
    // The row is offset only while cards wait behind it: 4 shown of 6 left stand at
    // `_itemsOffsetOver4`, 4 of 4 at the anchors themselves.
    CreateItem(card, toShow.size() < left.size() ? *_itemsOffsetOver4 : Vector2());
  }
}

void EndlessPaymentOptionsListWindow::CreateItem(const Ref<CardData>& card, Vector2 offset) {
  constexpr float APPEARS = 0.5f;
  const auto item = _listItemsTemplate.Make(_itemsOwner.Get());
  item->SetData(card);
  // Read before push_back, so the size is the index of the new card: the first gets place 0.
  item->GetRect().SetAnchoredPosition(PlaceOf(_items.size(), offset));
  _items.push_back(item);
  item->GetObject().SetLocalScale(0);
  Tween::Scale(item, 1, APPEARS);
  const auto group = item->Get<CanvasGroup>();
  group->SetAlpha(0);
  Tween::Alpha(group, 1, APPEARS);
}

Vector2 EndlessPaymentOptionsListWindow::PlaceOf(size_t index, Vector2 offset) const {
  // More cards than places can't be seen.
  return _anchors[std::min(index, _anchors.Count() - 1)]->GetRect().AnchoredPosition() + offset;
}

Ref<EndlessPaymentOptionView> EndlessPaymentOptionsListWindow::FindItem(const CardData* card) const {
  // Compares the options and not the pointers, so another CardData for the same option finds the
  // view too. A null card, such as the missing successor of the last one, finds nothing.
  const auto found = std::ranges::find_if(
      _items, [&](const auto& item) { return card && item->Data() && item->Data()->Option == card->Option; });
  return found == _items.end() ? Ref<EndlessPaymentOptionView>() : *found;
}

// What moves

void EndlessPaymentOptionsListWindow::Play(Task<> task) {
  // Ended routines are dropped only here, when the next one starts. Those still running are kept,
  // so two quick purchases play side by side.
  std::erase_if(_routines, [](const auto& routine) { return routine->IsEnded(); });
  if (const auto routine = Routine::Start(std::move(task))) {
    _routines.push_back(routine);
  }
}

void EndlessPaymentOptionsListWindow::StopPlaying() {
  // The list is emptied before the first Stop, so the loop walks its own copy whatever stopping a
  // routine sets off.
  for (const auto& routine : std::exchange(_routines, {})) {
    routine->Stop();
  }
}

void EndlessPaymentOptionsListWindow::PlayBuy(const Ref<CardData>& bought) { Play(RunBuy(bought)); }
void EndlessPaymentOptionsListWindow::PlayBuyAndShift(const Ref<CardData>& bought,
                                                      const Ref<CardData>& toAdd) {
  Play(RunBuyAndShift(bought, toAdd));
}

// Takes the card by value, as the coroutine outlives the reference its caller was given.
Task<> EndlessPaymentOptionsListWindow::RunBuy(Ref<CardData> bought) {
  if (const auto item = FindItem(bought.Get())) {
    co_await item->PlayBuy(false);
  }
  if (const auto next = FindItem(bought->Node.Next.Get())) {
    co_await next->ShowUnlock();
  }
}

Task<> EndlessPaymentOptionsListWindow::RunBuyAndShift(Ref<CardData> bought, Ref<CardData> toAdd) {
  const auto item = FindItem(bought.Get());
  // Both views are looked up before the row changes, and the references keep them at hand through
  // the waits below.
  const auto next = FindItem(bought->Node.Next.Get());
  // Decided by the card to come: if another follows it the row stays offset, and if it is the last
  // one Shift brings the row to the plain anchors.
  const Vector2 offset = toAdd->Node.Next ? *_itemsOffsetOver4 : Vector2();
  if (item) {
    // Out of the list before the animation, so that Shift closes the gap. Of four cards the other
    // three move to places 0 to 2, and CreateItem puts the new one at 3. The object itself lives
    // until the shift is over.
    _items.remove(item);
    co_await item->PlayBuy(true);
  }
  co_await Shift(offset);
  if (item) {
    item->GetObject().Destroy();
  }
  CreateItem(toAdd, offset);
  if (next) {
    co_await next->ShowUnlock();
  }
}

Task<> EndlessPaymentOptionsListWindow::Shift(Vector2 offset) {
  constexpr float MOVES = 0.5f;
  size_t place = 0;
  for (const auto& item : _items) {
    Tween::AnchoredMove(item, PlaceOf(place++, offset), MOVES);
  }
  // All moves start together and last equally long, so one wait covers them. An empty row has
  // nothing to wait for.
  if (place > 0) {
    co_await Seconds(MOVES);
  }
}

// The mediator

void EndlessPaymentOptionsListWindowMediator::SetupView(const Ref<Window>& view) {
  Listen(Events(), &EndlessPaymentOptionsListEvents::BuySuccessEvent, {this, &Mediator::HandleBought});
  Listen(Events(), &EndlessPaymentOptionsListEvents::OptionsChangedEvent,
         {this, &Mediator::HandleOptionsChanged});
  Listen(view->OptionClickHandler(), &ComponentPointerClickHandler::OnClickEvent,
         {this, &Mediator::HandleClicked});
  Listen(view, &BaseWindow<>::onClose, {this, &Mediator::HandleClosed});
  Listen(view->ShowDiscountBtn_DBG(), &Button::ClickedEvent, {this, &Mediator::ShowDiscountsForDBG});
  view->ShowDiscountBtn_DBG().GetObject().SetActive(Device::Get().IsDevelopment() &&
                                                    !Model()->IsDiscountEnabled());
  view->SetTitle(EndlessPaymentOptionListDicExt::GetTitle(*view->WindowArgs()->ListData->ListDic));
  DisplayItems();
}

void EndlessPaymentOptionsListWindowMediator::DisplayItems() {
  using States = EndlessPaymentOptionListTitleLayoutView::States;
  View()->TitleLayout().SetCurrentState(Model()->IsDiscountEnabled() ? States::Discount : States::Default);
  // The snapshot is taken together with the row, so both show the same state of the model.
  _left = Model()->GetCards();
  View()->CreateItems(Model()->GetCardForDisplay(), _left);
}

void EndlessPaymentOptionsListWindowMediator::HandleClicked(PointerData& data) {
  // The hovered object may be any part of a card, so the view is looked for above it. A press
  // between the cards finds none and does nothing.
  const auto item = data.hoveredObject ? data.hoveredObject->GetAbove<EndlessPaymentOptionView>() : nullptr;
  if (item && item->Data()) {
    Controller()->TryBuy(*item->Data());
  }
}

void EndlessPaymentOptionsListWindowMediator::HandleBought(const Ref<CardData>& bought,
                                                           const Ref<CardData>& toAdd) {
  // Brought up to date before the animation starts, so that an OptionsChangedEvent for the same
  // purchase finds no difference and does not rebuild the row in the middle of it.
  _left = Model()->GetCards();
  if (toAdd) {
    View()->PlayBuyAndShift(bought, toAdd);
  } else {
    View()->PlayBuy(bought);
  }
}

void EndlessPaymentOptionsListWindowMediator::HandleOptionsChanged() {
  // Usually nothing is new. After a lost line a card may turn out to be taken, or the list to be another one.
  if (Model()->GetCards() == _left) {
    return;
  }
  if (const auto list = Model()->TryGetCurrentList()) {
    View()->SetTitle(EndlessPaymentOptionListDicExt::GetTitle(*list->ListDic));
    DisplayItems();
  } else {
    View()->Close(WindowCloseReason::outside);
  }
}

void EndlessPaymentOptionsListWindowMediator::HandleClosed() {
  // A discount lasts only as long as the window that shows it.
  if (Model()->IsDiscountEnabled()) {
    Controller()->Reset();
  }
}

void EndlessPaymentOptionsListWindowMediator::ShowDiscountsForDBG() {
  // Kept in a local, because closing the window may end this mediator, which the window owns. The
  // discount is applied only after Close, since HandleClosed resets the controller if it finds one
  // enabled.
  const auto controller = Controller();
  View()->Close(WindowCloseReason::button);
  if (const auto list = controller->Model()->TryGetCurrentList()) {
    controller->ApplyDiscount(*list);
    IApp::Instance().PopupController().Show<Window>(
        Make<EndlessPaymentOptionsListWindowArgs>(list, controller, WindowOpenReasonSource::Window));
  }
}

COMPONENT(EndlessPaymentOptionListTitleLayoutView);
COMPONENT(EndlessPaymentOptionsListWindow);
