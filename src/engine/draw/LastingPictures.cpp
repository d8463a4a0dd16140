#include "engine/draw/LastingPictures.h"

#include <algorithm>
#include <utility>

#include "engine/draw/PictureSource.h"
#include "engine/io/Workers.h"

namespace {

/// On a screen with more rows vector pictures are drawn larger than their natural size, which is made for
/// the usual ones, but for those that fill the view.
constexpr float SHARP_ROWS = 900;
constexpr float USUAL_ROWS = 720;
constexpr float MAX_DENSITY = 2;
constexpr int LARGE = 1024;
/// Pictures that are larger in both directions take only half of that while they are shown so small: a
/// monster is drawn larger than an isle ever shows it.
constexpr int ROOMY = 450;
/// What fills the view stands behind all else and keeps its size: it needs no place among these.
constexpr int BACKGROUND = 700;
constexpr int PAGES = 3;
constexpr int LEVELS = 8;
/// Its edge goes on so far that a picture doesn't mix with its neighbours, unless it is a mere spot.
constexpr int MARGIN = 16;
/// After so many frames without being seen a picture may make room for another.
constexpr int64_t REST = 300;
/// After so many it does, if that saves a page: whoever stays so long isn't flying to and fro.
constexpr int64_t LONG_REST = 1800;
/// Between two looks at the last page.
constexpr int64_t TIDYING = 60;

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
  _sharpness = rows > SHARP_ROWS ? std::min(rows / USUAL_ROWS, MAX_DENSITY) : 1;
  _isWaiting = std::exchange(_wasAskedInVain, false);
  if (_pages > 1 && _frame % TIDYING == 0) {
    EmptyLastPage();
  }
  if (!_drawn.empty()) {
    // The highest first: then the others fit in beside and below.
    const auto highest = std::ranges::max_element(_drawn, {}, &Drawn::height);
    Drawn drawn = std::move(*highest);
    _drawn.erase(highest);
    Store(std::move(drawn));
  }
}

float LastingPictures::DensityFor(const PictureSource& source, float scale) const {
  const int side = std::max(source.width, source.height);
  const float density = source.IsScalable() && side <= LARGE ? _sharpness : 1;
  return std::min(source.width, source.height) >= ROOMY && scale <= density / 2 ? density / 2 : density;
}

std::optional<TexturePlace> LastingPictures::Find(const Texture& texture, float scale) {
  const std::shared_ptr<PictureSource>& source = texture._source;
  const bool isBackground = std::min(source->width, source->height) >= BACKGROUND && scale > 0.5f;
  if (isBackground || source->IsPassing()) {
    return std::nullopt;
  }
  Picture& picture = _pictures[texture._version];
  if (picture.isRefused) {
    return std::nullopt;
  }
  const bool isThere = picture.room.has_value();
  picture.usedIn = _frame;
  const float density = DensityFor(*source, scale);
  if (!picture.job.stop_possible() && (!isThere || density > picture.density)) {
    picture.density = density;
    auto drawn = std::make_shared<Drawn>(texture._version);
    picture.job = Workers::Get().Start(
        [source, drawn, density](const std::stop_token&) { drawn->Draw(*source, density); },
        [this, drawn] { _drawn.push_back(std::move(*drawn)); });
  }
  if (!isThere) {
    _wasAskedInVain = true;
  }
  return picture.place;
}

void LastingPictures::Store(Drawn drawn) {
  std::optional<Room> room;
  if (!drawn.levels.empty()) {
    room = MakeRoom(drawn.levels[0].width, drawn.levels[0].height);
  }
  Picture& picture = _pictures[drawn.version];
  picture.job = std::stop_source(std::nostopstate);
  if (!room) {
    // What stood there before will do.
    picture.isRefused = !picture.room;
    return;
  }
  picture.room = room;
  const auto across = [&](int at) { return static_cast<float>(room->x + MARGIN + at) / WIDTH; };
  const int pageHeight = HeightOf(room->page);
  const auto down = [&](int at) {
    return static_cast<float>(room->y + MARGIN + at) / static_cast<float>(pageHeight);
  };
  picture.place = {room->page, across(0), down(0), across(drawn.width), down(drawn.height)};
  uploads.push_back({room->page, pageHeight, room->x, room->y, std::move(drawn.levels)});
}

void LastingPictures::EmptyLastPage() {
  DropRestingPage();
  if (_pages == 1) {
    return;
  }
  DropResting(LONG_REST);
  const auto canMove = [this](const auto& entry) {
    const Picture& picture = entry.second;
    return picture.room && picture.room->page == PAGE + _pages - 1 && !picture.job.stop_possible() &&
           FindRoom(picture.room->width, picture.room->height, _pages - 1);
  };
  if (const auto found = std::ranges::find_if(_pictures, canMove); found != _pictures.end()) {
    // Drawn anew it finds that room, and is shown from here until then.
    found->second.density = 0;
  }
}

void LastingPictures::DropResting(int64_t frames) {
  std::erase_if(_pictures, [&](const auto& entry) {
    const Picture& picture = entry.second;
    return picture.usedIn + frames < _frame && !picture.job.stop_possible();
  });
}

void LastingPictures::DropRestingPage() {
  const int page = PAGE + _pages - 1;
  const auto isOnIt = [page](const auto& entry) {
    return entry.second.room && entry.second.room->page == page;
  };
  const auto isInUse = [&](const auto& entry) {
    return isOnIt(entry) && (entry.second.usedIn + REST >= _frame || entry.second.job.stop_possible());
  };
  if (std::ranges::none_of(_pictures, isInUse)) {
    std::erase_if(_pictures, isOnIt);
    freed.push_back(page);
    --_pages;
  }
}

std::optional<LastingPictures::Room> LastingPictures::MakeRoom(int width, int height) {
  if (const auto room = FindRoom(width, height, _pages)) {
    return room;
  }
  DropResting(REST);
  if (const auto room = FindRoom(width, height, _pages)) {
    return room;
  }
  if (_pages == (_sharpness > 1 ? SHARP_PAGES : PAGES) || width > WIDTH || height > HEIGHT) {
    return std::nullopt;
  }
  const bool isHalfEnough = _pages > 0 && _sharpness == 1 && height <= HEIGHT / 2;
  _heights[static_cast<size_t>(_pages)] = isHalfEnough ? HEIGHT / 2 : HEIGHT;
  return Room{PAGE + _pages++, 0, 0, width, height};
}

std::optional<LastingPictures::Room> LastingPictures::FindRoom(int width, int height, int pages) const {
  // The largest free rectangles, which overlap: each picture leaves up to four of each that it touches.
  std::vector<Room> free;
  for (int page = PAGE; page < PAGE + pages; ++page) {
    free.push_back({page, 0, 0, WIDTH, HeightOf(page)});
  }
  const auto keep = [&](const Room& room) {
    const auto isInside = [&room](const Room& other) {
      return other.page == room.page && other.x <= room.x && other.y <= room.y &&
             other.x + other.width >= room.x + room.width && other.y + other.height >= room.y + room.height;
    };
    if (room.width >= width && room.height >= height && std::ranges::none_of(free, isInside)) {
      free.push_back(room);
    }
  };
  for (const auto& [version, picture] : _pictures) {
    if (!picture.room) {
      continue;
    }
    const Room& used = *picture.room;
    const int usedRight = used.x + used.width;
    const int usedFoot = used.y + used.height;
    const auto touched = std::ranges::partition(free, [&](const Room& room) {
      return used.page != room.page || used.x >= room.x + room.width || usedRight <= room.x ||
             used.y >= room.y + room.height || usedFoot <= room.y;
    });
    const std::vector<Room> cut(touched.begin(), touched.end());
    free.erase(touched.begin(), touched.end());
    for (const Room& room : cut) {
      keep({room.page, room.x, room.y, used.x - room.x, room.height});
      keep({room.page, usedRight, room.y, room.x + room.width - usedRight, room.height});
      keep({room.page, room.x, room.y, room.width, used.y - room.y});
      keep({room.page, room.x, usedFoot, room.width, room.y + room.height - usedFoot});
    }
  }
  // Where it leaves the narrowest gap.
  const auto best = std::ranges::min_element(free, {}, [&](const Room& room) {
    return std::pair(room.page, std::min(room.width - width, room.height - height));
  });
  return best == free.end() ? std::nullopt : std::optional(Room{best->page, best->x, best->y, width, height});
}
