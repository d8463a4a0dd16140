/*
 * Holds a picture behind a source of pixels or of something to be drawn, and reads, cuts and
 * writes its pixels. Callers count rows from below, bitmaps from the top, so y is turned round on
 * the way. A source without pixels is drawn once when it is first read; the first write puts
 * pixels in its place. A write that hits the picture gives it a new version, by which TextureCache
 * finds its drawings.
 */
#include "engine/draw/Texture.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/PictureSource.h"
#include "engine/Log.h"

namespace {

// One count for all textures, so two contents don't share a number.
uint64_t NextVersion() {
  static uint64_t last = 0;
  return ++last;
}

int Wrap(int position, int size, WrapMode mode) {
  if (mode == WrapMode::CLAMP) {
    return std::clamp(position, 0, size - 1);
  }
  // For a size of 4, REPEAT turns -1 into 3; MIRROR has a period of 8 and turns 4 into 3 and -1,
  // by way of 7, into 0.
  const int period = mode == WrapMode::MIRROR ? 2 * size : size;
  position %= period;
  if (position < 0) {
    position += period;
  }
  return position < size ? position : period - 1 - position;
}

/// The part of `block`, put at (x, y) of a picture from its top, that lies inside.
struct Overlap {
  int x0, y0, x1, y1;
  Overlap(int x, int y, int blockWidth, int blockHeight, int width, int height)
      : x0(std::max(x, 0)),
        y0(std::max(y, 0)),
        x1(std::min(x + blockWidth, width)),
        y1(std::min(y + blockHeight, height)) {}
  bool IsEmpty() const { return x0 >= x1 || y0 >= y1; }
};

}  // namespace

Texture::Texture(std::unique_ptr<PictureSource> source)
    : _source(std::move(source)), _width(_source->width), _height(_source->height), _version(NextVersion()) {}

Texture::~Texture() = default;

Ref<Texture> Texture::New(int width, int height) {
  return Of(
      Bitmap(std::clamp(width, 1, PictureSource::MAX_SIZE), std::clamp(height, 1, PictureSource::MAX_SIZE)));
}

Ref<Texture> Texture::Of(Bitmap bitmap) { return Of(PictureSource::OfPixels(std::move(bitmap))); }

Ref<Texture> Texture::Of(std::unique_ptr<PictureSource> source) { return Make<Texture>(std::move(source)); }

Ref<Texture> Texture::Read(std::string_view bytes, std::string_view name) {
  std::string fault;
  auto source = PictureSource::Read(bytes, fault);
  if (!source) {
    Log::Warning("The picture " + std::string(name) + " can't be shown: " + fault);
    return {};
  }
  auto texture = Of(std::move(source));
  texture->SetName(name);
  return texture;
}

void Texture::SetWrap(WrapMode x, WrapMode y) {
  _wrapX = x;
  _wrapY = y;
}

const Bitmap& Texture::Pixels() const {
  if (const Bitmap* pixels = _source->Pixels()) {
    return *pixels;
  }
  if (_drawn.IsEmpty()) {
    _drawn = _source->Draw(_width, _height);
  }
  return _drawn;
}

Color Texture::Pixel(int x, int y) const {
  const uint32_t pixel = Pixels().Row(_height - 1 - Wrap(y, _height, _wrapY))[Wrap(x, _width, _wrapX)];
  // Stored colours are multiplied by alpha: 64 with an alpha of 128 gives 0.5. A fully clear pixel
  // would divide by zero and gives 0 instead.
  const auto alpha = static_cast<float>(pixel >> 24);
  const auto part = [&](int shift) {
    return alpha == 0 ? 0 : static_cast<float>(pixel >> shift & 0xff) / alpha;
  };
  return {part(0), part(8), part(16), alpha / 255};
}

void Texture::SetPixels(int x, int y, const Bitmap& block) {
  // A block 3 high at y 2 in a picture 10 high begins in row 5 from the top.
  const int top = _height - y - block.height;
  const Overlap part(x, top, block.width, block.height, _width, _height);
  if (part.IsEmpty()) {
    return;
  }
  if (!_source->Pixels()) {
    // From now on it is a picture of pixels.
    _source = PictureSource::OfPixels(Pixels());
    _drawn = {};
  }
  for (int row = part.y0; row < part.y1; ++row) {
    // Columns of the block that lie left of the picture are skipped: 2 of them if x is -2.
    std::copy_n(block.Row(row - top) + part.x0 - x, part.x1 - part.x0, _source->Pixels()->Row(row) + part.x0);
  }
  _version = NextVersion();
}

Bitmap Texture::Cut(const Rect& part) const {
  // Clamped before the cast, since a float beyond the range of int has no defined result.
  const int width = static_cast<int>(std::clamp(part.width, 0.0f, Size().x));
  const int height = static_cast<int>(std::clamp(part.height, 0.0f, Size().y));
  const int x = static_cast<int>(std::clamp(part.x, -Size().x, Size().x));
  const int top = _height - static_cast<int>(std::clamp(part.y, -Size().y, Size().y)) - height;
  const Overlap overlap(x, top, width, height, _width, _height);
  if (overlap.IsEmpty()) {
    return {};
  }
  Bitmap cut(overlap.x1 - overlap.x0, overlap.y1 - overlap.y0);
  for (int row = 0; row < cut.height; ++row) {
    std::copy_n(Pixels().Row(overlap.y0 + row) + overlap.x0, cut.width, cut.Row(row));
  }
  return cut;
}
