/*
 * Fills two small displays of the running event from `ThemeDuels`. The lobby view follows both a
 * change of the event and new points. The balance view decides once, at its start, whether it is
 * seen, and with an event it afterwards follows only the points.
 */
#include "competition/themeduel/ThemeDuelEntries.h"

#include "competition/themeduel/ThemeDuels.h"
#include "data/rows/DicLiveEventsExt.h"
#include "engine/ui/Button.h"
#include "framework/app/Game.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicLiveEvents.pb.h"
#include "ui/elements/DropIn.h"
#include "ui/windows/BaseWindowArgs.h"

COMPONENT(ThemeDuelLobbyView);
COMPONENT(ThemeDuelBalanceView);

void ThemeDuelLobbyView::Start() {
  _themeDuelButton->ClickedEvent += {this, &ThemeDuelLobbyView::HandleClicked};
  // `ShowEvent` and `ShowScore` take `ThemeDuels` without a check, so they are connected and
  // called only once it is found.
  if (const auto duels = Game::Find<ThemeDuels>()) {
    Listen(duels->Events(), &ThemeDuelStateEvents::CurrentThemeDuelChanged,
           {this, &ThemeDuelLobbyView::ShowEvent});
    Listen(duels->Events(), &ThemeDuelStateEvents::EventBalanceChanged,
           {this, &ThemeDuelLobbyView::ShowScore});
    ShowEvent();
  }
}

void ThemeDuelLobbyView::ShowEvent() {
  const auto event = Game::Instance()->Get<ThemeDuels>()->CurrentThemeDuel();
  // Set at each change, so the button comes back when an event follows none.
  _themeDuelButton->GetObject().SetActive(static_cast<bool>(event));
  if (event) {
    _icon->SetAssetId(ThemeDuelDicExt::GetIconForResourceCounterAssetId(*event));
    ShowScore();
  }
}

void ThemeDuelLobbyView::ShowScore() {
  _themeDuelScore->SetText(std::to_string(Game::Instance()->Get<ThemeDuels>()->EventBalance()));
}

void ThemeDuelLobbyView::HandleClicked() {
  Game::Instance()->Get<ThemeDuels>()->ShowThemeDuelWindow(WindowOpenReasonSource::Lobby);
}

void ThemeDuelBalanceView::Start() {
  const auto duels = Game::Find<ThemeDuels>();
  const auto event = duels ? duels->CurrentThemeDuel() : nullptr;
  _view->GetObject().SetActive(static_cast<bool>(event));
  // Below this `duels` can't be null, because an event is only found through it.
  if (!event) {
    return;
  }
  Listen(duels->Events(), &ThemeDuelStateEvents::EventBalanceChanged,
         {this, &ThemeDuelBalanceView::ShowBalance});
  _icon->SetAssetId(ThemeDuelDicExt::GetIcon64AssetId(*event));
  ShowBalance();
  DropIn(*_view, _tweenContainer);
}

void ThemeDuelBalanceView::ShowBalance() {
  _balanceLabel->SetText(StringUtils::GetNumberStringWithSpaces(
      static_cast<double>(Game::Instance()->Get<ThemeDuels>()->EventBalance())));
}
