/*
 * Shows a clan's isle: the buildings with their countdowns, the background, and the golem with his
 * bubble. The mediators take changes from the model's events and hand asset ids to the views,
 * while the views read the running timers themselves in each frame. Presses travel back through
 * the mediators, which either open a building or, from another isle, send the player here.
 */
#include "world/clan/ClanIsleView.h"

#include <cmath>

#include "data/clans/ClanData.h"
#include "framework/app/IGame.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Consts.pb.h"
#include "session/isles/ClanBuildingData.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "world/clan/ClanToolTips.h"

using namespace protocol::consts;

COMPONENT(world::IsleCountdown);
COMPONENT(world::ClanIsleBuildingView);
COMPONENT(world::ClanIsleView);
COMPONENT(world::ClanIsleGolemView);

namespace world {

namespace {

constexpr float GOLEM_RISES_IN = 0.45f;

// The mediators hold the model and not the isle, so the isle is looked up by its id. If the world
// has none, the press does nothing.
void Open(const ClanIsleModel& model, uint32_t building) {
  if (const auto isle = model.Game()->Get<WorldManager>()->Model()->GetClanIsle(model.Id())) {
    isle->TryOpenBuildingByType(building);
  }
}

}  // namespace

void IsleCountdown::Show(const Ref<BackTime>& left) {
  // Rounded up, so 0.2 seconds left still reads as 1 and the plate goes only once nothing is left.
  const auto seconds = left ? static_cast<int64_t>(std::ceil(left->Backtime())) : 0;
  // Called in each frame, but plate and text are touched only when the whole second changes.
  if (seconds != _shownSeconds) {
    _shownSeconds = seconds;
    _plate->SetActive(seconds > 0);
    _text->SetText(TimeUtils::Format(static_cast<double>(seconds)));
  }
}

// Reads the building anew in each frame, so a replaced building or timer is followed without an
// event.
void ClanIsleBuildingView::Update() {
  // From afar nobody could read it.
  const auto& building = BuildingData();
  _countdown->Show(building && Interactable() ? building->UpgradeBacktime() : Ref<BackTime>());
}

Ref<BaseToolTipData> ClanIsleView::GetData() {
  return Make<ToolTipData<Ref<ClanData>>>(CLAN_TOOL_TIP_ID, _clan);
}

// Keeps the clan for GetData, which relies on this having run.
Ref<Object> ClanIsleView::MakeMediator(const ClanIsle& isle) {
  _clan = isle.Model()->ClanData();
  return Make<ClanIsleViewMediator>(Ref<ClanIsleView>(this), isle.Model(), isle.Events(), isle.Controller());
}

void ClanIsleViewMediator::RenderIsle() {
  BaseIsleViewMediator::RenderIsle();
  // A ziggurat may be there only now.
  View()->SetInteractable(GetBgInteractable());
}

void ClanIsleViewMediator::HandleClickBg() {
  if (Model()->IsCurrentIsle) {
    Open(*Model(), BUILDING_ZIGGURAT);
  } else {
    Model()->Game()->Get<WorldManager>()->GoToClanIsleById(Model()->Id());
  }
}

void ClanIsleViewMediator::HandleBuildingClick(uint32_t type) { Open(*Model(), type); }

// From afar the background takes presses and leads here. On the present isle it does so only at
// ziggurat level 0, where a press opens the ziggurat; from level 1 on it no longer takes them.
bool ClanIsleViewMediator::GetBgInteractable() const {
  return !Model()->IsCurrentIsle || Model()->GetBuildingLevel(BUILDING_ZIGGURAT) == 0;
}

// This switches the countdowns as well, since ClanIsleBuildingView::Update shows them only while
// the building is interactable.
void ClanIsleViewMediator::ValidateBuildingAvailability() {
  // From afar, whatever is pressed leads there.
  for (const auto& [type, building] : View()->BuildingViews()) {
    building->SetInteractable(Model()->IsCurrentIsle);
  }
}

void ClanIsleGolemView::Awake() {
  Listen(_assetView, &GameAssetViewSpriteRenderer::ClickedEvent, {this, &ClanIsleGolemView::HandleClicked});
  // Whoever presses the bubble means the golem in it.
  _bubble->SetInteractable(false);
  SetAssetId("");
}

void ClanIsleGolemView::Update() {
  // Bound to the bubble: without one, or before MakeMediator has set the isle, the countdown is
  // hidden.
  _countdown->Show(_isle && !_bubble->AssetId().empty() ? _isle->GolemRecoveryBacktime() : Ref<BackTime>());
}

void ClanIsleGolemView::SetAssetId(const std::string& assetId) {
  // Must be read before the new id is set. Only the step from none to some makes him rise; a
  // change from one look to another swaps in place.
  const bool isNew = _assetView->AssetId().empty() && !assetId.empty();
  _assetView->SetAssetId(assetId);
  _assetView->GetObject().SetActive(!assetId.empty());
  if (isNew) {
    // A rise still under way would go on changing the scale that is set here.
    _rising.Kill();
    _body->SetLocalScale({0.7f, 0.2f, 1});
    _rising = Tween::Scale(*_body, 1, GOLEM_RISES_IN).Ease(Ease::OUT_BACK);
  }
}

Ref<BaseToolTipData> ClanIsleGolemView::GetData() {
  return Make<ToolTipData<Ref<ClanBuildingData>>>(GOLEM_TOOL_TIP_ID, _isle->GolemBuildingData());
}

Ref<Object> ClanIsleGolemView::MakeMediator(const ClanIsle& isle) {
  _isle = isle.Model();
  return Make<ClanIsleGolemViewMediator>(Ref<ClanIsleGolemView>(this), isle.Model(), isle.Events(),
                                         isle.Controller());
}

void ClanIsleGolemViewMediator::SetupView(const Ref<ClanIsleGolemView>& view) {
  using Mediator = ClanIsleGolemViewMediator;
  Listen(Events(), &ClanIsleEvents::IsCurrentChangedEvent, {this, &Mediator::Render});
  Listen(Events(), &ClanIsleEvents::IsleInformationChangedEvent, {this, &Mediator::Render});
  Listen(Events(), &ClanIsleEvents::BuildingStateChangedEvent, {this, &Mediator::Render});
  Listen(Events(), &ClanIsleEvents::GolemStateChangedEvent, {this, &Mediator::Render});
  Listen(view, &ClanIsleGolemView::ClickEvent, {this, &Mediator::HandleClicked});
  // The events tell only of changes, so the present state is drawn once by hand.
  Render();
}

// Emptying the id also means that the next golem shown counts as new and rises again.
void ClanIsleGolemViewMediator::ResetView(const Ref<ClanIsleGolemView>& view) {
  view->SetAssetId("");
  view->SetBubbleAssetId("");
}

void ClanIsleGolemViewMediator::Render() {
  // Elsewhere he stays as he was.
  if (!Model()->IsCurrentIsle) {
    return;
  }
  const auto golem = Model()->GolemBuildingData();
  // A golem at level 0 gets neither body nor bubble; a built one gets the bubble only while he
  // recovers.
  const bool isBuilt = golem && golem->Level() > 0;
  View()->SetAssetId(isBuilt ? golem->IsleViewAssetId() : "");
  View()->SetBubbleAssetId(isBuilt && Model()->GolemHasShield() ? Model()->GetGolemBubbleAssetId() : "");
}

void ClanIsleGolemViewMediator::HandleClicked() {
  if (!Model()->IsDisposed()) {
    Open(*Model(), BUILDING_GOLEM);
  }
}

}  // namespace world
