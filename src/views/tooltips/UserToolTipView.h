/*
 * Declares the tooltip that shows a UserData in three parts: a header with nick, look, cult, level
 * and rank, a table of ratings, and a clan row. HandleDataChanged drives the fill and calls the
 * two Show methods, which both need a user to be set.
 */
#pragma once

#include "data/player/UserData.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"
#include "ui/tooltips/ToolTipData.h"
#include "views/looks/AprView.h"
#include "views/players/CultViews.h"
#include "views/players/LevelView.h"
#include "views/rows/TitleIconValueBackground.h"
#include "views/tooltips/RatingBackground.h"

/// Tells who a player is: his looks, his points in the ratings, his clan.
class UserToolTipView final : public BaseToolTip<Ref<UserData>> {
 public:
  static constexpr const char* TOOL_TIP_ID = "Prefabs/UI/ToolTip/UserToolTipView";

 private:
  void HandleDataChanged() override;
  void ShowRatings();
  void ShowClan();

  Authored<Text> _nick{"_nick"};
  Authored<AprViewSmall> _apr{"_apr"};
  Authored<CultView> _cult{"_cult"};
  Authored<LevelView> _levelView{"_levelView"};
  Authored<RankView> _rankView{"_rankView"};
  Authored<RatingBackground> _headerBackground{"_headerBackground"};
  Authored<Text> _ratingTableTitle{"_ratingTableTitle"};
  Authored<SceneObject> _ratingRowsContainer{"_ratingRowsContainer"};
  // Copied into _ratingRowsContainer once for each rating shown.
  Template<TitleIconValueBackground> _ratingRowTemplate{"_ratingRowTemplate"};
  // Switched off as a whole for a player without a clan.
  Authored<SceneObject> _clanRow{"_clanRow"};
  Authored<Text> _clanName{"_clanName"};
  Authored<GameRawImage> _clanIcon{"_clanIcon"};
};
