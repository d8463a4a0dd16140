/*
 * Checks how a line of text picks a place on the screen to press. Each test shows a screen from
 * markup or puts objects into the world, splits a line into words and makes a target of them. The
 * target then yields either a point or the reason why there is none. Where there is a point, the
 * canvases are asked what a press there would hit, so the tests compare the real receiver and not
 * merely the object that was meant.
 */
#include <gmock/gmock.h>

#include "engine/draw/Camera.h"
#include "engine/testing/ScreenTarget.h"
#include "engine/ui/Button.h"
#include "engine/ui/Collider.h"
#include "engine/ui/Text.h"
#include "tests/engine/CanvasFixture.h"

namespace screen {

// Has no behaviour: it gives the markup a _buy field to bind, and the targets a class and a field
// to look for.
class PriceRow final : public Component {
  Authored<Button> _buy{"_buy"};
};

}  // namespace screen

namespace {

class ScreenTargetTest : public CanvasFixture {
 protected:
  static ScreenTarget Target(std::string_view line) {
    auto words = ScreenTarget::Split(line);
    return ScreenTarget::Take(words);
  }
  /// The name of the object that a press gets, or what is in its way.
  static std::string Reached(std::string_view line) {
    const auto spot = Target(line).FindSpot();
    // Relies on Hit() finding an object wherever a point was given, as its result is used
    // unchecked.
    return spot.point ? Canvases::Get().Hit(*spot.point)->Name() : spot.obstacle;
  }
};

TEST_F(ScreenTargetTest, APressFindsWhatAPlayerWouldPress) {
  Show(R"(<Stack at="fill">
      <Column at="top left" size="300 300">
        <PriceRow layout="row"><Text text="Sword"/><Button name="sword" field="_buy"><Text text="Buy"/></Button></PriceRow>
        <PriceRow layout="row"><Text text="Potion"/><Button name="potion" field="_buy"><Text text="Buy"/></Button></PriceRow>
        <Button name="off" interactable="false"><Text text="Sold out"/></Button>
        <Button name="rich"><Text text="Costs &lt;b&gt;1&#160;200&lt;/b&gt; crystals"/></Button>
        <Text text="Just words"/>
      </Column>
      <Stack at="bottom left" size="100 100" clips="true"><Button name="cut" at="top left" x="200" size="50"><Text text="Far"/></Button></Stack>
      <Button name="below" at="top right" size="200 100"><Text text="OK"/></Button>
      <Stack name="veil" at="top right" size="200 100" look="veil"/>
      <Button name="above" at="bottom right" size="200 100"><Text text="OK"/></Button>
      <Button name="clear" at="center" size="50" alpha="0"><Text text="Ghost"/></Button>
    </Stack>)");
  // A quoted text must match as a whole unless dots leave an end open, so "Costs" alone finds
  // nothing. Tags are left out and the non-breaking space counts as a plain one. "by" picks the
  // match that belongs to another text, and a number is counted among what is left after that.
  // "OK" passes over the covered button in favour of the free one, whereas "below" names the
  // covered one and gets told what is in its way.
  const struct {
    const char* target;
    const char* reached;
  } cases[] = {
      {R"("Buy")", "sword"},
      {R"("Buy" by "Potion")", "potion"},
      {R"("Buy"#2)", "potion"},
      {"PriceRow#2", "potion"},
      {"field:_buy#3", "it is not on the screen"},
      {R"(field:_buy#1 by "Potion")", "potion"},
      {R"(field:_buy by "Potion")", "potion"},
      {"PriceRow", "sword"},
      {R"("Sold out")", "it is switched off"},
      {R"("Costs 1 200 crystals")", "rich"},
      {R"("...crystals")", "rich"},
      {R"("Costs...")", "rich"},
      {R"("...200...")", "rich"},
      {R"("Costs")", "it is not on the screen"},
      {R"("Far")", "it is not on the screen"},
      {R"("Ghost")", "it is not on the screen"},
      {R"("Just words")", "nothing takes a press there"},
      {R"("OK")", "above"},
      {"below", "\"veil\" is in front of it"},
      {"1180,30", "veil"},
  };
  for (const auto& [target, reached] : cases) {
    // For "1180,30" y counts from the top: counted from the bottom, the point would lie in "above"
    // and not in "veil".
    EXPECT_EQ(Reached(target), reached) << target;
  }
  EXPECT_FALSE(Target(R"("Buy" by "Shield")").IsSeen());
}

TEST_F(ScreenTargetTest, SeveralAreCountedAsOneReads) {
  // A list that was scrolled has its rows in another order.
  Show(R"(<Stack at="top left" size="300 300">
      <Button name="d" at="top left" x="150" y="100" size="100"/>
      <Button name="b" at="top left" x="150" y="8" size="100 90"/>
      <Button name="c" at="top left" y="100" size="100"/>
      <Button name="a" at="top left" size="100"/>
    </Stack>)");
  // The order is by lines and then from left to right. "b" begins 8 lower than "a" but still
  // counts as the same line, so it comes second, before "c" at 100.
  EXPECT_EQ(Reached("Button#1") + Reached("Button#2") + Reached("Button#3") + Reached("Button#4"), "abcd");
}

TEST_F(ScreenTargetTest, ADragNeedsNothingThatTakesAPress) {
  Show(
      R"(<ScrollArea at="fill" content="#rows"><Column name="rows"><Text text="Row"/></Column></ScrollArea>)");
  EXPECT_FALSE(Target("\"Row\"").FindSpot().point);
  EXPECT_TRUE(Target("\"Row\"").FindSpot(true).point);
}

TEST_F(ScreenTargetTest, APlaceIsKeptUntilTheTargetHasLeftIt) {
  auto& button = Show(R"(<Button name="take" at="top left" size="100 50"/>)")->GetRect();
  const auto before = Target("take").FindSpot().point;
  // Moves the button down by 20 of its 50, so the old point is still on it and is kept. At 60 it
  // has moved by more than its height, and a new point is needed.
  button.SetAnchoredPosition({0, -20});
  EXPECT_EQ(Target("take").FindSpot(false, before).point, before);
  button.SetAnchoredPosition({0, -60});
  EXPECT_EQ(Target("take").FindSpot(false, before).point, Target("take").FindSpot().point);
}

TEST_F(ScreenTargetTest, ThingsInTheWorldAreFoundByName) {
  auto camera = SceneObject::New("camera")->Add<Camera>();
  camera->GetObject().SetPosition({0, 0, -10});
  auto isle = SceneObject::New("Isle");
  isle->SetPosition({100, 50, 0});
  EXPECT_EQ(Reached("Isle"), "nothing takes a press there");
  isle->Add<BoxCollider>()->SetSize({80, 80});
  EXPECT_EQ(Reached("Isle"), "Isle");
  // What stands on it is pressed only where nothing else of it is left.
  auto tree = SceneObject::New("Tree", isle.Get());
  tree->Add<BoxCollider>()->SetSize({20, 20});
  // The small tree covers the middle of the isle, so a spot beside it is chosen. At 90 it covers
  // the whole 80 of the isle, and a press on this child is accepted instead.
  EXPECT_EQ(Reached("Isle"), "Isle");
  tree->Get<BoxCollider>()->SetSize({90, 90});
  EXPECT_EQ(Reached("Isle"), "Tree");
  // Whatever it stands on may also stand in front of it.
  tree->Get<BoxCollider>()->SetSize({20, 20});
  // The camera stands at z = -10, so z = 1 is farther away than the isle, whose box now hides the
  // tree completely.
  tree->SetPosition({100, 50, 1});
  EXPECT_EQ(Reached("Tree"), "\"Isle\" is in front of it");
  auto leaf = SceneObject::New("Leaf", isle.Get());
  leaf->SetPosition({130, 50, 0});
  // The leaf has no collider, but it stands at x = 130, within the isle's box from 60 to 140, so
  // its parent takes the press.
  EXPECT_EQ(Reached("Leaf"), "Isle");
  isle->SetPosition({2000, 50, 0});
  EXPECT_EQ(Reached("Isle"), "it is not on the screen");
}

TEST_F(ScreenTargetTest, KeysThatNobodyTranslatedAreNoticed) {
  Show(
      R"(<Column><Text text="INVENTORY/TITLE"/><Text text="Take SHOP/BUY_ALL now"/><Text text="SERVER_IS_GONE"/>
      <Text text="ON/OFF, 24/7, PvP/PvE, 12/200K, HP"/><Text text="HIDDEN/KEY" active="false"/></Column>)");
  EXPECT_THAT(ScreenTarget::FindKeys(),
              testing::ElementsAre("INVENTORY/TITLE", "SHOP/BUY_ALL", "SERVER_IS_GONE"));
}

TEST_F(ScreenTargetTest, WhatMakesNoSenseIsRefused) {
  // Nothing at all, a quote that isn't closed, an empty text, and numbers that don't count from 1.
  for (const char* line : {"", "\"Accept", "\"\"", "Button#0", "Button#x"}) {
    EXPECT_THROW(Target(line), std::invalid_argument) << line;
  }
}

TEST_F(ScreenTargetTest, WhatWasTypedIsNotSeen) {
  const auto screen = Show(
      R"(<Column at="fill"><TextField name="search" value="Owls" height="40"><Text field="_text"/></TextField>
          <Text name="found" text="Owls" height="40"/></Column>)");
  const Ref<SceneObject> field = screen->Find("search");
  // The objects passed here have their inner texts left out of the search. The field itself can
  // still be found by its name, and the other "Owls" counts until it is hidden.
  EXPECT_TRUE(Target(R"("Owls")").IsSeen({field}));
  EXPECT_TRUE(Target("search").IsSeen({field}));
  screen->Find("found")->SetActive(false);
  EXPECT_FALSE(Target(R"("Owls")").IsSeen({field}));
  EXPECT_TRUE(Target(R"("Owls")").IsSeen());
}

}  // namespace

COMPONENT(screen::PriceRow);
