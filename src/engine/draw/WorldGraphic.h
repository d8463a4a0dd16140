#pragma once

class Camera;
class Painter;

/// What takes part in the order in which the world is drawn: by sorting layer, then by order, then the
/// farther first. Components that implement it are found by themselves.
class WorldGraphic {
 public:
  virtual int SortingLayerId() const = 0;
  virtual int SortingOrder() const = 0;
  /// From the camera along its view.
  virtual float DistanceFrom(const Camera& camera) const = 0;
  /// The painter's units are pixels of the screen.
  virtual void PaintFor(const Camera& camera, Painter& painter) = 0;

 protected:
  ~WorldGraphic() = default;
};

/// Paints all that is live in the world, as each live camera sees it; cameras with a higher depth come later.
void PaintWorld(Painter& painter);
