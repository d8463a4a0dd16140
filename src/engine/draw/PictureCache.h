#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <stop_token>
#include <unordered_map>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/draw/TexturePages.h"

class PictureSource;

/// The pictures that have been seen lately, drawn for the sizes in which they are seen.
///
/// A picture that is seen for the first time is drawn at once, by workers while the frame is still being
/// painted; a large one coarsely, and then in the background. One that is changing its size is shown from an
/// earlier drawing until it rests.
class PictureCache {
 public:
  explicit PictureCache(TexturePages& pages) : _pages(pages) {}
  ~PictureCache();
  PictureCache(const PictureCache&) = delete;

  void BeginFrame();
  /// Once all is painted.
  void EndFrame();
  /// The whole texture for being seen that large, in pixels.
  TexturePlace Find(Texture& texture, float width, float height);
  /// It will be seen in a moment: draws it in the background, unless that is done.
  void Expect(const Texture& texture, float width, float height);

  /// How many the frame has asked for that weren't there.
  int DrawnCount() const { return _drawnCount; }
  /// A picture could be sharper in one more frame.
  bool WantsFrame() const { return _wantsFrame || !_drawn.empty(); }

 private:
  struct Drawing {
    int width, height;
    TexturePages::Slot slot;
    int64_t usedIn;
  };
  /// A size that no drawing has; not rounded, so that slow growth isn't taken for rest.
  struct Wish {
    float width, height;
    int64_t frame;
  };
  struct Picture {
    std::vector<Drawing> drawings;
    std::vector<Wish> wishes;
    int64_t usedIn = 0;
    /// Under way in the background.
    std::stop_source job{std::nostopstate};
  };
  struct Expected {
    uint64_t version;
    std::shared_ptr<PictureSource> source;
    int width, height;
  };

  const Drawing& Nearest(const Picture& picture, int width, int height) const;
  bool IsDrawn(const Picture& picture, int width, int height) const;
  bool IsSeen(const Picture& picture) const;
  bool IsOtherUser(const Picture& picture) const;
  TexturePlace Draw(const Texture& texture, Picture& picture, int width, int height);
  void DrawLater(uint64_t version, const std::shared_ptr<PictureSource>& source, Picture& picture, int width,
                 int height);
  void DrawExpected();
  void Store(uint64_t version, TexturePages::Framed drawing);

  TexturePages& _pages;
  std::unordered_map<uint64_t, Picture> _pictures;
  std::deque<Expected> _expected;
  /// Begun when all is painted, so that they don't hold up what the frame needs at once.
  std::vector<Expected> _later;
  /// In the background. They wait until they may come to the graphics card.
  std::deque<std::pair<uint64_t, TexturePages::Framed>> _drawn;
  bool _wantsFrame = false;
  int _drawnCount = 0;
};
