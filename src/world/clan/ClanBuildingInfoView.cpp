/*
 * Fits the common building panel to a clan's isle. Its mediator answers the panel's questions from
 * the clan's side, with the treasury as payer and the head alone allowed to accelerate or cancel,
 * and passes orders to the isle's controller. Acceleration first goes through a confirmation
 * dialog, which other code can open as well.
 */
#include "world/clan/ClanBuildingInfoView.h"

#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "session/isles/BaseBuildingData.h"
#include "session/managers/ClansManager.h"
#include "views/underway/ConfirmAccelerateWindow.h"
#include "world/buildings/BuildingInfoViewMediator.h"

COMPONENT(world::ClanBuildingInfoView);

namespace world {

namespace {

/// The dialog may outlast what it asks about.
void Accelerate(const Ref<ClanIsleController>& controller, uint32_t buildingTypeId) {
  // The callback holds a reference to the controller, so the object still exists here, but its
  // isle may have been disposed while the dialog was open.
  if (!controller->IsDisposed()) {
    controller->AccelerateBuild(buildingTypeId);
  }
}

}  // namespace

void AskToAccelerateClanBuild(const Ref<ClanIsleController>& controller, const BaseBuildingData& building) {
  // Without work under way there is no remaining time to put into the question.
  if (!building.IsUpgrading()) {
    return;
  }
  const auto treasury = controller->Model()->Game()->Get<ClansManager>()->Treasury();
  // Level 0 means that the building is going up for the first time, any other level that it is
  // being improved. An unknown treasury is passed as an empty set. The callback copies the type
  // instead of keeping the building, whose reference may no longer be valid when the player
  // answers.
  ConfirmAccelerateWindow::ShowForClan(
      building.Level() ? ConfirmAccelerateWindow::ACCELERATE_IMPROVING
                       : ConfirmAccelerateWindow::ACCELERATE_BUILDING,
      building.UpgradeBacktime()->Backtime(),
      DictExt::GetDoubleParameter(controller->Model()->Dictionaries(), "clan_money_real_to_time_rate"),
      treasury && treasury->Money() ? *treasury->Money() : protocol::ResourceSet(),
      [controller, type = building.TypeUint()] { Accelerate(controller, type); });
}

namespace {

/// The clan's head builds, all others look on.
class ClanBuildingInfoViewMediator final : public BaseBuildingInfoViewMediator {
 public:
  ClanBuildingInfoViewMediator(Ref<BaseBuildingInfoView> view, const Ref<ClanIsle>& isle,
                               uint32_t buildingTypeId)
      : BaseBuildingInfoViewMediator(std::move(view), isle->Model(), isle->Events(), isle->Controller(),
                                     buildingTypeId) {}

 private:
  Ref<ClanIsleController> Controller() const {
    // The cast holds because the constructor takes the controller from a ClanIsle; the same goes
    // for the model below.
    return Cast<ClanIsleController>(BaseBuildingInfoViewMediator::Controller());
  }
  Ref<ClanIsleModel> Model() const { return Cast<ClanIsleModel>(BaseBuildingInfoViewMediator::Model()); }
  Ref<ClansManager> Clans() const { return Model()->Game()->Get<ClansManager>(); }

  Ref<UserData> Owner() const override {
    // For anyone but the head, the head's data is held weakly by the clan, so the result can be
    // empty.
    return Model()->IsHead() ? Model()->User() : Model()->ClanData()->HeadUser.Lock();
  }
  Ref<::Payer> Payer() const override { return Clans()->Payer(); }
  bool CanAccelerate() const override { return Model()->IsHead(); }
  bool CanCancel() const override { return Model()->IsHead(); }

  void StartBuild() override { Controller()->StartBuild(BuildingTypeId()); }
  void AskToAccelerate(const BaseBuildingData& building) override {
    // Only asks; the controller gets the order from the dialog's callback.
    AskToAccelerateClanBuild(Controller(), building);
  }
  void CancelBuild() override { Controller()->CancelBuild(BuildingTypeId()); }
  protocol::ResourceSet CancelMoneyBack() const override {
    return Model()->GetCancelImproveMoneyBack(BuildingTypeId());
  }
};

}  // namespace

void ClanBuildingInfoView::Init(const Ref<ClanIsle>& isle, uint32_t buildingTypeId) {
  SetMediator(Make<ClanBuildingInfoViewMediator>(Ref<BaseBuildingInfoView>(this), isle, buildingTypeId));
}

}  // namespace world
