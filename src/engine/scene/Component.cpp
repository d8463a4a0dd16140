/*
 * Ties a component to the object under construction and looks after its routines. The constructor
 * reads that object from UnderConstruction, which must be set beforehand. StartRoutine collects
 * the running routines in _routines, and StopRoutines empties that list.
 */
#include "engine/scene/Component.h"

#include "engine/Log.h"
#include "engine/scene/World.h"
#include "engine/UnderConstruction.h"

Component::Component()
    : Object(detail::UnderConstruction::Now().sceneObject),
      _object(static_cast<SceneObject*>(detail::UnderConstruction::Now().sceneObject)) {
  if (!_object) {
    throw std::logic_error("a component is made by SceneObject::Add or by a template");
  }
}

Component::~Component() = default;

RectTransform& Component::GetRect() const { return _object->GetRect(); }

void Component::SetEnabled(bool isEnabled) {
  if (_isEnabled != isEnabled) {
    _isEnabled = isEnabled;
    World::Get().RefreshLive(*this);
  }
}

bool Component::IsAlive() const { return _object->IsAlive(); }

Ref<Routine> Component::StartRoutine(Task<> task) {
  if (!_object->IsActive() || !IsAlive()) {
    Log::Warning("A routine can't start on the inactive object '" + _object->Name() + "'");
    return {};
  }
  // Drops ended routines, so that repeated starts don't pile them up.
  std::erase_if(_routines, [](const Ref<Routine>& routine) { return routine->IsEnded(); });
  auto routine = Routine::Start(std::move(task));
  if (routine) {
    // Its first stretch may have ended the object.
    if (!_object->IsActive() || !IsAlive()) {
      routine->Stop();
      return {};
    }
    _routines.push_back(routine);
  }
  return routine;
}

void Component::StopRoutines() {
  // The member list is emptied first, so a Stop that leads back into this component can't change
  // the list being walked.
  for (const auto& routine : std::exchange(_routines, {})) {
    routine->Stop();
  }
}
