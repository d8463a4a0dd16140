#pragma once

#include "combat/field/FieldHints.h"
#include "combat/panels/CombatSpellButton.h"
#include "combat/scene/AbstractCombatView.h"

class GameAssetViewSpriteRenderer;
class InIdleOutSkeletalAnimation;

/// A cell of the field that glows as long as it is active.
class TurnHintCell final : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override { _pulse.Kill(); }

 private:
  Authored<CellMark> _mark{"_mark"};
  Tween _pulse;
};

/// Points at a spell as long as it can be cast.
class TutorialCombatSpellButton final : public CombatSpellButtonV2 {
  void HandleEnabledChanged() override;

  Authored<SceneObject> _clickOnSpellint{"_clickOnSpellint"};
};

/// The fight in the scene of the first session, which shows it as long as it is active. It hands itself to
/// the game's `ITutorialManager`.
class TutorialCombatView final : public OneOnOneCombatView {
 public:
  /// Lets two cells glow until the player touches the field.
  void ShowTurnHint(FieldCell from, FieldCell to);
  void HideHint() override;
  /// What the player sees of his victory; some scenes show none.
  Ref<InIdleOutSkeletalAnimation> ResultAnimation() const;

  void OnEnable() override;
  void OnDisable() override;
  void Start() override;
  void OnDestroy() override;

 protected:
  Ref<CombatGameOverView> ShowGameOverView(const Ref<GameOverData>& gameOver,
                                           const Ref<CombatModel>& model) override;
  void ShowOpponentDeath(ICombatPLayerView& player) override;

 private:
  void SetOtherPartsActive(bool isActive);

  /// What belongs to the fight and stands elsewhere in the scene.
  AuthoredList<SceneObject> _otherViewParts{"_otherViewParts"};
  /// One for each cell, row by row from the lowest.
  AuthoredList<SceneObject> _turnHintCells{"_turnHintCells"};
  Authored<GameAssetViewSpriteRenderer> _opponentView{"_opponentView"};
  Authored<InIdleOutSkeletalAnimation> _resultAnimation{"_resultAnimation", Field::MAY_MISS};
};
