#pragma once

#include <vector>

#include "engine/Task.h"
#include "resources/animated/SlotsWheelAnimation.h"

/// The three wheels of a slot machine. They turn towards the symbols that the server has chosen, and stop one
/// after the other, by themselves or when they are told to.
class SlotWheelsView final : public Component {
 public:
  /// They rest on whatever it may be. A spin is broken off.
  void Init();
  void StartSpinning(const std::vector<uint32_t>& resultSlotIds);
  bool IsSpinning() const { return !_result.empty(); }
  /// They stop, and no press changes anything any more.
  bool IsStopping() const { return _isStopping; }
  void StopSpin();
  /// Shows the result at once.
  void AbortSpin();

  Event<> StoppingEvent;
  /// All of them rest, or the spin was broken off.
  Event<> WheelsStoppedSpinningEvent;

  /// Without it, nothing turns any more.
  void OnDisable() override { AbortSpin(); }

 private:
  using Symbol = SlotsWheelAnimationBase::SlotsWheelState;

  Task<> StopLater();
  Task<> Stop();
  /// One that has been stopped is heard when it rests.
  Task<> Rest();
  void End();

  AuthoredList<SlotsWheelAnimationBase> _wheels{"_wheels"};

  /// Empty without a spin.
  std::vector<Symbol> _result;
  Ref<Routine> _routine;
  bool _isStopping = false;
};
