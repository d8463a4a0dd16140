/*
 * Shows the bracket of a running quick tournament, or a page for the player's victory or defeat.
 * The window fills its widgets, while the mediator chooses what they show: the page by the
 * window's arguments, and within the bracket the waiting or the fighting view by the tournament's
 * state. In the default state a new record builds the bracket again, and the mediator keeps its
 * elements to find the opponent and to pass on changes of health. `BlockUIEvent` settles whether
 * the player may close the window, and closes a bracket in which he no longer plays.
 */
#include "competition/tournaments/BlitzTournamentProgressWindow.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/SharedRecords.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "session/links/OpenPage.h"
#include "ui/assets/GameAssetView.h"
#include "ui/progress/BacktimeView.h"
#include "ui/tabs/BlueTabBar.h"
#include "views/rewards/RewardsRender.h"

COMPONENT(PlayerBattleView);
COMPONENT(BattleInfoListElement);
COMPONENT(BlitzTournamentBracketInfoBox);
COMPONENT(BlitzTournamentProgressWindow);

using GameLocalization::GetValue;
using protocol::blitz_tournaments::BattleInfo;
using protocol::blitz_tournaments::FighterInfo;
using protocol::blitz_tournaments::ProtoHealthChangedEvt;
using BoxState = BlitzTournamentBracketInfoBoxState;
using WindowState = BlitzTournamentManager::WindowState;

namespace {

void ShowFigure(GameAssetViewRawImage& view, const UserData& user) {
  // Both the apr and its data can be none; the id is then empty.
  const auto& apr = user.Apr();
  view.SetAssetId(apr && apr->Data() ? AprDicExt::Get1024AssetId(*apr->Data()) : "");
}

}  // namespace

// A battle

void PlayerBattleView::Init(const Shared<FighterInfo>& fighter) {
  // Kept before the base is filled, so that `TotalHealth()` already answers for this fighter when
  // the current health is set.
  _fighter = fighter;
  PlayerBattleViewBase::Init(fighter->user_info(), fighter->current_health());
}
// 0 until a fighter has been set.
uint32_t PlayerBattleView::TotalHealth() const { return _fighter ? _fighter->total_health() : 0; }

void BattleInfoListElement::Init(const Battle& info) {
  // Takes two fighters for granted; the window's `Init` lets no other battle through. Each fighter
  // is handed on as a part of the battle's record and keeps it alive.
  Player1().Init({info, info->mutable_fighters(0)});
  Player2().Init({info, info->mutable_fighters(1)});
}

// The window

void BlitzTournamentProgressWindow::OnShow(BlitzTournamentWindowArgs& args) {
  CupWindow::OnShow(args);
  _button->ClickedEvent += {this, &BlitzTournamentProgressWindow::HandleButton};
  const auto& controller = args.Controller;
  Own(Make<BlitzTournamentProgressMediator>(Ref<BlitzTournamentProgressWindow>(this), controller->Model(),
                                            controller->Events(), controller));
}

BlitzTournamentProgressWindow::Elements BlitzTournamentProgressWindow::Init(
    const Shared<BlitzTournamentModel::Info>& tournamentInfo) {
  std::vector<Shared<BattleInfo>> battles;
  for (const auto& battle : ShareRecords(tournamentInfo, *tournamentInfo->mutable_battles())) {
    // Elements are made only for what passes here: of four battles, one of them with a single
    // fighter, three are shown.
    if (battle->fighters_size() == 2) {
      battles.push_back(battle);
    }
  }
  const auto elements = _bracket->Show<BattleInfoListElement>(battles.size());
  for (size_t i = 0; i < battles.size(); ++i) {
    elements[i]->Init(battles[i]);
  }
  return elements;
}

void BlitzTournamentProgressWindow::ShowEndPage(const char* annotation, const char* button) {
  // Zero elements empty the bracket, whose place the end page takes.
  _bracket->Show<BattleInfoListElement>(0);
  _annotation->SetText(GetValue(annotation));
  _buttonText->SetText(GetValue(button));
  _endPage->SetActive(true);
}

void BlitzTournamentProgressWindow::ShowWinPage() {
  ShowEndPage("BLITZ/WIN_ANNOTATION", "BLITZ/GREAT");
  _cup->SetActive(true);
}

void BlitzTournamentProgressWindow::ShowLosePage(const UserData& user) {
  ShowEndPage("BLITZ/LOSE_ANNOTATION", "BLITZ/CONTINUE");
  _loser->GetObject().SetActive(true);
  ShowFigure(*_loser, user);
  _loser->SetGrayscale(1);
}

// Its mediator

void BlitzTournamentProgressMediator::SetupView(const Ref<BlitzTournamentProgressWindow>& view) {
  using Mediator = BlitzTournamentProgressMediator;
  Listen(Events(), &BlitzTournamentEvents::HealthChangedEvent, {this, &Mediator::HealthChangedEventHandler});
  Listen(Events(), &BlitzTournamentEvents::TournamentInfoReceived, {this, &Mediator::ResolveWindowState});
  Listen(Events(), &BlitzTournamentEvents::BlockUIEvent, {this, &Mediator::BlockUIEventHandler});
  Listen(view->RulesButton(), &Button::ClickedEvent, [] { OpenPage("blitz_tournament_rules_url"); });
  view->TabBar().Init(Model()->TabBarData);
  view->TabBar().SelectByIndex(0);
  // The record may be there already, and then no event would announce it. If it is not, the
  // bracket is filled on `TournamentInfoReceived`.
  ResolveWindowState();
  // Later changes come by event, but the present value has to be read from the model.
  view->SetAllowClose(!Model()->UIBlocked);
}

void BlitzTournamentProgressMediator::ResolveWindowState() {
  // Win and Lose come from the arguments and do not depend on the record, so one that arrives
  // later shows the same page again and not the bracket.
  switch (View()->WindowArgs()->WindowState) {
    case WindowState::Win:
      return LoadWinPage();
    case WindowState::Lose:
      return LoadLosePage();
    case WindowState::Default:
      return DefineTournamentState();
  }
}

// The controller sets a received record before it raises this event, so the user state read here
// is the new one. A player who is only in the queue counts as not playing, even if `block` is
// true. The result pages stay open, since they are meant for someone whose tournament is over.
void BlitzTournamentProgressMediator::BlockUIEventHandler(bool block) {
  View()->SetAllowClose(!block);
  const auto& info = Model()->TournamentInfo();
  const bool isPlaying = info && info->user_state() == BlitzTournamentModel::Info::IN_TOURNAMENT;
  // Without a round there is nothing to look at.
  if (!isPlaying && View()->WindowArgs()->WindowState == WindowState::Default) {
    View()->Close(WindowCloseReason::unknown);
  }
}

void BlitzTournamentProgressMediator::DefineTournamentState() {
  const auto& info = Model()->TournamentInfo();
  if (!info) {
    return;
  }
  // Has to come before the views are loaded: the waiting view searches these elements for the
  // opponent.
  _listElements = View()->Init(info);
  if (info->current_state() == protocol::blitz_tournaments::WAITING) {
    LoadWaitingWindow();
  } else {
    LoadGridWindow();
  }
}

// Needs a record, which it reads without a check. Both callers are reached only through
// `DefineTournamentState`, which returns early if there is none.
void BlitzTournamentProgressMediator::UpdateGeneralView() {
  // Handed over each time, because the model replaces the object whenever it gets a new time.
  View()->Timer().SetBackTime(Model()->NextStateBackTime());
  View()->TournamentStatus().SetText(
      BlitzTournamentModel::GetCurrentRoundLocalization(Model()->TournamentInfo()->current_round()));
  View()->InfoBox().SetCurrentState(BoxState::BRACKET);
}

void BlitzTournamentProgressMediator::LoadWaitingWindow() {
  auto& box = View()->InfoBox();
  const auto opponent = Opponent();
  // The banner shows the opponent, so it stays hidden if none is found; the title is then emptied
  // as well.
  box.Banner().SetActive(static_cast<bool>(opponent));
  box.Rewards().GetObject().SetActive(false);
  UpdateGeneralView();
  if (opponent) {
    ShowFigure(box.Opponent(), *opponent);
    // The nick is escaped, so that markup in it is shown as plain text and does not format the
    // title.
    box.Title().SetText(StringExt::Replacer(GetValue("BLITZ/BATTLE_ABOUT_TO_START"),
                                            {{"opponent", EscapeMarkup(opponent->Nick())}}));
  } else {
    box.Title().SetText("");
  }
  box.Description().SetText("");
  View()->RoundStatus().SetText(GetValue("TOURNAMENTS/STARTING_SOON"));
  View()->Timer().GetObject().SetActive(true);
}

// Looks for the first battle in which the player stands and returns the other side: if he is
// `Player2`, the data of `Player1`. None if he is in no shown battle, for instance because his own
// was left out for lack of a second fighter.
Ref<UserData> BlitzTournamentProgressMediator::Opponent() const {
  const uint64_t userId = Model()->User()->UserId();
  for (const auto& battle : _listElements) {
    if (const auto own = battle->TryGetPlayerView(userId)) {
      return (own == &battle->Player1() ? battle->Player2() : battle->Player1()).UserData();
    }
  }
  return {};
}

void BlitzTournamentProgressMediator::LoadGridWindow() {
  View()->InfoBox().Banner().SetActive(false);
  UpdateGeneralView();
  ShowKind("BLITZ/NEXT_ROUND_DESCRIPTION");
  RenderRewards();
  View()->RoundStatus().SetText(GetValue("BLITZ/BATTLES_IN_PROCESS"));
  // The time has been set by `UpdateGeneralView`, but while battles run it is hidden; the waiting
  // view turns it on again.
  View()->Timer().GetObject().SetActive(false);
}

void BlitzTournamentProgressMediator::LoadWinPage() {
  View()->ShowWinPage();
  View()->InfoBox().SetCurrentState(BoxState::WIN_PAGE);
  View()->InfoBox().Banner().SetActive(false);
  ShowKind("BLITZ/WIN_DESCRIPTION");
  // Rewards and title come from the model's current kind, which outlasts the record, so the page
  // needs none.
  RenderRewards();
}

void BlitzTournamentProgressMediator::LoadLosePage() {
  View()->ShowLosePage(*Model()->User());
  View()->InfoBox().SetCurrentState(BoxState::LOSE_PAGE);
  View()->InfoBox().Banner().SetActive(false);
  ShowKind("BLITZ/LOSE_DESCRIPTION");
  // Turned off explicitly, since this page does not call `RenderRewards`, which would turn them
  // on.
  View()->InfoBox().Rewards().GetObject().SetActive(false);
}

void BlitzTournamentProgressMediator::ShowKind(const char* descriptionKey) {
  const auto& current = Model()->CurrentTournament();
  // Without a known kind the title is empty, while the description is still set.
  View()->InfoBox().Title().SetText(current ? BlitzTournamentsDicExt::GetTitle(*current->Dic) : "");
  View()->InfoBox().Description().SetText(GetValue(descriptionKey));
}

void BlitzTournamentProgressMediator::RenderRewards() {
  const auto& current = Model()->CurrentTournament();
  auto& rewards = View()->InfoBox().Rewards();
  rewards.GetObject().SetActive(true);
  // An empty list is rendered if no kind is known.
  rewards.SetRewards(current ? current->Rewards : std::vector<RewardData>()).Render();
}

void BlitzTournamentProgressMediator::HealthChangedEventHandler(
    const Shared<ProtoHealthChangedEvt>& message) {
  // Updates the first view of this fighter and stops there. A message about someone who is not
  // shown has no effect.
  for (const auto& battle : _listElements) {
    if (const auto player = battle->TryGetPlayerView(message->user_id())) {
      player->SetHealth(message->health());
      return;
    }
  }
}
