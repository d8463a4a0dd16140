/*
 * Fills the options menu: turns the static data's menu buttons into tabs and puts the selected
 * tab's section prefab into the content area. When the window opens it sets the player's id,
 * builds the tabs and only then selects one, because selection searches the tabs that the bar
 * already holds. A tab change ends the old section, with the work tied to it, before the new one
 * is made. Links pressed in a section are followed with the payload from the window's arguments.
 */
#include "player/menu/MenuWindow.h"

#include "app/platform/OutsideServices.h"
#include "app/update/IAppUpdates.h"
#include "data/login/AuthData.h"
#include "data/player/UserData.h"
#include "data/rows/DicInterfaceExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Text.h"
#include "framework/app/ExternAppMethods.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "player/menu/ExternalLinksView.h"
#include "player/menu/RecommendedAppUpdateView.h"
#include "protocol/Dic.pb.h"
#include "session/user/UserManager.h"
#include "ui/tabs/TabBar.h"
#include "ui/toasts/ToastController.h"

COMPONENT(MenuView);
COMPONENT(MenuWindow);

void MenuView::Start() {
  Listen(_userIdFieldClickHandler, &ComponentPointerClickHandler::OnClickEvent,
         {this, &MenuView::HandleClickOnUserIdField});
}

void MenuView::SetUserId(uint64_t userId) {
  // The bare number is kept apart from the texts, because a press copies only the number: for 42
  // the field reads "ID 42" and the clipboard gets "42".
  _userId = userId;
  const std::string id = std::to_string(userId);
  _yourUserIdField->SetText(
      StringExt::Replacer(GameLocalization::GetValue("YOUR_USERID_TO_COPY"), {{"user_id", id}}));
  _idField->SetText("ID " + id);
}

void MenuView::HandleClickOnUserIdField() {
  ExternAppMethods::CopyToClipboard(std::to_string(_userId));
  IApp::Instance().ToastController().Show(ToastTheme::Info,
                                          GameLocalization::GetValue("COPY_TO_CLIPBOARD_SUCCESS"));
}

void MenuView::ShowTabs(OptionsMenuLinks::Payload payload) {
  _payload = std::move(payload);
  using Tab = TabBarItemData<SelectedTab>;
  std::vector<Ref<Tab>> tabs;
  const Dicts dicts = Game::Instance()->Get<IDictProvider>()->D();
  for (const auto& button : dicts->options_menu_buttons()) {
    const SelectedTab tab = OptionsMenuLinks::TabOf(button);
    // A button gets a tab only if its link names one and a section was registered for that tab.
    // Others are passed over here.
    if (tab != SelectedTab::undefined && MenuSections::Find(tab)) {
      tabs.push_back(Make<Tab>(OptionsMenuButtonExt::GetTitle(button), tab, button.button_id()));
    }
  }
  // However many links lead to no tab, they share this one entry, placed last with `undefined` as
  // its value.
  if (!OptionsMenuLinks::WithoutTab(dicts).empty()) {
    tabs.push_back(Make<Tab>(GameLocalization::GetValue("MENU_WINDOW/DATA_SOURCES"), SelectedTab::undefined));
  }
  _tabBar->Init(tabs);
  Listen(_tabBar, &TabBar::ChangeEvent, {this, &MenuView::HandleTabChanged});
}

void MenuView::SelectTab(SelectedTab tab) {
  const auto& tabs = _tabBar->Data();
  // `undefined` is also the value of the shared links tab, so a search for it could open that one.
  // It is sent to the end instead, which becomes the first tab below.
  const auto wanted =
      tab == SelectedTab::undefined ? tabs.end() : std::ranges::find(tabs, _tabBar->GetItem(tab));
  // Logged only when the section exists but the static data has no button for it. A tab without a
  // section falls back to the first one quietly.
  if (wanted == tabs.end() && tab != SelectedTab::undefined && MenuSections::Find(tab)) {
    Debug::LogError("Can't select [{0}] tab.", OptionsMenuLinks::NameOf(tab));
  }
  _tabBar->SelectByIndex(wanted == tabs.end() ? 0 : static_cast<int>(wanted - tabs.begin()));
}

void MenuView::HandleTabChanged() {
  const auto* section =
      _tabBar->SelectedItem() ? MenuSections::Find(_tabBar->SelectedValue<SelectedTab>()) : nullptr;
  // Sections are compared by address, so an event for the section already shown leaves its
  // objects, and what the player did there, alone.
  if (section == _shown) {
    return;
  }
  CloseSection();
  // Has to follow `CloseSection`, which resets this to null.
  _shown = section;
  if (section) {
    _section = CopyOf(Templates::Get().FindObject(section->prefab), _content.Get());
    // A section may have no factory, and then there is nothing to dispose when it ends.
    _sectionWork = section->factory ? section->factory(*_section) : Ref<Object>();
    if (const auto links = _section->Get<ExternalLinksView>()) {
      links->ClickExternalLinkEvent += {this, &MenuView::HandleLink};
    }
  }
}

void MenuView::HandleLink(const Row<protocol::dic::OptionsMenuButton>& button) {
  OptionsMenuLinks::Follow(*button, _payload);
}

void MenuView::CloseSection() {
  _shown = nullptr;
  // The work goes before the section, since its `Dispose` may still read the section: the settings
  // read their language toggles there. Both fields are emptied first, so a second call, from a tab
  // change or from the window's closing, finds nothing left to end.
  if (const auto work = std::exchange(_sectionWork, {})) {
    work->Dispose();
  }
  if (const auto section = std::exchange(_section, {})) {
    section->Destroy();
  }
}

void MenuWindow::OnShow(MenuWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  // Closing the window changes no tab, so without this the last section's work would never be
  // disposed and a chosen language would not be applied.
  onClose += {_menuView.Get(), &MenuView::CloseSection};
  _menuView->SetUserId(Game::Instance()->Get<UserManager>()->User()->UserId());
  _menuView->ShowTabs(args.Payload);
  _menuView->SelectTab(args.Selected);
  if (OutsideServices::Get().AppUpdates) {
    // Passed as a function, so the login data is read when it is called and not when the window
    // opens.
    const auto isRecommended = [] { return Game::Instance()->Login().AuthData()->Update; };
    Own(Make<AppUpdateRecommended>(IApp::Instance(), _appUpdate.Get(), isRecommended))->Run();
  }
}
