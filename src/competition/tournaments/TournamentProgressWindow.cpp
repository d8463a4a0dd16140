/*
 * Shows one round of the player's running tournament as a bracket of battles beside a box of text,
 * and follows it live. The mediator draws everything from the model in Initialise, which runs at
 * setup and again after a state change or a fresh list, and which picks between a gladiator's view
 * and a viewer's. Between those redraws, pushed health, bets and results change single battle
 * views or lines of the box. The elements kept in _listElements are the shared ground: lookups by
 * user id go through them, so ShowBattles has to run before the texts are chosen.
 */
#include "competition/tournaments/TournamentProgressWindow.h"

#include <algorithm>

#include "competition/tournaments/TournamentBank.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "data/SharedRecords.h"
#include "engine/Rounding.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModTournaments.pb.h"
#include "session/links/OpenPage.h"
#include "ui/elements/Labels.h"
#include "ui/progress/BacktimeView.h"
#include "ui/tabs/BlueTabBar.h"

COMPONENT(TournamentProgressInfoBox);
COMPONENT(TournamentProgressWindow);

using namespace protocol::tournaments;
using GameLocalization::GetValue;
using protocol::ResourceSet;
using ResourceSetExt::ToLocaleString;

namespace {

/// The lines of the information box.
enum Lines : size_t { FIRST, SECOND, THIRD };

const Color HIGHLIGHT{253 / 255.0f, 246 / 255.0f, 188 / 255.0f, 1};

/// Of a stored amount, which stays as it is.
ResourceSet Times(ResourceSet amounts, double factor) { return ResourceSetExt::Multiply(amounts, factor); }

std::string Filled(const char* key, std::string_view tag, const std::string& value) {
  return StringExt::Replacer(GetValue(key), {{tag, value}});
}

}  // namespace

// An empty text hides the object as well, so callers pass "" to take the annotation away.
void TournamentProgressInfoBox::ShowAnnotation(const std::string& text) {
  _annotation->SetText(text);
  _annotation->GetObject().SetActive(!text.empty());
}

// The window

void TournamentProgressWindow::OnShow(TournamentsWindowArgs& args) {
  CupWindow::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<TournamentProgressViewMediator>(Ref<TournamentProgressWindow>(this), controller->Model(),
                                           controller->Events(), controller));
}

TournamentProgressWindow::Elements TournamentProgressWindow::Init(const TournamentData& tournament) {
  auto& state = *tournament.Info->mutable_state_info();
  // The pointer to the state shares ownership with tournament.Info, so the state can't vanish
  // while that pointer is held.
  std::vector<Shared<Fighter>> fighters =
      ShareRecords(Shared<StateInfo>(tournament.Info, &state), *state.mutable_fighters());
  // Rounds count down, so a higher lose_round means an earlier defeat. In round 2 a fighter with
  // lose_round 3 is dropped, while one with 2 (just lost) or 0 (still in) stays.
  std::erase_if(fighters, [&](const auto& fighter) { return fighter->lose_round() > state.current_round(); });
  std::vector<TournamentBattleInfoListElement::Battle> battles;
  // Neighbours in the list fight each other: four fighters give the pairs 0-1 and 2-3. The order
  // must therefore stay as it came. An odd last one gets no battle, and an empty list gives none.
  for (size_t i = 0; i + 1 < fighters.size(); i += 2) {
    battles.emplace_back(fighters[i], fighters[i + 1]);
  }
  return TournamentBattleInfoListElement::Show(*_bracket, battles, tournament.Dic->max_health());
}

// Its mediator

void TournamentProgressViewMediator::SetupView(const Ref<TournamentProgressWindow>& view) {
  using Mediator = TournamentProgressViewMediator;
  using Events = TournamentsEvents;
  const auto events = this->Events();
  Listen(events, &Events::HealthChangedEvent, {this, &Mediator::HandleHealthChanged});
  Listen(events, &Events::BetChangedOnPlayerEvent, {this, &Mediator::HandleBetChanged});
  Listen(events, &Events::PlayerBetOnPlayerSetEvent, {this, &Mediator::HandleChosen});
  Listen(events, &Events::StateChangedEvent, {this, &Mediator::HandleStateChanged});
  Listen(events, &Events::CurrentCombatCompleteEvent, {this, &Mediator::HandleCombatComplete});
  // After a lost line: what was pushed meanwhile stands in there.
  Listen(events, &Events::TournamentsListRequestedEvent, {this, &Mediator::Initialise});
  Listen(view->RulesButton(), &Button::ClickedEvent, [] { OpenPage("tournament_rules_url"); });
  // The participant events reach this mediator only while the controller passes them on; ResetView
  // ends that again.
  Controller()->SubscribeToParticipantEvents();
  view->TabBar().Init(Model()->TabBarData);
  view->TabBar().SelectByIndex(0);
  Initialise();
}

void TournamentProgressViewMediator::ResetView(const Ref<TournamentProgressWindow>&) {
  Controller()->UnsubscribeFromParticipantEvents();
}

// Redraws the whole window from the model, so it may be called at any time, whatever was shown
// before.
void TournamentProgressViewMediator::Initialise() {
  const auto tournament = Model()->CurrentTournament();
  // A missing tournament counts as NO_TOURNAMENT and so closes the window by the same branch as a
  // finished one.
  const auto state = tournament ? tournament->Info->state_info().current_state() : NO_TOURNAMENT;
  if (state == NO_TOURNAMENT || state == FINISHED || state == COLLECT_BETS) {
    View()->Close(WindowCloseReason::unknown);
    return;
  }
  // The cast takes over the bare number, so TournamentProgressInfoBoxState must number its states
  // as the protocol does.
  View()->InfoBox().SetCurrentState(static_cast<TournamentProgressInfoBoxState>(state));
  // What only some states show is switched off first, because the branches below mostly just
  // switch things on. Without this, a lost round's image or an old stake would stay after a
  // redraw.
  View()->WinImage().SetActive(false);
  View()->LoseImage().SetActive(false);
  View()->InfoBox().Bank().GetObject().SetActive(false);
  View()->InfoBox().MultilineInfo().GetObject().SetActive(false);
  View()->InfoBox().Description().SetText("");
  View()->InfoBox().ShowAnnotation("");
  ShowHeader(*tournament);
  ShowBattles(*tournament);
  // A cancelled tournament gets no text of its own in the box; the player is merely free to leave.
  if (state == CANCELED) {
    View()->SetAllowClose(true);
  } else if (tournament->Info->state_info().my_status() == GLADIATOR) {
    ShowGladiator(*tournament);
  } else {
    ShowViewer(*tournament);
  }
}

void TournamentProgressViewMediator::ShowHeader(const TournamentData& tournament) {
  const StateInfo& state = tournament.Info->state_info();
  // The controller sets NextStateBacktime before it raises the event that leads here, so the timer
  // gets the time of the new state.
  View()->Timer().SetBackTime(Model()->NextStateBacktime);
  View()->Timer().GetObject().SetActive(state.current_state() == DO_BETS);
  View()->TournamentStatus().SetText(TournamentsModel::GetCurrentRoundLocalization(state.current_round()));
  View()->InfoBox().Title().SetText(TournamentDicExt::GetTitle(*tournament.Dic));
  View()->TournamentState().SetText(tournament.GetTournamentStatusLocalization());
}

void TournamentProgressViewMediator::ShowBattles(const TournamentData& tournament) {
  const StateInfo& state = tournament.Info->state_info();
  // Must come before any lookup by user id, as BattleOf searches this list.
  _listElements = View()->Init(tournament);
  for (const auto& battle : _listElements) {
    // They have served before.
    battle->WatchButtonClickedEvent.Clear();
    battle->WatchButtonClickedEvent += {this, &TournamentProgressViewMediator::HandleWatch};
    battle->PlayerViewClickedEvent.Clear();
    battle->PlayerViewClickedEvent += {this, &TournamentProgressViewMediator::HandlePlayerClicked};
    battle->DetermineAction(state.current_state() == BATTLE);
    for (const auto* player : {&battle->Player1(), &battle->Player2()}) {
      // Init has left out those who lost in earlier rounds, so whoever has a lose_round here lost
      // in the present one.
      if (player->Fighter()->lose_round() != 0) {
        battle->ShowResult(player->UserId());
      }
    }
  }
  // The state's user_id is the fighter the viewer has bet on. With 0, or with one no longer in the
  // bracket, nobody is marked.
  if (const auto chosen = ViewOf(state.user_id())) {
    chosen->SelectImage().SetActive(true);
  }
}

Ref<TournamentBattleInfoListElement> TournamentProgressViewMediator::BattleOf(uint64_t userId) const {
  const auto found = std::ranges::find_if(
      _listElements, [&](const auto& battle) { return bool(battle->TryGetPlayerView(userId)); });
  // Id 0 stands for nobody and gives an empty reference, even if some view should answer to it.
  return userId == 0 || found == _listElements.end() ? Ref<TournamentBattleInfoListElement>() : *found;
}
Ref<TournamentPlayerBattleView> TournamentProgressViewMediator::ViewOf(uint64_t userId) const {
  const auto battle = BattleOf(userId);
  return battle ? battle->TryGetPlayerView(userId) : Ref<TournamentPlayerBattleView>();
}
Ref<TournamentPlayerBattleView> TournamentProgressViewMediator::OpponentOf(uint64_t userId) const {
  const auto battle = BattleOf(userId);
  if (!battle) {
    return {};
  }
  // BattleOf has found him in this battle, so if he isn't the first player he is the second, and
  // the other one is the opponent.
  return Ref<TournamentPlayerBattleView>(battle->Player1().UserId() == userId ? &battle->Player2()
                                                                              : &battle->Player1());
}

// A gladiator

void TournamentProgressViewMediator::ShowGladiator(const TournamentData& tournament) {
  const StateInfo& state = tournament.Info->state_info();
  const Fighter* own = Model()->FindOwn(state);
  // A gladiator missing from the list of fighters counts as out too, which lets him close the
  // window instead of being held in it. That test has to come first, as own is null then.
  const bool isOut = !own || own->lose_round() != 0;
  View()->SetAllowClose(isOut);
  if (isOut) {
    View()->LoseImage().SetActive(true);
    View()->InfoBox().ShowAnnotation(GetValue("TOURNAMENTS/LOSE_ANNOTATION"));
  } else if (state.current_state() == BATTLE) {
    // Whoever has no lose_round while the state is BATTLE is told that he has won. In the other
    // states that get here he sees his next opponent and what he fights for.
    View()->WinImage().SetActive(true);
    View()->InfoBox().ShowAnnotation(GetValue("TOURNAMENTS/WIN_ANNOTATION"));
  } else {
    ShowNextBattle(tournament, *own);
  }
}

void TournamentProgressViewMediator::ShowNextBattle(const TournamentData& tournament, const Fighter& own) {
  // Empty if he has no partner in the bracket; the annotation is then hidden rather than filled
  // with a blank name.
  const auto opponent = OpponentOf(own.user_info().user_id());
  auto& box = View()->InfoBox();
  box.ShowAnnotation(opponent ? Filled("TOURNAMENTS/GLADIATOR_ANNOTATION", "opponent",
                                       EscapeMarkup(opponent->UserData()->Nick()))
                              : "");
  // Times works on a copy, so the bank in the model isn't multiplied again at each redraw. The
  // prize is rounded down: a bank of 1005 with a PrizeCoef of 0.5 gives 502.5 and shows 502.
  ResourceSet prize = Times(tournament.Info->state_info().battle_bank(), Model()->PrizeCoef);
  box.MultilineInfo().GetObject().SetActive(true);
  box.MultilineInfo().ChangeLine(
      FIRST, GetValue("TOURNAMENTS/FOR_VICTORY") + " " + ToLocaleString(ResourceSetExt::Floor(prize)),
      HIGHLIGHT);
  ShowBets(tournament, own);
}

// Fills the second line and, through ShowGain, the third. It is also called alone when bets
// change, so it leaves the first line, the prize, untouched.
void TournamentProgressViewMediator::ShowBets(const TournamentData& tournament, const Fighter& fighter) {
  View()->InfoBox().MultilineInfo().ChangeLine(
      SECOND, Filled("TOURNAMENTS/BETS_ON_VICTORY", "bets", std::to_string(fighter.bet_count())), HIGHLIGHT);
  ShowGain(tournament, fighter);
}

void TournamentProgressViewMediator::ShowGain(const TournamentData& tournament, const Fighter& fighter) {
  // The gladiator gets a part of what was bet on him, cut by the same coefficient as the prize.
  // With a fighter_bonus of 0.1 and a PrizeCoef of 0.5 the factor is 0.05.
  const double factor = tournament.Dic->fighter_bonus() * Model()->PrizeCoef;
  auto& lines = View()->InfoBox().MultilineInfo();
  // The line is hidden while nobody has bet on him or the factor is 0, so that no gain of nothing
  // is promised.
  lines.SetLineActive(THIRD, factor * fighter.bet_count() > 0);
  // Unlike the prize, this is rounded up below: a bank of 1010 at a factor of 0.05 gives 50.5 and
  // shows 51.
  ResourceSet gain = Times(fighter.bank(), factor);
  lines.ChangeLine(THIRD,
                   Filled("TOURNAMENTS/GAIN_INCREASE", "price",
                          fighter.has_bank() ? ToLocaleString(ResourceSetExt::Ceil(gain)) : ""),
                   WHITE);
}

// A viewer

void TournamentProgressViewMediator::ShowViewer(const TournamentData& tournament) {
  const StateInfo& state = tournament.Info->state_info();
  // A viewer is held in the window just while bets are placed, whether or not he has already
  // chosen.
  View()->SetAllowClose(state.current_state() != DO_BETS);
  // Each round wants a choice of its own, also if the one before is still in.
  if (state.current_state() == DO_BETS && _chosenRound != state.current_round()) {
    // A choice made in round 3 doesn't count in round 2, so he is asked again. _chosenRound lives
    // in this mediator and starts at 0, so a window opened anew during the bets also asks again,
    // even if the state already names a fighter.
    ShowChoice(tournament);
  } else {
    ShowFateOf(tournament, state.user_id());
  }
}

void TournamentProgressViewMediator::ShowChoice(const TournamentData& tournament) {
  const StateInfo& state = tournament.Info->state_info();
  auto& box = View()->InfoBox();
  box.ShowAnnotation(GetValue("TOURNAMENTS/CHOOSE_BET_ANNOTATION"));
  box.Description().SetText(GetValue("TOURNAMENTS/BET_WARNING"));
  // Takes the place of the lines about a stake, which Initialise has hidden. ShowStake swaps the
  // two once a choice is made.
  box.Bank().GetObject().SetActive(true);
  box.Bank().RenderRewards(tournament.WinnerRewards, state.battle_bank(), state.user_bank(),
                           tournament.BetResource);
}

void TournamentProgressViewMediator::ShowFateOf(const TournamentData& tournament, uint64_t chosen) {
  const auto& fighters = tournament.Info->state_info().fighters();
  // Looks through all fighters and not the bracket, because one who lost in an earlier round has
  // no view any more but must still be reported as lost.
  const auto fighter = std::ranges::find_if(
      fighters, [&](const Fighter& each) { return each.user_info().user_id() == chosen; });
  const auto opponent = OpponentOf(chosen);
  // This test stands first as the branches after it read the fighter, who must exist for that. No
  // choice and an unknown fighter both count as a burned bet.
  if (chosen == 0 || fighter == fighters.end()) {
    View()->InfoBox().ShowAnnotation(GetValue("TOURNAMENTS/BET_BURNED"));
  } else if (fighter->lose_round() != 0) {
    View()->InfoBox().ShowAnnotation(
        Filled("TOURNAMENTS/FIGHTER_LOST_ANNOTATION", "fighter", EscapeMarkup(fighter->user_info().nick())));
  } else if (opponent && opponent->Fighter()->lose_round() != 0) {
    View()->InfoBox().ShowAnnotation(
        Filled("TOURNAMENTS/FIGHTER_WON_ANNOTATION", "fighter", EscapeMarkup(fighter->user_info().nick())));
  } else {
    // Neither of the two has lost yet, so the stake is still open.
    ShowStake(chosen);
  }
}

void TournamentProgressViewMediator::HandleChosen(uint64_t chosen) {
  if (const auto tournament = Model()->CurrentTournament()) {
    // Remembered so that a redraw within the same round shows the stake and not the choice again.
    _chosenRound = tournament->Info->state_info().current_round();
  }
  ShowStake(chosen);
}

void TournamentProgressViewMediator::ShowStake(uint64_t chosen) {
  const auto tournament = Model()->CurrentTournament();
  const auto fighter = ViewOf(chosen);
  // Without a view of the chosen fighter the box stays as it is.
  if (!tournament || !fighter) {
    return;
  }
  auto& box = View()->InfoBox();
  // After a choice there is no full redraw, so the annotation and the bank that ShowChoice put up
  // have to be taken away here.
  box.ShowAnnotation("");
  box.Bank().GetObject().SetActive(false);
  box.MultilineInfo().GetObject().SetActive(true);
  // The nick comes last: nothing in it is filled any more.
  box.MultilineInfo().ChangeLine(
      FIRST, StringExt::Replacer(GetValue("TOURNAMENTS/MADE_BET"),
                                 {{"price", ToLocaleString(tournament->Info->current_bet())},
                                  {"player", EscapeMarkup(fighter->UserData()->Nick())}}));
  ShowShare();
  box.Description().SetText(GetValue("TOURNAMENTS/ARENA_LEVEL_ANNOTATION"));
}

// Works out the viewer's part of the bets on his fighter and what it would bring. It takes the
// fighter from the model's user_id, not from an argument, so the model must hold the choice before
// this runs.
void TournamentProgressViewMediator::ShowShare() {
  const auto tournament = Model()->CurrentTournament();
  const auto chosen =
      tournament ? ViewOf(tournament->Info->state_info().user_id()) : Ref<TournamentPlayerBattleView>();
  if (!chosen) {
    return;
  }
  // Stake and bank are compared in the tournament's bet resource alone; other resources in them
  // don't count.
  const double stake = ResourceSetExt::GetValue(tournament->Info->current_bet(), tournament->BetResource);
  const double all = ResourceSetExt::GetValue(chosen->Fighter()->bank(), tournament->BetResource);
  // With 50 of 200 the share is 0.25. An empty bank would mean dividing by zero, so the viewer
  // then counts as the only one who has bet, with a share of 1.
  const double share = all > 0 ? stake / all : 1;
  // The gain comes from the exact share, and only the shown percentage is rounded. A share of 0.25
  // in a user_bank of 1000 with a PrizeCoef of 0.5 gives 125.
  ResourceSet gain = Times(tournament->Info->state_info().user_bank(), share * Model()->PrizeCoef);
  auto& lines = View()->InfoBox().MultilineInfo();
  lines.ChangeLine(SECOND, Filled("TOURNAMENTS/PLAYER_BET_PERCENTAGE", "percent",
                                  std::to_string(ToWhole<int64_t>(RoundToEven(share * 100))) + "%"));
  // The same third line serves ShowGain, which may switch it off.
  lines.SetLineActive(THIRD, true);
  lines.ChangeLine(THIRD,
                   Filled("TOURNAMENTS/POSSIBLE_GAIN", "price", ToLocaleString(ResourceSetExt::Floor(gain))),
                   HIGHLIGHT);
}

void TournamentProgressViewMediator::HandlePlayerClicked(TournamentPlayerBattleView& view) {
  const auto tournament = Model()->CurrentTournament();
  // Presses count only for viewers and only while bets are placed; at other times they do nothing.
  if (!tournament || tournament->Info->state_info().current_state() != DO_BETS ||
      tournament->Info->state_info().my_status() != VIEWER) {
    return;
  }
  for (const auto& battle : _listElements) {
    for (auto* player : {&battle->Player1(), &battle->Player2()}) {
      // Comparing addresses leaves exactly the pressed view marked and clears an earlier mark. It
      // happens before the server answers, while the text waits for PlayerBetOnPlayerSetEvent.
      player->SelectImage().SetActive(player == &view);
    }
  }
  Controller()->SetBet(Model()->CurrentTournamentType, view.UserId());
}

// What happens

void TournamentProgressViewMediator::HandleHealthChanged(const Shared<ProtoHealtChangedEvt>& message) {
  // The message names its tournament, and the same player could be meant in another one, so the
  // type must match as well.
  if (const auto view = ViewOf(message->user_id());
      view && message->tnm_type() == Model()->CurrentTournamentType) {
    view->SetHealth(message->healt());
  }
}

void TournamentProgressViewMediator::HandleBetChanged(const Shared<ProtoBetChangedOnPlayerEvt>& message) {
  const auto tournament = Model()->CurrentTournament();
  if (!tournament || message->tnm_type() != tournament->TypeId()) {
    return;
  }
  for (const auto& fighter : ShareRecords(message, *message->mutable_fighters())) {
    if (const auto view = ViewOf(fighter->user_info().user_id())) {
      // The views get the new records before the box is filled, since ShowShare reads the
      // fighter's bank from his view.
      view->SetFighter(fighter);
    }
  }
  const auto own = ViewOf(Model()->User()->UserId());
  if (tournament->Info->state_info().my_status() != GLADIATOR) {
    ShowShare();
  } else if (own) {
    // Taken from the view and not from the model's list of fighters, which this handler doesn't
    // renew.
    ShowBets(*tournament, *own->Fighter());
  }
}

void TournamentProgressViewMediator::HandleCombatComplete(
    const Shared<ProtoCurrentTnmCombatCompleteEvt>& message) {
  if (const auto battle = BattleOf(message->loser_id());
      battle && message->tnm_type() == Model()->CurrentTournamentType) {
    // Marks the loser in the bracket and leaves the box alone; its texts follow with the next
    // redraw.
    battle->ShowResult(message->loser_id());
  }
}

void TournamentProgressViewMediator::HandleStateChanged(const Shared<ProtoStateChangedEvt>& message) {
  if (message->tnm_type() == Model()->CurrentTournamentType) {
    // The controller has stored the new state before it raises this event, so the model can simply
    // be read again.
    Initialise();
  }
}
