#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/Text.h"

class BackTime;
class DiscountData;
class IDiscountArgs;
class TitleRowView;
namespace protocol::consts {
enum DiscountTargets : int;
}

/// The badge on whatever is cheaper: how many percent, and for how long. Show and hide it with its object.
///
///     _discount->Init(coefficient, protocol::consts::SLOTS);       // 0.8 is 20 % off
///
/// Its template is `<DiscountBadge field="_discount"/>`.
class DiscountGroup final : public Component {
 public:
  /// Its text has a place for the percentage, "$(percent)$".
  static constexpr const char* DEFAULT_DISCOUNT_KEY = "DISCOUNTS/BUY_DISCOUNT";

  /// With the time of the server's discount on this target, if one runs.
  void Init(double coefficient, protocol::consts::DiscountTargets target,
            const std::string& key = DEFAULT_DISCOUNT_KEY);
  /// Without a time.
  void Init(double coefficient, const std::string& key);
  /// In the discount's own words.
  void Init(const DiscountData& discount);
  /// What an `IDiscountHandler` has told.
  void Init(const IDiscountArgs& discount);

  /// `value`: the share that is taken off.
  void DisplayDiscountAmount(double value, const std::string& key);
  /// None hides it.
  void DisplayBackTime(const Ref<BackTime>& value);

 private:
  Authored<Text> _discountText{"_discountText"};
  Authored<TitleRowView> _backtimeRow{"_backtimeRow"};
};
