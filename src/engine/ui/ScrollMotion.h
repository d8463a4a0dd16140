#pragma once

#include <limits>

/// How a list or an area moves along one axis under a finger: it follows, swings on after the release, goes
/// on a little past an end and springs back. Positions grow towards the end of the content.
class ScrollMotion {
 public:
  static constexpr float ENDLESS = std::numeric_limits<float>::infinity();

  float Position() const { return _position; }
  /// Moves at once and keeps the speed.
  void SetPosition(float position);
  /// It rests between 0 and this.
  float Length() const { return _length; }
  void SetLength(float length) { _length = length > 0 ? length : 0; }
  float Velocity() const { return _velocity; }
  void Stop() { _velocity = 0; }
  /// Too fast for a finger that means something in it.
  bool IsFast() const { return _velocity > 150 || _velocity < -150; }

  void Grip();
  /// The finger has moved by this much towards the end; `view` is the length of what is seen.
  void Pull(float distance, float view);
  void Release() { _isHeld = false; }
  bool IsHeld() const { return _isHeld; }

  /// One frame; true if it has moved.
  bool Step(float seconds);
  /// How far it stands beyond an end; negative before the start.
  float Beyond() const;
  bool IsMoving() const { return _isHeld || _velocity != 0 || Beyond() != 0; }

 private:
  float _position = 0;
  float _velocity = 0;
  float _length = 0;
  /// Where it would stand without the resistance beyond the ends.
  float _pulled = 0;
  float _before = 0;
  bool _isHeld = false;
};
