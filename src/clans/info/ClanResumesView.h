/*
 * Declares the page of join requests and the mediator that runs it. The view hands out its
 * controls and shows the clan's own facts, while the mediator listens to those controls, asks the
 * controller for pages and puts the answers into the list. Between events the mediator remembers
 * just the selected row, the chosen sub-filter and whether a new list is awaited.
 */
#pragma once

#include "clans/info/ClanMemberView.h"
#include "clans/info/ClanResumesController.h"
#include "clans/rows/ClanResumesScrollView.h"
#include "engine/ui/Toggle.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"

// Each first page sets COMMON or NO_RESUMES, depending on whether it has rows; the mediator
// doesn't set UNKNOWN_STATE.
enum class ClanResumesState { UNKNOWN_STATE = 0, COMMON = 1, NO_RESUMES = 2 };

/// Who would like to join the clan, for its head to answer.
class ClanResumesView final : public ComponentWithStates<ClanResumesState> {
 public:
  // Sets the toggle as well, so UpdateToggle alone is enough when only the clan's flags have
  // changed.
  void Init(const ClanOfficeData& clan);
  /// Whether the clan takes members in.
  void UpdateToggle(const ClanOfficeData& clan);

  ClanResumesScrollView& List() const { return *_osaView; }
  GenericFilterView& FilterView() const { return *_filterView; }
  GenericSubFilterView& SubFilters() const { return *_subFilters; }
  ClanMemberView& CandidateInfo() const { return *_candidateInfo; }
  ButtonWithCost& AddVacancyButton() const { return *_addVacancyButton; }
  Toggle& OpenClanToggle() const { return *_openClanToggle; }

 private:
  Authored<ClanResumesScrollView> _osaView{"_osaView"};
  Authored<GenericFilterView> _filterView{"_filterView"};
  Authored<GenericSubFilterView> _subFilters{"_subFilters"};
  Authored<ClanMemberView> _candidateInfo{"_candidateInfo"};
  Authored<ClanVacanciesBasicInfo> _vacanciesBasicInfo{"_vacanciesBasicInfo"};
  Authored<ButtonWithCost> _addVacancyButton{"_addVacancyButton"};
  Authored<Toggle> _openClanToggle{"_openClanToggle"};
};

class ClanResumesViewMediator final
    : public TabMediator<ClanResumesModel, ClanResumesEvents, ClanResumesController, ClanResumesView> {
 public:
  using TabMediator::TabMediator;

  // Builds the model, events and controller for the page around those of the given clan.
  static Ref<ClanResumesViewMediator> Create(const Ref<ClanInfoController>& clan);

 private:
  void SetupView(const Ref<ClanResumesView>& view) override;
  void ShowVacancies();
  void ShowToggle();

  void HandleSubFilter(SubFilterListElement& filter);
  void RequestFirst();
  void ShowFirst();
  void ShowNext();
  void Remove(uint64_t userId);
  void SelectRow(const Ref<UserInRatingListElementArgs>& row);

  void HandleAccept();
  void HandleDecline();
  void HandleToggled(bool isOpen);

  // Null while nobody is selected; the two answer buttons then do nothing.
  Ref<UserInRatingListElementArgs> _selected;
  // May still point to an element that is no longer alive, so ask IsAlive before using it.
  Ref<SubFilterListElement> _selectedFilter;
  /// Another list was asked for, whose first one is to be shown.
  bool _isOtherList = false;
};
