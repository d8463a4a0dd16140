/*
 * Shows a past cup one round at a time, starting at the final, with its winner and banks beside
 * the bracket. The window creates its mediator in OnShow; the mediator takes the history from the
 * model, fills the parts that stay the same in ShowCup, and then calls ShowRound for the first
 * view and after each step. Rounds are indexed from the first one, while their titles count down
 * to the final.
 */
#include "competition/tournaments/TournamentHistoryWindow.h"

#include <algorithm>

#include "competition/tournaments/TournamentBank.h"
#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "data/SharedRecords.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModTournaments.pb.h"
#include "session/links/OpenPage.h"
#include "ui/tabs/BlueTabBar.h"

COMPONENT(TournamentHistoryInfoBox);
COMPONENT(TournamentHistoryWindow);

using namespace protocol::tournaments;
using GameLocalization::GetValue;

namespace {

std::string WithCount(const char* key, uint32_t count) {
  return StringExt::Replacer(GetValue(key), {{"count", std::to_string(count)}});
}

/// Copies, since each round has its own health.
Shared<Fighter> FindFighter(const TournamentHistory& history, uint64_t userId, int32_t health) {
  const auto found = std::ranges::find_if(
      history.fighters(), [&](const Fighter& fighter) { return fighter.user_info().user_id() == userId; });
  if (found == history.fighters().end()) {
    // The empty pointer makes Init leave the battle out.
    return {};
  }
  const auto fighter = std::make_shared<Fighter>(*found);
  // Raised to 0 before the cast, since -5 would otherwise become 4294967291.
  fighter->set_current_health(static_cast<uint32_t>(std::max(health, 0)));
  return Shared<Fighter>(fighter);
}

}  // namespace

void TournamentHistoryInfoBox::SetGladiatorsAndViewersCount(uint32_t gladiators, uint32_t viewers) {
  _gladiatorsCount->SetText(WithCount("TOURNAMENTS/GLADIATORS_COUNT", gladiators));
  _viewersCount->SetText(WithCount("TOURNAMENTS/VIEWERS_COUNT", viewers));
}

void TournamentHistoryWindow::OnShow(TournamentsWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<TournamentHistoryViewMediator>(Ref<TournamentHistoryWindow>(this), controller->Model(),
                                          controller->Events(), controller));
}

void TournamentHistoryWindow::Init(const Shared<TournamentHistory>& history, int round, uint32_t maxHealth) {
  std::vector<TournamentBattleInfoListElement::Battle> battles;
  for (const TnmBattle& battle : history->rounds(round).battles()) {
    const auto winner = FindFighter(*history, battle.winner_id(), battle.winner_health());
    const auto loser = FindFighter(*history, battle.loser_id(), battle.loser_health());
    // A battle with a fighter missing from the cup's list is dropped before the bracket is laid
    // out, so it leaves no gap there.
    if (winner && loser) {
      battles.emplace_back(winner, loser);
    }
  }
  for (const auto& battle : TournamentBattleInfoListElement::Show(*_bracket, battles, maxHealth)) {
    // The pairs above are built with the winner first, so the second player is the loser.
    battle->ShowResult(battle->Player2().UserId());
  }
}

void TournamentHistoryViewMediator::SetupView(const Ref<TournamentHistoryWindow>& view) {
  using Mediator = TournamentHistoryViewMediator;
  Listen(view->RulesButton(), &Button::ClickedEvent, [] { OpenPage("tournament_rules_url"); });
  Listen(view->NextButton(), &Button::ClickedEvent, {this, &Mediator::HandleNext});
  Listen(view->PrevButton(), &Button::ClickedEvent, {this, &Mediator::HandlePrev});
  view->TabBar().Init(Model()->TabBarData);
  view->TabBar().SelectByIndex(0);
  _history = Model()->History();
  // The last round is the final.
  _index = _history->rounds_size() - 1;
  // Must come before ShowRound, which hands on the _maxHealth that is set here.
  ShowCup();
  ShowRound();
}

void TournamentHistoryViewMediator::ShowCup() {
  auto& box = View()->InfoBox();
  const auto gladiators = static_cast<uint32_t>(_history->fighters_size());
  // The participants include the gladiators: 20 with 16 of them fighting leave 4 viewers. The
  // maximum keeps the unsigned difference from wrapping when the total is the smaller one.
  box.SetGladiatorsAndViewersCount(gladiators,
                                   std::max(_history->participiants_count(), gladiators) - gladiators);
  // The mutable getters create nested messages that aren't set, so there is an object to point to
  // even without winner info.
  auto& winner = *_history->mutable_winner_info()->mutable_user_info()->mutable_user_info();
  box.WinnerView().Init(Game::Instance()->Get<CacheManager>()->UsersBasic()->GetData(
      Shared<protocol::UserInfo>(_history, &winner)));
  // If the model doesn't know this kind of cup, the title and bank aren't filled and _maxHealth
  // stays 0, which draws the health bars empty.
  if (const auto tournament = Model()->TournamentByType(Model()->HistoryTournamentTypeId())) {
    _maxHealth = tournament->Dic->max_health();
    box.Title().SetText(TournamentDicExt::GetTitle(*tournament->Dic));
    box.Bank().RenderRewards(tournament->WinnerRewards, _history->fighters_bank(), _history->viewers_bank(),
                             tournament->BetResource);
  }
}

void TournamentHistoryViewMediator::ShowRound() {
  const int count = _history->rounds_size();
  const auto view = View();
  view->Init(_history, _index, _maxHealth);
  // These two limits keep _index within the rounds, as HandleNext and HandlePrev step without a
  // check of their own.
  view->NextButton().SetInteractable(_index < count - 1);
  view->PrevButton().SetInteractable(_index > 0);
  // With 4 rounds, index 3 gives 1, the final, and index 0 gives 4.
  view->TournamentStatus().SetText(
      TournamentsModel::GetCurrentRoundLocalization(static_cast<uint32_t>(count - _index)));
  const uint64_t userId = Model()->User()->UserId();
  const bool isFinal = _index == count - 1;
  const bool hasFought = std::ranges::any_of(
      _history->fighters(), [&](const Fighter& fighter) { return fighter.user_info().user_id() == userId; });
  const bool isWinner = _history->winner_info().user_info().user_info().user_id() == userId;
  view->InfoBox().WinnerView().GetObject().SetActive(isFinal);
  // Somebody who only watched the cup sees neither picture, and nobody sees one before the final.
  view->WinImage().SetActive(isFinal && hasFought && isWinner);
  view->LoseImage().SetActive(isFinal && hasFought && !isWinner);
}

void TournamentHistoryViewMediator::HandlePrev() {
  --_index;
  ShowRound();
}
void TournamentHistoryViewMediator::HandleNext() {
  ++_index;
  ShowRound();
}
