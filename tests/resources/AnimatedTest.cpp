/*
 * Runs the animated components for buttons, slot wheels, effects and chest flights on an engine
 * whose time is moved by test.Advance, and checks what each shows at chosen moments. FigureWith
 * makes a figure whose markers name animations of one second, ShowFigure puts it into a component
 * built from XML, and Playing reads the current animation back as text. The expectations rest on
 * the sum of the advances since the last event, so changing one step shifts those after it.
 */
#include <gtest/gtest.h>

#include "engine/motion/Particles.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/PointerData.h"
#include "resources/animated/ChestAnimationTarget.h"
#include "resources/animated/InIdleOutSkeletalAnimation.h"
#include "resources/animated/SkeletalUiButtonAnimation.h"
#include "resources/animated/SlotsWheelAnimation.h"

namespace {

/// A figure that shows nothing, with animations of one second each.
Ref<Figure> FigureWith(const std::vector<std::string>& names) {
  std::string markers;
  for (size_t i = 0; i < names.size(); ++i) {
    // Marker i starts at frame i * 10 and lasts 10 frames, which is one second at 10 frames a
    // second. Two names give starts at 0 and 10 and an end at 20. The comma goes before all but
    // the first, as JSON allows none at the end.
    markers += (i ? "," : "") + std::string(R"({"tm":)") + std::to_string(i * 10) + R"(,"cm":")" + names[i] +
               R"(","dr":10})";
  }
  return Figure::Read(
      R"({"v":"5.5.0","fr":10,"ip":0,"op":)" + std::to_string(names.size() * 10) +
          R"(,"w":10,"h":10,"layers":[{"ddd":0,"ty":4,"ip":0,"op":999,"st":0,"ks":{},"shapes":[]}],"markers":[)" +
          markers + "]}",
      "test");
}

struct AnimatedTest : testing::Test {
  template <class T>
  Ref<T> Show(const std::string& xml) {
    return Templates::Get().Parse("<Canvas>" + xml + "</Canvas>")->Copy(&World::Get().Root())->GetBelow<T>();
  }
  template <class T>
  Ref<T> ShowFigure(const std::string& component, const std::vector<std::string>& names) {
    auto shown = Show<T>("<FigureGraphic with='" + component + "' size='10'/>");
    shown->template Get<FigurePlayer>()->SetFigure(FigureWith(names));
    return shown;
  }
  std::string Playing(const Component& component) {
    auto player = component.Get<FigurePlayer>();
    // Gives an empty text when no animation is current, and adds \" frozen\" to the name when one
    // is shown but not running.
    return player->Current() ? player->Current()->name + (player->IsPlaying() ? "" : " frozen") : "";
  }

  TestEngine test;
};

TEST_F(AnimatedTest, ButtonShowsItsState) {
  auto button = ShowFigure<SkeletalUiButtonAnimation>("SkeletalUiButtonAnimation",
                                                      {"idle", "over", "on", "non_active"});
  test.Advance(0.1);
  EXPECT_EQ(Playing(*button), "idle");
  PointerData data;
  // The press comes first and the pointer enters during it, so \"over\" has to wait until the
  // second of \"on\" has passed.
  button->OnPointerClick(data);
  button->OnPointerEnter(data);
  EXPECT_EQ(Playing(*button), "on") << "a press is shown to its end";
  test.Advance(1.1);
  EXPECT_EQ(Playing(*button), "over");
  button->OnPointerExit(data);
  button->SetButtonEnabled(false);
  button->SetDemoMode(true);
  // A disabled button stays with \"non_active\" even while demo mode is on.
  test.Advance(6);
  EXPECT_EQ(Playing(*button), "non_active");
  button->SetButtonEnabled(true);
  test.Advance(5.1);
  // The pointer has already left, so it is the demo that brings \"over\" here.
  EXPECT_EQ(Playing(*button), "over");
  // A press ends the show, whose next step would cut it short.
  test.Advance(4.7);
  button->OnPointerClick(data);
  test.Advance(0.7);
  EXPECT_EQ(Playing(*button), "on");
  // Now 1.2 seconds have passed since the press, and with the pointer outside the button falls
  // back to \"idle\".
  test.Advance(0.5);
  EXPECT_EQ(Playing(*button), "idle");
  button->OnPointerEnter(data);
  EXPECT_EQ(Playing(*button), "over");
}

TEST_F(AnimatedTest, WheelStopsOnItsSymbol) {
  using State = SlotsWheelAnimationBase::SlotsWheelState;
  auto wheel = ShowFigure<SlotsWheelAnimationBase>(
      "SlotsWheelAnimationOnyx",
      {"ethyr_clover_start", "ethyr_spin", "ethyr_chest_stop", "ethyr_chest_start", "ethyr_energy_start"});
  // At rest the wheel holds the start animation of its symbol without running it; Spin lets that
  // play for its second and then goes on to the spin.
  wheel->Init(State::Clover);
  EXPECT_EQ(Playing(*wheel), "ethyr_clover_start frozen");
  wheel->Spin();
  test.Advance(1.1);
  EXPECT_EQ(Playing(*wheel), "ethyr_spin");
  wheel->Stop(State::OnyxChest);
  // The stop animation takes one second, after which the wheel rests on the start animation of the
  // symbol it stopped at, ready for the next spin.
  test.Advance(1.1);
  EXPECT_EQ(Playing(*wheel), "ethyr_chest_start frozen");
  wheel->Spin();
  // The reset comes in the middle of the start animation. The long advance shows that nothing of
  // the abandoned spin takes over later.
  wheel->Reset(State::Energy);
  test.Advance(3);
  EXPECT_EQ(Playing(*wheel), "ethyr_energy_start frozen");
}

TEST_F(AnimatedTest, EffectThatIsEndedEarlyNeverStays) {
  auto effect = Show<InIdleOutSkeletalAnimation>(
      "<Stack with='InIdleOutSkeletalAnimation'><FigureGraphic with='GameSkeletalUiAnimation' "
      "field='_animation'/></Stack>");
  auto animation = effect->GetBelow<GameSkeletalUiAnimation>();
  animation->Get<FigurePlayer>()->SetFigure(FigureWith({"start", "idle", "end"}));
  effect->StartAnimation();
  test.Advance(1.1);
  EXPECT_EQ(Playing(*animation), "idle");
  effect->StartAnimation();
  test.Advance(0.5);
  // The end is asked for half a second into the start animation, whose usual successor would be
  // \"idle\". Two seconds later \"end\" must be the current one.
  effect->FinishAnimation();
  test.Advance(2);
  // The name is read directly, since it doesn't matter here whether the animation still runs.
  EXPECT_EQ(animation->Get<FigurePlayer>()->Current()->name, "end");
}

constexpr const char* CHEST =
    "<Stack with='ChestAnimationTarget' size='50'><Image field='_image' active='false'/>"
    "<Template field='_particleSystem'><ParticleGraphic/></Template></Stack>";

TEST_F(AnimatedTest, FlightsMayOverlap) {
  auto chest = Show<ChestAnimationTarget>(CHEST);
  // Counted before any flight, so that whatever a flight leaves behind shows up as a difference.
  const size_t resting = chest->GetObject().ChildCount();
  Ref<SceneObject> icons[2];
  for (auto& icon : icons) {
    icon = SceneObject::New("icon", chest->GetObject().Parent());
    icon->SetPosition({300, 400});
    EXPECT_EQ(chest->StartAnimation(*icon), 0.6f);
    // The second flight starts at 0.3 seconds. After the loop 0.6 seconds have passed, so the
    // first icon has landed and the second is halfway.
    test.Advance(0.3);
  }
  EXPECT_FALSE(icons[0]->IsActive()) << "it has landed";
  EXPECT_TRUE(icons[1]->IsActive());
  test.Advance(0.35);
  EXPECT_FALSE(icons[1]->IsActive());
  EXPECT_NEAR(icons[1]->Position().x, chest->GetObject().Position().x, 0.01);
  test.Advance(2);
  // The icons were made beside the chest, as children of its parent, but are counted below the
  // chest now: a flight moves them there.
  EXPECT_EQ(chest->GetObject().ChildCount(), resting + 2)
      << "only the icons are left, which their owner destroys";
}

TEST_F(AnimatedTest, TheTrailEndsWithItsIcon) {
  auto chest = Show<ChestAnimationTarget>(CHEST);
  const size_t resting = chest->GetObject().ChildCount();
  auto icon = SceneObject::New("icon", chest->GetObject().Parent());
  chest->StartAnimation(*icon);
  test.Advance(0.3);
  // The icon goes halfway through its flight of 0.6 seconds. The flight has to end without it and
  // take its trail along, so the count returns to where it was.
  icon->Destroy();
  test.Advance(2);
  EXPECT_EQ(chest->GetObject().ChildCount(), resting);
}

}  // namespace
