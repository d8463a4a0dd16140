/*
 * Sets up the market's model, events, controller and mediator when the window opens, and swaps a
 * waiting sign for the content once Init is called. OnShow hides the content first and starts the
 * controller last. The list of extra lots has two arrows, whose state is worked out a frame after
 * the list or the window has come into view.
 */
#include "items/market/MarketWindow.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/cost/Payer.h"
#include "framework/app/Game.h"
#include "items/market/MarketViewMediator.h"
#include "session/managers/BankManager.h"
#include "session/user/UserManager.h"
#include "ui/filters/FiltersView.h"
#include "ui/filters/MetaFiltersView.h"
#include "ui/filters/SubFiltersDropdown.h"
#include "ui/tabs/TabBar.h"

COMPONENT(MarketWindow);

void MarketWindow::OnShow(MarketWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  ShowData(false);
  _infoView->Init();
  _leftArrow->ClickedEvent += {this, &MarketWindow::ScrollExtraLots, -SCROLL_BY_AMOUNT};
  _rightArrow->ClickedEvent += {this, &MarketWindow::ScrollExtraLots, SCROLL_BY_AMOUNT};

  const auto game = Game::Instance();
  const auto users = game->Get<UserManager>();
  const auto model = Make<MarketModel>(users->User(), game->Get<CacheManager>()->Artifacts(),
                                       game->Get<BankManager>()->BankModel(), game);
  const auto events = Make<MarketEvents>();
  const auto controller = Own(Make<MarketController>(model, events, users->Payer()));
  Own(Make<MarketViewMediator>(this, model, events, controller));
  controller->Run();
}

void MarketWindow::Init() { ShowData(true); }

void MarketWindow::ShowData(bool isThere) {
  _awaiting->SetActive(!isThere);
  for (const auto& part : _enableOnInit.All()) {
    part->SetActive(isThere);
  }
}

void MarketWindow::HandleExtraLotsShown(bool hasLot) {
  // Without a chosen lot the message stays hidden, even if the list is empty.
  _nothingElse->SetActive(hasLot && _extraScrollView->ItemCount() == 0);
  OnEnable();
}
void MarketWindow::OnEnable() {
  // Covered by another window, it waits until it is seen again.
  if (IsLive()) {
    StartRoutine(ShowArrows());
  }
}
Task<> MarketWindow::ShowArrows() {
  // By then they have their rows.
  co_await NextFrame();
  const auto& list = *_extraScrollView;
  const int count = list.ItemCount();
  // An empty list counts as wholly in sight, which turns both arrows off and spares HolderOf an
  // index of -1.
  const bool areAllInSight = count == 0 || (list.HolderOf(0) && list.HolderOf(count - 1));
  _leftArrow->SetInteractable(!areAllInSight);
  _rightArrow->SetInteractable(!areAllInSight);
}

void MarketWindow::ScrollExtraLots(int by) {
  auto& list = *_extraScrollView;
  const int last = list.ItemCount() - 1;
  if (last >= 0) {
    // Of 12 rows with row 9 first in sight, a step of 5 aims at 14 and is held at 11. An empty
    // list must not get here, since clamp needs an upper bound that isn't below the lower.
    list.SmoothScrollTo(std::clamp(list.FirstVisibleIndex() + by, 0, last), SCROLL_DURATION);
  }
}
