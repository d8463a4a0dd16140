/*
 * Answers for one event currency only, and announces a balance only if it differs from the last
 * one.
 */
#include "competition/shop/PointsPayer.h"

void PointsPayer::SetBalance(uint64_t balance) {
  if (std::exchange(_balance, balance) != balance) {
    ChangedEvent();
  }
}

double PointsPayer::Balance(MoneyType type) const {
  return type == _points ? static_cast<double>(_balance) : 0;
}

std::string PointsPayer::Icon(MoneyType type) const { return type == _points ? _icon : UsualIcon(type); }

void PointsPayer::Refuse(const Money&) {
  // A copy, so that the callback outlives a Dispose that it brings about itself.
  if (const auto refuse = _refuse) {
    refuse();
  }
}

void PointsPayer::Dispose() {
  ChangedEvent.Clear();
  _refuse = {};
}
