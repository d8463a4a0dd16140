/*
 * Builds the list of a ranking's prizes and shows the rewards of the chosen one. Show replaces all
 * rows and chooses the first; a click on a row raises its event, which leads to the same Select.
 * PeriodsOf stands apart and turns the prizes into entries for a filter.
 */
#include "competition/vortex/PrizeListElement.h"

#include <set>

#include "competition/ratings/RatingModel.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicContestsExt.h"
#include "data/tables/DictExt.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/DicContests.pb.h"
#include "ui/assets/GameImage.h"
#include "views/rewards/RewardsRender.h"

COMPONENT(PrizeListElement);
COMPONENT(PrizeList);

void PrizeListElement::Awake() {
  Listen(_button, &Button::ClickedEvent, {this, &PrizeListElement::HandleClicked});
}

void PrizeListElement::Init(PrizeRow prize, const std::string& period) {
  _prize = std::move(prize);
  _bgImage->SetAssetId(RatingPrizeDicExt::GetPrizeBanner(*_prize));
  const std::string range = RatingModel::GetPlaces(_prize->place_lower_bound(), _prize->place_upper_bound());
  _title->SetText(StringExt::Replacer(GameLocalization::GetValue("VORTEX/PLACE_RANGE"), {{"range", range}}));
  _timePeriod->SetText(period);
}

void PrizeList::Show(const std::vector<PrizeListElement::PrizeRow>& prizes, const std::string& period) {
  // The exchange empties _elements first, so the list holds no destroyed row while the new ones
  // are made.
  for (const auto& element : std::exchange(_elements, {})) {
    element->GetObject().Destroy();
  }
  for (const auto& prize : prizes) {
    const auto element = _prizeListElementTemplate.Make(_content.Get());
    element->Init(prize, period);
    element->ElementClickedEvent += {this, &PrizeList::Select};
    _elements.push_back(element);
  }
  // Both objects are optional, but _nothing answers for the pair: a layout that has it must have
  // _prizes too.
  if (_nothing) {
    _nothing->SetActive(prizes.empty());
    _prizes->SetActive(!prizes.empty());
  }
  if (_elements.empty()) {
    // Without this the rewards of the former list would stay in view.
    _rewardsView->SetRewards({}).Render();
  } else {
    Select(*_elements.front());
  }
}

void PrizeList::Select(PrizeListElement& element) {
  for (const auto& each : _elements) {
    // Compared by address, so choosing one row also clears the mark of the one before.
    each->SetSelected(each.Get() == &element);
  }
  _rewardsView->SetRewards(RewardInfoExt::ToRewardDataArray(element.Prize()->rewards())).Render();
}

std::vector<FilterListElement::FilterData> PeriodsOf(const std::vector<PrizeListElement::PrizeRow>& prizes,
                                                     const Dicts& dicts, const std::string& unnamed) {
  std::set<uint32_t> types;
  std::vector<FilterListElement::FilterData> periods;
  for (const auto& prize : prizes) {
    // The set only tells whether a type is new, while the vector keeps the order of first
    // appearance: types 3, 1, 3 give 3, 1.
    if (types.insert(prize->type_id()).second) {
      const auto row = DictExt::GetRatingTypeDic(dicts, prize->type_id());
      periods.push_back({.Title = row ? TextOf(*row, row->TITLE) : unnamed, .Data = prize->type_id()});
    }
  }
  return periods;
}
