#pragma once

#include <map>
#include <optional>
#include <random>
#include <string>
#include <vector>

#include "engine/Object.h"
#include "engine/Task.h"
#include "engine/testing/ScreenTarget.h"

/// Presses, holds and drags whatever it finds, as its seed says, and what it knows least first. The log tells
/// each step.
class Monkey final : public Object {
 public:
  explicit Monkey(uint32_t seed) : _chance(seed) {}

  /// Only what stands in the window, if one is named; what opens over it is closed again. Throws if nothing
  /// can be pressed for too long.
  Task<> Play(int presses, std::optional<ScreenTarget> window);
  /// Closes what is open until the isle's own buttons can be pressed. Throws if it finds no way.
  Task<> GoHome();

 private:
  using Spots = std::vector<ScreenTarget::Pressable>;

  Task<> Press(ScreenTarget::Pressable spot);
  const ScreenTarget::Pressable& Choose(const Spots& spots, bool isGoingHome);
  int Below(int end) { return std::uniform_int_distribution(0, end - 1)(_chance); }

  std::mt19937 _chance;
  std::map<std::string, int> _presses;
};
