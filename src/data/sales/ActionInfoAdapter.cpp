/*
 * Lets sales of three shops be used through one interface, though their records are unrelated
 * types. `Create` wraps a record in an `Adapter` of its type, which forwards to it, and the
 * overloads of `PriceOf` cover the one place where the records differ in form.
 */
#include "data/sales/ActionInfoAdapter.h"

#include "protocol/ModAuchan.pb.h"
#include "protocol/ModPortal.pb.h"
#include "protocol/ModThemeDuel.pb.h"

namespace {

// The overloads stand before `Adapter`, whose call would not find them if they were declared after
// it.
Money PriceOf(const protocol::auchan::ActionInfo& info) {
  return Money::FromResourceSet(info.normal_price());
}
Money PriceOf(const protocol::themeduel::ActionInfo& info) {
  return Money::FromResource(MoneyType::THEME_DUEL_POINTS, static_cast<double>(info.normal_price()));
}
Money PriceOf(const protocol::portal::ActionInfo& info) {
  return Money::FromResource(MoneyType::PORTAL_POINTS, static_cast<double>(info.normal_price()));
}

template <class Info>
class Adapter final : public IActionInfo {
 public:
  // The record must not be null: the methods use it without a check.
  explicit Adapter(Shared<Info> info) : _info(std::move(info)) {}

  bool MarketAccount() const override { return _info->market_account(); }
  uint32_t Quantity() const override { return _info->quantity(); }
  void SetQuantity(uint32_t value) override { _info->set_quantity(value); }
  Money NormalPrice() const override { return PriceOf(*_info); }
  protocol::auchan::ActionState State() const override {
    // Converts by number, so the enums of the shops have to keep equal values.
    return static_cast<protocol::auchan::ActionState>(_info->state());
  }

 private:
  Shared<Info> _info;
};

}  // namespace

Ref<IActionInfo> ActionInfoAdapter::Create(Shared<protocol::auchan::ActionInfo> info) {
  return Make<Adapter<protocol::auchan::ActionInfo>>(std::move(info));
}
Ref<IActionInfo> ActionInfoAdapter::Create(Shared<protocol::themeduel::ActionInfo> info) {
  return Make<Adapter<protocol::themeduel::ActionInfo>>(std::move(info));
}
Ref<IActionInfo> ActionInfoAdapter::Create(Shared<protocol::portal::ActionInfo> info) {
  return Make<Adapter<protocol::portal::ActionInfo>>(std::move(info));
}
