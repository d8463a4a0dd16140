#pragma once

#include "engine/Task.h"
#include "framework/time/BackTime.h"

/// Runs its callback once a countdown has run out, up to a second late: it looks once a second. For a short
/// and exact delay there is the engine's `DelayedCall` function.
///
///     _expiry = Make<BackTime::DelayedCall>(this, &OffersController::HandleExpired);
///     _expiry->SetDelay(offer->Left);
///
/// It watches the caller's countdown itself, so starting that anew moves the call. A callback whose time has
/// come already runs inside `SetDelay`. It keeps the callback's target until it is disposed.
class BackTime::DelayedCall final : public Object {
 public:
  template <class... Target>
  requires std::constructible_from<Callback<void()>, Target...>
  explicit DelayedCall(Target... target) : _callback(std::move(target)...) {}

  /// Takes the place of the present wait.
  void SetDelay(Ref<BackTime> backtime);
  void SetDelay(float seconds) { SetDelay(Make<BackTime>(seconds)); }
  void Cancel();
  /// Cancels, and forgets the callback.
  void Dispose() override;

 private:
  Task<> Wait(Ref<CancellationSource> source);

  Callback<void()> _callback;
  Ref<BackTime> _backtime;
  Ref<CancellationSource> _source;
};
