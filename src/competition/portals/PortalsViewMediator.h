#pragma once

#include "competition/portals/PortalsController.h"
#include "competition/portals/PortalsMyBets.h"
#include "competition/portals/PortalsRating.h"
#include "competition/portals/PortalsShop.h"
#include "competition/portals/PortalsTotalizator.h"
#include "competition/portals/PortalsView.h"
#include "competition/portals/PortalsWindow.h"
#include "framework/app/Feature.h"

/// Leads through the portal's window, and makes each tab when it is first shown.
class PortalsViewMediator final
    : public AbstractCozyViewMediator<PortalsModel, PortalsEvents, PortalsController, PortalsWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

  void ShowNavigation() { Show(PortalsTargets::None); }
  void Dispose() override;

 private:
  /// A tab's model and controller on the window's events, and its mediator.
  template <class M, class C, class V>
  struct Tab {
    using Mediator = V;

    Feature<M, PortalsEvents, C> feature;
    Ref<V> mediator;
  };

  void SetupView(const Ref<PortalsWindow>& window) override;
  void Init();
  PortalsView& Screen() const { return View()->PortalsView(); }

  void Show(PortalsTargets target);
  void ShowNext() { Step(1); }
  void ShowPrevious() { Step(-1); }
  void Step(int by);
  void HandleTabChanged();
  void ShowWays();
  /// `makeModel` is called the first time, `args` are what the controller gets behind it.
  template <class T, class MakeModel, class View, class... Args>
  Ref<IHideableMediator> ShowTab(T& tab, MakeModel makeModel, const Ref<View>& view, const Args&... args);
  Ref<IHideableMediator> ShowRatingTab();
  Ref<IHideableMediator> ShowTotalizatorTab();
  Ref<IHideableMediator> ShowMyBetsTab();
  Ref<IHideableMediator> ShowShopTab();

  void HandleStageInfo();
  void UpdateRewardView();
  void UpdateProgress();
  void HandleBattle();
  void HandleMonsterReceived();
  void HandleMonsterChanged();
  void RenderMonster();
  void UpdateCurrentState();

  void HandleJackpot();
  void HandleBetPool();
  void CloseAll();

  Ref<TabPages> _pages;
  Tab<PortalsRatingModel, PortalsRatingController, PortalsRatingViewMediator> _rating;
  Tab<PortalsTotalizatorModel, PortalsTotalizatorController, PortalsTotalizatorViewMediator> _totalizator;
  Tab<PortalsMyBetsModel, PortalsMyBetsController, PortalsMyBetsViewMediator> _myBets;
  Tab<PortalsShopModel, PortalsShopController, PortalsShopViewMediator> _shop;
};
