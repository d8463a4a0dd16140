#pragma once

#include "framework/AbstractModel.h"

/// The data of something that belongs to a player whom others may visit: here `User` is its owner.
class OwnedModel : public AbstractModel {
 public:
  OwnedModel(Ref<UserData> owner, Ref<UserData> loggedUser)
      : AbstractModel(std::move(owner)), _loggedUser(std::move(loggedUser)) {}

  /// The player who plays on this device.
  const Ref<UserData>& LoggedUser() const { return _loggedUser; }
  /// False once it is disposed.
  bool IsOwn() const { return _loggedUser && User() == _loggedUser; }
  void Dispose() override {
    AbstractModel::Dispose();
    _loggedUser = nullptr;
  }

 private:
  Ref<UserData> _loggedUser;
};
