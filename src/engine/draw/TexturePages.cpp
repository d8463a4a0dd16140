#include "engine/draw/TexturePages.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <future>

#include "engine/io/Workers.h"
#include "engine/Log.h"

namespace {

/// Larger pictures have a page of their own: a few of them would fill a shared one, and a new one takes a
/// while.
constexpr int SHARED_SIDE = 512;
constexpr int SHARED_PIXELS = 256 * 256;
/// Three stand side by side: those as wide as the page stay half empty.
constexpr int SHELF_WIDTH = 680;
static_assert(SHELF_WIDTH >= SHARED_SIDE + 2);
/// After so many frames without being seen a shelf is emptied for something new, and a page is dropped.
constexpr int64_t SHELF_REST = 180;
constexpr int64_t PAGE_REST = 300;
/// Shared ones stay for a minute: what is seen now and then, as the bursts of a fight, isn't drawn anew each
/// time. So long it also keeps its room beside something that is seen all the time.
constexpr int64_t SHARED_PAGE_REST = 3600;
/// While pages of their own take more than this, those that the last frame didn't show are dropped at once.
constexpr size_t OWN_PAGES_BYTES = size_t{64} << 20;
/// While shared ones take more than this, the oldest is dropped; what is still seen of it is drawn anew.
constexpr size_t SHARED_PAGES_BYTES = size_t{64} << 20;
/// So long the frame's end leaves its drawings to the workers before it takes part.
constexpr std::chrono::milliseconds HEAD_START{2};

}  // namespace

bool TexturePages::IsShared(int width, int height) {
  return std::max(width, height) <= SHARED_SIDE && width * height <= SHARED_PIXELS;
}

/// Whoever comes first draws it: a worker, or the frame's end.
struct TexturePages::Task {
  void Run() {
    if (!isTaken.exchange(true)) {
      Framed picture;
      Guarded([&] { picture = draw(); });
      promise.set_value(std::move(picture));
    }
  }

  std::function<Framed()> draw;
  size_t upload = 0;
  std::atomic<bool> isTaken = false;
  std::promise<Framed> promise;
  std::future<Framed> drawing = promise.get_future();
};

TexturePages::Framed::Framed(Bitmap drawing, bool hasEdges) : width(drawing.width), height(drawing.height) {
  if (!IsShared(width, height)) {
    bitmap = std::move(drawing);
    return;
  }
  bitmap = Bitmap(width + 2, height + 2);
  for (int y = 0; y < height; ++y) {
    std::copy_n(drawing.Row(y), width, bitmap.Row(y + 1) + 1);
  }
  if (hasEdges) {
    for (int y = 1; y <= height; ++y) {
      bitmap.Row(y)[0] = bitmap.Row(y)[1];
      bitmap.Row(y)[width + 1] = bitmap.Row(y)[width];
    }
    std::copy_n(bitmap.Row(1), bitmap.width, bitmap.Row(0));
    std::copy_n(bitmap.Row(height), bitmap.width, bitmap.Row(height + 1));
  }
}

void TexturePages::BeginFrame() {
  ++_frame;
  size_t ownBytes = 0;
  size_t sharedBytes = 0;
  for (const auto& [id, page] : _pages) {
    (page.isShared ? sharedBytes : ownBytes) +=
        size_t{4} * static_cast<size_t>(page.width) * static_cast<size_t>(page.height);
  }
  if (sharedBytes > SHARED_PAGES_BYTES) {
    const auto oldest = std::ranges::find_if(_pages, [](const auto& entry) { return entry.second.isShared; });
    freed.push_back(oldest->first);
    _pages.erase(oldest);
  }
  std::erase_if(_pages, [&](const auto& entry) {
    const auto& [id, page] = entry;
    const int64_t rest = page.isShared ? SHARED_PAGE_REST : ownBytes > OWN_PAGES_BYTES ? 1 : PAGE_REST;
    if (page.usedIn + rest >= _frame) {
      return false;
    }
    freed.push_back(id);
    return true;
  });
}

const TexturePages::Cell* TexturePages::FindCell(const Slot& slot) const {
  const auto page = _pages.find(slot.page);
  if (page == _pages.end() || slot.shelf < 0) {
    return nullptr;
  }
  const auto& cells = page->second.shelves[static_cast<size_t>(slot.shelf)].cells;
  const auto index = static_cast<size_t>(slot.cell);
  return index < cells.size() && cells[index].owner == slot.owner ? &cells[index] : nullptr;
}

bool TexturePages::IsValid(const Slot& slot) const {
  return slot.shelf < 0 ? _pages.contains(slot.page) : FindCell(slot) != nullptr;
}

void TexturePages::Touch(const Slot& slot) {
  Page& page = _pages.at(slot.page);
  page.usedIn = _frame;
  if (slot.shelf >= 0) {
    Shelf& shelf = page.shelves[static_cast<size_t>(slot.shelf)];
    shelf.usedIn = shelf.cells[static_cast<size_t>(slot.cell)].usedIn = _frame;
  }
}

TexturePages::Slot TexturePages::FindRoom(int width, int height, int& x, int& y) {
  const auto takeCell = [&](int id, Page& page, size_t index, size_t cellIndex) {
    Shelf& shelf = page.shelves[index];
    Cell& cell = shelf.cells[cellIndex];
    x = shelf.x + cell.x;
    y = shelf.y;
    cell.usedIn = shelf.usedIn = page.usedIn = _frame;
    cell.owner = ++_lastOwner;
    return Slot{id, static_cast<int>(index), static_cast<int>(cellIndex), cell.owner, {}};
  };
  const auto take = [&](int id, Page& page, size_t index) {
    Shelf& shelf = page.shelves[index];
    shelf.cells.push_back({shelf.end, width, _frame, 0});
    shelf.end += width;
    return takeCell(id, page, index, shelf.cells.size() - 1);
  };
  const auto fits = [&](const Shelf& shelf) {
    return shelf.height >= height && shelf.height <= height + 4 + height / 4;
  };
  for (auto& [id, page] : _pages) {
    for (size_t i = 0; page.isShared && i < page.shelves.size(); ++i) {
      if (fits(page.shelves[i]) && page.shelves[i].end + width <= SHELF_WIDTH) {
        return take(id, page, i);
      }
    }
  }
  // Rounded up, so that letters of nearly the same height share a shelf.
  const int rounded = (height + 7) / 8 * 8;
  for (auto& [id, page] : _pages) {
    for (int x = 0; page.isShared && x + SHELF_WIDTH <= page.width; x += SHELF_WIDTH) {
      int top = 0;
      for (const Shelf& shelf : page.shelves) {
        top = shelf.x == x ? std::max(top, shelf.y + shelf.height) : top;
      }
      if (top + height <= page.height) {
        page.shelves.push_back({x, top, std::min(rounded, page.height - top), 0, _frame, {}});
        return take(id, page, page.shelves.size() - 1);
      }
    }
  }
  for (auto& [id, page] : _pages) {
    for (size_t i = 0; page.isShared && i < page.shelves.size(); ++i) {
      Shelf& shelf = page.shelves[i];
      if (fits(shelf) && shelf.usedIn + SHELF_REST < _frame) {
        shelf.end = 0;
        shelf.cells.clear();
        return take(id, page, i);
      }
    }
  }
  for (auto& [id, page] : _pages) {
    for (size_t i = 0; page.isShared && i < page.shelves.size(); ++i) {
      const auto& cells = page.shelves[i].cells;
      const auto resting = std::ranges::find_if(cells, [&](const Cell& cell) {
        return cell.usedIn + SHARED_PAGE_REST < _frame && cell.width >= width;
      });
      if (fits(page.shelves[i]) && resting != cells.end()) {
        return takeCell(id, page, i, static_cast<size_t>(resting - cells.begin()));
      }
    }
  }
  for (auto& [id, page] : _pages) {
    for (size_t i = 0; page.isShared && i < page.shelves.size(); ++i) {
      Shelf& shelf = page.shelves[i];
      if (shelf.height >= rounded && shelf.usedIn + SHARED_PAGE_REST < _frame) {
        // What it is too high for gets the rest.
        const Shelf rest{shelf.x, shelf.y + rounded, shelf.height - rounded, 0, shelf.usedIn, {}};
        shelf = {shelf.x, shelf.y, rounded, 0, _frame, {}};
        if (rest.height > 0) {
          page.shelves.push_back(rest);
        }
        return take(id, page, i);
      }
    }
  }
  // The first is the smallest: it takes a while to get the memory for a large one.
  const bool isFirst = std::ranges::none_of(_pages, [](const auto& entry) { return entry.second.isShared; });
  const int rows = std::max(isFirst ? SIZE / 4 : SIZE / 2, rounded);
  Page& page = _pages[_nextPage];
  page = {SIZE, rows, _frame, {{0, 0, rounded, 0, _frame, {}}}, true};
  return take(_nextPage++, page, 0);
}

TexturePages::Slot TexturePages::Reserve(int width, int height) {
  if (!IsShared(width, height)) {
    const int id = _nextPage++;
    _pages[id] = {width, height, _frame, {}, false};
    uploads.push_back({id, 0, 0, {}});
    return {id, -1, -1, 0, {id, 0, 0, 1, 1}};
  }
  int x = 0;
  int y = 0;
  Slot slot = FindRoom(width + 2, height + 2, x, y);
  const Page& page = _pages.at(slot.page);
  const auto across = [&](int at) { return static_cast<float>(at) / static_cast<float>(page.width); };
  const auto down = [&](int at) { return static_cast<float>(at) / static_cast<float>(page.height); };
  slot.place = {slot.page, across(x + 1), down(y + 1), across(x + 1 + width), down(y + 1 + height)};
  uploads.push_back({slot.page, x, y, {}});
  return slot;
}

TexturePages::Slot TexturePages::Store(Framed picture) {
  const Slot slot = Reserve(picture.width, picture.height);
  uploads.back().bitmap = std::move(picture.bitmap);
  return slot;
}

TexturePages::Slot TexturePages::Draw(int width, int height, std::function<Framed()> draw) {
  const Slot slot = Reserve(width, height);
  const auto task = std::make_shared<Task>();
  task->draw = std::move(draw);
  task->upload = uploads.size() - 1;
  _tasks.push_back(task);
  Workers::Get().Start([task](const std::stop_token&) { task->Run(); }, [] {});
  return slot;
}

void TexturePages::FinishDrawings() {
  const auto start = std::chrono::steady_clock::now();
  for (const auto& task : _tasks) {
    if (task->drawing.wait_until(start + HEAD_START) != std::future_status::ready) {
      task->Run();
    }
  }
  for (const auto& task : _tasks) {
    uploads[task->upload].bitmap = task->drawing.get().bitmap;
  }
  _tasks.clear();
}
