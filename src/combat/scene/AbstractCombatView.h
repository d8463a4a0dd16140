#pragma once

#include "combat/animations/ICombatAnimation.h"
#include "combat/field/GameFieldComponent.h"
#include "combat/panels/CombatSpellButton.h"
#include "combat/panels/ICombatPLayerView.h"
#include "combat/panels/ICombatSpellDisplay.h"
#include "combat/scene/CombatViews.h"
#include "combat/scene/ITurnStatePointer.h"

class CombatModel;
class SkillsInfoVisibilityHandler;

/// What a fight's scene shows; its mediator drives it. In its `Start` it hands itself to the fight that the
/// scene was loaded for.
class AbstractCombatView : public Component {
 public:
  using GameOverShown = Callback<void(const Ref<CombatGameOverView>&)>;

  GameFieldComponent& GameField() const;
  virtual ITurnStatePointer& TurnStatePointer() const;
  /// Where animations play over the whole screen.
  SceneObject& ScreenAnimationContainer() const;
  CombatEventsToast& EventsToast() const;
  CombatGameOverView& GameOverView() const;
  ICombatSpellDisplay& SpellsDisplay() const;

  /// None, with a warning, if all places are taken.
  Ref<CombatSpellButton> AddSpell(const Ref<CombatSpellData>& spell);
  virtual void ResetSpells();
  const std::vector<Ref<CombatSpellButton>>& Spells() const;
  /// Of a spell without a button, the first one; none if there are none at all.
  Ref<CombatSpellButton> GetSpell(const Ref<CombatSpellData>& spell) const;
  /// Throws if nobody shows him.
  virtual Ref<ICombatPLayerView> GetPlayer(const Ref<CombatPlayer>& player) const;

  /// The effect for destroyed stones; none if there is none for them.
  Ref<ICombatAnimationContent> TryGetVFX(const std::vector<Ref<StoneComponent>>& stones, bool isMyTurn) const;
  void SetVFXThemeSkin(const Ref<Sprite>& skin, const Ref<Sprite>& glow);
  virtual void HideHint();
  /// `shown` gets the result's view once it can be seen.
  virtual void ShowGameOver(const Ref<CombatModel>& model, const Ref<GameOverData>& gameOver,
                            GameOverShown shown);

  Event<const Ref<CombatSpellData>&> OnSpellClick;
};

/// The scene of a fight of two: the player's side on the left, the other one on the right.
class OneOnOneCombatView : public AbstractCombatView {
 public:
  ICombatPLayerView& LeftPlayerView() const;
  ICombatPLayerView& RightPlayerView() const;
  ICombatSpellDisplay& ElixirDisplay() const;
  ::SkillsInfoVisibilityHandler& SkillsInfoVisibilityHandler() const;
  StartCombatBuilder& StartupUITweenBuilder() const;
  PlayerChatBubble& LeftPlayerChat() const;
  PlayerChatBubble& RightPlayerChat() const;

  Ref<CombatSpellButton> AddElixir(const Ref<CombatSpellData>& spell);
  Ref<ICombatPLayerView> GetPlayer(const Ref<CombatPlayer>& player) const override;
  void ShowGameOver(const Ref<CombatModel>& model, const Ref<GameOverData>& gameOver,
                    GameOverShown shown) override;
};
