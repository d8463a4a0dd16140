/*
 * Shows an offer's card and, beside it, the things it brings one at a time, with arrows when there
 * are several. The mediator asks for the contents at setup and shows them once the event of their
 * arrival comes. A container's possible items fill a grid; an entry without any is shown large
 * instead.
 */
#include "items/bank/BankOptionInfoWindow.h"

#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "session/managers/BankManager.h"

using GameLocalization::GetValue;

void BankOptionArtikulContainerView::SetData(const bank::BankOptionArtikulContainerData& data) {
  const auto& items = data.ContainerArtikulData;
  _artikulView->SetData(data.ArtikulData);
  _mainTitle->SetText(data.ArtikulData->Title());
  _descText->SetText(data.ArtikulData->Description());
  // The same view is filled again at each step, so the items of the former entry must go first.
  _artikulsContainer->DestroyChildren();
  _artikulsGridView->SetActive(!items.empty());
  _largeArtikulView->GetObject().SetActive(items.empty());
  _largeArtikulView->SetData(items.empty() ? data.ArtikulData : Ref<ArtikulData>());
  // The count is fixed at one out of the possible items: for six items the text gets count 1 and
  // total 6.
  _countText->SetText(StringExt::Replacer(GetValue("BANK/ARTIKUL_OPTIONS/COUNT"),
                                          {{"count", "1"}, {"total", std::to_string(items.size())}}));
  for (const auto& item : items) {
    _artikulViewTemplate.Make(&*_artikulsContainer)->SetData(item);
  }
}

void BankOptionInfoWindow::OnShow(BankOptionInfoWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto manager = Game::Instance()->Get<BankManager>();
  Own(Make<BankOptionInfoWindowMediator>(this, manager->BankModel(), manager->BankEvents(),
                                         manager->BankController()));
}

void BankOptionInfoWindowMediator::SetupView(const Ref<BankOptionInfoWindow>& view) {
  using Self = BankOptionInfoWindowMediator;
  Listen(Events(), &bank::BankEvents::OptionArtikulsReceivedEvent, {this, &Self::ShowCurrent});
  // This is told after a lost line, too, on which the answer may have been.
  Listen(Events(), &bank::BankEvents::OptionsRewardsChangedEvent, {this, &Self::RequestContents});
  // The entries form a ring, which the arrows walk against the direction of their names.
  Listen(view->PrevButton(), &Button::ClickedEvent, {this, &Self::Step, 1});
  Listen(view->NextButton(), &Button::ClickedEvent, {this, &Self::Step, -1});
  Listen(view->BankOptionView(), &BankOptionView::BuyButtonClickEvent, {this, &Self::HandleBuy});

  // These stay hidden until ShowCurrent has something to show. RequestContents takes the hidden
  // contents as the sign that the answer is still due.
  view->PrevButton().GetObject().SetActive(false);
  view->NextButton().GetObject().SetActive(false);
  view->ArtikulContainerView().GetObject().SetActive(false);
  view->BankOptionView().SetData(view->WindowArgs()->BankOptionDataWrapper);
  // Has to follow SetData, since the drawing of the card sets this button by what the option asks
  // for.
  view->BankOptionView().FaqButton().GetObject().SetActive(false);
  view->BottomDescription().SetText(GetValue("BANK/ARTIKUL_OPTIONS/BOTTOM_DESC"));
  RequestContents();
}

void BankOptionInfoWindowMediator::RequestContents() {
  if (!View()->ArtikulContainerView().GetObject().IsActiveSelf()) {
    Controller()->GetOptionArtikuls(Option());
  }
}

void BankOptionInfoWindowMediator::ShowCurrent() {
  const auto& entries = Option()->ArtikulContainers;
  // Without entries the contents aren't turned on, so the next change of rewards can ask again.
  if (!entries || entries->empty()) {
    return;
  }
  View()->PrevButton().GetObject().SetActive(entries->size() > 1);
  View()->NextButton().GetObject().SetActive(entries->size() > 1);
  View()->ArtikulContainerView().GetObject().SetActive(true);
  // The remainder keeps the index within the list if it has become shorter: index 4 with three
  // entries shows entry 1.
  View()->ArtikulContainerView().SetData((*entries)[static_cast<size_t>(_currentIndex) % entries->size()]);
}

void BankOptionInfoWindowMediator::Step(int by) {
  const auto count = static_cast<int>(Option()->ArtikulContainers->size());
  // Adding count keeps the sum from going below zero: with four entries a step of -1 from 0 gives
  // 3, and a step of 1 from 3 gives 0.
  _currentIndex = (_currentIndex + by + count) % count;
  ShowCurrent();
}

COMPONENT(BankOptionArtikulContainerView);
COMPONENT(BankOptionInfoWindow);
