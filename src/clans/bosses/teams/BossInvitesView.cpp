/*
 * Lists the captains who have invited the player, shows the chosen one's team and sends the
 * player's answer. Invites from the model are sorted into the list; a selection asks the
 * controller for that captain's team, which comes back as an event and is drawn only if he is
 * still selected. The accept and refuse buttons act on the list's selection, and _isAnswering
 * keeps them to one request at a time. The page also shows the licence count and offers to buy
 * more.
 */
#include "clans/bosses/teams/BossInvitesView.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/ModBoss.pb.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"

COMPONENT(boss::BossInviteItemView);
COMPONENT(boss::BossInvitesListAdapter);
COMPONENT(boss::BossInvitesView);

using GameLocalization::GetValue;

namespace boss {

void BossInviteItemView::ApplyArgs() {
  // The captain's user may still be unknown, so the row draws what there is now, and again when it
  // changes.
  ListenToData(Record()->Captain, &LateUser::ChangedEvent, {this, &BossInviteItemView::ShowCaptain});
  ShowCaptain();
  _backtimeView->SetBackTime(Record()->Backtime);
}

Ref<IViewMediator<>> BossInvitesView::CreateMediator(const BossInstance& instance) {
  return Make<BossAssistantViewMediator>(instance.Model(), instance.Events(), instance.Controller());
}

void BossInvitesView::ShowLicences(const std::string& text) {
  for (const auto& label : _licenceInfoLabels.All()) {
    label->SetText(text);
  }
}

void BossInvitesView::ShowBoss(const BossInfo& info) {
  _bossTeamView->SetBossInfo(info);
  for (const auto& avatar : _avatars.All()) {
    avatar->SetAssetId(info.FigureAssetId());
  }
}

void BossAssistantViewMediator::SetupView(const Ref<BossInvitesView>& view) {
  using Self = BossAssistantViewMediator;
  const auto events = Events();
  Listen(events, &BossInstanceEvents::CaptainInvitesChangedEvent, {this, &Self::ShowInvites});
  Listen(events, &BossInstanceEvents::TeamInfoReceivedEvent, {this, &Self::ShowTeam});
  Listen(events, &BossInstanceEvents::LicenceCountChangedEvent, {this, &Self::ShowLicences});
  Listen(events, &BossInstanceEvents::LoggedInAgainEvent, {this, &Self::HandleLoggedInAgain});
  Listen(view->ListAdapter(), &BossInvitesListAdapter::SelectedEvent, {this, &Self::HandleSelected});
  Listen(view->SortControl(), &UserDataSortControlView::ComparerChangedEvent,
         {this, &Self::HandleSortChanged});
  Listen(view->AcceptButton(), &Button::ClickedEvent, {this, &Self::Accept});
  Listen(view->RefuseButton(), &Button::ClickedEvent, {this, &Self::Refuse});
  for (const auto& button : view->BuyLicenceButtons().All()) {
    Listen(button, &Button::ClickedEvent, {this, &Self::OfferLicence});
  }
  view->ShowBoss(*Model()->BossInfo());
  ShowLicences();
  if (!Model()->CaptainsCount) {
    // Captains' places are told as one of so many.
    Controller()->GetPlace();
  }
  // Comes after the listeners, so that the row chosen here reaches HandleSelected and its team is
  // asked for.
  ShowInvites();
}

// The captains

void BossAssistantViewMediator::ShowInvites() {
  auto& list = View()->ListAdapter();
  const auto& invites = Model()->MyInvites();
  View()->StateController().SetCurrentState(invites.empty() ? WindowStates::EMPTY_STATE
                                                            : WindowStates::DEFAULT_STATE);
  if (invites.empty()) {
    list.SetRecords({});
    // Without a selection, Accept and Refuse have nobody to answer.
    list.Select({});
    return;
  }
  for (const auto& invite : invites) {
    // Whoever isn't known yet stands at the end, and is sorted in once his data arrives.
    if (!invite->Captain->User()) {
      Listen(invite->Captain, &LateUser::ChangedEvent, {this, &BossAssistantViewMediator::SortInvites});
    }
  }
  SortInvites();
  // Each news of them makes new records.
  const auto& records = list.Data();
  // The earlier choice is found by the captain's id: if B was chosen and is still there, B stays
  // chosen; if he has gone, the first row is taken.
  const auto selected = std::ranges::find_if(records, [&](const auto& row) {
    return list.Selected() && row->Record->CaptainId() == list.Selected()->CaptainId();
  });
  list.Select((selected == records.end() ? records[0] : *selected)->Record);
}

void BossAssistantViewMediator::SortInvites() {
  // A copy, so that the model's own order is left alone.
  auto invites = Model()->MyInvites();
  // Of whom nothing is known yet can't be compared.
  const auto unknown =
      std::ranges::stable_partition(invites, [](const auto& invite) { return !!invite->Captain->User(); });
  // Kept aside, because erase invalidates the range. With A and C known and B not, A and C are
  // sorted and B is put back behind them.
  const std::vector<Ref<BossInviteData>> last(unknown.begin(), unknown.end());
  invites.erase(unknown.begin(), unknown.end());
  SortGameData(invites, *View()->SortControl().SelectedFilter(),
               [](const auto& invite) { return invite->Captain->User()->UserInfo().get(); });
  invites.insert(invites.end(), last.begin(), last.end());
  View()->ListAdapter().SetRecords(invites);
}

void BossAssistantViewMediator::HandleSortChanged() {
  constexpr float SECONDS = 0.3f;
  SortInvites();
  auto& list = View()->ListAdapter();
  // Read after sorting, so the index below is the row's place in the new order.
  const auto& records = list.Data();
  const auto selected = std::ranges::find_if(records, &SelectableListElementArgs<>::Selected);
  if (selected != records.end()) {
    list.SmoothScrollTo(static_cast<int>(selected - records.begin()), SECONDS);
  }
}

void BossAssistantViewMediator::HandleSelected(const Ref<BossInviteData>& invite) {
  auto& team = View()->TeamView();
  const auto shown = team.TeamInfoData();
  // Another captain's team is hidden until the new one arrives, and the buttons in it with it. If
  // the same captain is chosen again, his team stays visible while it is fetched anew.
  if (!invite || !shown || shown->Captain()->UserId() != invite->CaptainId()) {
    team.GetObject().SetActive(false);
  }
  if (invite) {
    Controller()->GetActiveTeamInfo(invite->CaptainId());
  }
}

void BossAssistantViewMediator::ShowTeam(const Ref<TeamData>& team) {
  const auto& invite = View()->ListAdapter().Selected();
  // The player may have chosen another captain while this team was on its way, so it is drawn only
  // if it belongs to the selected one.
  const bool isSelected = invite && team && team->Captain()->UserId() == invite->CaptainId();
  View()->TeamView().GetObject().SetActive(isSelected);
  if (isSelected) {
    View()->TeamView().SetTeamInfoData(team);
  }
}

// The answer

void BossAssistantViewMediator::Accept() {
  // While an answer is under way, clicks are dropped rather than queued.
  if (const auto invite = View()->ListAdapter().Selected(); invite && !_isAnswering) {
    AwaitAnswer(Controller()->AcceptInvite(invite->CaptainId()));
  }
}

void BossAssistantViewMediator::Refuse() {
  if (const auto invite = View()->ListAdapter().Selected(); invite && !_isAnswering) {
    AwaitAnswer(Controller()->RefuseInvite(invite->CaptainId()));
  }
}

void BossAssistantViewMediator::AwaitAnswer(const Ref<OpToken<>>& token) {
  // Set before the handler is added: should the token call it at once, the flag would otherwise be
  // set after its reset and leave both buttons blocked.
  _isAnswering = true;
  token->AddResultHandler({this, &BossAssistantViewMediator::HandleAnswered});
}

void BossAssistantViewMediator::HandleLoggedInAgain() {
  // A request from before the new login may never finish, so its hold on the buttons is lifted,
  // and the team is asked for again.
  _isAnswering = false;
  HandleSelected(View()->ListAdapter().Selected());
}

// Licences

void BossAssistantViewMediator::ShowLicences() {
  View()->ShowLicences(
      StringExt::Replacer(GetValue("BOSS/LICENCE_NUM_TEXT"),
                          {{"licence_current", std::to_string(Model()->LicenceCountCurrent)},
                           {"licence_total", std::to_string(Model()->BossInfo()->LicenceCountMax())}}));
}

void BossAssistantViewMediator::OfferLicence() {
  const auto& info = *Model()->BossInfo();
  // At 5 of 5 licences, say, a toast is shown and no purchase is offered.
  if (Model()->LicenceCountCurrent >= info.LicenceCountMax()) {
    IApp::Instance().ToastController().Show(ToastTheme::Boss, GetValue("BOSS/MAX_LICENCE_TOAST"));
    return;
  }
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("BOSS/BUY_LICENCE_WINDOW/TITLE");
  args->Description = GetValue("BOSS/BUY_LICENCE_WINDOW/DESCRIPTION");
  args->Buttons = {
      {.Label = GetValue("BUY"),
       .Price = PriceHolder{std::make_shared<const Money>(Money::FromResourceSet(info.LicencePrice())),
                            Game::Instance()->Get<UserManager>()->Payer()},
       .ButtonCallback = {this, &BossAssistantViewMediator::BuyLicence}},
      {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

void BossAssistantViewMediator::BuyLicence() {
  // The page may have gone behind the question.
  if (const auto controller = Controller()) {
    Game::Instance()->Get<UserManager>()->Payer()->Await(controller->BuyLicence());
  }
}

}  // namespace boss
