/*
 * Shows the isle's tree with the buildings round it, and lets the player open, build, upgrade or
 * speed them up from there. The window hands its isle to the tree view, which gives its places
 * their building types and then makes a mediator. The mediator fills the places and the big
 * picture from the model and redraws them on news. The types have to be set first, because a place
 * finds its building by them. Presses come back with the building's data and lead to another
 * window, a dialog or the isle's controller.
 */
#include "world/buildings/TreeWindow.h"

#include "data/cost/Money.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicIslesExt.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicIsles.pb.h"
#include "session/discounts/DiscountsController.h"
#include "session/isles/IsleOpeners.h"
#include "session/isles/WorldModel.h"
#include "session/managers/DiscountsManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"
#include "world/buildings/BuildingInfoViewMediator.h"

using namespace protocol::consts;

COMPONENT(world::TreeBuildingItemView2);
COMPONENT(world::TreeView2);
COMPONENT(world::TreeWindow2);

namespace world {

namespace {

// Initialized at program start, which is what adds the opener; the constant only gives the call a
// place to stand.
const bool IS_KNOWN = IsleOpeners::Add(BUILDING_TREE, [](const Ref<UserIsle>& isle) {
  IApp::Instance().PopupController().Show<TreeWindow2>(Make<TreeWindow2Args>(isle, BUILDING_TREE));
});

}  // namespace

// The places

void TreeBuildingItemView2::Awake() {
  BaseBuildingItemView::Awake();
  Listen(Ref<ButtonWithCost>(&_actionButton->ButtonWithCost()), &Button::ClickedEvent,
         {this, &TreeBuildingItemView2::RaiseActionButtonClicked});
}

// Idle at level 0 gives Build in the build look, idle at level 3 with more to come gives Upgrade
// in the upgrade look, and running work gives Accelerate in the build look at whatever level.
void TreeBuildingItemView2::HandleActionButton(const BaseBuildingData& building, const Ref<UserData>& owner,
                                               const Ref<UserData>& user) {
  const bool isUpgrading = building.IsUpgrading();
  // Level 0 never counts as the top, whatever IsMaxLevel() says, and running work keeps the button
  // in its place.
  const bool isMaxLevel = !isUpgrading && building.Level() != 0 && building.IsMaxLevel();
  _maxLevel->SetActive(isMaxLevel);
  _actionButton->SetCurrentState(isUpgrading        ? BuildButtonState::Accelerate
                                 : building.Level() ? BuildButtonState::Upgrade
                                                    : BuildButtonState::Build);
  _actionButton->ButtonWithCost().GetRect().SetLook(!isUpgrading && building.Level() ? *_upgradeLook
                                                                                     : *_buildLook);
  const auto price = isUpgrading ? building.AcceleratePrice() : building.BuildPrice();
  // Speeding up is open to owner and guest alike but needs a price. Building and upgrading are
  // offered to the owner alone, even if no price is known.
  _actionButton->GetObject().SetActive(!isMaxLevel && (isUpgrading ? price != nullptr : owner == user));
  IPriceView& view = _actionButton->ButtonWithCost().Price();
  view.TakesPart = isUpgrading;
  view.Init(Game::Instance()->Get<UserManager>()->Payer(), price ? Money::FromResourceSet(*price) : Money());
}

// Types are counted up from BUILDING_TREE, so the first place is the tree and the second the type
// right after it. The order of the places must therefore follow the numbering of the types,
// without gaps.
void TreeView2::Init(const Ref<UserIsle>& isle) {
  uint32_t type = BUILDING_TREE;
  for (const auto& item : BuildingItems()) {
    item->BuildingTypeId = type++;
  }
  _mediator =
      Make<TreeViewMediator2>(Ref<TreeView2>(this), isle->Model(), isle->Events(), isle->Controller());
}

void TreeView2::End() {
  // The field is emptied before Dispose(), so a second call, such as OnDestroy() after an explicit
  // End(), finds nothing left to do.
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

// What they show and do

void TreeViewMediator2::SetupView(const Ref<TreeView2>& view) {
  Listen(Events(), &UserIsleEvents::BuildingStateChangedEvent,
         {this, &TreeViewMediator2::HandleBuildingStateChanged});
  Listen(Events(), &UserIsleEvents::IsleInformationChangedEvent, {this, &TreeViewMediator2::ShowAll});
  if (const auto& discounts = Model()->DiscountHandler; discounts && discounts->Controller()) {
    Listen(discounts->Controller()->Events(), &DiscountsEvents::DiscountsRequestedEvent,
           {this, &TreeViewMediator2::ShowAll});
  }
  // The places are subscribed to once, here; ShowAll() only fills them again and can run any
  // number of times.
  for (const auto& item : view->BuildingItems()) {
    Listen(item, &BaseBuildingItemView::ClickedEvent, {this, &TreeViewMediator2::HandleItemClicked});
    Listen(item, &BaseBuildingItemView::ActionButtonClickedEvent,
           {this, &TreeViewMediator2::HandleActionButtonClicked});
  }
  ShowAll();
}

void TreeViewMediator2::ShowAll() {
  for (const auto& item : View()->BuildingItems()) {
    ShowItem(*item);
    if (const auto& discounts = Model()->DiscountHandler) {
      discounts->Handle(item);
    }
  }
  DrawBigView();
}

void TreeViewMediator2::ShowItem(BaseBuildingItemView& item) {
  // A place whose building the model does not have keeps what it showed.
  if (const auto building = Model()->GetBuilding(item.BuildingTypeId)) {
    item.SetData(building, Model()->User(), Model()->LoggedUser());
  }
}

void TreeViewMediator2::DrawBigView() {
  const auto& isle = Model()->IsleInfoDic();
  const auto tree = Model()->GetBuilding(BUILDING_TREE);
  View()->IsleBg().SetAssetId(isle ? IsleInfoDictExt::GetBackgroundImageAssetId(*isle) : "");
  View()->TreeBg().SetAssetId(tree ? tree->IsleViewUiAssetId() : "");
}

void TreeViewMediator2::HandleBuildingStateChanged(uint32_t buildingTypeId) {
  // The news may concern a building that has no place in this view.
  if (const auto item = View()->GetBuildingView(buildingTypeId)) {
    ShowItem(*item);
  }
  if (buildingTypeId == BUILDING_TREE) {
    DrawBigView();
  }
}

void TreeViewMediator2::HandleItemClicked(const Ref<BaseBuildingData>& building) {
  if (building->TypeUint() == BUILDING_TREE) {
    // This very window.
    return;
  }
  // The arena is let through even at level 0; other buildings have nothing to open until they
  // stand.
  if (building->Level() == 0 && building->TypeUint() != BUILDING_ARENA) {
    // Nothing stands there yet.
    return;
  }
  // The mediator holds only the isle's model, events and controller, so the isle that can open
  // buildings is looked up by id.
  const auto isle = Model()->Game()->Get<WorldManager>()->Model()->GetUserIsle(Model()->Id());
  if (isle && isle->TryOpenBuildingByType(building->TypeUint())) {
    return;
  }
  // Reached when no building window was opened. This window then gives way, after the arena's
  // opener has been called if the arena was pressed.
  const auto window = View()->GetObject().GetAbove<BaseWindow<>>();
  if (building->TypeUint() == BUILDING_ARENA) {
    IsleOpeners::Open(BUILDING_ARENA, isle);
  }
  window->Close(WindowCloseReason::unknown);
}

void TreeViewMediator2::HandleActionButtonClicked(const Ref<BaseBuildingData>& building) {
  // The building's state at the press decides. Speeding up asks first, while a start goes straight
  // to the controller.
  if (building->IsUpgrading()) {
    AskToAccelerateBuild(Controller(), *building);
  } else {
    Controller()->StartBuild(building->TypeUint());
  }
}

// The window

void TreeWindow2::OnShow(TreeWindow2Args& args) {
  ClosableBaseWindow::OnShow(args);
  // The isle may be disposed of while the window is open, and the view must not go on showing it.
  Listen(args.Isle->Events(), &BaseIsleEvents::DisposeEvent, [this] { Close(WindowCloseReason::outside); });
  Own<TreeView2>(_treeView)->Init(args.Isle);
}

}  // namespace world
