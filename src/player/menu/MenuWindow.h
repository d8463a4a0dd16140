#pragma once

#include "player/menu/OptionsMenuLinks.h"
#include "ui/windows/ClosableBaseWindow.h"

class ComponentPointerClickHandler;
class RecommendedAppUpdateView;
class TabBar;
class Text;

/// The tabs, the section of the selected one, and the player's id, which a press copies.
class MenuView final : public Component {
 public:
  /// Sections come with the static data's links, in their order, and after them one for the links out of the
  /// game, which get the payload.
  void ShowTabs(OptionsMenuLinks::Payload payload);
  /// Without such a tab the first one.
  void SelectTab(SelectedTab tab);
  void SetUserId(uint64_t userId);
  /// Ends the open section.
  void CloseSection();

  void Start() override;

 private:
  void HandleTabChanged();
  void HandleLink(const Row<protocol::dic::OptionsMenuButton>& button);
  void HandleClickOnUserIdField();

  Authored<Text> _yourUserIdField{"_yourUserIdField"};
  Authored<Text> _idField{"_idField"};
  Authored<ComponentPointerClickHandler> _userIdFieldClickHandler{"_userIdFieldClickHandler"};
  Authored<SceneObject> _content{"_content"};
  Authored<TabBar> _tabBar{"_tabBar"};
  uint64_t _userId = 0;
  OptionsMenuLinks::Payload _payload;
  const MenuSections::Section* _shown = nullptr;
  Ref<SceneObject> _section;
  Ref<Object> _sectionWork;
};

class MenuWindowArgs final : public BaseWindowArgs {
 public:
  explicit MenuWindowArgs(SelectedTab selected = SelectedTab::undefined,
                          OptionsMenuLinks::Payload payload = {})
      : Selected(selected), Payload(std::move(payload)) {}

  /// `undefined` is the first one.
  const SelectedTab Selected;
  const OptionsMenuLinks::Payload Payload;
};

/// The player's options. What its tabs show are `MenuSections`.
class MenuWindow final : public ClosableBaseWindow<MenuWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/MenuWindow";

  void SelectTab(SelectedTab tab) { _menuView->SelectTab(tab); }

 private:
  void OnShow(MenuWindowArgs& args) override;

  Authored<MenuView> _menuView{"_menuView"};
  /// Never seen where no store updates the game.
  Authored<RecommendedAppUpdateView> _appUpdate{"_appUpdate"};
};
