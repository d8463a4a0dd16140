/*
 * Leads the view of a player's isle: its background, the clicks on it and on its buildings, and
 * what can be used there. Nearly every decision rests on two questions, whether the isle is the
 * current one and whether it is the player's own. Clicks go on to the world manager or to the isle
 * found through it. Building guide targets are settled at setup and again after each completed
 * move.
 */
#include "world/isles/UserIsleView.h"

#include "data/player/UserData.h"
#include "data/rows/DicIslesExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicIsles.pb.h"
#include "session/isles/IsleOpeners.h"
#include "session/isles/WorldEngineEvents.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "ui/IGuideTarget.h"
#include "views/tooltips/UserToolTipView.h"

using namespace protocol::consts;

COMPONENT(world::UserIsleBuildingView);
COMPONENT(world::UserIsleView);

namespace world {

namespace {

void EnableGuideTarget(const Component& view, bool isEnabled) {
  // Views without a guide target are passed over.
  if (const auto target = view.Get<IGuideTarget>()) {
    target->GetComponent().SetEnabled(isEnabled);
  }
}

}  // namespace

Ref<BaseToolTipData> UserIsleView::GetData() {
  return Make<ToolTipData<Ref<UserData>>>(UserToolTipView::TOOL_TIP_ID, _owner);
}

Ref<Object> UserIsleView::MakeMediator(const UserIsle& isle) {
  // The tooltip data is made from this owner, so it is set as soon as an isle is shown.
  _owner = isle.Model()->User();
  return Make<UserIsleViewMediator>(Ref<UserIsleView>(this), isle.Model(), isle.Events(), isle.Controller());
}

void UserIsleViewMediator::SetupView(const Ref<UserIsleView>& view) {
  BaseIsleViewMediator::SetupView(view);
  Listen(Events(), &UserIsleEvents::IsleViewChangedEvent, {this, &UserIsleViewMediator::ShowBuilding});
  // The manager may be missing here; then the guide targets keep the state they get from the call
  // below.
  if (const auto world = Model()->Game()->Get<WorldManager>()) {
    Listen(world->WorldEngineEvents(), &WorldEngineEvents::MoveCompleteEvent,
           {this, &UserIsleViewMediator::HandleMoveComplete});
  }
  // The isle may already be the current one, with no move left to complete, so the targets are set
  // once by hand.
  HandleMoveComplete();
}

void UserIsleViewMediator::HandleClickBg() {
  if (!Model()->IsCurrentIsle) {
    Model()->Game()->Get<WorldManager>()->GoToUserIsleById(Model()->Id());
  }
}

void UserIsleViewMediator::HandleBuildingClick(uint32_t type) {
  const auto isle = Model()->Game()->Get<WorldManager>()->Model()->GetUserIsle(Model()->Id());
  // The isle itself gets the first try at opening the building. Just for the arena there is a
  // second way when that fails; for other types a failed try ends the matter.
  if (isle && !isle->TryOpenBuildingByType(type) && type == BUILDING_ARENA) {
    IsleOpeners::Open(BUILDING_ARENA, isle);
  }
}

std::string UserIsleViewMediator::GetBgAssetId() const {
  auto row = Model()->IsleInfoDic();
  // When the model has no row of its own, the isle id in the user's info leads to one. If that
  // fails too, the asset id is empty.
  if (!row) {
    row = DictExt::GetIsleInfoDicByIsleId(Model()->Dictionaries(), Model()->User()->UserInfo()->isle_id());
  }
  return row ? IsleInfoDictExt::GetBackgroundImageAssetId(*row) : "";
}

void UserIsleViewMediator::ValidateBuildingAvailability() {
  const bool isCurrent = Model()->IsCurrentIsle;
  for (const auto& [type, building] : View()->BuildingViews()) {
    // On the current isle the owner can use every building, a guest just these three. On an isle
    // that isn't current no building reacts.
    const bool isForGuests = type == BUILDING_TREE || type == BUILDING_SHOP || type == BUILDING_SCHOOL;
    building->SetInteractable(isCurrent && (Model()->IsOwn() || isForGuests));
  }
  // The isle as a whole is a guide target just while it is another player's and not the current
  // one; the buildings are targets in the opposite case, on the player's own current isle.
  EnableGuideTarget(*View(), !isCurrent && !Model()->IsOwn());
}

void UserIsleViewMediator::HandleMoveComplete() {
  for (const auto& [type, building] : View()->BuildingViews()) {
    EnableGuideTarget(building->AssetView(), Model()->IsCurrentIsle && Model()->IsOwn());
  }
}

}  // namespace world
