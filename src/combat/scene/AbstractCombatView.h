#pragma once

#include "combat/animations/ICombatAnimation.h"
#include "combat/field/GameFieldComponent.h"
#include "combat/panels/CombatSpellButton.h"
#include "combat/panels/ICombatPLayerView.h"
#include "combat/panels/ICombatSpellDisplay.h"
#include "combat/scene/CombatGameOverView.h"
#include "combat/scene/CombatViews.h"
#include "combat/scene/CombatWaitingWindow.h"
#include "combat/scene/ITurnStatePointer.h"
#include "combat/scene/StartCombatBuilder.h"
#include "engine/scene/Authored.h"

class CombatModel;
class Image;
class SkillsInfoVisibilityHandler;
class StoneDestroyVFX;

/// What a fight's scene shows; its mediator drives it. In its `Start` it hands itself to the fight that the
/// scene was loaded for.
class AbstractCombatView : public Component {
 public:
  using GameOverShown = Callback<void(const Ref<CombatGameOverView>&)>;

  GameFieldComponent& GameField() const { return *_gameField; }
  virtual ITurnStatePointer& TurnStatePointer() const;
  /// Where animations play over the whole screen.
  virtual SceneObject& ScreenAnimationContainer() const { return *_screenAnimationContainer; }
  CombatEventsToast& EventsToast() const { return *_combatEventsToast; }
  CombatGameOverView& GameOverView() const { return *_gameOverView; }
  ICombatSpellDisplay& SpellsDisplay() const { return *_spells; }

  /// None, with a warning, if all places are taken.
  Ref<CombatSpellButton> AddSpell(const Ref<CombatSpellData>& spell);
  virtual void ResetSpells();
  const std::vector<Ref<CombatSpellButton>>& Spells() const { return _buttons; }
  /// Of a spell without a button, the first one; none if there are none at all.
  Ref<CombatSpellButton> GetSpell(const Ref<CombatSpellData>& spell) const;
  /// Throws if nobody shows him.
  virtual Ref<ICombatPLayerView> GetPlayer(const Ref<CombatPlayer>& player) const;
  /// None, with a warning, if nobody shows him.
  Ref<ICombatPLayerView> TryGetPlayer(const Ref<CombatPlayer>& player) const;

  /// The effect for destroyed stones; none if there is none for them.
  Ref<ICombatAnimationContent> TryGetVFX(const std::vector<Ref<StoneComponent>>& stones, bool isMyTurn) const;
  void SetVFXThemeSkin(const Ref<Sprite>& skin, const Ref<Sprite>& glow);
  virtual void HideHint();
  /// `shown` gets the result's view once it can be seen.
  virtual void ShowGameOver(const Ref<CombatModel>& model, const Ref<GameOverData>& gameOver,
                            GameOverShown shown);

  Event<const Ref<CombatSpellData>&> OnSpellClick;

  void Start() override;

 protected:
  /// The first free button of `display`, which shows the spell from then on.
  Ref<CombatSpellButton> AddSpell(const Ref<CombatSpellData>& spell, const ICombatSpellDisplay& display);
  virtual Ref<CombatGameOverView> ShowGameOverView(const Ref<GameOverData>& gameOver,
                                                   const Ref<CombatModel>& model);

 private:
  void HandleSpellClicked(const Ref<CombatSpellData>& spell) { OnSpellClick(spell); }

  Authored<GameFieldComponent> _gameField{"gameField"};
  Authored<ITurnStatePointer> _turnStatePointer{"_turnStatePointer"};
  Authored<ICombatSpellDisplay> _spells{"_spells"};
  Authored<SceneObject> _screenAnimationContainer{"_screenAnimationContainer"};
  Authored<CombatEventsToast> _combatEventsToast{"_combatEventsToast"};
  /// Not every mode has a result to show.
  Authored<CombatGameOverView> _gameOverView{"_gameOverView", Field::MAY_MISS};
  Authored<StoneDestroyVFX> _stoneDestroyVFX{"_stoneDestroyVFX", Field::MAY_MISS};
  std::vector<Ref<CombatSpellButton>> _buttons;
};

/// The scene of a fight of two: the player's side on the left, the other one on the right.
class OneOnOneCombatView : public AbstractCombatView {
 public:
  ICombatPLayerView& LeftPlayerView() const { return *_leftPlayerView; }
  ICombatPLayerView& RightPlayerView() const { return *_rightPlayerView; }
  ICombatSpellDisplay& ElixirDisplay() const { return *_elixirs; }
  ::SkillsInfoVisibilityHandler& SkillsInfoVisibilityHandler() const { return *_skillsInfoVisibilityHandler; }
  StartCombatBuilder& StartupUITweenBuilder() const { return *_startCombatBuilder; }
  PlayerChatBubble& LeftPlayerChat() const { return *_leftPlayerChat; }
  PlayerChatBubble& RightPlayerChat() const { return *_rightPlayerChat; }
  /// Lies over the field behind the result.
  Image& BackShadeSprite() const { return *_backShade; }

  Ref<CombatSpellButton> AddElixir(const Ref<CombatSpellData>& spell);
  Ref<ICombatPLayerView> GetPlayer(const Ref<CombatPlayer>& player) const override;
  void ShowGameOver(const Ref<CombatModel>& model, const Ref<GameOverData>& gameOver,
                    GameOverShown shown) override;

 protected:
  /// With the price of another fight, if the mode offers one.
  Ref<CombatGameOverView> ShowGameOverView(const Ref<GameOverData>& gameOver,
                                           const Ref<CombatModel>& model) override;
  virtual void ShowOpponentDeath(ICombatPLayerView& player);

 private:
  void HandleShaded(const Ref<CombatModel>& model, const Ref<GameOverData>& gameOver,
                    const GameOverShown& shown);

  /// They give way to the result.
  AuthoredList<SceneObject> _hideInstantElements{"_hideInstantElements"};
  Authored<ICombatPLayerView> _leftPlayerView{"leftPlayerView"};
  Authored<ICombatPLayerView> _rightPlayerView{"rightPlayerView"};
  Authored<::SkillsInfoVisibilityHandler> _skillsInfoVisibilityHandler{"_skillsInfoVisibilityHandler"};
  Authored<ICombatSpellDisplay> _elixirs{"_elixirs"};
  Authored<StartCombatBuilder> _startCombatBuilder{"_startCombatBuilder"};
  Authored<PlayerChatBubble> _leftPlayerChat{"_leftPlayerChat"};
  Authored<PlayerChatBubble> _rightPlayerChat{"_rightPlayerChat"};
  Authored<Image> _backShade{"BackShadeSprite"};
};
