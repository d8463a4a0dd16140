#pragma once

#include <memory>

#include "engine/draw/Texture.h"
#include "engine/motion/Figure.h"

namespace rlottie {
class Animation;
}

/// The contents of a Lottie file, whose markers name the animations; without markers it is the whole file,
/// and has no name. What several players show at the same moment is drawn once.
class VectorFigure final : public Figure {
 public:
  static Ref<Figure> Read(std::string bytes, std::string_view name);

  void Paint(Painter& painter, const Rect& rect, const Moment& moment) const override;
  bool IsSame(const Animation& animation, int64_t one, int64_t other) const override;
  /// What it looks like at a time of the animation.
  const Ref<Texture>& PictureAt(const Animation& animation, int64_t micros) const;

  /// Shared with the threads that draw it.
  struct Drawing;

 private:
  template <class T, class... Args>
  friend auto Make(Args&&... args);
  VectorFigure(std::unique_ptr<rlottie::Animation> drawing, std::string_view name, Vector2 size);
  size_t FrameAt(const Animation& animation, int64_t micros) const;

  std::shared_ptr<Drawing> _drawing;
  double _framesPerMicro;
  mutable std::vector<Ref<Texture>> _pictures;
};
