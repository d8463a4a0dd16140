#pragma once

#include <string_view>

#include "engine/Event.h"
#include "engine/Subscriptions.h"
#include "engine/Task.h"

class ComponentClass;
class SceneObject;
class RectTransform;

namespace detail {
class AuthoredBase;
}

/// A behaviour or a look of a scene object, with which it shares its life and its count.
///
/// A class derived from it becomes known to templates by `COMPONENT(Name)` in its own source file. What a
/// template sets stands in `Authored` fields; they are bound before `Awake`, never in the constructor.
///
/// An object is *active* if it and all above it are; a component is *live* if it is enabled on an active
/// object.
class Component : public Object {
 public:
  SceneObject& GetObject() const { return *_object; }
  /// The rectangle of the object on the canvas. Throws for an object in the world.
  RectTransform& GetRect() const;

  bool IsEnabled() const { return _isEnabled; }
  virtual void SetEnabled(bool isEnabled);
  bool IsLive() const { return _isLive; }
  /// False from the moment in which the object or one above it was destroyed.
  bool IsAlive() const;

  /// Starts a routine that ends when the object turns inactive or dies. On an inactive object none starts.
  Ref<Routine> StartRoutine(Task<> task);
  void StopRoutines();

  // Searches by class or interface, see SceneObject.
  template <class T>
  Ref<T> Get() const;
  template <class T>
  Ref<T> GetBelow() const;
  template <class T>
  Ref<T> GetAbove() const;

  // For templates.
  const ComponentClass& Class() const { return *_class; }
  /// The first one; the others follow by `Next`.
  detail::AuthoredBase* AuthoredFields() const { return _fields; }

  // The hooks, in the order in which they come; each has its own fault boundary.

  /// Once, inside the call that first makes the object active, also for a disabled component.
  virtual void Awake() {}
  /// At every change of *live*, inside the call that causes it.
  virtual void OnEnable() {}
  /// Once, when first live: never inside the making call, but before the first update and the first drawing.
  virtual void Start() {}
  /// Each frame while live.
  virtual void Update() {}
  virtual void LateUpdate() {}
  virtual void OnDisable() {}
  /// Once, in the frame of `Destroy`, also for a component that never woke.
  virtual void OnDestroy() {}

 protected:
  Component();
  ~Component() override;

  /// Subscribes until the component is destroyed:
  /// `Listen(_closeButton, &Button::ClickedEvent, {this, &ShopWindow::Close});`
  template <class Source, class Owner, class AnyEvent>
  void Listen(Source&& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    if (IsAlive()) {
      _subscriptions.Listen(source, event, std::move(handler));
    }
  }
  /// Subscribes to what it shows, until it is given something else to show:
  /// `ListenToData(pet, &Pet::GrownEvent, {this, &PetRow::ShowSize});`
  /// The bases of rows and data renderers end it then; other views call `ForgetData` in their setters.
  template <class Source, class Owner, class AnyEvent>
  void ListenToData(Source&& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    if (IsAlive()) {
      _dataSubscriptions.Listen(source, event, std::move(handler));
    }
  }
  void ForgetData() { _dataSubscriptions.Clear(); }

 private:
  friend class SceneObject;
  friend class World;
  friend class SceneCopy;

  SceneObject* _object;
  detail::AuthoredBase* _fields = nullptr;
  detail::EventBase* _events = nullptr;
  const ComponentClass* _class = nullptr;
  std::vector<Ref<Routine>> _routines;
  Subscriptions _subscriptions;
  Subscriptions _dataSubscriptions;
  bool _isEnabled = true;
  bool _isLive = false;
  bool _isAwake = false;
  bool _isStarted = false;
};

#include "engine/scene/SceneObject.h"

template <class T>
Ref<T> Component::Get() const {
  return _object->Get<T>();
}
template <class T>
Ref<T> Component::GetBelow() const {
  return _object->GetBelow<T>();
}
template <class T>
Ref<T> Component::GetAbove() const {
  return _object->GetAbove<T>();
}
