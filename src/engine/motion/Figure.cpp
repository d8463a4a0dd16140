#include "engine/motion/Figure.h"

#include <rlottie.h>

#include <algorithm>
#include <cmath>
#include <mutex>

#include "engine/draw/PictureSource.h"
#include "engine/Log.h"

/// It draws one frame at a time.
struct Figure::Drawing {
  std::unique_ptr<rlottie::Animation> animation;
  std::mutex mutex;
};

namespace {

/// One frame, drawn by whoever shows it at the size in which it is seen.
class PoseSource final : public PictureSource {
 public:
  PoseSource(std::shared_ptr<Figure::Drawing> drawing, size_t frame, Vector2 size)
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
    _drawing->animation->renderSync(
        _frame, {bitmap.pixels.data(), columns, static_cast<size_t>(toHeight), columns * 4}, false);
    for (uint32_t& pixel : bitmap.pixels) {
      // Blue comes first there.
      pixel = (pixel & 0xff00ff00) | (pixel & 0xff) << 16 | (pixel >> 16 & 0xff);
    }
    return bitmap;
  }

 private:
  std::shared_ptr<Figure::Drawing> _drawing;
  size_t _frame;
};

}  // namespace

Ref<Figure> Figure::Read(std::string bytes, std::string_view name) {
  std::unique_ptr<rlottie::Animation> drawing =
      rlottie::Animation::loadFromData(std::move(bytes), std::string(name), "", false);
  size_t width = 0;
  size_t height = 0;
  if (drawing) {
    drawing->size(width, height);
  }
  // A damaged file may ask for anything.
  constexpr size_t MOST = PictureSource::MAX_SIZE;
  const auto isSound = [](auto value, auto most) { return value > 0 && value <= most; };
  if (!drawing || !isSound(drawing->totalFrame(), size_t{100'000}) ||
      !isSound(drawing->frameRate(), 1000.0) || !isSound(width, MOST) || !isSound(height, MOST)) {
    Log::Warning("The figure '" + std::string(name) + "' can't be read");
    return {};
  }
  return Make<Figure>(std::move(drawing), name);
}

Figure::Figure(std::unique_ptr<rlottie::Animation> drawing, std::string_view name)
    : _name(name),
      _drawing(std::make_shared<Drawing>()),
      _framesPerMicro(drawing->frameRate() / 1e6),
      _poses(drawing->totalFrame()) {
  _drawing->animation = std::move(drawing);
  size_t width = 0;
  size_t height = 0;
  _drawing->animation->size(width, height);
  _size = {static_cast<float>(width), static_cast<float>(height)};

  const int all = static_cast<int>(_poses.size());
  const auto add = [&](const std::string& animation, int begin, int end) {
    begin = std::clamp(begin, 0, all - 1);
    const int frames = std::clamp(end - begin, 1, all - begin);
    _animations.push_back({animation, begin, frames, std::llround(frames / _framesPerMicro)});
  };
  for (const auto& [animation, begin, end] : _drawing->animation->markers()) {
    add(animation, begin, end);
  }
  if (_animations.empty()) {
    add("", 0, all);
  }
}

const Figure::Animation* Figure::Find(std::string_view name) const {
  const auto found = std::find_if(_animations.begin(), _animations.end(),
                                  [&](const Animation& animation) { return animation.name == name; });
  return found == _animations.end() ? nullptr : &*found;
}

const Ref<Texture>& Figure::PoseAt(const Animation& animation, int64_t micros) {
  // A frame that begins within a millionth of a second has begun.
  const auto passed = static_cast<int>(static_cast<double>(micros + 1) * _framesPerMicro);
  const auto frame = static_cast<size_t>(animation.firstFrame + std::clamp(passed, 0, animation.frames - 1));
  Ref<Texture>& pose = _poses[frame];
  if (!pose) {
    pose = Texture::Of(std::make_unique<PoseSource>(_drawing, frame, _size));
  }
  return pose;
}
