/*
 * Fills the list rows that need more than a single label set. Rewards are handed on to a
 * RewardsRender, the energy numbers become text, and the upgrade requirements are built from a
 * template, one row for each entry, with the created rows remembered so that the next OnInit can
 * remove them.
 */
#include "views/titled/TitledListElements.h"

#include "views/rewards/RewardsRender.h"

// The rewards live in the renderer, so the row keeps no copy of its own.
const std::vector<RewardData>& RewardsTitledListElement::Rewards() const { return _rewardsRender->Rewards(); }
void RewardsTitledListElement::SetRewards(std::vector<RewardData> rewards) {
  _rewardsRender->SetRewards(std::move(rewards)).Render();
}

void CurrentStatusTitledListElement::OnInit(const Ref<CurrentStatusTitledListElementArgs>& args) {
  _energy->SetText(std::to_string(args->energy));
  _energyRestoringLimit->SetText(std::to_string(args->energyRestoringLimit));
  _maxLimit->SetText(std::to_string(args->maxLimit));
}

void UpgradeRequirementElement::Init(const UpgradeRequirementElementArgs& args) {
  _collected->SetName(args.collected);
  _requirementText->SetText(args.requirement);
}

void UpgradeRequirementsTitledListElement::OnInit(const Ref<UpgradeRequirementsTitledListElementArgs>& args) {
  // The field is emptied before the old rows are destroyed, so it holds no dead rows while the new
  // ones are made. With 3 old rows and 2 new requirements it ends with 2.
  for (const auto& row : std::exchange(_instancedElements, {})) {
    row->GetObject().Destroy();
  }
  for (const auto& requirement : args->upgradeRequirement) {
    const auto row = _requirementElementTemplate.Make(_requirementsContainer.Get());
    row->Init(requirement);
    _instancedElements.push_back(row);
  }
}

COMPONENT(TextTitledListElement);
COMPONENT(RewardsTitledListElement);
COMPONENT(MonsterDifficultyTitledListElement);
COMPONENT(MonsterDifficultyAndLevelTitledListElement);
COMPONENT(CurrentStatusTitledListElement);
COMPONENT(UpgradeRequirementElement);
COMPONENT(UpgradeRequirementsTitledListElement);
