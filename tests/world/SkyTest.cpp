/*
 * Flies the camera of the real world scene between four bare isles and checks where it ends, which
 * kind of flight was chosen and how the clouds lie around it. The fixture copies the scene, notes
 * the view's start, arrival and cancel events, and runs one frame before a test begins. Tests call
 * Fly, let engine time pass and then compare the isle's place with the camera's.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "tests/world/OwnIsles.h"
#include "world/sky/CloudsWorldObjectEngine.h"
#include "world/sky/IsleObject.h"
#include "world/sky/WorldView.h"

namespace {

using testing::ElementsAre;
using world::WorldLevel;
using world::WorldMovementTypes;

class SkyTest : public testing::Test {
 protected:
  SkyTest() {
    view = Templates::Get()
               .FindObject("Scenes/WorldScene")
               ->Copy(&World::Get().MainScene())
               ->Get<world::WorldView>();
    view->MovStartEvent += [this](WorldMovementTypes type) { begun.push_back(type); };
    view->MovCompleteEvent += [this](WorldMovementTypes type) { arrived.push_back(type); };
    view->MovCancelEvent += [this] { ++cancelled; };
    test.StepFrame();
  }
  // The calls are shared by the whole process, so a test that turned animations off must not leave
  // them off for the next one.
  ~SkyTest() override {
    world::WorldViewCalls::Get().AreFlightsAnimated = [] { return true; };
  }

  // Names the target and the isle after it, wrapping at the end: Fly(3) passes isles 3 and 0. That
  // second isle decides the kind of the next flight: after Fly(1) isle 2 is known, so going to 3
  // is a far flight, while from 3 to 0 is a visible one.
  void Fly(size_t to, bool isHome = false) {
    view->MoveToIsle(WorldLevel::USER, {isles[to], isles[(to + 1) % isles.size()], {}, isHome});
  }
  Vector3 CameraPlace() const { return Camera::Main()->GetObject().Position(); }
  /// Seen from the camera, which stands 869 before an isle and 100 above it.
  void ExpectAt(size_t isle) const {
    const auto place = view->GetObject().AllBelow<world::IsleObject>();
    const auto found =
        std::ranges::find_if(place, [&](const auto& one) { return one->Isle() == isles[isle]; });
    // Stops here when the view shows no object for the isle, because the iterator is dereferenced
    // next.
    ASSERT_NE(found, place.end());
    const Vector3 seen = (*found)->GetObject().Position() - CameraPlace();
    EXPECT_NEAR(seen.x, 0, 0.1);
    EXPECT_NEAR(seen.y, -100, 0.1);
    EXPECT_NEAR(seen.z, 869, 0.1);
  }

  const world::WorldViewCalls calls = world::WorldViewCalls::Get();
  TestEngine test;
  Ref<world::WorldView> view;
  std::vector<Ref<OwnIsle>> isles{Make<OwnIsle>(1), Make<OwnIsle>(2), Make<OwnIsle>(3), Make<OwnIsle>(4)};
  std::vector<WorldMovementTypes> begun;
  std::vector<WorldMovementTypes> arrived;
  int cancelled = 0;
};

// Half extents at the isle's distance. 1280x720 gives 640 by 360. A narrower 1024x768 keeps the
// 640 and grows in height to 640 * 768 / 1024 = 480; a wider 1680x720 keeps the 360 and grows in
// width to 360 * 1680 / 720 = 840.
TEST_F(SkyTest, NoScreenCutsOffWhatStandsBesideAnIsle) {
  const auto seen = [&](int width, int height) {
    test.device.screen = {width, height};
    return Camera::Main()->ExtentAt(869);
  };
  const Vector2 usual = seen(1280, 720);
  EXPECT_NEAR(usual.x, 640, 1);
  EXPECT_NEAR(seen(1024, 768).x, usual.x, 0.1);
  EXPECT_NEAR(seen(1024, 768).y, 480, 1);
  EXPECT_NEAR(seen(1680, 720).y, usual.y, 0.1);
  EXPECT_NEAR(seen(1680, 720).x, 840, 1);
}

TEST_F(SkyTest, EachWayHasItsFlight) {
  const float fieldOfView = Camera::Main()->FieldOfView();
  Fly(0, true);
  test.Advance(0.3);
  EXPECT_EQ(CameraPlace().z, 0) << "the very first one begins a little later";
  test.Advance(2.2);
  EXPECT_TRUE(isles[0]->IsCurrentIsle());
  EXPECT_EQ(Camera::Main()->FieldOfView(), fieldOfView);
  ExpectAt(0);
  Fly(1);
  test.Advance(1.1);
  ExpectAt(1);
  Fly(3);
  test.Advance(1.6);
  ExpectAt(3);
  Fly(0, true);
  test.Advance(1.6);
  ExpectAt(0);
  // With the level cleared no isle is left to fly from, so the next flight is of the kind used
  // after a level change.
  view->Clear(WorldLevel::USER);
  Fly(2);
  test.Advance(0.9);
  ExpectAt(2);
  EXPECT_THAT(begun,
              ElementsAre(WorldMovementTypes::TO_ISLE_HOME_INITIAL, WorldMovementTypes::TO_ISLE_NEXT_VISIBLE,
                          WorldMovementTypes::TO_ISLE_FAR, WorldMovementTypes::TO_ISLE_NEXT_VISIBLE,
                          WorldMovementTypes::TO_ISLE_AFTER_LEVEL_CHANGES));
  // Equal lists mean that each flight arrived, in order, and none was replaced by another.
  EXPECT_EQ(arrived, begun);
  EXPECT_LT(std::abs(CameraPlace().x), 1000) << "places stay small";
  EXPECT_LT(std::abs(CameraPlace().z), 1000);
}

TEST_F(SkyTest, ANeighbourThatWasToldAnewStaysWhereItIs) {
  Fly(0);
  test.Advance(3);
  // The same id in a new object. The flight still counts as one to a visible neighbour, so isles
  // are matched by id, while ExpectAt searches by object and so proves that the view took over the
  // new one.
  isles[1] = Make<OwnIsle>(2);
  Fly(1);
  EXPECT_EQ(begun.back(), WorldMovementTypes::TO_ISLE_NEXT_VISIBLE);
  test.Advance(1.1);
  ExpectAt(1);
  EXPECT_TRUE(isles[1]->IsCurrentIsle());
}

TEST_F(SkyTest, AFlightMayEndForAnother) {
  const float fieldOfView = Camera::Main()->FieldOfView();
  Fly(0);
  test.Advance(1);
  Fly(1);
  // Checked before any frame runs: breaking off a flight has to restore the field of view at once.
  EXPECT_EQ(Camera::Main()->FieldOfView(), fieldOfView);
  test.Advance(0.1);
  EXPECT_EQ(cancelled, 1);
  // Who hears of a flight wants to go elsewhere.
  bool isFirst = true;
  view->MovStartEvent += [&](WorldMovementTypes) {
    // The flag drops before Fly is called, because that flight raises the start event again and
    // would otherwise call itself without end.
    if (std::exchange(isFirst, false)) {
      Fly(2);
    }
  };
  Fly(0);
  test.Advance(3);
  EXPECT_FALSE(view->IsMoving());
  EXPECT_FALSE(isles[0]->IsCurrentIsle());
  EXPECT_TRUE(isles[2]->IsCurrentIsle());
  ExpectAt(2);
  // A flight that began must end exactly once, by arrival or by cancelling, even if it was
  // replaced from within its own start event.
  EXPECT_EQ(begun.size(), arrived.size() + static_cast<size_t>(cancelled));
}

TEST_F(SkyTest, WithoutAnimationsTheCameraIsThereAtOnce) {
  Fly(0);
  test.Advance(3);
  world::WorldViewCalls::Get().AreFlightsAnimated = [] { return false; };
  Fly(3);
  // No time has passed since Fly, and the arrival is still reported, so listeners need no separate
  // path for missing animations.
  ExpectAt(3);
  EXPECT_EQ(arrived.size(), 2u);
}

TEST_F(SkyTest, ALevelIsEnteredFromItsOtherSide) {
  view->MoveToLevel(WorldLevel::USER, true);
  Fly(0);
  test.Advance(3);
  std::vector<WorldLevel> levels;
  view->WorldLevelChangedEvent += [&](WorldLevel from, WorldLevel to) {
    levels = {from, to};
    // When the level changes, the camera already waits below the new level, and the listener has
    // to name the isle to fly to from inside the event.
    EXPECT_EQ(CameraPlace(), (Vector3{0, -500, 0}));
    view->MoveToIsle(to, {isles[2]});
  };
  view->MoveToLevel(WorldLevel::CLAN, false);
  test.Advance(2);
  EXPECT_THAT(levels, ElementsAre(WorldLevel::USER, WorldLevel::CLAN));
  EXPECT_EQ(view->CurrentWorldLevel(), WorldLevel::CLAN);
  EXPECT_TRUE(isles[2]->IsCurrentIsle());
  EXPECT_FALSE(view->IsMoving());
}

TEST_F(SkyTest, NoCloudsLieJustBeforeAnIsleAfterALongFrame) {
  const auto clouds = view->GetBelow<world::CloudsWorldObjectEngine>();
  Fly(0, true);
  test.Advance(0.5);
  // One frame of 1.2 seconds in the middle of the flight, to see that a large step doesn't push
  // the strips out of their grid.
  test.StepFrame(1.2);
  test.Advance(2);
  const auto isle = view->GetBelow<world::IsleObject>();
  const float gap = isle->GetObject().Position().z - clouds->Strips().front()->GetObject().Position().z;
  // The remainder is taken to the nearest multiple, so a gap of 499.95 gives -0.05 and passes,
  // where a plain modulo would give 499.95 and fail.
  EXPECT_NEAR(std::remainder(gap, 500), 0, 0.1);
}

TEST_F(SkyTest, CloudsFillTheViewWhereverTheCameraFlies) {
  const auto clouds = view->GetBelow<world::CloudsWorldObjectEngine>();
  // Strips must be ordered by depth, 500 apart, from 500 behind the camera to 9500 before it,
  // which takes at least 10000 / 500 + 1 = 21 of them. Neighbours must also differ in sprite.
  const auto expectFull = [&] {
    const auto& strips = clouds->Strips();
    EXPECT_LE(strips.front()->GetObject().Position().z, CameraPlace().z - 500);
    EXPECT_GE(strips.back()->GetObject().Position().z, CameraPlace().z + 9500);
    for (size_t i = 0; i < strips.size(); ++i) {
      const Vector3 place = strips[i]->GetObject().Position();
      EXPECT_LE(std::abs(place.x - CameraPlace().x), 641) << "at least as wide as the view on both sides";
      if (i > 0) {
        EXPECT_NEAR(place.z - strips[i - 1]->GetObject().Position().z, 500, 0.1);
        EXPECT_NE(strips[i]->GetSprite(), strips[i - 1]->GetSprite());
      }
    }
  };
  expectFull();
  for (const size_t isle : {0, 1, 3, 2, 0}) {
    Fly(isle, isle == 0);
    // Looks every 0.3 seconds for three seconds, so the strips are checked during the flight and
    // not just after it.
    for (int i = 0; i < 10; ++i) {
      test.Advance(0.3);
      expectFull();
    }
  }
}

}  // namespace
