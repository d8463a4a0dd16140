/*
 * Declares the tooltips for a clan, for one of its curses and for a golem on the clan's isle. Each
 * takes its data through the type given to BaseToolTip, names its prefab in TOOL_TIP_ID, and fills
 * its parts in HandleDataChanged.
 */
#pragma once

#include "data/clans/ClanData.h"
#include "engine/ui/Text.h"
#include "player/clan/ClanLeagueBannerView.h"
#include "session/isles/ClanBuildingData.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/players/CultViews.h"
#include "views/rows/TitlePlaceIconValueBackground.h"

/// Tells who a clan is: its league, its points in the ratings, its members and its curses.
class ClanToolTipView final : public BaseToolTip<Ref<world::ClanData>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/ClanToolTipView";

 private:
  void HandleDataChanged() override;
  void ShowRatings();
  void ShowMembers();

  Authored<Text> _title{"_title"};
  Authored<ClanLeagueBannerView> _clanLeagueBannerView{"_clanLeagueBannerView"};
  Authored<CultView> _cultView{"_cultView"};
  Authored<Text> _ratingTableTitle{"_ratingTableTitle"};
  Authored<SceneObject> _ratingRowsContainer{"_ratingRowsContainer"};
  // Copied into _ratingRowsContainer once for each rating shown, unlike the members' rows, which
  // are there from the start.
  Template<TitlePlaceIconValueBackground> _ratingRowTemplate{"_ratingRowTemplate"};
  // They stand in the template, and go on in its table.
  Authored<TitleIconValueBackground> _totalMembers{"_totalMembers"};
  Authored<TitleIconValueBackground> _generalMembers{"_generalMembers"};
  Authored<TitleIconValueBackground> _legendMembers{"_legendMembers"};
  Authored<Text> _restrictionsCount{"_restrictionsCount"};
  // Switched on or off together, by whether the clan has a curse.
  AuthoredList<SceneObject> _restrictionsObjects{"_restrictionsObjects"};
  // The index the next table row gets, shared by ratings and members; each row placed raises it by
  // one.
  int32_t _rowCount = 0;
};

/// Tells what a curse keeps a clan from.
class ClanCurseToolTipView final : public BaseToolTip<Row<protocol::dic::ClanRestrictionDic>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/ClanCurseToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<GameRawImage> _icon{"_icon"};
};

// Shows a golem's title, its level as the subtitle, and its description.
class ClanIsleGolemToolTipView final : public BaseToolTip<Ref<world::ClanBuildingData>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/ClanIsleGolemToolTipView";

 private:
  void HandleDataChanged() override;

  Authored<Text> _title{"_title"};
  Authored<Text> _subTitle{"_subTitle"};
  Authored<Text> _description{"_description"};
};
