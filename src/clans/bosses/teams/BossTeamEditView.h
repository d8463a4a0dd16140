#pragma once

#include <deque>

#include "clans/bosses/AbstractBossWindowView.h"
#include "clans/bosses/teams/BossTeamView.h"
#include "clans/bosses/teams/BossUserListItemView.h"
#include "clans/bosses/teams/UserDataSortControlView.h"
#include "engine/ui/Button.h"
#include "engine/ui/ListStore.h"

namespace boss {

/// A row of players; the last one may have free places.
class BossPossibleAssistantsRow final : public Component {
 public:
  size_t Count() const { return _assistantViews.Count(); }
  void SetUsers(const std::vector<Ref<UserData>>& users);

  Event<const Ref<UserData>&> ClickedEvent;

  void Awake() override;

 private:
  void HandleClicked(const Ref<UserData>& user) { ClickedEvent(user); }

  AuthoredList<BossUserListItemView> _assistantViews{"_assistantViews"};
};

/// Whom the captain could ask, any number of them.
class BossTeamEditListAdapter final : public ScrollList {
 public:
  void SetItems(const std::vector<Ref<UserData>>& users);
  void Clear() { _rows.ResetItems({}); }

  Event<const Ref<UserData>&> ClickedEvent;

  void OnDestroy() override;

 private:
  Ref<ListHolder> CreateViewsHolder(int index) override;
  void UpdateViewsHolder(ListHolder& holder) override;
  void HandleClicked(const Ref<UserData>& user) { ClickedEvent(user); }

  ListStore<std::vector<Ref<UserData>>> _rows{*this};
};

/// The captain chooses his helpers.
class BossTeamEditView final : public AbstractBossWindowView {
 public:
  BossTeamView& TeamView() const { return *_teamView; }
  Button& ConfirmButton() const { return *_confirmButton; }
  Button& CancelButton() const { return *_cancelButton; }
  BossTeamEditListAdapter& ListAdapter() const { return *_listAdapter; }
  UserDataSortControlView& SortControl() const { return *_sortControl; }

  /// The boss looks on.
  void ShowBoss(const BossInfo& info);

  /// Raised when he is done.
  Event<> ExitEditModeEvent;

 private:
  Ref<IViewMediator<>> CreateMediator(const BossInstance& instance) override;

  Authored<BossTeamView> _teamView{"_teamView"};
  Authored<Button> _confirmButton{"_confirmButton"};
  Authored<BossTeamEditListAdapter> _listAdapter{"_listAdapter"};
  Authored<UserDataSortControlView> _sortControl{"_sortControl"};
  Authored<Button> _cancelButton{"_cancelButton"};
  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
};

/// Changes a copy of the team. When the captain confirms, it asks for what differs, one after the other.
class BossTeamEditViewMediator final : public BossWindowViewMediator<BossTeamEditView> {
 public:
  using BossWindowViewMediator<BossTeamEditView>::AbstractCozyViewMediator;

 private:
  struct Change {
    enum { ADD, REMOVE } Type;
    uint64_t UserId;
  };

  void SetupView(const Ref<BossTeamEditView>& view) override;
  void CopyTeam();
  void RequestUsers(const std::vector<uint64_t>& userIds);
  void HandleUsers(int64_t index, const std::vector<Ref<UserData>>& users);
  void HandleLoggedInAgain();
  void ShowPossible();
  void ShowTeam();

  void Take(const Ref<UserData>& user);
  void SendAway(const Ref<TeamAssistantData>& assistant);

  void Confirm();
  void RequestNextChange();
  void HandleChanged(uint64_t userId);
  void HandleTeamChanged();
  void Close();

  Ref<TeamData> _temporaryTeamData;
  std::vector<Ref<UserData>> _possibleAssistantsUserData;
  bool _arePossibleKnown = false;
  /// Those still to be asked for; the first one is under way.
  std::deque<Change> _changes;
};

}  // namespace boss
