#include "competition/ratings/RatingView.h"

COMPONENT(ClansRanking);
COMPONENT(CultsInRatingScrollView);
COMPONENT(CultsRanking);
COMPONENT(RatingView);
COMPONENT(UsersRanking);

void RatingView::ShowRewards(bool isShown) {
  _rewards->SetActive(isShown);
  _rankings->SetActive(!isShown);
  _topLeaders->GetObject().SetActive(!isShown);
}
