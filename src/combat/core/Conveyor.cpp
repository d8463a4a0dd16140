/*
 * Plays a queue one item at a time: items without time in a loop, timed ones through a routine
 * that comes back to `Next` after its waits. `_advances` guards both ways: an item that no longer
 * finds its own number there leaves the queue to whoever has changed it.
 */
#include "combat/core/Conveyor.h"

#include "engine/Log.h"

Conveyor::Conveyor(Callback<void(const Ref<ConveyorItem>&)> execute, Callback<void()> complete)
    : _execute(std::move(execute)), _complete(std::move(complete)) {}

void Conveyor::Play() {
  if (_isPlaying) {
    return;
  }
  _isPlaying = true;
  _isPause = false;
  // One that was paused in its delay goes on by itself.
  if (!_delayed) {
    Next();
  }
}

void Conveyor::Pause() {
  _isPlaying = false;
  _isPause = true;
}

void Conveyor::Stop() {
  // Raised first, so that a loop or routine still under way gives up when it compares its number.
  ++_advances;
  _isPlaying = false;
  _isPause = false;
  // Only an item still in its delay is put back; one already handed out is not repeated.
  if (const auto delayed = std::exchange(_delayed, {})) {
    _queue.push_front(delayed);
  }
  if (const auto routine = std::exchange(_routine, {})) {
    routine->Stop();
  }
}

void Conveyor::Dispose() {
  const Ref<Conveyor> alive(this);
  Stop();
  Reset();
  _execute = {};
  _complete = {};
}

void Conveyor::Next() {
  const Ref<Conveyor> alive(this);
  while (_isPlaying && !_queue.empty()) {
    const Ref<ConveyorItem> item = _queue.front();
    _queue.pop_front();
    const int32_t advance = ++_advances;
    if (item->Delay + item->Duration > 0) {
      _delayed = item;
      _routine = Routine::Start(RunTimed(item, advance));
      return;
    }
    Execute(item);
    // The callback may have paused and played again. A nested `Next` then owns the queue, and this
    // loop must not run beside it.
    if (advance != _advances) {
      return;
    }
  }
  if (!_isPlaying) {
    return;
  }
  // A wish to play comes too early in there, so what it has added is played afterwards.
  const auto complete = _complete;
  Guarded([&] {
    if (complete) {
      complete();
    }
  });
  if (std::exchange(_isPlaying, false) && !_queue.empty()) {
    Play();
  }
}

void Conveyor::Execute(const Ref<ConveyorItem>& item) {
  // What goes wrong with one item costs the others nothing.
  const auto execute = _execute;
  Guarded([&] { execute(item); });
}

// With a delay of 0.2 and a duration of 0.4, the item is handed out after 0.2 seconds and the next
// one begins at 0.6.
Task<> Conveyor::RunTimed(Ref<ConveyorItem> item, int32_t advance) {
  const float delay = item->Delay;
  const float duration = item->Duration;
  if (delay > 0) {
    co_await Seconds(delay);
  }
  _delayed = nullptr;
  Execute(item);
  if (advance == _advances && duration > 0) {
    co_await Seconds(duration);
  }
  if (advance == _advances) {
    Next();
  }
}
