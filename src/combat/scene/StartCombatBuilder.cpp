/*
 * Brings elements of a scene from a starting look to the one they were authored with, by fading,
 * moving and scaling. The tweeners note their goal in Awake, so this has to come before Play or
 * Rollback. Rollback puts them at the start at once, Play runs to the goal, and both go on to the
 * children. StartCombatBuilder passes either call to its whole list of elements.
 */
#include "combat/scene/StartCombatBuilder.h"

#include "engine/ui/RectTransform.h"

// Without a sprite of its own the component only serves its children.
void FromToSpriteRenderTweener::Awake() {
  if (const auto sprite = Get<SpriteRenderer>()) {
    _toAlpha = sprite->GetColor().a;
  }
}

// Takes direct children only, but hands its settings down, so that each child does the same for
// its own. A child without a sprite ends the descent on its branch.
void FromToSpriteRenderTweener::Start() {
  if (_handleChilds) {
    for (const auto& child : GetObject().Children()) {
      if (child->Get<SpriteRenderer>()) {
        const auto tweener = child->Add<FromToSpriteRenderTweener>();
        tweener->_handleChilds = _handleChilds.Get();
        tweener->_fromColor = _fromColor.Get();
        tweener->_fadeDuration = _fadeDuration.Get();
        tweener->_fadeDelay = _fadeDelay.Get();
        _children.push_back(tweener);
      }
    }
  }
  // Comes after the loop, so that the children just collected go to their start as well.
  Rollback();
}

// Without a duration the alpha is set at once and the delay is ignored; Rollback relies on this.
void FromToSpriteRenderTweener::Fade(float alpha, float delay, float duration) {
  const auto sprite = Get<SpriteRenderer>();
  if (!sprite) {
    return;
  }
  if (duration > 0) {
    Tween::Alpha(sprite, alpha, duration).Delay(delay);
  } else {
    sprite->SetColor(sprite->GetColor().WithAlpha(alpha));
  }
}

void FromToSpriteRenderTweener::Play() {
  Fade(_toAlpha, _fadeDelay, _fadeDuration);
  PlayChildren();
}
void FromToSpriteRenderTweener::Rollback() {
  // Only the alpha of the authored colour counts; the sprite keeps its hue.
  Fade(_fromColor->a, 0, 0);
  RollBackChildren();
}
void FromToSpriteRenderTweener::PlayChildren() {
  for (const auto& child : _children) {
    child->Play();
  }
}
void FromToSpriteRenderTweener::RollBackChildren() {
  for (const auto& child : _children) {
    child->Rollback();
  }
}

// On the canvas the layout has not placed it yet when it wakes: its anchored position holds already.
Vector3 FromToTweener::Position() const {
  return GetObject().HasRect() ? Vector3(GetRect().AnchoredPosition()) : GetObject().LocalPosition();
}

void FromToTweener::Awake() {
  _toPosition = Position();
  _toScale = GetObject().LocalScale();
}

// Starts from wherever the element is now. What has already reached its goal gets no tween.
void FromToTweener::Go(Vector3 position, Vector3 scale, float delay, float duration) {
  _tweenContainer.StopAllTweens();
  if (Position() != position) {
    const bool isOnCanvas = GetObject().HasRect();
    _tweenContainer.AddTween((isOnCanvas ? Tween::AnchoredMove(*this, {position.x, position.y}, duration)
                                         : Tween::LocalMove(*this, position, duration))
                                 .Ease(_ease)
                                 .Delay(delay));
  }
  if (GetObject().LocalScale() != scale) {
    _tweenContainer.AddTween(Tween::Scale(*this, scale, duration).Ease(_ease).Delay(delay));
  }
}

void FromToTweener::Play() {
  Go(_toPosition, _toScale, _transformDelay, _transformDuration);
  PlayChildren();
}
void FromToTweener::Rollback() {
  _tweenContainer.StopAllTweens();
  // Reckoned from the goal, not from the present place, so repeated calls don't add up: a goal of
  // (10, 0) with an offset of (0, 50) gives (10, 50) each time.
  const Vector3 from = _toPosition + Vector3(*_fromOffset);
  if (GetObject().HasRect()) {
    GetRect().SetAnchoredPosition({from.x, from.y});
  } else {
    GetObject().SetLocalPosition(from);
  }
  // The start is a factor of the goal: a goal of 2 with a factor of 0.5 begins at 1.
  GetObject().SetLocalScale(_toScale * _fromScale);
  RollBackChildren();
}

// All elements are started in one pass; what comes later does so by its own delay.
void StartCombatBuilder::Play() {
  for (const auto& element : _elements.All()) {
    element->Play();
  }
}
void StartCombatBuilder::Rollback() {
  for (const auto& element : _elements.All()) {
    element->Rollback();
  }
}

COMPONENT(FromToSpriteRenderTweener);
COMPONENT(FromToTweener);
COMPONENT(StartCombatBuilder);
