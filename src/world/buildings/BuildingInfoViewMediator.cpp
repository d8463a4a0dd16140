/*
 * Keeps a building's panel in step with the isle's model and turns presses on its buttons into
 * calls on the isle's controller. Each redraw looks the building up again and picks one of three
 * contents: top level reached, work under way, or the offer of the next level. Presses arrive as
 * the view's request events, and the steps that depend on the isle are left to virtual methods,
 * which the subclass here answers for a player's isle. The confirmations for speeding up and
 * giving up come back later, so both test the state again before they act.
 */
#include "world/buildings/BuildingInfoViewMediator.h"

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "session/discounts/DiscountsController.h"
#include "session/isles/BaseBuildingData.h"
#include "session/managers/DiscountsManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/DialogWindow.h"
#include "views/underway/ConfirmAccelerateWindow.h"

using GameLocalization::GetValue;

namespace world {

namespace {

/// The dialog may outlast what it asks about.
void Accelerate(const Ref<UserIsleController>& controller, uint32_t buildingTypeId) {
  // The callback holds the controller itself, so the pointer is still set after the isle is
  // disposed of, and only this flag tells the difference.
  if (!controller->IsDisposed()) {
    controller->TryAccelerateBuild(buildingTypeId);
  }
}

}  // namespace

void AskToAccelerateBuild(const Ref<UserIsleController>& controller, const BaseBuildingData& building) {
  // The remaining time is read below without a check, so only a building with work under way may
  // get past here.
  if (!building.IsUpgrading()) {
    return;
  }
  const auto model = controller->Model();
  // This is the balance of the logged user, who may be a guest on the isle, not of its owner.
  // Without money data it counts as 0.
  const auto& balance = model->LoggedUser()->Money();
  // Work at level 0 is the first building, from level 1 on an improvement. The callback takes the
  // type id by value because the reference to the building may not outlive this call.
  ConfirmAccelerateWindow::Show(building.Level() ? ConfirmAccelerateWindow::ACCELERATE_IMPROVING
                                                 : ConfirmAccelerateWindow::ACCELERATE_BUILDING,
                                building.UpgradeBacktime()->Backtime(),
                                DictExt::GetDoubleParameter(model->Dictionaries(), "money_real_to_time_rate"),
                                balance ? balance->money_real() : 0,
                                [controller, type = building.TypeUint()] { Accelerate(controller, type); });
}

BaseBuildingInfoViewMediator::BaseBuildingInfoViewMediator(Ref<BaseBuildingInfoView> view,
                                                           Ref<BaseIsleModel> model,
                                                           Ref<BaseIsleEvents> events,
                                                           Ref<AbstractController<>> controller,
                                                           uint32_t buildingTypeId)
    : AbstractCozyViewMediator(std::move(view), std::move(model), std::move(events), std::move(controller)),
      _buildingTypeId(buildingTypeId) {}

void BaseBuildingInfoViewMediator::SetupView(const Ref<BaseBuildingInfoView>& view) {
  // Raised for whichever building of the isle has changed, so its handler compares the type first.
  // The isle-wide news below may concern this building too and redraws without a test.
  Listen(Events(), &BaseIsleEvents::BuildingStateChangedEvent,
         {this, &BaseBuildingInfoViewMediator::BuildingStateChanged});
  Listen(Events(), &BaseIsleEvents::IsleInformationChangedEvent,
         {this, &BaseBuildingInfoViewMediator::UpdateView});
  Listen(view, &BaseBuildingInfoView::RequestStartBuildEvent,
         {this, &BaseBuildingInfoViewMediator::ViewOnRequestStartBuildEvent});
  Listen(view, &BaseBuildingInfoView::RequestAccelerateBuildEvent,
         {this, &BaseBuildingInfoViewMediator::ViewOnRequestAccelerateBuildEvent});
  Listen(view, &BaseBuildingInfoView::RequestCancelBuildEvent,
         {this, &BaseBuildingInfoViewMediator::ViewOnRequestCancelBuildEvent});
  if (const auto& discounts = Model()->DiscountHandler; discounts && discounts->Controller()) {
    Listen(discounts->Controller()->Events(), &DiscountsEvents::DiscountsRequestedEvent,
           {this, &BaseBuildingInfoViewMediator::UpdateView});
  }
  // The events tell only of later changes, so the first drawing is made here.
  UpdateView();
}

void BaseBuildingInfoViewMediator::BuildingStateChanged(uint32_t buildingTypeId) {
  if (buildingTypeId == _buildingTypeId) {
    UpdateView();
  }
}

void BaseBuildingInfoViewMediator::UpdateView() {
  const auto building = Building();
  // Without the building there is nothing to draw from, and the panel keeps what it last showed.
  if (!building) {
    return;
  }
  const auto view = View();
  const auto& user = Model()->Game()->Get<UserManager>()->User();
  view->ShowTexts(*building, Model()->Dictionaries());
  if (building->IsMaxLevel()) {
    view->ShowMaxLevelState();
  } else if (building->IsUpgrading()) {
    WorkView& work = view->ShowBuildingState(*building, Model()->Dictionaries())->Work();
    const auto price = building->AcceleratePrice();
    if (price) {
      work.AccelerateButton().Price().Init(Payer(), Money::FromResourceSet(*price));
    }
    // A missing price hides the button, which then has not been given one above. On a player's
    // isle CanAccelerate() is always true, so there the price alone decides, while cancelling is
    // left to the owner.
    work.AccelerateButton().GetObject().SetActive(price && CanAccelerate());
    work.CancelButton().GetObject().SetActive(CanCancel());
  } else {
    const auto offer = view->ShowDefaultState(*building, Owner(), user, Model()->Dictionaries());
    if (const auto& discounts = Model()->DiscountHandler) {
      discounts->Handle(offer);
    }
  }
}

void BaseBuildingInfoViewMediator::ViewOnRequestAccelerateBuildEvent() {
  if (const auto building = Building()) {
    AskToAccelerate(*building);
  }
}

void BaseBuildingInfoViewMediator::ViewOnRequestCancelBuildEvent() {
  const auto building = Building();
  if (!building) {
    return;
  }
  // At level 0 the building itself is given up, at level 3 only the step to level 4, and the texts
  // differ accordingly.
  const bool isUpgrade = building->Level() != 0;
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue(isUpgrade ? "BUILDINGS/CANCEL_IMPROVE_BUILDING_WND_TITLE"
                                   : "BUILDINGS/CANCEL_BUILD_BUILDING_WND_TITLE");
  args->Description = StringExt::Replacer(
      GetValue(isUpgrade ? "CANCEL_IMPROVE_COMMON_TEXT" : "BUILDINGS/CANCEL_BUILD_BUILDING_TEXT"),
      {{"resources", ResourceSetExt::ToLocaleString(CancelMoneyBack())}});
  // Yes is the only button given a callback, so closing the dialog in another way cancels nothing
  // here.
  args->Buttons = {{.Label = DialogWindow::YES_LABEL(),
                    .ButtonCallback = {this, &BaseBuildingInfoViewMediator::HandleCancelConfirmed}}};
  DialogWindow::Show(args);
}

// The order of the tests matters: Building() goes through Model(), so the model has to be checked
// before it.
void BaseBuildingInfoViewMediator::HandleCancelConfirmed() {
  // It may have been finished meanwhile, or its window have closed.
  if (Model() && !Model()->IsDisposed() && Building() && Building()->IsUpgrading()) {
    CancelBuild();
  }
}

BuildingInfoViewMediator::BuildingInfoViewMediator(Ref<BaseBuildingInfoView> view, const Ref<UserIsle>& isle,
                                                   uint32_t buildingTypeId)
    : BaseBuildingInfoViewMediator(std::move(view), isle->Model(), isle->Events(), isle->Controller(),
                                   buildingTypeId) {}

// The narrower type holds because the constructor took the model from a UserIsle; the same goes
// for Controller() below.
Ref<UserIsleModel> BuildingInfoViewMediator::Model() const {
  return Cast<UserIsleModel>(BaseBuildingInfoViewMediator::Model());
}

Ref<UserIsleController> BuildingInfoViewMediator::Controller() const {
  return Cast<UserIsleController>(BaseBuildingInfoViewMediator::Controller());
}

// The logged in player pays, even when the isle belongs to somebody else.
Ref<::Payer> BuildingInfoViewMediator::Payer() const { return Model()->Game()->Get<UserManager>()->Payer(); }

void BuildingInfoViewMediator::AskToAccelerate(const BaseBuildingData& building) {
  AskToAccelerateBuild(Controller(), building);
}

protocol::ResourceSet BuildingInfoViewMediator::CancelMoneyBack() const {
  return Controller()->GetCancelImproveMoneyBack(BuildingTypeId());
}

}  // namespace world
