/*
 * Checks the smaller interface elements on a test canvas: switches, badges, links, shop slots,
 * turning pictures and layouts. A test builds a template with Show, finds the component in it,
 * then taps it, changes it or lets simulated time pass, and compares places, texts, rotations or
 * opened addresses. Where a test resizes something through Style(), it calls MarkForRebuild and
 * lets a frame pass before reading places again. Two stub components supply the interfaces that a
 * shop slot expects from its parts.
 */
#include <gmock/gmock.h>

#include <map>

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Input.h"
#include "engine/ui/Scrollbar.h"
#include "engine/ui/Text.h"
#include "framework/locale/Culture.h"
#include "protocol/Consts.pb.h"
#include "tests/engine/CanvasFixture.h"
#include "ui/elements/Activation.h"
#include "ui/elements/Buttons.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/elements/Effects.h"
#include "ui/elements/IndexButtonBasic.h"
#include "ui/elements/Links.h"
#include "ui/elements/ResourceBarColorAsset.h"
#include "ui/elements/ShopItem.h"
#include "ui/GameTable.h"
#include "ui/IGuideTarget.h"
#include "ui/layout/ScrollWhenTall.h"
#include "ui/states/ButtonWithCost.h"

namespace {

using testing::ElementsAre;

struct ElementsTest : CanvasFixture {
  // GameTable is shared between tests, so the functions a test has put in are taken out again.
  ~ElementsTest() override { GameTable::Get() = {}; }
};

TEST_F(ElementsTest, WhatIsEmptyTakesNoGap) {
  const auto column = Show(R"(
      <Column at="top" spacing="10">
        <Stack layout="stack" with="NoGapWhenEmpty"><Stack size="50" active="false"/></Stack><Stack size="50"/>
      </Column>)");
  // While its child is off, the first stack takes neither height nor the gap of 10. With the child
  // on, the second one stands at 50 + 10 = 60.
  EXPECT_EQ(Place(column->Child(1)).y, 0);
  column->Child(0).Child(0).SetActive(true);
  engine.StepFrame();
  EXPECT_EQ(Place(column->Child(1)).y, 60);
  column->Child(0).Child(0).SetActive(false);
  engine.StepFrame();
  EXPECT_EQ(Place(column->Child(1)).y, 0);
}

TEST_F(ElementsTest, SwitchEndsWhereItsStateIs) {
  const auto toggle = Show("<Row at='top left'><GreenToggle width='100'/></Row>")->GetBelow<GreenToggle>();
  int changes = 0;
  toggle->ChangedEvent += Callback<void()>([&] { ++changes; });
  // Waits until the knob has come to rest, then gives the distance of its centre from the centre
  // of the switch: negative is left, positive is right.
  const auto knob = [&] {
    engine.Advance(0.5);
    return Place(toggle->GetObject().Child(2)).Center().x - Place(toggle->GetObject()).Center().x;
  };
  // At a width of 100 the knob stops 18 short of the edge, 50 - 18 = 32 from the middle. At 200 it
  // must be 100 - 18 = 82.
  EXPECT_NEAR(knob(), -32, 0.1);
  finger.Tap(*toggle);
  EXPECT_NEAR(knob(), 32, 0.1);
  EXPECT_EQ(toggle->GetBelow<CanvasGroup>()->Alpha(), 1);
  // Two taps with no time between them reverse the switch while the knob is still moving; it must
  // end on the side of the last state.
  finger.Tap(*toggle);
  finger.Tap(*toggle);
  EXPECT_NEAR(knob(), 32, 0.1);
  toggle->GetRect().Style().width = 200;
  toggle->GetRect().MarkForRebuild();
  EXPECT_NEAR(knob(), 82, 0.1) << "it follows another size";
  toggle->SetIsEnabled(false);
  // The three taps count, SetIsEnabled doesn't.
  EXPECT_EQ(changes, 3);
}

TEST_F(ElementsTest, BadgeHidesAtNoneAndShortensMany) {
  const auto badge = Show("<Row at='top left'><Counter/></Row>")->GetBelow<CounterAutoHide>();
  const auto text = badge->GetBelow<Text>();
  EXPECT_EQ(text->GetText(), "99+");
  // 99 is the last number shown in full. Zero and less hide the badge, and the 5 after the 0
  // proves that a hidden badge comes back.
  for (const auto& [value, shown] : {std::pair(99, "99"), {100, "99+"}, {0, ""}, {5, "5"}, {-3, ""}}) {
    badge->SetValue(value);
    EXPECT_EQ(badge->GetObject().IsActive() ? text->GetText() : "", shown);
  }
}

TEST_F(ElementsTest, IndexButtonMayBeDestroyedByItsClick) {
  const auto button =
      Show("<Row at='top left'><IndexButton picture='🎁' discountTargets='medals|slots'/></Row>")
          ->GetBelow<IndexButtonBasic>();
  EXPECT_THAT(button->DiscountTargets(), ElementsAre(protocol::consts::MEDALS, protocol::consts::SLOTS));
  const auto mark = [&] { return button->GetObject().Child(1).IsActive(); };
  EXPECT_FALSE(mark());
  // One entry is enough for the mark, even though the reference in it is empty; only an empty list
  // removes it.
  button->Setup({Ref<IDiscountArgs>()});
  EXPECT_TRUE(mark());
  button->Setup({});
  EXPECT_FALSE(mark());

  std::string order;
  // The handler destroys the button in the middle of its own click. The button must still raise
  // ResolveEvent afterwards, so its click code has to survive that.
  button->ClickEvent += Callback<void(IndexButtonBasic&)>([&](IndexButtonBasic& clicked) {
    order += "click ";
    clicked.GetObject().Destroy();
  });
  button->ResolveEvent +=
      Callback<void(IGuideTargetResolveEventProvider&)>([&](auto&) { order += "resolve"; });
  finger.Tap(*button);
  EXPECT_EQ(order, "click resolve");
}

TEST_F(ElementsTest, PressAnywhereHidesAMenu) {
  const auto shown = Show(
      "<Stack at='fill'><Stack with='DeActivateWhenInputAnyWay' size='20'/>"
      "<Stack with='DeActivateWhenInputAnyWay SwitchActivation' size='20'/></Stack>");
  const auto isShown = [&](size_t index) { return shown->Child(index).IsActive(); };
  // The first stack goes off during the press itself. The second has a SwitchActivation, which
  // puts the change off until the next frame.
  Input::Get().Press({700, 300});
  EXPECT_FALSE(isShown(0));
  EXPECT_TRUE(isShown(1)) << "one frame later";
  engine.StepFrame();
  EXPECT_FALSE(isShown(1));
  // The object is inactive at this point, so the delayed change can't depend on updates that only
  // active objects get.
  shown->Child(1).Get<SwitchActivation>()->DelayedSetActive(true);
  engine.StepFrame();
  EXPECT_TRUE(isShown(1)) << "also while it was off";
}

TEST_F(ElementsTest, TemplatesCallOnceWhenTheyAreShown) {
  const auto shown = Show(
      "<Stack at='fill'><Stack name='hint' with='SwitchActivation' active='false'/>"
      "<Stack with='LateFrameOnceInvoker' someCall='#hint.SwitchActive'/></Stack>");
  // The hint starts inactive. The call, given as an object's name and a method, needs a frame to
  // run.
  engine.Advance(0.1);
  EXPECT_TRUE(shown->Child(0).IsActive());
}

class GuideStub final : public Component, public IGuideTarget {
 public:
  const std::string& Id() const override { return GetObject().Name(); }
  Rect ScreenRect() const override { return {}; }
  Component& GetComponent() override { return *this; }
  // Accepts the list {1} and nothing else, so the stub reveals which number a slot hands to the
  // guide.
  bool CheckParams(std::vector<int64_t> values) override { return values == std::vector<int64_t>{1}; }
  bool Matches(const std::vector<int64_t>&) const override { return true; }
};
// Plays two parts at once, because the template points both price and artifactView at the same
// object.
class SlotViewStub final : public Component, public IArtifactView, public IPriceView {
 public:
  void Init(const Ref<Payer>&, const Money&) override {}
  bool IsOpen() const override { return true; }
  bool Accept() override { return true; }
  const Ref<ArtifactData>& Artifact() const override { return _artifact; }
  void SetArtifact(const Ref<ArtifactData>& artifact) override { _artifact = artifact; }
  Event<>& ArtifactChangedEvent() override { return _changedEvent; }
  const ArtifactViewArgs& Args() const override { return _args; }
  void SetArgs(const ArtifactViewArgs&) override {}
  SceneObject& ViewObject() override { return GetObject(); }

 private:
  Ref<ArtifactData> _artifact;
  Event<> _changedEvent;
  ArtifactViewArgs _args;
};

TEST_F(ElementsTest, GuideCountsShopSlotsFromOne) {
  const auto shown = Show(
      "<ShopItem at='top left' button='#button' price='#view' artifactView='#view'><SlotViewStub "
      "name='view'/>"
      "<Button name='button' with='GuideStub' height='90'/></ShopItem>");
  const auto slot = shown->Get<ShopItem>();
  const auto guide = shown->GetBelow<GuideStub>();
  // Index 1 reaches the guide as 2, which the stub refuses, and index 0 as 1, which it accepts.
  slot->Init(1);
  EXPECT_FALSE(guide->IsEnabled());
  slot->Init(0);
  EXPECT_TRUE(guide->IsEnabled());
  slot->SetArtifactData({});
  // A search without the flag for inactive objects passes over hidden ones, so this holds whether
  // the view is hidden or removed.
  EXPECT_FALSE(shown->GetBelow<SlotViewStub>());
}

TEST_F(ElementsTest, ResourceBarHasALookForEachColour) {
  const auto looks = Templates::Get().Find<ResourceBarColorAsset>("Templates/ResourceBarColors");
  EXPECT_FALSE(looks->GetColor(ResourceBarColor::Default)->ShowCloud);
  EXPECT_TRUE(looks->GetColor(ResourceBarColor::Light)->ShowCloud);
  EXPECT_TRUE(looks->GetColor(ResourceBarColor::Dark));
}

TEST_F(ElementsTest, ArrowTurnsBackFromWhereItStands) {
  const auto arrow = Show<AnimateRotation>("<Stack with='AnimateRotation' size='20'/>");
  arrow->Rotate(false);
  // Stops in the middle of the turn; the bounds rule out an arrow that hasn't started as well as
  // one that has turned a full quarter.
  engine.Advance(0.15);
  const float halfway = arrow->GetObject().LocalRotation();
  EXPECT_LT(halfway, -10);
  EXPECT_GT(halfway, -90);
  // Reverses from the halfway angle, and nothing of the first turn may be left once it settles.
  arrow->Rotate(true);
  engine.Advance(0.4);
  EXPECT_NEAR(arrow->GetObject().LocalRotation(), 0, 0.01);
}

TEST_F(ElementsTest, HourglassRestsBeforeItTurns) {
  const auto glass = Show("<Awaiting at='center'/>")->GetBelow<AwaitingReceiveDataTween>();
  // Still within the rest at 0.6 seconds, turning at 0.85. By 1.15 the angle must have gone on by
  // more than 90 degrees in the same direction.
  engine.Advance(0.6);
  EXPECT_EQ(glass->GetObject().LocalRotation(), 0);
  engine.Advance(0.25);
  const float turning = glass->GetObject().LocalRotation();
  EXPECT_LT(turning, 0);
  engine.Advance(0.3);
  EXPECT_LT(glass->GetObject().LocalRotation(), turning - 90) << "all the way round, not back";
  glass->GetObject().SetActive(false);
  // Hiding in the middle of a turn and showing again starts over from the upright position.
  glass->GetObject().SetActive(true);
  EXPECT_EQ(glass->GetObject().LocalRotation(), 0);
}

TEST_F(ElementsTest, OrnamentsFillTheLineBesideATitle) {
  const auto title = Show("<DecoratedTitle at='top left' width='600' spacing='10' title='A title'/>");
  const float text = Place(title->Child(1)).width;
  // With a title 200 wide, for example, each ornament gets (600 - 200) / 2 - 10 = 190, and 190 +
  // 10 + 200 + 10 + 190 fills the 600.
  EXPECT_NEAR(Place(title->Child(0)).width, (600 - text) / 2 - 10, 0.5);
  EXPECT_NEAR(Place(title->Child(2)).width, (600 - text) / 2 - 10, 0.5);
}

TEST_F(ElementsTest, LinksOpenOnlyInTheBrowser) {
  const auto open = [&](const std::string& link) {
    // The link markup is escaped because it stands inside an attribute of the template.
    const auto text = Show("<Text with='HyperLinksHandler' at='top left' text='&lt;link=\"" + link +
                           "\"&gt;Terms of use&lt;/link&gt;'/>");
    finger.Tap(Finger::PointOf(*text));
    // Both texts stand at the same spot, so the first has to go before the second is tapped.
    text->Destroy();
  };
  open("https://example.org/terms");
  open("file:///etc/passwd");
  EXPECT_THAT(engine.device.openedUrls, ElementsAre("https://example.org/terms"));
}

TEST_F(ElementsTest, EncyclopediaOpensAtThePageInThePlayersLanguage) {
  const auto router = Show<WikiUriRouter>(
      "<Stack with='WikiUriRouter' relativePathTpl='items/{0}' at='top left' size='50'/>");
  // Tapped once without data and once with data but no base address: neither may open anything.
  finger.Tap(*router);
  router->SetData(57);
  finger.Tap(*router);
  EXPECT_THAT(engine.device.openedUrls, ElementsAre()) << "no address is known";
  engine.device.language = "ru-RU";
  GameTable::Get().GetStringParameter = [](auto&) { return "https://wiki.example/?a=1"; };
  router->SetData(57);
  finger.Tap(*router);
  // The path with 57 in it goes in front of the query of the base address. The language is added
  // as one more parameter, in lower case.
  EXPECT_THAT(engine.device.openedUrls, ElementsAre("https://wiki.example/items/57?a=1&language=ru-ru"));

  const auto bosses = Show<WikiUriRouter>(
      "<Stack with='WikiUriRouter' relativePathTpl='/bosses/{0}/{1}' at='top right' size='50'/>");
  GameTable::Get().GetStringParameter = [](auto&) { return "https://wiki.example/start"; };
  engine.device.openedUrls.clear();
  // Both placeholders are filled, a negative number included. The path replaces the page of the
  // base address, and its leading slash isn't doubled.
  bosses->SetData(7u, -2);
  finger.Tap(*bosses);
  // Without values there is no path to fill in, so the base address opens as it is, with just the
  // language added.
  bosses->SetData();
  finger.Tap(*bosses);
  EXPECT_THAT(engine.device.openedUrls, ElementsAre("https://wiki.example/bosses/7/-2?language=ru-ru",
                                                    "https://wiki.example/start?language=ru-ru"));
}

TEST_F(ElementsTest, TallDescriptionsScroll) {
  const auto shown = Show(
      "<Column at='top left' width='200' with='TileAndScrollEntitieDescription' maxHeight='100'>"
      "<Text field='_textField' wrap='true' text='Short'/>"
      "<ScrollArea field='_scrollView' height='100'><Column "
      "field='_scrollViewContent'/></ScrollArea></Column>");
  const auto text = shown->GetBelow<Text>();
  // The component moves the text into the scroll area when it gets too tall for maxHeight, and
  // back when it fits. The parent therefore tells which of the two holds.
  const auto isInside = [&] {
    engine.Advance(0.1);
    return text->GetObject().Parent() != shown.Get();
  };
  EXPECT_FALSE(isInside());
  text->SetText(
      "one two three four five six seven eight nine ten eleven twelve thirteen fourteen fifteen sixteen "
      "seventeen eighteen nineteen twenty one two three four five six seven eight nine ten");
  EXPECT_TRUE(isInside());
  text->SetText("Short again");
  EXPECT_FALSE(isInside());
}

/// What follows the size of something else stands right in the first frame that shows it.
TEST_F(ElementsTest, NothingJumpsBelowAContentThatGrows) {
  const auto shown = Show(R"(
      <Column at="top left">
        <FitHeight layout="stack" maxHeight="100"><Stack at="top" width="50" height="30"/></FitHeight>
        <Stack height="10"/>
        <ScrollArea width="50" height="60"><Stack height="30"/></ScrollArea>
      </Column>)");
  engine.Advance(0.1);
  // A content of 30 fits into the area of 60, so the bar exists but is inactive and has to be
  // searched for with the flag.
  const auto bar = shown->GetBelow<Scrollbar>(true);
  ASSERT_FALSE(bar->GetObject().IsActive());
  // The box follows its content up to maxHeight: 80 stays 80, 300 is cut to 100. Both are over the
  // 60 of the scroll area, so the bar shows each time.
  for (const auto& [height, top] : std::map<float, float>{{80, 80}, {300, 100}}) {
    // Child 0 is the fitting box and child 2 the scroll area; child 1 between them is the one
    // whose place is measured.
    for (const size_t i : {0, 2}) {
      RectTransform& content = shown->Child(i).Child(0).GetRect();
      content.Style().height = height;
      content.MarkForRebuild();
    }
    // A single frame on purpose: a layout that needs a second one to settle would fail here.
    engine.StepFrame();
    EXPECT_NEAR(Place(shown->Child(1)).y - Place(*shown).y, top, 0.1);
    EXPECT_TRUE(bar->GetObject().IsActive());
  }
}

TEST_F(ElementsTest, WhatStandsBelowStaysWhenTheContentShrinks) {
  const auto shown = Show(R"(<Column>
        <FitHeight layout="stack" maxHeight="100" keepsHeight="true"><Stack at="top" width="50" height="80"/></FitHeight>
        <Stack height="10"/>
      </Column>)");
  engine.Advance(0.1);
  RectTransform& content = shown->Child(0).Child(0).GetRect();
  content.Style().height = 20;
  content.MarkForRebuild();
  engine.StepFrame();
  // With keepsHeight the box stays at the 80 it once had, although its content is now only 20
  // high.
  EXPECT_NEAR(Place(shown->Child(1)).y - Place(*shown).y, 80, 0.1);
}

TEST_F(ElementsTest, TextIsAsWideAsItsLongestLine) {
  const auto fit = [&](const std::string& text) {
    const auto shown = Show(
        "<Row at='top left'><Text with='LayoutElement LayoutElementRichTextBoundsPreferedWidthSetter' "
        "wrap='true' width='200' text='" +
        text + "'/></Row>");
    engine.Advance(0.1);
    return Place(shown->Child(0)).width;
  };
  // The text breaks at 200, and the box then shrinks to the longer of its lines instead of keeping
  // the full width.
  EXPECT_LT(fit("A word and Incomprehensibilities"), 190);
  EXPECT_LT(fit("Word"), 60) << "a single line needs no width of its own";
}

TEST_F(ElementsTest, LastLineOfAGridIsAlignedOnItsOwn) {
  struct Case {
    int count;
    const char* settings;
    std::vector<Vector2> places;
  };
  // Columns are 110 apart, so three cells take 320 of the 400, and centring starts them at (400 -
  // 320) / 2 = 40. Two cells left for the last line take 210 and start at 95. From the upper right
  // corner the places are the same, but filled from right to left.
  const Case cases[] = {
      {5, "justify='center'", {{40, 0}, {150, 0}, {260, 0}, {95, 110}, {205, 110}}},
      {6, "justify='center'", {{40, 0}, {150, 0}, {260, 0}, {40, 110}, {150, 110}, {260, 110}}},
      {4, "", {{0, 0}, {110, 0}, {220, 0}, {0, 110}}},
      {5, "justify='center' startCorner='upperRight'", {{260, 0}, {150, 0}, {40, 0}, {205, 110}, {95, 110}}},
  };
  for (const Case& each : cases) {
    std::string xml =
        "<DynamicGridLayoutGroup at='top left' width='400' spacing='10' constraint='fixedColumnCount' "
        "constraintCount='3' " +
        std::string(each.settings) + ">";
    for (int i = 0; i < each.count; ++i) {
      xml += "<Stack/>";
    }
    const auto grid = Show(xml + "</DynamicGridLayoutGroup>");
    for (size_t i = 0; i < each.places.size(); ++i) {
      const Rect place = Place(grid->Child(i));
      EXPECT_EQ(Vector2(place.x, place.y), each.places[i]) << each.settings << " " << i;
    }
    grid->Destroy();
  }
}

}  // namespace

// The templates above refer to both stubs by class name, so they have to be registered.
COMPONENT(GuideStub);
COMPONENT(SlotViewStub);
