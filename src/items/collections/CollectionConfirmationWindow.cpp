/*
 * Fills the question about a collection's next rank with the ranks before and after, the materials
 * and the texts, and passes a yes on to whoever opened it. The window changes no collection
 * itself; it only calls the callback in its args and closes.
 */
#include "items/collections/CollectionConfirmationWindow.h"

#include "data/player/UserData.h"
#include "framework/locale/GameLocalization.h"

using GameLocalization::GetValue;

void CollectionConfirmationWindow::OnShow(CollectionConfirmationWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  _upgradeButton->ClickedEvent += {this, &CollectionConfirmationWindow::HandleUpgrade};
  const auto& data = args.CollectionData;
  SetCollectionViews(args.User, data);
  _requirements->SetRequirements(args.Materials, args.User, true);
  _title->SetText(data->Title());
  _confirmationText->SetText(GetValue("COLLECTIONS/CONFIRMATION") + "\n\"" + data->Title() + "\"?");
  _upgradeLabel->SetText(
      GetValue(data->CurrentRank() > 0 ? "BUILDINGS/UPGRADE_BUTTON" : "COLLECTIONS/RECEIVE"));
}

void CollectionConfirmationWindow::SetCollectionViews(const Ref<UserData>& user,
                                                      const Ref<CollectionData>& data) {
  // Rank 0 means that the player doesn't have the collection yet: the next rank then stands alone,
  // without a transition from a current one.
  const bool hasRank = data->CurrentRank() != 0;
  _nextCollection->SetIgnoreAchieved(true);
  _nextCollection->SetInfo(data, user, data->NextRank());
  _transitionImage->SetActive(hasRank);
  _currentCollection->GetObject().SetActive(hasRank);
  if (hasRank) {
    _currentCollection->SetIgnoreAchieved(true);
    _currentCollection->SetInfo(data, user, data->CurrentRank());
  }
}

void CollectionConfirmationWindow::HandleUpgrade() {
  // Only the upgrade button leads here, so closing in another way requests nothing.
  WindowArgs()->CollectionUpgradeRequestedEvent();
  Close(WindowCloseReason::button);
}

COMPONENT(CollectionConfirmationWindow);
