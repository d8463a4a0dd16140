/*
 * Keeps the waits of routines in two lists and ends them when their time comes: frame waits in
 * ResumeDue once they are due, the others in ResumeEndOfFrame. A wait enters its list in Begin and
 * blanks its entry in Leave, so the lists hold plain pointers and keep their places while they are
 * being walked.
 */
#include "engine/Scheduler.h"

#include <algorithm>

#include "engine/Time.h"

namespace {
Scheduler* current = nullptr;
}

Scheduler::Scheduler() { current = this; }

Scheduler::~Scheduler() {
  // Waits that leave still reach the lists through Get, so this comes before `current` is cleared.
  Routine::StopAll();
  current = nullptr;
}

Scheduler& Scheduler::Get() { return *current; }

void Scheduler::ResumeDue() {
  const int32_t frame = Time::Frame();
  // What begins to wait now stands behind `count`; what ends leaves its place empty.
  const size_t count = _waits.size();
  // Goes by index, since a wait that begins meanwhile may move the vector's storage.
  for (size_t i = 0; i < count; ++i) {
    FrameWait* wait = _waits[i];
    if (!wait || wait->_beganAt == frame) {
      continue;
    }
    try {
      if (!wait->IsDue()) {
        continue;
      }
    } catch (...) {
      // A fault in the test ends the wait as well and is kept in it.
      wait->_fault = std::current_exception();
    }
    wait->End(WaitResult::DONE);
  }
  Compact();
}

void Scheduler::ResumeEndOfFrame(const std::function<void()>& between) {
  // Waits that begin during this pass land in the emptied `_endOfFrame` and stay for the next
  // pass.
  _resuming.swap(_endOfFrame);
  for (size_t i = 0; i < _resuming.size(); ++i) {
    if (Wait* wait = std::exchange(_resuming[i], nullptr)) {
      wait->End(WaitResult::DONE);
      between();
    }
  }
  _resuming.clear();
}

void Scheduler::Compact() {
  size_t to = 0;
  for (FrameWait* wait : _waits) {
    if (wait) {
      // Leave blanks by place, so each moved wait must learn its new one: in A, empty, C, the
      // place of C goes from 2 to 1.
      wait->_place = to;
      _waits[to++] = wait;
    }
  }
  _waits.resize(to);
}

void FrameWait::Begin() {
  Wait::Begin();
  auto& waits = Scheduler::Get()._waits;
  _beganAt = Time::Frame();
  _place = waits.size();
  _isListed = true;
  waits.push_back(this);
}

FrameWait::~FrameWait() { FrameWait::Leave(); }

void FrameWait::Leave() {
  Wait::Leave();
  // Leaving twice is harmless: by then the place may belong to another wait.
  if (std::exchange(_isListed, false)) {
    Scheduler::Get()._waits[_place] = nullptr;
  }
}

void EndOfFrame::Begin() {
  Wait::Begin();
  Scheduler::Get()._endOfFrame.push_back(this);
}

EndOfFrame::~EndOfFrame() { EndOfFrame::Leave(); }

void EndOfFrame::Leave() {
  Wait::Leave();
  auto& scheduler = Scheduler::Get();
  // It may stand in either list, depending on whether a pass is under way.
  std::replace(scheduler._endOfFrame.begin(), scheduler._endOfFrame.end(), static_cast<Wait*>(this),
               static_cast<Wait*>(nullptr));
  std::replace(scheduler._resuming.begin(), scheduler._resuming.end(), static_cast<Wait*>(this),
               static_cast<Wait*>(nullptr));
}
