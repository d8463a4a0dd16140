#pragma once

#include "views/looks/AprView.h"
#include "views/price/Price.h"

/// A look in a list, with its price if the player can buy it.
class AprGridView final : public AbstractDataRenderer<Ref<aprs::AprData>> {
 public:
  /// The same look is another one now.
  void Refresh() { HandleDataChanged(); }

  /// The picture has been pressed.
  Event<AprGridView&> SelectEvent;

  void Awake() override;

 private:
  bool ValidateDataImmediately() const override { return true; }
  void StartListenEvents(const Ref<aprs::AprData>& data) override;
  void StopListenEvents(const Ref<aprs::AprData>& data) override;
  void HandleDataChanged() override;
  void HandleCurrentMedalChanged(const Ref<MedalDicWrapper>& from, const Ref<MedalDicWrapper>& to);
  void HandlePrice();

  Authored<AprView> _aprView{"_aprView"};
  Authored<Price> _price{"_price"};
};
