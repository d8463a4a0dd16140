/*
 * Declares the widgets of the page with clans to join and the mediator that drives them. The
 * widgets display and hand out their parts, while the mediator listens to those parts, keeps the
 * choice and the search between events, and passes requests to ClanOfficeController.
 */
#pragma once

#include "clans/office/ClanOfficeController.h"
#include "clans/office/ClanWidgets.h"
#include "engine/ui/Toggle.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/inputs/ValueInputs.h"
#include "ui/lists/ScrollDynamicBase.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"
#include "views/requirements/RequirementsView.h"

/// The chosen clan, and what the player can ask of it.
enum class ClanVacancyState { UNKNOWN_STATE = 0, IDLE = 1, REQUESTED_CLAN = 2 };

// Shows one clan, filled by UpdateData when the choice changes. Its state is set apart from that,
// because a request can be sent or withdrawn while the same clan stays chosen.
class ClanVacancyInfoBox final : public ComponentWithStates<ClanVacancyState> {
 public:
  void UpdateData(const ClanInRatingListElementArgs& clan, const Dicts& dicts, const Ref<UserData>& user,
                  const std::string& honorAssetId);

  Button& InfoButton() const { return *_infoButton; }
  Button& RequestButton() const { return *_requestButton; }
  Button& WithdrawButton() const { return *_withdrawButton; }

 private:
  Authored<office::ClanTitle> _title{"_title"};
  Authored<GameImage> _cult{"_cult"};
  Authored<ClanLeagueBaseInfoView> _league{"_league"};
  Authored<TitleIconValueBackground> _members{"_members"};
  Authored<RequirementsView> _requirements{"_requirements"};
  Authored<Button> _infoButton{"_infoButton"};
  Authored<Button> _requestButton{"_requestButton"};
  Authored<Button> _withdrawButton{"_withdrawButton"};
};

/// The clan that the player has asked, below the list. It never looks chosen.
class RequestedClanListElement final : public ClanInRatingListElement {
  void ApplyArgs() override;
  // Choosing marks the clan's arguments, and a click on this row goes to the same handler as one
  // in the list. The empty body keeps that mark from showing here.
  void Select(bool) override {}
};

// Gives the template's instance a name of its own, under which it is registered as a component.
class ClansInRatingsScrollView final : public ScrollDynamicBase<RowViewsHolder<ClanInRatingListElement>> {};

/// Clans that take members in.
class VacanciesView final : public Component {
 public:
  ClansInRatingsScrollView& List() const { return *_list; }
  /// Says so instead of an empty list.
  void ShowNothingFound(bool isEmpty) { _nothing->SetActive(isEmpty); }
  SubRatingsList& SubRatings() const { return *_subRatings; }
  GenericFilterView& FilterView() const { return *_filterView; }
  ClanVacancyInfoBox& ClanInfoBox() const { return *_clanInfoBox; }
  /// Only clans that may take the player in.
  Toggle& AvaliableFilter() const { return *_avaliableFilter; }
  ::SearchInput& SearchInput() const { return *_searchInput; }
  Button& SearchButton() const { return *_searchButton; }
  Button& ResetButton() const { return *_resetButton; }
  RequestedClanListElement& RequestedClan() const { return *_requestedClan; }
  /// Tells of the rating by which the clans are ordered.
  Button& InfoButton() const { return *_infoButton; }

 private:
  Authored<ClansInRatingsScrollView> _list{"_list"};
  Authored<SceneObject> _nothing{"_nothing"};
  Authored<SubRatingsList> _subRatings{"_subRatings"};
  Authored<GenericFilterView> _filterView{"_filterView"};
  Authored<ClanVacancyInfoBox> _clanInfoBox{"_clanInfoBox"};
  Authored<Toggle> _avaliableFilter{"_avaliableFilter"};
  Authored<::SearchInput> _searchInput{"_searchInput"};
  Authored<Button> _searchButton{"_searchButton"};
  Authored<Button> _resetButton{"_resetButton"};
  Authored<RequestedClanListElement> _requestedClan{"_requestedClan"};
  Authored<Button> _infoButton{"_infoButton"};
};

class VacanciesViewMediator final
    : public TabMediator<ClanOfficeModel, ClanOfficeEvents, ClanOfficeController, VacanciesView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<VacanciesView>& view) override;

  // Starts the list anew with the whole search; every change of a filter ends here.
  void RequestFirst();
  void RequestAfter();
  void RequestBefore();
  void ShowFirst();
  void ShowAdditional(uint32_t page);
  void RemoveRows(int count, bool fromEnd);
  // To be called after the model's pages have changed, for it reads the first and the last of
  // them.
  void UpdateBounds();

  // Takes none as well, which clears the choice and hides the box.
  void SelectRow(const Ref<ClanInRatingListElementArgs>& clan);
  // Reads both the choice and the model's requested clan, so it has to follow a change of either.
  void ShowRequestedClan();

  void HandleSubRating(const Ref<SubRatingListElementArgs>& args);
  void HandlePeriod();
  // Has to follow a change of the typed text or of the search's title, as each governs one of the
  // buttons.
  void ValidateSearch();
  void HandleSearch();
  void HandleReset();
  void ShowClan();
  void ShowRating();
  void HandleRequest();
  void HandleWithdraw();

  // None while nothing is chosen. The selection mark sits in these arguments rather than in a row,
  // so the mediator needn't know which row shows them.
  Ref<ClanInRatingListElementArgs> _selected;
  // Lives on between requests, so changing one filter leaves the others in force. Its title is the
  // one last searched for, not the text being typed.
  ClanOfficeController::Search _search;
  // Belongs to the sub-rating clicked last and is kept for ShowRating.
  std::string _ratingDescription;
};
