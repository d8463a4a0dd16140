/*
 * Checks the tutorial guide in two halves: the targets that can be pointed at on screen, and the
 * steps that hand out dialogue and pointer items. GuideTargetsTest listens to the one global
 * GuideTargets through a Log, while StepsTest drives a conveyor of three fixed steps and collects
 * what it shows as text. Targets register and leave with a frame's delay, so a test changes the
 * scene, steps the engine and then reads the ids. The shade has timing of its own, and its tests
 * must advance the clock before a press can get through.
 */
#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "framework/bus/Tutorial2Scope.h"
#include "framework/EventBus.h"
#include "tests/engine/CanvasFixture.h"
#include "ui/assets/GameAssetView.h"
#include "ui/guide/GuideTargets.h"
#include "ui/guide/GuideTargetView.h"
#include "ui/guide/ShapePointer.h"
#include "ui/guide/TutorialStepsConveyor.h"

namespace {

using testing::ElementsAre;

// GuideTargets is reached through a global Get(), so a handler left behind would still be there in
// the next test. The destructor therefore clears the whole event, not just this log's handler.
struct GuideTargetsTest : CanvasFixture {
  GuideTargetsTest() { GuideTargets::Get().ChangedEvent += {log, &Log::HandleChanged}; }
  ~GuideTargetsTest() override { GuideTargets::Get().ChangedEvent.Clear(); }

  std::vector<std::string> Ids() const {
    std::vector<std::string> ids;
    for (const auto& target : GuideTargets::Get().All()) {
      ids.push_back(target->Id());
    }
    return ids;
  }

  // Derives from Object and is held by a Ref, the form in which the events here take a receiver
  // together with its method.
  struct Log : Object {
    void HandleChanged() { ++changes; }
    void HandleResolved(IGuideTarget& target) { resolved.push_back(target.Id()); }
    void Hide(SceneObject* object) { object->SetActive(false); }
    int changes = 0;
    std::vector<std::string> resolved;
  };
  Ref<Log> log = Make<Log>();
};

TEST_F(GuideTargetsTest, ATargetThatItsOwnClickHidesHasStillBeenPressed) {
  const auto shown = Show(
      "<Stack at='fill'><Button name='a' at='top left' size='90' with='GuideTargetView' Id='main.a'/>"
      "<Button at='top right' size='90' with='GuideTargetView' Id='main.b'/></Stack>");
  engine.StepFrame();
  EXPECT_THAT(Ids(), ElementsAre("main.a", "main.b"));
  // Both targets appear within one frame and the change is told once, so listeners must reread the
  // whole list rather than count events.
  EXPECT_EQ(log->changes, 1) << "one piece of news for both";

  const auto button = shown->Child(0).Get<Button>();
  button->Get<GuideTargetView>()->ResolveEvent += {log, &Log::HandleResolved};
  // Hides the stack that holds both buttons, so the target goes inactive while its own click is
  // still being handled. The resolve must be reported all the same, or the tutorial would wait for
  // a press that already happened.
  button->ClickedEvent += {log, &Log::Hide, shown.Get()};
  finger.Tap(*button);
  EXPECT_THAT(log->resolved, ElementsAre("main.a"));
  engine.StepFrame();
  // Both ids are gone, as the hidden stack was the parent of both buttons.
  EXPECT_THAT(Ids(), ElementsAre());
}

TEST_F(GuideTargetsTest, ATargetThatIsBackAtOnceWasNeverGone) {
  const auto shown = Show("<Stack at='fill'><Stack size='90' with='GuideTargetView' Id='main.a'/></Stack>");
  engine.StepFrame();
  shown->SetActive(false);
  // No frame has passed since the hiding, so the id is still listed. Dropping it at once would
  // make a target flicker out whenever its window is switched off and on in one go.
  EXPECT_THAT(Ids(), ElementsAre("main.a"));
  shown->SetActive(true);
  engine.StepFrame();
  EXPECT_THAT(Ids(), ElementsAre("main.a"));
}

TEST_F(GuideTargetsTest, AButtonThatIsOffDoesNotCount) {
  const auto shown = Show("<Button at='top left' size='90' with='GuideTargetView' Id='main.a'/>");
  const auto button = shown->Get<Button>();
  button->Get<GuideTargetView>()->ResolveEvent += {log, &Log::HandleResolved};
  // A button that isn't interactable must not resolve its target, or a tap without effect would
  // move the tutorial on.
  button->SetInteractable(false);
  finger.Tap(*button);
  EXPECT_THAT(log->resolved, ElementsAre());
}

TEST_F(GuideTargetsTest, NumbersTellTargetsOfOneNameApart) {
  struct Case {
    std::vector<int64_t> wanted, values;
    bool matches;
  };
  // A wanted 0 stands for whatever value is there, and values beyond the wanted ones are ignored.
  // So 0, 42 accepts 7, 42 but not 7, 41. A wanted number with no value beside it fails, as 7, 42
  // does against 7, unless it is 0.
  for (const Case& each : {Case{{}, {7}, true},
                           {{0, 42}, {7, 42}, true},
                           {{0, 42}, {7, 41}, false},
                           {{7, 42}, {7}, false},
                           {{7, 0}, {7}, true}}) {
    EXPECT_EQ(GuideTargets::Matches(each.wanted, each.values), each.matches);
  }
}

TEST_F(GuideTargetsTest, OfALitCardOnlyTheTargetTakesPresses) {
  const auto shown = Show(R"(
      <Stack at='fill'>
        <Stack name='card' at='center' size='400 300'>
          <Button name='other' at='top' size='90'/>
          <Button name='target' at='bottom' size='90' with='GuideTargetView GuideTargetCard' Id='a' card='#card'/>
        </Stack>
        <ShapePointer name='shade'/>
      </Stack>)");
  const auto pointer = shown->Find("shade")->Get<ShapePointer>();
  const auto target = shown->Find("card/target")->Get<GuideTargetView>();
  // The lit area is the card, not the button: 400 by 300 around the centre (640, 360) starts at
  // 640 - 200 = 440 and 360 - 150 = 210.
  EXPECT_EQ(target->LitRect(), Rect(440, 210, 400, 300));
  // Measured from the centre of the card: the button sits on its lower edge, so its own centre is
  // 150 - 45 = 105 below.
  EXPECT_EQ(target->Override<IOverrideGuideGraphicPointerPosition>()->GetPosition(), (Vector2{0, -105}));
  int presses = 0;
  int others = 0;
  target->Get<Button>()->ClickedEvent += [&] { ++presses; };
  shown->Find("card/other")->Get<Button>()->ClickedEvent += [&] { ++others; };
  pointer->StartDraw({}, target->LitRect());
  // The lit rectangle and the place that takes presses are set apart: the whole card is lit, yet
  // only the target's rectangle is open.
  pointer->SetOpenPlace(target->ScreenRect());
  finger.Tap(*target);
  EXPECT_EQ(presses, 0) << "the hole is still closing in";
  // Gives the closing animation time to end; until then even the target gets no presses.
  engine.Advance(1);
  finger.Tap(*target);
  finger.Tap(*shown->Find("card/other")->Get<Button>());
  EXPECT_EQ(presses, 1);
  EXPECT_EQ(others, 0);
  // All that is lit, if it is the target.
  pointer->SetOpenPlace({});
  engine.Advance(0.5);
  finger.Tap(*shown->Find("card/other")->Get<Button>());
  // With an empty open place the whole lit card takes presses, so the other button is reached now.
  EXPECT_EQ(others, 1);
}

TEST_F(GuideTargetsTest, ATargetThatShrinksUnderTheFingerIsPressed) {
  const auto shown = Show("<Stack at='fill'><Button name='target' size='300 90'/><ShapePointer/></Stack>");
  const auto pointer = shown->GetBelow<ShapePointer>();
  const auto target = shown->Find("target")->Get<Button>();
  int presses = 0;
  target->ClickedEvent += [&] { ++presses; };
  pointer->StartDraw({}, target->GetRect().WorldRect());
  engine.Advance(1);
  Input::Get().Press(target->GetRect().WorldRect().Center());
  // Shrinks by 20 and 6 between press and release. The finger went down at the centre, so it is
  // still over the button, and neither the new size nor the shade following it may cancel the
  // click.
  target->GetRect().SetSize({280, 84});
  engine.StepFrame();
  pointer->Follow(target->GetRect().WorldRect());
  engine.StepFrame();
  Input::Get().Release();
  EXPECT_EQ(presses, 1);
}

// Each step is packed into one int32_t with its stage, its number and the kinds of item it asks
// for: first both kinds, then a pointer, then a dialogue. The bus is declared first, so it exists
// before the conveyor is made.
struct StepsTest : CanvasFixture {
  Ref<EventBus> bus = Make<EventBus>();
  Ref<TutorialStepsConveyor> steps = Make<TutorialStepsConveyor>(std::vector<int32_t>{
      StepActionType::Step(StepActionType::start_game, 1, StepActionType::Dialogue | StepActionType::Pointer),
      StepActionType::Step(StepActionType::first_battle, 1, StepActionType::Pointer),
      StepActionType::Step(StepActionType::first_battle, 2, StepActionType::Dialogue)});
  std::string told;
};

TEST_F(StepsTest, EachQueueShowsItsNextItemWhenAStepAsksForIt) {
  steps->Append<std::string>(
      StepActionType::Dialogue, {"one ", "two "}, [&](const auto& text) { told += text; },
      [&] { told += "hush "; });
  steps->Append<std::string>(
      StepActionType::Pointer, {"here "}, [&](const auto& text) { told += text; }, [&] { told += "away "; });
  const auto step = [&] {
    told.clear();
    steps->Continue();
    return told;
  };
  // Each Continue first hides the kinds of the step that ends and then shows the next item of each
  // kind the new step asks for. The second call hides both kinds and finds the pointer queue
  // empty; the third hides the pointer and takes the second dialogue.
  EXPECT_EQ(step(), "one here ");
  EXPECT_EQ(step(), "hush away ") << "no item is left for this one";
  EXPECT_EQ(step(), "away two ");
  EXPECT_EQ(step(), "hush ");
  EXPECT_EQ(step(), "");
}

TEST_F(StepsTest, AStepThatGoesOnByItselfIsShownWholeFirst) {
  steps->Append<int>(StepActionType::Dialogue, {1, 2}, [&](int) {
    told += "speak ";
    // Called from within the showing of step one. The conveyor has to finish that step, pointer
    // included, before it moves on, which is why 1 comes before away. Step two asks for no
    // dialogue, so the chain ends there.
    steps->Continue();
  });
  steps->Append<int>(
      StepActionType::Pointer, {1, 2}, [&](int item) { told += std::to_string(item) + " "; },
      [&] { told += "away "; });
  steps->Continue();
  EXPECT_EQ(told, "speak 1 away 2 ");
}

TEST_F(StepsTest, StatisticsHearOfEachStep) {
  struct Listener : Object {
    void HandleStarted(const Tutorial2Scope::Tutorial2StepEventArgs& args) {
      told += args.Stage + std::to_string(args.Step) + " ";
    }
    void HandleFinished(const Tutorial2Scope::Tutorial2StepEventArgs& args) {
      told += "end" + std::to_string(args.Step) + " ";
    }
    std::string told;
  };
  const auto listener = Make<Listener>();
  const auto scope = EventBus::Instance().Tutorial2Scope;
  scope->TutorialStepStartEvent += {listener, &Listener::HandleStarted};
  scope->TutorialStepFinishEvent += {listener, &Listener::HandleFinished};
  // Five calls for three steps: the fourth only finishes the last step, and the fifth must tell
  // nothing.
  for (int i = 0; i < 5; ++i) {
    steps->Continue();
  }
  EXPECT_EQ(listener->told, "start_game1 end1 first_battle1 end1 first_battle2 end2 ");
}

}  // namespace
