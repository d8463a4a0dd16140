#pragma once

#include <cairo.h>

#include <cstdint>
#include <map>
#include <unordered_map>
#include <vector>

#include "engine/draw/Bitmap.h"
#include "engine/draw/Texture.h"

/// A rectangle of a page, as shares of its size; v runs down.
struct TexturePlace {
  int page = -1;  // none: there is nothing to be seen
  float u0 = 0, v0 = 0, u1 = 0, v1 = 0;
};

/// A letter as it lies in a page. `left` and `top` lead from its place on the line to the upper left of its
/// box, in pixels.
struct GlyphPlace {
  TexturePlace place;
  int left = 0, top = 0, width = 0, height = 0;
  /// Has colours of its own, which a text's colour doesn't change.
  bool isColored = false;
};

/// Decides what the graphics card holds: pictures and letters, each at the size in which it is seen. Small
/// ones share pages, large ones have their own; what hasn't been seen for a while makes room. It only keeps
/// the books: whoever draws sends `uploads` and drops `freedPages` before each frame.
class TextureCache {
 public:
  static constexpr int PAGE_SIZE = 2048;

  struct Upload {
    int page, x, y;
    Bitmap bitmap;
  };
  struct Page {
    int width = 0;
    int height = 0;
    int64_t usedIn = 0;
    struct Shelf {
      int y, height, end;
      int64_t usedIn;
      /// Grows when the shelf is emptied: places from before are void.
      int generation;
    };
    std::vector<Shelf> shelves;
    bool isShared = false;
  };

  /// Ends the frame before.
  void BeginFrame();

  /// The whole texture for being seen that large, in pixels. While a picture is changing its size an earlier
  /// drawing of it serves; `WantsFrame` then tells that it can be sharper in the next frame.
  TexturePlace Find(Texture& texture, float width, float height);
  /// A letter, moved right by so many quarters of a pixel; with an outline it is that much larger to all
  /// sides.
  const GlyphPlace& Find(cairo_scaled_font_t* font, unsigned long glyph, int quarters, float outline);

  /// Draws the pictures that the frame has asked for, side by side on several threads: a new scene has
  /// dozens.
  void DrawPictures();

  bool WantsFrame() const { return _wantsFrame; }
  void AskForFrame() { _wantsFrame = true; }
  const std::map<int, Page>& Pages() const { return _pages; }

  std::vector<Upload> uploads;
  std::vector<int> freedPages;

 private:
  /// The page of what has no pixels, like a blank.
  static constexpr int NOTHING = -2;

  struct Slot {
    int page = -1;
    int shelf = -1;
    int generation = 0;
    TexturePlace place;
  };
  struct Drawing {
    int width, height;
    Slot slot;
  };
  /// Not rounded, so that slow growth isn't taken for rest.
  struct Wish {
    float width, height;
    int64_t frame;
  };
  struct Picture {
    std::vector<Drawing> drawings;
    std::vector<Wish> wishes;
    int64_t usedIn = 0;
  };
  struct GlyphKey {
    cairo_scaled_font_t* font;
    uint32_t glyph;
    uint16_t outline;
    uint8_t quarters;
    bool operator==(const GlyphKey&) const = default;
  };
  struct GlyphHash {
    size_t operator()(const GlyphKey& key) const;
  };
  struct Glyph {
    GlyphPlace place;
    Slot slot;
  };

  bool IsValid(const Slot& slot) const;
  void Touch(const Slot& slot);
  /// Adds an upload whose pixels are still to come.
  Slot Reserve(int width, int height);
  Slot FindRoom(int width, int height, int& x, int& y);
  TexturePlace Draw(Texture& texture, Picture& picture, int width, int height);
  Glyph DrawGlyph(const GlyphKey& key);

  /// A picture whose room is there already.
  struct Task {
    Ref<Texture> texture;
    int width, height;
    size_t upload;
  };
  void Run(const Task& task);

  int64_t _frame = 1;
  int _nextPage = 0;
  bool _wantsFrame = false;
  std::vector<Task> _tasks;
  std::map<int, Page> _pages;
  std::unordered_map<uint64_t, Picture> _pictures;
  std::unordered_map<GlyphKey, Glyph, GlyphHash> _glyphs;
};
