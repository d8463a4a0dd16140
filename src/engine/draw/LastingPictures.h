#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <stop_token>
#include <unordered_map>
#include <vector>

#include "engine/draw/PaintList.h"
#include "engine/draw/Texture.h"
#include "engine/draw/TexturePages.h"

/// Pictures that are drawn once and shown from that at any size, for what a camera flies past: there is no
/// time to draw them anew for each size, nor to bring them to the graphics card.
///
/// They share a large page, which has smaller copies of everything; further pages come only when nothing on
/// the first can make room, and a screen with many pixels takes sharper pictures. They are drawn in the
/// background and come to their page one a frame. One that nobody has shown for a while makes room.
class LastingPictures {
 public:
  /// The first one.
  static constexpr int PAGE = PaintList::FIRST_OWN_CALL;
  /// Their size. Such a page takes 45 MB; a later one has half the height if that will do.
  static constexpr int WIDTH = 4096;
  static constexpr int HEIGHT = 2048;

  struct Upload {
    int page, pageHeight, x, y;
    /// Each half as large as the one before.
    std::vector<Bitmap> levels;
  };

  LastingPictures() = default;
  ~LastingPictures();
  LastingPictures(const LastingPictures&) = delete;

  /// `rows`: of the screen, in pixels.
  void BeginFrame(float rows);
  /// Without a page while it is on its way; none if it is of a kind that changes all the time, or if there is
  /// no room. `scale`: how many pixels of the screen one of its own takes.
  std::optional<TexturePlace> Find(const Texture& texture, float scale);
  /// Something that was asked for in this frame or the last is still on its way.
  bool IsWaiting() const { return _isWaiting || _wasAskedInVain; }

  std::vector<Upload> uploads;
  /// Pages that are no longer needed; they go before the uploads come.
  std::vector<int> freed;

 private:
  /// A part of a page.
  struct Room {
    int page, x, y, width, height;
  };
  struct Picture {
    TexturePlace place;
    std::optional<Room> room;
    int64_t usedIn = 0;
    bool isRefused = false;
    /// How many pixels it has for each of its natural size, or will have when it comes.
    float density = 0;
    std::stop_source job{std::nostopstate};
  };
  struct Drawn {
    explicit Drawn(uint64_t version) : version(version) {}
    void Draw(const PictureSource& source, float density);

    uint64_t version;
    /// Without its frame.
    int width = 0;
    int height = 0;
    std::vector<Bitmap> levels;
  };

  /// The most on a screen with many pixels.
  static constexpr int SHARP_PAGES = 4;

  int HeightOf(int page) const { return _heights[static_cast<size_t>(page - PAGE)]; }
  float DensityFor(const PictureSource& source, float scale) const;
  void Store(Drawn drawn);
  /// Its pictures move to the others as soon as there is room, since each page takes so much memory.
  void EmptyLastPage();
  /// What nobody has shown for so long.
  void DropResting(int64_t frames);
  void DropRestingPage();
  /// By a new page, or by what nobody sees, if need be.
  std::optional<Room> MakeRoom(int width, int height);
  std::optional<Room> FindRoom(int width, int height, int pages) const;

  std::unordered_map<uint64_t, Picture> _pictures;
  std::vector<Drawn> _drawn;
  int _pages = 0;
  std::array<int, SHARP_PAGES> _heights{};
  int64_t _frame = 1;
  float _sharpness = 1;
  bool _isWaiting = false;
  bool _wasAskedInVain = false;
};
