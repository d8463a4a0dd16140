/*
 * Switches the parts of the profile view that depend on each other: the two info boxes, the
 * experience texts, and the doll or its stub.
 */
#include "player/profile/UserInfoView.h"

#include "framework/text/StringUtils.h"

COMPONENT(UserInfoView);

void UserInfoView::ShowInfoBox(BaseInfoBox& box) {
  for (BaseInfoBox* other :
       {static_cast<BaseInfoBox*>(&*_skillsInfoBox), static_cast<BaseInfoBox*>(&*_ratingInfoBox)}) {
    // If the box is already visible, the second condition fails and it closes like the other.
    other->SetVisible(other == &box && !other->Visible());
  }
}

void UserInfoView::SetExperience(const std::string& label, int64_t value) {
  _expLabelField->SetText(label);
  _expValueField->SetText(StringUtils::GetNumberStringWithSpaces(value));
}

void UserInfoView::SetLegendary(bool isLegendary) {
  _stub->SetActive(isLegendary);
  _equipmentView->GetObject().SetActive(!isLegendary);
  _infoButton->GetObject().SetActive(!isLegendary);
}
