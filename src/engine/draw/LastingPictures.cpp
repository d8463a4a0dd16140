#include "engine/draw/LastingPictures.h"

#include <algorithm>

#include "engine/draw/PictureSource.h"
#include "engine/io/Workers.h"

namespace {

/// On a screen with more rows vector pictures are drawn at twice their natural size, but for those that fill
/// the view.
constexpr float SHARP_ROWS = 900;
constexpr int LARGE = 1024;
/// From this side on a picture takes only half of that while it is shown smaller: a monster is drawn larger
/// than an isle ever shows it.
constexpr int ROOMY = 450;
constexpr int PAGES = 2;
constexpr int SHARP_PAGES = 4;
constexpr int LEVELS = 8;
/// Its edge goes on so far that a picture doesn't mix with its neighbours, unless it is a mere spot.
constexpr int MARGIN = 16;
/// After so many frames without being seen a shelf is emptied for something new.
constexpr int64_t REST = 300;

int Rounded(int size) { return (size + MARGIN - 1) / MARGIN * MARGIN; }

Bitmap Framed(const Bitmap& picture) {
  Bitmap framed(Rounded(picture.width) + 2 * MARGIN, Rounded(picture.height) + 2 * MARGIN);
  for (int y = 0; y < framed.height; ++y) {
    const uint32_t* from = picture.Row(std::clamp(y - MARGIN, 0, picture.height - 1));
    uint32_t* to = framed.Row(y);
    std::fill_n(to, MARGIN, from[0]);
    std::copy_n(from, picture.width, to + MARGIN);
    std::fill(to + MARGIN + picture.width, to + framed.width, from[picture.width - 1]);
  }
  return framed;
}

Bitmap Halved(const Bitmap& picture) {
  Bitmap half(std::max(picture.width / 2, 1), std::max(picture.height / 2, 1));
  for (int y = 0; y < half.height; ++y) {
    const uint32_t* upper = picture.Row(2 * y);
    const uint32_t* lower = picture.Row(std::min(2 * y + 1, picture.height - 1));
    for (int x = 0; x < half.width; ++x) {
      const int next = std::min(2 * x + 1, picture.width - 1);
      const uint32_t four[] = {upper[2 * x], upper[next], lower[2 * x], lower[next]};
      // Two channels at a time, each with room above it.
      uint32_t even = 0x00020002;
      uint32_t odd = 0x00020002;
      for (const uint32_t one : four) {
        even += one & 0x00ff00ff;
        odd += one >> 8 & 0x00ff00ff;
      }
      half.Row(y)[x] = (even >> 2 & 0x00ff00ff) | (odd >> 2 & 0x00ff00ff) << 8;
    }
  }
  return half;
}

}  // namespace

void LastingPictures::Drawn::Draw(const PictureSource& source, float density) {
  const auto drawn = [density](int side) { return static_cast<int>(static_cast<float>(side) * density); };
  const Bitmap picture = source.Draw(drawn(source.width), drawn(source.height));
  if (picture.IsEmpty()) {
    return;
  }
  width = picture.width;
  height = picture.height;
  levels.push_back(Framed(picture));
  while (levels.size() < LEVELS) {
    levels.push_back(Halved(levels.back()));
  }
}

LastingPictures::~LastingPictures() {
  for (auto& [version, picture] : _pictures) {
    picture.job.request_stop();
  }
}

void LastingPictures::BeginFrame(float rows) {
  ++_frame;
  _isSharp = rows > SHARP_ROWS;
  _isWaiting = std::exchange(_wasAskedInVain, false);
  if (!_drawn.empty()) {
    Store(std::move(_drawn.front()));
    _drawn.pop_front();
  }
}

float LastingPictures::DensityFor(const PictureSource& source, float scale) const {
  const int side = std::max(source.width, source.height);
  const float density = _isSharp && source.IsScalable() && side <= LARGE ? 2 : 1;
  return side >= ROOMY && scale <= density / 2 ? density / 2 : density;
}

std::optional<TexturePlace> LastingPictures::Find(const Texture& texture, float scale) {
  const std::shared_ptr<PictureSource>& source = texture._source;
  if (source->IsPassing() || source->NeedsMainThread()) {
    return std::nullopt;
  }
  Picture& picture = _pictures[texture._version];
  if (!picture.hasRoom) {
    return std::nullopt;
  }
  const bool isThere = picture.shelf >= 0;
  const float density = DensityFor(*source, scale);
  if (!picture.job.stop_possible() && (!isThere || density > picture.density)) {
    picture.density = density;
    auto drawn = std::make_shared<Drawn>(texture._version);
    picture.job = Workers::Get().Start(
        [source, drawn, density](const std::stop_token&) { drawn->Draw(*source, density); },
        [this, drawn] { _drawn.push_back(std::move(*drawn)); });
  }
  if (isThere) {
    _shelves[static_cast<size_t>(picture.shelf)].usedIn = _frame;
  } else {
    _wasAskedInVain = true;
  }
  return picture.place;
}

void LastingPictures::Store(Drawn drawn) {
  Picture& picture = _pictures[drawn.version];
  picture.job = std::stop_source(std::nostopstate);
  int x = 0;
  const int shelf = drawn.levels.empty() ? -1 : FindRoom(drawn.levels[0].width, drawn.levels[0].height, x);
  if (shelf < 0) {
    // What stood there before will do.
    picture.hasRoom = picture.shelf >= 0;
    return;
  }
  const auto [page, y, height, end, usedIn] = _shelves[static_cast<size_t>(shelf)];
  const auto across = [](int at) { return static_cast<float>(at) / WIDTH; };
  const auto down = [](int at) { return static_cast<float>(at) / HEIGHT; };
  picture.shelf = shelf;
  picture.place = {page, across(x + MARGIN), down(y + MARGIN), across(x + MARGIN + drawn.width),
                   down(y + MARGIN + drawn.height)};
  uploads.push_back({page, x, y, std::move(drawn.levels)});
}

int LastingPictures::TopOf(int page) const {
  int top = 0;
  for (const Shelf& shelf : _shelves) {
    top = shelf.page == page ? std::max(top, shelf.y + shelf.height) : top;
  }
  return top;
}

std::optional<size_t> LastingPictures::FreeShelf(int width, int height) {
  const auto resting = std::ranges::find_if(_shelves, [&](const Shelf& shelf) {
    return shelf.height >= height && width <= WIDTH && shelf.usedIn + REST < _frame;
  });
  if (resting == _shelves.end()) {
    return std::nullopt;
  }
  const auto index = resting - _shelves.begin();
  std::erase_if(_pictures, [&](const auto& entry) { return entry.second.shelf == index; });
  resting->end = 0;
  return static_cast<size_t>(index);
}

int LastingPictures::FindRoom(int width, int height, int& x) {
  const auto take = [&](size_t index) {
    x = _shelves[index].end;
    _shelves[index].end += width;
    _shelves[index].usedIn = _frame;
    return static_cast<int>(index);
  };
  const auto find = [&](auto suits) {
    return static_cast<size_t>(std::ranges::find_if(_shelves, suits) - _shelves.begin());
  };
  const auto hasRoom = [&](const Shelf& shelf) {
    return shelf.height >= height && shelf.end + width <= WIDTH;
  };
  const size_t fitting =
      find([&](const Shelf& shelf) { return hasRoom(shelf) && shelf.height * 3 <= height * 4; });
  if (fitting < _shelves.size()) {
    return take(fitting);
  }
  for (int page = PAGE; page < PAGE + (_isSharp ? SHARP_PAGES : PAGES); ++page) {
    const int top = TopOf(page);
    if (top == 0) {
      // Before a new page.
      if (const auto free = FreeShelf(width, height)) {
        return take(*free);
      }
    }
    if (width <= WIDTH && top + height <= HEIGHT) {
      _shelves.push_back({page, top, height, 0, _frame});
      return take(_shelves.size() - 1);
    }
    if (const size_t any = find(hasRoom); any < _shelves.size()) {
      return take(any);
    }
  }
  const auto free = FreeShelf(width, height);
  return free ? take(*free) : -1;
}
