/*
 * Turns a group of destroyed stones into one effect that flies from their middle on the screen to
 * a fighter. TryGetVFX picks the kind, the target and a pooled element and hands it both ends
 * through Init; Show and Play rely on these. Play runs a routine that steps through start, flight
 * and arrival, then hides the element, which returns it to its pool. Start plays short-lived
 * copies of the originals beforehand.
 */
#include "combat/field/StoneDestroyVFX.h"

#include <algorithm>

#include "combat/panels/PetView.h"
#include "engine/draw/Camera.h"
#include "engine/motion/FigureGraphic.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Image.h"
#include "protocol/ModCombat.pb.h"

using protocol::combat::StonesTypes;

namespace {

/// Behind the clouds that open a fight.
constexpr float REHEARSAL_SECONDS = 0.5f;

}  // namespace

// One effect.

void StoneDestroyElement::SetSkin(const Ref<Sprite>& skin, const Ref<Sprite>& glow) {
  _skin->SetSprite(skin);
  _glow->SetSprite(glow);
  // Without a picture it would be a plain box.
  _glow->GetObject().SetActive(static_cast<bool>(glow));
}

void StoneDestroyElement::Init(Vector2 start, Ref<SceneObject> target) {
  _start = start;
  _target = std::move(target);
}

void StoneDestroyElement::Reset() {
  // Routines stop first, so that a waiting one can't start a new flight after the cleanup.
  StopRoutines();
  Tween::KillAll(*_flying);
  Tween::KillAll(*_glow);
  for (const auto* figure : {&_back, &_animation, &_finish}) {
    (*figure)->Stop();
    (*figure)->GetObject().SetActive(false);
  }
  _flying->SetActive(false);
}

void StoneDestroyElement::Show() {
  Reset();
  GetObject().SetActive(true);
  _back->GetObject().SetPosition(_start);
}

// Needs no Init, as it neither flies nor asks for the target.
void StoneDestroyElement::Rehearse() {
  GetObject().SetActive(true);
  _flying->SetActive(true);
  for (const auto* figure : {&_back, &_animation, &_finish}) {
    (*figure)->GetObject().SetActive(true);
    (*figure)->Play(false);
  }
}

void StoneDestroyElement::Hide() {
  Reset();
  ReturnToPool();
}

void StoneDestroyElement::Play(bool isLeft) { StartRoutine(PlayRoutine(isLeft)); }

Task<> StoneDestroyElement::PlayRoutine(bool isLeft) {
  _back->GetObject().SetActive(true);
  _back->Play(false);
  // With the default times the flight starts after 0.15 s, lands at 0.55 s and the element is
  // hidden at 1.05 s.
  co_await Seconds(_flyDelay);
  TakeOff(isLeft);
  co_await Seconds(_flyDuration);
  _back->GetObject().SetActive(false);
  _flying->SetActive(false);
  // The target is asked for again on landing, so the arrival sits on the panel even if that has
  // moved since the take-off.
  _finish->GetObject().SetPosition(Target());
  _finish->GetObject().SetActive(true);
  _finish->Play(false);
  co_await Seconds(_finishDuration);
  Hide();
  // Listeners are told when the element has already been reset and given back.
  OnCompleteEvent(*this);
}

Vector2 StoneDestroyElement::Target() const { return _target->GetRect().WorldRect().Center(); }

void StoneDestroyElement::TakeOff(bool isLeft) {
  _flying->SetPosition(_start);
  Vector3 scale = _flying->LocalScale();
  // The element is reused and may still be mirrored from its last flight, so the sign is taken off
  // before it is chosen anew.
  scale.x = std::abs(scale.x) * (!isLeft && _flipForRight ? -1.0f : 1.0f);
  _flying->SetLocalScale(scale);
  _flying->SetActive(true);
  _animation->GetObject().SetActive(true);
  _animation->Play(true);

  const Vector2 target = Target();
  // A curve that leaves the field upward or sideways, never through it.
  const bool isRising = _start.y <= target.y;
  // With the default easings a rising flight has covered about 71% of its way across but 29% of
  // its way up at half time. For a lower target the two easings change places.
  Tween::MoveX(*_flying, target.x, _flyDuration).Ease(isRising ? _xEasing : _yEasing);
  Tween::MoveY(*_flying, target.y, _flyDuration).Ease(isRising ? _yEasing : _xEasing);
  _glow->SetColor(_glow->GetColor().WithAlpha(0));
  // Two passes of half the flight each: the glow is brightest midway and gone on landing.
  Tween::Alpha(_glow, 1, _flyDuration / 2).Loops(2, LoopKind::BACK_AND_FORTH);
}

// All of them.

void StoneDestroyVFX::Start() {
  for (const auto& original : _elements.Originals()) {
    CopyOf(original, _rehearsal.Get())->Rehearse();
  }
  // The copies hang below an object of their own, so clearing its children leaves the originals
  // alone.
  DelayedCall(REHEARSAL_SECONDS, [this] { _rehearsal->DestroyChildren(); }).Link(*this);
}

Ref<SceneObject> StoneDestroyVFX::TargetOf(StonesTypes stone, bool isMyTurn) const {
  const bool isSkull = stone == protocol::combat::SKULL;
  const bool isMe = isSkull != isMyTurn;
  const auto& pet = isMe ? _myPet : _enemyPet;
  if (isSkull && pet && pet->Visible() && !pet->IsDead()) {
    return Ref<SceneObject>(&pet->GetObject());
  }
  return isMe ? _myTarget : _enemyTarget;
}

Ref<ICombatAnimationContent> StoneDestroyVFX::TryGetVFX(const std::vector<Ref<StoneComponent>>& stones,
                                                        bool isMyTurn) {
  const auto camera = Camera::Main();
  // The order of the originals decides: the first kind that is among the stones and has a target
  // wins, and the other kinds get no effect.
  for (const auto& original : _elements.Originals()) {
    const StonesTypes stone = original->Stone();
    Vector2 middle;
    float count = 0;
    for (const auto& each : stones) {
      if (each->StoneType() == stone) {
        // Where it belongs, whatever pushes it at the moment.
        middle += each->GetObject().Parent()->ToWorld()(each->IdlePosition());
        ++count;
      }
    }
    const auto target = TargetOf(stone, isMyTurn);
    // Past this point there is at least one matching stone, which the division by the count and
    // the call of front() below depend on.
    if (count == 0 || !camera || !target) {
      continue;
    }
    auto& pool = _pools[stone];
    if (!pool) {
      pool = Make<SceneObjectPoolRestricted<StoneDestroyElement>>(
          original, GetObject(), [](const auto& element) { element->GetObject().SetActive(false); });
    }
    const auto element = pool->Get();
    if (stone == protocol::combat::THEME && _themeSkin) {
      element->SetSkin(_themeSkin, _themeGlow);
    }
    const Vector2 place = middle / count;
    // The middle has only two coordinates, so the depth comes from the first stone.
    element->Init(camera->ToScreen({place.x, place.y, stones.front()->GetObject().Position().z}), target);
    return element;
  }
  return {};
}

void StoneDestroyVFX::SetThemeSkin(const Ref<Sprite>& skin, const Ref<Sprite>& glow) {
  _themeSkin = skin;
  _themeGlow = glow;
}

COMPONENT(StoneDestroyElement);
COMPONENT(StoneDestroyVFX);
