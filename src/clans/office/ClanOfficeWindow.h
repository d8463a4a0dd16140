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

  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<ClanCreationView> _clanCreationTab{"_clanCreationTab"};
  Authored<VacanciesView> _vacanciesTab{"_vacanciesTab"};
  Authored<AboutClansView> _aboutClansTab{"_aboutClansTab"};
};
