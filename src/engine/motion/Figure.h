#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/scene/FromText.h"

class Painter;

/// A drawn figure and what it can do. Any number of players share it, and don't know which kind it is: one
/// cut out of parts that move (an SVG file, `CutOutFigure.h`), or one that is drawn anew for each pose (a
/// Lottie file, `VectorFigure.h`).
class Figure : public Object {
 public:
  /// Empty if the bytes can't be read; the log tells it, with `name`.
  static Ref<Figure> Read(std::string bytes, std::string_view name);

  struct Animation {
    std::string name;
    int firstFrame = 0;
    int frames = 1;
    int64_t micros = 0;

    float Length() const { return static_cast<float>(static_cast<double>(micros) / 1e6); }
  };

  /// How a part stands; as it is here, it rests.
  struct PartPose {
    float x = 0;
    float y = 0;
    float turn = 0;
    float wide = 1;
    float high = 1;
    float bend = 0;
    float alpha = 1;
  };
  using Pose = std::vector<PartPose>;

  /// What a player shows.
  struct Moment {
    const Animation* animation = nullptr;
    int64_t at = 0;
    /// Where it will be in some two frames; the same if it rests.
    int64_t next = 0;
    /// Where it comes from, while it glides from one animation to the next; `isLeft` tells how much of that
    /// is left, from 1 to 0.
    const Pose* before = nullptr;
    float isLeft = 0;
  };

  const std::string& Name() const { return _name; }
  /// One unit is one pixel.
  Vector2 Size() const { return _size; }
  /// At least one, in the order of the file.
  const std::vector<Animation>& Animations() const { return _animations; }
  const Animation* Find(std::string_view name) const;

  /// Into a rectangle of its proportions, beyond which it may leap. At the end of an animation the last pose
  /// stays.
  virtual void Paint(Painter& painter, const Rect& rect, const Moment& moment) const = 0;
  /// Nothing has to be painted anew between these times of an animation.
  virtual bool IsSame(const Animation& animation, int64_t one, int64_t other) const = 0;
  /// How its parts stand, to glide on from there; empty for one without parts.
  virtual Pose PoseAt(const Moment&) const { return {}; }

 protected:
  Figure(std::string_view name, Vector2 size) : _name(name), _size(size) {}
  /// With the frames as far as the figure has any.
  void AddAnimation(std::string name, int begin, int end, int allFrames, double framesPerMicro);

 private:
  std::string _name;
  Vector2 _size;
  std::vector<Animation> _animations;
};

namespace detail {

/// By its name below assets/animations.
template <>
struct FromText<Ref<Figure>> {
  static constexpr std::string_view WANTED = "the name of a figure";
  static std::optional<Ref<Figure>> Read(std::string_view text);
};

}  // namespace detail
