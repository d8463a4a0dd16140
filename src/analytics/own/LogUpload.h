#pragma once

#include "engine/io/Http.h"

/// Brings packed records to the back end in the player's name. Whoever plays the first fight has no account
/// yet: the back end itself gives him a token, if the game can show that it is the game.
class LogUpload final : public Object {
 public:
  /// False if the records have to come again: the back end can't be reached, or there is no token yet. Else
  /// it has taken them or refused them for good.
  Task<bool> SendLog(std::string packed);
  /// Whether there is a back end. Without one the log says so, once.
  bool HasAddress();
  /// The game server hasn't said yet who the player is.
  bool IsGettingToken() const { return _isGettingToken; }

  /// What proves to the back end in this hour that the game asks: the hour, "2024030514", mixed with a secret
  /// that both know.
  static std::string SignatureOf(std::string_view hour, std::string_view secret);

 private:
  Task<HttpAnswer> Post(std::string packed);
  Task<std::string> GetToken();
  Task<std::string> RequireToken();
  Task<std::string> CreateTempToken();
  /// After a refusal.
  void ForgetTokens();

  /// A stranger's.
  std::string _tempToken;
  bool _isGettingToken = false;
  bool _hasMissedAddress = false;
};
