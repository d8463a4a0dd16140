#pragma once

#include "data/cost/Payer.h"
#include "data/player/IBalanceSource.h"
#include "engine/Object.h"

namespace protocol::clans {
class ProtoGetClanTreasuryAns;
class ProtoTreasuryChangedEvt;
}  // namespace protocol::clans

/// What the own clan has, and what it owes.
class TreasuryData final : public Object, public IBalanceSource {
 public:
  explicit TreasuryData(const protocol::clans::ProtoGetClanTreasuryAns& answer);
  ~TreasuryData() override;

  const Shared<const protocol::ResourceSet>& Money() const override { return _money; }
  /// All zero without a debt.
  const Shared<const protocol::ResourceSet>& CreditDebt() const { return _creditDebt; }
  void RepayCreditDebt();

  /// Takes over another answer and tells nobody.
  void UpdateTreasury(const protocol::clans::ProtoGetClanTreasuryAns& answer);
  /// Takes over the new balance; a news without one changes nothing.
  void ChangeTreasury(const protocol::clans::ProtoTreasuryChangedEvt& news);

 private:
  Shared<const protocol::ResourceSet> _money;
  Shared<const protocol::ResourceSet> _creditDebt;
};

/// The own clan's treasury for everything that shows its prices, whichever clan that is. What it lacks the
/// player may put in.
class TreasuryPayer final : public BalancePayer {
 public:
  void Refuse(const Money& price) override;
};
