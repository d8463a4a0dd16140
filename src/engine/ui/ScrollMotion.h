#pragma once

/// How a list or an area moves along one axis under a finger: it follows, swings on after the release, goes
/// on a little past an end and springs back. Positions grow towards the end of the content.
class ScrollMotion {
 public:
  float Position() const { return _position; }
  float Velocity() const { return _velocity; }
  /// Moves at once and keeps the speed.
  void SetPosition(float position) { _position = position; }
  void SetVelocity(float velocity) { _velocity = velocity; }
  void Stop() { _velocity = 0; }
  /// Between 0 and this it rests; unlimited for an endless list.
  void SetLength(float length) { _length = length; }
  float Length() const { return _length; }
  bool IsBeyondEnd() const { return _position < 0 || _position > _length; }

  void Grip();
  /// The finger has moved the content by this much; `view` is the length of what is seen.
  void Pull(float distance, float view);
  void Release();
  bool IsHeld() const { return _isHeld; }

  /// One frame; true if it has moved.
  bool Step(float seconds);
  bool IsMoving() const;

 private:
  float _position = 0;
  float _velocity = 0;
  float _length = 0;
  float _pulled = 0;
  bool _isHeld = false;
};
