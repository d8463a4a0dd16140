#pragma once

#include "framework/AbstractViewMediator.h"
#include "ui/assets/GameSpriteRendererLoader.h"
#include "world/isles/UserIslePart.h"
#include "world/season/AxisIsle.h"
#include "world/season/ColossusInWorldView.h"

namespace world {

/// Beside a player's isle or a clan's, the colossus that the clan holds.
class ColossusOnIsleView final : public Component, public IIslePart {
 public:
  void ShowIsle(const Ref<IIsle>& isle) override;
  void HideIsle() override;

  void Awake() override;

 private:
  void Render();
  /// 0 while nobody can know it, or needs to.
  uint64_t ClanId() const;

  Authored<ColossusInWorldView> _colossusView{"_colossusView"};
  Ref<IIsle> _isle;
  Subscriptions _subscriptions;
};

/// The isle of the colossi, with a fixed place for each of them.
class AxisIsleView final : public Component, public IslePartOf<AxisIsle> {
 public:
  GameSpriteRendererLoader& BgSprite() const { return *_bgSprite; }
  /// Colossi without a battle stand there as well.
  void UpdateViews(const std::vector<Ref<ColossusBattleData>>& battles, const Dicts& dicts);

  Event<> OnClickEvent;
  Event<Ref<ColossusBattleData>> ColossusClickedEvent;

  void Awake() override;

 private:
  Ref<Object> MakeMediator(const AxisIsle& isle) override;
  void HandleClicked() { OnClickEvent(); }
  void HandleColossusClicked(Ref<ColossusBattleData> battle) { ColossusClickedEvent(std::move(battle)); }

  Authored<GameSpriteRendererLoaderInteractable> _bgSprite{"_bgSprite"};
  AuthoredList<ColossusInWorldView> _colossi{"_colossi"};
};

class AxisIsleViewMediator final
    : public AbstractCozyViewMediator<AxisIsleModel, AxisIsleEvents, AxisIsleController, AxisIsleView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<AxisIsleView>& view) override;
  void UpdateColossus();
  void HandleBgClicked();
  void HandleColossusClicked(Ref<ColossusBattleData> battle);
};

}  // namespace world
