/*
 * Runs the countdown before a fight: a routine reads the timer once a second, and when the number
 * has changed it plays a tick and shows the new number, which then shrinks. OnShow starts the
 * routine, and OnEnable starts it again for a window that already has its arguments.
 */
#include "combat/scene/CombatWaitingWindow.h"

#include <algorithm>

#include "engine/Rounding.h"
#include "engine/ui/Text.h"
#include "session/audio/IGameAudio.h"
#include "ui/assets/GameAssetView.h"

namespace {

constexpr float APPEAR_SECONDS = 0.8f;
/// Longer than a number is seen: each next one is large again.
constexpr float SHRINK_SECONDS = 6;

Sounds TickOf(int64_t value) {
  // Has to come first: zero is even and would get the sound of even numbers.
  if (value == 0) {
    return Sounds::COMBAT_PREPARE_END_COUNT;
  }
  return value % 2 ? Sounds::COMBAT_PREPARE_ODD_COUNT : Sounds::COMBAT_PREPARE_EVEN_COUNT;
}

}  // namespace

CombatWaitingWindowArgs::CombatWaitingWindowArgs(Ref<BackTime> backTimer, Ref<IGameAudio> gameAudio,
                                                 std::string playerAssetId)
    : BackTimer(std::move(backTimer)),
      GameAudio(std::move(gameAudio)),
      PlayerAssetId(std::move(playerAssetId)) {
  IsResourceBarInteractive = false;
}
CombatWaitingWindowArgs::~CombatWaitingWindowArgs() = default;

void CombatWaitingWindowComponent::SetTitle(std::string value) { _title->SetText(value); }
void CombatWaitingWindowComponent::SetDescription(std::string value) { _description->SetText(value); }

void CombatWaitingWindowComponent::SetRival(const std::string& assetId) {
  _rival->SetAssetId(assetId);
  _unknownRival->SetActive(false);
}

void CombatWaitingWindowComponent::OnShow(CombatWaitingWindowArgs& args) {
  _player->SetAssetId(args.PlayerAssetId);
  // Read before it is set to zero, since the authored scale is where the tween has to end.
  const Vector3 scale = _bgAnimation->LocalScale();
  _bgAnimation->SetLocalScale(0);
  Tween::Scale(_bgAnimation, scale, APPEAR_SECONDS).Ease(Ease::OUT_BACK);
  StartRoutine(ShowCurrentState(args.BackTimer, args.GameAudio));
}

void CombatWaitingWindowComponent::OnEnable() {
  if (const auto args = WindowArgs()) {
    StartRoutine(ShowCurrentState(args->BackTimer, args->GameAudio));
  }
}

Task<> CombatWaitingWindowComponent::ShowCurrentState(Ref<BackTime> backTimer, Ref<IGameAudio> audio) {
  // No value can be negative, so the first pass shows its number and ticks whatever the timer
  // says.
  int64_t shown = -1;
  for (;;) {
    // One less than the rounded time: 5.4 seconds left give 4. Near the end 0.3 would give -1 and
    // is held at 0. Halves go to the even number, so 5.5 gives 5 but 4.5 gives 3.
    const int64_t value = std::max<int64_t>(ToWhole<int64_t>(RoundToEven(backTimer->Backtime())) - 1, 0);
    if (value != shown) {
      shown = value;
      if (audio) {
        audio->PlaySound(TickOf(value));
      }
      ShowValue(value);
    }
    co_await RealSeconds(1);
  }
}

void CombatWaitingWindowComponent::ShowValue(int64_t value) {
  _timeOut->SetText(std::to_string(value));
  // The shrinking of the number before would otherwise go on pulling at the new one.
  _scaleTween.Kill();
  _timeOut->GetObject().SetLocalScale(1);
  _scaleTween = Tween::Scale(_timeOut, 0, SHRINK_SECONDS);
}

COMPONENT(CombatWaitingWindowComponent);
