#pragma once

#include "framework/AbstractViewMediator.h"
#include "ui/assets/GameAssetView.h"
#include "world/isles/UserIslePart.h"

namespace world {

/// Plays what somebody has paid for on an isle: each show once, several side by side.
class IsleAnimationsView final : public Component, public UserIslePart {
 public:
  void ShowAnimation(const std::string& assetId);
  void Clear() { GetObject().DestroyChildren(); }

 private:
  Ref<Object> MakeMediator(const UserIsle& isle) override;
  void HandleComplete(GameAnimationView& animation);
  void HandleFailed(IAsyncLoadableContent& view);

  Template<GameAssetViewSpriteRenderer> _assetViewTemplate{"_assetViewTemplate"};
};

class IsleAnimationViewMediator final
    : public AbstractCozyViewMediator<UserIsleModel, UserIsleEvents, UserIsleController, IsleAnimationsView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<IsleAnimationsView>& view) override;
  /// The next isle here has nothing to do with what was played on this one.
  void ResetView(const Ref<IsleAnimationsView>& view) override { view->Clear(); }
  void HandleStarted(uint32_t animationId);
};

}  // namespace world
