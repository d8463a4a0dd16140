/*
 * Tracks which requests are paying and tells listeners when a purse becomes busy or free. A token
 * enters through `Begin` and leaves through its result, its fault or `RequestsDropped`; only the
 * first to enter and the last to leave raise `ChangedEvent`. `BalancePayer` adds the balance of a
 * replaceable source and forwards that source's changes through the same event.
 */
#include "data/cost/Payer.h"

#include "data/cost/ResourceSetExt.h"
#include "data/rows/DicAssetsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/ui/Input.h"
#include "framework/app/Game.h"
#include "net/errors/BillingErrors.h"
#include "protocol/Common.pb.h"
#include "protocol/DicAssets.pb.h"

std::string Payer::UsualIcon(MoneyType type) {
  const auto dicts = Game::Find<IDictProvider>();
  if (!dicts || !dicts->D()) {
    return {};
  }
  const auto row = DictExt::GetResourcesDic(dicts->D(), static_cast<uint32_t>(ToResource(type)));
  return row ? AssetOf(*row, row->ICON_32) : std::string();
}

// An empty price can be paid by anyone, as there is no part to check.
bool Payer::CanPay(const Money& price) const {
  return std::ranges::all_of(price, [&](const auto& part) { return Balance(part.Type) >= part.Value; });
}

void Payer::Begin(const Ref<OpToken<>>& token) {
  // A request that is already over would bring no outcome to wait for, and the purse would stay
  // busy.
  if (token->IsFinished() || token->IsDropped()) {
    return;
  }
  _payments.push_back(token);
  Input::Get().CatchSecondPress();
  token->AddResultHandler({this, &Payer::HandlePaid});
  token->AddFaultHandler({this, &Payer::HandlePaid});
  if (_payments.size() == 1) {
    ChangedEvent();
  }
}

void Payer::HandlePaid(OpToken<>& token) {
  Input::Get().CatchSecondPressAgain();
  // The order matters: `IsPaying` is asked after the erasing. If one of two payments ends, the
  // purse is still busy and nothing is announced.
  if (std::erase_if(_payments, [&](const auto& each) { return each == &token; }) && !IsPaying()) {
    ChangedEvent();
  }
}

void Payer::RequestsDropped() {
  if (std::erase_if(_payments, [](const auto& token) { return token->IsDropped(); }) && !IsPaying()) {
    ChangedEvent();
  }
}

void BalancePayer::SetSource(Ref<IBalanceSource> source) {
  if (source == _source) {
    return;
  }
  // The old source must let go first, or its changes would go on being announced here.
  if (_source) {
    _source->BalanceChangedEvent -= {this, &BalancePayer::HandleBalanceChanged};
  }
  _source = std::move(source);
  if (_source) {
    _source->BalanceChangedEvent += {this, &BalancePayer::HandleBalanceChanged};
  }
  ChangedEvent();
}

double BalancePayer::Balance(MoneyType type) const {
  return _source && _source->Money() ? ResourceSetExt::GetValue(*_source->Money(), ToResource(type)) : 0;
}

void BalancePayer::Refuse(const Money& price) {
  protocol::ResourceSet required;
  for (const auto& [type, value] : price) {
    // Points of events have no resource, so `SetValue` ignores them and they aren't asked for.
    ResourceSetExt::SetValue(required, ToResource(type), value);
  }
  const bool isKnown = _source && _source->Money();
  ExpectedBillingErrors::Check(isKnown ? *_source->Money() : protocol::ResourceSet(), required);
}
