#pragma once

#include "engine/motion/FigurePlayer.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerHandlers.h"
#include "resources/animations/IGameAnimation.h"

/// What the animations have in common that play the figure of the same object.
class FigureAnimation : public Component, public IGameAnimation, public IGrayscalable {
 public:
  void Play(bool loop) override;
  void Play(std::string_view state, bool loop) override;
  void Stop() override;
  void Pause() override;
  Component& GetComponent() override { return *this; }

 protected:
  /// The object's player; throws if its template has none.
  FigurePlayer& Player() const;

 private:
  void HandleCompleted();
};

/// An animation in the world: isles, the field of a fight. It is clicked through the collider of its object,
/// which is off while the animation isn't interactable.
class GameSkeletalAnimation : public FigureAnimation, public IAlpha, public IPointerClickHandler {
 public:
  /// Of the first animation of its figure.
  std::string GetFirstAnimationName() const;
  float GetFirstAnimationDuration() const;

  bool Interactable() const override { return _interactable; }
  void SetInteractable(bool interactable) override;
  int SortingLayerId() const override;
  void SetSortingLayerId(int id) override;
  int SortingOrder() const override;
  void SetSortingOrder(int order) override;
  void SetGrayscale(float value) override;
  void SetAlpha(float value) override;

  void OnPointerClick(PointerData& data) override;

 private:
  bool _interactable = true;
};

class AvatarAnimation final : public GameSkeletalAnimation {};
class SpellAnimation final : public GameSkeletalAnimation {};

/// A drawn clip in the world, with a click area of 200 by 200.
class GameVectorAnimation : public GameSkeletalAnimation {
 public:
  /// Only remembered: it is clicked all the same.
  bool Interactable() const override { return _isInteractable; }
  void SetInteractable(bool interactable) override { _isInteractable = interactable; }
  void Play(std::string_view, bool loop) override { FigureAnimation::Play(loop); }

  void Awake() override;

 private:
  bool _isInteractable = true;
};

class MonsterAnimation final : public GameVectorAnimation {};

/// An animation on the canvas. It rests in its first pose until it is played.
class GameSkeletalUiAnimation : public FigureAnimation, public IAlpha, public IBoundsProvider {
 public:
  bool Interactable() const override;
  void SetInteractable(bool interactable) override;
  int SortingLayerId() const override { return _sortingLayerId; }
  void SetSortingLayerId(int id) override { _sortingLayerId = id; }
  int SortingOrder() const override { return _sortingOrder; }
  void SetSortingOrder(int order) override { _sortingOrder = order; }
  void SetGrayscale(float value) override;
  void SetAlpha(float value) override;
  Rect Bounds() const override;

 private:
  int _sortingLayerId = 0;
  int _sortingOrder = 0;
};
