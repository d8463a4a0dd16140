#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "engine/draw/Bitmap.h"

/// A rectangle of a page, as shares of its size; v runs down.
struct TexturePlace {
  int page = -1;  // none: there is nothing to be seen
  float u0 = 0, v0 = 0, u1 = 0, v1 = 0;
};

/// Keeps the books of the graphics card's memory: small pictures and letters share pages, large pictures have
/// their own. What hasn't been seen for a while makes room, between frames only. Whoever draws sends
/// `uploads` and drops `freed` before each frame.
class TexturePages {
 public:
  /// The width of the shared ones, and the most height.
  static constexpr int SIZE = 2048;

  /// Room for something; void once it was given to something else.
  struct Slot {
    int page = -1;
    int shelf = -1;
    int cell = -1;
    int64_t owner = 0;
    TexturePlace place;
  };
  /// A picture as it is uploaded, made on any thread: on a shared page room around it keeps neighbours apart.
  struct Framed {
    Framed() = default;
    /// `hasEdges`: the outermost pixels go on there, so that a smoothed edge doesn't fade.
    Framed(Bitmap drawing, bool hasEdges);
    int width = 0;
    int height = 0;
    Bitmap bitmap;
  };
  struct Upload {
    int page, x, y;
    Bitmap bitmap;
    /// In place of the bitmap: pixels that somebody else keeps until they are sent.
    std::shared_ptr<const Bitmap> lent = nullptr;

    const Bitmap& Pixels() const { return lent ? *lent : bitmap; }
  };
  struct Cell {
    int x, width;
    int64_t usedIn;
    /// Another number for each that gets this room.
    int64_t owner;
  };
  struct Shelf {
    int x, y, height;
    /// So much of its width is taken.
    int end;
    int64_t usedIn;
    std::vector<Cell> cells;
  };
  struct Page {
    int width = 0;
    int height = 0;
    int64_t usedIn = 0;
    std::vector<Shelf> shelves;
    bool isShared = false;
  };

  /// Ends the frame before.
  void BeginFrame();
  int64_t Frame() const { return _frame; }
  const std::map<int, Page>& Pages() const { return _pages; }

  static bool IsShared(int width, int height);
  /// Takes room and adds an upload whose pixels are still missing.
  Slot Reserve(int width, int height);
  Slot Store(Framed picture);
  /// The same for something that workers draw while the frame is still being painted.
  Slot Draw(int width, int height, std::function<Framed()> draw);
  /// Waits for them, and draws what they haven't come to.
  void FinishDrawings();

  bool IsValid(const Slot& slot) const;
  /// It is seen in this frame.
  void Touch(const Slot& slot);

  std::vector<Upload> uploads;
  std::vector<int> freed;

 private:
  struct Task;

  Slot FindRoom(int width, int height, int& x, int& y);
  const Cell* FindCell(const Slot& slot) const;

  int64_t _frame = 1;
  int _nextPage = 0;
  int64_t _lastOwner = 0;
  std::map<int, Page> _pages;
  std::vector<std::shared_ptr<Task>> _tasks;
};
