/*
 * Splits the work of a rating tab into layers. The base holds the request and the cult, listens to
 * the view and decides when to ask; the template finds the list in the model, filters it and hands
 * it on; the classes for users, clans and cults name the model's lists and the view's widget.
 * Control runs from the base through its virtual methods into the template, and from there into
 * hooks such as SetRows and ShowLeader.
 */
#pragma once

#include "competition/ratings/RatingController.h"
#include "competition/ratings/RatingView.h"
#include "ui/tabs/TabPages.h"

/// One kind of rankings on the page: which there are, for which periods, and what their places win. A list
/// that arrives after another one was chosen is only kept.
class BaseRatingViewMediator : public TabMediator<RatingModel, RatingEvents, RatingController, RatingView> {
 public:
  /// Begins with the ranking `type`, or with the first one.
  BaseRatingViewMediator(Ref<RatingModel> model, Ref<RatingEvents> events, Ref<RatingController> controller,
                         protocol::dic::RatingKindTypeDic_RatingKindType kind, uint32_t type)
      : TabMediator(std::move(model), std::move(events), std::move(controller)),
        _shown{.KindType = kind, .Type = type} {}

 protected:
  // Overrides must call this one too, as it attaches the listeners and starts the first request.
  void SetupView(const Ref<RatingView>& view) override;
  // Hides the ranking only; the request stays for the next setup.
  void ResetView(const Ref<RatingView>& view) override;

  // What the kinds differ in.

  virtual RatingModel::Filters Periods() const = 0;
  /// None: the list can't be narrowed.
  virtual RatingModel::Filters Cults() const { return {}; }
  // The base sets the selectedIndex of the result before handing it to the view.
  virtual SubRatingsListArgs SubRatings() const = 0;
  /// Offers the rankings, and asks for the chosen one.
  virtual void SetupSubRatings();
  // The part of the shared view that this kind switches on and off.
  virtual SceneObject& Ranking() const = 0;
  // Called before each request, while the rows of the former list may still be on show.
  virtual void AwaitList() = 0;
  /// The list itself, of the chosen cult.
  virtual void ShowList() = 0;
  /// The list has arrived: shows it with its best three and the own row.
  virtual void ShowRating() = 0;

  /// The list that is shown, or will be as soon as it arrives.
  const RatingRequestDto& Shown() const { return _shown; }
  /// 0: all.
  uint32_t CultId() const { return _cultId; }
  // Uses _shown as it stands, so the type and the period have to be set first.
  void RequestRatings();

 private:
  void HandleReceived(const RatingRequestDto& request);
  void HandleSubRating(const Ref<SubRatingListElementArgs>& args);
  void HandlePeriod();
  void HandleCult(const std::any& cultId);
  void HandleAllCults();
  // Copies the selected period into the request without sending it, which lets SetupView call it
  // before a ranking is selected.
  void ShowPeriod();
  void ShowRewards(bool isShown);
  void UpdateRewards();

  // Its kind is fixed at construction; HandleSubRating changes the type and ShowPeriod the period.
  RatingRequestDto _shown;
  // Not part of the request: the filter works on rows already loaded.
  uint32_t _cultId = 0;
};

/// `TArgs` is what a row of the ranking shows.
template <class TArgs>
class RankingViewMediator : public BaseRatingViewMediator {
 protected:
  using BaseRatingViewMediator::BaseRatingViewMediator;
  using List = typename RatingLists<TArgs>::List;

  virtual const RatingLists<TArgs>& Lists() const = 0;
  // A kind that offers no cults can leave this as it is.
  virtual uint32_t CultOf(const TArgs&) const { return 0; }
  virtual void SetRows(const std::vector<Ref<TArgs>>& rows) = 0;
  virtual void SetMyRow(const Ref<TArgs>&) {}
  virtual void ShowLeader(TopLeader& leader, const TArgs& row) = 0;

  void ShowList() final {
    // Null while the model holds no such list; a cult chosen meanwhile is kept in _cultId and
    // applied by ShowRating.
    const List* list = Lists().Find(Shown().Type, Shown().Period);
    if (!list) {
      return;
    }
    if (!CultId()) {
      SetRows(list->Rows);
      return;
    }
    // The order is kept: with rows of cults 1, 2, 1, 2 and CultId 2, the second and the fourth
    // remain.
    std::vector<Ref<TArgs>> rows;
    for (const auto& row : list->Rows) {
      if (CultOf(*row) == CultId()) {
        rows.push_back(row);
      }
    }
    SetRows(rows);
  }
  void ShowRating() final {
    ShowList();
    const List& list = *Lists().Find(Shown().Type, Shown().Period);
    // The leaders come from the whole list, so a chosen cult changes the rows but not the best
    // three.
    View()->TopLeaders().Init(list.Rows,
                              [this](TopLeader& leader, const TArgs& row) { ShowLeader(leader, row); });
    SetMyRow(list.Own);
  }
};

// Not final itself, but its overrides are: a subclass may extend the setup, not exchange the lists
// or rows.
class UsersRatingViewMediator : public RankingViewMediator<UserInRatingListElementArgs> {
 public:
  UsersRatingViewMediator(Ref<RatingModel> model, Ref<RatingEvents> events, Ref<RatingController> controller,
                          uint32_t type);

 private:
  RatingModel::Filters Periods() const final { return Model()->UserPeriodFilterDatas(); }
  RatingModel::Filters Cults() const final { return Model()->CultExtraFilterDatas(); }
  SubRatingsListArgs SubRatings() const final { return SubRatingsListArgs::OfUsers(Model()->Dict()); }
  SceneObject& Ranking() const final { return View()->Users()->GetObject(); }
  void AwaitList() final { View()->Users()->AwaitRows(); }

  const RatingLists<UserInRatingListElementArgs>& Lists() const final { return Model()->Users(); }
  uint32_t CultOf(const UserInRatingListElementArgs& row) const final;
  void SetRows(const std::vector<Ref<UserInRatingListElementArgs>>& rows) final {
    View()->Users()->SetRows(rows);
  }
  void SetMyRow(const Ref<UserInRatingListElementArgs>& row) final { View()->Users()->SetMyRow(row); }
  void ShowLeader(TopLeader& leader, const UserInRatingListElementArgs& row) final;
};

class ClansRatingViewMediator final : public RankingViewMediator<ClanInRatingListElementArgs> {
 public:
  ClansRatingViewMediator(Ref<RatingModel> model, Ref<RatingEvents> events, Ref<RatingController> controller,
                          uint32_t type);

 private:
  void SetupView(const Ref<RatingView>& view) override;
  RatingModel::Filters Periods() const override { return Model()->ClansPeriodFilterDatas(); }
  RatingModel::Filters Cults() const override { return Model()->ClanCultExtraFilterDatas(); }
  SubRatingsListArgs SubRatings() const override { return SubRatingsListArgs::OfClans(Model()->Dict()); }
  SceneObject& Ranking() const override { return View()->Clans()->GetObject(); }
  void AwaitList() override { View()->Clans()->AwaitRows(); }

  const RatingLists<ClanInRatingListElementArgs>& Lists() const override { return Model()->Clans(); }
  uint32_t CultOf(const ClanInRatingListElementArgs& row) const override;
  void SetRows(const std::vector<Ref<ClanInRatingListElementArgs>>& rows) override {
    View()->Clans()->SetRows(rows);
  }
  void SetMyRow(const Ref<ClanInRatingListElementArgs>& row) override { View()->Clans()->SetMyRow(row); }
  void ShowLeader(TopLeader& leader, const ClanInRatingListElementArgs& row) override;

  void ShowClan(const Ref<world::ClanData>& clan);
  // Rows and leaders open the same popup through ShowClan.
  void HandleRowClicked(const Ref<ClanInRatingListElementArgs>& row) { ShowClan(row->ClanData); }
};

// Offers no cults to filter by and shows no own row, so the defaults of the base and the template
// serve.
class CultsRatingViewMediator final : public RankingViewMediator<CultInRatingListElementArgs> {
 public:
  CultsRatingViewMediator(Ref<RatingModel> model, Ref<RatingEvents> events, Ref<RatingController> controller,
                          uint32_t type);

 private:
  RatingModel::Filters Periods() const override { return Model()->CultsPeriodFilterDatas(); }
  SubRatingsListArgs SubRatings() const override { return SubRatingsListArgs::OfCults(Model()->Dict()); }
  SceneObject& Ranking() const override { return View()->Cults()->GetObject(); }
  void AwaitList() override { View()->Cults()->AwaitRows(); }

  const RatingLists<CultInRatingListElementArgs>& Lists() const override { return Model()->Cults(); }
  void SetRows(const std::vector<Ref<CultInRatingListElementArgs>>& rows) override {
    View()->Cults()->SetRows(rows);
  }
  void ShowLeader(TopLeader& leader, const CultInRatingListElementArgs& row) override;
};
