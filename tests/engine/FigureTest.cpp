/*
 * Plays the shipped figure "spirit" in a scene and checks its clock, its completion event and its
 * copies. Each test starts from a figure that already plays "idle" and counts completions from its
 * creation on. Time passes only through the test engine, by Advance or by single frames, so
 * elapsed times can be compared exactly or nearly so.
 */
#include <gtest/gtest.h>

#include "engine/draw/Surface.h"
#include "engine/MainThread.h"
#include "engine/motion/FigureRenderer.h"
#include "engine/motion/Figures.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"

namespace {

/// The spirit: "idle" takes 2 s, "start" 20 frames of a thirtieth of a second, "on" 1 s.
class FigureTest : public testing::Test {
 protected:
  FigureTest() {
    figure->CompletedEvent += [this] { ++completions; };
  }
  float Passed() const { return figure->Elapsed(); }

  TestEngine test;
  Ref<FigureRenderer> figure = Templates::Get()
                                   .Parse("<Object with='FigureRenderer' figure='spirit' plays='idle'/>")
                                   ->Copy(&World::Get().Root())
                                   ->Get<FigureRenderer>();
  int completions = 0;
};

TEST_F(FigureTest, AnimationsAreNamedByMarkers) {
  const Figure& spirit = *figure->GetFigure();
  EXPECT_EQ(spirit.Size(), (Vector2{300, 300}));
  EXPECT_EQ(spirit.Animations().size(), 5u);
  // 20 frames of a thirtieth of a second are 2/3 s.
  EXPECT_NEAR(spirit.Find("start")->Length(), 2 / 3.0f, 1e-6);
  EXPECT_EQ(spirit.Find("sleep"), nullptr);
  EXPECT_FALSE(Figure::Read("{}", "broken"));
  EXPECT_FALSE(Figures::Get().Find("dragon"));
  // The broken text and the missing "dragon" log one entry each; asking a figure for an animation
  // it lacks logs nothing.
  EXPECT_EQ(test.log.size(), 2u);
}

TEST_F(FigureTest, FirstPoseIsSeenInTheSameFrame) {
  EXPECT_EQ(figure->Current()->name, "idle");
  test.Advance(0.5);
  EXPECT_FLOAT_EQ(Passed(), 0.5);
  // Input comes before the figures move on.
  MainThread::Post([this] { figure->Play("on", false); });
  test.StepFrame(0.1);
  EXPECT_EQ(Passed(), 0);
  test.StepFrame(0.1);
  EXPECT_FLOAT_EQ(Passed(), 0.1f);
}

// "start" lasts 0.67 s. Looped for 1 s it doesn't complete; the next play is replaced after 0.5 s
// and the one after that stopped after 0.5 s, so neither gets to its end.
TEST_F(FigureTest, OnlyAPlayThatReachedItsEndCompletes) {
  figure->Play("start", true);
  test.Advance(1);
  figure->Play("start", false);
  test.Advance(0.5);
  figure->Play("start", false);
  test.Advance(0.5);
  figure->Stop();
  test.Advance(1);
  EXPECT_EQ(completions, 0);
  EXPECT_EQ(Passed(), 0);
  figure->Play("start", false);
  // At double speed the 0.67 s take 0.33 s, so 0.34 s is enough.
  figure->SetSpeed(2);
  test.Advance(0.34);
  EXPECT_EQ(completions, 1);
  // Resuming a play that has ended neither repeats the event nor moves on from the last pose.
  figure->Resume();
  test.Advance(1);
  EXPECT_EQ(completions, 1);
  EXPECT_EQ(Passed(), figure->Current()->Length());
}

// The 3 s spent inactive and the 3 s paused don't count. Two frames bring "on" to 0.8 of its 1 s,
// and it completes after the pause.
TEST_F(FigureTest, WaitsWhileInactive) {
  figure->GetObject().SetActive(false);
  figure->Play("on", false);
  test.Advance(3);
  EXPECT_EQ(completions, 0);
  figure->GetObject().SetActive(true);
  test.StepFrame(0.4);
  test.StepFrame(0.4);
  figure->Pause();
  test.Advance(3);
  figure->Resume();
  EXPECT_EQ(completions, 0);
  test.Advance(1);
  EXPECT_EQ(completions, 1);
}

// Paints eight poses, 0.1 s apart, side by side within one Draw, then looks at the middle of each
// 100 pixel cell. A cell still plain black has lost its pose.
TEST_F(FigureTest, PosesOfOneFrameAreAllDrawn) {
  Surface surface(Surface::Kind::OFFSCREEN, 800, 100);
  Figure& spirit = *figure->GetFigure();
  surface.Draw([&](Painter& painter) {
    for (int i = 0; i < 8; ++i) {
      spirit.Paint(painter, {static_cast<float>(100 * i), 0, 100, 100},
                   {.animation = spirit.Find("on"), .at = 100'000 * i, .next = 100'000 * i});
    }
  });
  const Bitmap picture = surface.Screenshot();
  for (int i = 0; i < 8; ++i) {
    EXPECT_NE(picture.Row(50)[100 * i + 50], 0xff000000u) << i;
  }
}

// A player without a figure can be told to play and can be copied; the copy is just as empty. Once
// the figure is set, a copy refers to the same one.
TEST_F(FigureTest, ACopyKeepsItsLook) {
  figure->SetFigure({});
  figure->Play(true);
  auto copy = figure->GetObject().Copy(&World::Get().Root())->Get<FigurePlayer>();
  EXPECT_FALSE(copy->GetFigure());
  EXPECT_FALSE(copy->Current());
  figure->SetFigure(Figures::Get().Find("spirit"));
  copy = figure->GetObject().Copy(&World::Get().Root())->Get<FigurePlayer>();
  EXPECT_EQ(copy->GetFigure(), figure->GetFigure());
}

}  // namespace
