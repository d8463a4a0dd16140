#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/Bitmap.h"
#include "engine/Geometry.h"
#include "engine/Object.h"

class PictureSource;

/// How a texture goes on beyond its edges.
enum class WrapMode : uint8_t { CLAMP, REPEAT, MIRROR };

/// The contents of a picture, whether made of pixels or drawn from a vector file. The graphics card gets it
/// when something shows it, at the size in which it is shown, and forgets it when nothing does any more.
///
/// Pixels count from the lower left corner.
class Texture final : public Object {
 public:
  /// A clear one, to be written to.
  static Ref<Texture> New(int width, int height);
  static Ref<Texture> Of(Bitmap bitmap);
  static Ref<Texture> Of(std::unique_ptr<PictureSource> source);
  /// From the bytes of a PNG, JPEG, SVG or another common format. Empty if they can't be read or are larger
  /// than a texture may be; the log tells why, with `name`.
  static Ref<Texture> Read(std::string_view bytes, std::string_view name);

  const std::string& Name() const { return _name; }
  void SetName(std::string_view name) { _name = name; }
  int Width() const { return _width; }
  int Height() const { return _height; }
  Vector2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }

  WrapMode WrapX() const { return _wrapX; }
  WrapMode WrapY() const { return _wrapY; }
  void SetWrap(WrapMode both) { SetWrap(both, both); }
  void SetWrap(WrapMode x, WrapMode y);

  /// Positions outside wrap.
  Color Pixel(int x, int y) const;
  /// Writes a block, as far as it lies inside.
  void SetPixels(int x, int y, const Bitmap& block);
  /// A copy of a part, as far as it lies inside.
  Bitmap Cut(const Rect& part) const;

 private:
  friend class LastingPictures;
  friend class PictureCache;
  template <class T, class... Args>
  friend auto Make(Args&&... args);

  explicit Texture(std::unique_ptr<PictureSource> source);
  ~Texture() override;
  /// To be read; a vector picture is drawn for it in its natural size.
  const Bitmap& Pixels() const;

  std::string _name;
  /// Shared with the threads that draw it.
  std::shared_ptr<PictureSource> _source;
  mutable Bitmap _drawn;
  int _width;
  int _height;
  WrapMode _wrapX = WrapMode::CLAMP;
  WrapMode _wrapY = WrapMode::CLAMP;
  /// Names the contents: it changes with every write.
  uint64_t _version;
};
