#pragma once

#include "framework/pools/SceneObjectPool.h"

/// A pooled component that can give itself back: `class Stone : public Component, public
/// IPoolElement<Stone>`.
template <class T>
class IPoolElement {
 public:
  Ref<ObjectPool<T>> Pool() const { return _pool; }
  void SetPool(const Ref<ObjectPool<T>>& pool) { _pool = pool; }
  /// Not called Release, which counts references.
  virtual void ReturnToPool() {
    if (const auto pool = Pool()) {
      pool->Release(static_cast<T*>(this));
    }
  }

 protected:
  ~IPoolElement() = default;

 private:
  Weak<ObjectPool<T>> _pool;
};

/// A pool whose copies know it.
template <class T>
class SceneObjectPoolRestricted final : public SceneObjectPool<T> {
 public:
  using SceneObjectPool<T>::SceneObjectPool;

 protected:
  Ref<T> CreateInstance() override {
    const Ref<T> copy = SceneObjectPool<T>::CreateInstance();
    copy->SetPool(Ref<ObjectPool<T>>(this));
    return copy;
  }
};
