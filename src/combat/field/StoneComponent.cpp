/*
 * Takes a stone through one life between two stays in its pool. SetPos only works out the resting
 * place; Fall then moves the stone there. A destruction waits out its delay, starts the particles,
 * hides the picture and ends in the pool, so Init has to clear what is left before the next use.
 * The skin must be set before a type is given, because the picture is looked up in it.
 */
#include "combat/field/StoneComponent.h"

#include "combat/field/FieldHints.h"
#include "combat/field/StoneParticles.h"
#include "engine/motion/Tween.h"
#include "engine/Random.h"
#include "protocol/ModCombat.pb.h"

namespace {

/// In cells; a destroyed stone pushes those that are nearer.
constexpr float MAX_SQR_DISTANCE = 6;
constexpr float EXPLOSION_POWER = 10;
constexpr float SELECTED_SCALE = 1.1f;
constexpr int32_t SELECTED_ORDER = 10;
/// A stone that has fallen gives way and straightens up again.
constexpr float SETTLE_SECONDS = 0.06f;

}  // namespace

void StoneComponent::Init() {
  // What its last life has left running must not move it now.
  Tween::KillAll(GetObject());
  // The squash, the shake, the fade and the streak run on targets of their own, so each target is
  // cleared separately, and before the resets, which a running tween would overwrite.
  Tween::KillAll(_spriteRenderer->GetObject());
  Tween::KillAll(*_spriteRenderer);
  Tween::KillAll(*_streak);
  _streak->SetAlpha(0);
  _spriteRenderer->GetObject().SetLocalScale(1);
  _spriteRenderer->GetObject().SetLocalPosition({});
  _spriteRenderer->GetObject().SetLocalRotation(0);
  _spriteRenderer->SetColor(_spriteRenderer->GetColor().WithAlpha(1));
  GetObject().SetLocalScale(1);
  GetObject().SetLocalRotation(0);
}

bool StoneComponent::SetPos(int32_t col, int32_t row) {
  if (_cell == FieldCell{col, row}) {
    return false;
  }
  _cell = {col, row};
  // Nothing moves yet: column 3, row 2 gives (264, 176, 0) with cells of 88.
  _idlePosition = Vector3{static_cast<float>(col), static_cast<float>(row), 0} * GameFieldInfo::CellSize;
  GetObject().SetName("Stone[" + std::to_string(col) + "," + std::to_string(row) + "]");
  return true;
}

void StoneComponent::SetStoneType(protocol::combat::StonesTypes value) {
  if (value == _stoneType || !IsAlive()) {
    return;
  }
  _stoneType = value;
  _spriteRenderer->SetSprite(_skin->TryGetSprite(value));
}

void StoneComponent::SetSelected(bool value) {
  if (!IsAlive()) {
    return;
  }
  _selected = value;
  GetObject().SetLocalScale(value ? SELECTED_SCALE : 1);
  _spriteRenderer->SetSortingOrder(value ? SELECTED_ORDER : 0);
}

void StoneComponent::Fall(float duration, float delay) {
  Tween::LocalMove(*this, _idlePosition, duration)
      .Delay(delay)
      .Ease(Ease::OUT_QUAD)
      .OnComplete({this, &StoneComponent::Settle});
  Tween::Number(_streak, 1, 0, duration, [](CellMark& streak, float alpha) {
    streak.SetAlpha(alpha);
  }).Delay(delay);
}

void StoneComponent::Settle() {
  Tween::Scale(_spriteRenderer, {1.05f, 0.92f, 1}, SETTLE_SECONDS)
      .Ease(Ease::OUT_SINE)
      .Loops(2, LoopKind::BACK_AND_FORTH);
}

void StoneComponent::DoFade(float endValue, float duration, float delay) {
  // Without a duration the alpha is set at once and the delay plays no part.
  if (duration <= 0) {
    _spriteRenderer->SetColor(_spriteRenderer->GetColor().WithAlpha(endValue));
    return;
  }
  Tween::Alpha(_spriteRenderer, endValue, duration / 2).Delay(delay).Ease(Ease::OUT_QUAD);
}

void StoneComponent::ShowDestroyAnimation(float duration, float delay,
                                          const Ref<IStoneParticles>& particles) {
  if (IsAlive()) {
    DelayedCall(delay, {this, &StoneComponent::StartDestroying, duration, particles}).RealTime().Link(*this);
  }
}

void StoneComponent::StartDestroying(float duration, const Ref<IStoneParticles>& particles) {
  particles->GetObject().SetPosition(GetObject().Position());
  particles->GetObject().SetActive(true);
  // The type is read after the delay, so the burst matches what the stone is at that moment.
  particles->SpawnParticles(_stoneType, *_skin);
  DoFade(0, particles->ShowsStone() ? 0 : duration);
  // A selected stone shrinks back to its normal size; for one already at 1 this is just the clock
  // that sends it to the pool after the full duration.
  Tween::Scale(GetObject(), 1, duration).Ease(Ease::OUT_QUAD).OnComplete([this] { ReturnToPool(); });
}

void StoneComponent::Impact(std::span<const FieldCell> sources, float delay) {
  Vector2 push;
  for (const FieldCell source : sources) {
    const Vector2 way{static_cast<float>(_cell.col - source.col), static_cast<float>(_cell.row - source.row)};
    const float distance = way.x * way.x + way.y * way.y;
    // A source in the stone's own cell has distance 0 and is left out, which also keeps the
    // division from zero.
    if (distance > 0 && distance < MAX_SQR_DISTANCE) {
      // The push weakens with distance: a source one cell to the left adds (10, 0), one two cells
      // to the left (2, 0) * 10 / 4 = (5, 0). Equal sources on opposite sides cancel out.
      push += way * (EXPLOSION_POWER / distance);
    }
  }
  if (push.x * push.x + push.y * push.y < 1e-10f) {
    return;
  }
  SceneObject& picture = _spriteRenderer->GetObject();
  Tween::PunchPosition(picture, push, 0.6f, 5, 0.75f).Delay(delay);
  const float turn = (push.x + push.y) / 2;
  Tween::PunchRotation(picture, Random::Unit() < 0.5 ? turn : -turn, 0.3f, 0, 1).Delay(delay);
}

void StoneComponent::SetGrayscale(float value) {
  _spriteRenderer->Properties().Set("_GrayscaleAmount", value);
}

COMPONENT(StoneComponent);
