#pragma once

#include <string_view>

#include "framework/bus/AppScope.h"

class Engine;
class GameWindow;

/// Prints when each step of the start is done, for whoever makes it faster: seconds since the process began,
/// and since the step before. What takes no time is left out.
class StartTimes final : public Object {
 public:
  /// The program is loaded.
  StartTimes() { Print("program"); }

  /// There is a window; the rest shows by itself.
  void Watch(Engine& engine, GameWindow& window);

 private:
  void HandleFrame(GameWindow* window);
  void HandleFirstManager(float progress);
  void HandleManager(const AppScope::LoadingEventArgs& args);
  void Print(std::string_view step);

  double _before = 0;
  bool _isSeen = false;
};
