#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/draw/ChangedTiles.h"
#include "engine/draw/PaintList.h"

/// A frame for a driver that has no graphics card and computes each pixel itself. There a call costs little,
/// but a program that can draw everything costs a lot: so each kind of surface gets calls of its own, whose
/// program does nothing else, and what lies hidden is left out. The picture stays the same.
class PaintRuns {
 public:
  /// Tells the tiles, if there are any. `versions`: others for each page once something on it has changed.
  void Sort(const PaintList& list, const std::map<int, uint64_t>& versions, ChangedTiles* tiles);

  /// They count corners as the list does, but have indices of their own.
  const std::vector<PaintList::Batch>& Batches() const { return _batches; }
  const std::vector<uint16_t>& Indices() const { return _indices; }
  /// Of a batch, by its number.
  bool Touches(size_t batch, const PixelArea& area) const;

 private:
  /// Triangles that stand together: a polygon.
  struct Piece {
    const uint16_t* indices = nullptr;
    uint32_t count = 0;
    Rect bounds;
    bool isHidden = false;
    /// The one before it in the same run, from 1.
    uint32_t previous = 0;
  };
  /// What its batch draws.
  struct Run {
    Rect bounds;
    uint32_t lastPiece = 0;
  };
  void Gather(const PaintList& list);
  void Hide(const PaintList& list, const std::map<int, uint64_t>& versions, ChangedTiles* tiles);
  /// Remembers what the piece covers whatever lies below.
  void AddCover(const PaintVertex* corners, const Piece& piece);
  void AddCover(const Rect& area);
  void Join(const PaintList& list);
  void Join(const PaintList::Batch& wanted, uint32_t number);
  bool Touches(const Run& run, const Rect& area) const;

  std::vector<Piece> _pieces;
  /// Where each of the list's batches ends among them.
  std::vector<size_t> _ends;
  Vector2 _screen;
  std::vector<PixelArea> _covers;
  std::vector<Run> _runs;
  std::vector<PaintList::Batch> _batches;
  std::vector<uint16_t> _indices;
};
