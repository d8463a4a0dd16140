/*
 * Declares the scene for a fight of two squads, with a template, rows and a stage for each side
 * and a plate for the result. The base asks it for a panel per player and it chooses the side, so
 * callers need not know the layout. The parts marked as authored are bound by the name given to
 * them.
 */
#pragma once

#include "combat/scene/AbstractTeamCombatView.h"
#include "competition/vortex/VortexCombatModel.h"
#include "ui/assets/GameImage.h"

class CultWhitBackground;
class LevelView;
class RankView;
class SquadStage;
class Toggle;
class VortexCombatPlayerView;

/// The scene of two squads: the player's on the left, the other one on the right.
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
  // Picks side, row and stage, but leaves the panel without its player; Init has to follow.
  Ref<ICombatPLayerView> CreatePlayerView(const Ref<VortexCombatPlayer>& player) override;

 private:
  // Fills the result plate and switches it on as its last step, so it never appears half filled.
  void ShowMyPlayer(const CombatPlayer& player, const Dicts& dicts, bool isWin);

  Template<VortexCombatPlayerView> _mySidePlayerTemplate{"_mySidePlayerTemplate"};
  Template<VortexCombatPlayerView> _otherSidePlayerTemplate{"_otherSidePlayerTemplate"};
  // Rows, of which the next one is used when one is full.
  AuthoredList<SceneObject> _leftSidePlayers{"_leftSidePlayers"};
  AuthoredList<SceneObject> _rightSidePlayers{"_rightSidePlayers"};
  // Number of panels a row takes before the next row is used.
  Authored<int> _rowSize{"_rowSize", 4};
  // Scale of the first row while it is not full. With a row size of 4 it applies to one, two or
  // three panels; the fourth brings the row back to 1.
  Authored<float> _fewScale{"_fewScale", 1.3f};
  // Figures stand here, apart from the panels: the left stage is for the user's squad, the right
  // one for its opponents.
  Authored<SquadStage> _leftStage{"_leftStage"};
  Authored<SquadStage> _rightStage{"_rightStage"};
  Authored<Toggle> _showHideSkillsNumbersButton{"_showHideSkillsNumbersButton"};

  // The end.
  Authored<Image> _backShade{"_backShade"};
  Authored<SceneObject> _result{"_result"};
  Authored<GameRawImage> _avatar{"_avatar"};
  Authored<Text> _nickField{"_nickField"};
  Authored<LevelView> _level{"_level"};
  Authored<RankView> _rank{"_rank"};
  Authored<CultWhitBackground> _cultOnNickView{"_cultOnNickView"};
  Authored<Text> _opponentSquadNickField{"_opponentSquadNickField"};
};
