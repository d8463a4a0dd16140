/*
 * Checks how a grid arranges items by category, with a heading for each and then rows of as many
 * cells as the width allows. A small grid of letters stands in for real content, and Seen flattens
 * the visible rows into one string to compare. The view ties the grid to a tab bar, so the tests
 * also follow a tab to its category.
 */
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/views/ViewsTest.h"
#include "views/grid/CategoryGrid.h"

namespace {

class LetterCard final : public Component {
 public:
  Authored<Text> Letter{"_letter"};
};
class LetterGrid final : public CategoryGrid<GridCategory<char>, LetterCard> {
  // The string constructor takes a count first, so this is the letter once.
  void ShowItem(LetterCard& card, const char& letter) override {
    card.Letter->SetText(std::string(1, letter));
  }
};
class LetterGridView final : public CategoryGridView<LetterGrid> {};

struct CategoryGridTest : ViewsTest {
  // Cells are 100 wide, so the width sets the columns: 300 gives three, 210 two and 420 four.
  void Show(int width) {
    view = ViewsTest::Show<LetterGridView>(
        "<LetterGridView layout='column' at='center' size='" + std::to_string(width) +
        " 300'><TabBar field='_tabBar'/>"
        "<LetterGrid field='_grid' row='CategoryRow' grow='1' height='0'>"
        "<Template field='_cell'><LetterCard size='100 50'><Text field='_letter'/></LetterCard></Template>"
        "</LetterGrid></LetterGridView>");
  }
  /// Line by line, as far as they are in sight.
  std::string Seen() {
    // Changes to data or size reach the rows over the next frames, so they are read after two.
    app.test.StepFrame(2);
    std::string seen;
    for (const auto& row : view->Grid().VisibleHolders()) {
      for (const auto& text : row->Root().AllBelow<Text>()) {
        seen += text->GetText();
      }
      seen += " ";
    }
    return seen;
  }

  Ref<LetterGridView> view;
};

TEST_F(CategoryGridTest, EachCategoryBeginsALineOfItsOwn) {
  Show(300);
  EXPECT_EQ(Seen(), "") << "nothing to show yet";
  view->SetData({{"vowels", {'a', 'e', 'i', 'o'}}, {"none", {}}, {"consonants", {'b', 'c', 'd'}}});
  // A heading is its name in capitals and its number of items. Four vowels in three columns make
  // "aei" and "o"; an empty category keeps its heading but has no row.
  EXPECT_EQ(Seen(), "VOWELS4 aei o NONE0 CONSONANTS3 bcd ");
  view->SetData({{"vowels", {'a'}}});
  EXPECT_EQ(Seen(), "VOWELS1 a ") << "cells of longer rows are gone";
  view->SetData({});
  EXPECT_EQ(Seen(), "");
}

TEST_F(CategoryGridTest, ItsLinesFollowItsWidth) {
  Show(300);
  view->SetData({{"vowels", {'a', 'e', 'i', 'o'}}, {"digits", {'1'}}});
  EXPECT_EQ(Seen(), "VOWELS4 aei o DIGITS1 1 ");
  view->GetObject().GetRect().SetSize({210, 300});
  EXPECT_EQ(Seen(), "VOWELS4 ae io DIGITS1 1 ");
  view->GetObject().GetRect().SetSize({420, 300});
  EXPECT_EQ(Seen(), "VOWELS4 aeio DIGITS1 1 ");
}

TEST_F(CategoryGridTest, ATabBringsItsCategoryToTheTop) {
  Show(300);
  // 30 items in three columns make ten rows, more than the view can show, so reaching the second
  // category takes a real move.
  const std::vector<char> many(30, 'x');
  view->SetData({{"first", many}, {"second", many}, {"none", {}}, {"last", many}});
  app.test.StepFrame(2);
  EXPECT_EQ(view->Grid().FirstVisibleIndex(), 0) << "the first tab is chosen without a move";
  app.finger.Tap("second");
  app.test.Advance(0.4);
  EXPECT_TRUE(Seen().starts_with("SECOND30 xxx xxx ")) << Seen();
  // Its category is empty, so the tab leaves the view where it was.
  app.finger.Tap("none");
  app.test.Advance(0.4);
  EXPECT_TRUE(Seen().starts_with("SECOND30 ")) << "there is nothing to see";
  app.finger.Tap("second");
  app.test.Advance(0.4);
  // Other things in it: the view stays.
  view->SetData({{"first", many}, {"second", many}});
  EXPECT_TRUE(Seen().starts_with("SECOND30 ")) << Seen();
  // The selection survives new data as well, not just the scrolled position.
  EXPECT_EQ(view->GetObject().GetBelow<TabBar>()->SelectedIndex(), 1);
}

}  // namespace

// The markup in Show uses these three classes as tags.
COMPONENT(LetterCard);
COMPONENT(LetterGrid);
COMPONENT(LetterGridView);
