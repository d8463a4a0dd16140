/*
 * Fills the smaller pieces of the registration screen: the faces to choose from, the panel about
 * the cult, the text about a spell and the rewards. Which face is chosen is kept in the args given
 * to GenderSelector::Init and read back by SelectedIndex.
 */
#include "player/registration/RegistrationParts.h"

#include <algorithm>

#include "data/rows/DicPlayerExt.h"
#include "engine/ui/Text.h"
#include "framework/Debug.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicPlayer.pb.h"
#include "ui/assets/GameImage.h"
#include "ui/filters/GenericFilterView.h"

COMPONENT(GenderListElement);
COMPONENT(GenderSelector);
COMPONENT(NickInputField);
COMPONENT(SpellsAndCultDescriptionPanel);
COMPONENT(RegistrationTitleDescription);
COMPONENT(RegistrationResourceView);
COMPONENT(RegistrationRewardsView);

void GenderListElement::ApplyArgs() { _face->SetAssetId(AprDicExt::Get128AssetId(*Args()->AprDic)); }

void GenderSelector::Init(const std::vector<Ref<GenderListElementArgs>>& genders) {
  const auto& places = _genders.All();
  for (size_t i = 0; i < places.size(); ++i) {
    // With three places and two faces the third is hidden but keeps its former data, perhaps still
    // selected. SelectedIndex isn't misled as long as a visible face is selected, because the
    // visible ones come first.
    places[i]->GetObject().SetActive(i < genders.size());
    if (i < genders.size()) {
      places[i]->SetData(genders[i]);
    }
  }
}

int GenderSelector::SelectedIndex() const {
  const auto& places = _genders.All();
  const auto found = std::ranges::find_if(
      places, [](const auto& place) { return place->Data() && place->Data()->Selected(); });
  return found == places.end() ? -1 : static_cast<int>(found - places.begin());
}

void SpellsAndCultDescriptionPanel::Awake() {
  using State = SpellsAndCultDescriptionPanelState;
  _openBtn->ClickedEvent += {this, &SpellsAndCultDescriptionPanel::SetCurrentState, State::Open};
  _closeBtn->ClickedEvent += {this, &SpellsAndCultDescriptionPanel::SetCurrentState, State::Close};
  // Leaves Unknown, so the panel starts closed.
  SetCurrentState(State::Close);
}

// Gives up the choice in the list rather than hiding the text here, so list and text stay in step.
void RegistrationTitleDescription::OnPointerClick(PointerData&) { _spells->SelectByIndex(-1); }

void RegistrationResourceView::SetIconAssetId(const std::string& assetId) { _icon->SetAssetId(assetId); }
void RegistrationResourceView::SetValue(const std::string& value) { _label->SetText(value); }

void RegistrationRewardsView::Add(const std::string& iconAssetId, double amount) {
  // Adds a row and removes none, so filling the list a second time would double it.
  const auto row = _registrationResourceTemplate.Make(_resourceContainer.Get());
  row->SetIconAssetId(iconAssetId);
  row->SetValue(StringUtils::GetNumberStringWithSpaces(amount));
}

void RegistrationRewardsView::Toggle() { GetObject().SetActive(!GetObject().IsActiveSelf()); }
