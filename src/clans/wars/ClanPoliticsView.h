/*
 * Shows the clans of a league as a scrolling list, with filters, a search box, the own clan's row
 * and a box that sets the chosen clan beside the own one. ClanPoliticsView holds the widgets and
 * hands out references to them, while the mediator keeps the chosen league, the chosen clan and
 * the current status mediator between events. The status part of the info box is handed out as a
 * Ref, the form in which a WarStatusMediator takes its view. Such a mediator fills its view once,
 * so a changed war needs a new one in _status.
 */
#pragma once

#include "clans/office/ClanWidgets.h"
#include "clans/wars/ClanWarStatusView.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/inputs/ValueInputs.h"
#include "ui/lists/ScrollDynamicBase.h"
#include "ui/tabs/TabPages.h"

/// A clan with its honour, and whether it can be attacked.
class ClanPolicyListElement final : public ClanListElement<ClanPolicyListElementArgs> {
 public:
  void Awake() override;

 private:
  void ApplyArgs() override;
  void ShowClan();

  Authored<Button> _infoButton{"_infoButton"};
  // One of them is seen.
  Authored<SceneObject> _war{"_war"};
  Authored<SceneObject> _blitzWar{"_blitzWar"};
  Authored<SceneObject> _shield{"_shield"};
};

class ClanPoliciesScrollView final : public ScrollDynamicBase<RowViewsHolder<ClanPolicyListElement>> {};

/// The chosen clan beside the own one.
class ClanPolicyInfoBox final : public Component {
 public:
  void UpdateData(const world::ClanData& clan, const std::string& honorAssetId);
  // The own clan gives its icon and nothing else; title, league and status in this box have one
  // widget each.
  void SetOwnClan(const world::ClanData& clan) { _ownCult->SetAssetId(clan.GetClanCultIconAssetId()); }
  Ref<office::ClanWarStatusView> StatusView() const { return _statusView.Get(); }

 private:
  Authored<GameImage> _ownCult{"_ownCult"};
  Authored<GameImage> _cult{"_cult"};
  Authored<office::ClanTitle> _title{"_title"};
  Authored<ClanLeagueBaseInfoView> _league{"_league"};
  Authored<office::ClanWarStatusView> _statusView{"_statusView"};
};

/// The clans of a league, for the head to choose an enemy.
class ClanPoliticsView final : public Component {
 public:
  ClanPoliciesScrollView& List() const { return *_list; }
  /// Says so instead of an empty list.
  void ShowNothingFound(bool isEmpty) { _nothing->SetActive(isEmpty); }
  GenericFilterView& FilterView() const { return *_filterView; }
  GenericSubFilterView& Leagues() const { return *_leagues; }
  ::SearchInput& SearchInput() const { return *_searchInput; }
  Button& SearchButton() const { return *_searchButton; }
  ClanRow& OwnClan() const { return *_ownClan; }
  Button& OwnIsleButton() const { return *_ownIsleButton; }
  ClanPolicyInfoBox& InfoBox() const { return *_infoBox; }

 private:
  Authored<ClanPoliciesScrollView> _list{"_list"};
  Authored<SceneObject> _nothing{"_nothing"};
  Authored<GenericFilterView> _filterView{"_filterView"};
  Authored<GenericSubFilterView> _leagues{"_leagues"};
  // The leading colons are needed: inside this class the plain name means the accessor above,
  // which hides the type.
  Authored<::SearchInput> _searchInput{"_searchInput"};
  Authored<Button> _searchButton{"_searchButton"};
  Authored<ClanRow> _ownClan{"_ownClan"};
  Authored<Button> _ownIsleButton{"_ownIsleButton"};
  Authored<ClanPolicyInfoBox> _infoBox{"_infoBox"};
};

class ClanPoliticsViewMediator final : public TabMediator<ClanWarsOfficeModel, ClanWarsOfficeEvents,
                                                          ClanWarsOfficeController, ClanPoliticsView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ClanPoliticsView>& view) override;
  void ResetView(const Ref<ClanPoliticsView>& view) override;

  void ShowOwnClan();
  void HandleLeague(SubFilterListElement& league);
  void HandleFilter();
  void RequestFirst();
  void ShowFirst();
  void ShowNext();
  void SelectRow(const Ref<ClanPolicyListElementArgs>& clan);
  void ShowStatus();
  void HandleWarStateChanged();
  void GoToOwnIsle();
  void GoToIsle();

  uint32_t LeagueId() const;

  Ref<SubFilterListElement> _league;
  // Rows are passed as their args, the same type that TruceStatusViewMediator takes for a clan
  // without a war.
  Ref<ClanPolicyListElementArgs> _selected;
  // Held by the common base, so that the attacker's, the defender's and the truce mediator all fit
  // here.
  Ref<office::WarStatusMediator> _status;
};
