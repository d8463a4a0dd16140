#pragma once

#include "clans/office/VacanciesView.h"
#include "clans/rows/ClanResumesScrollView.h"
#include "competition/ratings/RankingView.h"
#include "competition/ratings/RatingRows.h"
#include "engine/ui/Toggle.h"
#include "ui/filters/GenericFilterView.h"
#include "views/ratings/RatingsDescription.h"
#include "views/ratings/SubRatingsList.h"
#include "views/ratings/TopLeaders.h"
#include "views/rewards/RatingRewardsView.h"

class UsersRanking final : public RankingView<ClanResumesScrollView, UserInRatingListElement> {};

/// Whose clan doesn't stand there is told that he has none.
class ClansRanking final : public RankingView<ClansInRatingsScrollView, ClanInRatingListElement> {
 public:
  void ShowNoClan(bool hasNone) { _noClan->SetActive(hasNone); }

 private:
  Authored<SceneObject> _noClan{"_noClan"};
};

class CultsInRatingScrollView final : public ScrollGenericBase<RowViewsHolder<CultInRatingListElement>> {};
class CultsRanking final : public RankingView<CultsInRatingScrollView, CultInRatingListElement> {};

/// Rankings as a page: the best three in their hall, beside them the list for a period, narrowed to a cult,
/// or the prizes of its places. `<RatingPage field="_rating"/>` has room for rankings inside.
class RatingView final : public Component {
 public:
  ::TopLeaders& TopLeaders() const { return *_topLeaders; }
  RatingsDescription& Description() const { return *_description; }
  /// None if there is but one ranking.
  Ref<SubRatingsList> SubRatings() const { return _subRatings.Get(); }
  GenericFilterView& PeriodFilter() const { return *_periodFilter; }
  DeselectableGenericFilterView& ExtraFilter() const { return *_extraFilter; }
  Toggle& RewardsToggle() const { return *_rewardsToggle; }
  RatingRewardsView& RatingRewards() const { return *_ratingRewards; }

  // What isn't shown here is none.

  Ref<UsersRanking> Users() const { return _users.Get(); }
  Ref<ClansRanking> Clans() const { return _clans.Get(); }
  Ref<CultsRanking> Cults() const { return _cults.Get(); }

  /// The prizes take the place of the list and of the best three.
  void ShowRewards(bool isShown);

 private:
  Authored<::TopLeaders> _topLeaders{"_topLeaders"};
  Authored<RatingsDescription> _description{"_description"};
  Authored<SubRatingsList> _subRatings{"_subRatings", Field::MAY_MISS};
  Authored<GenericFilterView> _periodFilter{"_periodFilter"};
  Authored<DeselectableGenericFilterView> _extraFilter{"_extraFilter"};
  Authored<Toggle> _rewardsToggle{"_rewardsToggle"};
  Authored<RatingRewardsView> _ratingRewards{"_ratingRewards"};
  Authored<SceneObject> _rankings{"_rankings"};
  AuthoredList<SceneObject> _rewards{"_rewards"};
  Authored<UsersRanking> _users{"_users"};
  Authored<ClansRanking> _clans{"_clans", Field::MAY_MISS};
  Authored<CultsRanking> _cults{"_cults", Field::MAY_MISS};
};
