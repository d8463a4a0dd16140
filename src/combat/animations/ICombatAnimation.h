#pragma once

#include <string>

#include "engine/Event.h"
#include "framework/OpToken.h"

/// What can be shown and played once over a fight.
class ICombatAnimationContent {
 public:
  virtual void Show() = 0;
  virtual void Hide() = 0;
  /// Towards the side of whom it belongs to.
  virtual void Play(bool isLeft) = 0;

  /// It has come to its end.
  Event<ICombatAnimationContent&> OnCompleteEvent;

 protected:
  ~ICombatAnimationContent() = default;
};

/// Plays animations over a fight, one after the other.
class ICombatAnimation {
 public:
  using LoadToken = OpToken<Ref<ICombatAnimationContent>>;

  /// Once for each path.
  virtual Ref<LoadToken> Load(const std::string& path) = 0;
  virtual void Append(const std::string& path, bool isLeft) = 0;
  virtual void Append(const Ref<ICombatAnimationContent>& content, bool isLeft) = 0;
  virtual void CancelLoad() = 0;
  /// What is being shown goes on to its end.
  virtual void Stop() = 0;
  /// Drops what waits.
  virtual void Reset() = 0;
  virtual void Dispose() = 0;

 protected:
  ~ICombatAnimation() = default;
};

/// How many animations wait or play, in all players that share it.
class CombatAnimationCounter final : public Object {
 public:
  int32_t Value() const { return _value; }
  void Add() { ++_value; }
  /// One has ended. After a reset that is nobody's business any more.
  void Remove() {
    if (_value > 0 && --_value == 0) {
      CompleteEvent();
    }
  }
  /// Without a word.
  void Reset() { _value = 0; }

  /// The last one has ended.
  Event<> CompleteEvent;

 private:
  int32_t _value = 0;
};
