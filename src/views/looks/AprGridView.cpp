/*
 * Shows a look in a list with its price and reports a press on the picture as SelectEvent. The
 * price belongs to the current medal, so the view listens to that medal as well as to the look,
 * and the listener has to move along whenever the medal changes.
 */
#include "views/looks/AprGridView.h"

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "protocol/DicPlayer.pb.h"
#include "session/user/UserManager.h"

using aprs::AprData;

void AprGridView::Awake() {
  AbstractDataRenderer::Awake();
  _aprView->SetAprGridView(this);
  _aprView->SetMode(InteractiveBehavior::ClickMode);
  // Listeners get this view rather than the inner picture that was pressed.
  _aprView->ClickEvent += [this](AprView&) { SelectEvent(*this); };
}

void AprGridView::StartListenEvents(const Ref<AprData>& data) {
  ListenToData(data, &AprData::CurrentMedalChangedEvent, {this, &AprGridView::HandleCurrentMedalChanged});
  data->CurrentMedal()->DataChangedEvent += {this, &AprGridView::HandlePrice};
}
void AprGridView::StopListenEvents(const Ref<AprData>& data) {
  data->CurrentMedal()->DataChangedEvent -= {this, &AprGridView::HandlePrice};
}
void AprGridView::HandleCurrentMedalChanged(const Ref<MedalDicWrapper>& from,
                                            const Ref<MedalDicWrapper>& to) {
  // Without this, changes of the old medal would still redraw the price, and StopListenEvents,
  // which knows only the current medal, could no longer remove the listener.
  from->DataChangedEvent -= {this, &AprGridView::HandlePrice};
  to->DataChangedEvent += {this, &AprGridView::HandlePrice};
}

void AprGridView::HandleDataChanged() {
  if (Data()) {
    _aprView->SetData(Data()->CurrentApr());
    _aprView->SetAchieved(Data()->IsAprAchieved());
    HandlePrice();
  }
}

void AprGridView::HandlePrice() {
  const auto price = Money::FromResourceSet(Data()->CurrentMedal()->Data()->price());
  // A look that is achieved, free or not the player's own shows no price.
  const bool isShown = Data()->IsOwn() && !Data()->IsAprAchieved() && !price.IsEmpty();
  _price->GetObject().SetActive(isShown);
  if (isShown) {
    _price->Init(Game::Instance()->Get<UserManager>()->Payer(), price);
  }
}

COMPONENT(AprGridView);
