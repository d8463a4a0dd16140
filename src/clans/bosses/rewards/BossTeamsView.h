#pragma once

#include "clans/bosses/BossWindow.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "ui/elements/LevelCounter.h"
#include "ui/lists/RecordList.h"
#include "views/players/UserView.h"

namespace boss {

/// A helper in a row of teams, or nobody.
class BossTeamMemberView final : public Component {
 public:
  void SetTeamMember(const Ref<LateUser>& value);

  void OnDestroy() override { _teamMember = nullptr; }

 private:
  void ShowUser();

  Authored<players::UserView> _userView{"_userView"};
  Authored<LevelCounter> _levelCounter{"_levelCounter"};
  Ref<LateUser> _teamMember;
};

/// What can be done with a team's rewards.
enum class BossTeamState { UNKNOWN, HUNTING, NOBODY_TO_SHARE_WITH, TO_SHARE, SHARED };

/// A team that the player has led. Its button opens the rewards.
class BossTeamsListItemView final : public RecordRow<Ref<TeamRewardData>> {
  void ApplyArgs() override;
  BossTeamState State() const;

  Authored<Text> _label{"_label"};
  AuthoredList<BossTeamMemberView> _teamMembers{"_teamMembers"};
  AuthoredStates<BossTeamState> _parts{"_parts"};
};

class BossTeamsListAdapter final : public RecordList<Ref<TeamRewardData>, BossTeamsListItemView> {};

/// The player's own teams against this boss.
class BossTeamsView final : public AbstractBossWindowView {
 public:
  BossTeamsListAdapter& ListAdapter() const { return *_listAdapter; }
  /// Few of them leave no empty panel below the hoard.
  void ShowTeams(const std::vector<Ref<TeamRewardData>>& teams);
  BossPossibleEmptyWindowStateController& StateController() const { return *_stateController; }

 private:
  Ref<IViewMediator<>> CreateMediator(const BossInstance& instance) override;

  Authored<BossTeamsListAdapter> _listAdapter{"_listAdapter"};
  Authored<LayoutElement> _panel{"_panel"};
  Authored<BossPossibleEmptyWindowStateController> _stateController{"_stateController"};
};

class BossTeamsViewMediator final : public BossWindowViewMediator<BossTeamsView> {
 public:
  using BossWindowViewMediator<BossTeamsView>::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BossTeamsView>& view) override;
  void Request();
  void HandleTeams(uint64_t captainId, const std::vector<Ref<TeamRewardData>>& teams);
  void ShowRewards(const Ref<TeamRewardData>& team);

  /// Only they have something to share.
  std::vector<uint64_t> _teamIdsWithAssistants;
};

}  // namespace boss
