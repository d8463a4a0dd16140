/*
 * Builds small trees from XML, lets the layout run, and compares where the children stand, counted
 * from the upper left. Most changes are seen after a frame of the engine; where a test can't wait
 * for one it calls RebuildNow. Places writes the children of a parent as a line of whole numbers,
 * which the tables of cases compare. At the end come two components that throw on purpose, to show
 * that a fault stays with the object that has it.
 */
#include "engine/draw/Surface.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "tests/engine/CanvasFixture.h"

namespace {

class LayoutTest : public CanvasFixture {
 protected:
  /// "x y width height" of each child, from the upper left of its parent.
  static std::string Places(SceneObject& parent) {
    std::string places;
    // The places are told from the parent's corner, so it doesn't matter where on the screen the
    // parent is.
    const Rect frame = Place(parent);
    for (const auto& child : parent.Children()) {
      // Inactive children are left out altogether, so a case with one lists fewer places than
      // children.
      if (!child->IsActive()) {
        continue;
      }
      const Rect place = Place(*child);
      places += places.empty() ? "" : ", ";
      // Halves are rounded up: a row of 85 centred in 100 begins at 7.5, which is written as 8.
      for (const float value : {place.x - frame.x, place.y - frame.y, place.width, place.height}) {
        places += std::to_string(static_cast<int>(std::lround(value))) + " ";
      }
      places.pop_back();
    }
    return places;
  }
};

TEST_F(LayoutTest, ChildrenStandWhereTheirParentPutsThem) {
  // In the first case 300 less the padding of 20, the gaps of 10 and the fixed 40 and 20 leaves
  // 210 for the one that grows. In the second, 80 and 60 are 40 too many for 100, so the growing
  // one shrinks to 40. The grid with three columns splits 110 less two gaps of 10 into 30 each,
  // and its second row begins below the highest of the first, at 20 + 5.
  const struct {
    const char* xml;
    const char* places;
  } CASES[] = {
      // Rows centre across and keep their children's widths; what grows takes the rest.
      {"<Row size='300 100' padding='0 10' spacing='5'><Stack size='40 20'/><Stack size='10 30' "
       "grow='1'/><Stack size='20 100'/></Row>",
       "10 40 40 20, 55 35 210 30, 270 0 20 100"},
      // What grows also gives way.
      {"<Row size='100 20'><Stack size='80 20' grow='1'/><Stack size='60 20'/></Row>",
       "0 0 40 20, 40 0 60 20"},
      {"<Row size='100 20' justify='end'><Stack size='20 20'/></Row>", "80 0 20 20"},
      {"<Row size='100 20' justify='between'><Stack size='20 20'/><Stack size='20 20'/><Stack size='20 "
       "20'/></Row>",
       "0 0 20 20, 40 0 20 20, 80 0 20 20"},
      {"<Row size='100 60' align='stretch'><Stack width='20'/><Stack size='20 20' self='end'/></Row>",
       "0 0 20 60, 20 40 20 20"},
      // Columns stretch across.
      {"<Column size='100 100' padding='1 2 3 4'><Stack height='20'/><Stack width='30' height='20' "
       "self='center'/></Column>",
       "4 1 94 20, 36 21 30 20"},
      // A stack's children fill what its padding leaves, or hang where they say.
      {"<Stack size='100 50' padding='5'><Stack/><Stack size='10'/><Stack size='10' at='top right' x='-2' "
       "y='3'/><Stack height='8' at='bottom wide'/></Stack>",
       "5 5 90 40, 45 20 10 10, 83 8 10 10, 5 37 90 8"},
      // Who floats takes no room and ignores the padding.
      {"<Row size='100 20' padding='0 10'><Stack size='20' floating='true' at='top left' x='-5'/><Stack "
       "size='20'/></Row>",
       "-5 0 20 20, 10 0 20 20"},
      {"<Grid size='110 0' columns='3' spacing='10 5'><Stack height='10'/><Stack height='20'/><Stack "
       "height='5'/><Stack height='7'/></Grid>",
       "0 0 30 10, 40 0 30 20, 80 0 30 5, 0 25 30 7"},
      {"<Grid size='110 0' spacing='10 5'><Stack size='40 10'/><Stack size='40 10'/><Stack size='40 "
       "10'/></Grid>",
       "0 0 40 10, 50 0 40 10, 0 15 40 10"},
      {"<Grid size='110 0' rows='2' spacing='10 5'><Stack size='40 10'/><Stack size='40 10'/><Stack size='40 "
       "10'/></Grid>",
       "0 0 40 10, 0 15 40 10, 50 0 40 10"},
      {"<Row size='100 20'><Stack size='20' active='false'/><Stack size='20'/></Row>", "0 0 20 20"},
  };
  for (const auto& [xml, places] : CASES) {
    const auto object = Show(xml);
    EXPECT_EQ(Places(*object), places) << xml;
    // The next case must not share the canvas with this one.
    object->Destroy();
  }
}

TEST_F(LayoutTest, BoxesAreAsLargeAsTheirContent) {
  const auto box = Show(
      "<Column at='top left' padding='10' spacing='5'><Row spacing='3'><Stack size='20'/><Stack "
      "size='30'/></Row><Stack size='10'/></Column>");
  // Across 10 + 20 + 3 + 30 + 10 = 73, and down 10 + 30 + 5 + 10 + 10 = 65.
  EXPECT_EQ(Place(*box), (Rect{0, 0, 73, 65}));
}

TEST_F(LayoutTest, ATextKnowsItsWidthBeforeItsHeight) {
  const auto column = Show(
      "<Column at='top left' width='120'><Text wrap='true' text='one two three four five six seven'/><Stack "
      "size='10'/></Column>");
  const auto text = column->GetBelow<Text>();
  // The column fixes the width, the lines break within it, and only then is the height known that
  // moves the next child.
  EXPECT_EQ(text->GetRect().Size().x, 120);
  EXPECT_GE(text->LineCount(), 3);
  const float tall = text->GetRect().Size().y;
  EXPECT_EQ(Place(column->Child(1)).y, tall);

  text->SetText("one");
  // Lays it out at once, without waiting for a frame.
  column->GetRect().RebuildNow();
  EXPECT_EQ(text->LineCount(), 1);
  EXPECT_LT(text->GetRect().Size().y, tall / 2);
  EXPECT_EQ(column->GetRect().Size().y, text->GetRect().Size().y + 10);
}

TEST_F(LayoutTest, TextsOfARowStandOnOneLine) {
  const auto row = Show(
      "<Row height='60'><Text text='12' textSize='30'/><Text text='dale' textSize='12'/>"
      "<Text text='▼' textSize='12' self='center'/><Stack size='10'/></Row>");
  // The bounds are counted from the centre of the text's box. Neither "12" nor "dale" goes below
  // the line, so their lower edges show where the line is.
  const auto foot = [&](size_t i) {
    const auto text = row->Child(i).Get<Text>();
    return text->GetRect().WorldRect().Center().y + text->TextBounds().y;
  };
  EXPECT_NEAR(foot(0), foot(1), 1);
  // A child that centres itself leaves the common line, and a box without text has none to stand
  // on.
  EXPECT_EQ(Place(row->Child(2)).Center().y, Place(*row).Center().y);
  EXPECT_EQ(Place(row->Child(3)).Center().y, Place(*row).Center().y);
}

TEST_F(LayoutTest, TheDeadTakeNoRoomAtOnce) {
  const auto row = Show("<Row at='top left'><Stack size='20'/><Stack size='20'/><Stack size='20'/></Row>");
  for (const auto& child : row->Children()) {
    child->Destroy();
  }
  for (int i = 0; i < 2; ++i) {
    SceneObject::New("new", row.Get())->GetRect().SetSize({15, 15});
  }
  row->GetRect().RebuildNow();
  // Two new ones of 15 and nothing of the three dead, which are no longer counted as children
  // either.
  EXPECT_EQ(row->GetRect().Size().x, 30);
  EXPECT_EQ(Place(row->Child(1)).x, 15);
}

TEST_F(LayoutTest, AnchorsSpanTheParent) {
  const auto parent = Show("<Stack at='top left' size='200 100'/>");
  const auto child = SceneObject::New("child", parent.Get());
  RectTransform& rect = child->GetRect();
  rect.SetAnchors({0, 0}, {0.5f, 1});
  rect.SetOffsets({10, 20}, {-30, -5});
  // The anchors span 0 to 100 across and 0 to 100 up. The offsets make that 10 to 70 and 20 to 95,
  // and from the top 95 is 5.
  EXPECT_EQ(Place(*child), (Rect{10, 5, 60, 75}));
  EXPECT_EQ(rect.SizeDelta(), (Vector2{-40, -25}));
  EXPECT_EQ(rect.OffsetMin(), (Vector2{10, 20}));
  // The box stays, but its position is now told for the upper left corner: 10 right of the anchor
  // there and 5 below it.
  rect.SetPivot({0, 1});
  EXPECT_EQ(Place(*child), (Rect{10, 5, 60, 75}));
  EXPECT_EQ(rect.AnchoredPosition(), (Vector2{10, -5}));
  parent->GetRect().SetSize({300, 100});
  parent->GetRect().RebuildNow();
  // Half of 300 is 150, so the box now reaches from 10 to 120. The offsets don't change.
  EXPECT_EQ(Place(*child), (Rect{10, 5, 110, 75}));
  rect.FillParent();
  EXPECT_EQ(Place(*child), Place(*parent));
}

TEST_F(LayoutTest, AWorldPositionIsAPixelOfTheScreen) {
  engine.device.screen = {2560, 1600};
  const auto panel = Show("<Stack at='center' size='200 100'/>");
  EXPECT_EQ(canvas->Get<Canvas>()->ScaleFactor(), 2);
  panel->SetPosition({600, 300, 0});
  engine.StepFrame();
  // At a factor of 2 the panel of 200 by 100 covers 400 by 200 pixels, and around (600, 300) it
  // begins at (400, 200).
  EXPECT_EQ(panel->GetRect().WorldRect(), (Rect{400, 200, 400, 200}));
  engine.device.screen = {1024, 768};
  // This is 1024 / 1280, and not the 768 / 720 of the height. It holds right after the change,
  // without a frame.
  EXPECT_FLOAT_EQ(canvas->Get<Canvas>()->ScaleFactor(), 0.8f);
}

TEST_F(LayoutTest, WhatCodeMovesStaysUntilItsPlaceChanges) {
  const auto row =
      Show("<Row at='top left' spacing='5'><Stack size='20'/><Stack size='20'/><Text text='a'/></Row>");
  SceneObject& second = row->Child(1);
  second.SetLocalPosition(second.LocalPosition() + Vector3(3, 0));
  // The row is laid out again because of the text, but the second child's place is still 25, so
  // the 3 that code has added stay.
  row->GetBelow<Text>()->SetText("longer");
  engine.StepFrame();
  EXPECT_EQ(Place(second).x, 28);
  row->Child(0).GetRect().SetSize({30, 20});
  engine.StepFrame();
  // Its place is now 30 + 5. That is news, and so the added 3 are gone.
  EXPECT_EQ(Place(second).x, 35);
}

TEST_F(LayoutTest, ANewSizeIsToldOnce) {
  const auto column = Show("<Column at='top left'><Text text='a'/></Column>");
  int told = 0;
  Vector2 size;
  column->GetRect().SizeChangedEvent += [&] {
    ++told;
    // Inside the handler the new size is already there.
    size = column->GetRect().Size();
  };
  engine.StepFrame();
  // The size came about before anyone listened, and a frame without a change tells nothing.
  EXPECT_EQ(told, 0);
  column->GetBelow<Text>()->SetText("a longer text");
  engine.StepFrame();
  EXPECT_EQ(told, 1);
  EXPECT_EQ(size, column->Child(0).GetRect().Size());
}

TEST_F(LayoutTest, GridGroupsFillFromTheirCorner) {
  const struct {
    const char* attributes;
    const char* places;
  } CASES[] = {
      {"constraint='fixedColumnCount' constraintCount='2'", "0 0 40 10, 45 0 40 10, 0 15 40 10"},
      {"constraint='fixedColumnCount' constraintCount='2' startCorner='lowerRight'",
       "45 15 40 10, 0 15 40 10, 45 0 40 10"},
      {"constraint='fixedRowCount' constraintCount='2' startAxis='vertical'",
       "0 0 40 10, 0 15 40 10, 45 0 40 10"},
      {"constraint='fixedColumnCount' constraintCount='2' justify='center'",
       "8 0 40 10, 53 0 40 10, 8 15 40 10"},
  };
  for (const auto& [attributes, places] : CASES) {
    // From the lower right the first cell is at (45, 15), the second to its left, and the third
    // above the first. The block of 85 by 25 itself stays in the upper left of the group.
    const auto grid = Show("<GridLayoutGroup at='top left' size='100 50' cellSize='40 10' spacing='5' " +
                           std::string(attributes) + "><Stack/><Stack/><Stack/></GridLayoutGroup>");
    EXPECT_EQ(Places(*grid), places) << attributes;
    grid->Destroy();
  }
}

/// Fails at whatever it is asked, if it is the one that is asked for.
class Broken final : public Graphic {
 public:
  Broken() : Graphic(false) {}
  float PreferredWidth() const override { return Fail("width"); }
  float PreferredHeight(float) const override { return Fail("height"); }
  void OnResized() override { Fail("resized"); }
  void Draw(Painter&) override { Fail("draw"); }

 private:
  float Fail(std::string_view what) const {
    // The object's name picks the question at which it throws; to the others it answers 10, so it
    // has a size like a sound one.
    return GetObject().Name() == what ? throw std::runtime_error("broken") : 10;
  }
};
class BrokenGroup final : public LayoutGroup {
 public:
  float PreferredWidth() const override { throw std::runtime_error("broken"); }
  float PreferredHeight(float) const override { return 0; }
  void SetLayoutHorizontal() override {}
  void SetLayoutVertical() override {}
};

TEST_F(LayoutTest, AFaultCostsNobodyElseItsPlaceOrItsPicture) {
  Surface surface(Surface::Kind::OFFSCREEN, 1280, 720);
  for (const std::string broken :
       {"<Broken name='width'/>", "<Broken name='height'/>", "<Broken name='resized' size='5'/>",
        "<Broken name='draw'/>", "<Stack with='BrokenGroup'/>"}) {
    // The log is kept for the whole test, so each kind of fault is measured from where it begins.
    const size_t logged = engine.log.size();
    const auto row = Show("<Row at='top left' height='20' align='start'>" + broken +
                          "<Text text='sound'/><Picture picture='⭐' size='20'/></Row>");
    const auto star = row->GetBelow<Picture>();
    for (int i = 0; i < 100; ++i) {
      // Marking the row and the broken child anew makes the fault possible in each of the hundred
      // frames, and yet it may be logged only once.
      row->GetRect().MarkForRebuild();
      row->Child(0).GetRect().MarkForRebuild();
      engine.StepFrame();
      surface.Draw([](Painter& painter) { Canvases::Get().Paint(painter); });
    }
    EXPECT_EQ(engine.log.size(), logged + 1) << broken;
    // The star comes last in the row, so it only gets this far if the text before it has its room.
    EXPECT_GT(Place(star->GetObject()).x, 20) << broken;
    EXPECT_EQ(Place(star->GetObject()).width, 20) << broken;
    const Rect place = Place(star->GetObject());
    const Bitmap seen = surface.Screenshot();
    // At this screen size a unit is a pixel, so the place leads straight to the middle of the
    // star. Anything but opaque black there means that it was painted.
    EXPECT_NE(seen.Row(static_cast<int>(place.Center().y))[static_cast<int>(place.Center().x)], 0xff000000u)
        << broken;
    row->Destroy();
    // Lets the broken object go before the log is counted for the next one.
    engine.StepFrame();
  }
}

}  // namespace

COMPONENT(Broken);
COMPONENT(BrokenGroup);
