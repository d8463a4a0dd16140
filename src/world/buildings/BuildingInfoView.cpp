/*
 * Fills the panel about one building: its texts, and one of three contents, for an upgrade on
 * offer, for work under way or for the highest level. Each of the three Show...State methods
 * clears the container before it makes its own content from a template, and the two with buttons
 * tie the clicks to the panel's handlers. Init sets up the mediator for a building of an isle, and
 * End disposes of it.
 */
#include "world/buildings/BuildingInfoView.h"

#include "data/player/UserData.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "session/discounts/DiscountArgs.h"
#include "session/isles/BaseBuildingData.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "views/discounts/DiscountInfoTitledListElement.h"
#include "views/requirements/RequirementsView.h"
#include "world/buildings/BuildingInfoViewMediator.h"

using GameLocalization::GetValue;

COMPONENT(world::BuildingNextLevelView);
COMPONENT(world::BuildingInfoBuildView);
COMPONENT(world::BuildingInfoAccelerateView);
COMPONENT(world::BuildingInfoView);

namespace world {

void BuildingNextLevelView::SetData(const BaseBuildingData& building, const Dicts& dicts) {
  // Title and text speak of the level to come: at level 2 both use 3, and at 0 both use 1.
  const uint32_t next = building.Level() + 1;
  _titleLabel->SetText(StringExt::Format(GetValue("BUILDINGS/UPGRADE_TO_LEVEL"), {next}));
  _upgradeTextLabel->SetText(
      StringExt::Replacer(building.UpgradeText(), building.GetReplacementsForLevel(next, dicts)));
  if (_miniature) {
    _miniature->SetAssetId(building.MiniatureAssetId());
  }
}

void BuildingInfoBuildView::SetData(const BaseBuildingData& building, const Ref<UserData>& owner,
                                    const Ref<UserData>& user, const Dicts& dicts) {
  _nextLevel->SetData(building, dicts);
  // Without an owner nobody counts as one. With an owner the user is read too, so it must not be
  // null.
  const bool isOwner = owner && owner->UserId() == user->UserId();
  _offer->SetActive(isOwner);
  // Visitors see the next level but not the offer, so the fields inside it needn't be filled.
  if (!isOwner) {
    return;
  }
  _durationLabel->SetText(StringExt::Format(GetValue("BUILDINGS/UPGRADE_DURATION"),
                                            {TimeUtils::Format(TimeUtils::MsToSec(building.UpgradeTime()))}));
  const auto requirements = building.GetUpgradeRequirementsProvider(owner, user);
  // Set before the provider goes to the view, so that it is there when the view reads it.
  requirements->RestrictionsTitle = GetValue("BUILDINGS/REQUIREMENT_TITLES/RESTRICTIONS");
  _requirementsView->SetData(requirements);
  // Level 0 means there is nothing to upgrade yet, so the button speaks of building.
  _buildCaption->SetText(GetValue(building.Level() ? "BUILDINGS/UPGRADE_BUTTON" : "BUILDINGS/BUILD_BUTTON"));
}

void BuildingInfoBuildView::Setup(const std::vector<Ref<IDiscountArgs>>& discounts) {
  SetCurrentState(discounts.empty() ? BuildingInfoBuildViewStates::Default
                                    : BuildingInfoBuildViewStates::Sale);
  // All matches go to the one _discountInfo, so the last Init has the final word; the order of
  // _discountTargets counts before that of the discounts.
  for (const auto target : *_discountTargets) {
    for (const auto& discount : discounts) {
      if (discount->DiscountTarget() == target) {
        _discountInfo->Init(Make<DiscountInfoTitledListElementArgs>(discount));
      }
    }
  }
}

void BuildingInfoAccelerateView::SetData(const BaseBuildingData& building, const Dicts& dicts) {
  _nextLevel->SetData(building, dicts);
  // The back time is dereferenced, so this view is only for a building whose upgrade is running.
  _work->Show(building.UpgradeTime(), *building.UpgradeBacktime());
}

void BaseBuildingInfoView::ShowTexts(const BaseBuildingData& building, const Dicts& dicts) {
  _titleLabel->SetText(building.Title());
  // The replacements are those of the current level here, while BuildingNextLevelView asks for the
  // next one.
  _descLabel->SetText(
      StringExt::Replacer(building.Description(), building.GetReplacementsForLevel(building.Level(), dicts)));
  _levelCounter->SetLevel(building.Level());
  if (_miniature) {
    _miniature->SetAssetId(building.MiniatureAssetId());
  }
}

Ref<BuildingInfoBuildView> BaseBuildingInfoView::ShowDefaultState(const BaseBuildingData& building,
                                                                  const Ref<UserData>& owner,
                                                                  const Ref<UserData>& user,
                                                                  const Dicts& dicts) {
  // Without this the new view would be added beside the old content.
  ClearContent();
  const auto view = _buildViewTemplate.Make(_contentContainer.Get());
  view->SetData(building, owner, user, dicts);
  // The view is new at each call, so handlers don't pile up on its button.
  view->BuildButton().ClickedEvent += {this, &BaseBuildingInfoView::BuildClickHandler};
  // Handed back because discounts aren't set here; they reach the view through its Setup.
  return view;
}

Ref<BuildingInfoAccelerateView> BaseBuildingInfoView::ShowBuildingState(const BaseBuildingData& building,
                                                                        const Dicts& dicts) {
  ClearContent();
  const auto view = _accelerateViewTemplate.Make(_contentContainer.Get());
  view->SetData(building, dicts);
  view->Work().AccelerateButton().ClickedEvent += {this, &BaseBuildingInfoView::AccelerateClickHandler};
  view->Work().CancelButton().ClickedEvent += {this, &BaseBuildingInfoView::CancelClickHandler};
  return view;
}

void BaseBuildingInfoView::ShowMaxLevelState() {
  ClearContent();
  _buildingInfoMaxLevelView.Make(_contentContainer.Get());
}

void BaseBuildingInfoView::ClearContent() {
  // Walks a copy of the list, so a Destroy that takes the child out of its parent can't upset the
  // loop.
  for (const auto& child : std::vector(_contentContainer->Children())) {
    child->Destroy();
  }
}

void BaseBuildingInfoView::End() {
  // The field is emptied before Dispose runs, so a second End, even one called from within
  // Dispose, finds no mediator and does nothing.
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

void BuildingInfoView::Init(const Ref<UserIsle>& isle, uint32_t buildingTypeId) {
  // The mediator gets the panel as its base type, so it can work only with what
  // BaseBuildingInfoView offers.
  SetMediator(Make<BuildingInfoViewMediator>(Ref<BaseBuildingInfoView>(this), isle, buildingTypeId));
}

}  // namespace world
