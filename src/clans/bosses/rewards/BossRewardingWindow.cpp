/*
 * Lets the player page through teams that fought a beaten boss and lets the captain share out the
 * rewards of his own. The current team is requested from the controller; the answer comes back as
 * an event, is kept in _teamAndRewardsData and drawn by ShowTeam. HandOver and ShareByChance move
 * rewards between slots and leave that data alone, so Reset can draw it again. Apply, reached
 * through the question in Ask, reads the slots, sends the result and has the team requested anew.
 */
#include "clans/bosses/rewards/BossRewardingWindow.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "framework/Collections.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/ModBoss.pb.h"
#include "ui/windows/DialogWindow.h"

COMPONENT(boss::BossRewardingWindow);

using GameLocalization::GetValue;
using protocol::boss::DistributeRewardsCmd;

namespace boss {

// What is seen

void BossRewardingWindow::OnShow(BossRewardingWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& instance = *args.BossInstance;
  Own(Make<BossRewardingWindowMediator>(Ref<BossRewardingWindow>(this), instance.Model(), instance.Events(),
                                        instance.Controller()));
}

void BossRewardingWindow::ShowTitle(size_t current, size_t total) {
  _title->SetText(StringExt::Replacer(GetValue("BOSS/REWARDING/TITLE"), {{"current", std::to_string(current)},
                                                                         {"total", std::to_string(total)}}));
}

// Those who may share see the buttons, the hint and the countdown; others see the status instead.
// The texts follow NotDistributed() alone, whoever is looking.
void BossRewardingWindow::ShowState(const TeamAndRewardsData& data, bool isEditable,
                                    const Ref<BackTime>& backTime) {
  _captainView->SetTitle(
      GetValue(data.NotDistributed() ? "BOSS/REWARDING/TEAM_REWARDS" : "BOSS/REWARDING/CAPTAIN_REWARDS"));
  _applyButton->GetObject().SetActive(isEditable);
  _randomButton->GetObject().SetActive(isEditable);
  _hintText->SetActive(isEditable);
  _backtimeView->GetObject().SetActive(isEditable);
  _backtimeView->SetBackTime(backTime);
  _status->SetActive(!isEditable);
  _statusLabel->SetText(GetValue(data.NotDistributed() ? "BOSS/REWARDING/STATUS_NOT_DISTRIBUTED"
                                                       : "BOSS/REWARDING/STATUS_DISTRIBUTED"));
}

// The teams

void BossRewardingWindowMediator::SetupView(const Ref<BossRewardingWindow>& view) {
  using Self = BossRewardingWindowMediator;
  const auto& args = *view->WindowArgs();
  _teamIds = args.TeamIds;
  const auto index = static_cast<size_t>(args.SelectedIndex);
  // The index may be -1 when the pressed team isn't in the list: as size_t that is a huge number,
  // fails the check and gives 0.
  _currentTeamIndex = index < _teamIds.size() ? index : 0;
  Listen(Events(), &BossInstanceEvents::TeamAndRewardsDataReceivedEvent, {this, &Self::HandleTeam});
  Listen(Events(), &BossInstanceEvents::LoggedInAgainEvent, {this, &Self::RequestTeam});
  Listen(view->AssistantsView(), &BossRewardingAssistantsView::SelectedAssistantSlotChangedEvent,
         {this, &Self::HandleSlotSelected});
  Listen(view->CaptainView(), &BossRewardingCaptainView::CaptainRewardClickEvent, {this, &Self::HandOver});
  Listen(view->ApplyButton(), &Button::ClickedEvent, {this, &Self::Ask});
  Listen(view->ResetButton(), &Button::ClickedEvent, {this, &Self::Reset});
  Listen(view->RandomButton(), &Button::ClickedEvent, {this, &Self::ShareByChance});
  Listen(view->PrevButton(), &Button::ClickedEvent, {this, &Self::Turn, -1});
  Listen(view->NextButton(), &Button::ClickedEvent, {this, &Self::Turn, 1});
  // Also keeps Turn from running with no teams, where its remainder would divide by zero.
  view->PrevButton().SetInteractable(_teamIds.size() > 1);
  view->NextButton().SetInteractable(_teamIds.size() > 1);
  ShowCurrentTeam();
}

void BossRewardingWindowMediator::Turn(int by) {
  // Adding the size makes a step back from the first team work, although -1 is a huge number as
  // size_t: with 5 teams, 0 turns to (0 + 5 - 1) % 5 = 4, and 4 turns on to 10 % 5 = 0.
  _currentTeamIndex = (_currentTeamIndex + _teamIds.size() + static_cast<size_t>(by)) % _teamIds.size();
  ShowCurrentTeam();
}

void BossRewardingWindowMediator::ShowCurrentTeam() {
  View()->ShowTitle(_currentTeamIndex + 1, _teamIds.size());
  EndSelection();
  RequestTeam();
}

void BossRewardingWindowMediator::RequestTeam() {
  // The view may be gone when HandleShared gets here after the server's answer.
  if (View() && !_teamIds.empty()) {
    Controller()->GetTeamInfoAndRewards(_teamIds[_currentTeamIndex]);
  }
}

void BossRewardingWindowMediator::HandleTeam(const Ref<TeamAndRewardsData>& data) {
  // An answer for a team already paged past is dropped, or it would be drawn under the wrong
  // title.
  if (data->TeamData()->TeamId() == _teamIds[_currentTeamIndex]) {
    _teamAndRewardsData = data;
    EndSelection();
    ShowTeam();
  }
}

void BossRewardingWindowMediator::ShowTeam() {
  const auto view = View();
  const auto& data = *_teamAndRewardsData;
  const auto& team = *data.TeamData();
  const bool isEditable = team.IsMyTeam() && data.NotDistributed();
  // Owner ids have to be in the slots before Reset, which places the assistants' rewards by them.
  view->AssistantsView().SetTeamData(team);
  view->CaptainView().SetTeamData(team);
  view->AssistantsView().SetEditable(isEditable);
  view->ShowState(data, isEditable, Model()->NextPhaseBacktime());
  Reset();
}

void BossRewardingWindowMediator::Reset() {
  // A running selection outlives the new captain's slots, as SetCaptainRewards applies the mode
  // again.
  View()->CaptainView().SetCaptainRewards(_teamAndRewardsData->CaptainRewards());
  View()->AssistantsView().SetAssistantRewards(_teamAndRewardsData->AssistantRewards());
  View()->ResetButton().GetObject().SetActive(false);
}

// Who gets what

void BossRewardingWindowMediator::EndSelection() {
  View()->AssistantsView().SelectSlot({});
  // SelectSlot raises no event, so the captain's slots are told here.
  HandleSlotSelected();
}

void BossRewardingWindowMediator::HandleSlotSelected() {
  View()->CaptainView().SetSelectionMode(static_cast<bool>(View()->AssistantsView().SelectedSlot()));
}

void BossRewardingWindowMediator::HandOver(BossRewardingCaptainSlotView& from) {
  if (const auto slot = View()->AssistantsView().SelectedSlot()) {
    // BossRewardInfo() returns a reference into the slot, so the reward has to be handed over
    // before that slot is emptied.
    slot->SetBossRewardInfo(from.BossRewardInfo());
    from.SetBossRewardInfo({});
    EndSelection();
    View()->ResetButton().GetObject().SetActive(true);
  }
}

void BossRewardingWindowMediator::ShareByChance() {
  EndSelection();
  // A copy: drawing from it leaves the received data whole for Reset.
  auto pool = _teamAndRewardsData->CaptainRewards();
  for (const auto& assistant : _teamAndRewardsData->TeamData()->Assistants()) {
    const auto slot = View()->AssistantsView().GetSlotById(assistant->UserId());
    if (slot && !pool.empty()) {
      // Held by value, since std::erase moves the pool's elements; erasing makes sure that no
      // reward is drawn twice.
      const BossReward reward = GetRandom(pool);
      slot->SetBossRewardInfo(reward);
      std::erase(pool, reward);
    }
  }
  for (const auto& slot : View()->CaptainView().CaptainSlots()) {
    slot->SetBossRewardInfo({});
  }
  View()->ResetButton().GetObject().SetActive(true);
}

// For good

void BossRewardingWindowMediator::Ask() {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("BOSS/REWARDING/CONFIRMATION/TITLE");
  args->Description = GetValue("BOSS/REWARDING/CONFIRMATION/DESCRIPTION");
  // Binds the data on show now, so that Apply can tell whether it has been replaced since.
  args->Buttons = {{.Label = GetValue("BOSS/REWARDING/APPLY_BTN"),
                    .ButtonCallback = {this, &BossRewardingWindowMediator::Apply, _teamAndRewardsData}},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}

void BossRewardingWindowMediator::Apply(const Ref<TeamAndRewardsData>& asked) {
  const auto view = View();
  // After a lost line, or when another team has come behind the question, nobody has got anything yet.
  if (!view || asked != _teamAndRewardsData || !asked->NotDistributed()) {
    return;
  }
  const auto& team = *_teamAndRewardsData->TeamData();
  std::vector<BossReward> shared;
  // Empty slots add nothing. With captain 7 and assistant 9 holding one reward each, the list gets
  // two entries, with user ids 7 and 9.
  const auto give = [&](const BossReward& reward, uint64_t userId) {
    if (reward) {
      reward->set_user_id(userId);
      shared.push_back(reward);
    }
  };
  // Read before ShowTeam below, which refills the slots.
  for (const auto& slot : view->CaptainView().CaptainSlots()) {
    give(slot->BossRewardInfo(), team.Captain()->UserId());
  }
  for (const auto& slot : view->AssistantsView().AssistantSlots()) {
    give(slot->BossRewardInfo(), slot->OwnerId());
  }
  BossInstanceController::UserRewards rewards;
  for (const auto& reward : shared) {
    const auto each = std::make_shared<DistributeRewardsCmd::UserReward>();
    each->set_user_id(reward->user_id());
    each->set_boss_reward_id(reward->reward_id());
    rewards.push_back(Shared<DistributeRewardsCmd::UserReward>(each));
  }
  // With the boss his treasure goes, too: then the server only refuses.
  if (!Model()->IsEnded()) {
    // Shown as shared without waiting for the answer; HandleShared then requests the team again.
    _teamAndRewardsData->SetRawRewards(shared);
    ShowTeam();
  }
  // Refused, or without what nobody has got: the server knows what has become of them.
  Controller()
      ->DistributeRewards(team.TeamId(), rewards)
      ->AddResultHandler({this, &BossRewardingWindowMediator::HandleShared});
}

}  // namespace boss
