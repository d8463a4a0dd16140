/*
 * A window that lists guests, narrowed by a tab and a search text. OnShow connects the list, the
 * search and the tab bar to their handlers. Each change of tab or text runs ShowGuests, which
 * rebuilds the list from the unchanged arguments. A click on a row leads to a dialog, and its
 * green button to a toast. The rows share the Guest objects held by the arguments.
 */
#pragma once

#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "framework/app/IApp.h"
#include "ui/inputs/ValueInputs.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/tabs/TabBar.h"
#include "ui/toasts/ToastController.h"
#include "ui/tooltips/TitleWhitListToolTipView.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "ui/windows/DialogWindow.h"

// A whole window, written as a feature would write it: a tab bar, a list that it and a search text narrow,
// a tooltip and a dialog. Its template is tests/gallery/GuestsWindow.xml.
namespace samples {

/// What a row shows.
class Guest final : public SelectableListElementArgs<> {
 public:
  // The texts are copied into strings, so what the caller passes in need not outlive the call.
  Guest(std::string_view picture, std::string_view name, std::string_view came, bool isFriend = false)
      : Picture(picture), Name(name), Came(came), IsFriend(isFriend) {}

  std::string Picture;
  std::string Name;
  // Has to read on from "Was here", as in "Was here an hour ago", because the tooltip joins the
  // two.
  std::string Came;
  bool IsFriend;
};

// One row of the list, which also supplies the tooltip about its guest. Both take everything from
// the Guest in Args, so the row keeps no state of its own.
class GuestRow final : public SelectableListElement<Guest>, public IToolTipDataProvider {
  /// Comes with a long press on the row.
  Ref<BaseToolTipData> GetData() override {
    return Make<ToolTipData<TitleWhitListToolTipData>>(
        TitleWhitListToolTipView::TOOL_TIP_ID,
        TitleWhitListToolTipData{Args()->Name, {"Was here " + Args()->Came, "Has brought you 3 gifts"}});
  }
  void ApplyArgs() override {
    _picture->SetName(Args()->Picture);
    _name->SetText(Args()->Name);
    _came->SetText(Args()->Came);
    // Set in both directions, so a row that is given another guest does not keep the heart of the
    // one before.
    _heart->SetActive(Args()->IsFriend);
  }

  Authored<Picture> _picture{"_picture"};
  Authored<Text> _name{"_name"};
  Authored<Text> _came{"_came"};
  Authored<SceneObject> _heart{"_heart"};
};

class GuestList final : public ScrollGenericBase<RowViewsHolder<GuestRow>> {};

class GuestsWindowArgs final : public BaseWindowArgs {
 public:
  std::vector<Ref<Guest>> Guests;
};

class GuestsWindow final : public ClosableBaseWindow<GuestsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/GuestsWindow";

 private:
  enum class Page { ALL, FRIENDS };

  // Handlers are connected before the tabs are filled and the first is selected. Nothing here
  // calls ShowGuests directly, so the first filling of the list comes from the tab bar's change
  // event; connecting later would miss it.
  void OnShow(GuestsWindowArgs& args) override {
    ClosableBaseWindow::OnShow(args);
    _list->onClick += {this, &GuestsWindow::HandleGuestClicked};
    _search->InputChangedEvent += {this, &GuestsWindow::ShowGuests};
    _tabBar->ChangeEvent += {this, &GuestsWindow::ShowGuests};
    // The value type has to be the same Page with which ShowGuests asks for the selected value.
    _tabBar->Init<Page>({{"Everybody", Page::ALL}, {"Friends", Page::FRIENDS}});
    _tabBar->SelectByIndex(0);
  }

  void ShowGuests() {
    const bool onlyFriends = _tabBar->SelectedValue<Page>() == Page::FRIENDS;
    std::vector<Ref<Guest>> shown;
    for (const auto& guest : WindowArgs()->Guests) {
      // A guest must pass both tests. The name is compared letter for letter, so a filter value of
      // "sol" finds Ysolde and "Sol" does not; an empty one lets every name through.
      if ((guest->IsFriend || !onlyFriends) &&
          guest->Name.find(_search->FilterValue()) != std::string::npos) {
        shown.push_back(guest);
      }
    }
    _list->SetItems(shown);
    _nobody->SetActive(shown.empty());
  }

  void HandleGuestClicked(Ref<Guest> guest) {
    const auto args = Make<DialogWindowArgs>();
    args->Title = "A gift";
    args->Description = "Send " + guest->Name + " a basket of fruit from your tree?";
    // Cancel carries no callback, so it sends nothing. Send binds the clicked guest, so the later
    // call gets the same one even if the list has been narrowed meanwhile.
    args->Buttons = {{.Label = DialogWindow::CANCEL_LABEL()},
                     {.Label = "Send",
                      .ColorOfButton = DialogButtonsConfig::GREEN,
                      .ButtonCallback = {this, &GuestsWindow::SendGift, guest}}};
    DialogWindow::Show(args);
  }
  void SendGift(const Ref<Guest>& guest) {
    IApp::Instance().ToastController().Show(ToastTheme::Info, guest->Name + " will be glad!");
  }

  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<SearchInput> _search{"_search"};
  Authored<GuestList> _list{"_list"};
  Authored<SceneObject> _nobody{"_nobody"};
};

/// Opens it with some guests.
Ref<GuestsWindow> ShowGuestsWindow();

}  // namespace samples
