/*
 * Shows Lottie files through rlottie. Read loads and checks a file, and the constructor turns its
 * markers into animations. Paint maps a time to a frame and takes that frame's texture, which is
 * made at its first use and then kept for all players. The pixels themselves are drawn later by
 * PoseSource, and all sources of a figure share one rlottie animation behind a mutex.
 */
#include "engine/motion/VectorFigure.h"

#include <rlottie.h>

#include <algorithm>
#include <mutex>

#include "engine/draw/Painter.h"
#include "engine/draw/PictureSource.h"

/// It draws one frame at a time.
struct VectorFigure::Drawing {
  std::unique_ptr<rlottie::Animation> animation;
  // Held while rendering, since the sources of different frames use the same animation.
  std::mutex mutex;
};

namespace {

/// One frame, drawn by whoever shows it at the size in which it is seen.
class PoseSource final : public PictureSource {
 public:
  // Sharing the drawing keeps the animation alive for a texture that outlasts its figure.
  PoseSource(std::shared_ptr<VectorFigure::Drawing> drawing, size_t frame, Vector2 size)
      : _drawing(std::move(drawing)), _frame(frame) {
    width = static_cast<int>(size.x);
    height = static_cast<int>(size.y);
  }

  bool IsScalable() const override { return true; }
  bool IsPassing() const override { return true; }
  Bitmap Draw(int toWidth, int toHeight) const override {
    Bitmap bitmap(toWidth, toHeight);
    const std::lock_guard lock(_drawing->mutex);
    const auto columns = static_cast<size_t>(toWidth);
    // A line is four bytes for each column. The last argument turns off keeping the proportions,
    // so the frame fills the whole bitmap.
    _drawing->animation->renderSync(
        _frame, {bitmap.pixels.data(), columns, static_cast<size_t>(toHeight), columns * 4}, false);
    // Swaps red and blue and leaves green and alpha in place: 0xff102030 becomes 0xff302010.
    for (uint32_t& pixel : bitmap.pixels) {
      // Blue comes first there.
      pixel = (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff);
    }
    return bitmap;
  }

 private:
  std::shared_ptr<VectorFigure::Drawing> _drawing;
  size_t _frame;
};

}  // namespace

Ref<Figure> VectorFigure::Read(std::string bytes, std::string_view name) {
  // The last argument keeps rlottie from caching by name, so a changed file under the same name is
  // really read again.
  std::unique_ptr<rlottie::Animation> drawing =
      rlottie::Animation::loadFromData(std::move(bytes), std::string(name), "", false);
  size_t width = 0;
  size_t height = 0;
  if (drawing) {
    drawing->size(width, height);
  }
  // A damaged file may ask for anything.
  constexpr size_t MOST = PictureSource::MAX_SIZE;
  // Zero, negative and NaN values all fail the first comparison. The limit on frames also bounds
  // `_pictures`, which has an entry for each.
  const auto isSound = [](auto value, auto most) { return value > 0 && value <= most; };
  if (!drawing || !isSound(drawing->totalFrame(), size_t{100'000}) ||
      !isSound(drawing->frameRate(), 1000.0) || !isSound(width, MOST) || !isSound(height, MOST)) {
    return {};
  }
  return Make<VectorFigure>(std::move(drawing), name,
                            Vector2{static_cast<float>(width), static_cast<float>(height)});
}

VectorFigure::VectorFigure(std::unique_ptr<rlottie::Animation> drawing, std::string_view name, Vector2 size)
    : Figure(name, size),
      _drawing(std::make_shared<Drawing>()),
      _framesPerMicro(drawing->frameRate() / 1e6),
      _pictures(drawing->totalFrame()) {
  // Moved only now, because the initializers above still read the frame rate and the number of
  // frames from it.
  _drawing->animation = std::move(drawing);
  const int all = static_cast<int>(_pictures.size());
  for (const auto& [animation, begin, end] : _drawing->animation->markers()) {
    AddAnimation(animation, begin, end, all, _framesPerMicro);
  }
  // Without usable markers all frames form a single animation.
  if (Animations().empty()) {
    AddAnimation("", 0, all, all, _framesPerMicro);
  }
}

size_t VectorFigure::FrameAt(const Animation& animation, int64_t micros) const {
  // A frame that begins within a millionth of a second has begun.
  const auto passed = static_cast<int>(static_cast<double>(micros + 1) * _framesPerMicro);
  return static_cast<size_t>(animation.firstFrame + std::clamp(passed, 0, animation.frames - 1));
}

const Ref<Texture>& VectorFigure::PictureAt(const Animation& animation, int64_t micros) const {
  const size_t frame = FrameAt(animation, micros);
  // The list never changes its size after construction, so the returned reference stays valid as
  // long as the figure does.
  Ref<Texture>& picture = _pictures[frame];
  if (!picture) {
    picture = Texture::Of(std::make_unique<PoseSource>(_drawing, frame, Size()));
  }
  return picture;
}

bool VectorFigure::IsSame(const Animation& animation, int64_t one, int64_t other) const {
  // Compares frames instead of times: at 30 a second, 0 and 20000 are both the first frame.
  return FrameAt(animation, one) == FrameAt(animation, other);
}

void VectorFigure::Paint(Painter& painter, const Rect& rect, const Moment& moment) const {
  painter.DrawPicture(*PictureAt(*moment.animation, moment.at), rect);
  if (moment.next != moment.at) {
    painter.ExpectPicture(*PictureAt(*moment.animation, moment.next), rect);
  }
}
