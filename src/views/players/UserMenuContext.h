#pragma once

#include "data/player/UserData.h"

/// What a player's menu, `ContextMenuId::Users`, is opened with. Features that offer more in it derive from
/// this.
class IUserMenuContext : public Object {
 public:
  explicit IUserMenuContext(Ref<UserData> user) : User(std::move(user)) {}

  Ref<UserData> User;
};
