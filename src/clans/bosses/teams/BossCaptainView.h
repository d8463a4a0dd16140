/*
 * Joins the boss, the player's team and the edit view on one page, with a mediator that moves it
 * between its states. The view hands out its parts; the mediator fills them from the model and
 * returns to the default state when the edit view says that editing is over.
 */
#pragma once

#include "clans/bosses/AbstractBossWindowView.h"
#include "clans/bosses/BossInfoView.h"
#include "clans/bosses/teams/BossTeamEditView.h"
#include "clans/bosses/teams/BossTeamView.h"
#include "ui/states/ComponentWithStates.h"

namespace boss {

// UNKNOWN_STATE lasts until the team is prepared; DEFAULT_STATE and EDIT_STATE then alternate.
enum class BossCaptainViewState { UNKNOWN_STATE, DEFAULT_STATE, EDIT_STATE };

class BossCaptainViewStateController final : public ComponentWithStates<BossCaptainViewState> {};

/// Where the player attacks the boss, and sees his own team.
class BossCaptainView final : public AbstractBossWindowView {
 public:
  BossTeamView& TeamView() const { return *_teamView; }
  BossCaptainViewStateController& StateController() const { return *_stateController; }
  BossTeamEditView& TeamEditView() const { return *_teamEditView; }
  // Spelled with boss:: because the method of the same name hides the type inside the class.
  boss::BossInfoView& BossInfoView() const { return *_bossInfoView; }

  void Init(const Ref<BossInstance>& instance) override;

 private:
  Ref<IViewMediator<>> CreateMediator(const BossInstance& instance) override;

  Authored<BossTeamView> _teamView{"_teamView"};
  Authored<BossCaptainViewStateController> _stateController{"_stateController"};
  Authored<BossTeamEditView> _teamEditView{"_teamEditView"};
  Authored<boss::BossInfoView> _bossInfoView{"_bossInfoView"};
};

class BossCaptainViewMediator final : public BossWindowViewMediator<BossCaptainView> {
 public:
  using BossWindowViewMediator<BossCaptainView>::AbstractCozyViewMediator;

  void Dispose() override;

 private:
  void SetupView(const Ref<BossCaptainView>& view) override;
  Task<> Prepare();
  void Show();
  void TrySelectLastSavedOptionAndVariant();
  void ShowHealth() { View()->BossInfoView().ShowHealth(*Model()); }
  void ShowAttackable() { View()->BossInfoView().ShowAttackable(*Model()); }
  // MyTeam may be null, as when the team has fallen apart, and is handed on as it is.
  void ShowTeam() { View()->TeamView().SetTeamInfoData(Model()->MyTeam()); }
  void Attack(const Ref<BossAttackOption>& option, const Ref<BossAttackOptionVariant>& variant);
  void HandleAssistantClicked(const Ref<TeamAssistantData>& assistant);
  /// A team that has fallen apart has to be made anew before it.
  Task<> EditTeam();
  void HandleEdited() { View()->StateController().SetCurrentState(BossCaptainViewState::DEFAULT_STATE); }

  // Prepare at first, later the latest EditTeam; empty again after Dispose.
  Ref<Routine> _routine;
};

}  // namespace boss
