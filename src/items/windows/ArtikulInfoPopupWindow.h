#pragma once

#include "ui/windows/ClosableBaseWindow.h"
#include "views/items/ArtikulView.h"

class ItemPage;

/// All there is to know about a kind of item.
class ArtikulInfoPopupWindow : public ClosableBaseWindow<ArtikulInfoPopupWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/ArtikulInfoPopupWindow";

  void OnShow(ArtikulInfoPopupWindowArgs& args) override;

 private:
  Authored<ItemPage> _page{"_page"};
  Authored<ArtikulView> _artikulView{"_artikulView"};
};
