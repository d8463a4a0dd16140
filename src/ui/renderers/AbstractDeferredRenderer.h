#pragma once

#include "engine/scene/Component.h"

/// A view that is drawn anew once at the end of a frame, however much has changed in it. Derived classes keep
/// a mark for each thing that may change, call `InvalidateProperties` and look at the marks in
/// `CommitProperties`.
class AbstractDeferredRenderer : public Component {
 public:
  /// From its destruction on.
  bool IsDisposed() const { return _isDisposed; }

  // Who overrides these calls them too.

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 protected:
  /// Shows everything that has changed.
  virtual void CommitProperties() = 0;

  /// Asks for it at the end of this frame. While the view isn't live nothing happens: it is asked for when
  /// the view is enabled.
  void InvalidateProperties();
  /// Does it now, also while it isn't live.
  void ValidatePropertiesImmediately();

 private:
  Task<> RunPass();
  void StopPass();

  Ref<Routine> _invalidateRoutine;
  bool _isDisposed = false;
};
