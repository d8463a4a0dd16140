/*
 * Fills tab bars, lists, an information panel and pickers with fixed values, so that they can be
 * shown with no feature behind them. Each view does its work in Start: it makes argument objects,
 * hands them to a bar or list, and the row classes put the strings from those arguments into their
 * own texts and pictures. A row class and its arguments are tied together by template parameters,
 * so a new kind of row needs both. Within a view, records are finished before they are handed
 * over, and a bar gets its tabs before one is selected.
 */
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "ui/controls/SliderWithButtons.h"
#include "ui/controls/ValuePicker.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/lists/SelectorGenericList.h"
#include "ui/lists/TitledList.h"
#include "ui/lists/TitleWithLevel.h"
#include "ui/tabs/TabBar.h"

// Views that fill themselves, as a feature's mediator would fill them.
namespace samples {

// Declared ahead because the arguments name the row as a template parameter, while the row in turn
// names the arguments.
class MemberRow;

class MemberArgs final : public SelectableListElementArgs<MemberRow> {
 public:
  MemberArgs(std::string_view badge, std::string_view name, std::string_view points)
      : Badge(badge), Name(name), Points(points) {}
  std::string Badge;
  std::string Name;
  std::string Points;
};

class MemberRow final : public SelectableListElement<MemberArgs> {
 protected:
  void ApplyArgs() override {
    // The index counts from zero and the shown place from one, so the row with index 0 reads "1".
    _place->SetText(std::to_string(Args()->index + 1));
    _badge->SetName(Args()->Badge);
    _name->SetText(Args()->Name);
    _points->SetText(Args()->Points);
  }

 private:
  Authored<Text> _place{"_place"};
  Authored<Picture> _badge{"_badge"};
  Authored<Text> _name{"_name"};
  Authored<Text> _points{"_points"};
};

class MemberList final : public ScrollGenericBase<RowViewsHolder<MemberRow>> {};

class NoteArgs final : public BaseTitledListElementArgs {
 public:
  explicit NoteArgs(std::string_view text) : Text(text) {}
  std::string Text;
};

class NoteRow final : public BaseTitledListElement<NoteArgs> {
 protected:
  // Reads the arguments it is handed, where MemberRow asks Args() for its own.
  void OnInit(const Ref<NoteArgs>& args) override { _text->SetText(args->Text); }

 private:
  Authored<Text> _text{"_text"};
};

class FactArgs final : public BaseTitledListElementArgs {
 public:
  FactArgs(std::string_view label, std::string_view value) : Label(label), Value(value) {}
  std::string Label;
  std::string Value;
};

class FactRow final : public BaseTitledListElement<FactArgs> {
 protected:
  void OnInit(const Ref<FactArgs>& args) override {
    _label->SetText(args->Label);
    _value->SetText(args->Value);
  }

 private:
  Authored<Text> _label{"_label"};
  Authored<Text> _value{"_value"};
};

/// A tab bar, a list with a selection and an information panel.
class MembersView final : public Component {
 public:
  void Start() override {
    TabBar::Records tabs;
    for (const char* title : {"Members", "Requests", "Treasury", "Chronicle", "Expeditions"}) {
      tabs.push_back(Make<TabBarItemData<>>(title));
    }
    // Count and state are set on the records before Init, so the bar receives them complete. Index
    // 1 is "Requests" and index 4 is "Expeditions"; reordering the titles moves both marks to
    // other tabs.
    tabs[1]->SetCount(3);
    tabs[4]->TabBarState = TabBarItemData<>::State::CUSTOM;
    _tabBar->Init(tabs);
    _tabBar->SelectByIndex(0, true);

    // Badges and names are paired by position through the same i % 7, so both arrays must keep
    // seven entries.
    static constexpr const char* BADGES[] = {"🐉", "🦉", "🐍", "🦁", "🐺", "🦅", "🐗"};
    static constexpr const char* NAMES[] = {"Aurelian", "Ysolde", "Corvin", "Thessaly",
                                            "Bramwick", "Isaura", "Odran"};
    std::vector<Ref<MemberArgs>> members;
    for (int i = 0; i < 40; ++i) {
      // The points are two numbers joined by a space, to look like one grouped number. For i = 0
      // they read "9 940", for i = 8 "1 804" and for i = 9 "9 787", so they don't fall steadily
      // down the list. The second part runs from 940 to 277 over the 40 rows and thus keeps three
      // digits without padding.
      members.push_back(Make<MemberArgs>(BADGES[i % 7], NAMES[i % 7],
                                         std::to_string(9 - i % 9) + " " + std::to_string(940 - 17 * i)));
      // ApplyArgs turns this index into the shown place, so it has to follow the order of the
      // vector.
      members.back()->index = i;
    }
    // Row 1 is Ysolde, whom the information panel below describes. The two are matched by hand
    // only.
    members[1]->SetSelected(true);
    _list->SetItems(members);

    _info->Init();
    _info->SetTitle("Ysolde");
    // One panel takes elements of different kinds: a note with a single text, then facts with a
    // label and a value.
    _info->AddElement(
        Make<NoteArgs>("Keeper of the eastern gate. She joined in the first spring of the clan."));
    _info->AddElement(Make<FactArgs>("Rank", "Elder"));
    _info->AddElement(Make<FactArgs>("Victories", "1 204"));
    _info->AddElement(Make<FactArgs>("Gifts to the clan", "36 500"));
  }

 private:
  Authored<Button> _closeButton{"_closeButton"};
  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<MemberList> _list{"_list"};
  Authored<TitledList> _info{"_info"};
};

/// What is turned, pulled and paged through.
class PickersView final : public Component {
 public:
  void Start() override {
    _picker->Init({1, 5, 10, 25, 50}, [](int value) { return std::to_string(value); });
    // 10 is one of the offered values, not a position, as there are just five entries.
    _picker->ScrollTo(10);
    _slider->Init(48);
  }

 private:
  Authored<Button> _closeButton{"_closeButton"};
  Authored<IntegerValuePicker> _picker{"_picker"};
  Authored<SliderWithButtons> _slider{"_slider"};
};

class SpellArgs final : public GenericListElementArgs {
 public:
  SpellArgs(std::string_view icon, std::string_view name, std::string_view cost)
      : Icon(icon), Name(name), Cost(cost) {}
  std::string Icon;
  std::string Name;
  std::string Cost;
};

class SpellRow final : public SelectedGenericListElement<SpellArgs> {
 public:
  // Runs the base's handling first, then shows or hides the row's own mark, so both follow the
  // same flag.
  void SetSelected(bool selected) override {
    SelectedGenericListElement::SetSelected(selected);
    _selectedImage->SetActive(selected);
  }

 protected:
  void OnInit(const Ref<SpellArgs>& args) override {
    _icon->SetName(args->Icon);
    _name->SetText(args->Name);
    _cost->SetText(args->Cost);
  }

 private:
  Authored<SceneObject> _selectedImage{"_selectedImage"};
  Authored<Picture> _icon{"_icon"};
  Authored<Text> _name{"_name"};
  Authored<Text> _cost{"_cost"};
};

class SpellBook final : public SelectorGenericList<SelectedGenericListArgs<SpellArgs>, SpellRow> {};

/// Both kinds of tab bars, and a list that selects.
class TabBarsView final : public Component {
 public:
  void Start() override {
    _categories->Init(TabsOf({"Battle", "Healing", "Weather", "Beasts"}));
    // Positions count from zero: 2 is "Weather" here, and 3 is "Fourth circle" in the bar below.
    _categories->SelectByIndex(2);
    _tabBar->Init(TabsOf(
        {"First circle", "Second circle", "Third circle", "Fourth circle", "Fifth circle", "Sixth circle"}));
    _tabBar->SelectByIndex(3);
    _list->SetData(
        {{Make<SpellArgs>("⚡", "Call of the Storm", "12"), Make<SpellArgs>("❄️", "Breath of Frost", "8"),
          Make<SpellArgs>("🌪️", "Whirlwind", "15"), Make<SpellArgs>("🌈", "Rainbow Bridge", "20")},
         0});
    // Repeats the name of the first spell in the list by hand; nothing here links the title to the
    // selection.
    _title->SetTitle("Call of the Storm");
    _title->SetLevel(7);
  }

 private:
  // Makes one record per title in the given order, so a title's position is also its index for
  // SelectByIndex.
  static TabBar::Records TabsOf(const std::vector<std::string>& titles) {
    TabBar::Records tabs;
    for (const std::string& title : titles) {
      tabs.push_back(Make<TabBarItemData<>>(title));
    }
    return tabs;
  }

  Authored<Button> _closeButton{"_closeButton"};
  Authored<TabBar> _categories{"_categories"};
  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<SpellBook> _list{"_list"};
  Authored<TitleWithLevel> _title{"_title"};
};

}  // namespace samples

COMPONENT(samples::MemberRow);
COMPONENT(samples::MemberList);
COMPONENT(samples::NoteRow);
COMPONENT(samples::FactRow);
COMPONENT(samples::MembersView);
COMPONENT(samples::PickersView);
COMPONENT(samples::SpellRow);
COMPONENT(samples::SpellBook);
COMPONENT(samples::TabBarsView);
