#pragma once

#include "data/cost/Payer.h"

/// The player's points of an event as a purse: its prices show the points' icon and follow each new balance.
///
///     _payer = Make<PointsPayer>(MoneyType::PORTAL_POINTS, Callback<void()>(this, &Portals::TellLack));
///
/// The event's manager owns it, so that one purchase keeps all windows from another.
class PointsPayer final : public Payer {
 public:
  /// `refuse` tells the player that he has too few.
  PointsPayer(MoneyType points, Callback<void()> refuse) : _points(points), _refuse(std::move(refuse)) {}

  void SetBalance(uint64_t balance);
  /// The id of a small picture. Prices that are shown already keep theirs.
  void SetIcon(std::string assetId) { _icon = std::move(assetId); }

  /// 0 for any other currency.
  double Balance(MoneyType type) const override;
  std::string Icon(MoneyType type) const override;
  void Refuse(const Money& price) override;
  void Dispose() override;

 private:
  const MoneyType _points;
  Callback<void()> _refuse;
  uint64_t _balance = 0;
  std::string _icon;
};
