/*
 * Declares a view that owns the buttons and a mediator that fills it and reacts to presses. The
 * view makes the mediator in Start and disposes of it in OnDestroy. In between, the mediator
 * changes the buttons through the view's public methods and hears of presses through
 * ButtonClickedEvent.
 */
#pragma once

#include <vector>

#include "data/tables/Row.h"
#include "framework/AbstractViewMediator.h"
#include "ui/assets/GameAnimatedButton.h"
#include "world/travel/WorldController.h"

namespace protocol::dic {
class IsleAnimationsDic;
}

namespace world {

class IsleAnimationButtonsViewMediator;

/// The shows that a player can pay for, on whichever player's isle he is: a button of the main screen for
/// each.
class IsleAnimationButtonsView final : public Component {
 public:
  using AnimationRow = Row<protocol::dic::IsleAnimationsDic>;

  Ref<GameAnimatedButton> AddButton(const AnimationRow& row);
  void RemoveAllButtons();
  // Switches the container as a whole, apart from the enabled state that cooldowns give each
  // button.
  void SetButtonAvailability(bool isAvailable) { _container->SetActive(isAvailable); }
  const std::vector<std::pair<AnimationRow, Ref<GameAnimatedButton>>>& Buttons() const { return _buttons; }

  Event<const AnimationRow&> ButtonClickedEvent;

  void Start() override;
  void OnDestroy() override;

 private:
  void HandleClicked(GameAnimatedButton& button);

  Template<GameAnimatedButton> _buttonTemplate{"_buttonTemplate"};
  Authored<SceneObject> _container{"_container"};
  // In the order of the table. The pairs lead from a pressed button to its row, and from a row's
  // cooldown to its button.
  std::vector<std::pair<AnimationRow, Ref<GameAnimatedButton>>> _buttons;
  // Empty until Start finds a World.
  Ref<IsleAnimationButtonsViewMediator> _mediator;
};

class IsleAnimationButtonsViewMediator final
    : public AbstractCozyViewMediator<WorldModel, WorldControllerEvents, WorldController,
                                      IsleAnimationButtonsView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<IsleAnimationButtonsView>& view) override;

  void Rebuild();
  void ShowCooldowns();
  void ValidateAvailability();
  /// 0 if it can begin.
  float CooldownSeconds(uint32_t animationId) const;
  void HandleClicked(const IsleAnimationButtonsView::AnimationRow& row);
};

}  // namespace world
