/*
 * Declares the interface events: windows opened and closed, tooltips, effects, and the selection
 * of offers and bank tabs. Opening and closing both give WindowId, so a listener can pair them.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Windows, tooltips and choices that features only show.
class UiScope final : public AbstractEventBusScope {
 public:
  struct WindowOpenedEventArgs : BaseEventBusEventArgs {
    std::string WindowId;
    Ref<BaseWindowArgs> WindowArgs;
  };

  // The window's arguments come only with the opening; a listener that needs them here has to keep
  // them.
  struct WindowClosedEventArgs : BaseEventBusEventArgs {
    std::string WindowId;
    ::WindowCloseReason WindowCloseReason{};
  };

  struct ToolTipShownEventArgs : BaseEventBusEventArgs {
    Ref<IToolTipSource> ToolTipSource;
  };

  struct FxActivatedEventArgs : BaseEventBusEventArgs {
    std::string FxName;
    bool LongTapped = false;
  };

  struct OfferSelectionChangedArgs : BaseEventBusEventArgs {
    Ref<bank::BankOptionData> BankOptionData;
  };

  struct BankTabChangedArgs : BaseEventBusEventArgs {
    // The template is only declared in FeatureTypes.h, and a Ref to its void form can be named
    // without the definition.
    Ref<::TabBarItemData<void>> TabBarItemData;
  };

  BusEvent<WindowOpenedEventArgs> WindowOpenedEvent{this};
  BusEvent<WindowClosedEventArgs> WindowClosedEvent{this};
  BusEvent<ToolTipShownEventArgs> ToolTipShownEvent{this};
  BusEvent<FxActivatedEventArgs> FxActivatedEvent{this};
  BusEvent<OfferSelectionChangedArgs> OfferSelectionChangedEvent{this};
  BusEvent<BankTabChangedArgs> BankTabChangedEvent{this};
};
