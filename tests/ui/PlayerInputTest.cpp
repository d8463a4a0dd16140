/*
 * Checks which objects in the world feel a finger, depending on their layer and on the interface
 * in front of them. The controller's events and the handlers of the pressed objects write into one
 * shared list, which shows both who was reached and in what order. The list is static and outlives
 * its objects, so it is cleared before each use.
 */
#include <gmock/gmock.h>

#include "engine/draw/Camera.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Input.h"
#include "ui/elements/PlayerInput.h"

using testing::ElementsAre;

namespace {

/// Notes what the finger does to its object.
class PressedThing final : public Component, public IInputPressHandler, public IInputReleaseHandler {
 public:
  void HandlePressDown(IPlayerInput&) override { notes.push_back(GetObject().Name() + " down"); }
  void HandlePressRelease(IPlayerInput&) override { notes.push_back(GetObject().Name() + " up"); }

  static inline std::vector<std::string> notes;
};

TEST(PlayerInput, ReachesTheWorldWhereNoInterfaceCoversIt) {
  TestEngine test;
  auto& notes = PressedThing::notes;
  notes.clear();
  // The controller looks at layers 0 and 2, so the thing on layer 1 is never found. World x 0 is
  // at 640 on the screen, which puts the stone at 440. The card of 30 covers 425 to 455 there, so
  // a finger at 400 still meets the stone beside it.
  const auto scene = Templates::Get()
                         .Parse(R"(
      <Object with="PlayerInputController" layers="0|2">
        <Object with="Camera" z="-1000"/>
        <Object name="stone" with="PressedThing BoxCollider" x="-200"/>
        <Object name="deaf" with="PressedThing BoxCollider" layer="1"/>
        <Canvas><Stack at="center" x="-200" size="30" look="card"/></Canvas>
      </Object>)")
                         ->Copy(&World::Get().MainScene());
  test.StepFrame();
  const auto controller = scene->Get<PlayerInputController>();
  controller->PressStartEvent += [&](IPlayerInput&) { notes.push_back("press"); };
  controller->PressEndedEvent += [&](IPlayerInput&) { notes.push_back("end"); };
  const Vector2 free{400, 360};
  const Vector2 covered{440, 360};
  const Vector2 deaf{640, 360};
  const auto tap = [&](Vector2 from, Vector2 to) {
    notes.clear();
    Input::Get().Press(from);
    Input::Get().Move(to);
    Input::Get().Release();
    // Returns a copy, which the clearing in the next tap can't change.
    return notes;
  };
  EXPECT_THAT(tap(free, free), ElementsAre("press", "stone down", "end", "stone up"));
  // The card keeps the press from the stone but not the release. A release goes to what is under
  // the finger at that moment, even if the press began elsewhere; a finger that leaves the stone
  // gives it no "up".
  EXPECT_THAT(tap(covered, covered), ElementsAre("press", "end", "stone up"));
  EXPECT_THAT(tap(deaf, free), ElementsAre("press", "end", "stone up"));
  EXPECT_THAT(tap(free, deaf), ElementsAre("press", "stone down", "end"));

  // A second finger changes nothing.
  notes.clear();
  Input::Get().Press(free, 1);
  Input::Get().Press(deaf, 2);
  // The first finger keeps the lead: the second neither moves the pointer nor adds a note, on
  // pressing or on release.
  EXPECT_EQ(controller->CurrentPointer(), free);
  Input::Get().Release(1);
  Input::Get().Release(2);
  EXPECT_THAT(notes, ElementsAre("press", "stone down", "end", "stone up"));

  controller->SetEnabled(false);
  EXPECT_THAT(tap(free, free), ElementsAre());
}

}  // namespace

COMPONENT(PressedThing);
