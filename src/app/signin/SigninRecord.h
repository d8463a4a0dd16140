#pragma once

#include <cstdint>
#include <string>

#include "engine/Object.h"

class JsonFields;

struct SigninFields {
  void Fields(JsonFields& json);

  std::string Title;
  /// A value of `protocol::auth2::Provider`.
  int32_t ProviderId = 0;
  /// The player's id at that provider.
  std::string UserId;
  /// What proves it to the game server. Never log it.
  std::string Token;
};

/// With what a player logs in to the game server.
class SigninRecord final : public Object, public SigninFields {
 public:
  SigninRecord() = default;
  explicit SigninRecord(SigninFields fields) : SigninFields(std::move(fields)) {}

  /// For the log, without the token.
  std::string ToString() const;
};
