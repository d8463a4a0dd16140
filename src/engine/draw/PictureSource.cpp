/*
 * Turns the bytes of a picture file, ready pixels or an emoji into a PictureSource that knows its
 * natural size and draws itself into a bitmap of whatever size is asked for. Read looks at the
 * first byte that isn't blank to choose between librsvg and gdk-pixbuf, while ReadLater takes just
 * the size from the opening tag and leaves the parsing to the first Draw. Drawing may happen on
 * several threads at once, so what a const Draw changes lies behind a mutex. Bitmaps hold
 * premultiplied colours, as Cairo needs them.
 */
#include "engine/draw/PictureSource.h"

#include <gdk-pixbuf/gdk-pixbuf.h>
#include <hb.h>
#include <librsvg/rsvg.h>
#include <pango/pangocairo.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <charconv>
#include <cmath>
#include <mutex>
#include <optional>
#include <vector>

#include "engine/draw/CairoBitmap.h"
#include "engine/draw/Fonts.h"
#include "engine/ShareWork.h"

namespace {

template <class T>
struct Unref {
  void operator()(T* object) const { g_object_unref(object); }
};
template <class T>
using GObjectPtr = std::unique_ptr<T, Unref<T>>;

// Frees the error and keeps the first line of its message. Null is allowed and gives the general
// text.
std::string TakeMessage(GError* error) {
  std::string message = error ? error->message : "it can't be read";
  g_clear_error(&error);
  return message.substr(0, message.find('\n'));
}

// Pixels() lends out the bitmap itself, not a copy, so the pointer lasts as long as the source
// does.
class PixelSource final : public PictureSource {
 public:
  explicit PixelSource(Bitmap bitmap) : _bitmap(std::move(bitmap)) {
    width = _bitmap.width;
    height = _bitmap.height;
  }
  bool IsScalable() const override { return false; }
  Bitmap* Pixels() override { return &_bitmap; }

  Bitmap Draw(int toWidth, int toHeight) const override {
    // At its own size the pixels are copied as they are, with no filter to soften them.
    if (toWidth == width && toHeight == height) {
      return _bitmap;
    }
    // The order of their colours is the same on both sides, so that it doesn't matter which Cairo expects.
    const auto surfaceOver = [](const Bitmap& bitmap) {
      // Cairo asks for writable memory even for a surface that is merely read, as the one over
      // _bitmap is.
      auto* pixels = reinterpret_cast<unsigned char*>(const_cast<uint32_t*>(bitmap.pixels.data()));
      // The surface borrows the pixels. Rows follow each other without a gap, so the stride is 4
      // bytes times the width.
      return cairo_image_surface_create_for_data(pixels, CAIRO_FORMAT_ARGB32, bitmap.width, bitmap.height,
                                                 4 * bitmap.width);
    };
    Bitmap drawn(toWidth, toHeight);
    cairo_surface_t* const from = surfaceOver(_bitmap);
    cairo_surface_t* const to = surfaceOver(drawn);
    cairo_t* const cairo = cairo_create(to);
    // Comes before the source is set, since Cairo ties a source to the scale in force at that
    // moment. From 64 to 16 pixels the factor is 0.25.
    cairo_scale(cairo, static_cast<double>(toWidth) / width, static_cast<double>(toHeight) / height);
    cairo_set_source_surface(cairo, from, 0, 0);
    cairo_pattern_set_filter(cairo_get_source(cairo), CAIRO_FILTER_GOOD);
    // Without this the filter would mix clear pixels from beyond the edge into the border and make
    // it fade.
    cairo_pattern_set_extend(cairo_get_source(cairo), CAIRO_EXTEND_PAD);
    cairo_paint(cairo);
    cairo_destroy(cairo);
    cairo_surface_destroy(from);
    cairo_surface_destroy(to);
    return drawn;
  }

 private:
  Bitmap _bitmap;
};

// Null if the bytes can't be parsed; the reason goes to error, unless that is null.
GObjectPtr<RsvgHandle> OpenVector(std::string_view bytes, GError** error) {
  return GObjectPtr<RsvgHandle>(rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(bytes.data()),
                                                          static_cast<gsize>(bytes.size()), error));
}

/// What has been read of a vector picture takes many times the memory of its file.
using ReadVectorPtr = std::shared_ptr<RsvgHandle>;

/// Keeps the latest ones, since a picture is often drawn again soon: in another size, or on another page.
void KeepForAWhile(ReadVectorPtr handle) {
  constexpr size_t COUNT = 32;
  static std::mutex mutex;
  static std::array<ReadVectorPtr, COUNT> latest;
  static size_t next = 0;
  const std::lock_guard lock(mutex);
  // A ring: the 33rd handle takes the place of the first, as 32 % 32 is 0. The swap moves the old
  // one into the parameter, which outlives the lock, so that freeing a large picture doesn't hold
  // up other threads.
  latest[next++ % COUNT].swap(handle);
}

// Owns the bytes of the file, but refers to the parsed handle just weakly. KeepForAWhile decides
// how long that stays in memory; once it is gone, the next Draw parses the bytes again.
class VectorSource final : public PictureSource {
 public:
  VectorSource(std::string_view bytes, const ReadVectorPtr& handle, double naturalWidth, double naturalHeight)
      : _bytes(bytes), _handle(handle) {
    // A size of 0.3 rounds to 0 and is raised to 1, because DrawRows divides by both sides.
    width = std::max(1, static_cast<int>(std::lround(naturalWidth)));
    height = std::max(1, static_cast<int>(std::lround(naturalHeight)));
  }
  bool IsScalable() const override { return true; }

  /// A sky takes a while: several threads share it, each with a drawing of its own.
  Bitmap Draw(int toWidth, int toHeight) const override {
    CairoBitmap to(toWidth, toHeight);
    // The drawing is cut into bands of so many rows. 1024 by 1024 gives 65536 / 1024 = 64 rows,
    // and so 16 bands.
    const int rows = RowsAtOnce(toWidth, toHeight);
    std::atomic<int> next = 0;
    const auto work = [&](RsvgHandle* handle) {
      // Whoever is done takes the next band, so a costly part of the picture doesn't leave the
      // others idle. No band is handed out twice, which is why the threads write into the same
      // bitmap without a lock.
      for (int first = next.fetch_add(rows); first < toHeight; first = next.fetch_add(rows)) {
        DrawRows(handle, to, first, std::min(rows, toHeight - first));
      }
    };
    ShareWork(static_cast<size_t>((toHeight + rows - 1) / rows), [&](size_t number) {
      if (number > 0) {
        return work(OpenVector(_bytes, nullptr).get());
      }
      // Held for the whole drawing and not just for fetching the handle, since another Draw of
      // this source may want the same one. The pointer that Handle() returns lives until work is
      // done, even if the ring drops the handle meanwhile.
      const std::lock_guard lock(_mutex);
      work(Handle().get());
    });
    return to.Take();
  }

 private:
  // The caller must hold _mutex, as _handle is read and replaced here. After ReadLater it starts
  // out empty, so the first drawing parses the file here.
  ReadVectorPtr Handle() const {
    ReadVectorPtr handle = _handle.lock();
    if (!handle) {
      handle = OpenVector(_bytes, nullptr);
      _handle = handle;
      KeepForAWhile(handle);
    }
    return handle;
  }

  // Small drawings stay whole, since parsing the file again for each further thread would cost
  // more than it gains: 500 by 500 is below the limit of 262144 pixels, while 512 by 512 reaches
  // it and is cut into 4 bands of 128 rows. At least 1 row is returned, because Draw divides by
  // it.
  int RowsAtOnce(int toWidth, int toHeight) const {
    constexpr int PIXELS = 1 << 16;
    // A blur or a mask would be worked out anew for each part.
    const bool isWhole = toWidth * toHeight < 4 * PIXELS || _bytes.find("<filter") != _bytes.npos ||
                         _bytes.find("<mask") != _bytes.npos;
    return isWhole ? toHeight : std::max(1, PIXELS / toWidth);
  }

  void DrawRows(RsvgHandle* handle, CairoBitmap& to, int first, int count) const {
    cairo_surface_t* surface = to.Rows(first, count);
    cairo_t* cairo = cairo_create(surface);
    // It would keep its proportions in a page of any other shape.
    const RsvgRectangle page{0, 0, static_cast<double>(width), static_cast<double>(height)};
    // The shift counts in pixels of the drawing, so it has to come before the scale. With first at
    // 64, row 64 of the whole lands on row 0 of the band.
    cairo_translate(cairo, 0, -first);
    // Scaled by the size of the whole drawing, not of the band, or the bands wouldn't fit
    // together.
    cairo_scale(cairo, to.Pixels().width / page.width, to.Pixels().height / page.height);
    // A part that can't be drawn is left out: the rest is still worth seeing.
    rsvg_handle_render_document(handle, cairo, &page, nullptr);
    cairo_destroy(cairo);
    cairo_surface_destroy(surface);
  }

  std::string _bytes;
  /// A handle serves one thread at a time.
  mutable std::mutex _mutex;
  mutable std::weak_ptr<RsvgHandle> _handle;
};

// Shaping is done once, in Find. What is kept are glyphs and a Cairo font, so that Draw can run on
// a worker without asking Pango.
class EmojiSource final : public PictureSource {
 public:
  /// The font is asked by the main thread, which shares it with all texts. None if no font has the signs.
  static std::unique_ptr<PictureSource> Find(const std::string& emoji) {
    // Loaded at the first call and kept until the program ends. It may be null, and then the
    // layout below has to find a font.
    static PangoFont* const colored = pango_context_load_font(Fonts::Context(), Fonts::Emoji(SIZE));
    auto source = std::make_unique<EmojiSource>();
    if (colored && source->Shape(emoji, colored)) {
      return source;
    }
    // The colour font lacks a sign, so Pango looks for another one. The font of the first run then
    // has to shape the whole text by itself, or the emoji counts as not found.
    const GObjectPtr<PangoLayout> layout(pango_layout_new(Fonts::Context()));
    pango_layout_set_font_description(layout.get(), Fonts::Emoji(SIZE));
    pango_layout_set_text(layout.get(), emoji.data(), static_cast<int>(emoji.size()));
    // An empty text has no runs, hence the check before the data of the first is used.
    const GSList* const runs = pango_layout_get_line_readonly(layout.get(), 0)->runs;
    const bool isFound = runs && pango_layout_get_unknown_glyphs_count(layout.get()) == 0 &&
                         source->Shape(emoji, static_cast<PangoGlyphItem*>(runs->data)->item->analysis.font);
    return isFound ? std::move(source) : nullptr;
  }

  EmojiSource() { width = height = SIZE; }
  ~EmojiSource() override { cairo_scaled_font_destroy(_font); }
  bool IsScalable() const override { return true; }

  Bitmap Draw(int toWidth, int toHeight) const override {
    // Cairo makes a font for each size, and breaks off when one thread gives it up while another takes it up.
    static std::mutex mutex;
    const std::lock_guard lock(mutex);
    CairoBitmap to(toWidth, toHeight);
    const auto count = static_cast<int>(_glyphs.size());
    cairo_text_extents_t ink;
    // The ink is what is really painted, without the margins that the font leaves around it. It is
    // measured at SIZE and scaled from there.
    cairo_scaled_font_glyph_extents(_font, _glyphs.data(), count, &ink);
    // Signs without ink, such as blanks, would make the scale a division by zero.
    if (ink.width > 0 && ink.height > 0) {
      cairo_t* const cairo = to.Context();
      // The smaller factor keeps the proportions. Ink of 100 by 120 in 60 by 60 gets min(0.6, 0.5)
      // = 0.5 and becomes 50 by 60, with 5 pixels left free on either side.
      const double scale = std::min(toWidth / ink.width, toHeight / ink.height);
      cairo_translate(cairo, toWidth / 2.0, toHeight / 2.0);
      cairo_scale(cairo, scale, scale);
      // Cairo applies the last transformation to the points first: the middle of the ink goes to
      // the origin, is scaled there, and then moves to the middle of the bitmap.
      cairo_translate(cairo, -ink.x_bearing - ink.width / 2, -ink.y_bearing - ink.height / 2);
      cairo_set_scaled_font(cairo, _font);
      cairo_show_glyphs(cairo, _glyphs.data(), count);
    }
    return to.Take();
  }

 private:
  static constexpr int SIZE = 128;

  /// False if the font lacks a sign.
  bool Shape(const std::string& emoji, PangoFont* font) {
    hb_buffer_t* const buffer = hb_buffer_create();
    hb_buffer_add_utf8(buffer, emoji.data(), static_cast<int>(emoji.size()), 0, -1);
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(pango_font_get_hb_font(font), buffer, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* const glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* const places = hb_buffer_get_glyph_positions(buffer, &count);
    // Find may shape the same source twice, so the glyphs and the font of the first attempt are
    // given up before new ones are set.
    _glyphs.clear();
    double x = 0;
    for (unsigned i = 0; i < count; ++i) {
      _glyphs.push_back({glyphs[i].codepoint, x, 0});
      // Advances come in Pango units, 1024 to a pixel: 131072 moves the next glyph by 128.
      x += static_cast<double>(places[i].x_advance) / PANGO_SCALE;
    }
    // The glyph arrays belong to the buffer, so it goes after they have been copied.
    hb_buffer_destroy(buffer);
    cairo_scaled_font_destroy(_font);
    // Pango keeps ownership of the font that it returns. The reference of our own lets it outlast
    // the PangoFont.
    _font = cairo_scaled_font_reference(pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font)));
    // Index 0 is what a font gives for a sign that it doesn't have.
    return !_glyphs.empty() &&
           std::ranges::none_of(_glyphs, [](const auto& glyph) { return glyph.index == 0; });
  }

  cairo_scaled_font_t* _font = nullptr;
  std::vector<cairo_glyph_t> _glyphs;
};

/// Such a place or size, clipped, ends the library and the program with it. Names and embedded files may hold
/// any digits.
bool HasHugeNumber(std::string_view svg) {
  constexpr double LARGEST = 1'000'000;
  const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
  // Goes from one equals sign to the next and looks at the quoted value behind it.
  for (size_t at = svg.find('='); at != svg.npos; at = svg.find('=', at)) {
    const size_t nameStart = svg.find_last_of(" \t\r\n", at) + 1;
    const std::string_view name = svg.substr(nameStart, at - nameStart);
    const size_t start = svg.find_first_not_of(" \t\r\n", at + 1);
    // Without a quote it isn't the start of an attribute's value, so the search goes on one
    // character further.
    if (start == svg.npos || (svg[start] != '"' && svg[start] != '\'')) {
      ++at;
      continue;
    }
    // The value ends at the same kind of quote that opened it, or with the text if that is
    // missing. Going on from there keeps an equals sign within the value from being taken for
    // another attribute.
    const size_t end = std::min(svg.find(svg[start], start + 1), svg.size());
    at = end;
    if (name == "id" || name == "class" || name.ends_with("href") || name.starts_with("xmlns")) {
      continue;
    }
    for (size_t i = start + 1; i < end;) {
      if (svg[i] == '#') {
        // A colour, or the name of another part.
        i = std::min(svg.find_first_of(" \t\r\n;,)", i), end);
      } else if (isDigit(svg[i]) || svg[i] == '.') {
        // A minus has been passed over as any other character, so -2000000 is measured as 2000000
        // and refused as well. Exponents count, too: 1e7 is over the limit.
        double value = 0;
        const auto [rest, fault] = std::from_chars(&svg[i], svg.data() + end, value);
        if (fault == std::errc::result_out_of_range || value > LARGEST) {
          return true;
        }
        // A lone dot is no number and leaves rest where it was; going at least one further keeps
        // the loop from standing still.
        i = std::max(i + 1, static_cast<size_t>(rest - svg.data()));
      } else {
        ++i;
      }
    }
  }
  return false;
}

/// The numbers of an attribute, as many as it has to have. None if it has any other, or is missing.
template <size_t COUNT>
std::optional<std::array<double, COUNT>> FindNumbers(std::string_view head, std::string_view attribute) {
  // The attribute is given with a blank before it and the opening quote after it, so that "
  // width=\"" doesn't match within stroke-width.
  const size_t begin = head.find(attribute);
  if (begin == head.npos) {
    return {};
  }
  std::array<double, COUNT> numbers;
  const char* at = head.data() + begin + attribute.size();
  const char* const end = head.data() + head.size();
  for (double& number : numbers) {
    while (at < end && *at == ' ') {
      ++at;
    }
    const auto [rest, fault] = std::from_chars(at, end, number);
    // Only blanks are skipped between numbers, so a list with commas ends here without a result.
    if (fault != std::errc()) {
      return {};
    }
    at = rest;
  }
  // The quote has to follow the last number at once: "24" is taken, while "24px" and "100%" are
  // not.
  return at < end && *at == '"' ? std::optional(numbers) : std::nullopt;
}

std::unique_ptr<PictureSource> ReadVector(std::string_view bytes, std::string& fault) {
  // Must come before librsvg sees the bytes, since such a number could end the program.
  if (HasHugeNumber(bytes)) {
    fault = "a number in it is too large";
    return nullptr;
  }
  GError* error = nullptr;
  const ReadVectorPtr handle = OpenVector(bytes, &error);
  if (!handle) {
    fault = TakeMessage(error);
    return nullptr;
  }
  gdouble width = 0;
  gdouble height = 0;
  // Fails if the size isn't given in pixels, as with a width of 100%. Then the viewBox decides,
  // and box starts as 100 by 100 for a file that has none.
  if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height)) {
    gboolean hasWidth, hasHeight, hasBox;
    RsvgLength givenWidth, givenHeight;
    RsvgRectangle box{0, 0, 100, 100};
    rsvg_handle_get_intrinsic_dimensions(handle.get(), &hasWidth, &givenWidth, &hasHeight, &givenHeight,
                                         &hasBox, &box);
    width = box.width;
    height = box.height;
  }
  // Asked this way round, the test refuses a size that is not a number, too.
  if (!(width > 0 && height > 0 && width <= PictureSource::MAX_SIZE && height <= PictureSource::MAX_SIZE)) {
    fault = "its size can't be shown";
    return nullptr;
  }
  // The source holds the handle weakly. Without this it would be freed on return, and the first
  // Draw would have to parse the file again.
  KeepForAWhile(handle);
  return std::make_unique<VectorSource>(bytes, handle, width, height);
}

Bitmap ToBitmap(const GdkPixbuf* pixbuf) {
  Bitmap bitmap(gdk_pixbuf_get_width(pixbuf), gdk_pixbuf_get_height(pixbuf));
  const int channels = gdk_pixbuf_get_n_channels(pixbuf);
  // Rows may be padded, so the stride can be more than the width times the channels.
  const ptrdiff_t stride = gdk_pixbuf_get_rowstride(pixbuf);
  const guint8* data = gdk_pixbuf_read_pixels(pixbuf);
  for (int y = 0; y < bitmap.height; ++y) {
    const guint8* from = data + y * stride;
    uint32_t* to = bitmap.Row(y);
    for (int x = 0; x < bitmap.width; ++x, from += channels) {
      const uint32_t alpha = channels == 4 ? from[3] : 255;
      // Premultiplies and rounds to the nearest: 200 at an alpha of 128 gives (25600 + 127) / 255
      // = 100. No part can exceed alpha, which Cairo relies on.
      const auto times = [alpha](uint32_t part) { return (part * alpha + 127) / 255; };
      to[x] = times(from[0]) | times(from[1]) << 8 | times(from[2]) << 16 | alpha << 24;
    }
  }
  return bitmap;
}

Bitmap ReadBitmap(std::string_view bytes, std::string& fault) {
  if (bytes.starts_with("\x89PNG") && bytes.find("IEND") == bytes.npos) {
    // The loader would take the missing rows for clear ones.
    fault = "it is cut off";
    return {};
  }
  GObjectPtr<GdkPixbufLoader> loader(gdk_pixbuf_loader_new());
  bool isTooLarge = false;
  // Told before any room for the pixels is taken; a size of 0 makes the loader give up.
  g_signal_connect(loader.get(), "size-prepared",
                   G_CALLBACK(+[](GdkPixbufLoader* self, int width, int height, bool* tooLarge) {
                     if (width > PictureSource::MAX_SIZE || height > PictureSource::MAX_SIZE) {
                       *tooLarge = true;
                       gdk_pixbuf_loader_set_size(self, 0, 0);
                     }
                   }),
                   &isTooLarge);
  GError* error = nullptr;
  bool isRead = gdk_pixbuf_loader_write(loader.get(), reinterpret_cast<const guchar*>(bytes.data()),
                                        bytes.size(), &error);
  // The loader has to be closed even after a failed write, so the call stands before isRead in the
  // condition. An error that is already set must not be overwritten, hence the null.
  isRead = gdk_pixbuf_loader_close(loader.get(), error ? nullptr : &error) && isRead;
  // The pixbuf belongs to the loader, and is copied before that goes at the end.
  const GdkPixbuf* pixbuf = isRead ? gdk_pixbuf_loader_get_pixbuf(loader.get()) : nullptr;
  // Some text is set even when all went well. Whether it did is told by the bitmap, which is empty
  // after a failure.
  fault = isTooLarge ? "it is too large" : TakeMessage(error);
  return pixbuf && !isTooLarge ? ToBitmap(pixbuf) : Bitmap();
}

/// A small picture, as icons are: its file takes a tenth of the memory that its pixels do, and is read again
/// in a moment if it is ever drawn a second time.
class PackedSource final : public PictureSource {
 public:
  /// Larger ones would hold up the frame that draws them again.
  static constexpr int MOST_PIXELS = 256 * 256;

  PackedSource(std::string_view bytes, Bitmap bitmap)
      : _bytes(bytes), _pixels(std::make_unique<PixelSource>(std::move(bitmap))) {
    // Copied now, since _pixels is gone after the first drawing while the size is still asked for.
    width = _pixels->width;
    height = _pixels->height;
  }
  bool IsScalable() const override { return false; }

  Bitmap Draw(int toWidth, int toHeight) const override {
    std::unique_ptr<const PixelSource> pixels;
    {
      const std::lock_guard lock(_mutex);
      // The first drawing takes the pixels away and frees them when it is done; later ones find
      // null and read the file again. The lock covers just the taking, so two threads can read and
      // scale at the same time.
      pixels = std::move(_pixels);
    }
    if (!pixels) {
      std::string fault;
      pixels = std::make_unique<PixelSource>(ReadBitmap(_bytes, fault));
    }
    return pixels->Draw(toWidth, toHeight);
  }

 private:
  std::string _bytes;
  mutable std::mutex _mutex;
  /// From the reading, for the first drawing.
  mutable std::unique_ptr<const PixelSource> _pixels;
};

std::unique_ptr<PictureSource> ReadPixels(std::string_view bytes, std::string& fault) {
  Bitmap bitmap = ReadBitmap(bytes, fault);
  if (bitmap.IsEmpty()) {
    return nullptr;
  }
  // 300 by 200 makes 60000 pixels and is packed; 300 by 300 makes 90000 and stays in memory as
  // pixels.
  if (bitmap.width * bitmap.height <= PackedSource::MOST_PIXELS) {
    return std::make_unique<PackedSource>(bytes, std::move(bitmap));
  }
  return PictureSource::OfPixels(std::move(bitmap));
}

}  // namespace

std::unique_ptr<PictureSource> PictureSource::OfPixels(Bitmap bitmap) {
  return std::make_unique<PixelSource>(std::move(bitmap));
}

std::unique_ptr<PictureSource> PictureSource::Read(std::string_view bytes, std::string& fault) {
  // Skips blanks and the three bytes of a UTF-8 byte order mark, which may stand before the first
  // tag. Bytes with nothing else in them go to ReadPixels.
  const size_t begin = bytes.find_first_not_of(" \t\r\n\xef\xbb\xbf");
  return begin != bytes.npos && bytes[begin] == '<' ? ReadVector(bytes, fault) : ReadPixels(bytes, fault);
}

// Gives null unless the opening tag tells the size plainly, in bare numbers. Nothing behind that
// tag is looked at here, so a broken file still gets a source.
std::unique_ptr<PictureSource> PictureSource::ReadLater(std::string_view svg) {
  const std::string_view head = svg.substr(0, svg.find('>'));
  if (!head.starts_with("<svg ")) {
    return nullptr;
  }
  const auto box = FindNumbers<4>(head, " viewBox=\"");
  const auto width = FindNumbers<1>(head, " width=\"");
  const auto height = FindNumbers<1>(head, " height=\"");
  // A size such as 2em is there but can't be read here. The viewBox might differ from it, so it
  // isn't used in its place.
  const bool hasOwnSize = head.find(" width=") != head.npos || head.find(" height=") != head.npos;
  if (width && height) {
    return std::make_unique<VectorSource>(svg, nullptr, width->front(), height->front());
  }
  // A viewBox holds left, top, width and height: "0 0 24 16" makes a picture of 24 by 16.
  return box && !hasOwnSize ? std::make_unique<VectorSource>(svg, nullptr, (*box)[2], (*box)[3]) : nullptr;
}

std::unique_ptr<PictureSource> PictureSource::OfEmoji(const std::string& emoji) {
  return EmojiSource::Find(emoji);
}
