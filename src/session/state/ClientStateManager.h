#pragma once

#include "framework/app/GameManager.h"
#include "framework/OpToken.h"
#include "framework/OpTokenRepository.h"
#include "session/login/IRecovered.h"

namespace protocol::main {
class ProtoGetClientStateAns;
}

/// What the server says that the player is doing: nothing, a fight, a tournament. It is asked when the game
/// starts, and whenever somebody wants to know.
class ClientStateManager final : public GameManager, public IClientState {
 public:
  using GameManager::GameManager;
  using State = protocol::main::ProtoGetClientStateAns;

  /// None before the first answer.
  const Shared<State>& CurrentState() const { return _currentState; }
  void RequestClientState();
  Task<bool> ForceRequestClientState() override;

  /// From one to another.
  Event<const State&, const State&> OnClientStateChangedEvent;

 private:
  void Start() override { RequestClientState(); }
  void End() override;
  void HandleState(AnswerToken<State>& token);

  Shared<State> _currentState;
  OpTokenRepository _requests;
};
