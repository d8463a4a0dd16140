/*
 * Gathers the changes of a frame into one CommitProperties at its end. _invalidateRoutine holds
 * the waiting pass and also marks that one has been asked for.
 */
#include "ui/renderers/AbstractDeferredRenderer.h"

void AbstractDeferredRenderer::OnEnable() { InvalidateProperties(); }

void AbstractDeferredRenderer::OnDisable() { StopPass(); }

void AbstractDeferredRenderer::OnDestroy() {
  StopPass();
  // Set before Dispose, so that invalidating from there neither starts a pass nor draws.
  _isDisposed = true;
  Dispose();
}

void AbstractDeferredRenderer::InvalidateProperties() {
  if (!_isDisposed && IsLive() && !_invalidateRoutine) {
    _invalidateRoutine = Routine::Start(RunPass());
  }
}

void AbstractDeferredRenderer::ValidatePropertiesImmediately() {
  if (!_isDisposed) {
    StopPass();
    CommitProperties();
  }
}

Task<> AbstractDeferredRenderer::RunPass() {
  co_await EndOfFrame();
  // Cleared first, so that a change made while committing can ask for another pass.
  _invalidateRoutine = nullptr;
  CommitProperties();
}

void AbstractDeferredRenderer::StopPass() {
  if (const Ref<Routine> routine = std::exchange(_invalidateRoutine, nullptr)) {
    routine->Stop();
  }
}
