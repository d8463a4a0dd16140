#pragma once

#include "combat/core/GameOverData.h"
#include "ui/states/ComponentWithStates.h"

class Button;
class ButtonWithCost;
class InIdleOutSkeletalAnimation;
class FitHeight;
class IndexButtonBasic;
class RewardsRender;
class UserData;
namespace protocol {
class ResourceSet;
}

struct CombatGameOverViewArgs {
  Ref<::GameOverData> GameOverData;
  Ref<UserData> User;
  /// None if no further fight is offered.
  Shared<protocol::ResourceSet> NextCombatCost;
};

enum class CombatGameOverViewStates { UNKNOWN, DEFAULT, EMPTY };

/// The result of a fight, in its scene.
class CombatGameOverView : public ComponentWithStates<CombatGameOverViewStates> {
 public:
  virtual void Show(CombatGameOverViewArgs args);
  void Hide() { GetObject().SetActive(false); }
  const CombatGameOverViewArgs& Args() const { return _args; }
  IndexButtonBasic& ChestButton() const { return *_chestButton; }
  ButtonWithCost& RunCombatButton() const { return *_runCombatButton; }
  /// How many seconds later than usual the rewards come into sight.
  float RewardsDelay() const { return _rewardsDelay; }

  // True: the request was held back.

  Event<bool(const Ref<CombatGameOverView>&)> CloseRequestEvent;
  Event<bool(const Ref<CombatGameOverView>&)> NextCombatRequestEvent;

  void Awake() override;
  void OnDestroy() override { _args = {}; }

 protected:
  virtual Ref<InIdleOutSkeletalAnimation> CreateResultAnimation(const GameOverData& gameOver,
                                                                SceneObject& parent);

 private:
  void HandleCloseClicked();
  void HandleRunCombatClicked();
  /// The sign of the victory leaves the middle to the loot, once it has been seen.
  void MakeRoom(bool forLoot);
  void DealCards();

  /// What was won, and the buttons.
  Authored<SceneObject> _outcome{"_outcome"};
  Authored<FitHeight> _rewardsFrame{"_rewardsFrame"};
  Authored<RewardsRender> _rewardsBox{"_rewardsBox"};
  Authored<ButtonWithCost> _runCombatButton{"_runCombatButton"};
  Authored<Button> _closeButton{"_closeButton"};
  Authored<IndexButtonBasic> _chestButton{"_chestButton"};
  Authored<SceneObject> _animationContainer{"_animationContainer"};
  Template<InIdleOutSkeletalAnimation> _winAnimation{"_winAnimation"};
  Template<InIdleOutSkeletalAnimation> _loseAnimation{"_loseAnimation"};
  /// Of the amounts, in turn.
  Authored<std::vector<std::string>> _cardLooks{"_cardLooks", {}};
  CombatGameOverViewArgs _args;
  float _rewardsDelay = 0;
  bool _isNextRequested = false;
};
