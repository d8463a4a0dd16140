/*
 * Lets a coroutine wait for a token: Begin hangs one listener on both its result and its fault,
 * whichever comes first ends the wait, and Leave takes both handlers off again. The answer is then
 * read from the token's status.
 */
#include "framework/Completed.h"

/// Stands in the token for the wait, which may end before the token does.
class Completed::Listener final : public Object, public IRequestOwner {
 public:
  explicit Listener(Completed* wait) : _wait(wait) {}
  void Forget() { _wait = nullptr; }
  bool IsWait() const override { return true; }
  void RequestsDropped() override {
    if (_wait) {
      // Emptied before End, so that a second notice does nothing and the wait isn't touched here
      // once it has ended.
      std::exchange(_wait, nullptr)->End(WaitResult::DONE);
    }
  }

 private:
  Completed* _wait;
};

Completed::Completed(Ref<OpToken<>> token, Ref<CancellationSource> cancellation)
    : Wait(std::move(cancellation)), _token(std::move(token)) {}

Completed::~Completed() { Completed::Leave(); }

void Completed::Leave() {
  Wait::Leave();
  if (const Ref<Listener> listener = std::exchange(_listener, {})) {
    listener->Forget();
    _token->RemoveResultHandler({listener, &Listener::RequestsDropped});
    _token->RemoveFaultHandler({listener, &Listener::RequestsDropped});
  }
}

bool Completed::IsOver() { return _token->IsFinished() || _token->IsDropped(); }

void Completed::Begin() {
  Wait::Begin();
  _listener = Make<Listener>(this);
  _token->AddResultHandler({_listener, &Listener::RequestsDropped});
  _token->AddFaultHandler({_listener, &Listener::RequestsDropped});
}

bool Completed::await_resume() const {
  // DONE only says that the token came to an end, which a fault does too; the status tells success
  // apart.
  return Wait::await_resume() == WaitResult::DONE && _token->Status() == OpTokenStatus::COMPLETE;
}
