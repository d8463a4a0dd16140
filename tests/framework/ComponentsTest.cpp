/*
 * Checks framework components on a canvas: long presses, keyboard navigation, masked hits and
 * frame rates, and also an object pool and a tracker for content that loads later. Input goes
 * through finger or Input, and time moves only as the test steps or advances the engine, so
 * thresholds can be met exactly. The pool and tracker tests need no input; small types defined
 * here stand in for pooled components and loadable content.
 */
#include <gmock/gmock.h>

#include "engine/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/Selection.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "framework/AsyncLoadableContentTracker.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "framework/components/FpsCounter.h"
#include "framework/components/LongTap.h"
#include "framework/pools/IPoolElement.h"
#include "tests/engine/CanvasFixture.h"

namespace {

class ComponentsTest : public CanvasFixture {
 protected:
  std::string heard;
};

TEST_F(ComponentsTest, LongPressesComeInTwoStagesAndNeverClick) {
  auto object = Show(R"(<Stack width="99" height="99" with="LongTap ComponentPointerClickHandler"/>)");
  const auto tap = object->Get<LongTap>();
  tap->StartLongTapEvent += [&](LongTap&) { heard += "start "; };
  tap->LongTapEvent += [&](LongTap&) { heard += "long "; };
  tap->FinishLongTapEvent += [&](LongTap&) { heard += "finish "; };
  tap->CancelLongTapEvent += [&](LongTap&) { heard += "cancel "; };
  object->Get<ComponentPointerClickHandler>()->OnClickEvent +=
      [&](PointerData& data) { heard += data.clickedObject == object ? "click " : "lost "; };
  // Holds for the given time and returns what was heard. The second after the release lets late
  // events show up, so a stray click or finish would be noticed.
  const auto press = [&](double seconds) {
    heard.clear();
    finger.Press(*tap);
    engine.Advance(seconds);
    finger.Release();
    engine.Advance(1);
    return heard;
  };
  EXPECT_EQ(press(0.1), "click ");
  // Once the first stage has started, the press is no longer a click, even if it is released
  // before the second stage.
  EXPECT_EQ(press(0.5), "start cancel ");
  EXPECT_EQ(press(1), "start long finish ");
  EXPECT_EQ(press(0.1), "click ");
  // While game time stands still no stage begins, so even a press of one second remains a click.
  Time::SetScale(0);
  EXPECT_EQ(press(1), "click ");
  Time::SetScale(2);
  EXPECT_EQ(press(0.6), "start cancel ");
  EXPECT_EQ(press(0.8), "start long finish ");
}

TEST_F(ComponentsTest, ASecondFingerTakesThePlaceOfTheFirst) {
  const auto tap = Show<LongTap>(R"(<Stack width="99" height="99" with="LongTap"/>)");
  tap->StartLongTapEvent += [&](LongTap&) { heard += "start "; };
  tap->CancelLongTapEvent += [&](LongTap&) { heard += "cancel "; };
  tap->FinishLongTapEvent += [&](LongTap&) { heard += "finish "; };
  Input::Get().Press(Finger::PointOf(*tap), 1);
  engine.Advance(0.5);
  // The second finger cancels the press of the first. It is released before any time passes, so no
  // new press starts, and the late release of the first finger finds nothing left to finish.
  Input::Get().Press(Finger::PointOf(*tap), 2);
  EXPECT_EQ(heard, "start cancel ");
  Input::Get().Release(2);
  Input::Get().Release(1);
  engine.Advance(1);
  EXPECT_EQ(heard, "start cancel ");
}

TEST_F(ComponentsTest, TabMovesTheSelectionThroughAForm) {
  auto form = Show(R"(
      <Row with="InputNavigator" selectOnStart="true">
        <Button field="_items" name="a" width="9" height="9"/>
        <Button field="_items" name="b" width="9" height="9" active="false"/>
        <Button field="_items" name="c" width="9" height="9"/>
      </Row>)");
  const auto selected = [] { return Selection::Get().Current() ? Selection::Get().Current()->Name() : ""; };
  EXPECT_EQ(selected(), "a");
  // b is inactive and is skipped. From c the selection wraps around to a, and with the second
  // argument true it goes backwards, from a to c.
  finger.PressKey(Key::TAB);
  EXPECT_EQ(selected(), "c");
  finger.PressKey(Key::TAB);
  EXPECT_EQ(selected(), "a");
  finger.PressKey(Key::TAB, true);
  EXPECT_EQ(selected(), "c");
  // With nothing left to select, Tab has to give up quietly: no endless search and no line in the
  // log.
  for (const auto& child : form->Children()) {
    child->SetActive(false);
  }
  finger.PressKey(Key::TAB);
  EXPECT_TRUE(engine.log.empty());
}

TEST_F(ComponentsTest, TabGoesOnFromTheFieldThatWasPressed) {
  Show(R"(
      <Row with="InputNavigator">
        <TextField name="a" width="90" height="40"/><TextField name="b" width="90" height="40"/>
        <TextField name="c" width="90" height="40"/>
      </Row>)");
  // The tap on b must become the starting point for Tab, so c follows.
  finger.Tap(*World::Get().Root().AllBelow<TextField>()[1]);
  finger.PressKey(Key::TAB);
  EXPECT_EQ(Selection::Get().Current()->Name(), "c");
}

TEST_F(ComponentsTest, MaskedObjectsAreHitOnlyInsideTheShapes) {
  auto object = Show(R"(
      <Stack width="100" height="100" with="SoftMask MaskShapeHitTestFilter ComponentPointerClickHandler"
             mask="#here" name="here">
        <Image with="MaskShape" at="left" width="50" height="100" hits="false"/>
      </Stack>)");
  // The shape covers the left 50 of 100 and takes no hits itself, so the click belongs to the
  // stack, whose filter decides. A tap 20 right of the middle misses the shape, and one 20 left of
  // it is inside.
  object->Get<ComponentPointerClickHandler>()->OnClickEvent += [&](PointerData&) { heard += "click "; };
  const Vector2 middle = Finger::PointOf(*object);
  finger.Tap(middle + Vector2{20, 0});
  EXPECT_EQ(heard, "");
  finger.Tap(middle - Vector2{20, 0});
  EXPECT_EQ(heard, "click ");
}

TEST_F(ComponentsTest, CountsFramesInGameTime) {
  auto counter = Show(R"(
      <Stack with="FpsCounter FpsStats" refreshInterval="0.5">
        <Text field="_label"/><Image field="_image"/>
      </Stack>)");
  std::vector<float> rates;
  counter->Get<FpsStats>()->AverageFpsCalculatedEvent += [&](float fps) { rates.push_back(fps); };
  for (int i = 0; i < 20; ++i) {
    // Frames of 0.1 seconds make a rate of 10, and twenty of them cover the refresh interval of
    // 0.5 several times.
    engine.StepFrame(0.1);
  }
  ASSERT_GE(rates.size(), 1u);
  EXPECT_NEAR(rates.back(), 10, 0.01);
  EXPECT_EQ(counter->GetBelow<Text>()->GetText(), "10");
  rates.clear();
  // No game time passes any more, so no average is reported, however many frames go by.
  Time::SetScale(0);
  engine.Advance(2);
  EXPECT_TRUE(rates.empty());
}

struct Stone final : Component, IPoolElement<Stone> {};

}  // namespace

COMPONENT(Stone);

namespace {

TEST_F(ComponentsTest, PoolsHandOutCopiesAgain) {
  auto original = CopyOf(Templates::Get().Parse("<Stone/>"), nullptr)->Get<Stone>();
  int reset = 0;
  auto pool = Make<SceneObjectPoolRestricted<Stone>>(original, *canvas, [&](const Ref<Stone>&) { ++reset; });
  // Two idle copies make the order visible: a returned element goes behind the other one, so the
  // next Get yields a different element.
  pool->Warm(2);
  const auto first = pool->Get();
  EXPECT_FALSE(first->GetObject().IsActive());
  first->ReturnToPool();
  // Returning twice must not put the element in twice, or two callers could get the same one. The
  // count stays at 2, the reset runs once, and null is ignored.
  first->ReturnToPool();
  pool->Release(nullptr);
  EXPECT_EQ(pool->Count(), 2u);
  EXPECT_EQ(reset, 1);
  const auto second = pool->Get();
  EXPECT_NE(second, first);
  // This element lies idle in the pool when it is destroyed. The pool has to pass it over and hand
  // out a living one.
  first->GetObject().Destroy();
  const auto third = pool->Get();
  EXPECT_NE(third, first);
  EXPECT_TRUE(third->IsAlive());
  third->ReturnToPool();
  // Disposing destroys what is idle in the pool, but not the element that is still handed out.
  pool->Dispose();
  EXPECT_FALSE(third->IsAlive());
  EXPECT_TRUE(second->IsAlive());
}

// Content is loading until it is either ready or missing. The flag is set before the event is
// raised, so a handler that asks for the state gets the new one.
struct Content final : Object, IAsyncLoadableContent {
  bool IsReady() const override { return isReady; }
  void Arrive() {
    isReady = true;
    ReadyEvent(*this);
  }
  bool IsLoading() const override { return !isReady && !isMissing; }
  void Fail() {
    isMissing = true;
    FailedEvent(*this);
  }
  bool isReady = false;
  bool isMissing = false;
};

TEST_F(ComponentsTest, TrackerWaitsForNothingThatIsMissing) {
  auto tracker = Make<AsyncLoadableContentTracker>();
  std::vector<Ref<Content>> contents{Make<Content>(), Make<Content>(), Make<Content>()};
  contents[0]->isMissing = true;
  tracker->Init({contents.begin(), contents.end()});
  tracker->StartTracking();
  int told = 0;
  tracker->ReadyEvent += [&](IAsyncLoadableContent&) { ++told; };
  // One of three was missing from the start, and this makes two, more than half. The tracker tells
  // although the third is still loading and none is ready.
  contents[1]->Fail();
  EXPECT_EQ(told, 1);
}

TEST_F(ComponentsTest, TrackerTellsWhenMoreThanHalfHasArrived) {
  auto tracker = Make<AsyncLoadableContentTracker>();
  int told = 0;
  tracker->ReadyEvent += [&](IAsyncLoadableContent&) { ++told; };
  tracker->StartTracking();
  // Without any content there is nothing to wait for, so starting tells at once.
  EXPECT_EQ(told, 1);
  std::vector<Ref<Content>> contents{Make<Content>(), Make<Content>(), Make<Content>(), Make<Content>()};
  tracker->Init({contents.begin(), contents.end()});
  contents[0]->Arrive();
  // Two of four are exactly half and not enough. The third arrival tells, and the fourth does not
  // tell again.
  contents[1]->Arrive();
  EXPECT_EQ(told, 1);
  contents[2]->Arrive();
  contents[3]->Arrive();
  EXPECT_EQ(told, 2);
  // Starting again when enough is there tells at once. Disposing then takes the tracker's handlers
  // off the contents, which may outlive it.
  tracker->StartTracking();
  EXPECT_EQ(told, 3);
  tracker->Dispose();
  EXPECT_TRUE(contents[0]->ReadyEvent.IsEmpty());
}

}  // namespace
