#pragma once

#include "engine/draw/WorldText.h"
#include "engine/motion/Tween.h"
#include "protocol/Consts.pb.h"
#include "world/clan/ClanIsle.h"
#include "world/isles/BaseIsleViewMediator.h"
#include "world/isles/UserIslePart.h"

namespace world {

/// How long something on the isle still takes.
class IsleCountdown final : public Component {
 public:
  /// Called in each frame; none hides it.
  void Show(const Ref<BackTime>& left);

 private:
  Authored<SceneObject> _plate{"_plate"};
  Authored<WorldText> _text{"_text"};
  int64_t _shownSeconds = 0;
};

class ClanIsleBuildingView final : public BaseIsleBuildingView {
 public:
  uint32_t Type() const override { return static_cast<uint32_t>(_type.Get()); }
  void Update() override;

 private:
  Authored<IsleCountdown> _countdown{"_countdown"};
  Authored<protocol::consts::ClanBuildingTypes> _type{"_type"};
};

/// A clan's isle. A long press on another than the present one tells whose it is.
class ClanIsleView final : public BaseIsleView, public IslePartOf<ClanIsle>, public IToolTipDataProvider {
 public:
  Ref<BaseToolTipData> GetData() override;

 private:
  Ref<Object> MakeMediator(const ClanIsle& isle) override;

  Ref<ClanData> _clan;
};

class ClanIsleViewMediator final
    : public BaseIsleViewMediator<ClanIsleModel, ClanIsleEvents, ClanIsleController, ClanIsleView> {
 public:
  using BaseIsleViewMediator::BaseIsleViewMediator;

 private:
  void RenderIsle() override;
  void HandleClickBg() override;
  void HandleBuildingClick(uint32_t type) override;
  std::string GetBgAssetId() const override { return Model()->GetBgAssetId(); }
  /// Without a ziggurat the whole isle leads to where it is built.
  bool GetBgInteractable() const override;
  void ValidateBuildingAvailability() override;
};

/// The golem on the isle where the player is, once he is built, and the bubble in which he recovers.
class ClanIsleGolemView final : public Component, public IslePartOf<ClanIsle>, public IToolTipDataProvider {
 public:
  /// "" for none.
  void SetAssetId(const std::string& assetId);
  void SetBubbleAssetId(const std::string& assetId) { _bubble->SetAssetId(assetId); }
  Ref<BaseToolTipData> GetData() override;

  Event<> ClickEvent;

  void Awake() override;
  void Update() override;

 private:
  Ref<Object> MakeMediator(const ClanIsle& isle) override;
  void HandleClicked() { ClickEvent(); }

  Authored<GameAssetViewSpriteRenderer> _assetView{"_assetView"};
  Authored<GameAssetViewSpriteRenderer> _bubble{"_bubble"};
  /// Of the bubble.
  Authored<IsleCountdown> _countdown{"_countdown"};
  /// What grows from the ground when he comes.
  Authored<SceneObject> _body{"_body"};
  Tween _rising;
  Ref<ClanIsleModel> _isle;
};

class ClanIsleGolemViewMediator final
    : public AbstractCozyViewMediator<ClanIsleModel, ClanIsleEvents, ClanIsleController, ClanIsleGolemView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<ClanIsleGolemView>& view) override;
  void ResetView(const Ref<ClanIsleGolemView>& view) override;
  void Render();
  void HandleClicked();
};

}  // namespace world
