/*
 * Loads two development scenes by name and works their controls. The fixture serves one figure to
 * the animation viewer, whose filter, playback and camera are then checked through the panel it
 * finds in the world. The last test stands apart, with an engine of its own, and judges its scene
 * by what it logs.
 */
#include <gmock/gmock.h>

#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/World.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "practice/content/Bundles.h"
#include "resources/animations/FigureAnimation.h"
#include "tests/resources/Bundles.h"
#include "ui/dev/scenes/AnimationTest.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct AnimationViewerTest : testing::Test {
  AnimationViewerTest() {
    // Set before the scene loads, so its first request is answered too. Whatever the address, the
    // answer is the same bundle.
    test.http.script = [](const HttpMessage&) {
      return ScriptedHttp::Ok(*practice::MakeBundle("figures/spirit", "assets"));
    };
    SceneLoader::Get().Load("Temp/SpellScene");
    test.Advance(0.2);
    panel = World::Get().Find<AnimationTest>();
  }
  template <class T>
  Ref<T> Part(size_t index = 0) const {
    // Parts are told apart by type and order alone, so moving controls in the scene changes what
    // an index means. The index must be below the number of parts found.
    return panel->GetObject().AllBelow<T>()[index];
  }
  Ref<GameSkeletalAnimation> Play() {
    // Relies on the button that plays being the last one below the panel.
    panel->GetObject().AllBelow<Button>().back()->Click();
    test.Advance(0.3);
    return World::Get().Find<GameSkeletalAnimation>();
  }

  ResourcesEngine test;
  Ref<AnimationTest> panel;
};

TEST_F(AnimationViewerTest, FiltersNamesWithoutCase) {
  EXPECT_THAT(Part<DropDown>(1)->Options(), ElementsAre("figures/spirit"));
  // Matches in spite of its capitals, and in the middle of "figures/spirit" rather than at its
  // start.
  Part<TextField>()->SetText("SPIR");
  EXPECT_THAT(Part<DropDown>(1)->Options(), ElementsAre("figures/spirit"));
  Part<TextField>()->SetText("dragon");
  EXPECT_THAT(Part<DropDown>(1)->Options(), IsEmpty());
}

TEST_F(AnimationViewerTest, ShowsTheAnimationInTheMiddleOfItsPlace) {
  const auto animation = Play();
  ASSERT_TRUE(animation);
  const Rect bounds = animation->Get<Renderer>()->WorldBounds();
  const Rect room = panel->GetObject().Parent()->Find("canvas")->GetRect().WorldRect();
  // The animation's bounds are in the world and pass through the camera, while the canvas's
  // rectangle is compared with screen points as it is.
  const Vector2 shown = Camera::Main()->ToScreen({bounds.Center(), 100});
  EXPECT_NEAR(shown.x, room.Center().x, 1);
  EXPECT_NEAR(shown.y, room.Center().y, 1);
  // The next one takes its place.
  EXPECT_NE(Play(), animation);
  // The old reference can still be asked after its object has been destroyed.
  EXPECT_FALSE(animation->IsAlive());
}

TEST_F(AnimationViewerTest, AFingerPansTheCamera) {
  Part<Toggle>()->SetIsOn(true);
  ASSERT_TRUE(Play());
  const auto place = [] { return Vector2(Camera::Main()->GetObject().Position()); };
  const Vector2 before = place();
  Finger finger(test);
  finger.Press({900, 300});
  finger.MoveTo({940, 330});
  // The camera goes against the finger by the same amount, so the scene seems to stick to it: 40
  // right and 30 up move it 40 left and 30 down.
  EXPECT_EQ(place(), before - Vector2(40, 30));
  test.StepFrame();
  finger.MoveTo({950, 330});
  finger.MoveTo({960, 330});
  // Two moves of 10 within one frame count as 10 together, which makes 50 and not 60.
  EXPECT_EQ(place(), before - Vector2(50, 30));
}

TEST(AssetsScene, TakesPressesOnItsSprite) {
  TestEngine test;
  SceneLoader::Get().Load("Temp/AssetsScene");
  test.Advance(0.2);
  Finger(test).Tap({640, 360});
  const auto hasLogged = [&](std::string_view text) {
    return std::any_of(test.log.begin(), test.log.end(),
                       [&](auto& line) { return line.text.ends_with(text); });
  };
  EXPECT_TRUE(hasLogged("click on pointer area"));
  // Time for the scene to get through its own test, whose last line reports the textures still
  // held.
  test.Advance(45);
  EXPECT_TRUE(hasLogged("test completed, total textures count: 0"));
}

}  // namespace
