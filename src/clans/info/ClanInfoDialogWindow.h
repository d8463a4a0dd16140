#pragma once

#include "player/clan/ClanToolTipViews.h"
#include "ui/windows/BaseDialogWindow.h"

class ClanInfoDialogWindowArgs final : public BaseDialogWindowArgs {
 public:
  Ref<world::ClanData> ClanData;
};

/// Tells who a clan is, and leads to more of it.
class ClanInfoDialogWindow final : public BaseDialogWindow<ClanInfoDialogWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Office/ClanInfoDialogWindow";

 private:
  void HandleContent() override;

  Authored<ClanToolTipView> _clan{"_clan"};
};
