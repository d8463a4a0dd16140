/*
 * Declares a list row about a discount and the arguments it is filled from.
 */
#pragma once

#include "engine/ui/Text.h"
#include "ui/lists/BaseTitledListElement.h"
#include "ui/progress/BacktimeView.h"

// Only declared here. The constructor and destructor of the arguments are defined in the source
// file, which includes the full type that `Ref` refers to.
class IDiscountArgs;

class DiscountInfoTitledListElementArgs final : public BaseTitledListElementArgs {
 public:
  explicit DiscountInfoTitledListElementArgs(Ref<IDiscountArgs> discount);
  ~DiscountInfoTitledListElementArgs() override;

  Ref<IDiscountArgs> Discount;
};

/// A row of a `TitledList` about a discount: how much, and for how long.
class DiscountInfoTitledListElement final : public BaseTitledListElement<DiscountInfoTitledListElementArgs> {
  void OnInit(const Ref<DiscountInfoTitledListElementArgs>& args) override;

  Authored<Text> _value{"_value"};
  Authored<AbstractBacktimeView> _backtime{"_backtime"};
  Authored<SceneObject> _backtimeRow{"_backtimeRow"};
};
