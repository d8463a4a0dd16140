#pragma once

#include "engine/Task.h"
#include "framework/OpToken.h"

/// Waits for a token in a coroutine: `if (co_await Completed(token)) Show(token->Result());`
/// False if it failed, was cancelled or was dropped with the connection.
class Completed final : public Wait {
 public:
  explicit Completed(Ref<OpToken<>> token, Ref<CancellationSource> cancellation = {});
  ~Completed() override;

  bool await_resume() const;

 private:
  class Listener;
  bool IsOver() override;
  void Begin() override;
  void Leave() override;

  Ref<OpToken<>> _token;
  Ref<Listener> _listener;
};
