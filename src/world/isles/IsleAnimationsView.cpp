/*
 * Plays a show on an isle when the model's events report that one has started. The mediator turns
 * the animation's id into an asset id through the static tables, and the view makes a separate
 * object for each show. That object is destroyed when the animation completes or its loading
 * fails.
 */
#include "world/isles/IsleAnimationsView.h"

#include "data/rows/DicAssetsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/DicAssets.pb.h"

COMPONENT(world::IsleAnimationsView);

namespace world {

void IsleAnimationsView::ShowAnimation(const std::string& assetId) {
  const auto view = _assetViewTemplate.Make(*this);
  // Played once, because the object is removed when the animation completes.
  view->GameAnimationView().SetLoop(false);
  Listen(view->GameAnimationView(), &GameAnimationView::AnimationCompleteEvent,
         {this, &IsleAnimationsView::HandleComplete});
  // Without its pictures there is no show.
  Listen(view, &GameAssetView::FailedEvent, {this, &IsleAnimationsView::HandleFailed});
  view->SetInteractable(false);
  // Set last, so that even a load that ended at once would find the listeners in place.
  view->SetAssetId(assetId);
}

void IsleAnimationsView::HandleComplete(GameAnimationView& animation) {
  // The event comes from the animation, so the object to destroy is found by going up to the asset
  // view that holds it.
  animation.GetAbove<GameAssetViewSpriteRenderer>()->GetObject().Destroy();
}

void IsleAnimationsView::HandleFailed(IAsyncLoadableContent& view) {
  // The cast throws for any other type. It holds because this handler is attached only to views
  // made from the template.
  dynamic_cast<GameAssetViewSpriteRenderer&>(view).GetObject().Destroy();
}

Ref<Object> IsleAnimationsView::MakeMediator(const UserIsle& isle) {
  return Make<IsleAnimationViewMediator>(Ref<IsleAnimationsView>(this), isle.Model(), isle.Events(),
                                         isle.Controller());
}

void IsleAnimationViewMediator::SetupView(const Ref<IsleAnimationsView>&) {
  Listen(Events(), &UserIsleEvents::AnimationStartedEvent, {this, &IsleAnimationViewMediator::HandleStarted});
}

void IsleAnimationViewMediator::HandleStarted(uint32_t animationId) {
  // A newer file may have taken it away.
  if (const auto row = DictExt::GetIsleAnimationDic(Game::Instance()->Get<IDictProvider>()->D(), animationId);
      row) {
    View()->ShowAnimation(IsleAnimationsDicExt::GetAnimationAssetId(*row));
  }
}

}  // namespace world
