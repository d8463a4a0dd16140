#pragma once

#include "clans/office/AboutClansView.h"
#include "clans/office/ClanCreationView.h"
#include "clans/office/VacanciesView.h"
#include "ui/windows/ClosableBaseWindow.h"

class ClanOfficeWindowArgs final : public BaseWindowArgs {};

/// For players without a clan: what clans are, a new one, and those that take members in. It closes when the
/// player has one.
class ClanOfficeWindow final : public WindowWhitCloseButton<ClanOfficeWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Clans/Office/ClanOfficeWindow";

 private:
  enum Tab : uint32_t { ABOUT = 0, CREATION = 1, VACANCIES = 2 };

  void OnShow(ClanOfficeWindowArgs& args) override;
  void HandleCloseRequested() { Close(WindowCloseReason::unknown); }

  template <class Mediator, class View>
  Ref<IHideableMediator> ShowTab(Ref<Mediator>& mediator, const Authored<View>& view);
  Ref<IHideableMediator> ShowAbout();
  Ref<IHideableMediator> ShowCreation();
  Ref<IHideableMediator> ShowVacancies();

  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<ClanCreationView> _clanCreationTab{"_clanCreationTab"};
  Authored<VacanciesView> _vacanciesTab{"_vacanciesTab"};
  Authored<AboutClansView> _aboutClansTab{"_aboutClansTab"};

  Ref<ClanOfficeController> _controller;
  Ref<AboutClansViewMediator> _about;
  Ref<ClanCreationViewMediator> _creation;
  Ref<VacanciesViewMediator> _vacancies;
};
