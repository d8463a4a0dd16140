/*
 * Presses, moves and scrolls with a pointer, and compares what the objects hear, and in which
 * order. The objects are built from XML; their handlers append words to one shared string, which
 * Heard hands over and empties, so an expectation covers what has come since the last look. Some
 * tests drive Input directly with a pointer number, most use the finger of the fixture. Time
 * matters as well: a second press that follows too soon may be caught, so many tests let the
 * engine advance between presses.
 */
#include <fmt/format.h>

#include <algorithm>

#include "engine/draw/Camera.h"
#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Collider.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Selection.h"
#include "tests/engine/CanvasFixture.h"

namespace {

std::string heard;

/// Tells what it hears, with the name of its object.
class Listener : public Component,
                 public IPointerDownHandler,
                 public IPointerUpHandler,
                 public IPointerClickHandler,
                 public IPointerEnterHandler,
                 public IPointerExitHandler {
 public:
  // The handlers leave the data as it is, so listening here has no effect on the click that may
  // follow.
  void OnPointerDown(PointerData&) override { Hear("down"); }
  void OnPointerUp(PointerData&) override { Hear("up"); }
  void OnPointerClick(PointerData&) override { Hear("click"); }
  void OnPointerEnter(PointerData&) override { Hear("enter"); }
  void OnPointerExit(PointerData&) override { Hear("exit"); }

 private:
  void Hear(std::string_view what) { heard += GetObject().Name() + ":" + std::string(what) + " "; }
};

// Handles nothing but the click, so the enter, down and up of a press on it go to an object
// further up that does handle them.
class Clicks final : public Component, public IPointerClickHandler {
 public:
  void OnPointerClick(PointerData&) override { heard += GetObject().Name() + ":click "; }
};

/// Like an open menu: the press that closes it must not also click what lies under it.
class Menu final : public Component, public ISelectHandler, public IDeselectHandler {
 public:
  void OnSelect() override { heard += "select "; }
  // The data is there when a press took the selection away, and null when there was none. Clearing
  // the flag keeps that same press from ending in a click.
  void OnDeselect(PointerData* data) override {
    heard += data ? "pressed away " : "deselect ";
    if (data) {
      data->isEligibleForClick = false;
    }
  }
};

std::string Heard() { return std::exchange(heard, {}); }

}  // namespace

COMPONENT(Listener);
COMPONENT(Clicks);
COMPONENT(Menu);

namespace {

class InputTest : public CanvasFixture {
 protected:
  // The string outlives the tests, so what one of them left unheard must not reach the next.
  InputTest() { heard.clear(); }
  // Points in the tests count from the top of a screen 720 high, while the input counts from the
  // bottom: At(50, 50) is (50, 670).
  Vector2 At(float x, float y) { return {x, 720 - y}; }
};

TEST_F(InputTest, ATouchEntersPressesReleasesClicksAndLeaves) {
  const auto object = Show("<Listener name='a' at='top left' size='100'/>");
  // A touch doesn't hover: pressing also enters, and releasing also leaves.
  Input::Get().Press(At(50, 50), 7);
  Input::Get().Release(7);
  EXPECT_EQ(Heard(), "a:enter a:down a:up a:click a:exit ");
  Input::Get().Press(At(50, 50), 7);
  // The finger leaves the object, which is 100 wide, while it is down. The object still gets the
  // release, but no click.
  Input::Get().Move(At(150, 50), 7);
  Input::Get().Release(7);
  EXPECT_EQ(Heard(), "a:enter a:down a:exit a:up ");
}

TEST_F(InputTest, TheTopmostObjectGetsItAndThoseAboveIt) {
  Show(R"(<Listener name="panel" at="top left" size="300">
            <Clicks name="row" at="top left" size="100"><Text text="......"/></Clicks>
            <Stack name="box" at="top right" size="100" look="card"/>
            <Picture at="bottom left" size="100" picture="🐉"/>
            <Clicks name="off" at="bottom right" size="100" active="false"/>
          </Listener>)");
  // The text on top handles nothing. The click goes to the row that holds it, the rest to the
  // panel around both.
  finger.Tap(At(50, 50));
  EXPECT_EQ(Heard(), "panel:enter panel:down panel:up row:click ");
  // A box without handlers, a picture, and a place whose button is inactive: in all three the
  // panel is the nearest to hear the click. It isn't entered again, as the finger hasn't left it.
  for (const Vector2 point : {At(250, 50), At(50, 250), At(250, 250)}) {
    finger.Tap(point);
    EXPECT_EQ(Heard(), "panel:down panel:up panel:click ");
  }
  // The veil lies on top and has no handler above it, so the tap is lost and the panel only hears
  // that the finger is gone.
  Show("<Stack at='top left' size='300' look='veil'/>");
  finger.Tap(At(50, 50));
  EXPECT_EQ(Heard(), "panel:exit ");
}

TEST_F(InputTest, ARoundLookIsHitWhereItIsSeen) {
  Show("<Clicks name='below' at='top left' size='200'/>");
  Show("<Stack at='top left' size='200' look='menuRing'/>");
  Show("<Clicks name='button' at='top right' size='200' look='menuRing'/>");
  // The ring has its centre at (100, 100) and a radius of 100. This point is 113 away and reaches
  // what lies below; the next two are 85 and 98 away and stop at the ring.
  finger.Tap(At(20, 20));
  finger.Tap(At(40, 40));
  finger.Tap(At(100, 2));
  // The corner is 127 from the centre of this ring, and still an object that handles the click
  // itself gets it.
  finger.Tap(At(1270, 10));
  EXPECT_EQ(Heard(), "below:click button:click ");
}

TEST_F(InputTest, WhatIsCutOffOrDeafIsNotHit) {
  const auto box = Show(R"(<Stack at="top left" size="100" clips="true" with="CanvasGroup">
                             <Clicks name="wide" at="top left" size="200"/></Stack>)");
  // The object is 200 wide, but its parent shows only the first 100 of it.
  finger.Tap(At(150, 50));
  EXPECT_EQ(Heard(), "");
  finger.Tap(At(50, 50));
  EXPECT_EQ(Heard(), "wide:click ");
  // The group speaks for everything below it, so the child falls silent too.
  box->Get<CanvasGroup>()->SetTakesHits(false);
  finger.Tap(At(50, 50));
  EXPECT_EQ(Heard(), "");
}

TEST_F(InputTest, PressesPassThroughTheHolesOfAShade) {
  Show("<Clicks name='target' at='top left' size='300'/>");
  const auto shade = Show(R"(<Stack at="top left" size="300" with="Clicks HoleMask Image" name="shade">
                               <Image at="top left" x="100" size="50" hits="false" with="MaskShape"/></Stack>)");
  finger.Tap(At(50, 50));
  // The hole spans 100 to 150 across and 0 to 50 down, so this tap falls through the shade to the
  // target.
  finger.Tap(At(125, 25));
  EXPECT_EQ(Heard(), "shade:click target:click ");
  // Now the picture that makes the hole takes the hit itself, and the click goes up to the shade
  // that holds it.
  shade->Child(0).Get<Image>()->SetTakesHits(true);
  engine.Advance(0.5);
  finger.Tap(At(125, 25));
  EXPECT_EQ(Heard(), "shade:click ");
}

TEST_F(InputTest, APressSelectsTheNearestControlOrNothing) {
  const auto menu = Show("<Menu name='menu' at='top left' size='100'/>");
  const auto button = Show<Button>("<Button name='button' at='top right' size='100'/>");
  button->ClickedEvent += [] { heard += "clicked "; };
  Selection::Get().Select(menu.Get());
  // Selecting what is already selected tells nobody anything.
  Selection::Get().Select(menu.Get());
  EXPECT_EQ(Heard(), "select ");
  // The press that takes the selection away doesn't click.
  finger.Tap(*button);
  EXPECT_EQ(Heard(), "pressed away ");
  // The press lost its click but still moved the selection, so the next tap on the button works as
  // usual.
  EXPECT_EQ(Selection::Get().Current(), &button->GetObject());
  finger.Tap(*button);
  EXPECT_EQ(Heard(), "clicked ");
  // There is nothing here to select, so the selection ends empty.
  finger.Tap(At(600, 300));
  EXPECT_FALSE(Selection::Get().Current());
}

TEST_F(InputTest, TheActionComesBeforeTheCanvas) {
  // A shade that hides on any press still keeps this press from what lies under it.
  const auto shade = Show("<Clicks name='shade' at='top left' size='100'/>");
  InputAction& press = Input::Get().Action("Press");
  press.StartedEvent += [&](InputAction&) {
    heard += Input::Get().IsOverCanvas(Input::Get().PointerPosition()) ? "over " : "free ";
  };
  press.CanceledEvent += [](InputAction&) { heard += "end "; };
  finger.Tap(At(50, 50));
  EXPECT_EQ(Heard(), "shade:click ");
  // Until it is enabled the action raises nothing, which is why the first tap was heard by the
  // shade alone.
  press.SetEnabled(true);
  finger.Tap(At(50, 50));
  finger.Tap(At(300, 300));
  // Both the start and the end of the action come before the click of the same tap. The second tap
  // meets no canvas, so it is free.
  EXPECT_EQ(Heard(), "over end shade:click free end ");
}

TEST_F(InputTest, TheWorldComesAfterTheCanvas) {
  SceneObject::New("camera")->Add<Camera>();
  const auto stone = SceneObject::New("stone");
  stone->SetLocalPosition({100, 50, 10});
  stone->SetLocalScale({1, 1, 0});
  stone->SetLayer(3);
  stone->Add<BoxCollider>()->SetSize({80, 80});
  stone->Add<Clicks>();
  const Vector2 point = Camera::Main()->ToScreen({100, 50, 10});
  finger.Tap(point);
  EXPECT_EQ(Heard(), "stone:click ");
  // The mask has one bit for each layer: the stone on layer 3 answers to 1 << 3 and not to 1 << 2.
  EXPECT_EQ(Collider::Hit(point, 1u << 3), stone);
  EXPECT_FALSE(Collider::Hit(point, 1u << 2));
  stone->Get<BoxCollider>()->SetEnabled(false);
  finger.Tap(point);
  EXPECT_EQ(Heard(), "");
  stone->Get<BoxCollider>()->SetEnabled(true);
  // The veil covers the whole screen, and what the canvas takes never gets to the world.
  Show("<Stack at='wide tall' look='veil'/>");
  finger.Tap(point);
  EXPECT_EQ(Heard(), "");
}

TEST_F(InputTest, ACanvasBehindTheWorldFillsTheView) {
  auto camera = SceneObject::New("camera")->Add<Camera>();
  camera->GetObject().SetPosition({500, 300, -10});
  const auto sky = CopyOf(Templates::Get().Parse(R"(<Canvas mode="camera" planeDistance="900">
      <Clicks name="sky" at="top right" size="320 180"/></Canvas>)"),
                          &World::Get().Root());
  engine.StepFrame();
  EXPECT_EQ(sky->GetRect().Size(), (Vector2{1280, 720}));
  const Rect corner = sky->Child(0).GetRect().WorldRect();
  // The view is 1280 by 720 around the camera at (500, 300). Its right edge is at 500 + 640, less
  // the width of 320; its top is at 300 + 360.
  EXPECT_NEAR(corner.x, 500 + 320, 0.01);
  EXPECT_NEAR(corner.Top(), 300 + 360, 0.01);
  // This canvas lies behind the world, so it doesn't count as being over it, though its objects
  // can still be clicked.
  EXPECT_FALSE(Input::Get().IsOverCanvas(At(1200, 90)));
  finger.Tap(At(1200, 90));
  // The object begins at 1280 - 320 = 960, so this tap passes it on the left.
  finger.Tap(At(900, 90));
  EXPECT_EQ(Heard(), "sky:click ");
}

TEST_F(InputTest, ADragMovesTheAreaAndDoesNotClick) {
  const auto area = Show<ScrollArea>(R"(<ScrollArea at="top left" size="200 300"><Column>
      <Button name="first" height="200"/><Stack height="700"/></Column></ScrollArea>)");
  const auto button = area->GetBelow<Button>();
  button->ClickedEvent += [] { heard += "clicked "; };
  finger.Tap(*button);
  EXPECT_EQ(Heard(), "clicked ");
  finger.Press(At(100, 180));
  for (int y = 170; y >= 80; y -= 10) {
    finger.MoveTo(At(100, static_cast<float>(y)));
  }
  // Less the way that it took to tell a drag from a press.
  EXPECT_NEAR(area->Content().AnchoredPosition().y, 90, 0.5);
  // The content is 900 high in a view of 300, which leaves 600 to scroll. The position is 1 at the
  // top, so 90 down gives 0.85.
  EXPECT_NEAR(area->VerticalPosition(), 1 - 90.0 / 600, 0.001);
  finger.Release();
  EXPECT_EQ(Heard(), "");
  // It swings on for a while, and springs back from beyond an end.
  engine.Advance(0.5);
  EXPECT_GT(area->Content().AnchoredPosition().y, 130);
  // Three drags of 280 go well beyond the top, from where it must return to exactly 1.
  finger.Drag(At(100, 10), At(100, 290), 0.1);
  finger.Drag(At(100, 10), At(100, 290), 0.1);
  finger.Drag(At(100, 10), At(100, 290), 0.1);
  engine.Advance(1);
  EXPECT_EQ(area->VerticalPosition(), 1);
}

TEST_F(InputTest, ADragMayBeginSideways) {
  const auto area = Show<ScrollArea>(R"(<ScrollArea at="top left" size="300"><Column>
      <Button height="200"/><Stack height="700"/></Column></ScrollArea>)");
  area->GetBelow<Button>()->ClickedEvent += [] { heard += "clicked "; };
  finger.Press(At(100, 180));
  // Mostly sideways, 20 across and 5 up, so an area that scrolls up and down stays where it is.
  // The press isn't decided yet: going up from here still makes it a drag.
  finger.MoveTo(At(120, 175));
  EXPECT_EQ(area->VerticalPosition(), 1);
  finger.MoveTo(At(125, 140));
  finger.MoveTo(At(125, 80));
  EXPECT_LT(area->VerticalPosition(), 0.95);
  finger.Release();
  EXPECT_EQ(Heard(), "");
  // A finger that only trembles has pressed the button.
  engine.Advance(3);
  // The drag may have swung on, so the button is brought back under the finger.
  area->SetVerticalPosition(1);
  finger.Press(At(100, 180));
  finger.MoveTo(At(120, 175));
  finger.Release();
  EXPECT_EQ(Heard(), "clicked ");
}

TEST_F(InputTest, ADragBeginsAfterTheSameWayOnEveryScreen) {
  // Very high, so that the middle of each screen lies on the button even after some drags.
  Show(R"(<ScrollArea at="fill"><Column><Button name="tall" height="9000"/></Column></ScrollArea>)")
      ->GetBelow<Button>()
      ->ClickedEvent += [] { heard += "clicked "; };
  for (const auto& [width, height] : {ScreenSize{1280, 720}, {1800, 720}, {1024, 768}, {1080, 1920}}) {
    engine.device.screen = {width, height};
    engine.Advance(3);
    const Vector2 middle{static_cast<float>(width) / 2, static_cast<float>(height) / 2};
    const float unit = canvas->Get<Canvas>()->ScaleFactor();
    for (const auto& [way, expected] : {std::pair{11.0f, "clicked "}, {13.0f, ""}}) {
      // The way is given in units of the canvas and turned into pixels: where the factor is 0.8,
      // 11 units are 8.8 pixels and still a click, while 13 are 10.4 and a drag.
      finger.Drag(middle, middle + Vector2{0, way * unit});
      EXPECT_EQ(Heard(), expected) << way << " units on " << width << "x" << height;
    }
  }
}

TEST_F(InputTest, TwoQuickPressesMeanOneThing) {
  // What the first button does when it is clicked. CHANGES hides it at once, so that the next one
  // lies under the finger; IS_ANSWERED hides it only later; PAYS asks Input to catch a second
  // press; SELLS_OUT asks for that and hides it too.
  enum Deed { NOTHING, CHANGES, IS_ANSWERED, PAYS, SELLS_OUT };
  struct {
    const char* what;
    Deed deed;
    // Seconds between one press and the next.
    double pause;
    // Pixels from the first press to the right, where all later ones go.
    float away;
    const char* heard;
    // A component for the two buttons that lie on each other; QuickPresses lets a fast second
    // press count.
    const char* with = "";
    int presses = 2;
  } const cases[] = {
      {"a press for each step", NOTHING, 0.15, 0, "first first "},
      {"the next button slides under the finger", CHANGES, 0.15, 0, "first "},
      {"the finger strays", CHANGES, 0.3, 15, "first "},
      {"another place", CHANGES, 0.15, 30, "first next "},
      {"who has looked", CHANGES, 0.5, 0, "first next "},
      {"the next button comes with a late answer", IS_ANSWERED, 0.6, 0, "first "},
      {"who has seen the answer", IS_ANSWERED, 0.8, 0, "first next "},
      {"back, and back again", CHANGES, 0.15, 0, "first next ", "QuickPresses"},
      {"the same button, which has been paid", PAYS, 0.3, 0, "first "},
      {"the answer came late", PAYS, 0.6, 0, "first "},
      {"who pays again", PAYS, 0.8, 0, "first first "},
      {"far away on the button that has paid, where another one is now", SELLS_OUT, 0.2, 80, "first "},
      {"the one beside it", PAYS, 0.2, 110, "first beside "},
      {"whoever hammers on", CHANGES, 0.3, 0, "first ", "", 3},
      {"whoever hammers on a price", PAYS, 0.3, 0, "first ", "", 4},
  };
  for (const auto& [what, deed, pause, away, expected, with, presses] : cases) {
    SCOPED_TRACE(what);
    const auto place =
        Show(fmt::format(R"(<Stack at="top left" size="200"><Button name="next" with="{0}" at="fill"/>
                                             <Button name="first" with="{0}" at="fill"/>
                                             <Button name="beside" at="top left" x="200" size="200"/></Stack>)",
                         with));
    for (const auto& button : place->AllBelow<Button>()) {
      button->ClickedEvent += [&, object = &button->GetObject()] {
        heard += object->Name() + " ";
        if (deed == PAYS || deed == SELLS_OUT) {
          // While this holds, the whole button is guarded: 80 pixels away is still caught, though
          // 30 are enough after a mere change. At 110 the finger is on the button beside it, which
          // counts.
          Input::Get().CatchSecondPress();
        }
        if (deed == CHANGES || deed == SELLS_OUT) {
          object->SetActive(false);
        }
      };
    }
    finger.Tap(At(100, 100));
    // The answer comes after 0.3 seconds, or after the whole pause if that is shorter. With a
    // pause of 0.6 the second press follows it by 0.3 and is caught; with 0.8 it follows by 0.5
    // and counts.
    engine.Advance(std::min(pause, 0.3));
    if (deed == IS_ANSWERED) {
      place->Find("first")->SetActive(false);
    } else if (deed == PAYS) {
      Input::Get().CatchSecondPressAgain();
    }
    engine.Advance(pause - std::min(pause, 0.3));
    finger.Tap(At(100 + away, 100));
    // At a pause of 0.3 the third press comes 0.6 after the first, when a lone second one would
    // count. It is still caught, so a caught press makes the wait begin anew.
    for (int i = 2; i < presses; ++i) {
      engine.Advance(pause);
      finger.Tap(At(100 + away, 100));
    }
    EXPECT_EQ(Heard(), expected);
    place->Destroy();
    // Long enough that the first tap of the next case isn't taken for a second press of this one.
    engine.Advance(3);
  }
}

TEST_F(InputTest, AHastySecondPressMayCorrectOrDrag) {
  const auto area = Show<ScrollArea>(R"(<ScrollArea at="top left" size="200 300"><Column>
      <Row height="100"><Button name="small" width="100"/><Button name="wide" width="100"/></Row>
      <Stack height="900"/></Column></ScrollArea>)");
  for (const auto& button : area->GetObject().AllBelow<Button>()) {
    button->ClickedEvent += [object = &button->GetObject()] { heard += object->Name() + " "; };
  }
  finger.Tap(At(95, 50));
  // The buttons meet at 100, so the taps are only 10 pixels apart but hit different ones.
  finger.Tap(At(105, 50));
  EXPECT_EQ(Heard(), "small wide ") << "the first one has missed, and changed nothing";
  Input::Get().CatchSecondPress();
  // A caught press loses its click, but it can still scroll.
  finger.Drag(At(105, 50), At(105, 10));
  EXPECT_EQ(Heard(), "");
  EXPECT_LT(area->VerticalPosition(), 1);
}

TEST_F(InputTest, APressThatIsHeldAcrossTheAnswerPaysNothingMore) {
  const auto button = Show<Button>("<Button at='top left' size='200'/>");
  int payments = 0;
  button->ClickedEvent += [&] {
    ++payments;
    Input::Get().CatchSecondPress();
  };
  finger.Tap(At(100, 100));
  // The guard of the first payment has run out by now, so the next press begins as a good one.
  engine.Advance(1);
  finger.Press(At(100, 100));
  engine.Advance(0.2);
  // The answer comes while the finger is down. Waiting 0.6 seconds more doesn't make the press
  // good again, as it began before there was an answer to see.
  Input::Get().CatchSecondPressAgain();
  engine.Advance(0.6);
  finger.Release();
  EXPECT_EQ(payments, 1);
  finger.Tap(At(100, 100));
  EXPECT_EQ(payments, 2);
}

TEST_F(InputTest, WhoScrollsMeansWhatHePressesThen) {
  const auto list = Show(R"(<ScrollArea at="top left" size="200 300"><Column name="rows"/></ScrollArea>)");
  int clicks = 0;
  for (int i = 0; i < 100; ++i) {
    const auto row = CopyOf(Templates::Get().Parse("<Button height='30'/>"), &*list->Find("rows"));
    row->Get<Button>()->ClickedEvent += [&] { ++clicks; };
  }
  finger.Tap(At(100, 200));
  engine.Advance(0.8);
  // The wheel brings another row under the finger only 0.2 seconds before the tap. It counts all
  // the same, and so does the tap after the drag below.
  Input::Get().Wheel(0, -2);
  engine.Advance(0.2);
  finger.Tap(At(100, 200));
  EXPECT_EQ(clicks, 2);
  engine.Advance(3);
  finger.Drag(At(100, 250), At(100, 200), 0.3);
  engine.Advance(0.3);
  finger.Tap(At(100, 250));
  EXPECT_EQ(clicks, 3);
}

TEST_F(InputTest, WhoEndsInItsOwnClickDoesNoHarm) {
  // A first tap, so that whatever input creates for itself is there before the objects are
  // counted.
  finger.Tap(At(1, 1));
  // The style file keeps objects of its own from the first look on.
  Looks::Get().Find("card");
  const auto before = LiveObjects();
  {
    const auto window = Show("<Stack at='center' size='300' look='card'><Button size='100'/></Stack>");
    const auto button = window->GetBelow<Button>();
    button->ClickedEvent += [&] {
      window->Destroy();
      // The reference held here keeps the button askable after its window has gone, in the middle
      // of its own click.
      heard += button->IsAlive() ? "alive " : "dead ";
    };
    finger.Tap(*button);
    EXPECT_EQ(Heard(), "dead ");
  }
  // The pointer still rests where the button was. Moving it away and running a frame lets go of
  // what is left, so the count can return to where it began.
  Input::Get().Move(At(1, 1));
  engine.StepFrame();
  EXPECT_EQ(LiveObjects(), before);
}

TEST_F(InputTest, AForgottenPressDoesNotClick) {
  const auto panel = Show(R"(<Listener name="panel" at="top left" size="300">
                               <Listener name="row" at="top left" size="100"/></Listener>)");
  const auto row = panel->Find("row");
  finger.Press(At(50, 50));
  // Drops the enter and the down, which don't matter here.
  Heard();
  // Naming the panel is enough, as the pressed row lies below it. The row hears the release now
  // and nothing later.
  Input::Get().ForgetPress(*panel);
  EXPECT_EQ(Heard(), "row:up ");
  finger.Release();
  EXPECT_EQ(Heard(), "");
  finger.Press(At(250, 250));
  // The press is on the panel and not on the row or below it, so it goes on and ends in a click.
  Input::Get().ForgetPress(*row);
  finger.Release();
  EXPECT_EQ(Heard(), "row:exit panel:down panel:up panel:click ");
}

}  // namespace
