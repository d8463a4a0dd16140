/*
 * Shows the chosen cult's texts and signs, and tells the player when the typed name does not fit
 * the pattern.
 */
#include "player/profile/CultGenderNickSettingsView.h"

#include "data/rows/DicPlayerExt.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(CultGenderNickSettingsView);

void CultGenderNickSettingsView::Awake() {
  _nickInputField->OnStatusChanged += {this, &CultGenderNickSettingsView::HandleNickStatus};
}

void CultGenderNickSettingsView::HandleNickStatus(bool isValid) {
  // A valid name clears the message left by an earlier invalid one.
  _nickInputStatusField->SetText(isValid ? "" : GameLocalization::GetValue("NICK_DOSNT_MATCH_THE_PATTERN"));
}

void CultGenderNickSettingsView::ShowCult(const protocol::dic::CultDic& cult) {
  for (const auto& sign : _cultSigns.All()) {
    // Each sign gets the same icon, wherever it stands in the prefab.
    sign->SetAssetId(CultDicExt::GetIcon128AssetId(cult));
  }
  _cultTitle->SetText(CultDicExt::GetTitle(cult));
  _cultDescriptionField->SetText(CultDicExt::GetDescription(cult));
}
