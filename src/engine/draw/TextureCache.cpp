/*
 * Gives pictures and letters places on texture pages and collects what must be uploaded there.
 * Small ones share pages, in rows called shelves; larger ones get a page of their own. BeginFrame
 * moves the clock on, then Find marks what is used and reserves room for what is missing. Letters
 * are painted at once; pictures are queued, and DrawPictures must paint them before the uploads
 * are taken, since tasks point to uploads by index. Slots aren't told when their page is dropped
 * or their shelf emptied: they are found stale when next asked for.
 */
#include "engine/draw/TextureCache.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <span>
#include <thread>

#include "engine/draw/CairoBitmap.h"
#include "engine/draw/PictureSource.h"
#include "engine/draw/Texture.h"

namespace {

/// Larger pictures have a page of their own.
constexpr int SHARED_LIMIT = 512;
constexpr int MAX_DRAWN = 4096;
/// After so many frames without being seen a shelf is emptied for something new, and a page is dropped.
constexpr int64_t SHELF_REST = 60;
constexpr int64_t PAGE_REST = 300;
/// While pages of their own take more than this, those that the last frame didn't show are dropped at once.
constexpr size_t OWN_PAGES_BYTES = size_t{192} << 20;

bool IsShared(int width, int height) { return width <= SHARED_LIMIT && height <= SHARED_LIMIT; }

/// Room around it keeps neighbours apart. With `hasEdges` the outermost pixels go on there, so that a
/// smoothed edge doesn't fade.
Bitmap Framed(const Bitmap& bitmap, bool hasEdges) {
  Bitmap framed(bitmap.width + 2, bitmap.height + 2);
  for (int y = 0; y < bitmap.height; ++y) {
    std::copy_n(bitmap.Row(y), bitmap.width, framed.Row(y + 1) + 1);
  }
  if (hasEdges) {
    for (int y = 1; y <= bitmap.height; ++y) {
      framed.Row(y)[0] = framed.Row(y)[1];
      framed.Row(y)[bitmap.width + 1] = framed.Row(y)[bitmap.width];
    }
    std::copy_n(framed.Row(1), framed.width, framed.Row(0));
    std::copy_n(framed.Row(bitmap.height), framed.width, framed.Row(bitmap.height + 1));
  }
  return framed;
}

bool IsColored(const Bitmap& bitmap) {
  // Letters are painted in white, where the three colour bytes are equal; a difference shows that
  // the glyph brings its own colours.
  return std::any_of(bitmap.pixels.begin(), bitmap.pixels.end(), [](uint32_t pixel) {
    return (pixel & 0xff) != (pixel >> 8 & 0xff) || (pixel & 0xff) != (pixel >> 16 & 0xff);
  });
}

}  // namespace

size_t TextureCache::GlyphHash::operator()(const GlyphKey& key) const {
  size_t hash = std::hash<void*>()(key.font);
  for (const size_t part : {size_t{key.glyph}, size_t{key.outline}, size_t{key.quarters}}) {
    hash = (hash ^ part) * 0x9e3779b97f4a7c15u;
  }
  return hash;
}

void TextureCache::BeginFrame() {
  ++_frame;
  _wantsFrame = false;
  size_t ownBytes = 0;
  for (const auto& [id, page] : _pages) {
    // At 4 bytes a pixel, three pages of 4096 x 4096 take just 192 MiB, and a fourth goes beyond
    // the limit.
    ownBytes += page.isShared ? 0 : size_t{4} * static_cast<size_t>(page.width * page.height);
  }
  std::erase_if(_pages, [&](const auto& entry) {
    const auto& [id, page] = entry;
    // The frame has been counted on already, so a rest of 1 keeps what the last frame showed. With
    // 300, a page last used in frame 100 goes in frame 401.
    const int64_t rest = !page.isShared && ownBytes > OWN_PAGES_BYTES ? 1 : PAGE_REST;
    if (page.usedIn + rest >= _frame) {
      return false;
    }
    freedPages.push_back(id);
    return true;
  });
  if (_frame % PAGE_REST == 0) {
    std::erase_if(_pictures, [&](const auto& entry) { return entry.second.usedIn + PAGE_REST < _frame; });
    std::erase_if(_glyphs, [&](const auto& entry) {
      return entry.second.place.place.page >= 0 && !IsValid(entry.second.slot);
    });
  }
}

bool TextureCache::IsValid(const Slot& slot) const {
  // A shelf counts its generation up when it is emptied, so older slots on it no longer match. A
  // slot with shelf -1 has the whole page, which needs just to exist.
  const auto page = _pages.find(slot.page);
  return page != _pages.end() &&
         (slot.shelf < 0 ||
          page->second.shelves[static_cast<size_t>(slot.shelf)].generation == slot.generation);
}

void TextureCache::Touch(const Slot& slot) {
  Page& page = _pages.at(slot.page);
  page.usedIn = _frame;
  if (slot.shelf >= 0) {
    page.shelves[static_cast<size_t>(slot.shelf)].usedIn = _frame;
  }
}

// Tries a fitting shelf with room left, then page by page a shelf at rest or a new one below the
// last, then a new page. The width and height include the frame; x and y receive the upper left
// corner of the room.
TextureCache::Slot TextureCache::FindRoom(int width, int height, int& x, int& y) {
  const auto take = [&](int id, Page& page, size_t index) {
    Page::Shelf& shelf = page.shelves[index];
    x = shelf.end;
    y = shelf.y;
    shelf.end += width;
    shelf.usedIn = page.usedIn = _frame;
    return Slot{id, static_cast<int>(index), shelf.generation, {}};
  };
  const auto fits = [&](const Page::Shelf& shelf) {
    // For a height of 20, shelves of 20 to 29 will do; higher ones would waste room.
    return shelf.height >= height && shelf.height <= height + 4 + height / 4;
  };
  for (auto& [id, page] : _pages) {
    for (size_t i = 0; page.isShared && i < page.shelves.size(); ++i) {
      if (fits(page.shelves[i]) && page.shelves[i].end + width <= page.width) {
        return take(id, page, i);
      }
    }
  }
  for (auto& [id, page] : _pages) {
    for (size_t i = 0; page.isShared && i < page.shelves.size(); ++i) {
      Page::Shelf& shelf = page.shelves[i];
      if (fits(shelf) && shelf.usedIn + SHELF_REST < _frame) {
        shelf.end = 0;
        // Must come before take, which copies the generation into the new slot.
        ++shelf.generation;
        return take(id, page, i);
      }
    }
    const int top = page.shelves.empty() ? 0 : page.shelves.back().y + page.shelves.back().height;
    if (page.isShared && top + height <= page.height) {
      // Rounded up, so that letters of nearly the same height share a shelf.
      const int rounded = std::min((height + 7) / 8 * 8, page.height - top);
      // A height of 22 becomes 24. At the lower end of the page less may be left, but still
      // enough, as the condition above has made sure.
      page.shelves.push_back({top, rounded, 0, _frame, 0});
      return take(id, page, page.shelves.size() - 1);
    }
  }
  Page& page = _pages[_nextPage];
  page = {PAGE_SIZE, PAGE_SIZE, _frame, {{0, (height + 7) / 8 * 8, 0, _frame, 0}}, true};
  return take(_nextPage++, page, 0);
}

// Adds exactly one upload, still without pixels; Draw and DrawGlyph rely on its being the last.
TextureCache::Slot TextureCache::Reserve(int width, int height) {
  if (!IsShared(width, height)) {
    const int id = _nextPage++;
    _pages[id] = {width, height, _frame, {}, false};
    uploads.push_back({id, 0, 0, {}});
    return {id, -1, 0, {id, 0, 0, 1, 1}};
  }
  int x = 0;
  int y = 0;
  Slot slot = FindRoom(width + 2, height + 2, x, y);
  constexpr float SHARE = 1.0f / PAGE_SIZE;
  // The upload begins with the frame, the place one pixel further in, so that it covers the
  // picture alone.
  slot.place = {slot.page, static_cast<float>(x + 1) * SHARE, static_cast<float>(y + 1) * SHARE,
                static_cast<float>(x + 1 + width) * SHARE, static_cast<float>(y + 1 + height) * SHARE};
  uploads.push_back({slot.page, x, y, {}});
  return slot;
}

TexturePlace TextureCache::Find(Texture& texture, float width, float height) {
  if (!(width > 0 && height > 0)) {
    return {};
  }
  const PictureSource& source = *texture._source;
  int w = static_cast<int>(std::clamp(std::round(width), 1.0f, static_cast<float>(MAX_DRAWN)));
  int h = static_cast<int>(std::clamp(std::round(height), 1.0f, static_cast<float>(MAX_DRAWN)));
  if (!source.IsScalable()) {
    // Halved as long as it stays large enough: less would be coarse, more would flicker.
    const float need = std::max(static_cast<float>(w) / static_cast<float>(source.width),
                                static_cast<float>(h) / static_cast<float>(source.height));
    int divisor = 1;
    // A picture 1000 wide and shown at 200 needs 0.2; with a divisor of 4 this is 0.8, so it is
    // drawn 250 wide.
    while (need * static_cast<float>(divisor) <= 0.5f && divisor < 64) {
      divisor *= 2;
    }
    w = std::max(1, std::min(source.width, MAX_DRAWN) / divisor);
    h = std::max(1, std::min(source.height, MAX_DRAWN) / divisor);
  }

  // A written texture has a new version and so starts a new entry; the old one ages until
  // BeginFrame removes it.
  Picture& picture = _pictures[texture._version];
  picture.usedIn = _frame;
  std::erase_if(picture.drawings, [this](const Drawing& drawing) { return !IsValid(drawing.slot); });
  const Drawing* standIn = nullptr;
  for (const Drawing& drawing : picture.drawings) {
    if (drawing.width == w && drawing.height == h) {
      Touch(drawing.slot);
      return drawing.slot.place;
    }
    // For a width of 100, drawings from 75 to 200 wide may stand in.
    const bool isNear = drawing.width * 4 >= w * 3 && drawing.height * 4 >= h * 3 && drawing.width <= w * 2 &&
                        drawing.height <= h * 2;
    if (isNear && (!standIn || drawing.width < standIn->width)) {
      standIn = &drawing;
    }
  }
  if (picture.drawings.empty()) {
    return Draw(texture, picture, w, h);
  }

  // Another size than before: perhaps a second place that shows the picture, perhaps one that is just
  // growing. The next frame tells, since what grows will then want yet another size.
  std::erase_if(picture.wishes, [this](const Wish& wish) { return wish.frame + 1 < _frame; });
  const auto wish = std::find_if(picture.wishes.begin(), picture.wishes.end(),
                                 [&](const Wish& one) { return one.width == width && one.height == height; });
  // The same size was wanted in the last frame too. Wishes are compared unrounded, so slow growth
  // within a pixel isn't taken for rest.
  const bool isAtRest = wish != picture.wishes.end() && wish->frame < _frame;
  if (isAtRest) {
    return Draw(texture, picture, w, h);
  }
  // Wishes are in the order of their frames, so the first one tells whether the last frame wanted
  // another size.
  const bool isGrowing = !picture.wishes.empty() && picture.wishes.front().frame < _frame;
  if (wish == picture.wishes.end()) {
    picture.wishes.push_back({width, height, _frame});
  }
  if (!standIn) {
    // Drawn half as large again while the size changes: 100 becomes 151, which can stand in for
    // sizes from 76 to 201 and saves a drawing in each frame.
    return isGrowing ? Draw(texture, picture, std::min(w * 3 / 2 + 1, MAX_DRAWN),
                            std::min(h * 3 / 2 + 1, MAX_DRAWN))
                     : Draw(texture, picture, w, h);
  }
  // A wish comes to rest in a later frame, so one must follow even if nothing else moves.
  _wantsFrame = true;
  Touch(standIn->slot);
  return standIn->slot.place;
}

// The place holds from now on, its pixels come with DrawPictures. The upload is noted by index, as
// the list may still grow.
TexturePlace TextureCache::Draw(Texture& texture, Picture& picture, int width, int height) {
  const Slot slot = Reserve(width, height);
  picture.drawings.push_back({width, height, slot});
  _tasks.push_back({&texture, width, height, uploads.size() - 1});
  return slot.place;
}

void TextureCache::Run(const Task& task) {
  Bitmap bitmap = task.texture->_source->Draw(task.width, task.height);
  // Each task writes to its own upload, so the threads need no lock; the list may not grow
  // meanwhile.
  uploads[task.upload].bitmap = IsShared(task.width, task.height) ? Framed(bitmap, true) : std::move(bitmap);
}

void TextureCache::DrawPictures() {
  // One picture is drawn by one thread only, also if it is wanted in several sizes.
  std::stable_sort(_tasks.begin(), _tasks.end(),
                   [](const Task& a, const Task& b) { return a.texture.Get() < b.texture.Get(); });
  std::vector<std::span<const Task>> groups;
  for (size_t begin = 0, end = 0; begin < _tasks.size(); begin = end) {
    while (end < _tasks.size() && _tasks[end].texture == _tasks[begin].texture) {
      ++end;
    }
    const std::span group(_tasks.data() + begin, end - begin);
    if (!_tasks[begin].texture->_source->NeedsMainThread()) {
      groups.push_back(group);
    }
  }
  std::atomic<size_t> next = 0;
  const auto work = [&] {
    for (size_t i = next++; i < groups.size(); i = next++) {
      for (const Task& task : groups[i]) {
        Run(task);
      }
    }
  };
  {
    std::vector<std::jthread> threads;
    const size_t wanted = std::min<size_t>(groups.size(), std::thread::hardware_concurrency());
    // One less than wanted, since this thread works too: 4 groups on 8 cores start 3. If the
    // number of cores can't be told it is 0, and this thread does everything.
    while (threads.size() + 1 < wanted) {
      threads.emplace_back(work);
    }
    for (const Task& task : _tasks) {
      if (task.texture->_source->NeedsMainThread()) {
        Run(task);
      }
    }
    work();
  }
  _tasks.clear();
}

const GlyphPlace& TextureCache::Find(cairo_scaled_font_t* font, unsigned long glyph, int quarters,
                                     float outline) {
  // The outline is kept in eighths, 1.3 as 10, so that close values share a drawing.
  const GlyphKey key{font, static_cast<uint32_t>(glyph),
                     static_cast<uint16_t>(std::clamp(std::lround(outline * 8), 0L, 65535L)),
                     static_cast<uint8_t>(quarters)};
  Glyph& found = _glyphs[key];
  if (found.slot.page >= 0 && IsValid(found.slot)) {
    Touch(found.slot);
  } else if (found.slot.page != NOTHING) {
    // NOTHING marks a glyph that was tried and shows nothing; it isn't tried again.
    found = DrawGlyph(key);
  }
  return found.place;
}

TextureCache::Glyph TextureCache::DrawGlyph(const GlyphKey& key) {
  const double outline = key.outline / 8.0;
  cairo_glyph_t glyph{key.glyph, 0, 0};
  cairo_text_extents_t extents;
  cairo_scaled_font_glyph_extents(key.font, &glyph, 1, &extents);
  Glyph drawn;
  drawn.slot.page = NOTHING;
  if (extents.width <= 0 || extents.height <= 0 || extents.width > MAX_DRAWN || extents.height > MAX_DRAWN) {
    return drawn;
  }
  const double shift = key.quarters / 4.0;
  GlyphPlace& place = drawn.place;
  // A pixel more on each side leaves room for smoothing. With a bearing of 1.2, a shift of 0.5, no
  // outline and a width of 8, left is 0 and the width 11.
  place.left = static_cast<int>(std::floor(extents.x_bearing + shift - outline)) - 1;
  place.top = static_cast<int>(std::floor(extents.y_bearing - outline)) - 1;
  place.width =
      static_cast<int>(std::ceil(extents.x_bearing + shift + extents.width + outline)) + 1 - place.left;
  place.height = static_cast<int>(std::ceil(extents.y_bearing + extents.height + outline)) + 1 - place.top;

  const CairoBitmap canvas(place.width, place.height);
  cairo_t* cairo = canvas.Context();
  cairo_set_scaled_font(cairo, key.font);
  cairo_set_source_rgb(cairo, 1, 1, 1);
  glyph.x = shift - place.left;
  glyph.y = -place.top;
  if (key.outline > 0) {
    cairo_glyph_path(cairo, &glyph, 1);
    // Half of the line lies inside the letter, so twice the width shows the outline in full.
    cairo_set_line_width(cairo, 2 * outline);
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    // Keeps the path, which the fill still needs.
    cairo_stroke_preserve(cairo);
    cairo_fill(cairo);
  } else {
    cairo_show_glyphs(cairo, &glyph, 1);
  }
  Bitmap bitmap = canvas.ToBitmap();
  if (std::all_of(bitmap.pixels.begin(), bitmap.pixels.end(), [](uint32_t pixel) { return pixel == 0; })) {
    return drawn;
  }
  place.isColored = IsColored(bitmap);
  drawn.slot = Reserve(place.width, place.height);
  uploads.back().bitmap = IsShared(place.width, place.height) ? Framed(bitmap, false) : std::move(bitmap);
  place.place = drawn.slot.place;
  return drawn;
}
