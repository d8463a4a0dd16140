/*
 * Declares the manager that holds the feature of the player's own looks and lends out its model,
 * events and controller. The storage and the discounts are set in `Start` and released in `End`,
 * so they are empty outside that span.
 */
#pragma once

#include "framework/app/Feature.h"
#include "session/looks/AprsController.h"
#include "session/managers/AprsManager.h"

class IDiscountHandler;

/// The body of `AprsManager`.
class Aprs final : public AprsManager {
 public:
  using AprsManager::AprsManager;

  Ref<aprs::AprsModel> Model() const override { return _feature.Model; }
  Ref<aprs::AprsEvents> Events() const override { return _feature.Events; }
  Ref<aprs::AprsController> Controller() const override { return _feature.Controller; }
  // Also lent to the models that `AprsWindow` makes for other players, which saves collecting the
  // groups again.
  Ref<aprs::AprDicGroupStorage> AprDicGroupStorage() const override { return _aprDicGroupStorage; }

  void ShowAprsWindow(std::function<bool(const aprs::AprData&)> filter) override;
  void ShowAprsWindow(const Ref<UserData>& owner) override;
  void ShowOwnAprInfoWindow(const Row<protocol::dic::AprDic>& apr) override;
  void ShowOwnAprInfoWindow(uint32_t medalId, const Row<protocol::dic::AprDic>& apr) override;
  void ShowAprInfoWindow(const Ref<aprs::AprData>& data, std::vector<Ref<aprs::AprData>> aprsList,
                         const Ref<aprs::AprsController>& controller) override;

 private:
  void Start() override;
  void End() override;
  void HandleDictProviderChanged();
  void ResolveDiscountsProvider();

  Feature<aprs::AprsModel, aprs::AprsEvents, aprs::AprsController> _feature;
  Ref<aprs::AprDicGroupStorage> _aprDicGroupStorage;
  // Kept even while the model uses `DiscountsManager` as its handler, so that a level change can
  // switch to it.
  Ref<IDiscountHandler> _discounts;
};
