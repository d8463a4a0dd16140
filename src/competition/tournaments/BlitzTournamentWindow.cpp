/*
 * Fills the window that lists the kinds of quick tournaments, and decides when the bracket window
 * opens over it. OnShow makes the mediator, whose SetupView subscribes, applies the present block
 * and then asks for the list. The list's arrival selects a row, and selection, queue and block
 * changes all end in UpdateInfoBox, which reads the model afresh. The bracket opens from SetupView
 * for a tournament that has just ended, or from the info and state handlers for a live one; these
 * two first check that it isn't open yet.
 */
#include "competition/tournaments/BlitzTournamentWindow.h"

#include <algorithm>

#include "competition/tournaments/BlitzTournamentProgressWindow.h"
#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "session/links/OpenPage.h"
#include "session/user/UserManager.h"
#include "ui/assets/GameImage.h"
#include "ui/progress/ProgressBar.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/tabs/BlueTabBar.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"
#include "views/rewards/RewardsRender.h"

COMPONENT(BlitzTournamentListElement);
COMPONENT(BlitzTournamentInfoBox);
COMPONENT(BlitzTournamentWindow);

using GameLocalization::GetValue;
using protocol::blitz_tournaments::ProtoStateChangedEvt;
using Info = BlitzTournamentModel::Info;
using WindowState = BlitzTournamentManager::WindowState;

namespace {

// Asked of the popup controller each time instead of being kept as a flag, so a bracket opened or
// closed elsewhere counts too.
bool IsBracketOpen() {
  return IApp::Instance().PopupController().HasOpenWindow<BlitzTournamentProgressWindow>();
}

}  // namespace

// The row's data and its Dic are both dereferenced, so they must be set before the view is
// updated.
void BlitzTournamentListElement::UpdateView() {
  _title->SetText(BlitzTournamentsDicExt::GetTitle(*TournamentData()->Dic));
  _banner->SetAssetId(BlitzTournamentsDicExt::GetBannerAssetId(*TournamentData()->Dic));
}

// The chosen one

void BlitzTournamentInfoBox::SetTitle(const std::string& title) { _title->SetText(title); }
void BlitzTournamentInfoBox::SetDescription(const std::string& text) { _description->SetText(text); }
// With 3 of 8 the text ends in "3/8" and the bar gets 3 out of 8. Neither number is clamped here.
void BlitzTournamentInfoBox::SetParticipantsCount(uint32_t count, uint32_t maxCount) {
  _participants->SetText(fmt::format("{}: {}/{}", GetValue("BLITZ/PARTICIPANTS"), count, maxCount));
  _participants->SetProgress(static_cast<float>(count), static_cast<float>(maxCount));
}
void BlitzTournamentInfoBox::RenderRewards(const std::vector<RewardData>& rewards) {
  _rewardsView->SetRewards(rewards).Render();
}
void BlitzTournamentInfoBox::SetPrice(const Ref<Payer>& payer, const Money& price) {
  _priceButton->Price().Init(payer, price);
}

// The window

void BlitzTournamentWindow::OnShow(BlitzTournamentWindowArgs& args) {
  CupListWindow::OnShow(args);
  const auto& controller = args.Controller;
  // Model and events are taken from the controller itself, so that all three belong to the same
  // feature.
  Own(Make<BlitzTournamentViewMediator>(Ref<BlitzTournamentWindow>(this), controller->Model(),
                                        controller->Events(), controller));
}

// Its mediator

void BlitzTournamentViewMediator::SetupView(const Ref<BlitzTournamentWindow>& view) {
  using Mediator = BlitzTournamentViewMediator;
  using Events = BlitzTournamentEvents;
  const auto events = this->Events();
  // All listeners are in place before GetTournamentList is called at the end, so even an immediate
  // answer finds its handler.
  Listen(events, &Events::TournamentInfoReceived, {this, &Mediator::TournamentInfoReceivedEventHandler});
  Listen(events, &Events::TournamentListReceived, {this, &Mediator::TournamentListReceivedEventHandler});
  // Joining and leaving share a handler, because it looks at InQueue in the model and not at which
  // event came.
  Listen(events, &Events::JoinedQueueEvent, {this, &Mediator::HandleQueueChanged});
  Listen(events, &Events::LeftQueueEvent, {this, &Mediator::HandleQueueChanged});
  Listen(events, &Events::StateChangedEvent, {this, &Mediator::StateChangedEventHandler});
  Listen(events, &Events::FightersCountChangedEvent, {this, &Mediator::FightersCountChangedEventHandler});
  Listen(events, &Events::BlockUIEvent, {this, &Mediator::BlockUIEventHandler});
  Listen(view->RulesButton(), &Button::ClickedEvent, [] { OpenPage("blitz_tournament_rules_url"); });
  Listen(view->InfoBox().EnterTournamentButton(), &Button::ClickedEvent,
         {this, &Mediator::EnterTournamentButtonClickHandler});
  Listen(view->InfoBox().LeaveButton(), &Button::ClickedEvent,
         {Controller(), &BlitzTournamentController::LeaveQueue});

  view->TabBar().Init(Model()->TabBarData);
  view->TabBar().SelectByIndex(0);
  // The event tells only of later changes, so a block already in force is applied by hand. No row
  // is selected yet, which the handler copes with.
  BlockUIEventHandler(Model()->UIBlocked);
  // Anything but Default means that a tournament has just ended. The same state is handed on, and
  // the progress window opens over this one.
  if (const auto state = view->WindowArgs()->WindowState; state != WindowState::Default) {
    ShowTournamentProgressWindow(state);
  }
  Controller()->GetTournamentList();
}

void BlitzTournamentViewMediator::TournamentListReceivedEventHandler() {
  // The old rows are about to be replaced. If one stayed here, SelectListElement would later try
  // to deselect a row that is no longer in the list.
  _selectedTournament = nullptr;
  const auto& elements = View()->Init(Model()->BlitzTournaments,
                                      {this, &BlitzTournamentViewMediator::TournamentSelectedEventHandler});
  View()->InfoBox().GetObject().SetActive(!elements.empty());
  if (!elements.empty()) {
    // The first row is only a default: if the player is queued for another kind, ShowQueue moves
    // the selection when the info comes in after the list.
    SelectListElement(elements.front());
  }
}

void BlitzTournamentViewMediator::TournamentInfoReceivedEventHandler() {
  // There may be no current tournament, and UpdateInfoBox then does nothing. The info is
  // dereferenced below, so the model must have it before this event is raised.
  UpdateInfoBox(Model()->CurrentTournament());
  ResolveTournamentState(*Model()->TournamentInfo());
}

// A queued player gets his row selected, and one in a tournament that is waiting or in battle gets
// the bracket. Other combinations change nothing.
void BlitzTournamentViewMediator::ResolveTournamentState(const Info& info) {
  if (info.user_state() == Info::IN_QUEUE) {
    ShowQueue(info);
  } else if (info.user_state() == Info::IN_TOURNAMENT &&
             (info.current_state() == protocol::blitz_tournaments::WAITING ||
              info.current_state() == protocol::blitz_tournaments::BATTLE) &&
             !IsBracketOpen()) {
    ShowTournamentProgressWindow(WindowState::Default);
  }
}

void BlitzTournamentViewMediator::ShowQueue(const Info& info) {
  const auto& elements = View()->ListElements();
  // Until there is a list, nothing is known to be missing in it.
  if (elements.empty()) {
    return;
  }
  const auto queued = std::ranges::find_if(
      elements, [&](const auto& element) { return element->TournamentData()->TypeId() == info.type_id(); });
  if (queued == elements.end()) {
    // A queue for a kind that the list doesn't offer would have no row to show it, so it is given
    // up.
    Controller()->LeaveQueue();
  } else {
    // Goes past TournamentSelectedEventHandler, which would refuse the change while the UI is
    // blocked.
    SelectListElement(*queued);
  }
}

void BlitzTournamentViewMediator::TournamentSelectedEventHandler(
    const Ref<TournamentListElementBase>& element) {
  if (Model()->UIBlocked) {
    IApp::Instance().ToastController().Show(ToastTheme::Tournaments, GetValue("BLITZ/LEAVE_QUEUE_FIRST"));
  } else {
    // The handler receives the base type, but the rows of this window are
    // BlitzTournamentListElement by its template argument.
    SelectListElement(As<BlitzTournamentListElement>(element));
  }
}

void BlitzTournamentViewMediator::SelectListElement(const Ref<BlitzTournamentListElement>& element) {
  // The old row is released before the new one is marked, so choosing the same row again still
  // leaves it selected.
  if (_selectedTournament) {
    _selectedTournament->SetSelected(false);
  }
  _selectedTournament = element;
  element->SetSelected(true);
  // Has to follow the assignment of _selectedTournament, since the other rows are told apart by
  // comparing with it.
  ShowWhatCanBeChosen();
  UpdateInfoBox(element->TournamentData());
}

void BlitzTournamentViewMediator::ShowWhatCanBeChosen() {
  for (const auto& element : View()->ListElements()) {
    // With three rows, the second selected and the UI blocked, the first and third turn pale.
    // Without a block none is pale, so this also undoes an earlier call.
    element->SetPale(Model()->UIBlocked && element != _selectedTournament);
  }
}

void BlitzTournamentViewMediator::UpdateInfoBox(const Ref<BlitzTournamentData>& data) {
  if (!data) {
    return;
  }
  auto& box = View()->InfoBox();
  const auto info = Model()->TournamentInfo();
  box.SetCurrentState(Model()->InQueue ? BlitzTournamentInfoBoxState::IN_QUEUE
                                       : BlitzTournamentInfoBoxState::TOURNAMENT_VIEW);
  box.SetTitle(BlitzTournamentsDicExt::GetTitle(*data->Dic));
  box.SetDescription(BlitzTournamentsDicExt::GetDescription(*data->Dic));
  box.SetPrice(Game::Instance()->Get<UserManager>()->Payer(),
               Money::FromResourceSet(data->Dic->resource_cost()));
  // Without tournament info the count is 0, so a kind for 8 fighters shows 0/8.
  box.SetParticipantsCount(info ? info->fighters_count() : 0, data->Dic->fighters_count());
  box.RenderRewards(data->Rewards);
}

void BlitzTournamentViewMediator::EnterTournamentButtonClickHandler() {
  // Nothing is selected before the list has come or when it is empty, and a press is then ignored.
  if (_selectedTournament) {
    Controller()->JoinQueue(_selectedTournament->TournamentData()->TypeId());
  }
}

void BlitzTournamentViewMediator::HandleQueueChanged() {
  if (_selectedTournament) {
    // InQueue is read anew in there, so the model has to change before the queue events are
    // raised.
    UpdateInfoBox(_selectedTournament->TournamentData());
  }
}

void BlitzTournamentViewMediator::FightersCountChangedEventHandler(uint32_t count) {
  // The event brings only the count. The maximum belongs to the current tournament, and without
  // one the event is dropped.
  if (const auto& current = Model()->CurrentTournament()) {
    View()->InfoBox().SetParticipantsCount(count, current->Dic->fighters_count());
  }
}

void BlitzTournamentViewMediator::StateChangedEventHandler(const Shared<ProtoStateChangedEvt>& message) {
  const auto state = message->current_state();
  if (IsBracketOpen() ||
      (state != protocol::blitz_tournaments::BATTLE && state != protocol::blitz_tournaments::WAITING)) {
    return;
  }
  // The message doesn't say whether the player takes part; the info does. If it doesn't confirm
  // that yet, a BATTLE asks for fresh info, and ResolveTournamentState opens the bracket once the
  // answer puts him in the tournament.
  const auto& info = Model()->TournamentInfo();
  if (info && info->user_state() == Info::IN_TOURNAMENT) {
    ShowTournamentProgressWindow(WindowState::Default);
  } else if (state == protocol::blitz_tournaments::BATTLE) {
    // Who fights whom isn't known yet. While a battle is awaited, that has been asked for already.
    Controller()->GetTournamentInfo();
  }
}

void BlitzTournamentViewMediator::BlockUIEventHandler(bool block) {
  View()->SetAllowClose(!block);
  // Only the way in is switched off. The leave button stays as it is, so that the player can still
  // get out of the queue.
  View()->InfoBox().EnterTournamentButton().SetInteractable(!block);
  // Reads UIBlocked from the model and not `block`, so the model must be up to date before the
  // event is raised.
  ShowWhatCanBeChosen();
  // The server may have ended the queue without a word.
  HandleQueueChanged();
}

void BlitzTournamentViewMediator::ShowTournamentProgressWindow(WindowState windowState) {
  IApp::Instance().PopupController().Show<BlitzTournamentProgressWindow>(
      Make<BlitzTournamentWindowArgs>(Controller(), windowState));
}
