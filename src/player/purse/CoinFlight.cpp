/*
 * Sends a row of coins from a point on the screen to a resource's icon in the purse, and makes the
 * icon pulse as they land. Start finds the purse and the target; TakeOff launches the coins.
 */
#include "player/purse/CoinFlight.h"

#include "engine/ui/RectTransform.h"
#include "framework/app/IApp.h"
#include "framework/screen/FlightPath.h"
#include "player/purse/ResourceBarView.h"
#include "protocol/ConstsResources.pb.h"
#include "ui/canvas/AppCanvas.h"
#include "world/sky/WorldView.h"

COMPONENT(CoinFlight);

namespace {

// The constant exists to make this assignment run during static initialisation.
const bool IS_DONE(world::WorldViewCalls::Get().FlyToPurse = CoinFlight::Start);

}  // namespace

void CoinFlight::Start(protocol::consts::Resources resource, Vector2 from) {
  const auto purse = IApp::Instance().AppCanvas().ResourceBarPlace().GetBelow<ResourceBarView>();
  const auto target = purse ? purse->TryGetResourceBarItemView(resource) : Ref<ResourceBarItemView>();
  if (target && target->IsLive()) {
    purse->GetObject().GetBelow<CoinFlight>()->TakeOff(*target, from);
  }
}

void CoinFlight::TakeOff(ResourceBarItemView& target, Vector2 from) {
  const BezierCurve path = FlightPath(from, target.Icon().GetRect().WorldRect().Center(), _curve);
  for (int i = 0; i < _count; ++i) {
    const auto coin = _coin.Make(*this);
    coin->SetAssetId(target.IconAssetId());
    coin->GetObject().SetPosition(from);
    // With the authored defaults, the sixth coin waits 5 * 0.09 = 0.45 seconds and lands after
    // 1.2.
    Tween::MoveAlong(coin, {path}, _seconds)
        .Ease(_ease)
        .Delay(_step * static_cast<float>(i))
        .OnComplete([coin, icon = Ref<ResourceBarItemView>(&target)] { HandleArrived(coin, icon); });
  }
}

void CoinFlight::HandleArrived(const Ref<GameRawImage>& coin, const Ref<ResourceBarItemView>& target) {
  coin->GetObject().Destroy();
  SceneObject& icon = target->Icon();
  // Coins can land faster than a pulse ends, so the old one is stopped before the scale is set.
  Tween::KillAll(icon);
  icon.SetLocalScale(1.3f);
  Tween::Scale(icon, 1, 0.2f);
}
