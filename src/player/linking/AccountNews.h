#pragma once

#include <cstdint>

#include "engine/Object.h"

/// What the next game tells the player first: an account that was linked has begun the present one anew.
struct AccountNews final : Object {
  enum class Kind { NONE, MOVED, SIGNED_IN };

  static AccountNews& Get();
  void Expect(Kind what, uint64_t userId);

  Kind What = Kind::NONE;
  /// Nobody else is told.
  uint64_t UserId = 0;
};
