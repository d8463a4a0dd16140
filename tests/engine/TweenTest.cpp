/*
 * Checks tweens, sequences and delayed calls on a clock that moves only when a test steps it. A
 * test starts tweens on a scene object or on its Lamp, runs frames with StepFrame or Advance, and
 * compares the values reached and the order of the callbacks. Several tests set a tween against a
 * wait or a call of the same length, where the smallest rounding error would change which of them
 * ends first. Tweens live in one global list, and they go away with the object they change or are
 * linked to.
 */
#include <gtest/gtest.h>

#include "engine/draw/Camera.h"
#include "engine/motion/Tweens.h"
#include "engine/motion/TweenSequence.h"
#include "engine/scene/Component.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Scrollbar.h"
#include "engine/ui/Text.h"

namespace {

// A component with just enough to be tweened: an alpha and a colour to change, and a record of the
// words that callbacks say, from which their order can be read.
class Lamp final : public Component {
 public:
  float Alpha() const { return _alpha; }
  void SetAlpha(float alpha) { _alpha = alpha; }
  Color GetColor() const { return _color; }
  void SetColor(Color color) { _color = color; }
  // Adds a space after each word, hence the space at the end of the expected texts.
  void Say(const std::string& word) { said += word + " "; }

  std::string said;

 private:
  float _alpha = 1;
  Color _color;
};

class TweenTest : public testing::Test {
 protected:
  // Members are made in this order and destroyed in reverse, so the engine is there before the
  // object and outlives it.
  TestEngine test;
  Ref<SceneObject> object = SceneObject::New("object");
  Ref<Lamp> lamp = object->Add<Lamp>();
};

// Takes the Ref by value: the coroutine keeps its own copy while it waits, whatever becomes of the
// caller's.
Task<> DestroyAfter(Ref<SceneObject> object, double seconds) {
  co_await Seconds(seconds);
  object->Destroy();
}

// Equal spans must end together also late in a long session, where seconds have lost their small digits, and
// however the frames fall.
TEST_F(TweenTest, MoveEndsBeforeTheWait) {
  // The engine is the same for all three rounds, so these times add up to more than a day and then
  // to more than a million seconds.
  for (double earlier : {0.0, 86400.0, 1e6 + 0.123457}) {
    test.StepFrame(earlier);
    for (auto [seconds, millis] : {std::pair{0.6f, 600}, {0.1f, 100}, {1.7f, 1700}, {1 / 3.0f, 333}}) {
      auto moved = SceneObject::New("moved");
      bool hasCompleted = false;
      Tween::Move(moved, {10, 0}, seconds).OnComplete([&] { hasCompleted = true; });
      // As a float 0.6 is slightly more than the double 0.6, so compared directly the wait would
      // be over before the tween. A third has no whole milliseconds, so 333 only marks the case
      // where the wait gets the same float.
      lamp->StartRoutine(DestroyAfter(moved, millis == 333 ? seconds : millis / 1000.0));
      for (int frame = 0; frame < 200 && moved->IsAlive(); ++frame) {
        // Every seventh frame is shorter, so that the ends fall at odd places within a frame. 200
        // frames make about 3.1 s, enough for the longest move.
        test.StepFrame(frame % 7 ? 0.016667 : 0.0101);
      }
      // A tween whose target is destroyed ends without a word, so a completed one shows that the
      // move came before the wait.
      EXPECT_TRUE(hasCompleted) << seconds << " s after " << earlier;
      EXPECT_EQ(moved->Position().x, 10);
    }
  }
}

Task<> DestroyAfterReal(Ref<SceneObject> object, double seconds) {
  co_await RealSeconds(seconds);
  object->Destroy();
}

// Real time runs on while a frame is at work.
TEST_F(TweenTest, MoveEndsBeforeTheWaitInRealTime) {
  // Pushes the clock on in the middle of each frame. If the tween and the wait took the time at
  // different points of a frame, they would drift apart.
  test.engine.On(Phase::TWEENS, [this] { test.clock.now += 10; });
  bool hasCompleted = false;
  Tween::Move(object, {10, 0}, 0.6f).RealTime().OnComplete([&] { hasCompleted = true; });
  Routine::Start(DestroyAfterReal(object, 0.6));
  test.StepFrame(0.599995);
  test.StepFrame(0.01);
  EXPECT_TRUE(hasCompleted);
  EXPECT_FALSE(object->IsAlive());
}

TEST_F(TweenTest, TwoPartsEndWithTheWhole) {
  std::string ended;
  DelayedCall(1, [&] { ended += "whole "; });
  // A third and two thirds are each rounded, but together they must end in the same frame as the
  // plain second, and after it, in the order of their start.
  Tween::LocalMoveY(object, 5, 2 / 3.0f).Delay(1 / 3.0f).OnComplete([&] { ended += "parts "; });
  test.StepFrame(0.99999);
  EXPECT_EQ(ended, "");
  test.StepFrame(0.00001);
  EXPECT_EQ(ended, "whole parts ");
}

TEST_F(TweenTest, StartIsReadAfterTheDelayAndTheRestOfTheFrameCounts) {
  Tween::LocalMoveX(object, 100, 1).Delay(0.5f).Ease(Ease::LINEAR);
  test.StepFrame(0.4);
  // Moved during the delay, so the tween has to start from 50. At 0.75 s a quarter of its run is
  // over: 50 + 0.25 * 50 = 62.5. The y of 7 isn't touched.
  object->SetLocalPosition({50, 7});
  test.StepFrame(0.35);
  EXPECT_NEAR(object->LocalPosition().x, 62.5f, 1e-3);
  EXPECT_EQ(object->LocalPosition().y, 7);
}

TEST_F(TweenTest, NoDurationSetsTheValueAtOnceAndCompletesLater) {
  bool hasCompleted = false;
  Tween::Alpha(lamp, 0.25f, 0).OnComplete([&] { hasCompleted = true; });
  EXPECT_EQ(lamp->Alpha(), 0.25f);
  EXPECT_FALSE(hasCompleted);
  // The value was set when the tween was made. The next frame only tells the end and must not
  // write 0.25 again over what came in between.
  lamp->SetAlpha(0.75f);
  test.StepFrame();
  EXPECT_TRUE(hasCompleted);
  EXPECT_EQ(lamp->Alpha(), 0.75f);

  Tween::LocalRotate(object, 30, 0, Turn::ADDED);
  test.StepFrame();
  EXPECT_EQ(object->LocalRotation(), 30);
  // With a delay even a tween without duration waits, so the alpha stays as it was.
  Tween::Alpha(lamp, 0, 0).Delay(1);
  EXPECT_EQ(lamp->Alpha(), 0.75f);
}

TEST_F(TweenTest, CallsComeInOrder) {
  auto say = [&](const char* word) { return Callback<void()>(lamp, &Lamp::Say, std::string(word)); };
  auto start = [&] {
    return Tween(
        Tween::Color(lamp, BLACK, 1).OnStart(say("start")).OnComplete(say("complete")).OnEnd(say("end")));
  };
  struct Case {
    const char* expected;
    std::function<void(const Tween&)> act;
  };
  // A killed tween tells its end but no completion, and further calls on it do nothing. Completing
  // before the first frame still tells the start. A tween may be killed from its own start
  // callback. An endless one has no last value to jump to, so completing it tells only the end.
  for (const auto& [expected, act] : std::initializer_list<Case>{
           {"start complete end ", [&](const Tween&) { test.StepFrame(2); }},
           {"start end ",
            [&](const Tween& tween) {
              test.StepFrame(0.5);
              tween.Kill();
              tween.Kill();
              tween.Complete();
            }},
           {"start complete end ", [](const Tween& tween) { tween.Complete(); }},
           {"start end ",
            [&](const Tween& tween) { tween.OnStart([&] { lamp->Say("start"), tween.Kill(); }); }},
           {"end ", [](const Tween& tween) { tween.Loops(Tween::ENDLESS).Complete(); }}}) {
    lamp->said.clear();
    const Tween tween = start();
    act(tween);
    test.Advance(0.1);
    EXPECT_EQ(lamp->said, expected);
    // Whatever is still running must not speak into the next round.
    tween.Kill();
  }
}

TEST_F(TweenTest, EndsSilentlyWithItsTargetOrLink) {
  auto other = SceneObject::New("other");
  bool isCalled = false;
  // The three are tied to the object in different ways: by the component they change, by a link to
  // a component and by a link to the object itself.
  const Tween first = Tween::Scale(lamp, 2, 1).OnEnd([&] { isCalled = true; });
  const Tween second = Tween::Scale(other, 2, 1).Link(*lamp).OnEnd([&] { isCalled = true; });
  const Tween call = DelayedCall(0.5f, [&] { isCalled = true; }).Link(*object);
  // Being inactive doesn't stop a tween, as the growing scale shows. Only destroying the object
  // does, and then not even OnEnd is called.
  object->SetActive(false);
  test.StepFrame(0.25);
  EXPECT_GT(object->LocalScale().x, 1);
  object->Destroy();
  test.Advance(1);
  EXPECT_FALSE(isCalled);
  EXPECT_FALSE(first.IsRunning() || second.IsRunning() || call.IsRunning());
  EXPECT_EQ(Tweens::Get().Count(), 0u);
}

TEST_F(TweenTest, KillsWhatChangesOneComponent) {
  const Tween fade = Tween::Alpha(lamp, 0, 1);
  const Tween move = Tween::Move(lamp, {1, 1}, 1);
  const Tween sequence = TweenSequence().Append(Tween::Scale(lamp, 2, 1));
  // Moving is done by the object even if the lamp was passed in, so this ends the move. The fade
  // changes the lamp itself and goes on until the lamp is named.
  Tween::KillAll(*object);
  EXPECT_TRUE(fade.IsRunning());
  EXPECT_FALSE(move.IsRunning());
  // The sequence finds out in the next frame that its only part is gone.
  test.StepFrame();
  EXPECT_FALSE(sequence.IsRunning());
  Tween::KillAll(*lamp);
  EXPECT_FALSE(fade.IsRunning());
}

TEST_F(TweenTest, ChangesWhatTheCanvasShows) {
  // The content is 300 high in an area of 100, so there is something to scroll.
  auto canvas = Templates::Get()
                    .Parse(R"(<Canvas><CanvasGroup/><Image/><Text/><Scrollbar/><Camera/>
                                <ScrollArea size="100"><Stack size="100 300"/></ScrollArea></Canvas>)")
                    ->Copy(&World::Get().Root());
  auto image = canvas->GetBelow<Image>();
  auto bar = canvas->GetBelow<Scrollbar>();
  auto area = canvas->GetBelow<ScrollArea>();
  auto camera = canvas->GetBelow<Camera>();
  test.StepFrame();
  Tween::Alpha(canvas->GetBelow<CanvasGroup>(), 0, 1);
  Tween::Alpha(canvas->GetBelow<Text>(), 0, 1);
  Tween::Color(image, BLACK, 1);
  Tween::Fill(image, 0, 1);
  Tween::Value(bar, 1, 1);
  // Where no ready-made tween exists, a getter for the start and a setter for the steps are
  // enough.
  Tween::To(bar, &Scrollbar::Size, &Scrollbar::SetSize, 1, 1);
  Tween::To(area, &ScrollArea::VerticalPosition, &ScrollArea::SetVerticalPosition, 0, 1);
  Tween::To(camera, &Camera::FieldOfView, &Camera::SetFieldOfView, 30, 1);
  Tween::Width(image, 300, 1);
  test.Advance(1);
  EXPECT_EQ(canvas->GetBelow<CanvasGroup>()->Alpha(), 0);
  EXPECT_EQ(canvas->GetBelow<Text>()->Alpha(), 0);
  EXPECT_EQ(image->GetColor(), BLACK);
  EXPECT_EQ(image->FillAmount(), 0);
  EXPECT_EQ(bar->Value(), 1);
  EXPECT_EQ(bar->Size(), 1);
  EXPECT_NEAR(area->VerticalPosition(), 0, 1e-4);
  EXPECT_EQ(camera->FieldOfView(), 30);
  EXPECT_EQ(image->GetRect().SizeDelta().x, 300);
}

TEST_F(TweenTest, LoopsBackAndForth) {
  Tween::LocalMoveX(object, 10, 1).Ease(Ease::LINEAR).Loops(4, LoopKind::BACK_AND_FORTH);
  for (float expected : {2.5f, 7.5f, 7.5f, 2.5f, 2.5f, 7.5f, 7.5f, 2.5f, 0.0f}) {
    // The first step is 0.25 and the others are 0.5, so the times are 0.25, 0.75, 1.25 and so on,
    // always a quarter off a turn. The fourth pass runs backwards, hence the 0 at the end.
    test.StepFrame(expected == 2.5f && object->LocalPosition().x == 0 ? 0.25 : 0.5);
    EXPECT_NEAR(object->LocalPosition().x, expected, 1e-4);
  }
}

TEST_F(TweenTest, TurnsTheShortestWay) {
  object->SetLocalRotation(350);
  Tween::LocalRotate(object, 10, 1).Ease(Ease::LINEAR);
  test.StepFrame(0.25);
  // From 350 to 10 it is 20 degrees forwards, so a quarter of the way is 355. The remainder lets
  // 355 and -5 count as the same angle.
  EXPECT_NEAR(std::remainder(object->LocalRotation() - 355, 360), 0, 1e-3);
  test.StepFrame(0.75);
  EXPECT_EQ(object->LocalRotation(), 10);
}

TEST_F(TweenTest, SequenceRunsAsOne) {
  auto say = [&](const char* word) { return Callback<void()>(lamp, &Lamp::Say, std::string(word)); };
  // One round takes 2 s: the move and the fade start together, the move ends at 1, the pause at
  // 1.5 and the second move at 2.
  TweenSequence()
      .Call(say("begin"))
      .Append(Tween::LocalMoveX(object, 10, 1).Ease(Ease::LINEAR).OnComplete(say("moved")))
      .Join(Tween::Alpha(lamp, 0, 0.5f).Ease(Ease::LINEAR))
      .Wait(0.5f)
      .Append(Tween::LocalMoveX(object, 20, 0.5f).Ease(Ease::LINEAR))
      .Loops(2)
      .OnComplete(say("done"));
  test.StepFrame(0.5);
  EXPECT_NEAR(object->LocalPosition().x, 5, 1e-4);
  EXPECT_EQ(lamp->Alpha(), 0);
  // Now at 1.75 s, halfway through the second move from 10 to 20.
  test.StepFrame(1.25);
  EXPECT_NEAR(object->LocalPosition().x, 15, 1e-4);
  EXPECT_EQ(lamp->said, "begin moved ");
  // At 2.25 s the second round is a quarter of a second old. Position and alpha have gone back to
  // where the first round began.
  test.StepFrame(0.5);
  EXPECT_NEAR(object->LocalPosition().x, 2.5f, 1e-4);
  EXPECT_NEAR(lamp->Alpha(), 0.5f, 1e-4);
  test.StepFrame(5);
  EXPECT_EQ(object->LocalPosition().x, 20);
  // The callbacks of the parts come in each round, that of the whole only once.
  EXPECT_EQ(lamp->said, "begin moved begin moved done ");
}

TEST_F(TweenTest, OverlappingPunchesEndAtRest) {
  object->SetLocalPosition({3, 4});
  Tween::PunchPosition(object, {20, 0}, 0.6f, 5, 0.75f);
  // Two swings: out by all of it, then less far to the other side.
  test.StepFrame(0.15);
  EXPECT_NEAR(object->LocalPosition().x, 23, 1e-3);
  test.StepFrame(0.3);
  // Each swing takes 0.3 s and is widest in its middle, so 0.45 s is the peak of the second one: 3
  // - 10 = -7.
  EXPECT_NEAR(object->LocalPosition().x, 3 - 20 * 0.75f * 2 / 3, 1e-3);
  // Starts while the first punch is still 10 away from rest. If it took that place for its rest,
  // the object would not come back to exactly (3, 4).
  Tween::PunchPosition(object, {-20, 5}, 0.6f);
  test.Advance(0.55);
  Tween::PunchPosition(object, {0, 9}, 0.6f);
  test.Advance(1);
  EXPECT_EQ(object->LocalPosition(), (Vector3{3, 4}));
}

TEST_F(TweenTest, PathHasAnEvenSpeed) {
  // The control points crowd at the start, so that equal steps of the curve would be far from equal.
  Tween::MoveAlong(object, {{{100, 0}, {1, 0}, {2, 0}}}, 1).Ease(Ease::LINEAR);
  // The bare curve at its middle parameter would be at about 13.6: 12.5 from the end point and 1.1
  // from the control points.
  test.StepFrame(0.5);
  EXPECT_NEAR(object->Position().x, 50, 0.5);
  test.StepFrame(0.5);
  EXPECT_EQ(object->Position(), (Vector3{100, 0}));
}

TEST_F(TweenTest, FaultIsLoggedOnceAndTheEndIsTold) {
  bool hasCompleted = false;
  // The setter throws on each call, but only one line may reach the log, and the tween still runs
  // to its end.
  Tween::Number(lamp, 0, 1, 0.5f, [](float) { throw std::runtime_error("broken"); }).OnComplete([&] {
    hasCompleted = true;
  });
  test.Advance(0.5);
  EXPECT_TRUE(hasCompleted);
  EXPECT_EQ(test.log.size(), 1u);
}

TEST_F(TweenTest, RealTimeRunsWhileTheGameStandsStill) {
  Time::SetScale(0);
  std::string called;
  DelayedCall(0.5f, [&] { called += "game "; });
  DelayedCall(0.5f, [&] { called += "real "; }).RealTime();
  DelayedCall(0.25f, [&] { called += "again "; }).RealTime().Loops(Tween::ENDLESS);
  test.StepFrame(0.25);
  test.StepFrame(0.25);
  // The first step brings only "again". At 0.5 s "real" is due as well and was started earlier, so
  // it comes first. Game time stands at 0, so "game" isn't called.
  EXPECT_EQ(called, "again real again ");
}

TEST_F(TweenTest, DelayedCallNeverComesInsideTheCall) {
  int calls = 0;
  // Calls itself through a delay of 0. If that ran at once, one frame would bring all three calls
  // instead of one.
  std::function<void()> again = [&] {
    if (++calls < 3) {
      DelayedCall(0, again);
    }
  };
  DelayedCall(0, again);
  EXPECT_EQ(calls, 0);
  test.StepFrame();
  EXPECT_EQ(calls, 1);
  test.StepFrame();
  EXPECT_EQ(calls, 2);
}

TEST(EaseTest, CurvesStartAndEndExactlyAndMirror) {
  // Relies on the curves being numbered from 0 without gaps. One added after IN_OUT_BACK would not
  // be covered.
  for (int i = 0; i <= static_cast<int>(Ease::IN_OUT_BACK); ++i) {
    const auto ease = static_cast<Ease>(i);
    EXPECT_EQ(ApplyEase(ease, 0), 0);
    EXPECT_EQ(ApplyEase(ease, 1), 1);
    // Just before and just after the middle the values must agree, so the two halves of a curve
    // meet without a jump.
    EXPECT_NEAR(ApplyEase(ease, 0.4999999f), ApplyEase(ease, 0.5000001f), 1e-3);
  }
  EXPECT_FLOAT_EQ(ApplyEase(Ease::IN_QUAD, 0.5f), 0.25f);
  EXPECT_FLOAT_EQ(ApplyEase(Ease::OUT_QUAD, 0.5f), 0.75f);
  // The first half is 2 * t * t, here 2 * 0.0625.
  EXPECT_FLOAT_EQ(ApplyEase(Ease::IN_OUT_QUAD, 0.25f), 0.125f);
  // The BACK curves leave the range from 0 to 1, so a setter must cope with values slightly
  // outside its two ends.
  EXPECT_LT(ApplyEase(Ease::IN_BACK, 0.3f), 0);
  EXPECT_GT(ApplyEase(Ease::OUT_BACK, 0.7f), 1);
}

}  // namespace

COMPONENT(Lamp);
