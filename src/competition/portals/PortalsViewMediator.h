/*
 * Joins the portal's model, events and controller to its window. The pages are switched by target
 * through one method: the navigation is simply the page without a target, and next and previous
 * are steps of 1 and -1 through the same code. Beside the tab pages it keeps a list of callbacks
 * that end the tabs' features, so whatever a tab starts has its end stored here.
 */
#pragma once

#include "competition/portals/PortalsController.h"
#include "competition/portals/PortalsMyBets.h"
#include "competition/portals/PortalsRating.h"
#include "competition/portals/PortalsShop.h"
#include "competition/portals/PortalsTotalizator.h"
#include "competition/portals/PortalsView.h"
#include "competition/portals/PortalsWindow.h"

/// Leads through the portal's window.
class PortalsViewMediator final
    : public AbstractCozyViewMediator<PortalsModel, PortalsEvents, PortalsController, PortalsWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

  // The window calls this from its close and back buttons, so it must remain public.
  void ShowNavigation() { Show(PortalsTargets::None); }
  void Dispose() override;

 private:
  void SetupView(const Ref<PortalsWindow>& window) override;
  void Init();
  PortalsView& Screen() const { return View()->PortalsView(); }

  void Show(PortalsTargets target);
  void ShowNext() { Step(1); }
  void ShowPrevious() { Step(-1); }
  void Step(int by);
  void HandleTabChanged();
  void ShowWays();
  void AddTabs();
  /// A tab's own controller, on the window's events.
  template <class Controller, class Model, class... Args>
  Ref<Controller> MakeController(Ref<Model> model, Args... args);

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
  /// End the features of the tabs.
  std::vector<Callback<void()>> _ends;
};
