#pragma once

#include "engine/Callback.h"
#include "engine/Shared.h"
#include "net/errors/BillingErrors.h"

namespace protocol::world {
class ProtoGetUserIsleInfoAns;
}

// Refusals of the sky world, its isles and caves, and of quests, events and rewards.

/// Visiting another player's isle.
class ExpectedGetUserIsleInfoErrors final : public TabledErrors {
 public:
  explicit ExpectedGetUserIsleInfoErrors(Shared<const protocol::world::ProtoGetUserIsleInfoAns> answer);
  bool Handle(int32_t errorCode) const override;

 private:
  void ShowUsersOverLimit() const;

  const Shared<const protocol::world::ProtoGetUserIsleInfoAns> _answer;
};

class ExpectedGetIsleBonusErrors final : public TabledErrors {
 public:
  /// The callback runs if the isle turned out to be one of diamonds; it may be none.
  explicit ExpectedGetIsleBonusErrors(Callback<void()> onDiamondIsleFound);
  bool Handle(int32_t errorCode) const override;

 private:
  const Callback<void()> _onDiamondIsleFound;
};

class ExpectedKickMonsterErrors final : public TabledErrors {
 public:
  ExpectedKickMonsterErrors();
};

class ExpectedWorldAnimationErrors final : public TabledErrors {
 public:
  ExpectedWorldAnimationErrors();
};

class ExpectedCaveErrors final : public ExpectedBillingErrors {
 public:
  bool Handle(int32_t errorCode) const override;
};

class ExpectedDailyQuestsErrors final : public TabledErrors {
 public:
  ExpectedDailyQuestsErrors();
};

/// The inbox of events.
class ExpectedGameEventsErrors final : public TabledErrors {
 public:
  ExpectedGameEventsErrors();
};

class ExpectedGetUserLevelRewardErrors final : public TabledErrors {
 public:
  ExpectedGetUserLevelRewardErrors();
};
