#pragma once

#include "engine/Object.h"
#include "session/isles/IIsle.h"

namespace world {

/// An isle as the world keeps it: its model, events and controller in one. Once disposed it has only its id
/// left, and may still be seen until a flight has ended.
class AbstractIsle : public Object, public IIsle {
 public:
  explicit AbstractIsle(uint64_t id) : _id(id) {}

  uint64_t Id() const final { return _id; }
  bool IsDisposed() const final { return _isDisposed; }
  void Dispose() override { _isDisposed = true; }
  /// The building's window; false if none opened.
  virtual bool TryOpenBuildingByType(uint32_t type) = 0;

  /// It has been on the screen, as the current isle or as a neighbour. The world drops such isles once the
  /// player stands on another.
  bool WasViewed = false;

 private:
  uint64_t _id;
  bool _isDisposed = false;
};

/// `M`, `E` and `C` derive from `BaseIsleModel`, `BaseIsleEvents` and `BaseIsleController`. Derived classes
/// build them in `OnMade`.
template <class M, class E, class C>
class IsleOf : public AbstractIsle {
 public:
  using AbstractIsle::AbstractIsle;

  // Empty once the isle is disposed.

  const Ref<M>& Model() const { return _model; }
  const Ref<E>& Events() const { return _events; }
  const Ref<C>& Controller() const { return _controller; }

  bool IsCurrentIsle() const final { return _model && _model->IsCurrentIsle; }
  /// A flight may end on an isle that is over by then.
  void SetIsCurrentIsle(bool isCurrent) final {
    if (_controller) {
      _controller->SetIsCurrentIsle(isCurrent);
    }
  }
  void Dispose() override {
    if (IsDisposed()) {
      return;
    }
    const Ref<Object> alive(this);
    AbstractIsle::Dispose();
    const Ref<M> model = std::exchange(_model, {});
    const Ref<C> controller = std::exchange(_controller, {});
    if (controller) {
      controller->End();
    }
    _events = nullptr;
  }

 protected:
  void Build(Ref<M> model, Ref<E> events, Ref<C> controller) {
    _model = std::move(model);
    _events = std::move(events);
    _controller = std::move(controller);
    _controller->Run();
  }

 private:
  Ref<M> _model;
  Ref<E> _events;
  Ref<C> _controller;
};

}  // namespace world
