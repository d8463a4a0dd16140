/*
 * Lets the captain rearrange a copy of his team and sends the differences once he confirms. Take
 * and SendAway move people between _temporaryTeamData and the list of possible helpers without
 * telling the controller. Confirm compares the copy with the model's team and fills _changes,
 * which is worked off one request at a time: each reply comes to HandleChanged, which starts the
 * next. When the queue is empty, or on cancel, Close leaves the edit mode. MyTeam must exist when
 * the mediator is set up.
 */
#include "clans/bosses/teams/BossTeamEditView.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/ModBoss.pb.h"

COMPONENT(boss::UserDataSortControlView);
COMPONENT(boss::BossPossibleAssistantsRow);
COMPONENT(boss::BossTeamEditListAdapter);
COMPONENT(boss::BossTeamEditView);

using protocol::boss::TeamInfo;

namespace boss {
namespace {

// Row is found by CollectViews, so it can be used only after Init.
class RowHolder final : public ListHolder {
 public:
  Ref<BossPossibleAssistantsRow> Row;

 private:
  void CollectViews() override { Row = Root().Get<BossPossibleAssistantsRow>(); }
};

}  // namespace

// Whom he could ask

void BossPossibleAssistantsRow::Awake() {
  for (const auto& view : _assistantViews.All()) {
    Listen(view, &BossUserListItemView::ClickedEvent, {this, &BossPossibleAssistantsRow::HandleClicked});
  }
}

void BossPossibleAssistantsRow::SetUsers(const std::vector<Ref<UserData>>& users) {
  const auto views = _assistantViews.All();
  // Rows are filled again and again, so surplus views are emptied and hidden: with three views and
  // two users, the third one.
  for (size_t i = 0; i < views.size(); ++i) {
    views[i]->SetUserData(i < users.size() ? users[i] : Ref<UserData>());
    views[i]->GetObject().SetActive(i < users.size());
  }
}

void BossTeamEditListAdapter::SetItems(const std::vector<Ref<UserData>>& users) {
  // The size of a row is read off the template. Seven users at three per row give rows of 3, 3 and
  // 1.
  const size_t perRow = RowTemplate().Get<BossPossibleAssistantsRow>()->Count();
  std::vector<std::vector<Ref<UserData>>> rows;
  for (const auto& user : users) {
    if (rows.empty() || rows.back().size() == perRow) {
      rows.emplace_back();
    }
    rows.back().push_back(user);
  }
  _rows.ResetItems(std::move(rows));
}

Ref<ListHolder> BossTeamEditListAdapter::CreateViewsHolder(int index) {
  const auto holder = Make<RowHolder>();
  holder->Init(RowTemplate(), Content(), index);
  // Clicks pass from the item to its row and on to the list, whose own event the mediator listens
  // to.
  holder->Row->ClickedEvent += {this, &BossTeamEditListAdapter::HandleClicked};
  return holder;
}

void BossTeamEditListAdapter::UpdateViewsHolder(ListHolder& holder) {
  static_cast<RowHolder&>(holder).Row->SetUsers(_rows[holder.ItemIndex()]);
}

void BossTeamEditListAdapter::OnDestroy() {
  ScrollList::OnDestroy();
  Clear();
}

// The copy

Ref<IViewMediator<>> BossTeamEditView::CreateMediator(const BossInstance& instance) {
  return Make<BossTeamEditViewMediator>(instance.Model(), instance.Events(), instance.Controller());
}

void BossTeamEditView::ShowBoss(const BossInfo& info) {
  _teamView->SetBossInfo(info);
  _avatar->SetAssetId(info.FigureAssetId());
}

void BossTeamEditViewMediator::SetupView(const Ref<BossTeamEditView>& view) {
  using Self = BossTeamEditViewMediator;
  const auto events = Events();
  Listen(events, &BossInstanceEvents::PossibleAssistantsReceivedEvent, {this, &Self::RequestUsers});
  Listen(events, &BossInstanceEvents::AssistantInvitedEvent, {this, &Self::HandleChanged});
  Listen(events, &BossInstanceEvents::AssistantKickedEvent, {this, &Self::HandleChanged});
  Listen(events, &BossInstanceEvents::AssistantInviteOrKickErrorEvent, {this, &Self::HandleChanged});
  Listen(events, &BossInstanceEvents::TeamInfoChangedEvent, {this, &Self::HandleTeamChanged});
  Listen(events, &BossInstanceEvents::LoggedInAgainEvent, {this, &Self::HandleLoggedInAgain});
  Listen(view->ListAdapter(), &BossTeamEditListAdapter::ClickedEvent, {this, &Self::Take});
  Listen(view->TeamView(), &BossTeamView::AssistantClickedEvent, {this, &Self::SendAway});
  Listen(view->ConfirmButton(), &Button::ClickedEvent, {this, &Self::Confirm});
  Listen(view->CancelButton(), &Button::ClickedEvent, {this, &Self::Close});
  Listen(view->SortControl(), &UserDataSortControlView::ComparerChangedEvent, {this, &Self::ShowPossible});
  CopyTeam();
  view->ShowBoss(*Model()->BossInfo());
  ShowTeam();
  // Asked for last, when the listeners and the copy are ready: HandleUsers reads the copy.
  Controller()->RequestPossibleMercenaries();
}

void BossTeamEditViewMediator::CopyTeam() {
  const auto& team = *Model()->MyTeam();
  // A message of its own, so that changes to the copy leave the model's team alone.
  const auto copy = std::make_shared<TeamInfo>(*team.RawTeamInfo());
  // Writes in the time that is left now. The cast widens before the multiplication: 3,000,000
  // times 1000 would not fit into 32 bits.
  copy->set_timeout_backtimer(static_cast<int64_t>(team.TimeoutBacktimer()->Backtime()) * 1000);
  _temporaryTeamData = Make<TeamData>(copy, Model()->BossInfo(), *Model()->User());
  // The copied message doesn't bring these two along, so they are carried over one by one.
  _temporaryTeamData->CaptainsCount = team.CaptainsCount;
  _temporaryTeamData->SetCaptainRating(team.CaptainRating());
}

void BossTeamEditViewMediator::ShowTeam() { View()->TeamView().SetTeamInfoData(_temporaryTeamData); }

void BossTeamEditViewMediator::RequestUsers(const std::vector<uint64_t>& userIds) {
  std::vector<uint64_t> others;
  std::ranges::copy_if(userIds, std::back_inserter(others), [this](uint64_t id) {
    return id != Model()->User()->UserId() && !Model()->MyTeam()->GetAssistantById(id);
  });
  if (others.empty()) {
    // Nobody to look up is an answer too: it marks the candidates as known and draws an empty
    // list.
    HandleUsers({}, {});
    return;
  }
  const auto caches = Game::Instance()->Get<CacheManager>();
  caches->GetEndOfFrameCacheRequestAccumulator(caches->UsersBasic())
      ->GetData({this, &BossTeamEditViewMediator::HandleUsers}, others);
}

void BossTeamEditViewMediator::HandleUsers(int64_t, const std::vector<Ref<UserData>>& users) {
  // The users may arrive after the page has closed.
  if (View()) {
    _arePossibleKnown = true;
    _possibleAssistantsUserData = users;
    // Some were taken into the copy meanwhile.
    std::erase_if(_possibleAssistantsUserData,
                  [this](const auto& user) { return _temporaryTeamData->GetAssistantById(user->UserId()); });
    ShowPossible();
  }
}

void BossTeamEditViewMediator::HandleLoggedInAgain() {
  // Those who are known stay: among them are some whom the player has sent away.
  if (!_arePossibleKnown) {
    Controller()->RequestPossibleMercenaries();
  }
}

void BossTeamEditViewMediator::ShowPossible() {
  SortGameData(_possibleAssistantsUserData, *View()->SortControl().SelectedFilter(),
               [](const auto& user) { return user->UserInfo().get(); });
  View()->ListAdapter().SetItems(_possibleAssistantsUserData);
}

void BossTeamEditViewMediator::Take(const Ref<UserData>& user) {
  if (!user || !_temporaryTeamData->HasEmptySlots()) {
    return;
  }
  // Holds the user itself, as the reference may lead into the lists that are rebuilt below.
  const Ref<UserData> taken = user;
  const auto team = std::make_shared<TeamInfo>(*_temporaryTeamData->RawTeamInfo());
  // Someone sent away and taken back gets his earlier entry again, with all it holds; a newcomer's
  // has only the user info.
  if (const auto known = Model()->MyTeam()->GetAssistantById(taken->UserId())) {
    *team->add_mercenaries() = *known->RawMercenaryInfo();
  } else {
    *team->add_mercenaries()->mutable_user_info() = *taken->UserInfo();
  }
  _temporaryTeamData->SetRawTeamInfo(Shared<TeamInfo>(team));
  std::erase(_possibleAssistantsUserData, taken);
  ShowTeam();
  ShowPossible();
}

void BossTeamEditViewMediator::SendAway(const Ref<TeamAssistantData>& assistant) {
  // Null stands for an empty place in the team.
  if (!assistant) {
    return;
  }
  const Ref<UserData> user = assistant->UserData();
  const auto team = std::make_shared<TeamInfo>(*_temporaryTeamData->RawTeamInfo());
  auto& mercenaries = *team->mutable_mercenaries();
  const auto found = std::ranges::find(mercenaries, user->UserId(),
                                       [](const auto& each) { return each.user_info().user_id(); });
  if (found != mercenaries.end()) {
    mercenaries.erase(found);
  }
  _temporaryTeamData->SetRawTeamInfo(Shared<TeamInfo>(team));
  _possibleAssistantsUserData.push_back(user);
  ShowTeam();
  ShowPossible();
}

// What differs

void BossTeamEditViewMediator::Confirm() {
  // A queue that isn't empty means that an earlier confirmation is still being carried out; a
  // second click must not queue the changes twice.
  if (!_changes.empty()) {
    return;
  }
  const auto& before = *Model()->MyTeam();
  // If the team was A and B and the copy is B and C, then C is queued to be added and A to be
  // removed, while B needs no request.
  for (const auto& assistant : _temporaryTeamData->Assistants()) {
    if (!before.GetAssistantById(assistant->UserId())) {
      _changes.push_back({Change::ADD, assistant->UserId()});
    }
  }
  for (const auto& assistant : before.Assistants()) {
    if (!_temporaryTeamData->GetAssistantById(assistant->UserId())) {
      _changes.push_back({Change::REMOVE, assistant->UserId()});
    }
  }
  RequestNextChange();
}

void BossTeamEditViewMediator::RequestNextChange() {
  // Also the way out when nothing was changed.
  if (_changes.empty()) {
    Close();
  } else if (_changes.front().Type == Change::ADD) {
    Controller()->InviteAssistant(_changes.front().UserId);
  } else {
    Controller()->KickAssistant(_changes.front().UserId);
  }
}

void BossTeamEditViewMediator::HandleChanged(uint64_t userId) {
  // The front stays until it is answered, so events about others, such as a helper removed through
  // the menu, don't advance the queue. An error counts as an answer too: that change is given up
  // and the next one is tried.
  if (!_changes.empty() && _changes.front().UserId == userId) {
    _changes.pop_front();
    RequestNextChange();
  }
}

void BossTeamEditViewMediator::HandleTeamChanged() {
  // It has gone home, or the boss has fallen: there is nothing left to change.
  if (!Model()->MyTeam()) {
    Close();
  }
}

void BossTeamEditViewMediator::Close() {
  // ExitEditModeEvent makes the page leave the edit state, which may dispose this mediator; alive
  // and view keep both until the end of the method.
  const Ref<Object> alive(this);
  const auto view = View();
  view->ListAdapter().Clear();
  view->ExitEditModeEvent();
}

}  // namespace boss
