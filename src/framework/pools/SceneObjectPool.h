#pragma once

#include "engine/scene/Authored.h"
#include "framework/pools/ObjectPool.h"

/// A pool of copies of a template below one parent: `Make<SceneObjectPool<Spark>>(_spark, GetObject())`.
///
/// Copies made in advance are inactive. Otherwise it neither shows nor hides them: the user does, or the
/// reset callback.
template <class T>
class SceneObjectPool : public ObjectPool<T> {
 public:
  using typename ObjectPool<T>::ResetPoolObjectDelegate;

  SceneObjectPool(const ::Template<T>& target, SceneObject& parent, ResetPoolObjectDelegate reset = {})
      : SceneObjectPool(target.Original(), parent, std::move(reset)) {}
  SceneObjectPool(Ref<T> target, SceneObject& parent, ResetPoolObjectDelegate reset = {})
      : ObjectPool<T>(std::move(reset)), _target(std::move(target)), _parent(&parent) {}

  Ref<T> Get() override {
    // Some may have gone with their scene.
    std::erase_if(this->_objects, [](const Ref<T>& object) { return !object->IsAlive(); });
    return ObjectPool<T>::Get();
  }
  void Warm(int count) override {
    for (int i = 0; i < count; ++i) {
      const Ref<T> copy = this->CreateInstance();
      copy->GetObject().SetActive(false);
      this->_objects.push_back(copy);
    }
  }
  /// Destroys the waiting ones; those handed out stay.
  void Dispose() override {
    for (const Ref<T>& object : std::exchange(this->_objects, {})) {
      object->GetObject().Destroy();
    }
    ObjectPool<T>::Dispose();
  }

 protected:
  Ref<T> CreateInstance() override {
    return _target->GetObject().Copy(_parent.Lock().Get())->template Get<T>();
  }

 private:
  Ref<T> _target;
  Weak<SceneObject> _parent;
};
