/*
 * Draws a figure as one mesh of textured parts, all taken from a single sheet. Stand works out the
 * parts' poses from their keys, mixed with the former pose while some of it is left. Paint chains
 * maps and alphas from carrier to carried, in the order that the constructor laid down in
 * _carriersFirst, and Mesh collects the triangles in page units.
 */
#include "engine/motion/CutOutFigure.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/draw/Painter.h"
#include "engine/draw/PictureSource.h"

namespace {

using Part = CutOutFigure::Part;
using PartPose = Figure::PartPose;

/// So many cells along each side of a part that bends.
constexpr int CELLS = 6;

// Part::motions is indexed in this same order, so the two must change together.
constexpr float PartPose::*FIELDS[CutOutFigure::MOTIONS] = {&PartPose::x,    &PartPose::y,    &PartPose::turn,
                                                            &PartPose::wide, &PartPose::high, &PartPose::bend,
                                                            &PartPose::alpha};

float ValueAt(const std::vector<Part::Key>& keys, float frame) {
  // Finds the first key beyond the frame, so a frame on a key takes that key's value and the
  // divisor below can't be zero. With values 0 at frame 0 and 5 at frame 10, frame 4 gives 2. The
  // list must not be empty.
  const auto next = std::ranges::upper_bound(keys, frame, {}, &Part::Key::frame);
  if (next == keys.begin()) {
    return next->value;
  }
  const Part::Key& last = next[-1];
  return next == keys.end()
             ? last.value
             : std::lerp(last.value, next->value, (frame - last.frame) / (next->frame - last.frame));
}

PartPose Between(const PartPose& from, const PartPose& to, float share) {
  // What is clear in one of both only fades, where it is seen.
  PartPose between = from.alpha > 0 ? from : to;
  if (from.alpha > 0 && to.alpha > 0) {
    for (float PartPose::*motion : FIELDS) {
      between.*motion = std::lerp(from.*motion, to.*motion, share);
    }
  }
  between.alpha = std::lerp(from.alpha, to.alpha, share);
  return between;
}

/// What a part does to its points in one pose. Where it bends, each point turns by its own share of that.
class Hold {
 public:
  Hold(const Part& part, const PartPose& pose) : _part(part), _pose(pose) {
    const float turn = pose.turn * RADIANS;
    _cos = std::cos(turn);
    _sin = std::sin(turn);
    // This is the length squared, so that the product with _along runs from 0 at the joint to 1 at
    // the tip. For a reach of (0, 50), _along is (0, 0.02), and a point 25 below the joint gets
    // half the bend.
    const float length = part.reach.x * part.reach.x + part.reach.y * part.reach.y;
    if (pose.bend != 0 && length > 0) {
      _along = part.reach / length;
    }
  }

  bool Bends() const { return _along != Vector2{}; }

  Affine At(Vector2 point) const {
    const Vector2 from = point - _part.joint;
    // Points behind the joint don't bend; those beyond the tip bend by more than the full angle.
    const float bend = _pose.bend * RADIANS * std::max(0.0f, from.x * _along.x + from.y * _along.y);
    const float cos = Bends() ? std::cos(bend) : 1;
    const float sin = Bends() ? std::sin(bend) : 0;
    // The bend applies first, then the stretch, then the turn.
    const Vector2 x{_pose.wide * cos, _pose.high * sin};
    const Vector2 y{-_pose.wide * sin, _pose.high * cos};
    Affine map{_cos * x.x - _sin * x.y, _sin * x.x + _cos * x.y, _cos * y.x - _sin * y.y,
               _sin * y.x + _cos * y.y};
    // So far the map turns about the origin. The shift puts the joint back in its place, moved by
    // the pose's x and y.
    const Vector2 joint = map(_part.joint);
    map.tx = _part.joint.x + _pose.x - joint.x;
    map.ty = _part.joint.y + _pose.y - joint.y;
    return map;
  }

 private:
  static constexpr float RADIANS = std::numbers::pi_v<float> / 180;
  const Part& _part;
  const PartPose& _pose;
  float _cos, _sin;
  /// How much further along it each unit leads, in shares of its length.
  Vector2 _along;
};

/// Triangles of a whole figure.
struct Mesh {
  std::vector<MeshVertex> vertices;
  std::vector<uint16_t> indices;

  void Add(const Part& part, const Hold& hold, const Affine& carried, float alpha) {
    const int cells = hold.Bends() ? CELLS : 1;
    const auto first = static_cast<int>(vertices.size());
    const Affine whole = carried * hold.At(part.joint);
    for (int row = 0; row <= cells; ++row) {
      for (int column = 0; column <= cells; ++column) {
        const Vector2 share{static_cast<float>(column) / static_cast<float>(cells),
                            static_cast<float>(row) / static_cast<float>(cells)};
        const Vector2 point = part.box.Min() + part.box.Size() * share;
        vertices.push_back({hold.Bends() ? carried(hold.At(point)(point)) : whole(point),
                            part.picture.Min() + part.picture.Size() * Vector2{share.x, 1 - share.y},
                            WHITE.WithAlpha(alpha)});
        // A row has one point more than cells, so the last row and column start no cell. With a
        // single cell the steps are 0, 1, 3 and 0, 3, 2: two triangles that share a diagonal.
        if (row < cells && column < cells) {
          const int corner = first + row * (cells + 1) + column;
          for (const int step : {0, 1, cells + 2, 0, cells + 2, cells + 1}) {
            indices.push_back(static_cast<uint16_t>(corner + step));
          }
        }
      }
    }
  }
};

}  // namespace

CutOutFigure::CutOutFigure(std::string_view name, Contents contents)
    : Figure(name, contents.size),
      _parts(std::move(contents.parts)),
      _sheet(Texture::Of(std::move(contents.sheet))),
      _framesPerMicro(contents.rate / 1e6) {
  _sheet->SetName(name);
  int last = 0;
  for (const Contents::Named& animation : contents.animations) {
    last = std::max(last, animation.end);
  }
  for (Contents::Named& animation : contents.animations) {
    AddAnimation(std::move(animation.name), animation.begin, animation.end, last + 1, _framesPerMicro);
  }
  std::vector<bool> isPlaced(_parts.size());
  // Each pass places the parts whose carrier is placed. If part 0 of three hangs on part 2, the
  // first pass takes 1 and 2, the second 0. This ends only if no part carries itself through
  // others.
  while (_carriersFirst.size() < _parts.size()) {
    for (size_t i = 0; i < _parts.size(); ++i) {
      const int carrier = _parts[i].carrier;
      if (!isPlaced[i] && (carrier < 0 || isPlaced[static_cast<size_t>(carrier)])) {
        isPlaced[i] = true;
        _carriersFirst.push_back(i);
      }
    }
  }
}

void CutOutFigure::Stand(const Moment& moment, Pose& pose) const {
  // Multiplied as double, since a float can't hold long times to the microsecond. At 60 frames a
  // second, 500000 gives 30 frames.
  const auto passed = static_cast<float>(static_cast<double>(moment.at) * _framesPerMicro);
  const float frame = static_cast<float>(moment.animation->firstFrame) +
                      std::min(passed, static_cast<float>(moment.animation->frames));
  pose.assign(_parts.size(), {});
  for (size_t i = 0; i < _parts.size(); ++i) {
    for (size_t motion = 0; motion < MOTIONS; ++motion) {
      if (const auto& keys = _parts[i].motions[motion]; !keys.empty()) {
        pose[i].*FIELDS[motion] = ValueAt(keys, frame);
      }
    }
    // The former pose's share is isLeft: at 0.25 a quarter of it remains.
    if (moment.isLeft > 0 && moment.before && i < moment.before->size()) {
      pose[i] = Between(pose[i], (*moment.before)[i], moment.isLeft);
    }
  }
}

Figure::Pose CutOutFigure::PoseAt(const Moment& moment) const {
  Pose pose;
  Stand(moment, pose);
  return pose;
}

void CutOutFigure::Paint(Painter& painter, const Rect& rect, const Moment& moment) const {
  if (painter.Alpha() <= 0) {
    // It may be on its way here.
    painter.DrawPicture(*_sheet, rect);
    return;
  }
  // Kept for their memory.
  static Pose pose;
  static std::vector<Affine> carried;
  static std::vector<float> alphas;
  static Mesh mesh;
  // The buffers are shared by all these figures and refilled on each call, so Paint must not run
  // on two threads at once.
  Stand(moment, pose);
  carried.assign(_parts.size(), {});
  alphas.assign(_parts.size(), 1);
  for (const size_t i : _carriersFirst) {
    alphas[i] = pose[i].alpha;
    if (_parts[i].carrier >= 0) {
      const auto carrier = static_cast<size_t>(_parts[i].carrier);
      alphas[i] *= alphas[carrier];
      // The carrier's map is taken at this part's joint, so that the part rides along where the
      // carrier bends.
      carried[i] = carried[carrier] * Hold(_parts[carrier], pose[carrier]).At(_parts[i].joint);
    }
  }
  mesh.vertices.clear();
  mesh.indices.clear();
  // Goes by _parts rather than _carriersFirst, since the rearmost must be drawn first.
  for (size_t i = 0; i < _parts.size(); ++i) {
    if (_parts[i].picture.width > 0 && alphas[i] > 0) {
      mesh.Add(_parts[i], Hold(_parts[i], pose[i]), carried[i], alphas[i]);
    }
  }
  const Painter::Whole whole(painter);
  painter.Transform({rect.width / Size().x, 0, 0, -rect.height / Size().y, rect.x, rect.Top()});
  painter.DrawMesh(_sheet.Get(), mesh.vertices, mesh.indices);
}
