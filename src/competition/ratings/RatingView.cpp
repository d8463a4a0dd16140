/*
 * Switches the rating page between its prizes and the rankings with the leaders, never showing
 * both through `ShowRewards`.
 */
#include "competition/ratings/RatingView.h"

COMPONENT(ClansRanking);
COMPONENT(CultsInRatingScrollView);
COMPONENT(CultsRanking);
COMPONENT(RatingView);
COMPONENT(UsersRanking);

void RatingView::ShowRewards(bool isShown) {
  for (const auto& part : _rewards.All()) {
    part->SetActive(isShown);
  }
  _rankings->SetActive(!isShown);
  _topLeaders->GetObject().SetActive(!isShown);
}
