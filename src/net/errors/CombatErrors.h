#pragma once

#include <string>

#include "engine/Callback.h"
#include "net/errors/ExpectedErrorsHandler.h"

// Refusals of fights and competitions. Where a fight was asked for, the callback `endCombat` stops and
// disposes what was prepared for it.

/// Takes every code, so it stands last in its chain.
class ExpectedCombatErrors : public ExpectedDefaultError {
 public:
  explicit ExpectedCombatErrors(Callback<void()> endCombat) : _endCombat(std::move(endCombat)) {}
  bool Handle(int32_t errorCode) const override;

 protected:
  virtual std::string GetInsufficientConditionsText() const;

  const Callback<void()> _endCombat;
};

class ExpectedArenaCombatErrors final : public ExpectedCombatErrors {
 public:
  using ExpectedCombatErrors::ExpectedCombatErrors;
};

/// Attacking one of the arena's monsters.
class ExpectedArenaWhitMonsterErrors final : public ExpectedDefaultError {
 public:
  explicit ExpectedArenaWhitMonsterErrors(Callback<void()> endCombat) : _endCombat(std::move(endCombat)) {}
  bool Handle(int32_t errorCode) const override;

 private:
  const Callback<void()> _endCombat;
};

class ExpectedVortexCombatErrors final : public ExpectedCombatErrors {
 public:
  /// `minLevel`: the lowest that may enter.
  ExpectedVortexCombatErrors(Callback<void()> endCombat, uint32_t minLevel)
      : ExpectedCombatErrors(std::move(endCombat)), _minLevel(minLevel) {}
  /// Also to tell it before asking the server.
  std::string GetInsufficientConditionsText() const override;

 private:
  const uint32_t _minLevel;
};

class ExpectedThemeDuelCombatErrors final : public ExpectedCombatErrors {
 public:
  using ExpectedCombatErrors::ExpectedCombatErrors;
  bool Handle(int32_t errorCode) const override;
};

class ExpectedBossErrors final : public TabledErrors {
 public:
  ExpectedBossErrors();
};

class ExpectedTournamentErrors final : public TabledErrors {
 public:
  ExpectedTournamentErrors();
};

class ExpectedJoinBlitzTournamentErrors final : public TabledErrors {
 public:
  ExpectedJoinBlitzTournamentErrors();
};

/// Attacking another player in a duel.
class ExpectedAttackErrors final : public TabledErrors {
 public:
  ExpectedAttackErrors();
};

/// Buying oneself out of a duel.
class ExpectedPayoffErrors final : public TabledErrors {
 public:
  ExpectedPayoffErrors();
};

class ExpectedPortalCommonErrors final : public TabledErrors {
 public:
  ExpectedPortalCommonErrors();
};

/// Betting on a portal's fights.
class ExpectedPortalBetsErrors final : public TabledErrors {
 public:
  /// Without callbacks these refusals change nothing.
  explicit ExpectedPortalBetsErrors(Callback<void()> participantsForBetNotAvail = {},
                                    Callback<void()> betRestricted = {});
  bool Handle(int32_t errorCode) const override;

 private:
  const Callback<void()> _participantsForBetNotAvail;
  const Callback<void()> _betRestricted;
};
