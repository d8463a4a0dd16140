#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Authored.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "ui/assets/GameAssetView.h"
#include "ui/states/ComponentWithStates.h"

class AudioController;
class Button;
class GraphicPointerView;
class MessageBubbleView;
class RegistrationView;
class ShapePointer;
class ToggleButton;
class TutorialCombatView;

/// What both fighters stand on. Each movement takes a second.
class PodiumTweens final : public Component {
 public:
  /// Both come to light, near to each other.
  void PlayFirst();
  /// They make room for the field between them.
  void PlaySecond() { Part(435); }
  void PlayThird() { Part(362); }
  void Scale(float scale);

 private:
  void Part(float distance);

  Authored<SceneObject> _leftTransform{"_leftTransform"};
  Authored<SceneObject> _rightTransform{"_rightTransform"};
  Authored<SpriteRenderer> _leftSprite{"_leftSprite"};
  Authored<SpriteRenderer> _rightSprite{"_rightSprite"};
};

/// The player's figure gets ready for a fight, and rests after it.
class TutorialGameLeftPlayerAnimation final : public Component {
 public:
  void ToBattle() { Play("idle_to_battle", "battle"); }
  void ToIdle() { Play("battle_to_idle", "1idle"); }

  void Awake() override;

 private:
  void Play(const std::string& change, std::string then);
  void HandleComplete();

  /// Follows the change; empty at rest.
  std::string _next;
};

/// Switches the music off and on.
class TutorialAdditionalView final : public Component {
 public:
  void Start() override;

 private:
  void HandleClicked();

  Authored<ToggleButton> _muteToggle{"_muteToggle"};
  Ref<AudioController> _audio;
};

enum class TutorialViewStates {
  UNKNOWN_STATE,
  SHOW_COMBAT_BUTTON,
  START_COMBAT,
  GO_TO_REGISTARTION,
  REGISTARTION
};

/// The scene of the first session: the player and a monster that wants the same isle, their fight, and the
/// question who he is. It hands itself to the game's `ITutorialManager`.
class TutorialView final : public ComponentWithStates<TutorialViewStates> {
 public:
  /// Presses anywhere, while there is nothing else to do.
  ComponentPointerClickHandler& ClickHandler() const { return *_clickHandler; }
  GameAssetViewSpriteRenderer& LeftPlayer() const { return *_leftPlayer; }
  GameAssetViewSpriteRenderer& RightPlayer() const { return *_rightPlayer; }
  TutorialCombatView& CombatView() const { return *_combatView; }
  ::PodiumTweens& PodiumTweens() const { return *_podiumTweens; }
  GraphicPointerView& PointerView() const { return *_pointerView; }
  MessageBubbleView& MessageBubble() const { return *_messageBubble; }
  Button& StartCombatButton() const { return *_startCombatButton; }
  ShapePointer& CombatOverlap() const { return *_combatPointer; }
  const std::vector<Ref<Sprite>>& OverlapSprites() const { return *_overlapSprites; }
  ::RegistrationView& RegistrationView() const { return *_registrationView; }

  void Start() override;

 private:
  Authored<ComponentPointerClickHandler> _clickHandler{"_clickHandler"};
  Authored<GameAssetViewSpriteRenderer> _leftPlayer{"_leftPlayer"};
  Authored<GameAssetViewSpriteRenderer> _rightPlayer{"_rightPlayer"};
  Authored<TutorialCombatView> _combatView{"_combatView"};
  Authored<::PodiumTweens> _podiumTweens{"_podiumTweens"};
  Authored<GraphicPointerView> _pointerView{"_pointerView"};
  Authored<MessageBubbleView> _messageBubble{"_messageBubble"};
  Authored<Button> _startCombatButton{"_startCombatButton"};
  Authored<ShapePointer> _combatPointer{"_combatPointer"};
  /// The shapes of its holes: for the column where the player moves, and for a fighter's plate.
  Authored<std::vector<Ref<Sprite>>> _overlapSprites{"_overlapSprites"};
  Authored<::RegistrationView> _registrationView{"_registrationView"};
};
