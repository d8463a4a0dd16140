#pragma once

#include "framework/app/IGame.h"

class IAuthDataProvider;

/// Starts the game that suits the login: that of a player who has an account, or that of a newcomer.
class GameResolver final : public Object {
 public:
  explicit GameResolver(IApp& application) : _application(&application) {}

  void Resolve(const Ref<IAuthDataProvider>& login);
  /// Ends the running game and starts another with the present login.
  void Resolve(const Ref<IGame>& game);

 private:
  void HandleEnded(IGame& game);
  void HandleGuest();

  const Ref<IApp> _application;
};
