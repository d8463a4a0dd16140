/*
 * Leads a wheel through rest, spin and stop by chaining clips on its player. Init pauses the
 * symbol's start clip at its beginning, Spin resumes it, and OnSpinStarted follows with the looped
 * spin. Stop plays the stop clip of the new symbol, after which OnStopped rests the wheel on it
 * through Init. Spin only resumes what is there, so Init has to come first.
 */
#include "resources/animated/SlotsWheelAnimation.h"

#include "engine/motion/Particles.h"

namespace {

// Indexed by SlotsWheelState, whose values start at 1, so the order must follow the enum.
// DiamondChest (5) and OnyxChest (7) share the word "chest".
constexpr std::string_view SYMBOLS[] = {"",       "clover", "crystal", "diamond",
                                        "energy", "chest",  "ethyr",   "chest"};

}  // namespace

// On a diamond wheel in state Crystal, Part::START gives "diamond_crystal_start".
std::string SlotsWheelAnimationBase::NameOf(Part part) const {
  return std::string(Prefix())
      .append(SYMBOLS[static_cast<size_t>(_state)])
      .append(part == Part::START ? "_start" : "_stop");
}

// Keeps at most one of the two handlers subscribed; null leaves none. If Stop comes during the
// start clip, OnSpinStarted must go, or the end of the stop clip would set off the spin loop
// again.
void SlotsWheelAnimationBase::Listen(void (SlotsWheelAnimationBase::*handler)()) {
  Player().CompletedEvent -= {this, &SlotsWheelAnimationBase::OnSpinStarted};
  Player().CompletedEvent -= {this, &SlotsWheelAnimationBase::OnStopped};
  if (handler) {
    Player().CompletedEvent += {this, handler};
  }
}

void SlotsWheelAnimationBase::Init(SlotsWheelState state) {
  _state = state;
  // A player that still runs would pause on the wheel's old symbol.
  Player().Stop();
  Player().Play(NameOf(Part::START), false);
  Player().Pause();
}

void SlotsWheelAnimationBase::Spin() {
  Listen(&SlotsWheelAnimationBase::OnSpinStarted);
  Player().Resume();
  for (Particles* particles : {_firstParticles.Get(), _secondParticles.Get()}) {
    if (particles) {
      particles->Play();
    }
  }
}

void SlotsWheelAnimationBase::OnSpinStarted() {
  Listen(nullptr);
  Player().Play(std::string(Prefix()) + "spin", true);
}

void SlotsWheelAnimationBase::Stop(SlotsWheelState state) {
  _state = state;
  StopParticles();
  Listen(&SlotsWheelAnimationBase::OnStopped);
  Player().Play(NameOf(Part::STOP), false);
}

void SlotsWheelAnimationBase::OnStopped() {
  Listen(nullptr);
  Init(_state);
}

void SlotsWheelAnimationBase::Reset(SlotsWheelState state) {
  StopParticles();
  Listen(nullptr);
  Init(state);
}

void SlotsWheelAnimationBase::StopParticles() {
  for (Particles* particles : {_firstParticles.Get(), _secondParticles.Get()}) {
    if (particles) {
      particles->Stop();
    }
  }
}

COMPONENT_INTERFACE(SlotsWheelAnimationBase);
COMPONENT(SlotsWheelAnimationDiamond);
COMPONENT(SlotsWheelAnimationOnyx);
