#pragma once

#include "protocol/Consts.pb.h"
#include "world/clan/ClanIsle.h"
#include "world/isles/BaseIsleViewMediator.h"
#include "world/isles/UserIslePart.h"

namespace world {

class ClanIsleBuildingView final : public BaseIsleBuildingView {
 public:
  uint32_t Type() const override { return static_cast<uint32_t>(_type.Get()); }

 private:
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

 private:
  Ref<Object> MakeMediator(const ClanIsle& isle) override;
  void HandleClicked() { ClickEvent(); }

  Authored<GameAssetViewSpriteRenderer> _assetView{"_assetView"};
  Authored<GameAssetViewSpriteRenderer> _bubble{"_bubble"};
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
