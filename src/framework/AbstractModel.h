#pragma once

#include "engine/Object.h"

class UserData;

/// A feature's data. Its creator owns it; the controller changes it, views read it through their mediator.
class AbstractModel : public Object {
 public:
  explicit AbstractModel(Ref<UserData> user) : _user(std::move(user)) {}

  /// The player who plays on this device; in an `OwnedModel` the owner.
  Ref<UserData> User() const { return _user; }
  void Dispose() override { _user = nullptr; }

 protected:
  void SetUser(Ref<UserData> user) { _user = std::move(user); }

 private:
  Ref<UserData> _user;
};
