#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/scene/FromText.h"

namespace rlottie {
class Animation;
}

/// A drawn figure and what it can do: the contents of a Lottie file, whose markers name the animations. Any
/// number of players share it, and what they show at the same moment is drawn once.
class Figure final : public Object {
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

  const std::string& Name() const { return _name; }
  /// One unit is one pixel.
  Vector2 Size() const { return _size; }
  /// At least one, in the order of the file; without markers it is the whole file, and has no name.
  const std::vector<Animation>& Animations() const { return _animations; }
  const Animation* Find(std::string_view name) const;

  /// What it looks like at a time of the animation; at its end the last pose stays.
  const Ref<Texture>& PoseAt(const Animation& animation, int64_t micros);

  /// Shared with the threads that draw it.
  struct Drawing;

 private:
  template <class T, class... Args>
  friend auto Make(Args&&... args);
  Figure(std::unique_ptr<rlottie::Animation> drawing, std::string_view name);

  std::string _name;
  std::shared_ptr<Drawing> _drawing;
  double _framesPerMicro;
  Vector2 _size;
  std::vector<Animation> _animations;
  std::vector<Ref<Texture>> _poses;
};

namespace detail {

/// By its name below assets/animations.
template <>
struct FromText<Ref<Figure>> {
  static constexpr std::string_view WANTED = "the name of a figure";
  static std::optional<Ref<Figure>> Read(std::string_view text);
};

}  // namespace detail
