/*
 * Declares the rows, lists, views and mediators of the two season ratings. Clans and users share
 * SeasonRankingView, which adds sortable column heads and a sign for a missing own row to the
 * general ranking; the concrete classes only fix the types. Rows travel from the model through the
 * categories' sorting into the view.
 */
#pragma once

#include "competition/ratings/RankingView.h"
#include "competition/season/SortCategoryTable.h"
#include "ui/tabs/TabPages.h"

class ClanSeasonRatingsListElement final : public SelectableListElement<ClanSeasonRatingsListElementArgs> {
  void ApplyArgs() override;

  Authored<ClanRow> _clan{"_clan"};
  // The scores have to come in the order of the column heads, as the model prepares them.
  Authored<SeasonScores> _scores{"_scores"};
};

class UserSeasonRatingsListElement final : public SelectableListElement<UserSeasonRatingsListElementArgs> {
  void ApplyArgs() override;

  Authored<PlayerRow> _player{"_player"};
  Authored<SeasonScores> _scores{"_scores"};
};

// Empty, but needed as a class with a name of its own, since COMPONENT takes one and the view
// names it as its list.
class ClanSeasonRatingsScrollView final
    : public ScrollGenericBase<RowViewsHolder<ClanSeasonRatingsListElement>> {};
class UserSeasonRatingsScrollView final
    : public ScrollGenericBase<RowViewsHolder<UserSeasonRatingsListElement>> {};

/// A rating of the season below the heads of its columns.
template <class TList, class TRow>
class SeasonRankingView : public RankingView<TList, TRow> {
 public:
  SortCategoryTable& Categories() const { return *_categories; }
  /// Of whoever plays; none says that he doesn't take part.
  void ShowOwn(const Ref<typename TRow::ElementArgs>& row) {
    // The base depends on the template's parameters, so its members are found only through this->.
    this->SetMyRow(row);
    _noRow->SetActive(!row);
  }

 private:
  Authored<SortCategoryTable> _categories{"_categories"};
  Authored<SceneObject> _noRow{"_noRow"};
};

class ClanRatingsView final
    : public SeasonRankingView<ClanSeasonRatingsScrollView, ClanSeasonRatingsListElement> {};
class UserRatingsView final
    : public SeasonRankingView<UserSeasonRatingsScrollView, UserSeasonRatingsListElement> {};

class ClanRatingsViewMediator final
    : public TabMediator<RatingsModel, RatingsEvents, RatingsController, ClanRatingsView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ClanRatingsView>& view) override;
  void ShowRating();
  // Sorts what the model has at this moment. The model hands its rows out as const, so their order
  // by place is kept there, whatever column is chosen.
  void ShowList() { View()->SetRows(View()->Categories().Sorted(Model()->Clans().Rows)); }
  void HandleRowClicked(const Ref<ClanSeasonRatingsListElementArgs>& row);
};

class UserRatingsViewMediator final
    : public TabMediator<RatingsModel, RatingsEvents, RatingsController, UserRatingsView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<UserRatingsView>& view) override;
  void ShowRating();
  // Runs both after new rows have come and after a click on a column head, so the chosen sorting
  // also applies to a fresh answer.
  void ShowList() { View()->SetRows(View()->Categories().Sorted(Model()->Users().Rows)); }
};
