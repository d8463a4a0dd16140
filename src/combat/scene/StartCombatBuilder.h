#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "framework/TweenContainer.h"

/// Fades the sprite of its object in from another colour's alpha, and those below it on request.
class FromToSpriteRenderTweener : public Component {
 public:
  virtual void Play();
  /// At once.
  virtual void Rollback();

  void Awake() override;
  void Start() override;

 protected:
  void PlayChildren();
  void RollBackChildren();

 private:
  void Fade(float alpha, float delay, float duration);

  Authored<bool> _handleChilds{"HandleChilds", false};
  Authored<Color> _fromColor{"FromColor", Color{1, 1, 1, 0}};
  Authored<float> _fadeDuration{"FadeDuration", 0.4f};
  Authored<float> _fadeDelay{"FadeDelay", 0};
  float _toAlpha = 1;
  std::vector<Ref<FromToSpriteRenderTweener>> _children;
};

/// Brings its object from another place and size to where the scene has it. In between it waits there.
class FromToTweener final : public FromToSpriteRenderTweener {
 public:
  void Play() override;
  void Rollback() override;

  void Awake() override;

 private:
  Vector3 Position() const;
  void Go(Vector3 position, Vector3 scale, float delay, float duration);

  /// Seen from its place in the scene.
  Authored<Vector2> _fromOffset{"FromOffset"};
  Authored<float> _fromScale{"FromScale", 1};
  Authored<float> _transformDelay{"TransformDelay", 0};
  Authored<float> _transformDuration{"TransfromDuration", 0.5f};
  Authored<::Ease> _ease{"Ease", ::Ease::OUT_BACK};
  Vector3 _toPosition;
  Vector3 _toScale;
  TweenContainer _tweenContainer;
};

/// The screen of a fight builds itself up.
class StartCombatBuilder final : public Component {
 public:
  void Play();
  void Rollback();

 private:
  AuthoredList<FromToTweener> _elements{"_elements"};
};
