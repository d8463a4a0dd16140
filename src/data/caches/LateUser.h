#pragma once

#include "engine/Event.h"

class UserData;

/// A player of whom the server names only the id: his data follow a moment later, unless they are known.
class LateUser final : public Object {
 public:
  explicit LateUser(uint64_t id) : _id(id) {}

  uint64_t Id() const { return _id; }
  /// None until then.
  const Ref<UserData>& User() const { return _user; }

  /// His data have come.
  Event<> ChangedEvent;

 private:
  friend class LateUsers;

  void OnMade() override;

  const uint64_t _id;
  Ref<UserData> _user;
};
