#pragma once

#include "engine/Task.h"

class StartProblem;

/// For an answer that nobody can play without. If it doesn't come the player is told, and after a moment the
/// line is dropped: whatever waited is asked for anew when it is back.
class SilentServer final : public Object {
 public:
  /// How long an answer may take, in seconds.
  static constexpr double PATIENCE = 15;

  static SilentServer& Instance();
  /// Else its end will bring back what is awaited.
  static bool IsLineOpen();

  /// Shows the message until the next attempt is due, each time for longer.
  Task<> Tell();
  void DropLine();
  /// Both, one after the other.
  Task<> BeginAnew();
  /// All is well again.
  void Forget();

 private:
  Ref<StartProblem> _problem;
};
