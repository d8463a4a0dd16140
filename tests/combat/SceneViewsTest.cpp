/*
 * Checks the views around a fight by moving the test engine's time and looking for the texts,
 * sounds and covers that should be there at that moment. Views under test are copied from
 * templates onto a canvas, while the cover and the waiting window run inside a TestApp. Most
 * checks come in pairs, one shortly before a change is due and one after it, so the numbers given
 * to Advance depend on the timing of the views.
 */
#include <gmock/gmock.h>

#include "app/SceneAppManager.h"
#include "combat/scene/AbstractCombatView.h"
#include "combat/scene/CombatViews.h"
#include "combat/scene/CombatWaitingWindow.h"
#include "combat/scene/FightCover.h"
#include "combat/scene/RewardToBalanceTweener.h"
#include "combat/scene/TurnClock.h"
#include "data/rewards/RewardInfoExt.h"
#include "engine/EnumNames.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/audio/IGameAudio.h"
#include "tests/combat/FightOfATest.h"
#include "tests/ui/TestApp.h"
#include "ui/elements/IndexButtonBasic.h"
#include "ui/states/ButtonWithCost.h"
#include "ui/windows/PopupController.h"
#include "views/rewards/RewardsRender.h"

/// Of a mode with more to show than others.
class ShopCombatView final : public OneOnOneCombatView {
 public:
  // The names tie these members to the objects marked field="score" and field="shop" in the
  // scene's template.
  Authored<SceneObject> score{"score"};
  Authored<SceneObject> shop{"shop"};
};
class ShopGameOverView final : public CombatGameOverView {};
COMPONENT(ShopCombatView);
COMPONENT(ShopGameOverView);

namespace {

using testing::ElementsAre;

class HeardAudio final : public Object, public IGameAudio {
 public:
  void PlayMusic(PlayLists) override {}
  // Only sounds given by enum are noted, by name and in order. Music and sounds given as an asset
  // row leave no trace in the list.
  void PlaySound(Sounds sound) override { heard.emplace_back(EnumName(sound)); }
  void PlaySound(const Row<protocol::dic::AssetDic>&) override {}
  void StopMusic() override {}

  std::vector<std::string> heard;
};

class SceneViewsTest : public testing::Test {
 protected:
  template <class T>
  Ref<T> Show(const std::string& name, const std::string& text) {
    Templates::Get().Define(name, text);
    const auto canvas = SceneObject::New("Canvas");
    canvas->Add<Canvas>();
    // The true makes the search take in objects that are not active, which the bubble needs, as
    // its template starts it with active="false".
    return Templates::Get().FindObject(name)->Copy(canvas.Get())->GetBelow<T>(true);
  }

  TestEngine test;
  Ref<HeardAudio> audio = Make<HeardAudio>();
};

TEST_F(SceneViewsTest, TheClockTicksOnlyInMyTurnAndTellsOfItsEnd) {
  const auto clock = Show<TurnStatePointerDefault>("clock", "<TurnPointer/>");
  int ends = 0;
  clock->TimeOutEvent += [&] { ++ends; };
  clock->SetGameAudio(audio);
  // 6.4 seconds show as 06, and the 0.5 left after 5.9 still show as 01. Cutting the fraction off
  // would give 00 there, and rounding up would give 07 at the start.
  clock->SetTurnState(protocol::combat::OPPONENT_TURN, 6.4f);
  EXPECT_TRUE(Finger::FindText("06"));
  test.Advance(5.9);
  EXPECT_TRUE(Finger::FindText("01"));
  EXPECT_THAT(audio->heard, ElementsAre());
  clock->SetTurnState(protocol::combat::MY_TURN, 7);
  // Goes half a second past the end of the turn, to see that the end is told once and not again in
  // later frames.
  test.Advance(7.5);
  EXPECT_THAT(audio->heard, ElementsAre("TIMER_TEASER", "TIMER_TEASER", "TIMER_TEASER", "TIMER_TEASER"));
  EXPECT_EQ(ends, 1);
  clock->SetTurnState(protocol::combat::MY_TURN, 3);
  // A stopped clock must not tell of the end, though more than its 3 seconds go by.
  clock->Stop();
  test.Advance(5);
  EXPECT_EQ(ends, 1);
}

TEST_F(SceneViewsTest, ABubbleShowsOneTextAfterTheOther) {
  const auto bubble = Show<PlayerChatBubble>("bubble", R"(
      <PlayerChatBubble with="LayoutUpdater" layoutUpdater="#bubble" name="bubble" active="false">
        <Text field="_textField"/>
      </PlayerChatBubble>)");
  bubble->AddText("One");
  bubble->AddText("Two");
  // The first text is still there at 4.4 seconds and has given way at 4.6. Another 4.5 seconds use
  // up the second one, and with nothing left to say the bubble switches itself off.
  test.Advance(4.4);
  EXPECT_TRUE(Finger::FindText("One"));
  test.Advance(0.2);
  EXPECT_TRUE(Finger::FindText("Two"));
  test.Advance(4.5);
  EXPECT_FALSE(bubble->GetObject().IsActive());
  // A text added after the bubble has gone must bring it back at once, without a frame in between.
  bubble->AddText("Three");
  EXPECT_TRUE(Finger::FindText("Three"));
  bubble->Stop();
  test.Advance(5);
  EXPECT_FALSE(bubble->GetObject().IsActive());
}

TEST_F(SceneViewsTest, WhatWasWonFliesIntoTheCounter) {
  const auto result = Show<CombatGameOverView>("result", "<FightResult/>");
  result->GetObject().SetActive(true);
  result->SetCurrentState(CombatGameOverViewStates::DEFAULT);
  const auto flight = result->GetObject().GetBelow<RewardToBalanceTweener>();
  const auto rewards = result->GetObject().GetBelow<RewardsRender>();
  flight->Ballance().SetValue(1000);
  // Nothing there that could fly.
  flight->Play(250, 0);
  test.Advance(3);
  EXPECT_TRUE(Finger::FindText("1\u00a0000"));
  RewardInfoDecorator won(protocol::consts::CRYSTALS_REWARD);
  // The counter goes by the 250 given to Play, not by the 25000 of the reward, which is only what
  // gets drawn and flies.
  won.Params = {25000};
  rewards->SetRewards({RewardData(won)}).Render();
  flight->Play(250, 0.8f);
  // After 1.4 seconds the counter must still be untouched, since the sum is added only when the
  // flight gets there. The spaces in these numbers are no-break ones, so a plain space would not
  // match.
  test.Advance(1.4);
  EXPECT_TRUE(Finger::FindText("1\u00a0000"));
  test.Advance(2.5);
  EXPECT_TRUE(Finger::FindText("1\u00a0250"));
  // The second sale comes while the first is being counted.
  flight->Ballance().Add(50, 1);
  test.Advance(0.3);
  // This comes 0.3 seconds into a count of one second. The new goal has to build on the old goal,
  // 1250 + 50 + 20 = 1320, and not on the smaller number on display at that moment.
  flight->Ballance().Add(20, 1);
  test.Advance(1.2);
  EXPECT_TRUE(Finger::FindText("1\u00a0320"));
}

TEST_F(SceneViewsTest, HoweverMuchWasWonThereIsAWayOut) {
  const auto result = Show<CombatGameOverView>("result", "<FightResult/>");
  result->GetObject().SetActive(true);
  result->SetCurrentState(CombatGameOverViewStates::DEFAULT);
  RewardInfoDecorator won(protocol::consts::CRYSTALS_REWARD);
  won.Params = {25000};
  result->GetObject().GetBelow<RewardsRender>()->SetRewards(std::vector(20, RewardData(won))).Render();
  test.Advance(1);
  // The button has to begin at 0 or above and end before the rewards' rectangle begins, so twenty
  // rewards may neither push it off the screen nor cover it.
  const Rect leave = Finger::FindText("COMBAT/RESULT/LEAVE")->GetRect().WorldRect();
  EXPECT_GE(leave.y, 0);
  EXPECT_LE(leave.y + leave.height, result->GetObject().GetBelow<RewardsRender>()->GetRect().WorldRect().y);
}

TEST_F(SceneViewsTest, AFightsSceneHasPlacesForAModesOwn) {
  const auto scene = Templates::Get()
                         .Parse(R"(<FightScene view="ShopCombatView" result="ShopGameOverView" reward="31">
                                     <Stack field="score" at="top"/><Stack field="shop" slot="result"/>
                                   </FightScene>)")
                         ->Copy(nullptr);
  // Just one view may be found, so the mode's own view takes the place of the usual one and does
  // not stand beside it.
  EXPECT_EQ(scene->AllBelow<AbstractCombatView>(true).size(), 1);
  const auto view = scene->GetBelow<ShopCombatView>(true);
  // What is placed at the top shares a parent with the result view, while the slot "result" lies
  // within that view, next to its fight button.
  EXPECT_EQ(view->score->Parent(), view->GameOverView().GetObject().Parent());
  EXPECT_TRUE(As<ShopGameOverView>(Ref<CombatGameOverView>(&view->GameOverView())));
  EXPECT_EQ(view->shop->Parent(), view->GameOverView().RunCombatButton().GetObject().Parent());
  EXPECT_EQ(scene->GetBelow<RewardToBalanceTweener>(true)->TargetReward(), 31);
}

TEST(FightCoverTest, CloudsPartWhenTheFightIsJoinedOrLeft) {
  TestApp app;
  const auto isCovered = [] { return bool(World::Get().Find<FightCover>()); };
  // Either state has to part the clouds, the fight having begun or having come to nothing. Until
  // then they stay closed, however long it takes.
  for (const CombatStates next : {CombatStates::Process, CombatStates::None}) {
    const auto fight = Make<FightOfATest>();
    int shown = 0;
    FightCover::Close(fight);
    FightCover::WhenParting([&] { ++shown; });
    app.test.Advance(5);
    EXPECT_TRUE(isCovered());
    EXPECT_EQ(shown, 0);
    fight->state = next;
    // The callback comes as the clouds begin to part, when they still catch touches. Only after
    // they have gone is the screen free again, which the second round of the loop also relies on.
    app.test.Advance(0.2);
    EXPECT_EQ(shown, 1);
    EXPECT_TRUE(Canvases::Get().Hit({640, 360})) << "hints would speak from the clouds";
    app.test.Advance(5);
    EXPECT_FALSE(isCovered());
    EXPECT_FALSE(Canvases::Get().Hit({640, 360}));
  }
}

TEST(FightCoverTest, BehindAWindowTheyAreThereAtOnce) {
  TestApp app;
  FightCover::Close(Make<FightOfATest>(), true);
  const SceneObject& clouds = World::Get().Find<FightCover>()->GetObject().Child(0);
  SceneObject& left = *clouds.Find("left");
  EXPECT_EQ(clouds.Child(1).Get<Image>()->GetColor().a, 1) << "no gap is left between them";
  const auto isInTheMiddle = [&] { return left.GetRect().WorldRect().Contains({600, 360}); };
  // No frame has been stepped since Close, so its second argument has to put the clouds in place
  // within the call itself.
  EXPECT_TRUE(isInTheMiddle()) << "in the very frame that closes the window";
  app.test.Advance(3);
  EXPECT_TRUE(isInTheMiddle());
}

/// Also on a slow phone, and when the next fight begins before the clouds of the last one are there.
TEST(FightCoverTest, ScenesChangeOnlyBehindClosedClouds) {
  TestApp app;
  bool hasChanged = false;
  SceneAppManager::Instance().SceneUnloadedEvent += [&](const std::string&) { hasChanged = true; };
  FightCover::Close(Make<FightOfATest>());
  SceneAppManager::Instance().UnloadScene(Scenes::WorldScene);
  // One long frame of 0.6 seconds stands for the slow phone. The scene must still be there 0.8
  // seconds after the first Close, and be gone by 1.3, although a second Close came in between.
  app.test.StepFrame(0.6);
  FightCover::Close(Make<FightOfATest>());
  app.test.Advance(0.2);
  EXPECT_FALSE(hasChanged);
  app.test.Advance(0.5);
  EXPECT_TRUE(hasChanged);
  // The manager outlives this test, and the handler holds a reference to the local hasChanged, so
  // it must not stay attached.
  SceneAppManager::Instance().SceneUnloadedEvent.Clear();
}

TEST(CombatWaitingWindowTest, CountsDownAloud) {
  TestApp app;
  const auto audio = Make<HeardAudio>();
  app.PopupController().Show<CombatWaitingWindowComponent>(
      Make<CombatWaitingWindowArgs>(Make<BackTime>(3.0f), audio));
  // With 3 seconds to go the window starts at 2. The sounds follow the numbers: even for 2, odd
  // for 1 and the end sound for 0, which is heard once and stays on display afterwards.
  EXPECT_TRUE(Finger::FindText("2"));
  app.test.Advance(1.1);
  EXPECT_TRUE(Finger::FindText("1"));
  app.test.Advance(4);
  EXPECT_TRUE(Finger::FindText("0"));
  EXPECT_THAT(audio->heard, ElementsAre("COMBAT_PREPARE_EVEN_COUNT", "COMBAT_PREPARE_ODD_COUNT",
                                        "COMBAT_PREPARE_END_COUNT"));
}

TEST(CombatWaitingWindowTest, CountsOnWhenNothingCoversItAnyMore) {
  TestApp app;
  const auto window = app.PopupController().Show<CombatWaitingWindowComponent>(
      Make<CombatWaitingWindowArgs>(Make<BackTime>(9.0f), Ref<IGameAudio>()));
  app.PopupController().SetVisibleAllWindows(false);
  // The time hidden counts as well: 3.1 of 9 seconds are gone, 5.9 are left and 5 is shown. A
  // window that paused meanwhile would show 8. This one also has to do without any audio.
  app.test.Advance(3);
  app.PopupController().SetVisibleAllWindows(true);
  app.test.Advance(0.1);
  EXPECT_TRUE(Finger::FindText("5"));
  app.test.Advance(2);
  EXPECT_TRUE(Finger::FindText("3"));
}

}  // namespace
