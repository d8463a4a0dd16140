#pragma once

#include "framework/app/Feature.h"
#include "framework/app/GameManager.h"
#include "session/user/UserController.h"
#include "session/user/UserModel.h"

class BalancePayer;
class UserData;
class UserEventBusHelper;

/// The player who is logged in: `game->Get<UserManager>()->User()`.
class UserManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The same object for as long as the game runs. Its balance, experience and accounts are there when this
  /// manager is ready.
  virtual Ref<UserData> User() const { return _feature.Model ? _feature.Model->User() : Ref<UserData>(); }
  /// Asks for his balance anew: a change that was told while the line was lost isn't told again.
  virtual void RefreshBalance() { _feature.Controller->RefreshBalance(); }
  /// The player's purse.
  const Ref<BalancePayer>& Payer() const { return _payer; }

  const Ref<UserModel>& Model() const { return _feature.Model; }
  const Ref<UserEvents>& Events() const { return _feature.Events; }
  const Ref<UserController>& Controller() const { return _feature.Controller; }

 private:
  void Start() override;
  void End() override;
  void HandleUsers(int64_t index, const std::vector<Ref<UserData>>& users);
  void LogPlayer() const;

  Feature<UserModel, UserEvents, UserController> _feature;
  Ref<BalancePayer> _payer;
  Ref<UserEventBusHelper> _busHelper;
};
