#pragma once

#include "engine/scene/AuthoredStates.h"
#include "engine/scene/Component.h"

/// A view that shows and hides its parts by a state, a member of the enum `T`: `<Row states="LOADING|EMPTY">`
/// in its template. It begins in the enum's first state; a state that no part names hides them all.
template <class T>
class ComponentWithStates : public Component {
 public:
  T CurrentState() const { return _currentState; }
  void SetCurrentState(T state) {
    if (state != _currentState) {
      HandleCurrentStateChanged(std::exchange(_currentState, state), state);
    }
  }

  /// With the state before and the new one, once all parts are switched.
  Event<T, T> CurrentStateChangedEvent;

 protected:
  /// Who overrides it calls it too.
  virtual void HandleCurrentStateChanged(T fromState, T toState) {
    _sceneObjectsByStates.Show(toState);
    CurrentStateChangedEvent(fromState, toState);
  }

 private:
  AuthoredStates<T> _sceneObjectsByStates{"_sceneObjectsByStates"};
  T _currentState{};
};
