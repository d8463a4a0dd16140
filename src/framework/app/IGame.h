#pragma once

#include "engine/Event.h"
#include "framework/app/TypeTable.h"

class IApp;
class IAuthDataProvider;

/// A game as every feature sees it: one player's session, from the login to its end. It owns its managers,
/// one for each feature: `game->Get<BankManager>()->ShowBankWindow(...)`.
class IGame : public Object {
 public:
  /// None if this game lacks it, as the tutorial's lacks most, or if the game is over.
  template <class T>
  Ref<T> Get() const {
    return Ref<T>(_managers.Find<T>());
  }

  /// There from `Init` to the end.
  virtual IApp& Application() const = 0;
  /// The login that this game was started for.
  virtual IAuthDataProvider& Login() const = 0;
  /// All managers are ready.
  virtual bool IsInit() const = 0;
  virtual bool IsDeInitProcess() const = 0;
  /// A lost line ends it: what it waits for will never come, so that it has to begin anew.
  virtual bool IsLostWithLine() const { return !IsInit(); }

  virtual void Init(IApp& application) = 0;
  /// The game may be over when this returns, or some frames later.
  virtual void Deinit() = 0;

  Event<IGame&> InitCompleteEvent;
  Event<IGame&> DeinitCompleteEvent;

 protected:
  TypeTable _managers;
};
