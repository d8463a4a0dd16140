#pragma once

#include <functional>
#include <vector>

#include "engine/Task.h"

/// Resumes the coroutines whose wait is over, in the order in which they began to wait. One per engine.
class Scheduler {
 public:
  Scheduler();
  ~Scheduler();
  static Scheduler& Get();

  /// The routines' turn in a frame.
  void ResumeDue();
  /// The phase after drawing; `between` runs after each resumed coroutine.
  void ResumeEndOfFrame(const std::function<void()>& between);
  bool HasEndOfFrameWaits() const { return !_endOfFrame.empty(); }

 private:
  friend class FrameWait;
  friend class EndOfFrame;

  void Compact();

  // Places of ended waits are emptied and closed up once a frame.
  std::vector<FrameWait*> _waits;
  std::vector<Wait*> _endOfFrame;
  std::vector<Wait*> _resuming;
};
