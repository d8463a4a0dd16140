/*
 * Declares the page for players without a clan, whose two buttons lead on to other tabs of the
 * same window. The mediator moves the window's own tab bar and sends nothing to the controller.
 */
#pragma once

#include "clans/office/ClanOfficeController.h"
#include "engine/ui/Button.h"
#include "ui/tabs/TabPages.h"

/// What clans are good for, and the ways into one.
class AboutClansView final : public Component {
 public:
  Button& CreateClanButton() const { return *_createClanButton; }
  Button& FindClanButton() const { return *_findClanButton; }
  /// The window's.
  ::TabBar& TabBar() const { return *_tabBar; }

 private:
  Authored<Button> _createClanButton{"_createClanButton"};
  Authored<Button> _findClanButton{"_findClanButton"};
  Authored<::TabBar> _tabBar{"_tabBar"};
};

class AboutClansViewMediator final
    : public TabMediator<ClanOfficeModel, ClanOfficeEvents, ClanOfficeController, AboutClansView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<AboutClansView>& view) override;
  // The index is a place in the window's tab bar, so it depends on the order of the tabs there.
  void SelectTab(int index) { View()->TabBar().SelectByIndex(index); }
};
