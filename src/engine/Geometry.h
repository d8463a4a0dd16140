#pragma once

#include <cmath>
#include <optional>
#include <string_view>

/// x to the right, y up.
struct Vector2 {
  float x = 0;
  float y = 0;

  friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vector2 operator*(Vector2 a, Vector2 b) { return {a.x * b.x, a.y * b.y}; }
  friend Vector2 operator*(Vector2 a, float k) { return {a.x * k, a.y * k}; }
  friend Vector2 operator/(Vector2 a, float k) { return {a.x / k, a.y / k}; }
  Vector2 operator-() const { return {-x, -y}; }
  Vector2& operator+=(Vector2 b) { return *this = *this + b; }
  Vector2& operator-=(Vector2 b) { return *this = *this - b; }
  float Length() const { return std::hypot(x, y); }
  bool operator==(const Vector2&) const = default;
};

/// z points away from the viewer.
struct Vector3 {
  float x = 0;
  float y = 0;
  float z = 0;

  Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) {}
  operator Vector2() const { return {x, y}; }
  friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vector3 operator*(Vector3 a, float k) { return {a.x * k, a.y * k, a.z * k}; }
  bool operator==(const Vector3&) const = default;
};

/// From the lower left corner.
struct Rect {
  float x = 0;
  float y = 0;
  float width = 0;
  float height = 0;

  float Right() const { return x + width; }
  float Top() const { return y + height; }
  Vector2 Min() const { return {x, y}; }
  Vector2 Max() const { return {Right(), Top()}; }
  Vector2 Size() const { return {width, height}; }
  Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  bool Contains(Vector2 point) const {
    return point.x >= x && point.x < Right() && point.y >= y && point.y < Top();
  }
  bool Overlaps(const Rect& other) const {
    return x < other.Right() && other.x < Right() && y < other.Top() && other.y < Top();
  }
  static Rect Between(Vector2 min, Vector2 max) { return {min.x, min.y, max.x - min.x, max.y - min.y}; }
  bool operator==(const Rect&) const = default;
};

/// Straight alpha, each part from 0 to 1.
struct Color {
  float r = 1;
  float g = 1;
  float b = 1;
  float a = 1;

  Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  bool operator==(const Color&) const = default;

  /// "#rgb", "#rgba", "#rrggbb", "#rrggbbaa" or the name of a common colour; none for anything else.
  static std::optional<Color> Parse(std::string_view text);
};

inline constexpr Color WHITE{1, 1, 1, 1};
inline constexpr Color BLACK{0, 0, 0, 1};
inline constexpr Color CLEAR{0, 0, 0, 0};

/// A plane affine map: scale, turn, mirror and move. Maps (x, y) to (a x + c y + tx, b x + d y + ty).
struct Affine {
  float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

  Vector2 operator()(Vector2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
  /// First `inner`, then this one.
  Affine operator*(const Affine& inner) const;
  /// The identity where the map has no inverse (a scale of 0).
  Affine Inverse() const;
  static Affine Of(Vector2 position, float degrees, Vector2 scale);
  bool operator==(const Affine&) const = default;
};
