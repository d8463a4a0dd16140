#pragma once

#include "engine/Task.h"

class StartProblem;

/// For an answer that nobody can play without. If it doesn't come the player is told, and after a moment the
/// line is dropped: whatever waited is asked for anew when it is back.
class SilentServer final : public Object {
 public:
  /// How long an answer may take, in seconds.
  static constexpr double PATIENCE = 15;
  /// On a line that needs longer each attempt has twice the patience of the one before, up to this.
  static constexpr double MOST_PATIENCE = 60;

  static SilentServer& Instance();
  /// Else its end will bring back what is awaited.
  static bool IsLineOpen();

  /// How many seconds are left to who has waited for so many. Each answer begins the time anew: a slow server
  /// isn't silent.
  double PatienceLeft(double waited) const;
  /// Until none is left.
  Task<> Silence();

  /// Nothing is answered for so long that whatever waits would wait for ever.
  static bool IsLineSilent();

  /// The player knows, and whoever told him cares for the rest.
  bool IsTold() const { return static_cast<bool>(_problem); }
  /// Shows the message until the next attempt is due, each time for longer.
  Task<> Tell();
  void DropLine();
  /// Both, one after the other.
  Task<> BeginAnew();
  /// All is well again.
  void Forget();

 private:
  double _patience = PATIENCE;
  Ref<StartProblem> _problem;
};
