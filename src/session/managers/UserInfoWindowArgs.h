#pragma once

#include "ui/windows/BaseWindowArgs.h"

class UserData;

/// Opens somebody's profile: `game->Get<GameFeatureRouterManager>()->ShowUserWindow(args)`.
class UserInfoWindowArgs final : public BaseWindowArgs {
 public:
  explicit UserInfoWindowArgs(Ref<UserData> user) : User(std::move(user)) {}

  const Ref<UserData> User;
  /// Of the own one: goes on at once to where name and cult are changed.
  bool IsForEditing = false;
};
