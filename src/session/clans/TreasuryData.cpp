/*
 * Holds the clan's balance and debt as sets that are replaced, not edited, so a reader who kept an
 * earlier one still sees its old values. Only `ChangeTreasury()` raises an event.
 */
#include "session/clans/TreasuryData.h"

#include "data/cost/ResourceSetExt.h"
#include "net/errors/BillingErrors.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClans.pb.h"

using protocol::ResourceSet;

TreasuryData::TreasuryData(const protocol::clans::ProtoGetClanTreasuryAns& answer) { UpdateTreasury(answer); }
TreasuryData::~TreasuryData() = default;

// Puts an empty set in place, not none.
void TreasuryData::RepayCreditDebt() { _creditDebt = std::make_shared<ResourceSet>(); }

void TreasuryData::UpdateTreasury(const protocol::clans::ProtoGetClanTreasuryAns& answer) {
  _money = std::make_shared<ResourceSet>(answer.treasury());
  _creditDebt = std::make_shared<ResourceSet>(answer.credit_debt());
}

void TreasuryData::ChangeTreasury(const protocol::clans::ProtoTreasuryChangedEvt& news) {
  if (!news.has_balance()) {
    return;
  }
  // The new balance is stored before the event, so a listener that asks `Money()` already gets it.
  const auto old = std::exchange(_money, std::make_shared<ResourceSet>(news.balance()));
  const ResourceSet delta = ResourceSetExt::GetDelta(*old, news.balance());
  if (!ResourceSetExt::IsZero(delta)) {
    BalanceChangedEvent(news.balance(), delta);
  }
}

void TreasuryPayer::Refuse(const ::Money& price) {
  const auto& treasury = Source();
  // Without a treasury the price is checked against an empty balance.
  ExpectedClanBillingErrors::Check(treasury && treasury->Money() ? *treasury->Money() : ResourceSet(),
                                   ResourceSet(price));
}
