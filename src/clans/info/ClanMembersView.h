#pragma once

#include "clans/info/ClanInfoController.h"
#include "clans/info/ClanMemberListElement.h"
#include "clans/info/ClanMemberView.h"
#include "engine/ui/Toggle.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/tabs/TabPages.h"

/// Who belongs to a clan, in the order of a rating, and what the player can do about it.
class ClanMembersView final : public ComponentWithStates<ClanInfoState> {
 public:
  void Init(const ClanOfficeData& clan);
  /// Whether the clan takes members in.
  void UpdateToggle(const ClanOfficeData& clan);
  /// The best three stand on their steps, the others in the list. If the player is one of those, his row is
  /// also seen below it.
  void ShowMembers(const std::vector<Ref<ClanMemberListElementArgs>>& members);

  SubRatingsList& SubRatings() const { return *_subRatings; }
  GenericFilterView& FilterView() const { return *_filterView; }
  ClanMemberView& MemberView() const { return *_clanMemberView; }
  /// Leaves the clan, or disbands it.
  Button& OwnButton() const { return *_ownButton; }
  void SetOwnLabel(const std::string& text) { _ownLabel->SetText(text); }
  ButtonWithCost& JoinButton() const { return *_joinButton; }
  ButtonWithCost& AddVacancyButton() const { return *_addVacancyButton; }
  Button& WithdrawButton() const { return *_withdrawButton; }
  Toggle& OpenClanToggle() const { return *_openClanToggle; }

  /// On any of the rows and steps.
  Event<Ref<ClanMemberListElementArgs>> MemberClickedEvent;

  void Awake() override;

 private:
  void HandleMemberClicked(Ref<ClanMemberListElementArgs> member) { MemberClickedEvent(std::move(member)); }

  Authored<SubRatingsList> _subRatings{"_subRatings"};
  Authored<GenericFilterView> _filterView{"_filterView"};
  AuthoredList<ClanMemberListElement> _best{"_best"};
  Authored<ClanMembersScrollView> _clanMembersScrollView{"_clanMembersScrollView"};
  Authored<ClanMemberListElement> _own{"_own"};
  Authored<ClanMemberView> _clanMemberView{"_clanMemberView"};
  Authored<ClanVacanciesBasicInfo> _vacanciesBasicInfo{"_vacanciesBasicInfo"};
  Authored<Button> _ownButton{"_ownButton"};
  Authored<Text> _ownLabel{"_ownLabel"};
  Authored<ButtonWithCost> _joinButton{"_joinButton"};
  Authored<ButtonWithCost> _addVacancyButton{"_addVacancyButton"};
  Authored<Button> _withdrawButton{"_withdrawButton"};
  Authored<Toggle> _openClanToggle{"_openClanToggle"};
};

class ClanMembersViewMediator final
    : public TabMediator<ClanInfoModel, ClanInfoEvents, ClanInfoController, ClanMembersView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ClanMembersView>& view) override;
  void ShowJoinButtons();

  void HandleInit();
  void ShowVacancies();
  void ShowToggle();
  void ShowMembers();
  void HandleSubRating(const Ref<SubRatingListElementArgs>& rating);
  void HandlePeriod();
  /// Orders them anew. The same one stays chosen, if `keepsSelected` and he is still there; else the first.
  void Redraw(bool keepsSelected);
  void SelectRow(const Ref<ClanMemberListElementArgs>& member);

  void HandleLeft();
  void HandleRight();
  void HandleOwn();
  void HandleAddVacancy();
  void HandleToggled(bool isOpen);

  void AskToLeave();
  void AskToDisband();

  Ref<ClanMemberListElementArgs> _selected;
  uint32_t _ratingType = 0;
  uint32_t _ratingPeriod = 0;
  std::string _ratingIconAssetId;
};
