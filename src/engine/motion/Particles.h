#pragma once

#include <vector>

#include "engine/draw/Painter.h"
#include "engine/scene/Authored.h"

/// Many small pictures that an object sends out: sparks, petals, snow. `ParticleRenderer` shows them in the
/// world, `ParticleGraphic` on the canvas; either is found as `Particles`.
///
/// They start by themselves when their object turns active, unless the template says otherwise. Two values in
/// a field are the least and the most that a particle may get.
class Particles {
 public:
  /// Whether the particles on objects below do the same.
  enum class Reach { ALONE, WITH_CHILDREN };

  /// Starts a new cycle with its burst, also on objects below; living particles stay.
  void Play();
  /// Sends out no more; the living ones run out.
  void Stop(Reach reach = Reach::WITH_CHILDREN);
  void StopAndClear(Reach reach = Reach::WITH_CHILDREN);
  /// True until the last particle is gone and none will follow.
  bool IsRunning() const { return _isPlaying || !_particles.empty(); }
  size_t Count() const { return _particles.size(); }

  /// Keeps a playing one from sending out particles without ending it.
  void SetEmitting(bool emits) { _emits = emits; }

  // For particles that start from now on.
  void SetStartColor(Color color) { _startColor = color; }
  /// A second.
  float Rate() const { return _rate; }
  void SetRate(float rate) { _rate = rate; }
  /// They start within an ellipse with these half axes, or within a box of half this size.
  Vector2 Area() const { return _area; }
  void SetArea(Vector2 area) { _area = area; }

  /// Moves all of them by so much in a second, like wind.
  Vector2 Drift() const { return _drift; }
  void SetDrift(Vector2 drift) { _drift = drift; }

 protected:
  Particles() = default;
  ~Particles() = default;

  void HandleEnabled();
  void HandleDisabled();
  /// Once a frame.
  void Advance();
  /// In the object's own units; `texture` is shown instead of the template's picture.
  void PaintParticles(Painter& painter, Texture* texture = nullptr) const;
  /// Around all of them.
  Rect Bounds() const { return _bounds; }

  virtual const Component& Self() const = 0;

 private:
  struct Particle {
    Vector2 position;
    Vector2 velocity;
    float age, life;
    float size;
    float turn, spin;
    float roll, rollSpeed;
    Color color;
    int tile;
  };

  void Begin();
  void Step(float seconds);
  /// They have started at some time within the last `seconds`.
  void Emit(int count, float seconds);
  void Move(Particle& particle, float seconds) const;
  /// From where particles are kept to the object's own units.
  Affine ToOwn() const;

  Authored<Ref<Sprite>> _sprite{"_sprite"};
  /// Columns and rows of the picture; each particle shows the next part.
  Authored<Vector2> _tiles{"_tiles", {1, 1}};
  /// Added as light.
  Authored<float> _glow{"_glow", 0};
  Authored<bool> _starts{"_starts", true};
  Authored<bool> _loops{"_loops", true};
  /// How long a cycle sends out particles, in seconds.
  Authored<float> _duration{"_duration", 1};
  Authored<float> _rate{"_rate", 10};
  Authored<int> _burst{"_burst", 0};
  Authored<int> _most{"_most", 1000};
  /// So many seconds have passed when it is first seen.
  Authored<float> _warm{"_warm", 0};
  Authored<bool> _realTime{"_realTime", false};
  /// Particles stay where they are when the object moves.
  Authored<bool> _leaves{"_leaves", false};
  Authored<Vector2> _area{"_area"};
  Authored<bool> _isBox{"_box", false};
  Authored<Vector2> _life{"_life", {1, 1}};
  Authored<Vector2> _speed{"_speed", {50, 50}};
  /// Degrees, counterclockwise from the right, and the angle that is open around them.
  Authored<float> _direction{"_direction", 90};
  Authored<float> _spread{"_spread", 360};
  Authored<Vector2> _drift{"_drift"};
  Authored<Vector2> _gravity{"_gravity"};
  /// The share of its speed that it loses in a second.
  Authored<float> _drag{"_drag", 0};
  Authored<Vector2> _diameter{"_diameter", {10, 10}};
  /// In shares of the first one.
  Authored<float> _endSize{"_endSize", 1};
  Authored<Color> _startColor{"_startColor", WHITE};
  /// Multiplies the first one at its end.
  Authored<Color> _endColor{"_endColor", {1, 1, 1, 0}};
  /// The share of its life in which it appears.
  Authored<float> _fadeIn{"_fadeIn", 0.1f};
  Authored<Vector2> _turn{"_turn"};
  /// Degrees a second, in the plane and over the edge.
  Authored<Vector2> _spin{"_spin"};
  Authored<Vector2> _roll{"_roll"};

  std::vector<Particle> _particles;
  Rect _bounds;
  float _time = 0;
  float _due = 0;
  int _sent = 0;
  bool _isPlaying = false;
  bool _emits = true;
};
