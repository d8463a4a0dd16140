/*
 * Plays several tweens as the parts of one. The body is itself a tween, stepped like others, and
 * its Show moves the parts to the same moment, forwards or backwards. Append, Join, Wait and Call
 * only set where parts start and how long the whole is. Parts are not ended when they reach their
 * end but together with the sequence, so that further loops can play them again.
 */
#include "engine/motion/TweenSequence.h"

#include <algorithm>
#include <vector>

#include "engine/Time.h"

class TweenSequence::Body final : public detail::TweenBody {
 public:
  void Add(const Ref<TweenBody>& tween, int64_t start) {
    if (!tween || tween->IsEnded()) {
      return;
    }
    tween->BecomePart();
    _newest = start;
    // A shorter part beside a longer one changes nothing: after parts of 300 and 500 that both
    // start at 0, the next one appended starts at 500.
    duration = std::max(duration, start + tween->Length());
    // In the order of their starts, which is the order in which they take over from each other.
    auto later = [](int64_t at, const Part& part) { return at < part.start; };
    _parts.insert(std::upper_bound(_parts.begin(), _parts.end(), start, later), {tween, start});
  }
  int64_t Newest() const { return _newest; }

  bool HasTarget() const override {
    return std::any_of(_parts.begin(), _parts.end(),
                       [](const Part& part) { return part.tween->HasTarget(); });
  }
  /// When nothing is left to change.
  bool IsTargetGone() const override {
    // A sequence without any target, such as one of mere calls, is never gone. Parts without a
    // target don't keep it going once all the others have lost theirs.
    return HasTarget() && std::all_of(_parts.begin(), _parts.end(), [](const Part& part) {
             return !part.tween->HasTarget() || part.tween->IsEnded() || part.tween->IsTargetGone();
           });
  }
  void KillFor(const Object* target) override {
    // Ending a part may call back into the sequence and empty the list, so a copy is walked.
    const auto parts = _parts;
    for (const Part& part : parts) {
      part.tween->KillFor(target);
    }
  }
  void Drop() override {
    for (const Part& part : std::exchange(_parts, {})) {
      part.tween->Drop();
    }
    TweenBody::Drop();
  }

 private:
  struct Part {
    Ref<TweenBody> tween;
    int64_t start;
  };

  void Show(int64_t at, int64_t loop) override {
    if (loop != _loop) {
      // First finishes the old loop, so that parts reach their last values and calls, then jumps
      // to where the new one begins. For a restart that is a move back to 0.
      MoveTo(RunsBackwards(_loop) ? 0 : duration);
      _loop = loop;
      MoveTo(RunsBackwards(_loop) ? duration : 0);
    }
    MoveTo(at);
  }

  void MoveTo(int64_t at) {
    const bool isBack = at < _at;
    _at = at;
    // A call may end the whole sequence, which empties the list.
    if (isBack) {
      // Last to first, so that where parts change the same thing, the earliest has the final word
      // with its start value.
      for (size_t i = _parts.size(); i-- > 0 && i < _parts.size();) {
        const Part part = _parts[i];
        // Parts that were already over at this time stay as they are: one from 0 to 300 is not
        // touched by going back to 400.
        if ((part.start >= at || part.start + part.tween->Length() > at) && !part.tween->IsTargetGone()) {
          part.tween->GoBackTo(at - part.start);
        }
      }
      return;
    }
    // The list is sorted by start, so the first part that is yet to come ends the walk.
    for (size_t i = 0; i < _parts.size() && _parts[i].start <= at; ++i) {
      const Part part = _parts[i];
      if (!part.tween->HasCompleted() && !part.tween->IsTargetGone()) {
        part.tween->GoTo(at - part.start);
      }
    }
  }

  void HandleEnded() override {
    // After Drop the list is already empty, and no part is killed here.
    for (const Part& part : std::exchange(_parts, {})) {
      part.tween->Kill();
    }
  }

  std::vector<Part> _parts;
  int64_t _newest = 0;
  int64_t _at = 0;
  int64_t _loop = 0;
};

TweenSequence::TweenSequence() : Tween(new Body) { _body->Start(); }

TweenSequence::Body& TweenSequence::Get() const { return static_cast<Body&>(*_body); }

TweenSequence& TweenSequence::Append(const Tween& tween) {
  Get().Add(tween._body, Get().duration);
  return *this;
}

TweenSequence& TweenSequence::Join(const Tween& tween) {
  // A Wait in between doesn't count: the tween starts together with the newest part, not after the
  // pause.
  Get().Add(tween._body, Get().Newest());
  return *this;
}

TweenSequence& TweenSequence::Wait(float seconds) {
  // A negative time counts as 0, so the sequence never gets shorter.
  Get().duration += std::max<int64_t>(Time::ToMicros(seconds), 0);
  return *this;
}

TweenSequence& TweenSequence::Call(Callback<void()> callback) {
  return Append(DelayedCall(0, std::move(callback)));
}
