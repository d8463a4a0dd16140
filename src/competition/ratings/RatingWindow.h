/*
 * Declares a window of one tab bar and one rating view, which the pages made in OnShow take turns
 * to fill.
 */
#pragma once

#include "competition/ratings/RatingViewMediators.h"
#include "competition/ratings/RatingWindowArgs.h"
#include "ui/windows/ClosableBaseWindow.h"

/// All ratings of players, clans and cults.
class RatingWindow final : public ClosableBaseWindow<RatingWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/RatingWindow";

 private:
  void OnShow(RatingWindowArgs& args) override;

  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<RatingView> _rating{"_rating"};
};
