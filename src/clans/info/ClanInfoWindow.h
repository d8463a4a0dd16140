#pragma once

#include "clans/info/ClanInfoTabs.h"
#include "clans/info/ClanInfoWindowArgs.h"
#include "ui/windows/ClosableBaseWindow.h"

/// One clan, the player's own or another. What there is to see depends on who he is to it.
class ClanInfoWindow final : public ClosableBaseWindow<ClanInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = ClanInfoWindowArgs::WINDOW_ID;

 private:
  void OnShow(ClanInfoWindowArgs& args) override;
  void HandleNewHead();

  Authored<TabBar> _tabBar{"_tabBar"};
};
