#pragma once

#include <optional>
#include <string>

#include "net/errors/ExpectedErrorsHandler.h"

// Refusals of clans, their wars and buildings, and of the chat.

class ExpectedClanBuildingErrors final : public TabledErrors {
 public:
  ExpectedClanBuildingErrors();
};

class ExpectedClanWarErrors final : public ExpectedDefaultError {
 public:
  explicit ExpectedClanWarErrors(bool blitzModeEnabled = false) : _blitzModeEnabled(blitzModeEnabled) {}
  bool Handle(int32_t errorCode) const override;
  /// The text for a code, none if there is none. A clan in blitz mode is told otherwise why it can't pay
  /// itself off.
  static std::optional<std::string> GetClanWarErrorLocalization(int32_t errorCode,
                                                                bool blitzModeEnabled = false);

 private:
  const bool _blitzModeEnabled;
};

/// Creating a clan and changing what it says of itself.
class ExpectedCreateClanErrors final : public TabledErrors {
 public:
  /// `cooldown`: milliseconds until the player may try again, where the answer tells.
  explicit ExpectedCreateClanErrors(std::optional<uint32_t> cooldown = {});
  bool Handle(int32_t errorCode) const override;

 private:
  const std::optional<uint32_t> _cooldown;
};

/// Removing a member and leaving.
class ExpectedKickMemberErrors final : public TabledErrors {
 public:
  ExpectedKickMemberErrors();
};

class ExpectedMagicTowerErrors final : public TabledErrors {
 public:
  ExpectedMagicTowerErrors();
};

class ExpectedPutJoinRequestErrors final : public TabledErrors {
 public:
  /// `cooldown`: milliseconds until the player may try again.
  explicit ExpectedPutJoinRequestErrors(uint32_t cooldown);
  bool Handle(int32_t errorCode) const override;

 private:
  const uint32_t _cooldown;
};

class ExpectedUnregisterClanErrors final : public TabledErrors {
 public:
  ExpectedUnregisterClanErrors();
};

/// The squad against the colossus.
class ExpectedSlotsChangedErrors final : public TabledErrors {
 public:
  ExpectedSlotsChangedErrors();
};

class ExpectedChatComplaintErrors final : public TabledErrors {
 public:
  ExpectedChatComplaintErrors();
};

class ExpectedChatSendMessageErrors final : public TabledErrors {
 public:
  /// How long a player has to wait in this room between two messages, in milliseconds.
  explicit ExpectedChatSendMessageErrors(uint32_t minMessageInterval);
  bool Handle(int32_t errorCode) const override;

 private:
  const uint32_t _minMessageInterval;
};
