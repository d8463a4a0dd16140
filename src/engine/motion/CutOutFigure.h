#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/motion/Figure.h"

/// A figure cut out of parts, each drawn once, which turn, stretch and bend about their joints. A frame costs
/// some triangles.
///
/// It is an SVG file whose top-level groups are the parts, the rearmost first. Their attributes:
///
/// | | |
/// |---|---|
/// | `id`, `data-in` | its name, and the part that carries it, which may stand further down |
/// | `data-box` | what it fills of the page: x, y, width, height; without one it only carries others |
/// | `data-joint` | the point about which it turns; the middle of the box if missing |
/// | `data-tip` | where its other end is, if it bends |
/// | `data-x -y -turn -wide -high -bend -alpha` | pairs of frame and value, straight between them |
///
/// `<metadata rate="60"><animation name="idle" begin="0" end="168"/>...` names the animations; `end` is the
/// last frame. Leaps and spells go beyond the page.
class CutOutFigure final : public Figure {
 public:
  /// `fault` tells why it is empty.
  static Ref<Figure> Read(const std::string& bytes, std::string_view name, std::string& fault);

  void Paint(Painter& painter, const Rect& rect, const Moment& moment) const override;
  bool IsSame(const Animation&, int64_t one, int64_t other) const override { return one == other; }
  Pose PoseAt(const Moment& moment) const override;

  static constexpr size_t MOTIONS = 7;

  /// Lengths are in the figure's own units, from the upper left of its page; y runs down.
  struct Part {
    /// Of its carrier; -1 for none.
    int carrier = -1;
    Vector2 joint;
    /// From the joint, where its other end is; zero if it doesn't bend.
    Vector2 reach;
    Rect box;
    /// Where it stands on the sheet, in shares from its lower left; nowhere if it only carries others.
    Rect picture;

    /// As in `PartPose`: frames rise, each with its value.
    struct Key {
      float frame, value;
    };
    std::array<std::vector<Key>, MOTIONS> motions;
  };

  /// What a file says.
  struct Contents {
    Vector2 size;
    double rate = 60;
    std::vector<Part> parts;
    /// All parts' pictures, drawn side by side.
    std::unique_ptr<PictureSource> sheet;
    struct Named {
      std::string name;
      int begin, end;
    };
    std::vector<Named> animations;
  };

 private:
  template <class T, class... Args>
  friend auto Make(Args&&... args);
  CutOutFigure(std::string_view name, Contents contents);

  void Stand(const Moment& moment, Pose& pose) const;

  std::vector<Part> _parts;
  /// The parts, each behind its carrier.
  std::vector<size_t> _carriersFirst;
  Ref<Texture> _sheet;
  double _framesPerMicro;
};
