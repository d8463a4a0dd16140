/*
 * Holds the view of the wars tab, with its tab bar and three pages, and the mediator that drives
 * it. `SetupView` and `ShowPages` bring the pages up, and `ResetView` puts them away but keeps
 * them. `Dispose` ends them for good.
 */
#pragma once

#include "clans/wars/ClanPoliticsView.h"
#include "clans/wars/ClanWarsHistoryView.h"
#include "clans/wars/ClanWarsRewardsView.h"

/// The wars of the own clan, in its window.
class ClanWarsView final : public Component {
 public:
  Ref<::TabBar> TabBar() const { return _tabBar.Get(); }
  Ref<ClanWarsRewardsView> Rewards() const { return _rewards.Get(); }
  Ref<ClanPoliticsView> Politics() const { return _politics.Get(); }
  Ref<ClanWarsHistoryView> History() const { return _history.Get(); }

 private:
  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<ClanWarsRewardsView> _rewards{"_rewards"};
  Authored<ClanPoliticsView> _politics{"_politics"};
  Authored<ClanWarsHistoryView> _history{"_history"};
};

class ClanWarsOfficeViewMediator final
    : public TabMediator<ClanWarsOfficeModel, ClanWarsOfficeEvents, ClanWarsOfficeController, ClanWarsView> {
 public:
  using TabMediator::TabMediator;
  void Dispose() override;

  static Ref<ClanWarsOfficeViewMediator> Create(const Ref<ClanInfoController>& clan);

 private:
  void SetupView(const Ref<ClanWarsView>& view) override;
  void ResetView(const Ref<ClanWarsView>& view) override;
  void ShowPages();

  // Null until the first `ShowPages`, and again after `Dispose`.
  Ref<TabPages> _pages;
  /// Seen again when the player comes back.
  uint32_t _page = 0;
  // True from `ShowPages` to `ResetView`, so a repeated `InitEvent` changes nothing.
  bool _isShown = false;
  Ref<ClanWarsHistoryController> _historyController;
};
