#pragma once

#include <deque>

#include "engine/Callback.h"
#include "engine/Task.h"

/// What a conveyor carries. Times are seconds.
class ConveyorItem : public Object {
 public:
  float Delay = 0;
  /// How long the next one waits after this was handed out.
  float Duration = 0;
};

/// Hands items out one after the other, each after its delay and held for its duration. One without any time
/// is handed out at once, also inside `Play`.
class Conveyor final : public Object {
 public:
  Conveyor(Callback<void(const Ref<ConveyorItem>&)> execute, Callback<void()> complete);

  /// Starts nothing.
  void Append(Ref<ConveyorItem> item) { _queue.push_back(std::move(item)); }
  void Play();
  /// The item under way runs to its end, then nothing starts.
  void Pause();
  /// An item that waited for its delay comes first the next time.
  void Stop();
  /// Drops what waits.
  void Reset() { _queue.clear(); }
  void Dispose() override;

  bool IsPause() const { return _isPause; }
  /// Nothing waits, runs or is held back.
  bool IsIdle() const { return !_isPlaying && !_isPause && _queue.empty(); }
  /// Not handed out yet, the next one first.
  const std::deque<Ref<ConveyorItem>>& Queue() const { return _queue; }

 private:
  void Next();
  void Execute(const Ref<ConveyorItem>& item);
  Task<> RunTimed(Ref<ConveyorItem> item, int32_t advance);

  Callback<void(const Ref<ConveyorItem>&)> _execute;
  Callback<void()> _complete;
  std::deque<Ref<ConveyorItem>> _queue;
  /// The item whose delay runs.
  Ref<ConveyorItem> _delayed;
  Ref<Routine> _routine;
  /// Counts the items that were begun and the stops, so that an earlier item can tell that it is over.
  int32_t _advances = 0;
  bool _isPlaying = false;
  bool _isPause = false;
};
