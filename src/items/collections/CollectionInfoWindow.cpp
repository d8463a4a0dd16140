/*
 * Shows one rank of a collection, lets the player page through the ranks, and starts the upgrade
 * to the next one. The window draws what it is given, while its mediator keeps the shown rank and
 * redraws on paging and on collection events. Content stays hidden until the controller is
 * initialised and the collection is found. An upgrade goes through a confirmation window to the
 * controller, and the improved event then moves the view on.
 */
#include "items/collections/CollectionInfoWindow.h"

#include "data/player/UserData.h"
#include "data/rewards/RewardInfoExt.h"
#include "data/rows/DicCollectionsExt.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "items/collections/CollectionConfirmationWindow.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/requirements/RequirementsManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"
#include "views/medals/RankLooks.h"

using GameLocalization::GetValue;

Ref<CollectionInfoWindow> CollectionInfoWindow::Show(const Ref<CollectionsController>& controller,
                                                     uint32_t collectionId, uint32_t rank) {
  const auto args = Make<CollectionInfoWindowArgs>();
  args->CollectionId = collectionId;
  args->Rank = rank;
  args->CollectionsController = controller;
  return IApp::Instance().PopupController().Show<CollectionInfoWindow>(args);
}

void CollectionInfoWindow::OnShow(CollectionInfoWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  const auto& controller = args.CollectionsController;
  Own(Make<CollectionInfoViewMediator>(this, controller->Model(), controller->Events(), controller));
}

void CollectionInfoWindow::UpdateWindow(const Ref<CollectionData>& data, const Ref<UserData>& owner,
                                        uint32_t rankToShow) {
  // The status compares the shown rank with the next one. At current rank 2 the next is 3: rank 2
  // is reported as acquired, 4 asks for the previous ranks, and 3 is the one that can be taken
  // now.
  const uint32_t next = data->CurrentRank() + 1;
  _upgradeLabel->SetText(
      GetValue(data->CurrentRank() > 0 ? "BUILDINGS/UPGRADE_BUTTON" : "COLLECTIONS/RECEIVE"));
  _background->GetRect().SetLook(GroundOfRank(rankToShow));
  _collectionView->SetInfo(data, owner, rankToShow);
  // A rank may have no medal; an empty list then clears the rewards of the rank shown before.
  const auto medal = data->CollectionDicGroup()->GetMedal(rankToShow);
  _rewardsView
      ->SetRewards(medal ? RewardInfoExt::ToRewardDataArray(medal->rewards()) : std::vector<RewardData>())
      .Render();
  const std::string description = CollectionsDicExt::GetDescription(*data->CollectionsDic());
  _descriptionLabel->SetText(description);
  _descriptionLabel->GetObject().SetActive(!description.empty());
  _statusText->SetText(rankToShow < next   ? GetValue("COLLECTIONS/RANK_ALREADY_ACQUIRED")
                       : rankToShow > next ? GetValue("COLLECTIONS/ACQUIRE_PREVIOUS_RANKS")
                                           : "");
}

void CollectionInfoViewMediator::SetupView(const Ref<CollectionInfoWindow>& view) {
  using Self = CollectionInfoViewMediator;
  Listen(Events(), &CollectionsEvents::InitEvent, {this, &Self::Init});
  Listen(Events(), &CollectionsEvents::DependenciesChangedEvent, {this, &Self::UpdateWindow});
  Listen(Events(), &CollectionsEvents::UserCollectionImprovedEvent, {this, &Self::HandleImproved});
  Listen(Events(), &CollectionsEvents::StartRequestEvent,
         [this] { View()->UpgradeButton().SetInteractable(false); });
  Listen(Events(), &CollectionsEvents::StopRequestEvent,
         [this] { View()->UpgradeButton().SetInteractable(true); });
  Listen(view->UpgradeButton(), &Button::ClickedEvent, {this, &Self::HandleUpgrade});
  Listen(view->PrevButton(), &Button::ClickedEvent, [this] { ShowRank(_rank - 1); });
  Listen(view->NextButton(), &Button::ClickedEvent, [this] { ShowRank(_rank + 1); });
  // Set before Init, which draws this rank at once if the controller is ready. Otherwise InitEvent
  // does it later.
  _rank = view->WindowArgs()->Rank;
  view->Content().SetActive(false);
  if (Controller()->IsInit()) {
    Init();
  }
}

void CollectionInfoViewMediator::Init() {
  // The collection may not be found. The content then stays hidden and UpdateWindow returns early.
  _collectionData = Model()->GetCollection(View()->WindowArgs()->CollectionId);
  View()->Content().SetActive(static_cast<bool>(_collectionData));
  UpdateWindow();
}

void CollectionInfoViewMediator::ShowRank(uint32_t rank) {
  _rank = rank;
  UpdateWindow();
}

CollectionMaterials CollectionInfoViewMediator::GetRequirements() const {
  // Looks up the shown rank, not the player's, so paging shows what each rank takes. A rank
  // without a row gives no materials.
  const auto rank = _collectionData->CollectionDicGroup()->GetCollectionRanksDic(_rank);
  return rank ? Model()->GetMaterials(rank->requirement_id()) : CollectionMaterials();
}

void CollectionInfoViewMediator::UpdateWindow() {
  // The player's things may change before his collections are known.
  if (!_collectionData) {
    return;
  }
  CollectionInfoWindow& view = *View();
  view.UpdateWindow(_collectionData, Model()->User(), _rank);
  view.Requirements().SetRequirements(GetRequirements(), Model()->User(), Model()->IsOwn());
  // Offered only to the owner and only at the next rank. HandleUpgrade relies on this when it
  // passes the shown rank's materials to the confirmation.
  view.UpgradeButton().GetObject().SetActive(Model()->IsOwn() && _rank == _collectionData->CurrentRank() + 1);
  // Asks the controller again, so that a redraw in the middle of a request doesn't enable the
  // button.
  view.UpgradeButton().SetInteractable(!Controller()->IsImproving());
  // These limits keep paging between 1 and MaxRank. The rank is unsigned, so stepping below zero
  // would wrap to a huge number.
  view.PrevButton().SetInteractable(_rank > 1);
  view.NextButton().SetInteractable(_rank < _collectionData->MaxRank());
}

void CollectionInfoViewMediator::HandleUpgrade() {
  const auto next = _collectionData->CurrentCollectionRanksDic();
  const auto requirements = Game::Instance()->Get<RequirementsManager>();
  // The materials are checked against the logged user before the question is asked, so a lack of
  // them ends in a toast and no window opens.
  if (!next || !requirements->CheckMaterials(next->requirement_id(), Model()->LoggedUser())) {
    IApp::Instance().ToastController().Show(ToastTheme::Info, GetValue("COLLECTIONS/COMPLETE_REQUIREMENTS"));
    return;
  }
  const auto args = Make<CollectionConfirmationWindowArgs>();
  args->CollectionData = _collectionData;
  args->Materials = GetRequirements();
  args->User = Model()->User();
  // Captures the controller and the collection, not this mediator, so the answer doesn't depend on
  // the info window still being open. The rank is copied now and compared on the answer: if it was
  // 2 and has become 3, nothing is sent.
  args->CollectionUpgradeRequestedEvent = [controller = Controller(), collection = _collectionData,
                                           rank = _collectionData->CurrentRank()] {
    // The rank after the one that was shown takes other things.
    if (collection->CurrentRank() == rank) {
      controller->ImproveUserCollection(collection);
    }
  };
  IApp::Instance().PopupController().Show<CollectionConfirmationWindow>(args);
}

void CollectionInfoViewMediator::HandleImproved() {
  if (_collectionData) {
    // Moves on from the rank just gained to the one that follows, and redraws the window with it.
    ShowRank(_collectionData->NextRank());
  }
}

COMPONENT(CollectionInfoWindow);
