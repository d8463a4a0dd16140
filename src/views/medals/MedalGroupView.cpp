/*
 * Joins a medal's picture with the price of its next rank, and offers a second view for choosing
 * one of several ranks. Both put the inner `MedalView` into `ClickMode` in `Awake`, so that a
 * press reaches their own events instead of opening the medal's window.
 */
#include "views/medals/MedalGroupView.h"

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"

void MedalGroupView::Awake() {
  Component::Awake();
  _medalView->SetMode(InteractiveBehavior::ClickMode);
  _medalView->ClickEvent += {this, &MedalGroupView::HandleClick};
}

void MedalGroupView::SetUsers(const Ref<UserData>& owner, const Ref<UserData>& loggedUser) {
  _price->GetObject().SetActive(owner == loggedUser);
}

void MedalGroupView::SetMedalData(const Ref<::MedalData>& medalData) {
  const auto current = medalData->CurrentMedal();
  const auto next = medalData->NextMedal();
  _medalView->SetMedalData(medalData);
  // A medal not yet earned has no current rank, so its first one is shown, in grey.
  _medalView->SetData(current ? current : medalData->FirstRankMedal());
  _medalView->SetAchieved(static_cast<bool>(current));
  // With no next rank the price is an empty `Money`.
  _price->Init(Game::Instance()->Get<UserManager>()->Payer(),
               next && next->Data() ? Money::FromResourceSet(next->Data()->price()) : Money());
}

COMPONENT(MedalGroupView);

void MedalViewSelectable::Awake() {
  Component::Awake();
  _medalView->SetMode(InteractiveBehavior::ClickMode);
  _medalView->ClickEvent += {this, &MedalViewSelectable::HandleClick};
  // Brings the marker in line with the flag, whatever state it was authored in.
  _selectorView->SetActive(_isSelected);
}

void MedalViewSelectable::SetIsSelected(bool isSelected) {
  _isSelected = isSelected;
  _selectorView->SetActive(isSelected);
}

void MedalViewSelectable::HandleClick() {
  if (!_isSelected) {
    SelectEvent(*this);
  }
}

COMPONENT(MedalViewSelectable);
