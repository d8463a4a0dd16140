#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "resources/animations/IGameAnimation.h"

/// An animation that runs by itself on its template. It is only told when it would end, and only for looped
/// plays.
class GameSimpleEngineAnimation final : public Component, public IGameAnimation, public IGrayscalable {
 public:
  void Play(bool loop) override;
  void Play(std::string_view, bool loop) override { Play(loop); }
  void Stop() override {}
  void Pause() override {}
  bool Interactable() const override { return _interactable; }
  void SetInteractable(bool interactable) override { _interactable = interactable; }
  int SortingLayerId() const override { return _sortingLayerId; }
  void SetSortingLayerId(int id) override { _sortingLayerId = id; }
  int SortingOrder() const override { return _sortingOrder; }
  void SetSortingOrder(int order) override { _sortingOrder = order; }
  Component& GetComponent() override { return *this; }
  void SetGrayscale(float) override {}

 private:
  void HandleEnd() { CompleteEvent(*this); }

  Authored<float> _duration{"duration", 1.5f};
  bool _interactable = true;
  int _sortingLayerId = 0;
  int _sortingOrder = 0;
};
