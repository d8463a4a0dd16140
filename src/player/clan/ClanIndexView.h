#pragma once

#include "engine/ui/Text.h"
#include "player/clan/ClanLeagueBannerView.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/clans/ClanCurses.h"
#include "views/players/CultViews.h"

namespace world {
class ClanIsle;
}

/// On the main screen: whose isle the player sees, if it is a clan's. A long press tells more of the clan.
class ClanIndexView final : public Component, public IToolTipDataProvider {
 public:
  /// None hides it.
  void SetClanIsle(const Ref<world::ClanIsle>& isle);
  Ref<BaseToolTipData> GetData() override;

 private:
  void ShowClan();

  Authored<Text> _nickField{"_nickField"};
  Authored<CultView2> _clanCultView{"_clanCultView"};
  Authored<ClanLeagueBannerView> _clanLeagueBannerView{"_clanLeagueBannerView"};
  Authored<ClanCursesIndicator> _restrictionsIndicator{"_restrictionsIndicator"};
  Ref<world::ClanData> _clan;
};
