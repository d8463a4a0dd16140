#pragma once

#include "clans/bosses/BossWindow.h"
#include "clans/bosses/teams/BossTeamView.h"
#include "clans/bosses/teams/UserDataSortControlView.h"
#include "engine/ui/Button.h"
#include "ui/lists/RecordList.h"
#include "views/players/PlayerRow.h"

namespace boss {

/// A captain who would like the player in his team, for as long as he waits.
class BossInviteItemView final : public RecordRow<Ref<BossInviteData>> {
  void ApplyArgs() override;
  void ShowCaptain() { _captain->SetUser(Record()->Captain->User()); }

  Authored<PlayerRow> _captain{"_captain"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
};

class BossInvitesListAdapter final : public RecordList<Ref<BossInviteData>, BossInviteItemView> {};

/// Who has invited the player, and the team of the chosen captain.
class BossInvitesView final : public AbstractBossWindowView {
 public:
  BossInvitesListAdapter& ListAdapter() const { return *_listAdapter; }
  /// The chosen captain's team. The buttons that accept or refuse his invitation stand in it, so that nobody
  /// joins a team that he doesn't see.
  BossTeamView& TeamView() const { return *_bossTeamView; }
  BossPossibleEmptyWindowStateController& StateController() const { return *_stateController; }
  UserDataSortControlView& SortControl() const { return *_sortControl; }
  Button& AcceptButton() const { return *_acceptButton; }
  Button& RefuseButton() const { return *_refuseButton; }
  /// One button stands beside the list, one in place of an empty list.
  const AuthoredList<Button>& BuyLicenceButtons() const { return _buyLicenceButtons; }

  void ShowLicences(const std::string& text);
  /// Draws the boss whom the team would fight, beside the list.
  void ShowBoss(const BossInfo& info);

 private:
  Ref<IViewMediator<>> CreateMediator(const BossInstance& instance) override;

  Authored<BossInvitesListAdapter> _listAdapter{"_listAdapter"};
  Authored<BossTeamView> _bossTeamView{"_bossTeamView"};
  Authored<BossPossibleEmptyWindowStateController> _stateController{"_stateController"};
  AuthoredList<GameAssetViewRawImage> _avatars{"_avatars"};
  AuthoredList<Text> _licenceInfoLabels{"_licenceInfoLabels"};
  Authored<UserDataSortControlView> _sortControl{"_sortControl"};
  AuthoredList<Button> _buyLicenceButtons{"_buyLicenceButtons"};
  Authored<Button> _acceptButton{"_acceptButton"};
  Authored<Button> _refuseButton{"_refuseButton"};
};

class BossAssistantViewMediator final : public BossWindowViewMediator<BossInvitesView> {
 public:
  using BossWindowViewMediator<BossInvitesView>::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BossInvitesView>& view) override;

  void ShowInvites();
  void SortInvites();
  void HandleSortChanged();
  void HandleSelected(const Ref<BossInviteData>& invite);
  void ShowTeam(const Ref<TeamData>& team);

  void Accept();
  void Refuse();
  void AwaitAnswer(const Ref<OpToken<>>& token);
  void HandleAnswered() { _isAnswering = false; }
  void HandleLoggedInAgain();

  void ShowLicences();
  void OfferLicence();
  void BuyLicence();

  bool _isAnswering = false;
};

}  // namespace boss
