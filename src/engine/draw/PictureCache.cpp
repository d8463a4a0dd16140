#include "engine/draw/PictureCache.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/PictureSource.h"
#include "engine/io/Workers.h"
#include "engine/Log.h"

namespace {

constexpr int MAX_DRAWN = 4096;
/// After so many frames without being seen a picture is forgotten, if its page has dropped it, too.
constexpr int64_t REST = 300;
/// So many are drawn ahead at the same time.
constexpr int MAX_EXPECTED = 8;
/// What was drawn in the background comes to the graphics card a little in each frame, since it takes a
/// while: one picture, or several icons.
constexpr int PIXELS_A_FRAME = 128 * 128;

int Rounded(float size) {
  return static_cast<int>(std::clamp(std::round(size), 1.0f, static_cast<float>(MAX_DRAWN)));
}

/// How long a side of a vector picture is drawn. Only what is small or soft is stretched far, as rays and
/// clouds are, and then less will do.
int Needed(float size, int natural) { return std::min(Rounded(size), std::max(512, 2 * natural)); }

/// What stands in for a large picture until that is drawn.
int Coarse(int size) { return std::max(size / 4, 1); }

/// Pictures of pixels get no sharper than they are: they are halved as long as they stay large enough, since
/// less would be coarse and more would flicker.
int Divisor(const PictureSource& source, int width, int height) {
  const float need = std::max(static_cast<float>(width) / static_cast<float>(source.width),
                              static_cast<float>(height) / static_cast<float>(source.height));
  int divisor = 1;
  while (need * static_cast<float>(divisor) <= 0.5f && divisor < 64) {
    divisor *= 2;
  }
  return divisor;
}

}  // namespace

PictureCache::~PictureCache() {
  for (auto& [version, picture] : _pictures) {
    picture.job.request_stop();
  }
}

void PictureCache::BeginFrame() {
  _wantsFrame = false;
  _drawnCount = 0;
  for (int pixels = 0; !_drawn.empty() && pixels < PIXELS_A_FRAME;) {
    // What is on the screen doesn't wait behind what is only expected.
    const auto seen =
        std::ranges::find_if(_drawn, [&](const auto& one) { return IsSeen(_pictures[one.first]); });
    const auto next = seen == _drawn.end() ? _drawn.begin() : seen;
    auto [version, drawing] = std::move(*next);
    _drawn.erase(next);
    pixels += drawing.width * drawing.height;
    Store(version, std::move(drawing));
  }
  DrawExpected();
  if (_pages.Frame() % REST == 0) {
    std::erase_if(_pictures, [&](auto& entry) {
      const bool isOver = entry.second.usedIn + REST < _pages.Frame() &&
                          std::ranges::none_of(entry.second.drawings, [this](const Drawing& drawing) {
                            return _pages.IsValid(drawing.slot);
                          });
      if (isOver) {
        entry.second.job.request_stop();
      }
      return isOver;
    });
  }
}

void PictureCache::EndFrame() {
  for (const Expected& next : std::exchange(_later, {})) {
    DrawLater(next.version, next.source, _pictures[next.version], next.width, next.height);
  }
}

const PictureCache::Drawing& PictureCache::Nearest(const Picture& picture, int width, int height) const {
  // The smallest that is large enough, or the largest there is.
  const auto isEnough = [&](const Drawing& one) {
    return one.width * 4 >= width * 3 && one.height * 4 >= height * 3;
  };
  return *std::min_element(
      picture.drawings.begin(), picture.drawings.end(), [&](const Drawing& a, const Drawing& b) {
        return isEnough(a) != isEnough(b) ? isEnough(a)
                                          : (a.width < b.width) == isEnough(a) && a.width != b.width;
      });
}

bool PictureCache::IsSeen(const Picture& picture) const { return picture.usedIn + 1 >= _pages.Frame(); }

bool PictureCache::IsOtherUser(const Picture& picture) const {
  const int64_t last = _pages.Frame() - 1;
  // Something changed its size in the last frame, or left the drawing that it used then: it is likely the
  // same.
  return std::none_of(picture.wishes.begin(), picture.wishes.end(),
                      [last](const Wish& wish) { return wish.frame == last; }) &&
         std::none_of(picture.drawings.begin(), picture.drawings.end(),
                      [last](const Drawing& drawing) { return drawing.usedIn == last; });
}

TexturePlace PictureCache::Find(Texture& texture, float width, float height) {
  if (!(width > 0 && height > 0)) {
    return {};
  }
  const PictureSource& source = *texture._source;
  int w = Needed(width, source.width);
  int h = Needed(height, source.height);
  if (!source.IsScalable()) {
    const int divisor = Divisor(source, w, h);
    w = std::max(1, std::min(source.width, MAX_DRAWN) / divisor);
    h = std::max(1, std::min(source.height, MAX_DRAWN) / divisor);
  }

  const int64_t frame = _pages.Frame();
  Picture& picture = _pictures[texture._version];
  picture.usedIn = frame;
  std::erase_if(picture.drawings, [this](const Drawing& drawing) { return !_pages.IsValid(drawing.slot); });
  const auto use = [&](const Drawing& drawing) {
    const_cast<Drawing&>(drawing).usedIn = frame;
    _pages.Touch(drawing.slot);
    return drawing.slot.place;
  };
  for (const Drawing& drawing : picture.drawings) {
    if (drawing.width == w && drawing.height == h) {
      return use(drawing);
    }
  }
  const bool isQuick = !source.IsScalable();
  const bool isLarge = !isQuick && !TexturePages::IsShared(w, h);
  if (isLarge && !source.IsPassing() && IsOtherUser(picture)) {
    // A coarse one will do for the moment that it takes.
    _wantsFrame = true;
    _later.push_back({texture._version, texture._source, w, h});
    const int coarseWidth = Coarse(w);
    const Drawing* standIn = picture.drawings.empty() ? nullptr : &Nearest(picture, w, h);
    return standIn && standIn->width >= coarseWidth ? use(*standIn)
                                                    : Draw(texture, picture, coarseWidth, Coarse(h));
  }
  if (picture.drawings.empty() || isQuick || (!source.IsPassing() && !isLarge && IsOtherUser(picture))) {
    return Draw(texture, picture, w, h);
  }

  std::erase_if(picture.wishes, [frame](const Wish& wish) { return wish.frame + 1 < frame; });
  const auto wish = std::find_if(picture.wishes.begin(), picture.wishes.end(),
                                 [&](const Wish& one) { return one.width == width && one.height == height; });
  const bool isAtRest = wish != picture.wishes.end();
  const Drawing& standIn = Nearest(picture, w, h);
  const bool isNear = standIn.width * 4 >= w * 3 && standIn.width <= w * 2;
  if (isAtRest) {
    wish->frame = frame;
  } else {
    picture.wishes.push_back({width, height, frame});
    // The next frame tells whether it rests.
    _wantsFrame = true;
  }
  if (isAtRest && !isLarge) {
    return Draw(texture, picture, w, h);
  }
  const TexturePlace place = use(standIn);
  if (isAtRest) {
    _wantsFrame = true;
    _later.push_back({texture._version, texture._source, w, h});
  } else if (!isNear) {
    // Halfway to where it is going.
    const float growth = standIn.width < w ? 1.5f : 1;
    _later.push_back({texture._version, texture._source, Needed(width * growth, source.width),
                      Needed(height * growth, source.height)});
  }
  return place;
}

void PictureCache::Expect(const Texture& texture, float width, float height) {
  if (!texture._source->IsScalable() || !(width > 0 && height > 0)) {
    // Pixels are quickly drawn when they are seen, and may be written to until then.
    return;
  }
  int w = Needed(width, texture.Width());
  int h = Needed(height, texture.Height());
  Picture& picture = _pictures[texture._version];
  picture.usedIn = _pages.Frame();
  if (texture._source->IsPassing()) {
    // Its moment comes at once, and any size near the right one will do.
    std::erase_if(picture.drawings, [this](const Drawing& drawing) { return !_pages.IsValid(drawing.slot); });
    if (picture.drawings.empty()) {
      DrawLater(texture._version, texture._source, picture, w, h);
    }
    return;
  }
  if (!TexturePages::IsShared(w, h)) {
    // A page of its own would be gone before it is seen.
    w = Coarse(w);
    h = Coarse(h);
  }
  if (!IsDrawn(picture, w, h)) {
    _expected.push_back({texture._version, texture._source, w, h});
  }
}

bool PictureCache::IsDrawn(const Picture& picture, int width, int height) const {
  return std::ranges::any_of(picture.drawings, [&](const Drawing& drawing) {
    return drawing.width == width && drawing.height == height && _pages.IsValid(drawing.slot);
  });
}

void PictureCache::DrawExpected() {
  if (_expected.empty()) {
    return;
  }
  auto underWay =
      std::ranges::count_if(_pictures, [](const auto& entry) { return entry.second.job.stop_possible(); });
  std::erase_if(_expected, [&](const Expected& next) {
    Picture& picture = _pictures[next.version];
    if (IsDrawn(picture, next.width, next.height)) {
      return true;
    }
    // Its sizes are drawn one after the other. The rest waits here, where it holds up nothing that is seen.
    if (picture.job.stop_possible() || underWay >= MAX_EXPECTED) {
      return false;
    }
    ++underWay;
    DrawLater(next.version, next.source, picture, next.width, next.height);
    return true;
  });
}

TexturePlace PictureCache::Draw(const Texture& texture, Picture& picture, int width, int height) {
  ++_drawnCount;
  const auto& source = texture._source;
  const Bitmap* pixels = source->Pixels();
  TexturePages::Slot slot;
  if (pixels && pixels->width == width && pixels->height == height &&
      !TexturePages::IsShared(width, height)) {
    slot = _pages.Reserve(width, height);
    _pages.uploads.back().lent = {source, pixels};
  } else {
    slot = _pages.Draw(width, height, [source, width, height] {
      return TexturePages::Framed(source->Draw(width, height), true);
    });
  }
  picture.drawings.push_back({width, height, slot, _pages.Frame()});
  return slot.place;
}

void PictureCache::DrawLater(uint64_t version, const std::shared_ptr<PictureSource>& source, Picture& picture,
                             int width, int height) {
  if (picture.job.stop_possible()) {
    return;
  }
  auto drawing = std::make_shared<TexturePages::Framed>();
  picture.job = Workers::Get().Start(
      [source, drawing, width, height](const std::stop_token&) {
        *drawing = {source->Draw(width, height), true};
      },
      [this, version, drawing] { _drawn.emplace_back(version, std::move(*drawing)); });
}

void PictureCache::Store(uint64_t version, TexturePages::Framed drawing) {
  Picture& picture = _pictures[version];
  picture.job = std::stop_source(std::nostopstate);
  const int width = drawing.width;
  const int height = drawing.height;
  if (width > 0) {
    picture.drawings.push_back({width, height, _pages.Store(std::move(drawing)), _pages.Frame()});
  }
}
