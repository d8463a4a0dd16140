#pragma once

#include <string>
#include <vector>

#include "data/cost/Money.h"
#include "data/player/IBalanceSource.h"
#include "framework/OpToken.h"

/// A purse as prices and their buttons see it. Its owner, a manager, makes one for all windows:
///
///     payer->Await(_service->BuyLicense())->AddResultHandler(...);
///
/// While a request pays, all buttons of this purse are off.
class Payer : public Object, public IRequestOwner {
 public:
  /// What there is of one currency.
  virtual double Balance(MoneyType type) const = 0;
  /// The id of a small picture, "" if there is none. A contest has points of its own.
  virtual std::string Icon(MoneyType type) const { return UsualIcon(type); }
  /// That of the resource.
  static std::string UsualIcon(MoneyType type);
  /// Tells the player that this is more than there is.
  virtual void Refuse(const Money& price) = 0;

  bool CanPay(const Money& price) const;
  bool IsPaying() const { return !_payments.empty(); }
  /// Pays until the request's outcome, or until it is lost.
  template <class Token>
  Ref<Token> Await(Ref<Token> token) {
    Begin(token);
    return token;
  }

  /// Another balance, another purse, or a payment has begun or ended.
  Event<> ChangedEvent;

 private:
  void Begin(const Ref<OpToken<>>& token);
  void HandlePaid(OpToken<>& token);
  void RequestsDropped() override;
  /// So that a request which is disposed counts as lost, too.
  bool IsWait() const override { return true; }

  std::vector<Ref<OpToken<>>> _payments;
};

/// The player's purse, or a clan's treasury.
class BalancePayer : public Payer {
 public:
  explicit BalancePayer(Ref<IBalanceSource> source = {}) { SetSource(std::move(source)); }

  /// Another purse: everything that shows prices follows.
  void SetSource(Ref<IBalanceSource> source);
  double Balance(MoneyType type) const override;
  /// Offers what the player lacks.
  void Refuse(const Money& price) override;
  void Dispose() override {
    ChangedEvent.Clear();
    SetSource({});
  }

 protected:
  const Ref<IBalanceSource>& Source() const { return _source; }

 private:
  void HandleBalanceChanged() { ChangedEvent(); }

  Ref<IBalanceSource> _source;
};
