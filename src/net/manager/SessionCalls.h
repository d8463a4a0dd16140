#pragma once

#include "engine/Task.h"
#include "framework/UpperCall.h"

class IClientState;
class IGame;
class ILocation;
class ILoginProvider;

/// Brings the session back after the line was lost: logs in again and restores what the server forgot. Those
/// whom it needs for that enter themselves.
class IRecoveryConnection {
 public:
  virtual void Resolve() = 0;
  virtual void Dispose() = 0;

  Ref<ILoginProvider> AuthLogin;
  Ref<ILocation> Location;
  Ref<IClientState> ClientState;
  Ref<IGame> Game;

 protected:
  ~IRecoveryConnection() = default;
};

/// What the connection asks of the login and the game. Their folders fill in the lines when the application
/// starts.
struct SessionCalls {
  static SessionCalls& Get();

  UpperCall<Ref<IRecoveryConnection>()> MakeRecoveryConnection{"SessionCalls::MakeRecoveryConnection"};
  /// Of the present login manager; 0 if nobody has logged in since the start.
  UpperCall<int32_t()> SuccessLoginCount{"SessionCalls::SuccessLoginCount"};
  /// Whether there is a game and it has finished its start.
  UpperCall<bool()> IsGameInit{"SessionCalls::IsGameInit"};
  /// Ends the present game and starts over. The routine ends when the game has stopped and a new connection
  /// is asked for; none if there is no game.
  UpperCall<Ref<Routine>()> RestartGame{"SessionCalls::RestartGame"};
};
