/*
 * Lists the teams that the player has led against this boss, with score, members and the state of
 * their rewards. The mediator requests them at the start and again after changes or a new login;
 * HandleTeams then fills the list and remembers the ids of teams with members. A press on a row
 * opens the rewarding window with those ids to page through.
 */
#include "clans/bosses/rewards/BossTeamsView.h"

#include <algorithm>

#include "clans/bosses/Bosses.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/Collections.h"
#include "framework/text/StringUtils.h"
#include "protocol/ModBoss.pb.h"

COMPONENT(boss::BossTeamMemberView);
COMPONENT(boss::BossTeamsListItemView);
COMPONENT(boss::BossTeamsListAdapter);
COMPONENT(boss::BossTeamsView);

namespace boss {

// A team

void BossTeamMemberView::SetTeamMember(const Ref<LateUser>& value) {
  // Drops the listener of an earlier member, whose changes would else redraw this place.
  ForgetData();
  _teamMember = value;
  if (value) {
    ListenToData(value, &LateUser::ChangedEvent, {this, &BossTeamMemberView::ShowUser});
  }
  ShowUser();
}

void BossTeamMemberView::ShowUser() {
  // The member may be there before its user data: the place stays hidden until ChangedEvent brings
  // ShowUser here again.
  const auto user = _teamMember ? _teamMember->User() : Ref<UserData>();
  _userView->GetObject().SetActive(static_cast<bool>(user));
  _userView->SetUserData(user);
  _levelCounter->GetObject().SetActive(static_cast<bool>(user));
  if (user) {
    _levelCounter->SetLevel(user->Level());
  }
}

void BossTeamsListItemView::ApplyArgs() {
  _label->SetText(
      StringUtils::GetNumberStringWithSpaces(static_cast<double>(Record()->RawTeamRewardInfo->score())));
  for (size_t i = 0; i < _teamMembers.Count(); ++i) {
    _teamMembers[i]->SetTeamMember(ValueAt(Record()->TeamMembers, static_cast<int64_t>(i)));
  }
  _parts.Show(State());
}

BossTeamState BossTeamsListItemView::State() const {
  // While IsAlive holds, the reward state doesn't count; states not named here are taken as nobody
  // to share with.
  const auto state = Record()->RawTeamRewardInfo->state();
  return Record()->IsAlive                          ? BossTeamState::HUNTING
         : state == protocol::boss::NOT_DISTRIBUTED ? BossTeamState::TO_SHARE
         : state == protocol::boss::DISTRUTED       ? BossTeamState::SHARED
                                                    : BossTeamState::NOBODY_TO_SHARE_WITH;
}

// All of them

void BossTeamsView::ShowTeams(const std::vector<Ref<TeamRewardData>>& teams) {
  constexpr size_t MOST_SEEN = 4;
  constexpr float PADDING = 19;
  constexpr float ROW_WITH_GAP = 93;
  // No teams still take one row, 19 + 93 = 112; three take 298; four or more stay at 391.
  const size_t seen = std::clamp<size_t>(teams.size(), 1, MOST_SEEN);
  _panel->SetPreferredHeight(PADDING + static_cast<float>(seen) * ROW_WITH_GAP);
  _listAdapter->SetRecords(teams);
}

Ref<IViewMediator<>> BossTeamsView::CreateMediator(const BossInstance& instance) {
  return Make<BossTeamsViewMediator>(instance.Model(), instance.Events(), instance.Controller());
}

void BossTeamsViewMediator::SetupView(const Ref<BossTeamsView>& view) {
  using Self = BossTeamsViewMediator;
  const auto events = Events();
  Listen(events, &BossInstanceEvents::CaptainTeamsReceivedEvent, {this, &Self::HandleTeams});
  // The boss has fallen, or a team's rewards are shared out.
  Listen(events, &BossInstanceEvents::MyTeamsInfoChangedEvent, {this, &Self::Request});
  Listen(events, &BossInstanceEvents::LoggedInAgainEvent, {this, &Self::Request});
  Listen(view->ListAdapter(), &BossTeamsListAdapter::SelectedEvent, {this, &Self::ShowRewards});
  // Last, when the listeners for the answer are in place.
  Request();
}

void BossTeamsViewMediator::Request() { Controller()->GetCaptainTeams(Model()->User()->UserId()); }

void BossTeamsViewMediator::HandleTeams(uint64_t, const std::vector<Ref<TeamRewardData>>& teams) {
  _teamIdsWithAssistants.clear();
  for (const auto& team : teams) {
    if (!team->TeamMembers.empty()) {
      // Keeps the order of the list, so paging follows the rows.
      _teamIdsWithAssistants.push_back(team->TeamId());
    }
  }
  View()->StateController().SetCurrentState(teams.empty() ? WindowStates::EMPTY_STATE
                                                          : WindowStates::DEFAULT_STATE);
  View()->ShowTeams(teams);
}

void BossTeamsViewMediator::ShowRewards(const Ref<TeamRewardData>& team) {
  const auto& ids = _teamIdsWithAssistants;
  // With ids 5, 8 and 9, team 8 gives 1; a team without members isn't in there and gives -1, for
  // which the rewarding window starts at the first team.
  const auto found = std::ranges::find(ids, team->TeamId());
  Game::Instance()->Get<Bosses>()->ShowBossRewardingWindow(
      Model()->Id(), ids, found == ids.end() ? -1 : static_cast<int32_t>(found - ids.begin()));
}

}  // namespace boss
