#pragma once

#include "engine/scene/Authored.h"
#include "resources/animations/FigureAnimation.h"

class Particles;

/// One wheel of the slot machine: it rests on a symbol, spins, and stops on another one.
class SlotsWheelAnimationBase : public GameSkeletalUiAnimation {
 public:
  enum class SlotsWheelState {
    Clover = 1,
    Crystal = 2,
    Diamond = 3,
    Energy = 4,
    DiamondChest = 5,
    Ethyr = 6,
    OnyxChest = 7,
  };

  /// Rests on the symbol's first pose.
  void Init(SlotsWheelState state);
  void Spin();
  void Stop(SlotsWheelState state);
  /// Breaks a spin off.
  void Reset(SlotsWheelState state);

 protected:
  /// Before the names of all its animations.
  virtual std::string_view Prefix() const { return {}; }

 private:
  enum class Part { START, STOP };
  std::string NameOf(Part part) const;
  void Listen(void (SlotsWheelAnimationBase::*handler)());
  void StopParticles();
  void OnSpinStarted();
  void OnStopped();

  Authored<Particles> _firstParticles{"_firstParticles", Field::MAY_MISS};
  Authored<Particles> _secondParticles{"_secondParticles", Field::MAY_MISS};
  SlotsWheelState _state = SlotsWheelState::Clover;
};

class SlotsWheelAnimationDiamond final : public SlotsWheelAnimationBase {
  std::string_view Prefix() const override { return "diamond_"; }
};

class SlotsWheelAnimationOnyx final : public SlotsWheelAnimationBase {
  std::string_view Prefix() const override { return "ethyr_"; }
};
