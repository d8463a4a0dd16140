#pragma once

#include <map>

#include "combat/animations/ICombatAnimation.h"
#include "combat/field/StoneComponent.h"
#include "engine/motion/Ease.h"

class AbstractPetView;
class FigureGraphic;
class Image;

/// The power of a burst stone on the canvas: it rises from the field, flies to a fighter and enters him.
class StoneDestroyElement final : public Component,
                                  public ICombatAnimationContent,
                                  public IPoolElement<StoneDestroyElement> {
 public:
  protocol::combat::StonesTypes Stone() const { return _stone; }
  void SetSkin(const Ref<Sprite>& skin, const Ref<Sprite>& glow);
  /// From a point of the screen to the middle of an object on the canvas.
  void Init(Vector2 start, Ref<SceneObject> target);

  void Show() override;
  void Hide() override;
  void Play(bool isLeft) override;
  /// All of it at once, so that its pictures are drawn.
  void Rehearse();

 private:
  void Reset();
  Vector2 Target() const;
  void TakeOff(bool isLeft);
  Task<> PlayRoutine(bool isLeft);

  Authored<protocol::combat::StonesTypes> _stone{"_stone"};
  /// The opponent's flies mirrored.
  Authored<bool> _flipForRight{"_flipForRight", true};
  /// Where the stones were.
  Authored<FigureGraphic> _back{"_back"};
  Authored<SceneObject> _flying{"_flying"};
  Authored<Image> _skin{"_skin"};
  Authored<Image> _glow{"_glow"};
  Authored<FigureGraphic> _animation{"_animation"};
  /// Where it arrives.
  Authored<FigureGraphic> _finish{"_finish"};
  Authored<float> _flyDelay{"_flyDelay", 0.15f};
  Authored<float> _flyDuration{"_flyDuration", 0.4f};
  Authored<float> _finishDuration{"_finishDuration", 0.5f};
  Authored<Ease> _xEasing{"_xEasing", Ease::OUT_SINE};
  Authored<Ease> _yEasing{"_yEasing", Ease::IN_SINE};
  Vector2 _start;
  Ref<SceneObject> _target;
};

/// Lets the power of destroyed stones fly to the fighters' panels: skulls hit, all others help.
class StoneDestroyVFX final : public Component {
 public:
  /// One for the first kind of stones that has an effect; none if no kind has.
  Ref<ICombatAnimationContent> TryGetVFX(const std::vector<Ref<StoneComponent>>& stones, bool isMyTurn);
  /// Of the fight's own stone. Without a skin the effect keeps its own pictures.
  void SetThemeSkin(const Ref<Sprite>& skin, const Ref<Sprite>& glow);

  void Start() override;

 private:
  Ref<SceneObject> TargetOf(protocol::combat::StonesTypes stone, bool isMyTurn) const;

  TemplateList<StoneDestroyElement> _elements{"_elements"};
  /// Hardly visible.
  Authored<SceneObject> _rehearsal{"_rehearsal"};
  Authored<SceneObject> _myTarget{"_myTarget", Field::MAY_MISS};
  Authored<SceneObject> _enemyTarget{"_enemyTarget", Field::MAY_MISS};
  /// They are hit first, as long as they live.
  Authored<AbstractPetView> _myPet{"_myPet", Field::MAY_MISS};
  Authored<AbstractPetView> _enemyPet{"_enemyPet", Field::MAY_MISS};
  std::map<protocol::combat::StonesTypes, Ref<ObjectPool<StoneDestroyElement>>> _pools;
  /// For each effect as it is taken: a copy doesn't have the pictures that its original was given.
  Ref<Sprite> _themeSkin;
  Ref<Sprite> _themeGlow;
};
