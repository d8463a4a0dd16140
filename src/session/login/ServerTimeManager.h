#pragma once

#include "framework/app/GameManager.h"
#include "framework/OpToken.h"
#include "framework/OpTokenRepository.h"
#include "framework/RequestOwner.h"

namespace protocol::main {
class ProtoPingAns;
}

class ICurrentTimeProvider {
 public:
  /// Since 1970.
  virtual uint64_t GetUnixTimeMilliseconds() const = 0;

 protected:
  ~ICurrentTimeProvider() = default;
};

/// The server's clock, which the player can't set: `game->Get<ServerTimeManager>()->CurrentTime()`. Asked
/// when the game starts; from then on it runs by itself. It stands still while the device sleeps, so each
/// login sets it anew.
class ServerTimeManager final : public GameManager, public ICurrentTimeProvider, public IRequestOwner {
 public:
  using GameManager::GameManager;

  const ICurrentTimeProvider& CurrentTime() const { return *this; }
  /// The device's time until the server has told its own.
  uint64_t GetUnixTimeMilliseconds() const override;
  /// Whether the server has told its time.
  bool IsKnown() const { return _serverStart != 0; }

 private:
  void Start() override;
  void End() override { _requests.Dispose(); }
  void RequestsDropped() override {}
  void LoggedInAgain() override { Ask(); }
  void Ask();
  void HandlePing(AnswerToken<protocol::main::ProtoPingAns>& token, int64_t sentAt);

  OpTokenRepository _requests;
  /// The server's time at the start of the client's steady clock, in milliseconds.
  int64_t _serverStart = 0;
};
