#pragma once

#include "app/signin/AbstractPlatformSigninProvider.h"

/// The device's quick account, which needs nothing of the player. The server gives it its token when the
/// player registers; until then each start begins with a new record.
class DefaultPlatformSigninProvider final : public AbstractPlatformSigninProvider {
 public:
  /// The preference with the kept record.
  static constexpr const char* AUTH_RECORD_NAME = "QuickAuth";

  explicit DefaultPlatformSigninProvider(protocol::consts::ClientPlatform platform)
      : AbstractPlatformSigninProvider(platform) {}

  Task<> UpdateSigninRecord() override;
  void Commit() override;
  void Reset() override;
};
