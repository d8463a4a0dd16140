/*
 * Exercises the list components: plain, pooled and selecting lists of words, a paged list that
 * scrolls, and titled lists that choose a row by the type of its arguments. Small row and argument
 * classes come first, then the fixtures, which build lists from XML and note clicks as text. Most
 * checks read the screen through Seen, which steps a frame first so that layout has caught up. Two
 * tests count live objects to prove that closed lists are let go.
 */
#include <gmock/gmock.h>

#include "engine/ui/Text.h"
#include "tests/engine/CanvasFixture.h"
#include "ui/lists/ScrollDynamicBase.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/lists/SelectorGenericList.h"
#include "ui/lists/TitledList.h"

namespace {

using testing::ElementsAre;

class WordArgs final : public GenericListElementArgs {
 public:
  explicit WordArgs(std::string_view word) : Word(word) {}
  std::string Word;
};

// Puts the selected word in brackets, so that a selection can be read off the screen along with
// the words.
class WordRow final : public SelectedGenericListElement<WordArgs> {
 public:
  void SetSelected(bool selected) override {
    SelectedGenericListElement::SetSelected(selected);
    _text->SetText(selected ? "[" + Args()->Word + "]" : Args()->Word);
  }

 protected:
  void OnInit(const Ref<WordArgs>& args) override { _text->SetText(args->Word); }

 private:
  Authored<Text> _text{"_text"};
};

using WordListArgs = SelectedGenericListArgs<WordArgs>;
// The same row and arguments in four lists, with and without reuse of rows and with and without a
// selection, so that the tests can compare how they behave.
class WordList final : public GenericList<WordListArgs, WordRow, WordArgs> {};
class PooledWordList final : public PooledGenericList<WordListArgs, WordRow, WordArgs> {};
class WordSelector final : public SelectorGenericList<WordListArgs, WordRow, WordArgs> {};
class PooledWordSelector final : public PooledSelectorGenericList<WordListArgs, WordRow, WordArgs> {};

// Declared ahead because the two classes need each other: RowArgs names the row in its base, and
// PagedRow names the arguments in its own.
class PagedRow;
class RowArgs final : public SelectableListElementArgs<PagedRow> {
 public:
  explicit RowArgs(std::string_view word) : Word(word) {}
  std::string Word;
};
class PagedRow final : public SelectableListElement<RowArgs> {
 public:
  // Needs a child called mark, which is in the rows of PagedListTest but not in those of every
  // list here.
  bool IsMarked() const { return GetObject().Find("mark")->IsActive(); }
  // Counts the calls of ApplyArgs, to tell a row that was filled again from one that was left
  // alone.
  int Applied = 0;

 protected:
  void ApplyArgs() override {
    ++Applied;
    _text->SetText(Args()->Word);
  }

 private:
  Authored<Text> _text{"_text"};
};
class PagedList final : public ScrollDynamicBase<RowViewsHolder<PagedRow, RowArgs>, RowArgs> {};

class LineArgs final : public BaseTitledListElementArgs {};
// No row takes these arguments, so a list has to turn them down.
class OtherArgs final : public BaseTitledListElementArgs {};
class LineRow final : public BaseTitledListElement<LineArgs> {
 protected:
  void OnInit(const Ref<LineArgs>&) override {}
};
class PlainTitle final : public CustomTitle {};
class PlainTitledList final : public TitledListWithCustomTitle<PlainTitle> {};

struct ListsTest : CanvasFixture {
  static std::vector<Ref<WordArgs>> Words(const std::vector<std::string>& words) {
    std::vector<Ref<WordArgs>> args;
    for (const std::string& word : words) {
      args.push_back(Make<WordArgs>(word));
    }
    return args;
  }
  template <class T>
  Ref<T> ShowList(const std::string& name) {
    auto list = Show<T>("<" + name +
                        " layout='column' at='top left' width='200'><Template field='_elementTemplate'>"
                        "<WordRow with='Button' height='30'><Text field='_text'/></WordRow></Template></" +
                        name + ">");
    // Clicks are noted with a plus; the selection test adds a minus for rows that are deselected,
    // which puts both into one ordered list.
    list->onClick += Callback<void(Ref<WordArgs>)>(
        [this](const Ref<WordArgs>& args) { events.push_back("+" + args->Word); });
    return list;
  }
  /// What is read on the screen, from the top.
  std::vector<std::string> Seen() {
    engine.StepFrame();
    // Sorted by height, so the result follows what is on the screen and not the order of the
    // children. Two texts at the same height would leave one entry, which is why the lists here
    // are single columns.
    std::map<float, std::string> byPlace;
    for (const auto& text : canvas->AllBelow<Text>()) {
      byPlace[Place(text->GetObject()).y] = text->GetText();
    }
    std::vector<std::string> seen;
    for (const auto& [place, text] : byPlace) {
      seen.push_back(text);
    }
    return seen;
  }

  std::vector<std::string> events;
};

TEST_F(ListsTest, RowsThatCallTheirWindowEndWithIt) {
  const auto cycle = [&] {
    const auto window = Show(
        "<Stack size='200'><PagedList><Template field='_row'><PagedRow height='40'><Text field='_text'/>"
        "</PagedRow></Template></PagedList></Stack>");
    const auto args = Make<RowArgs>("a");
    // Closes a ring: the window holds the list, the list its items, and the item's handler the
    // window. Destroying the window has to break it.
    args->ListElementClickedEventHandler = [window](PagedRow&) {};
    window->GetBelow<PagedList>()->SetItems({args});
    engine.StepFrame();
    window->Destroy();
    engine.StepFrame();
  };
  // The first round may create things that stay for good, so counting starts after it and the
  // second round must add nothing.
  cycle();
  const auto before = LiveObjects();
  cycle();
  EXPECT_EQ(LiveObjects(), before);
}

TEST_F(ListsTest, RowsAreReplacedUpdatedAndRemoved) {
  const auto list = ShowList<WordList>("WordList");
  list->Init(Words({"a", "b", "c", "d", "e"}));
  list->Init(Words({"one", "two", "three"}));
  const auto fresh = Make<WordArgs>("TWO");
  // The index set here is wrong on purpose: the list has to overwrite 77 with the place the row
  // really gets.
  fresh->index = 77;
  list->UpdateElement(1, fresh);
  EXPECT_EQ(fresh->index, 1);
  EXPECT_THAT(Seen(), ElementsAre("one", "TWO", "three"));
  finger.Tap(*list->Elements()[1]);
  list->Remove(0);
  // Out of range with three rows or fewer, and must change nothing.
  list->Remove(9);
  EXPECT_THAT(Seen(), ElementsAre("TWO", "three"));
  EXPECT_THAT(events, ElementsAre("+TWO"));
}

TEST_F(ListsTest, ARowThatCannotBeFilledIsLeftOut) {
  const auto list = ShowList<WordList>("WordList");
  // The middle entry is an empty Ref. It gets no row and leaves no gap, so elements and arguments
  // don't always share their positions.
  list->Init({{Make<WordArgs>("a"), {}, Make<WordArgs>("b")}});
  EXPECT_THAT(Seen(), ElementsAre("a", "b"));
  EXPECT_EQ(list->Elements().size(), 2u);
}

TEST_F(ListsTest, RowsThatAreUsedAgainKeepTheOrderAndClickOnce) {
  const auto list = ShowList<PooledWordList>("PooledWordList");
  list->Init(Words({"a", "b", "c", "d"}));
  // Taken out from the back, so the first removal doesn't shift the second: c goes, then a.
  list->Remove(2);
  list->Remove(0);
  EXPECT_THAT(Seen(), ElementsAre("b", "d"));
  list->Init(Words({"1", "2", "3"}));
  EXPECT_THAT(Seen(), ElementsAre("1", "2", "3"));
  finger.Tap(*list->Elements()[0]);
  // A row that kept its old click handler when it was used again would report the tap twice.
  EXPECT_THAT(events, ElementsAre("+1"));
  // Still the four rows of the first Init: three are in use and one waits in the pool.
  EXPECT_EQ(list->GetObject().ChildCount(), 4u);
}

TEST_F(ListsTest, ClicksMoveAndClearTheSelection) {
  const auto list = ShowList<WordSelector>("WordSelector");
  list->onDeselect += Callback<void(Ref<WordArgs>)>(
      [this](const Ref<WordArgs>& args) { events.push_back("-" + args->Word); });
  list->SetData({Words({"a", "b", "c"}), 1});
  EXPECT_THAT(Seen(), ElementsAre("a", "[b]", "c"));
  // The first tap moves the selection from b to c, the second one on the same row clears it.
  finger.Tap(*list->Elements()[2]);
  finger.Tap(*list->Elements()[2]);
  EXPECT_THAT(Seen(), ElementsAre("a", "b", "c"));
  EXPECT_EQ(list->SelectedIndex(), -1);
  // The rows have moved up; the one that is touched is meant.
  list->Remove(0);
  // Lets the layout move the rows up before the tap, which goes by their place on the screen.
  engine.StepFrame();
  finger.Tap(*list->Elements()[0]);
  EXPECT_THAT(Seen(), ElementsAre("[b]", "c"));
  // The second argument keeps the selection quiet: c is selected without an event.
  list->SelectByIndex(1, true);
  // No row has this index, yet it is kept as the selected one, and c is deselected.
  list->SelectByIndex(9);
  EXPECT_EQ(list->SelectedIndex(), 9);
  // In order: b from SetData, c from the first tap, its clearing by the second, b after the
  // removal, and c given up for index 9. Moving from one row to another tells of the new row only.
  EXPECT_THAT(events, ElementsAre("+b", "+c", "-c", "+b", "-c"));
  // Filled again with what is selected already, it has nothing selected.
  list->SetData({Words({"x", "y"}), 1});
  list->Init({Words({"x", "y"}), 1});
  EXPECT_THAT(Seen(), ElementsAre("x", "y"));

  list->SetData({Words({"a", "b", "c", "d"}), 2});
  // The selection stays with its item: removing a row above c moves its index from 2 to 1,
  // removing d below it changes nothing, and removing c itself leaves -1.
  list->Remove(0);
  EXPECT_EQ(list->SelectedIndex(), 1);
  list->Remove(2);
  EXPECT_EQ(list->SelectedIndex(), 1);
  list->Remove(1);
  EXPECT_EQ(list->SelectedIndex(), -1);
}

TEST_F(ListsTest, PooledSelectorSelectsAFrameLater) {
  const auto list = ShowList<PooledWordSelector>("PooledWordSelector");
  list->SetData({Words({"a", "b"}), 0});
  list->SetData({Words({"c", "d"}), 1});
  // Neither call has selected anything yet. When the delayed selection comes, it must be that of
  // the second SetData alone, without a trace of a.
  EXPECT_THAT(events, ElementsAre());
  engine.Advance(0.1);
  EXPECT_THAT(Seen(), ElementsAre("c", "[d]"));
  EXPECT_THAT(events, ElementsAre("+d"));
}

// At a height of 100 and rows of 25, four rows are in sight, so most items of the longer tests
// have no row of their own.
struct PagedListTest : ListsTest {
  PagedListTest() {
    list = Show<PagedList>(
        "<PagedList size='200 100' at='top left' rowSize='25'><Template field='_row'>"
        "<Row with='PagedRow Button'><Text field='_text'/><Stack name='mark' field='_selectedImage'/></Row>"
        "</Template></PagedList>");
  }
  static std::vector<Ref<RowArgs>> Items(int count, const std::string& name) {
    std::vector<Ref<RowArgs>> items;
    for (int i = 0; i < count; ++i) {
      items.push_back(Make<RowArgs>(name + std::to_string(i)));
    }
    return items;
  }
  // The row at the top of what is visible. It has to be asked for again after scrolling, as
  // another row may be there by then.
  Ref<PagedRow> Top() const { return list->VisibleHolders().front()->Root().Get<PagedRow>(); }

  Ref<PagedList> list;
};

TEST_F(PagedListTest, AsksOnceForEachPage) {
  int after = 0;
  int before = 0;
  list->MoreItemsAfterNeededEvent += Callback<void()>([&] { ++after; });
  list->MoreItemsBeforeNeededEvent += Callback<void()>([&] { ++before; });
  list->ActivateRequestBounds(true, true);
  engine.StepFrame();
  // An empty list asks for nothing, even with both bounds switched on.
  EXPECT_EQ(after, 0);
  list->SetItems(Items(30, "a"));
  engine.Advance(0.1);
  EXPECT_EQ(after, 1);
  EXPECT_EQ(before, 0);
  // True puts the new items at the end and false, further down, at the start.
  list->AddItems(Items(50, "b"), true);
  list->ScrollTo(10);
  engine.Advance(0.1);
  // There are 80 items and the list stands at 10, far enough from the end not to ask again.
  EXPECT_EQ(after, 1) << "70 are left";
  EXPECT_EQ(before, 1);
  list->AddItems(Items(5, "c"), false);
  // Five items came in above, so the first visible index goes from 10 to 15 while the same item
  // stays on top. Otherwise the list would jump under the reader.
  EXPECT_EQ(Top()->Args()->Word, "a10");
  EXPECT_EQ(list->FirstVisibleIndex(), 15);
}

TEST_F(PagedListTest, ItemsAreInsertedAndRemoved) {
  list->SetItems(Items(3, "a"));
  list->AddItemsAt(1, Items(2, "b"));
  // Two items match, b0 and b1, and the first of them goes. The next call matches none and changes
  // nothing.
  list->RemoveSingle([](const Ref<RowArgs>& item) { return item->Word[0] == 'b'; });
  list->RemoveSingle([](const Ref<RowArgs>& item) { return item->Word == "none"; });
  EXPECT_THAT(Seen(), ElementsAre("a0", "b1", "a1", "a2"));
  // Takes one item off the end, a2; the next call takes one from index 1, which is b1.
  list->RemoveItems(1, true);
  list->RemoveItemsFrom(1, 1);
  EXPECT_THAT(Seen(), ElementsAre("a0", "a1"));
}

TEST_F(PagedListTest, RowsFollowTheItemsTheyShow) {
  const auto items = Items(40, "a");
  std::vector<std::string> clicked;
  for (const auto& item : items) {
    item->ListElementClickedEventHandler =
        Callback<void(PagedRow&)>([&](PagedRow& row) { clicked.push_back(row.Args()->Word); });
  }
  // Selected before it has a row, so the mark must be set when the row is filled and can't rely on
  // the event.
  items[20]->SetSelected(true);
  list->SetItems(items);
  const Ref<PagedRow> row = Top();
  EXPECT_FALSE(row->IsMarked());
  // Here the item is on screen already, and its row has to follow at once, without a frame in
  // between.
  items[0]->SetSelected(true);
  EXPECT_TRUE(row->IsMarked());
  list->ScrollTo(20);
  EXPECT_TRUE(Top()->IsMarked());
  engine.StepFrame();
  finger.Tap(*Top());
  EXPECT_THAT(clicked, ElementsAre("a20"));

  const Ref<PagedRow> now = Top();
  const int applied = now->Applied;
  items[20]->CallDataChangedEvent();
  EXPECT_EQ(now->Applied, applied + 1);
  // What is out of sight has no row that hears it.
  items[0]->SetSelected(false);
  items[0]->CallDataChangedEvent();
  EXPECT_TRUE(now->IsMarked());
  EXPECT_EQ(now->Applied, applied + 1);
  list->GetObject().Destroy();
  engine.StepFrame();
  for (const auto& item : items) {
    // The items outlive the list, so its rows must have taken their handlers off them.
    EXPECT_TRUE(item->SelectChangedEvent.IsEmpty());
  }
}

TEST_F(PagedListTest, AFingerMeansTheItemOnWhichItWasPutDown) {
  const auto items = Items(3, "a");
  std::vector<std::string> clicked;
  for (const auto& item : items) {
    item->ListElementClickedEventHandler =
        Callback<void(PagedRow&)>([&](PagedRow& row) { clicked.push_back(row.Args()->Word); });
  }
  list->SetItems(items);
  engine.StepFrame();
  Top()->Get<Button>()->ClickedEvent += [&] { clicked.push_back("heard by others"); };
  finger.Press(*Top());
  // Swaps the first two items under the finger, so the top row now shows a1. Pressed was a0 and
  // released is a1: neither counts as clicked, and the button's other listener hears nothing
  // either.
  list->SetItems({items[1], items[0], items[2]});
  finger.Release();
  EXPECT_THAT(clicked, ElementsAre());
  finger.Press(*Top());
  // Fills the rows again with the same items. The finger is still on the item it went down on, so
  // the click counts and the row's own handler runs before the one added later.
  list->Refresh();
  finger.Release();
  EXPECT_THAT(clicked, ElementsAre("a1", "heard by others"));
}

TEST_F(ListsTest, TitledListChoosesRowsByTheirArguments) {
  const auto plain =
      Show<TitledList>("<TitledList><Template field='_elementsTemplates'><LineRow/></Template></TitledList>");
  plain->Init();
  const auto container = plain->GetObject().Children().back();
  EXPECT_TRUE(plain->AddElement(Make<LineArgs>()));
  // False tells the caller that no template fits these arguments, and the count below shows that
  // nothing was added for them.
  EXPECT_FALSE(plain->AddElement(Make<OtherArgs>()));
  EXPECT_TRUE(plain->AddElement(Make<LineArgs>()));
  EXPECT_EQ(container->ChildCount(), 4u) << "a row, two spacers, a row";

  const auto custom = Show<PlainTitledList>(
      "<PlainTitledList><PlainTitle field='_title'/><Column field='_listContainer'/>"
      "<Template field='_spacerTemplate'><Stack/></Template>"
      "<Template field='_elementsTemplates'><LineRow/></Template></PlainTitledList>");
  custom->Init();
  for (int i = 0; i < 2; ++i) {
    custom->Clear();
    EXPECT_TRUE(custom->AddElement<LineRow>(Make<LineArgs>()));
    custom->AddElement(Make<LineArgs>());
    // A single spacer template gives row, spacer, row. The second round gets the same count, so
    // Clear must take away the spacers along with the rows.
    EXPECT_EQ(custom->GetObject().Children().back()->ChildCount(), 3u);
  }
}

TEST_F(ListsTest, LeaveNothingBehind) {
  // Parsed once outside the cycle, so that the rounds measure the copies and not the template.
  const auto original = Templates::Get().Parse(
      "<Column><WordSelector><Template field='_elementTemplate'><WordRow with='Button'><Text "
      "field='_text'/></WordRow>"
      "</Template></WordSelector><PooledWordList><Template field='_elementTemplate'><WordRow with='Button'>"
      "<Text field='_text'/></WordRow></Template></PooledWordList></Column>");
  const auto cycle = [&] {
    const auto shown = CopyOf(original, canvas.Get());
    shown->GetBelow<WordSelector>()->SetData({Words({"a", "b"}), 0});
    shown->GetBelow<PooledWordList>()->Init(Words({"a", "b"}));
    // Puts a row into the pool before the end, as pooled rows have to go with their list too.
    shown->GetBelow<PooledWordList>()->Remove(0);
    engine.StepFrame();
    shown->Destroy();
    engine.StepFrame();
  };
  cycle();
  const auto before = LiveObjects();
  for (int i = 0; i < 100; ++i) {
    cycle();
  }
  EXPECT_EQ(LiveObjects(), before);
}

}  // namespace

// Registers the classes by name, which is what lets the XML above use them as tags or in a with
// attribute.
COMPONENT(WordRow);
COMPONENT(WordList);
COMPONENT(PooledWordList);
COMPONENT(WordSelector);
COMPONENT(PooledWordSelector);
COMPONENT(PagedRow);
COMPONENT(PagedList);
COMPONENT(LineRow);
COMPONENT(PlainTitle);
COMPONENT(PlainTitledList);
