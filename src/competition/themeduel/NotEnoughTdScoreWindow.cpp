/*
 * Fills the window that tells of missing points and decides whether it offers a fight. The
 * arguments choose their text when they are made, the button is decided when the window is shown,
 * and each asks IsDuelStage for itself. A click closes the window first and then enters a duel.
 */
#include "competition/themeduel/NotEnoughTdScoreWindow.h"

#include "competition/themeduel/ThemeDuelCombat.h"
#include "competition/themeduel/ThemeDuels.h"
#include "data/cost/Payer.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "session/user/UserManager.h"

COMPONENT(NotEnoughTdScoreWindow);

using GameLocalization::GetValue;

namespace {

/// There are fights at this moment.
bool IsDuelStage() {
  const auto event = Game::Instance()->Get<ThemeDuels>()->Model();
  return event->HasCurrentThemeDuel() && event->DuelBackTime()->Backtime() > 0;
}

}  // namespace

NotEnoughTdScoreWindowArgs::NotEnoughTdScoreWindowArgs() {
  Title = GetValue("ERRORS/BILLING/NOT_ENOUGH_TD_SCORE_TITLE");
  Description = GetValue(IsDuelStage() ? "ERRORS/BILLING/NOT_ENOUGH_TD_SCORE_DESCRIPTION"
                                       : "ERRORS/BILLING/NOT_ENOUGH_TD_SCORE_DESCRIPTION_SHORT");
}

void NotEnoughTdScoreWindow::OnShow(NotEnoughTdScoreWindowArgs& args) {
  BaseDialogWindow::OnShow(args);
  const auto game = Game::Instance();
  const auto price = ThemeDuelCombat::PriceOf(*game);
  // Running fights alone aren't enough: without a price the button stays hidden, and Init is
  // skipped because there is nothing to dereference.
  _inDuelButton->GetObject().SetActive(IsDuelStage() && price);
  if (price) {
    _inDuelButton->Price().Init(game->Get<UserManager>()->Payer(), Money::FromResourceSet(*price));
  }
  _inDuelButton->ClickedEvent += {this, &NotEnoughTdScoreWindow::HandleInDuel};
}

void NotEnoughTdScoreWindow::HandleInDuel() {
  Close(WindowCloseReason::button);
  Game::Instance()->Get<ThemeDuels>()->EnterDuel();
}
