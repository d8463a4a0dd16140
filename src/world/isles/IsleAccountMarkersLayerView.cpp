/*
 * Draws the account markers of an isle, reusing one view for each picture. On either of two model
 * events the mediator hides all views, then fetches the view for each marker's picture, moves it
 * into place and switches it on. Views that are no longer needed stay hidden in the map, ready for
 * a later redraw.
 */
#include "world/isles/IsleAccountMarkersLayerView.h"

#include "data/rows/DicPlayerExt.h"
#include "protocol/DicPlayer.pb.h"
#include "session/accounts/AccountDataDecorator.h"

COMPONENT(world::IsleAccountMarkersLayerView);

namespace world {

GameAssetViewSpriteRenderer& IsleAccountMarkersLayerView::GetView(const std::string& assetId) {
  // For an unknown id the map adds an empty entry. It is held by reference, so that the view made
  // below is stored in the map itself.
  auto& view = _views[assetId];
  if (!view) {
    view = _accountMarker.Make(*this);
    view->SetInteractable(false);
    view->SetAssetId(assetId);
  }
  return *view;
}

void IsleAccountMarkersLayerView::HideAll() {
  for (const auto& [assetId, view] : _views) {
    view->GetObject().SetActive(false);
  }
}

Ref<Object> IsleAccountMarkersLayerView::MakeMediator(const UserIsle& isle) {
  return Make<IsleAccountMarkersViewMediator>(Ref<IsleAccountMarkersLayerView>(this), isle.Model(),
                                              isle.Events(), isle.Controller());
}

void IsleAccountMarkersViewMediator::SetupView(const Ref<IsleAccountMarkersLayerView>&) {
  Listen(Events(), &UserIsleEvents::AccountMarkersChangedEvent,
         {this, &IsleAccountMarkersViewMediator::Redraw});
  Listen(Events(), &UserIsleEvents::IsleInformationChangedEvent,
         {this, &IsleAccountMarkersViewMediator::Redraw});
  Redraw();
}

void IsleAccountMarkersViewMediator::Redraw() {
  // Hiding everything first takes care of markers that have gone, since the loop only touches
  // those the model still lists.
  View()->HideAll();
  for (const auto& marker : Model()->CurrentAccountMarkers()) {
    SceneObject& object = View()
                              ->GetView(AssetOrNone(AccountDicExt::GetIsleMarkerAnimationAssetId,
                                                    *marker.Account->AccountDic()))
                              .GetObject();
    object.SetLocalPosition({marker.Position.x, marker.Position.y, 0});
    object.SetActive(true);
  }
}

}  // namespace world
