#pragma once

#include "engine/motion/ParticleRenderer.h"
#include "framework/AbstractViewMediator.h"
#include "ui/tooltips/ToolTip.h"
#include "world/isles/BaseIsleView.h"
#include "world/isles/UserIslePart.h"

namespace world {

/// The isle of the owner's clan, far behind a player's isle. A press flies there, a long one tells whose it
/// is.
class BackClanIsleView final : public Component, public UserIslePart, public IToolTipDataProvider {
 public:
  /// "" for none.
  void SetAssetId(const std::string& assetId);
  /// The player has found a clan: its isle comes with a horn.
  void Arrive();
  Ref<BaseToolTipData> GetData() override;

  Event<> ClickEvent;

  void Awake() override;

 private:
  Ref<Object> MakeMediator(const UserIsle& isle) override;
  void HandleClicked() { ClickEvent(); }

  Authored<GameAssetViewSpriteRenderer> _bgSprite{"_bgSprite"};
  Authored<ParticleRenderer> _sparks{"_sparks"};
  Ref<UserData> _owner;
};

class BackClanIsleViewMediator final
    : public AbstractCozyViewMediator<UserIsleModel, UserIsleEvents, UserIsleController, BackClanIsleView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BackClanIsleView>& view) override;
  void ResetView(const Ref<BackClanIsleView>& view) override { view->SetAssetId(""); }
  void Render();
  void HandleClicked();
};

}  // namespace world
