/*
 * Checks lists that build views only for the rows in sight, by reading back which rows stand
 * where. RowList keeps its items in a ListStore; filling or changing that store leads the list to
 * create holders and bind them, and Seen turns the visible ones into a string such as "0@0 1@40
 * 2@80 ". The counters and the Binding hook let a test see how much work was done or step in while
 * a row is bound. CellGrid does the same for a grid, whose items are whole rows of cells, and
 * ItemSizes is checked by itself against a plain vector.
 */
#include <numeric>

#include "engine/ui/Button.h"
#include "engine/ui/ItemSizes.h"
#include "engine/ui/ListStore.h"
#include "engine/ui/ScrollGrid.h"
#include "engine/ui/Text.h"
#include "tests/engine/CanvasFixture.h"

namespace {

// Label is found once in CollectViews and then used by both UpdateViewsHolder and Seen, so the
// template has to contain a Text.
class RowHolder final : public ListHolder {
 public:
  Ref<Text> Label;

 private:
  void CollectViews() override { Label = Root().GetBelow<Text>(); }
};

/// Rows 40 high, or higher where the text says so: "name:height".
class RowList final : public ScrollList {
 public:
  void SetItems(std::vector<std::string> items) {
    // Data is empty until OnInitialized has run, so the list is made ready by force before its
    // first use. Tests call this repeatedly on one list.
    Init();
    Data->ResetItems(std::move(items));
  }
  /// The visible rows with their places, from the top of the list.
  std::string Seen() const {
    std::string seen;
    for (const auto& holder : VisibleHolders()) {
      const RectTransform& rect = holder->Root().GetRect();
      // Measured downwards from the list's upper edge, though y grows upwards: a row cut off at
      // the top gets a negative place, like "9997@-20".
      const float top = GetRect().WorldRect().Top() - rect.WorldRect().Top();
      seen += static_cast<const RowHolder&>(*holder).Label->GetText() + "@" +
              std::to_string(std::lround(top)) + " ";
    }
    return seen;
  }

  // The store needs the list itself, so it can only be filled in by OnInitialized. Using it
  // earlier would read an empty optional.
  std::optional<ListStore<std::string>> Data;
  // Grows with each new holder but not when one is reused, which is how a test proves that rows
  // are recycled.
  int Made = 0;
  // Counts bindings, also those in which the hook throws.
  int Bound = 0;
  // Called with the row's index before its item is read. It may change the list or throw.
  std::function<void(int)> Binding;

 private:
  void OnInitialized() override { Data.emplace(*this); }
  Ref<ListHolder> CreateViewsHolder(int index) override {
    ++Made;
    auto holder = Make<RowHolder>();
    holder->Init(RowTemplate(), Content(), index);
    return holder;
  }
  void UpdateViewsHolder(ListHolder& holder) override {
    ++Bound;
    if (Binding) {
      Binding(holder.ItemIndex());
    }
    // Read only after the hook, which may have changed the items by then.
    const std::string& item = (*Data)[holder.ItemIndex()];
    const size_t colon = item.find(':');
    static_cast<RowHolder&>(holder).Label->SetText(item.substr(0, colon));
    // "3:90" gives the label "3" and a height of 90, a plain "3" gets 40. Without a colon, substr
    // above takes the whole text, since npos reaches to the end. What follows the colon must be a
    // number, or stof throws.
    holder.Root().GetRect().Style().height = colon == item.npos ? 40 : std::stof(item.substr(colon + 1));
    holder.Root().GetRect().MarkForRebuild();
  }
};

class Cell final : public CellHolder {};

class CellGrid final : public ScrollGrid {
 public:
  // Counts changes only: the grid test expects 1 after one resize, so finding the first number of
  // cells must not count.
  int Changes = 0;

 private:
  Ref<CellHolder> CreateCellHolder() override { return Make<Cell>(); }
  void UpdateCellHolder(CellHolder& cell) override {
    cell.Root().GetBelow<Text>()->SetText(std::to_string(cell.ItemIndex()));
    // Cell 1 gives up its room, so that the grid test can see cell 2 move into its place.
    cell.SetIgnoresLayout(cell.ItemIndex() == 1);
  }
  void OnCellsPerRowChanged() override { ++Changes; }
};

// Numbers(5, 100) gives "100" to "104", which tells inserted rows apart from the old ones by their
// text.
std::vector<std::string> Numbers(int count, int from = 0) {
  std::vector<std::string> items;
  for (int i = 0; i < count; ++i) {
    items.push_back(std::to_string(from + i));
  }
  return items;
}

}  // namespace

COMPONENT(RowList);
COMPONENT(CellGrid);

namespace {

class ListTest : public CanvasFixture {
 protected:
  // The attributes go into the opening tag as they are. With a height of 100 and rows of 40, two
  // rows fit whole and a third shows its upper half.
  Ref<RowList> ShowList(const std::string& attributes = "") {
    return Show<RowList>("<RowList at='top left' size='200 100' " + attributes +
                         "><Template field='_row'><Row><Text/></Row></Template></RowList>");
  }
};

TEST(ItemSizesTest, SumsHoldWhateverChanges) {
  ItemSizes sizes;
  std::vector<float> plain;
  sizes.SetExpected(10);
  sizes.SetCount(300);
  plain.assign(300, 10);
  // Asks for each item at its very start and half a unit before its end, so that a border counted
  // to the wrong neighbour shows up.
  const auto check = [&] {
    ASSERT_EQ(sizes.Count(), static_cast<int>(plain.size()));
    float place = 0;
    for (int i = 0; i < sizes.Count(); ++i) {
      ASSERT_EQ(sizes.Before(i), place);
      ASSERT_EQ(sizes.At(place), i);
      ASSERT_EQ(sizes.At(place + plain[static_cast<size_t>(i)] - 0.5f), i);
      place += plain[static_cast<size_t>(i)];
    }
    ASSERT_EQ(sizes.Total(), place);
  };
  check();
  // Both ends of the 300 and two neighbours inside.
  for (const int i : {0, 63, 64, 299}) {
    sizes.SetSize(i, 25);
    plain[static_cast<size_t>(i)] = 25;
  }
  // New items get the expected size of 10. The removal then takes indexes 10 to 109, the enlarged
  // item 63 among them, so 270 items with a sum of 2745 are left: 270 * 10 + 3 * 15.
  sizes.Insert(64, 70);
  plain.insert(plain.begin() + 64, 70, 10);
  sizes.Remove(10, 100);
  plain.erase(plain.begin() + 10, plain.begin() + 110);
  check();
  // Places outside the list fall to the nearest item instead of giving an invalid index.
  EXPECT_EQ(sizes.At(-5), 0);
  EXPECT_EQ(sizes.At(1e9f), sizes.Count() - 1);
}

TEST_F(ListTest, OnlyVisibleRowsExist) {
  const auto list = ShowList();
  list->SetItems(Numbers(10000));
  EXPECT_EQ(list->Seen(), "0@0 1@40 2@80 ");
  list->ScrollTo(5000);
  EXPECT_EQ(list->Seen(), "5000@0 5001@40 5002@80 ");
  EXPECT_EQ(list->FirstVisibleIndex(), 5000);
  EXPECT_TRUE(list->HolderOf(5001));
  EXPECT_FALSE(list->HolderOf(5003));
  // Six different rows have been shown by now, so holders from the start must have been reused
  // after the jump.
  EXPECT_LE(list->Made, 4);
  list->ScrollTo(9999);
  // The last row can't reach the top: it ends at the list's lower edge, 60 + 40 = 100, and the
  // others stand above it.
  EXPECT_EQ(list->Seen(), "9997@-20 9998@20 9999@60 ");
  // 1 is the start of the list and 0 its end.
  list->SetNormalizedPosition(1);
  EXPECT_EQ(list->Seen(), "0@0 1@40 2@80 ");
  list->SetItems({});
  EXPECT_EQ(list->Seen(), "");
  EXPECT_EQ(list->FirstVisibleIndex(), 0);
}

TEST_F(ListTest, ItIsReadyOnceByItselfOrByForce) {
  const auto original = Templates::Get().Parse(
      "<RowList size='200 100'><Template field='_row'><Row><Text/></Row></Template></RowList>");
  const auto list = original->Copy(canvas.Get())->Get<RowList>();
  int ready = 0;
  list->InitializedEvent += [&] { ++ready; };
  EXPECT_FALSE(list->IsInitialized());
  // In the call that shows the window, long before the first frame.
  list->SetItems(Numbers(3));
  // No frame has run yet: SetItems alone has to make the list ready and place its rows. The frame
  // that follows must not do it a second time.
  EXPECT_EQ(list->Seen(), "0@0 1@40 2@80 ");
  engine.StepFrame();
  EXPECT_EQ(ready, 1);

  const auto hidden = original->Copy(canvas.Get())->Get<RowList>();
  // Filled while inactive, the list must still show its rows once it is active again.
  hidden->GetObject().SetActive(false);
  hidden->SetItems(Numbers(3));
  hidden->GetObject().SetActive(true);
  engine.StepFrame();
  EXPECT_EQ(hidden->Seen(), "0@0 1@40 2@80 ");
}

TEST_F(ListTest, TheViewStaysWhenItemsComeOrGo) {
  const auto list = ShowList();
  list->SetItems(Numbers(50));
  list->ScrollTo(12);
  const int bound = list->Bound;
  // Five rows come in above, so "12" moves from index 12 to 17 while its place on the screen
  // stays. Removing indexes 2 to 4 then brings it to 14.
  list->Data->InsertItems(0, Numbers(5, 100), ScrollList::Anchor::VIEW);
  EXPECT_EQ(list->Seen(), "12@0 13@40 14@80 ");
  EXPECT_EQ(list->FirstVisibleIndex(), 17);
  list->Data->RemoveItems(2, 3, ScrollList::Anchor::VIEW);
  EXPECT_EQ(list->Seen(), "12@0 13@40 14@80 ");
  // The same rows stayed in view, so neither change was a reason to bind one again.
  EXPECT_EQ(list->Bound, bound);
  // The start stands still: what is in view moves on.
  list->Data->InsertItemsAtStart(Numbers(1, 200));
  EXPECT_EQ(list->Seen(), "11@0 12@40 13@80 ");
  list->Data->RemoveOne(15);
  EXPECT_EQ(list->Seen(), "11@0 13@40 14@80 ");
  list->Data->InsertOneAtEnd("last");
  // The two ones bring the end of the row to the end of the view: 60 + 40 = 100.
  list->ScrollTo(list->Data->Count() - 1, 1, 1);
  EXPECT_TRUE(list->Seen().ends_with("last@60 "));
  list->Data->RemoveItemsFromEnd(30);
  EXPECT_EQ(list->VisibleHolders().back()->ItemIndex(), list->Data->Count() - 1);
}

TEST_F(ListTest, ARefillLeavesTheViewWhereItIs) {
  const auto list = ShowList();
  list->SetItems(Numbers(300));
  // Each step replaces two of the three visible rows, so holders have been through many indexes
  // before the refill.
  for (int i = 0; i < 200; i += 2) {
    list->ScrollTo(i);
  }
  const std::string seen = list->Seen();
  list->SetItems(Numbers(300));
  EXPECT_EQ(list->Seen(), seen);
  list->SetItems(Numbers(310));
  EXPECT_EQ(list->Seen(), seen);
  list->SetItems(Numbers(3));
  // Three rows are 120 high in a view of 100, so 20 is the furthest the list can be scrolled.
  EXPECT_EQ(list->Seen(), "0@-20 1@20 2@60 ") << "as far down as it goes";
}

TEST_F(ListTest, RowsHaveTheirOwnHeights) {
  const auto list = ShowList("spacing='10' padding='5 0 20 0'");
  std::vector<std::string> items = Numbers(40);
  for (size_t i = 0; i < items.size(); i += 3) {
    items[i] += ":90";
  }
  list->SetItems(items);
  // Row 0 stands below the padding of 5 and ends at 95. With the spacing of 10, row 1 would begin
  // at 105, out of sight.
  EXPECT_EQ(list->Seen(), "0@5 ");
  list->ScrollTo(39, 1, 1);
  // Row 39 is 90 high and ends at 80, which leaves the lower padding of 20 in view.
  EXPECT_EQ(list->Seen(), "39@-10 ");
  // Going back, rows that are higher than expected don't push away what is in view.
  list->ScrollTo(25);
  EXPECT_EQ(list->Seen(), "25@0 26@50 ");
  // A row that grows moves the ones below it.
  list->HolderOf(25)->Root().GetRect().SetSize({200, 60});
  engine.StepFrame();
  EXPECT_EQ(list->Seen(), "25@0 26@70 ");
  list->SetNormalizedPosition(0);
  EXPECT_EQ(list->Seen(), "39@-10 ");
}

TEST_F(ListTest, ARowMayChangeTheListOrFailWhileItIsBound) {
  const auto list = ShowList();
  list->Binding = [&](int index) {
    if (index == 2) {
      list->Binding = {};
      // Takes away rows 1 and 2 while row 2 is being bound, then fails. Only row 0 may be left,
      // and the list has to go on working with what is added later.
      list->Data->RemoveItemsFromEnd(2);
      throw std::runtime_error("no such clan");
    }
  };
  list->SetItems(Numbers(3));
  engine.StepFrame();
  EXPECT_EQ(list->Seen(), "0@0 ");
  list->Data->InsertItemsAtEnd(Numbers(2, 7));
  EXPECT_EQ(list->Seen(), "0@0 7@40 8@80 ");
}

TEST_F(ListTest, AFingerScrollsIt) {
  const auto list = ShowList();
  list->SetItems(Numbers(100));
  finger.Press({100, 640});
  for (int i = 1; i <= 6; ++i) {
    finger.MoveTo({100, 640.0f + static_cast<float>(i) * 12});
  }
  // The finger has gone up by 72 and the list by 60: 12 of the way don't move it.
  EXPECT_EQ(list->Seen(), "1@-20 2@20 3@60 ");
  finger.Release();
  engine.Advance(0.3);
  const int swung = list->FirstVisibleIndex();
  EXPECT_GT(swung, 3);
  list->StopMovement();
  engine.Advance(0.3);
  EXPECT_EQ(list->FirstVisibleIndex(), swung);
}

TEST_F(ListTest, ATouchStopsItWithoutAClick) {
  const auto list = Show<RowList>(R"(<RowList at="top left" size="200 100"><Template field="_row">
      <Button><Text/></Button></Template></RowList>)");
  list->SetItems(Numbers(1000));
  int clicks = 0;
  const auto listen = [&] {
    for (const auto& holder : list->VisibleHolders()) {
      auto& clicked = holder->Root().Get<Button>()->ClickedEvent;
      // Holders are reused, so an old listener has to go first, or one click would count twice.
      clicked.Clear();
      clicked += [&] { ++clicks; };
    }
  };
  finger.Drag({100, 640}, {100, 710}, 0.05);
  engine.StepFrame();
  listen();
  // The list is still gliding from the drag, so this tap only stops it. The same tap on the
  // resting list below is a click.
  finger.Tap({100, 670});
  EXPECT_EQ(clicks, 0);
  const std::string seen = list->Seen();
  engine.Advance(0.3);
  EXPECT_EQ(list->Seen(), seen);
  finger.Tap({100, 670});
  EXPECT_EQ(clicks, 1);
}

TEST_F(ListTest, AGlideTakesItsTime) {
  const auto list = ShowList();
  list->SetItems(Numbers(100));
  EXPECT_TRUE(list->SmoothScrollTo(20, 0.3f));
  // Refused while the first glide runs, which goes on to row 20.
  EXPECT_FALSE(list->SmoothScrollTo(50, 0.3f));
  engine.Advance(0.2);
  EXPECT_TRUE(list->IsSmoothScrolling());
  EXPECT_GT(list->FirstVisibleIndex(), 5);
  engine.Advance(0.15);
  EXPECT_FALSE(list->IsSmoothScrolling());
  EXPECT_EQ(list->Seen(), "20@0 21@40 22@80 ");
}

TEST_F(ListTest, AnEndlessListGoesOnAndSnaps) {
  const auto list = ShowList("loops='true' snapsTo='0'");
  list->SetItems(Numbers(6));
  list->ScrollTo(5);
  EXPECT_EQ(list->Seen(), "5@0 0@40 1@80 ");
  // The shorter way leads over the start.
  list->SmoothScrollTo(1, 0.3f);
  engine.Advance(0.15);
  EXPECT_NE(list->FirstVisibleIndex(), 3);
  engine.Advance(0.3);
  EXPECT_EQ(list->Seen(), "1@0 2@40 3@80 ");
  finger.Drag({100, 640}, {100, 700}, 0.5);
  engine.Advance(2);
  // All names have one digit, so "@0 " at position 1 means that the first visible row stands
  // exactly at the top.
  EXPECT_EQ(list->Seen().find("@0 "), 1u);
}

TEST_F(ListTest, AGridPutsSeveralCellsInARow) {
  const auto grid = Show<CellGrid>(R"(<CellGrid at="top left" size="215 100" spacing="5">
      <Template field="_cell"><Stack size="50 40"><Text/></Stack></Template></CellGrid>)");
  // Four cells of 50 with three gaps of 5 make 215. The 101 cells then need 26 rows, the last with
  // one cell, and ItemCount counts rows.
  EXPECT_EQ(grid->CellsPerRow(), 4);
  grid->ResetCells(101);
  EXPECT_EQ(grid->ItemCount(), 26);
  const auto& row = static_cast<const CellRowHolder&>(*grid->HolderOf(0));
  ASSERT_EQ(row.Cells().size(), 4u);
  // The second takes no room.
  engine.StepFrame();
  // One cell and one gap, 50 + 5. If cell 1 took room, it would be 110.
  EXPECT_NEAR(Place(row.Cells()[2]->Root()).x, 55, 0.01);
  grid->ScrollToCell(100);
  EXPECT_EQ(static_cast<const CellRowHolder&>(*grid->VisibleHolders().back()).Cells().size(), 1u);
  grid->GetRect().SetSize({100, 100});
  engine.Advance(0.05);
  EXPECT_EQ(grid->CellsPerRow(), 1);
  EXPECT_EQ(grid->Changes, 1);
  EXPECT_EQ(grid->ItemCount(), 101);
}

TEST_F(ListTest, AClosedListLeavesNothing) {
  // Gives the number of objects left after a list was shown and closed, so whatever a list leaves
  // behind makes the second count higher.
  const auto openAndClose = [&] {
    ShowList()->SetItems(Numbers(100));
    engine.StepFrame();
    canvas->DestroyChildren();
    engine.StepFrame();
    return LiveObjects();
  };
  // The first one leaves what all share.
  const auto before = openAndClose();
  EXPECT_EQ(openAndClose(), before);
}

TEST_F(ListTest, AGlideFollowsItsItemOrEndsWithIt) {
  const auto list = ShowList();
  list->SetItems(Numbers(100));
  list->SmoothScrollTo(20, 0.3f);
  engine.Advance(0.1);
  // One row comes in above the target during the glide, so the glide has to end at index 21, where
  // the item is now.
  list->Data->InsertItems(0, {"new"});
  engine.Advance(0.3);
  EXPECT_EQ(list->FirstVisibleIndex(), 21);
  list->SmoothScrollTo(50, 0.3f);
  engine.Advance(0.1);
  // Removes all 101 rows, the target of the glide included. The glide must end quietly, with
  // nothing in the log.
  list->Data->RemoveItems(0, 101);
  engine.Advance(0.3);
  EXPECT_EQ(list->Seen(), "");
  EXPECT_TRUE(engine.log.empty());
}

}  // namespace
