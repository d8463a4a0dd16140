#pragma once

#include "combat/scene/AbstractTeamCombatView.h"
#include "competition/vortex/VortexCombatModel.h"

class CultView;
class Toggle;
class VortexCombatPlayerView;

/// The scene of two squads: the player's on the left, the other one on the right. It has no elixirs.
class VortexCombatView : public AbstractTeamCombatView<VortexCombatPlayer> {
 public:
  Toggle& ShowHideSkillsNumbersButton() const { return *_showHideSkillsNumbersButton; }
  /// None if he isn't shown.
  Ref<VortexCombatPlayerView> PanelOf(const Ref<CombatPlayer>& player) const;

  Ref<ICombatPLayerView> GetPlayer(const Ref<CombatPlayer>& player) const override;
  void ShowGameOver(const Ref<CombatModel>& model, const Ref<GameOverData>& gameOver,
                    GameOverShown shown) override;

 protected:
  Ref<CombatGameOverView> ShowGameOverView(const Ref<GameOverData>& gameOver,
                                           const Ref<CombatModel>& model) override;
  Ref<ICombatPLayerView> CreatePlayerView(const Ref<VortexCombatPlayer>& player) override;

 private:
  Template<VortexCombatPlayerView> _mySidePlayerTemplate{"_mySidePlayerTemplate"};
  Template<VortexCombatPlayerView> _otherSidePlayerTemplate{"_otherSidePlayerTemplate"};
  Authored<SceneObject> _leftSidePlayers{"_leftSidePlayers"};
  Authored<SceneObject> _rightSidePlayers{"_rightSidePlayers"};
  Authored<Toggle> _showHideSkillsNumbersButton{"_showHideSkillsNumbersButton"};
};
