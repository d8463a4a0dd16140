#pragma once

#include "framework/AbstractController.h"
#include "framework/AbstractViewMediator.h"
#include "world/buildings/BuildingInfoView.h"

class Payer;

namespace world {

/// Asks whether the work on a building is to be finished now for the player's diamonds, and has it done.
void AskToAccelerateBuild(const Ref<UserIsleController>& controller, const BaseBuildingData& building);

/// Shows one building of an isle in its panel, and has it built, sped up or given up. Whose isle it is
/// decides the steps below.
class BaseBuildingInfoViewMediator
    : public AbstractCozyViewMediator<BaseIsleModel, BaseIsleEvents, AbstractController<>,
                                      BaseBuildingInfoView> {
 public:
  BaseBuildingInfoViewMediator(Ref<BaseBuildingInfoView> view, Ref<BaseIsleModel> model,
                               Ref<BaseIsleEvents> events, Ref<AbstractController<>> controller,
                               uint32_t buildingTypeId);

 protected:
  virtual Ref<UserData> Owner() const = 0;
  /// Who pays for speeding up.
  virtual Ref<::Payer> Payer() const = 0;
  virtual bool CanAccelerate() const = 0;
  virtual bool CanCancel() const = 0;

  virtual void StartBuild() = 0;
  virtual void AskToAccelerate(const BaseBuildingData& building) = 0;
  virtual void CancelBuild() = 0;
  /// What comes back with that.
  virtual protocol::ResourceSet CancelMoneyBack() const = 0;

  uint32_t BuildingTypeId() const { return _buildingTypeId; }

 private:
  void SetupView(const Ref<BaseBuildingInfoView>& view) override;
  /// Looked up each time: the server may have told all of the isle anew.
  Ref<BaseBuildingData> Building() const { return Model()->GetBuilding(_buildingTypeId); }
  void BuildingStateChanged(uint32_t buildingTypeId);
  void UpdateView();
  void ViewOnRequestStartBuildEvent() { StartBuild(); }
  void ViewOnRequestAccelerateBuildEvent();
  void ViewOnRequestCancelBuildEvent();
  void HandleCancelConfirmed();

  const uint32_t _buildingTypeId;
};

/// On a player's isle: he builds, and everybody may speed it up for him.
class BuildingInfoViewMediator final : public BaseBuildingInfoViewMediator {
 public:
  BuildingInfoViewMediator(Ref<BaseBuildingInfoView> view, const Ref<UserIsle>& isle,
                           uint32_t buildingTypeId);

 private:
  Ref<UserIsleController> Controller() const;
  Ref<UserIsleModel> Model() const;

  Ref<UserData> Owner() const override { return Model()->User(); }
  Ref<::Payer> Payer() const override;
  bool CanAccelerate() const override { return true; }
  bool CanCancel() const override { return Model()->IsOwn(); }

  void StartBuild() override { Controller()->StartBuild(BuildingTypeId()); }
  void AskToAccelerate(const BaseBuildingData& building) override;
  void CancelBuild() override { Controller()->CancelBuild(BuildingTypeId()); }
  protocol::ResourceSet CancelMoneyBack() const override;
};

}  // namespace world
