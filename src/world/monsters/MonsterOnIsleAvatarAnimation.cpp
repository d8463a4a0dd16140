/*
 * Opens the portal for the present apr and brings its avatar out half a second later. SetApr and
 * OnEnable both end in ShowPresent, which resets the avatar, the marker and the portal before it
 * starts anything. From there the completion events registered in Awake carry on: the portal
 * changes to its idle loop, and the avatar goes from "appear" to "win" and on to "idle".
 */
#include "world/monsters/MonsterOnIsleAvatarAnimation.h"

#include "data/rows/DicPlayerExt.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"

COMPONENT(world::MonsterOnIsleAvatarAnimation);

namespace world {

namespace {

constexpr double SECONDS_UNTIL_AVATAR = 0.5;

}  // namespace

void MonsterOnIsleAvatarAnimation::Awake() {
  Listen(_animation, &GameSkeletalAnimation::CompleteEvent,
         {this, &MonsterOnIsleAvatarAnimation::HandlePortalOpened});
  GameAnimationView& view = _avatar->GameAnimationView();
  Listen(view, &GameAnimationView::AnimationCompleteEvent,
         {this, &MonsterOnIsleAvatarAnimation::HandleAvatarCompleted});
  // Who presses the monster means the place where it sits.
  _avatar->SetInteractable(false);
}

void MonsterOnIsleAvatarAnimation::SetApr(Ref<AprDicWrapper> apr) {
  if (apr == _aprData) {
    return;
  }
  _aprData = std::move(apr);
  // Otherwise the data only waits here until OnEnable calls ShowPresent.
  if (IsLive()) {
    ShowPresent();
  }
}

void MonsterOnIsleAvatarAnimation::SetAlpha(float value) {
  _animation->SetAlpha(value);
  _avatarTopLayerAnimation->SetAlpha(value);
}

void MonsterOnIsleAvatarAnimation::ShowPresent() {
  // A routine left from an earlier call would wake up during the new opening and bring the avatar
  // out too early.
  if (const auto routine = std::exchange(_showAvatarRoutine, {})) {
    routine->Stop();
  }
  _avatar->SetAssetId("");
  _marker->SetActive(false);
  _avatar->GetObject().SetActive(bool(_aprData));
  _avatarTopLayerAnimation->GetObject().SetActive(bool(_aprData));
  _animation->Stop();
  if (_aprData) {
    _animation->Play("splash_portal_release", false);
    _avatarTopLayerAnimation->Play("top_portal_release", false);
    _showAvatarRoutine = StartRoutine(ShowAvatar());
  } else {
    _animation->Play("idle", true);
  }
}

void MonsterOnIsleAvatarAnimation::HandlePortalOpened(IGameAnimation&) {
  _animation->Play("splash_portal_idle", true);
  _avatarTopLayerAnimation->Play("top_portal_idle", true);
}

Task<> MonsterOnIsleAvatarAnimation::ShowAvatar() {
  co_await RealSeconds(SECONDS_UNTIL_AVATAR);
  if (const auto apr = _aprData ? _aprData->Data() : nullptr) {
    _avatar->SetAssetId(AprDicExt::GetAvatarOnMonsterIsle(*apr));
    // The first completion then turns this to true and plays "win" once; the next turns it back
    // and starts "idle" as a loop.
    _isCheering = false;
    PlayAvatar("appear", false);
  }
}

void MonsterOnIsleAvatarAnimation::PlayAvatar(const char* state, bool loops) {
  GameAnimationView& view = _avatar->GameAnimationView();
  if (!view.AssetId().empty()) {
    view.SetLoop(loops);
    view.PlayAnimation(state);
  }
}

void MonsterOnIsleAvatarAnimation::HandleAvatarCompleted(GameAnimationView&) {
  _isCheering = !_isCheering;
  _marker->SetActive(true);
  PlayAvatar(_isCheering ? "win" : "idle", !_isCheering);
}

}  // namespace world
