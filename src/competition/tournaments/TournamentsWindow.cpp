/*
 * Shows the list of tournaments with a box for the selected one, and turns the player's clicks
 * into requests to the controller. The mediator hooks up its listeners, subscribes and asks for
 * the list; the answer comes back as an event that rebuilds the elements and selects one.
 * Selecting writes the type id into the model, from where bets and history requests take it. Later
 * events refresh the selected box from the tournament's shared Info record, so the model must be
 * up to date before they are raised. A participant who can't leave is taken on to the progress
 * window.
 */
#include "competition/tournaments/TournamentsWindow.h"

#include <algorithm>

#include "competition/tournaments/TournamentBank.h"
#include "competition/tournaments/TournamentHistoryWindow.h"
#include "competition/tournaments/TournamentProgressWindow.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/time/BackTime.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModTournaments.pb.h"
#include "session/links/OpenPage.h"
#include "session/user/UserManager.h"
#include "ui/assets/GameImage.h"
#include "ui/inputs/ValueInputs.h"
#include "ui/progress/BacktimeView.h"
#include "ui/tabs/BlueTabBar.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"
#include "views/players/UserView.h"
#include "views/price/Price.h"

COMPONENT(TournamentListElement);
COMPONENT(BetControlView);
COMPONENT(UserViewWithNickname);
COMPONENT(TournamentInfoBox);
COMPONENT(TournamentsWindow);

using namespace protocol::tournaments;
using GameLocalization::GetValue;
using protocol::ResourceSet;

namespace {

void Tell(const std::string& text) { IApp::Instance().ToastController().Show(ToastTheme::Tournaments, text); }

Ref<BalancePayer> Purse() { return Game::Instance()->Get<UserManager>()->Payer(); }

// Keeps ResolveTournamentState from opening the progress window a second time when further states
// arrive.
bool IsBracketOpen() { return IApp::Instance().PopupController().HasOpenWindow<TournamentProgressWindow>(); }

}  // namespace

void TournamentListElement::UpdateView() {
  const auto& tournament = *TournamentData();
  const auto& state = tournament.Info->state_info();
  _title->SetText(TournamentDicExt::GetTitle(*tournament.Dic));
  _banner->SetAssetId(TournamentDicExt::GetBannerAssetId(*tournament.Dic));
  _status->SetText(tournament.GetTournamentStatusLocalization());
  // In these two states no countdown is shown, so the timer is hidden and not given a new time.
  const bool isOpenEnd = state.current_state() == BATTLE || state.current_state() == WAITING;
  _timer->GetObject().SetActive(!isOpenEnd);
  if (!isOpenEnd) {
    // The cast comes before the division and so keeps the fraction: 90500 becomes 90.5, not 90.
    _timer->SetBackTime(Make<BackTime>(static_cast<float>(state.next_state_backtimer()) / 1000));
  }
}

void UserViewWithNickname::Init(const Ref<UserData>& user) {
  _userView->SetUserData(user);
  // A nickname may contain characters that the text would take for markup, so they are escaped to
  // appear as written.
  _nickname->SetText(EscapeMarkup(user->Nick()));
}

void TournamentInfoBox::SetParticipantsCount(uint32_t count) {
  _participantsCount->SetText(
      StringExt::Replacer(GetValue("TOURNAMENTS/PARTICIPANTS"), {{"participants", std::to_string(count)}}));
}

// The stake

void BetControlView::Awake() {
  _input->InputChangedEvent += {this, &BetControlView::ShowPrice};
  _priceButton->ClickedEvent += {this, &BetControlView::HandleClicked};
  _validationRenderer->SetValidIconEnabled(true);
}

// The first entry of the viewers' bet decides both the currency and the lowest total; further
// entries are not used for either. If it is empty, crystals and a minimum of 0 apply. Both fields
// must be set before UpdatePlayerBet, which reads the currency and, through ShowPrice, the
// minimum.
void BetControlView::Init(const ResourceSet& gladiatorsBet, const ResourceSet& viewersBet,
                          const ResourceSet& playerBet) {
  const Money first = Money::FromResourceSet(viewersBet);
  _currency = first.IsEmpty() ? MoneyType::CRYSTALS : first.begin()->Type;
  _minBetValue = first.IsEmpty() ? 0 : first.begin()->Value;
  _viewersBet->Init({}, first);
  UpdateGladiatorsBet(gladiatorsBet);
  _validationRenderer->SetIconAssetId(Payer::UsualIcon(_currency));
  UpdatePlayerBet(playerBet);
}

void BetControlView::UpdateGladiatorsBet(const ResourceSet& bet) {
  _gladiatorsBet->Init({}, Money::FromResourceSet(bet));
}

void BetControlView::UpdatePlayerBet(const ResourceSet& bet) {
  // Only the part of the stake in the chosen currency is taken. It has to be stored before the
  // next two lines, since CurrentBet reads it back from this view.
  _playerBet->Init({}, Money::FromResource(_currency, ResourceSetExt::GetValue(bet, ToResource(_currency))));
  _playerLine->SetActive(CurrentBet() > 0);
  ShowPrice();
}

// The displayed price is also the only place where this component keeps the stake, so the result
// is right only after UpdatePlayerBet.
double BetControlView::CurrentBet() const { return _playerBet->PriceValue().Value(); }

// Brings price, mark and button in line with the input. It has to run after each change of the
// input or the stake, as both enter into the total.
void BetControlView::ShowPrice() {
  // A negative input is priced as 0.
  const double value = std::max(_input->CurrentValue(), 0);
  _priceButton->Price().Init(Purse(), Money::FromResource(_currency, value));
  // The mark judges the total alone, while the button also wants a positive addition. With a
  // minimum of 100 and a stake of 100, an input of 0 shows the mark as fulfilled but leaves the
  // button off.
  _validationRenderer->SetIsOk(CurrentBet() + value >= _minBetValue);
  _priceButton->SetInteractable(CanStake());
}

// The minimum applies to the old stake and the addition together. With a minimum of 100 and 80
// already staked, 20 more is enough but 10 is not; without a stake, 20 is refused.
bool BetControlView::CanStake() const {
  const double value = _input->CurrentValue();
  return value > 0 && CurrentBet() + value >= _minBetValue;
}

void BetControlView::HandleClicked() {
  // Checked again at the click, so that no empty or too small bet is announced, whatever state the
  // button is in.
  if (CanStake()) {
    ResourceSet bet;
    // Carries only the addition, not the new total.
    ResourceSetExt::SetValue(bet, ToResource(_currency), _input->CurrentValue());
    BetAddedEvent(bet);
  }
}

// The window

void TournamentsWindow::OnShow(TournamentsWindowArgs& args) {
  CupListWindow::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<TournamentsViewMediator>(Ref<TournamentsWindow>(this), controller->Model(), controller->Events(),
                                    controller));
}

// Its mediator

void TournamentsViewMediator::SetupView(const Ref<TournamentsWindow>& view) {
  using Mediator = TournamentsViewMediator;
  using Events = TournamentsEvents;
  const auto events = this->Events();
  Listen(events, &Events::TournamentsListRequestedEvent, {this, &Mediator::HandleList});
  Listen(events, &Events::UIBlockedChangedEvent, {this, &Mediator::BlockUIIfNeeded});
  Listen(events, &Events::HistoryRequestedEvent, {this, &Mediator::ShowHistory});
  Listen(events, &Events::PlayerBetAddedEvent, {this, &Mediator::HandleBetAdded});
  Listen(events, &Events::BetChangedEvent, {this, &Mediator::HandleBetChanged});
  Listen(events, &Events::StateChangedEvent, {this, &Mediator::HandleStateChanged});
  Listen(view->RulesButton(), &Button::ClickedEvent, [] { OpenPage("tournament_rules_url"); });
  Listen(view->HistoryButton(), &Button::ClickedEvent, {this, &Mediator::HandleHistory});
  Listen(view->InTournamentButton(), &Button::ClickedEvent, {this, &Mediator::HandleInTournament});
  Listen(view->QuitButton(), &Button::ClickedEvent, {this, &Mediator::HandleQuit});
  Listen(view->InfoBox().BetControlView(), &BetControlView::BetAddedEvent, {this, &Mediator::HandleBet});
  // The listeners above must be in place before this and the request that follows, or an answer
  // could be announced while nobody hears it.
  Controller()->Subscribe();
  Controller()->GetTournamentsList();
  view->TabBar().Init(Model()->TabBarData);
  view->TabBar().SelectByIndex(0);
}

// Counterpart of the Subscribe in SetupView; the two have to stay paired.
void TournamentsViewMediator::ResetView(const Ref<TournamentsWindow>&) { Controller()->Unsubscribe(); }

void TournamentsViewMediator::HandleList() {
  const uint32_t selected = Model()->CurrentTournamentType;
  // The old element belongs to the list that is about to be replaced. Dropping it first keeps
  // SelectElement from deselecting it afterwards.
  _selectedTournament = nullptr;
  const auto& elements =
      View()->Init(Model()->Tournaments(), {this, &TournamentsViewMediator::HandleElementClicked});
  View()->InfoBox().GetObject().SetActive(!elements.empty());
  View()->HistoryButton().SetInteractable(!elements.empty());
  // Nothing can be selected in an empty list, and elements.front() below needs at least one entry.
  if (elements.empty()) {
    return;
  }
  // The current tournament may be one that the player merely looks at, so his status is asked as
  // well before the progress window may open.
  if (const auto current = Model()->CurrentTournament(); current && Model()->PlayerStatus != NOBODY) {
    ResolveTournamentState(current->Info->state_info(), selected);
  }
  // Falls back to the first element if the remembered id is not in the new list, as with the
  // initial id 0.
  const auto element = ElementOf(selected);
  SelectElement(element ? element : elements.front());
  // Comes after the selection because it judges the current tournament, which SelectElement sets.
  BlockUIIfNeeded();
}

Ref<TournamentListElement> TournamentsViewMediator::ElementOf(uint32_t typeId) const {
  const auto& elements = View()->ListElements();
  const auto found = std::ranges::find_if(
      elements, [&](const auto& element) { return element->TournamentData()->TypeId() == typeId; });
  return found == elements.end() ? Ref<TournamentListElement>() : *found;
}

void TournamentsViewMediator::HandleElementClicked(const Ref<TournamentListElementBase>& element) {
  // Choosing another entry would overwrite CurrentTournamentType, which must keep naming the
  // tournament that the player is bound to. Even a click on the selected entry is refused while he
  // is bound.
  if (Model()->UIBlocked) {
    Tell(GetValue("BLITZ/LEAVE_QUEUE_FIRST"));
  } else {
    SelectElement(As<TournamentListElement>(element));
  }
}

// Keeps three things in step: the highlighted element, the model's current type and the contents
// of the box. Changing the selection elsewhere would let a bet go to another tournament than the
// one shown.
void TournamentsViewMediator::SelectElement(const Ref<TournamentListElement>& element) {
  if (_selectedTournament) {
    _selectedTournament->SetSelected(false);
  }
  _selectedTournament = element;
  element->SetSelected(true);
  Model()->CurrentTournamentType = element->TournamentData()->TypeId();
  ShowTournament(element->TournamentData());
}

void TournamentsViewMediator::ShowTournament(const Ref<TournamentData>& tournament) {
  const TournamentInfo& info = *tournament->Info;
  const StateInfo& state = info.state_info();
  auto& box = View()->InfoBox();
  // The state's number is cast directly, so both enums must keep the same values.
  box.SetCurrentState(static_cast<TournamentInfoBoxState>(state.current_state()));
  // The table's start bet goes in as the viewers' bet and thereby sets the least total that the
  // control accepts. The server's minimal bet is only displayed as that of the gladiators.
  box.BetControlView().Init(info.minimal_bet(), tournament->Dic->start_bet(), info.current_bet());
  box.Title().SetText(TournamentDicExt::GetTitle(*tournament->Dic));
  box.Description().SetText(TournamentDicExt::GetDescription(*tournament->Dic));
  box.Status().SetText(tournament->GetTournamentStatusLocalization());
  const bool hasWinner = static_cast<bool>(tournament->PreviousWinnerData);
  // Of the status and the previous winner exactly one is visible.
  box.Status().GetObject().SetActive(!hasWinner);
  box.WinnerView().GetObject().SetActive(hasWinner);
  if (hasWinner) {
    box.WinnerView().Init(tournament->PreviousWinnerData);
  }
  box.SetParticipantsCount(info.participiants_count());
  box.Bank().RenderRewards(tournament->WinnerRewards, state.battle_bank(), state.user_bank(),
                           tournament->BetResource);
  ShowPlayerStatus();
}

// Needs a selected element; event handlers check for one before they call this.
void TournamentsViewMediator::ShowPlayerStatus() {
  const auto& tournament = _selectedTournament->TournamentData();
  View()->InfoBox().BetControlView().PlayerStatus().SetText(
      Model()->GetPlayerStatusLocalization(tournament->TypeId()));
  DetermineIfPlayerCanLeave(tournament->Info->state_info());
}

// Besides answering, this shows or hides the two buttons. During DO_BETS it returns early and
// leaves them as they are.
bool TournamentsViewMediator::DetermineIfPlayerCanLeave(const StateInfo& state) {
  if (state.current_state() == DO_BETS) {
    return false;
  }
  const Fighter* own = Model()->FindOwn(state);
  // A gladiator may go only once he has a round in which he lost: lose_round 0 keeps him in, 2
  // lets him out. If he isn't among the fighters the answer is no. A viewer may go in every state
  // but DO_BETS, which has returned above.
  const bool canLeave =
      state.my_status() == GLADIATOR ? own && own->lose_round() != 0 : state.my_status() == VIEWER;
  View()->QuitButton().GetObject().SetActive(canLeave);
  // Before the first round there is nothing to watch.
  View()->InTournamentButton().GetObject().SetActive(canLeave && state.current_state() != COLLECT_BETS);
  return canLeave;
}

void TournamentsViewMediator::ResolveTournamentState(const StateInfo& state, uint32_t typeId) {
  const auto current = state.current_state();
  // The order of the conditions matters, since DetermineIfPlayerCanLeave also changes the buttons
  // and runs only if those before it hold. In BATTLE a viewer can leave and stays here with his
  // buttons, while a gladiator who hasn't lost is led to the progress window. In DO_BETS both are
  // led there.
  if (!IsBracketOpen() && state.my_status() != NOBODY && current != COLLECT_BETS &&
      !DetermineIfPlayerCanLeave(state) && (current == DO_BETS || current == BATTLE || current == WAITING)) {
    ShowProgressWindow(typeId);
  }
}

void TournamentsViewMediator::ShowProgressWindow(uint32_t typeId) {
  // The window is given nothing but the controller, so the model has to name the tournament before
  // it opens.
  Model()->CurrentTournamentType = typeId;
  IApp::Instance().PopupController().Show<TournamentProgressWindow>(
      Make<TournamentsWindowArgs>(Controller()));
}

void TournamentsViewMediator::BlockUIIfNeeded() {
  const auto current = Model()->CurrentTournament();
  // Closing is barred only if the player is bound, his tournament is listed and it still collects
  // bets. If one of these fails, the window can be closed.
  View()->SetAllowClose(!Model()->UIBlocked || !current ||
                        current->Info->state_info().current_state() != COLLECT_BETS);
}

// What the player does

void TournamentsViewMediator::HandleInTournament() {
  if (_selectedTournament) {
    ShowProgressWindow(_selectedTournament->TournamentData()->TypeId());
  }
}

void TournamentsViewMediator::HandleQuit() {
  Controller()->LeaveTournament();
  // Hidden at once, without waiting for the answer, so that he can't ask to leave twice. The next
  // ShowPlayerStatus decides on them anew.
  View()->InTournamentButton().GetObject().SetActive(false);
  View()->QuitButton().GetObject().SetActive(false);
}

void TournamentsViewMediator::HandleHistory() {
  // Stays off until ShowHistory turns it on again, so that one request runs at a time from here.
  View()->HistoryButton().SetInteractable(false);
  Controller()->GetTournamentHistory(Model()->CurrentTournamentType);
}

void TournamentsViewMediator::ShowHistory() {
  View()->HistoryButton().SetInteractable(true);
  // Before the first cup there is nothing to read.
  if (Model()->History()->rounds_size() > 0) {
    IApp::Instance().PopupController().Show<TournamentHistoryWindow>(
        Make<TournamentsWindowArgs>(Controller()));
  }
}

void TournamentsViewMediator::HandleBet(const ResourceSet& bet) {
  const int minLevel = DictExt::GetIntParameter(Model()->Dict(), "tournament_min_user_level");
  // The cast makes both sides signed, so a negative parameter would not turn into a huge limit.
  // The level is tested before the arena, and a player who fails both is told of the level alone.
  if (static_cast<int>(Model()->User()->Level()) < minLevel) {
    Tell(StringExt::Replacer(GetValue("TOURNAMENTS/MIN_LEVEL_REQUIREMENT"),
                             {{"min_level", std::to_string(minLevel)}}));
  } else if (Model()->ArenaLevel() == 0) {
    Tell(GetValue("ARENA/BUILD_ARENA_FIRST"));
  } else {
    Controller()->AddBet(Model()->CurrentTournamentType, bet);
  }
}

// What happens

void TournamentsViewMediator::HandleBetAdded() {
  if (_selectedTournament) {
    // The event carries no amount; the stake is read from Info, which must already contain the
    // addition.
    View()->InfoBox().BetControlView().UpdatePlayerBet(
        _selectedTournament->TournamentData()->Info->current_bet());
    ShowPlayerStatus();
  }
}

void TournamentsViewMediator::HandleBetChanged(const Shared<ProtoBetChangedEvt>& message) {
  // Bets in other tournaments don't touch the box; the messages come for all of them.
  if (!_selectedTournament || message->tnm_type() != _selectedTournament->TournamentData()->TypeId()) {
    return;
  }
  auto& box = View()->InfoBox();
  box.BetControlView().UpdateGladiatorsBet(message->min_bet());
  box.SetParticipantsCount(message->participiants_count());
  box.Bank().ChangeGladiatorsBank(message->fighters_bank());
  // A higher minimum can change what an unchanged stake makes of the player: with 50 staked, a
  // rise from 50 to 60 turns a gladiator into a viewer. The text is worked out from Info, not from
  // the message.
  ShowPlayerStatus();
}

void TournamentsViewMediator::HandleStateChanged(const Shared<ProtoStateChangedEvt>& message) {
  const auto element = ElementOf(message->tnm_type());
  if (!element) {
    return;
  }
  // Redraws from the element's own Info, which therefore has to be updated before this event.
  element->UpdateView();
  if (element == _selectedTournament) {
    ShowTournament(element->TournamentData());
  }
  // Runs for unselected tournaments too, so a state change in one where the player takes part can
  // open the progress window and make it the current one.
  ResolveTournamentState(message->state_info(), message->tnm_type());
}
