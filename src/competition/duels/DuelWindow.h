#pragma once

#include "combat/scene/TurnClock.h"
#include "competition/duels/DuelController.h"
#include "competition/duels/SkillsComparer.h"
#include "framework/AbstractViewMediator.h"
#include "ui/assets/GameAssetView.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/players/UserNickCultLevelExpView.h"
#include "views/requirements/RequirementsView.h"
#include "views/rewards/RewardsRender.h"

class DuelWindowArgs final : public BaseWindowArgs {
 public:
  DuelWindowArgs(Ref<DuelController> controller, ::DuelState state)
      : Controller(std::move(controller)), DuelState(state) {}

  Ref<DuelController> Controller;
  ::DuelState DuelState;
};

class DuelStates final : public ComponentWithStates<DuelState> {};

/// A player from head to foot, with who he is.
class MarshalUserView final : public Component {
 public:
  void Init(const Ref<UserData>& user, const Ref<UserManager>& userManager);

 private:
  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  Authored<UserNickCultLevelExpView> _userInfoBar{"_userInfoBar"};
};

/// Before a duel: who is stronger, what it brings, and what attacking costs; or, for whoever is attacked, how
/// long he may still buy himself out. He can't leave it before the duel is fought or paid off.
class DuelWindow final : public ClosableBaseWindow<DuelWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Duel/DuelWindow";

  DuelState State() const { return _duelStates->CurrentState(); }
  bool CheckForClose() override { return State() != DuelState::DEFENDER; }

  MarshalUserView& Player() const { return *_player; }
  MarshalUserView& Opponent() const { return *_opponent; }
  ::SkillsComparer& SkillsComparer() const { return *_skillsComparer; }
  SceneObject& LegendaryView() const { return *_legendaryView; }
  ButtonWithCost& ActionButton() const { return *_actionButton; }
  ::RewardsRender& RewardsRender() const { return *_rewardsRender; }
  RequirementsView& Requirements() const { return *_reqirements; }
  TurnClock& Timer() const { return *_timer; }

 private:
  void OnShow(DuelWindowArgs& args) override;

  Authored<MarshalUserView> _player{"_player"};
  Authored<MarshalUserView> _opponent{"_opponent"};
  Authored<::SkillsComparer> _skillsComparer{"_skillsComparer"};
  /// In its place, for an opponent whose skills are hidden.
  Authored<SceneObject> _legendaryView{"_legendaryView"};
  Authored<ButtonWithCost> _actionButton{"_actionButton"};
  Authored<::RewardsRender> _rewardsRender{"_rewardsRender"};
  Authored<RequirementsView> _reqirements{"_reqirements"};
  Authored<DuelStates> _duelStates{"_duelStates"};
  Authored<TurnClock> _timer{"_timer"};
};

class DuelViewMediator final
    : public AbstractCozyViewMediator<DuelModel, DuelEvents, DuelController, DuelWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<DuelWindow>& view) override;
  void HandleAction();
  void ShowDuel();
  void ShowSkills();
  void CloseView() { View()->Close(WindowCloseReason::unknown); }
  void HandleDuelOver();
};
