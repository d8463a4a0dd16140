#pragma once

#include <string_view>

#include "engine/Event.h"
#include "engine/Geometry.h"

class Component;

/// An animation as views see it, whatever plays it. Who got one owns its scene object: reparents it to show
/// it, destroys it when done, and gives its resource back.
class IGameAnimation {
 public:
  /// The default animation, or a named one. A new one takes the place of what plays.
  virtual void Play(bool loop) = 0;
  virtual void Play(std::string_view state, bool loop) = 0;
  /// Back to the first pose, frozen.
  virtual void Stop() = 0;
  virtual void Pause() = 0;

  virtual bool Interactable() const = 0;
  virtual void SetInteractable(bool interactable) = 0;
  virtual int SortingLayerId() const = 0;
  virtual void SetSortingLayerId(int id) = 0;
  virtual int SortingOrder() const = 0;
  virtual void SetSortingOrder(int order) = 0;
  /// What implements it; leads to the scene object.
  virtual Component& GetComponent() = 0;

  Event<IGameAnimation&> ClickEvent;
  /// Once for each animation that was to play once and has reached its end.
  Event<IGameAnimation&> CompleteEvent;

 protected:
  ~IGameAnimation() = default;
};

/// From 0, full colour, to 1, fully grey.
class IGrayscalable {
 public:
  virtual void SetGrayscale(float value) = 0;

 protected:
  ~IGrayscalable() = default;
};

class IAlpha {
 public:
  virtual void SetAlpha(float value) = 0;

 protected:
  ~IAlpha() = default;
};

class IBoundsProvider {
 public:
  virtual Rect Bounds() const = 0;

 protected:
  ~IBoundsProvider() = default;
};
