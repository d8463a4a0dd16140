#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "engine/draw/Bitmap.h"
#include "engine/draw/PaintList.h"
#include "engine/draw/PaintRuns.h"

class LastingPictures;
class TexturePages;

/// Sends frames to OpenGL ES 2, whose context is current as long as this lives.
class GraphicsCard {
 public:
  GraphicsCard();
  ~GraphicsCard();
  GraphicsCard(const GraphicsCard&) = delete;

  static int MaxTextureSize();

  /// Takes over what a frame needs of new pictures and letters, and drops what is no longer needed.
  void Take(TexturePages& pages);
  void Take(LastingPictures& pictures);
  /// `target` is a framebuffer, 0 the window.
  void Draw(const PaintList& list, Color background, uint32_t target);
  /// Hands on what it has been told, which else waits for a frame.
  static void Flush();
  Bitmap TakePicture(const PaintList& list, Color background);
  /// Whether each kind of surface has a program of its own: the picture is the same. That is so at first if
  /// there is no card, but a driver that computes each pixel itself.
  void SetHasManyPrograms(bool value);
  bool HasManyPrograms() const { return _hasManyPrograms; }

 private:
  /// Within these areas, or everywhere if there are none. With many programs `_runs` has sorted the list.
  void DrawCalls(const PaintList& list, Color background, uint32_t target,
                 std::span<const PixelArea> areas = {});
  /// Only where the frame differs from the one before, if that isn't most of it.
  void DrawChanges(const PaintList& list, Color background, uint32_t target);

  /// A picture that can be drawn into.
  struct Target {
    uint32_t texture = 0;
    uint32_t framebuffer = 0;
    int width = 0;
    int height = 0;
    /// So many frames have done without it.
    int rest = 0;
  };
  /// The frame's corners, and behind them four for putting layers together.
  /// A whole one, as large as the screen, on top of the target. The list's corners are uploaded.
  void DrawLayer(const Target& layer, const PaintList& list, uint8_t alpha, uint8_t glow);
  void Upload(const PaintList& list, const std::vector<uint16_t>& indices);
  /// True if its old contents are gone.
  bool Prepare(Target& target, Vector2 size) const;
  static void Drop(Target& target);
  /// Each layer takes as much memory as the screen.
  void DropRestingLayers();
  void DropPages(std::vector<int>& freed);

  struct Program {
    uint32_t id = 0;
    int screen = 0;
  };
  static Program Link(const std::string& options);
  const Program& ProgramFor(const PaintList::Batch& batch);
  const Program& ProgramFor(const PaintList::Surfaces& surfaces);
  /// One of those that will be needed: else what is first seen would hold up its frame.
  void PrepareProgram();

  /// For all others, unless each kind of surface has its own.
  Program _program;
  /// For the calls of lasting pictures.
  Program _pictures;
  bool _hasManyPrograms = false;
  std::map<PaintList::Surfaces, Program> _programs;
  PaintRuns _runs;
  ChangedTiles _tiles;
  /// What was shown last, while little of it changes: what a window holds can't be relied on.
  Target _kept;
  bool _isKept = false;
  /// Others once something on the page has changed.
  std::map<int, uint64_t> _versions;
  uint64_t _lastVersion = 0;
  uint32_t _vertices = 0;
  uint32_t _indices = 0;
  std::map<int, uint32_t> _pages;
  Target _picture;
  /// The layers that are drawn ahead.
  Target _ahead;
  std::vector<Target> _layers;
};
