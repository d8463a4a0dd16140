/*
 * Shows the ziggurat of a clan's isle with the two buildings beside it, and lets the head build
 * them, speed them up or repay the clan's debt. The window works on the isle's own model, events
 * and controller instead of making its own, so it shows the same state as the isle. Its mediator
 * draws everything once and then redraws by event: one building, the ziggurat's part, or all of
 * it. The view's Init has to come before the mediator, which finds each item's building by the
 * type that Init assigns.
 */
#include "clans/buildings/ZigguratWindow.h"

#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/discounts/DiscountsController.h"
#include "session/managers/ClansManager.h"
#include "session/managers/DiscountsManager.h"
#include "ui/windows/PopupController.h"
#include "world/clan/ClanIsleOpeners.h"

using namespace protocol::consts;
using world::BaseBuildingData;
using world::BaseBuildingItemView;

COMPONENT(ZigguratBuildingItemView);
COMPONENT(ZigguratView);
COMPONENT(ZigguratWindow);

namespace {

// Initialised with the program's statics, which registers the ziggurat's opener without any call
// from elsewhere.
const bool IS_KNOWN = ClanIsleOpeners::Add(BUILDING_ZIGGURAT, [](const Ref<world::ClanIsle>& isle) {
  IApp::Instance().PopupController().Show<ZigguratWindow>(Make<ZigguratWindowArgs>(isle, BUILDING_ZIGGURAT));
});

Ref<ClansManager> Clans() { return Game::Instance()->Get<ClansManager>(); }

}  // namespace

// What stands beside it

void ZigguratBuildingItemView::Awake() {
  BaseBuildingItemView::Awake();
  Listen(Ref<ButtonWithCost>(&_actionButton->ButtonWithCost()), &Button::ClickedEvent,
         {this, &ZigguratBuildingItemView::RaiseActionButtonClicked});
}

// The button is for the owner alone, and only while there is something to pay for. For the owner,
// level 0 gives Build, an upgrade under way gives Accelerate, and an idle building at level 2
// gives the open mark. Anyone else gets the open mark from level 1 on, and neither of the two at
// level 0.
void ZigguratBuildingItemView::HandleActionButton(const BaseBuildingData& building,
                                                  const Ref<UserData>& owner, const Ref<UserData>& user) {
  const bool isUpgrading = building.IsUpgrading();
  const bool isShown = owner == user && (building.Level() == 0 || isUpgrading);
  _actionButton->GetObject().SetActive(isShown);
  _openMark->SetActive(!isShown && building.Level() != 0);
  // The prefab may lack this image, so it is checked before use.
  if (_onIsle) {
    _onIsle->SetAssetId(building.Level() ? building.IsleViewUiAssetId() : "");
  }
  // A hidden button keeps its former state and price; both are set again before it is next shown.
  if (!isShown) {
    return;
  }
  _actionButton->SetCurrentState(isUpgrading ? BuildButtonState::Accelerate : BuildButtonState::Build);
  const auto price = isUpgrading ? building.AcceleratePrice() : building.BuildPrice();
  IPriceView& view = _actionButton->ButtonWithCost().Price();
  view.TakesPart = isUpgrading;
  // The clan's payer is used, not the player's own. Where the building has no price, an empty
  // Money takes its place.
  view.Init(Clans()->Payer(), price ? Money::FromResourceSet(*price) : Money());
}

// Types are given by position, so the prefab must hold exactly two items, with the magic tower
// first and the golem second. Any other count throws before a type is assigned.
void ZigguratView::Init() {
  const auto items = BuildingItems();
  if (items.size() != 2) {
    throw std::runtime_error("_buildingItems length must be equals 2");
  }
  items[0]->BuildingTypeId = BUILDING_MAGIC_TOWER;
  items[1]->BuildingTypeId = BUILDING_GOLEM;
}

// The window

void ZigguratWindow::OnShow(ZigguratWindowArgs& args) {
  BaseBuildingWindow::OnShow(args);
  _zigguratView->Init();
  const auto& isle = args.Isle;
  // The isle may belong to another clan, and then the window isn't tied to the player's own.
  if (isle->Model()->IsOwn()) {
    CloseWithOwnClan(*this);
  }
  Own(Make<ZigguratViewMediator>(this, isle->Model(), isle->Events(), isle->Controller()));
}

// The ruins and the intact building swap places, so exactly one side of each pair is active. The
// text is set in either case and depends only on who is looking.
void ZigguratWindow::ShowState(bool isBroken, bool isHead) {
  _brokenImage->GetObject().SetActive(isBroken);
  _zigguratView->TreeBg().GetObject().SetActive(!isBroken);
  _titledListBroken->SetActive(isBroken);
  _upgrade->SetActive(!isBroken);
  _leaderGroup->SetActive(isHead);
  _description->SetText(GameLocalization::GetValue(isHead ? "CLANS/BUILDINGS/ZIGGURAT_DESTROYED_ANNOTATION"
                                                          : "CLANS/BUILDINGS/ZIGGURAT_DESTROYED"));
}

// What it shows and does

void ZigguratViewMediator::SetupView(const Ref<ZigguratWindow>& view) {
  using Mediator = ZigguratViewMediator;
  Listen(view->InClanButton(), &Button::ClickedEvent, {this, &Mediator::HandleInClan});
  Listen(view->RepairButton(), &Button::ClickedEvent, {this, &Mediator::HandleRepair});
  Listen(Events(), &world::ClanIsleEvents::BuildingStateChangedEvent,
         {this, &Mediator::HandleBuildingStateChanged});
  Listen(Events(), &world::ClanIsleEvents::IsleInformationChangedEvent, {this, &Mediator::ShowAll});
  // The treasury bears on the debt and the price of repair, so only the ziggurat's part is
  // redrawn, not the items.
  Listen(Clans()->Events(), &ClansEvents::ClanTreasuryChangedEvent, {this, &Mediator::HandleZigguratState});
  Listen(ServiceFactory::GetService<ClansService>(), &ClansService::ClanUnregisteredEvent,
         {this, &Mediator::HandleClanUnregistered});
  if (const auto& discounts = Model()->DiscountHandler; discounts && discounts->Controller()) {
    Listen(discounts->Controller()->Events(), &DiscountsEvents::DiscountsRequestedEvent,
           {this, &Mediator::ShowAll});
  }
  for (const auto& item : view->ZigguratView().BuildingItems()) {
    Listen(item, &BaseBuildingItemView::ActionButtonClickedEvent, {this, &Mediator::HandleItemAction});
    Listen(item, &BaseBuildingItemView::ClickedEvent, {this, &Mediator::HandleItemClicked});
  }
  // The events tell only of changes, so the first state is drawn by hand.
  ShowAll();
}

// Each item gets its data before the discount handler sees it. The ziggurat isn't one of the items
// and is drawn separately at the end.
void ZigguratViewMediator::ShowAll() {
  for (const auto& item : View()->ZigguratView().BuildingItems()) {
    ShowItem(*item);
    if (const auto& discounts = Model()->DiscountHandler) {
      discounts->Handle(item);
    }
  }
  HandleZigguratState();
}

// A building that the model doesn't have hides its item, and a later call shows it again once it
// is there.
void ZigguratViewMediator::ShowItem(BaseBuildingItemView& item) {
  const auto building = Model()->GetBuilding(item.BuildingTypeId);
  item.GetObject().SetActive(bool(building));
  if (building) {
    const auto user = Model()->User();
    // For the head, the same user is passed as owner and as viewer, which makes the comparison in
    // HandleActionButton hold. For others the owner is the clan's head, held weakly, so it may be
    // gone by now.
    item.SetData(building, Model()->IsHead() ? user : Model()->ClanData()->HeadUser.Lock(), user);
  }
}

void ZigguratViewMediator::HandleZigguratState() {
  const auto& view = View()->ZigguratView();
  const auto ziggurat = Model()->GetBuilding(BUILDING_ZIGGURAT);
  view.IsleBg().SetAssetId(Model()->GetBgAssetId());
  view.TreeBg().SetAssetId(ziggurat ? ziggurat->IsleViewUiAssetId() : "");
  View()->BrokenImage().SetAssetId(DictExt::GetUIResourceAssetId(Model()->Dictionaries(), "ZIGGURAT_BROKEN"));
  // Tests a single bit: the result is nonzero only if the debt flag is set, whatever other flags
  // the treasury has.
  View()->ShowState(Model()->ClanData()->ClanInfo()->treasury_flags() & BLOCKED_BY_CREDIT_DEBT,
                    Model()->IsHead());
  View()->RepairButton().Price().Init(Clans()->Payer(), Money::FromResourceSet(Clans()->CreditDebt()));
}

// The ziggurat's type is given to neither item, so a change to it goes to the second branch, while
// the tower or the golem goes to the first. A building not shown here is logged and otherwise
// passed over.
void ZigguratViewMediator::HandleBuildingStateChanged(uint32_t buildingTypeId) {
  const auto item = View()->ZigguratView().GetBuildingView(buildingTypeId);
  Debug::Log("ZigguratViewMediator: BuildingStateChangedEvent {0} view : {1}",
             ClanBuildingTypes_Name(static_cast<ClanBuildingTypes>(buildingTypeId)),
             item ? item->GetObject().Name() : "");
  if (item) {
    ShowItem(*item);
  }
  if (buildingTypeId == BUILDING_ZIGGURAT) {
    HandleZigguratState();
  }
}

// Follows the same test that chose the button's state, but on the building as it is at the moment
// of the press. Speeding up is asked about first; building starts at once.
void ZigguratViewMediator::HandleItemAction(const Ref<BaseBuildingData>& building) {
  if (building->IsUpgrading()) {
    AskToAccelerateClanBuild(Controller(), *building);
  } else {
    Controller()->StartBuild(building->TypeUint());
  }
}

// The window is taken before the other one opens, so that Close acts on this one. If the building
// can't be opened, this window stays.
void ZigguratViewMediator::HandleItemClicked(const Ref<BaseBuildingData>& building) {
  const auto window = View();
  if (window->WindowArgs()->Isle->TryOpenBuildingByType(building->TypeUint())) {
    window->Close(WindowCloseReason::button);
  }
}

void ZigguratViewMediator::HandleInClan() {
  Clans()->ShowClanInfoWindow(Model()->ClanData()->ClanId(), ClansManager::Tab::INFO);
}

void ZigguratViewMediator::HandleClanUnregistered() {
  // Another window may have closed all of them by now.
  if (const auto window = View()) {
    window->Close(WindowCloseReason::outside);
  }
}
