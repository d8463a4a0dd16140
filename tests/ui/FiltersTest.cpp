/*
 * Checks the filter controls with taps and typed text: the panel, the groups with their dropdown
 * of kinds, rows of single choices and the sort control. Filter controls write into FilterInfo
 * records, where Enabled says whether the filter counts and Data is a variant whose type depends
 * on the filter. They announce changes by events, which the fixtures count or collect. The
 * dropdown takes its kinds from the groups view it is linked to, so both are initialised before a
 * group is tapped. Dictionary rows are built here and given out through GameTable.
 */
#include <gmock/gmock.h>

#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicItems.pb.h"
#include "tests/engine/CanvasFixture.h"
#include "tests/ui/TestApp.h"
#include "ui/elements/Buttons.h"
#include "ui/filters/CraftFiltersView.h"
#include "ui/filters/FilterRows.h"
#include "ui/filters/FiltersView.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/filters/MetaFiltersView.h"
#include "ui/filters/SortControlView.h"
#include "ui/filters/SubFiltersDropdown.h"
#include "ui/tooltips/TitleWhitListToolTipView.h"

namespace {

using testing::ElementsAre;
using Type = FilterInfo::FilterType;

// Builds a row of whichever dictionary type is asked for. The title isn't a plain field but a
// message marked with the row type's own TITLE id.
template <class Row>
std::shared_ptr<Row> RowOf(uint32_t id, uint32_t order, const char* title) {
  auto row = std::make_shared<Row>();
  row->set_filter_id(id);
  row->set_sort_order(order);
  auto* text = row->add_messages();
  text->set_content_string_id(Row::TITLE);
  text->set_message(title);
  return row;
}

std::vector<std::string> Titles(const FilterInfo& info) {
  std::vector<std::string> titles;
  // std::get throws if Data holds another alternative, so this also checks the kind of record.
  for (const ItemFilter& filter : *std::get<FilterInfo::Shared<ItemFilter>>(info.Data)) {
    titles.push_back(FilterRows::Title(filter));
  }
  return titles;
}

struct FiltersTest : CanvasFixture {
  ~FiltersTest() override { GameTable::Get() = {}; }

  /// The filters "Swords", "Staffs" and "Rings", shown in the opposite order.
  static std::map<uint32_t, ItemFilter> Kinds() {
    return {{1, RowOf<protocol::dic::ArtikulTypeFilters>(1, 30, "Swords")},
            {2, RowOf<protocol::dic::ArtikulTypeFilters>(2, 20, "Staffs")},
            {3, RowOf<protocol::dic::ArtikulTypeFilters>(3, 10, "Rings")}};
  }
  // Magic comes first although its sort order is the higher one, so the view has to sort: index 0
  // is Weapons, index 1 Magic. Staffs belongs to both groups and may be offered only once.
  static std::vector<MetaFilter> Groups() {
    using Group = protocol::dic::ArtikulTypeMetaFilterDic;
    auto weapons = RowOf<Group>(1, 1, "Weapons");
    weapons->add_sub_filter_ids(1);
    weapons->add_sub_filter_ids(2);
    auto magic = RowOf<Group>(2, 2, "Magic");
    magic->add_sub_filter_ids(2);
    magic->add_sub_filter_ids(3);
    magic->add_sub_filter_ids(77);  // has no row
    return std::vector<MetaFilter>{magic, weapons};
  }
  template <class T>
  void CountChanges(T& view) {
    view.ChangedEvent += Callback<void()>([this] { ++changes; });
  }

  int changes = 0;
};

TEST_F(FiltersTest, PanelKeepsOneRecordForEachControl) {
  GameTable::Get().GetItemFilters = [](uint32_t type) {
    EXPECT_EQ(type, 128u);
    const auto kinds = Kinds();
    return std::vector<ItemFilter>{kinds.at(1), kinds.at(2)};
  };
  const auto panel =
      Show<FiltersView>("<Filters at='top' width='1200' price='true' achieved='true' craft='true'/>");
  CountChanges(*panel);
  // Returns a reference to the panel's own record, so later calls see its current state; at()
  // throws if there is no record for the type.
  const auto info = [&](Type type) -> FilterInfo& { return *panel->FiltersInfoDictionary().at(type); };
  const auto buttons = panel->GetObject().AllBelow<FilterButton>();

  // Both buttons feed the one Skill record. It stays enabled until the last of them is off, and
  // the four taps make four changes.
  finger.Tap(*buttons[2]);
  finger.Tap(*buttons[1]);
  EXPECT_THAT(std::get<std::vector<int>>(info(Type::Skill).Data), ElementsAre(2, 5)) << "mana and damage";
  finger.Tap(*buttons[2]);
  EXPECT_TRUE(info(Type::Skill).Enabled);
  finger.Tap(*buttons[1]);
  EXPECT_FALSE(info(Type::Skill).Enabled);
  EXPECT_EQ(changes, 4);

  finger.Tap(panel->PriceFilterButton());
  EXPECT_TRUE(info(Type::Price).Enabled);
  finger.Tap(panel->PriceFilterButton());
  EXPECT_FALSE(info(Type::Price).Enabled);
  finger.Tap(Finger::PointOf(panel->AchievedToggle()));
  EXPECT_TRUE(info(Type::Achieved).Enabled);

  changes = 0;
  finger.Tap(*panel->GetBelow<TextField>());
  // Two letters don't filter yet. The third enables the record, and deleting it disables the
  // record again, which makes two changes in all.
  finger.Type("sw");
  EXPECT_EQ(changes, 0);
  finger.Type("o");
  EXPECT_EQ(std::get<std::string>(info(Type::Title).Data), "swo");
  finger.PressKey(Key::BACKSPACE);
  EXPECT_FALSE(info(Type::Title).Enabled);
  EXPECT_EQ(changes, 2);

  const auto kinds = panel->GetObject().AllBelow<FilterToggleView>();
  finger.Tap(*kinds[1]);
  finger.Tap(*kinds[0]);
  EXPECT_THAT(Titles(info(Type::Craft)), ElementsAre("Swords", "Staffs"));
  finger.Tap(*kinds[0]);
  finger.Tap(*kinds[1]);
  EXPECT_FALSE(info(Type::Craft).Enabled);
}

struct SubFiltersTest : FiltersTest {
  // The table function is set before the views are made and filled. The last frame lays them out,
  // so that taps find their places.
  SubFiltersTest() {
    GameTable::Get().GetMetaFilters = [](uint32_t) { return Groups(); };
    const auto shown = Show(
        "<Column at='top left' width='700'><Row raised='true'><MetaFilters name='groups'/>"
        "<SubFiltersDropdown metaFiltersView='#groups'><SubFilters "
        "all='All'/></SubFiltersDropdown></Row><Stack height='300' look='card'/></Column>");
    groups = shown->GetBelow<MetaFiltersView>();
    list = shown->GetBelow<SubFiltersDropdown>();
    groups->Init(1, Kinds());
    list->Init(Kinds());
    engine.StepFrame();
  }
  void TapGroup(size_t index) { finger.Tap(*groups->GetObject().AllBelow<MetaFilterToggleView>().at(index)); }
  void Open() { finger.Tap(*list); }
  bool IsOpen() const { return list->GetBelow<Toggle>()->IsOn(); }
  /// Without the one for all.
  std::vector<Ref<SimpleToggleWithData>> Rows() const {
    // The row for all comes first in the tree. Erasing begin() needs at least that row, so the
    // list should be open when this is called.
    auto rows = list->GetObject().AllBelow<SimpleToggleWithData>();
    rows.erase(rows.begin());
    return rows;
  }
  Ref<SimpleToggleWithData> RowForAll() const { return list->GetBelow<SimpleToggleWithData>(); }
  std::string Caption() const { return list->GetBelow<Text>()->GetText(); }

  Ref<MetaFiltersView> groups;
  Ref<SubFiltersDropdown> list;
};

TEST_F(SubFiltersTest, OffersTheKindsOfAllGroupsThatAreOn) {
  // Holds on to one record through all the taps, which works because the dropdown updates it in
  // place.
  const auto& info = *list->FilterInfo;
  TapGroup(1);
  // Magic has the ids 2, 3 and 77. The last is dropped, and Rings (order 10) comes before Staffs
  // (20). Weapons then adds Swords (30) but no second Staffs.
  EXPECT_THAT(Titles(info), ElementsAre("Rings", "Staffs"));
  TapGroup(0);
  EXPECT_THAT(Titles(info), ElementsAre("Rings", "Staffs", "Swords"));
  EXPECT_TRUE(groups->FilterInfo()->Enabled);
  // Nothing is ticked, yet Data lists the kinds on offer: no choice means all of them.
  EXPECT_EQ(Caption(), GameLocalization::GetTranslation("FILTER/NONE_SELECTED"));
  TapGroup(0);
  TapGroup(1);
  EXPECT_FALSE(groups->FilterInfo()->Enabled);
  EXPECT_FALSE(info.Enabled);
  EXPECT_FALSE(list->GetBelow<Toggle>()) << "there is nothing to open";
}

TEST_F(SubFiltersTest, TicksOneByOneAndAllAtOnce) {
  TapGroup(0);
  TapGroup(1);
  Open();
  // Counting starts here, so the taps on the groups aren't included.
  CountChanges(*list);
  // The rows are Rings, Staffs, Swords. Ticking the last before the first shows that caption and
  // data keep the order of the ticks.
  finger.Tap(*Rows()[2]);
  finger.Tap(*Rows()[0]);
  EXPECT_EQ(Caption(), "Swords, Rings");
  EXPECT_THAT(Titles(*list->FilterInfo), ElementsAre("Swords", "Rings"));
  // Adds only what is missing, so Staffs goes to the end and the earlier order stays.
  finger.Tap(*RowForAll());
  EXPECT_EQ(Caption(), "Swords, Rings, Staffs");
  EXPECT_TRUE(list->AllSelected());
  finger.Tap(*Rows()[1]);
  EXPECT_FALSE(RowForAll()->Toggle().IsOn());
  // The first tap ticks everything again and the second clears it, after which the data is back in
  // sort order.
  finger.Tap(*RowForAll());
  finger.Tap(*RowForAll());
  EXPECT_THAT(Titles(*list->FilterInfo), ElementsAre("Rings", "Staffs", "Swords")) << "none is all";
  EXPECT_TRUE(list->FilterInfo->Enabled);
  EXPECT_EQ(changes, 6);
}

TEST_F(SubFiltersTest, ClosesWithAPressElsewhere) {
  TapGroup(0);
  Open();
  for (size_t i = 0; i < 2; ++i) {
    finger.Tap(*Rows()[i]);
    // Gives a delayed closing time to happen, so that a list wrongly closed by a tick would be
    // noticed.
    engine.Advance(0.1);
    EXPECT_TRUE(IsOpen());
  }
  // The column is 700 wide from the left edge, so this point lies outside it.
  finger.Tap(Vector2{1200, 50});
  engine.Advance(0.1);
  EXPECT_FALSE(IsOpen());
  Open();
  EXPECT_TRUE(IsOpen());
  // Pressing the open list itself must close it, and not close and reopen it with the same press.
  finger.Tap(Finger::PointOf(*list));
  engine.Advance(0.1);
  EXPECT_FALSE(IsOpen());
}

TEST(FilterToolTip, ListsTheKindsOfAGroup) {
  TestApp app;
  GameTable::Get().GetMetaFilters = [](uint32_t) { return FiltersTest::Groups(); };
  const auto groups = CopyOf(Templates::Get().Parse("<Row at='center'><MetaFilters/></Row>"), &app.TopLayer())
                          ->GetBelow<MetaFiltersView>();
  groups->Init(1, FiltersTest::Kinds());
  // The tooltip has to manage with what the view took over in Init. This also cleans up, as no
  // fixture does it for this test.
  GameTable::Get() = {};
  app.test.StepFrame();
  // A press that is held, not a tap: the tooltip comes up while the finger stays down.
  app.finger.Press(*groups->GetObject().AllBelow<MetaFilterToggleView>().at(1));
  app.test.Advance(1);
  std::vector<std::string> texts;
  for (const auto& text : World::Get().Find<TitleWhitListToolTipView>()->GetObject().AllBelow<Text>()) {
    texts.push_back(text->GetText());
  }
  EXPECT_THAT(texts, ElementsAre("Magic", "Rings", "Staffs"));
}

struct ChoicesTest : CanvasFixture {
  template <class T>
  Ref<T> Open(const std::string& name) {
    const auto view =
        Show("<Row at='top left'><" + name + "><FilterChoices/></" + name + "></Row>")->GetBelow<T>();
    // Collects the value of the choice, or -1 when the event carries none. any_cast throws unless
    // the value is exactly an int.
    view->SelectedEvent += Callback<void(const std::any&)>(
        [this](const std::any& data) { told.push_back(data.has_value() ? std::any_cast<int>(data) : -1); });
    view->Init({{"Day", 10, ""}, {"Week", 20, ""}, {"Year", 30, ""}});
    engine.StepFrame();
    return view;
  }
  std::string Marked(const GenericFilterView& view) const {
    std::string marks;
    for (int i = 0; i < 3; ++i) {
      marks += view.GetElementByIndex(i).Selected() ? 'x' : '-';
    }
    return marks;
  }
  std::vector<int> told;
};

TEST_F(ChoicesTest, OneIsAlwaysChosen) {
  const auto view = Open<GenericFilterView>("GenericFilterView");
  // The first choice is made by Init without an event, which is why 10 is missing from the list
  // below.
  EXPECT_EQ(Marked(*view), "x--");
  finger.Tap(view->GetElementByIndex(1));
  finger.Tap(view->GetElementByIndex(1));
  EXPECT_EQ(Marked(*view), "-x-");
  // There is no index 7, so the choice stays and nothing is told.
  view->SelectByIndex(7);
  view->SelectByIndex(2);
  EXPECT_EQ(view->CurrentIndex(), 2);
  // Clears the choice and tells it once; the repetition changes nothing. Together with the second
  // tap on "Week", which is silent too, that leaves 20, 30, -1.
  view->SelectByIndex(-1);
  view->SelectByIndex(-1);
  EXPECT_EQ(Marked(*view), "---");
  EXPECT_THAT(told, ElementsAre(20, 30, -1));
  view->Init({});
  EXPECT_EQ(view->CurrentIndex(), -1);
}

TEST_F(ChoicesTest, SecondClickGivesUpTheChoiceWhereItMay) {
  const auto view = Open<DeselectableGenericFilterView>("DeselectableGenericFilterView");
  int given = 0;
  view->DeselectedEvent += Callback<void()>([&] { ++given; });
  EXPECT_EQ(view->CurrentIndex(), -1);
  finger.Tap(view->GetElementByIndex(0));
  finger.Tap(view->GetElementByIndex(2));
  EXPECT_EQ(Marked(*view), "--x");
  // Tapping the chosen one clears it and raises DeselectedEvent only, so the collected values end
  // with 30.
  finger.Tap(view->GetElementByIndex(2));
  EXPECT_EQ(Marked(*view), "---");
  EXPECT_EQ(given, 1);
  EXPECT_THAT(told, ElementsAre(10, 30));
}

struct ByName final : AbstractGameDataComparer<int> {
  explicit ByName(std::string name) : name(std::move(name)) {}
  int Compare(const int& a, const int& b) const override { return a - b; }
  std::string Title() const override { return name; }
  std::string name;
};

// Offers two orders that compare alike and differ in their titles, by which the event's receiver
// tells them apart.
class TestSortControl final : public AbstractSortControlView<int> {
  std::vector<Ref<Comparer>> GetComparers() override { return {Make<ByName>("Cost"), Make<ByName>("Level")}; }
};

TEST_F(CanvasFixture, SortControlKeepsADirectionForEachOrder) {
  const auto control = Show(
                           "<Row at='top left' width='600'><Stack "
                           "width='300'/><TestSortControl><SortControl/></TestSortControl></Row>")
                           ->GetBelow<TestSortControl>();
  std::string told;
  control->ComparerChangedEvent += Callback<void(AbstractGameDataComparer<int>&)>(
      [&](auto& comparer) { told += comparer.Title() + (comparer.IsDescending ? "- " : "+ "); });
  EXPECT_EQ(control->SelectedFilter()->Title(), "Cost");
  EXPECT_FALSE(control->GetBelow<SortControlOptionView>());
  finger.Tap(*control->GetBelow<Toggle>());
  const auto options = control->GetObject().AllBelow<SortControlOptionView>();
  // Cost is already chosen, so the first tap turns it to descending. Level starts ascending, the
  // return to Cost finds it still descending, another tap turns it round, and Level has kept its
  // own direction.
  for (const size_t i : {0u, 1u, 0u, 0u, 1u}) {
    finger.Tap(*options.at(i));
  }
  EXPECT_EQ(told, "Cost- Level+ Cost- Cost+ Level+ ");
  EXPECT_TRUE(options[1]->GetBelow<Toggle>()->IsOn());
  EXPECT_FALSE(options[0]->GetBelow<Toggle>()->IsOn());
  finger.Tap(*control->GetBelow<Toggle>());
  EXPECT_FALSE(control->GetBelow<SortControlOptionView>());
}

TEST_F(FiltersTest, LeaveNothingBehind) {
  GameTable::Get().GetMetaFilters = [](uint32_t) { return Groups(); };
  const auto original = Templates::Get().Parse(
      "<Column at='top left' width='1000'><Filters price='true'/><Row raised='true'><MetaFilters "
      "name='groups'/>"
      "<SubFiltersDropdown metaFiltersView='#groups'><SubFilters/></SubFiltersDropdown>"
      "<GenericFilterView><FilterChoices/></GenericFilterView>"
      "<TestSortControl><SortControl/></TestSortControl></Row></Column>");
  const auto cycle = [&] {
    const auto shown = CopyOf(original, canvas.Get());
    shown->GetBelow<MetaFiltersView>()->Init(1, Kinds());
    shown->GetBelow<SubFiltersDropdown>()->Init(Kinds());
    shown->GetBelow<GenericFilterView>()->Init({{"Day", 1, ""}, {"Week", 2, ""}});
    engine.StepFrame();
    finger.Tap(*shown->GetBelow<MetaFilterToggleView>());
    finger.Tap(*shown->GetBelow<SubFiltersDropdown>());
    finger.Tap(shown->GetBelow<FiltersView>()->PriceFilterButton());
    // Destroyed while the dropdown is open and filters are set, the state with the most to
    // release. The time after it lets delayed work finish.
    shown->Destroy();
    engine.Advance(0.1);
  };
  // The first round creates what is made once and kept. Only after it is the count a fair base,
  // and a second round must come back to the same number.
  cycle();
  const auto before = LiveObjects();
  cycle();
  EXPECT_EQ(LiveObjects(), before);
}

}  // namespace

COMPONENT(TestSortControl);
