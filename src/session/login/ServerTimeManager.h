#pragma once

#include "framework/app/GameManager.h"
#include "framework/OpToken.h"
#include "framework/OpTokenRepository.h"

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
/// once when the game starts; from then on it runs by itself.
class ServerTimeManager final : public GameManager, public ICurrentTimeProvider {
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
  void HandlePing(AnswerToken<protocol::main::ProtoPingAns>& token, int64_t sentAt);

  OpTokenRepository _requests;
  /// The server's time at the start of the client's steady clock, in milliseconds.
  int64_t _serverStart = 0;
};
