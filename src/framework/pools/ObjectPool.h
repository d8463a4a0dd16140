#pragma once

#include <algorithm>
#include <deque>

#include "engine/Callback.h"

/// Keeps objects that are not needed at the moment and hands them out again, the one that has waited longest
/// first. What it has handed out belongs to whoever asked.
template <class T>
class ObjectPool : public Object {
 public:
  using ResetPoolObjectDelegate = Callback<void(const Ref<T>&)>;

  explicit ObjectPool(ResetPoolObjectDelegate reset = {}) : ResetDelegate(std::move(reset)) {}

  virtual Ref<T> Get() {
    if (_objects.empty()) {
      return CreateInstance();
    }
    Ref<T> object = std::move(_objects.front());
    _objects.pop_front();
    return object;
  }
  /// Takes it back. An object that waits here already would get two users, so it is taken once.
  void Release(const Ref<T>& object) {
    if (object && std::ranges::find(_objects, object) == _objects.end()) {
      _objects.push_back(object);
      ResetDelegate(object);
    }
  }
  /// Makes so many more in advance.
  virtual void Warm(int count) {
    for (int i = 0; i < count; ++i) {
      _objects.push_back(CreateInstance());
    }
  }
  /// Forgets the waiting ones.
  void Clear() { _objects.clear(); }
  /// Forgets what it calls; the objects go with it.
  void Dispose() override { ResetDelegate = {}; }
  /// How many are waiting.
  size_t Count() const { return _objects.size(); }

  /// Called with each object that is taken back.
  ResetPoolObjectDelegate ResetDelegate;

 protected:
  /// Pools of an interface bring their own way.
  virtual Ref<T> CreateInstance() {
    if constexpr (std::is_abstract_v<T>) {
      return {};
    } else {
      return Make<T>();
    }
  }

  std::deque<Ref<T>> _objects;
};
