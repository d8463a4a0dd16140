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

  Ref<IHideableMediator> ShowUsers();
  Ref<IHideableMediator> ShowClans();
  Ref<IHideableMediator> ShowCults();
  /// Its mediator is made once, and begins with the ranking that the window was opened for.
  template <class TMediator>
  Ref<IHideableMediator> ShowKind(Ref<TMediator>& mediator, int kind);

  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<RatingView> _rating{"_rating"};

  Ref<RatingController> _controller;
  Ref<UsersRatingViewMediator> _users;
  Ref<ClansRatingViewMediator> _clans;
  Ref<CultsRatingViewMediator> _cults;
};
