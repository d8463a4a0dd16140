#pragma once

#include "engine/ui/Button.h"
#include "items/windows/ArtikulInfoPopupWindow.h"

/// All there is to know about a kind of item that the market sells, and the way there.
class MarketArtukulInfoPopupWindow final : public ArtikulInfoPopupWindow {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/MarketArtikulInfoPopupWindow";

 protected:
  void OnShow(ArtikulInfoPopupWindowArgs& args) override;

 private:
  void ShowMarket(uint32_t artikulId);

  Authored<Button> _marketButton{"_marketButton"};
};
