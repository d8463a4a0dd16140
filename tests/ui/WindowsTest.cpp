/*
 * Drives the stack of windows through the popup controller and checks its order, what is visible,
 * the close reasons it reports and how it copes with failures. RoomWindow is a full-screen window
 * whose hooks misbehave as its arguments say: it refuses to close, closes too early, opens another
 * or throws. The fixture defines its template, listens to the controller's events and records them
 * in a log. Most steps go through a simulated finger and clock, because quick repeated presses are
 * treated differently from single ones.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/draw/Surface.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Text.h"
#include "tests/ui/TestApp.h"
#include "ui/controls/ValuePicker.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/IntegerValuePickerWindow.h"
#include "ui/windows/PopupController.h"
#include "ui/windows/WindowErrors.h"
#include "ui/windows/WindowRehearsal.h"

/// Stands for the amounts of the folders above.
class Money {};

namespace {

// Switches for RoomWindow's behaviour. The window reads them through WindowArgs() whenever a hook
// runs, so a test that keeps the arguments can still change them after the window is shown.
class RoomArgs final : public BaseWindowArgs {
 public:
  bool refuses = false;
  bool opensAnother = false;
  bool closesWhenShown = false;
  bool forgetsBase = false;
  // Weak, so that the arguments of one window don't keep another alive.
  Weak<BaseWindow<>> closedWhenCovered;
  std::vector<Ref<Object>> parts;
  bool fails = false;
};

/// Fills the screen.
class RoomWindow final : public ClosableBaseWindow<RoomArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/RoomWindow";

  bool CheckForClose() override { return !WindowArgs()->refuses; }

 protected:
  // The order matters: the base goes first, and the throw comes last, when the parts are already
  // owned, so a test can see whether a failed opening still ends them.
  void OnShow(RoomArgs& args) override {
    if (!args.forgetsBase) {
      ClosableBaseWindow::OnShow(args);
    }
    if (args.closesWhenShown) {
      Close(WindowCloseReason::unknown);
    }
    for (const auto& part : args.parts) {
      Own(part);
    }
    if (args.fails) {
      throw std::runtime_error("no room");
    }
  }
  void OnFocusChanged(bool focused) override {
    ClosableBaseWindow::OnFocusChanged(focused);
    // Acts only on losing the focus, and only while the other window still exists.
    if (const auto closed = WindowArgs()->closedWhenCovered.Lock(); closed && !focused) {
      closed->Close(WindowCloseReason::outside);
    }
  }
  void OnClose() override {
    ClosableBaseWindow::OnClose();
    if (WindowArgs()->opensAnother) {
      // The new room gets fresh arguments with opensAnother unset, so the chain ends after one.
      IApp::Instance().PopupController().Show<RoomWindow>(Make<RoomArgs>());
    }
  }
};

struct WindowsTest : testing::Test {
  // Puts a small template under the window's id, so Show finds it there. The rehearsal tests
  // define the same id again with other contents.
  WindowsTest() {
    Templates::Get().Define(RoomWindow::WINDOW_ID,
                            "<RoomWindow at='fill'><Button field='_closeButton' at='top right' size='40'/>"
                            "<Button field='_backButton' at='top left' size='40'/></RoomWindow>");
    popups.OnChangeStateEvent += {log, &Log::HandleChanged};
    popups.OnWindowClosedEvent += {log, &Log::HandleClosed};
  }
  Ref<RoomWindow> Open(LayerId layer = LayerId::Default, bool refuses = false) {
    auto args = Make<RoomArgs>();
    args->Layer = layer;
    args->refuses = refuses;
    return popups.Show<RoomWindow>(args);
  }
  static bool IsSeen(const Component& window) { return window.GetObject().IsActive(); }

  struct Log : Object {
    void HandleChanged(int count) { fullscreen = count; }
    void HandleClosed(const std::string& id, WindowCloseReason reason) {
      // Keeps what follows the last slash: the room's id closed as unknown gives "RoomWindow
      // unknown". An id without a slash stays whole, since npos + 1 is 0.
      closed.push_back(id.substr(id.rfind('/') + 1) + " " + std::string(EnumName(reason)));
    }
    // The latest count reported, not a sum.
    int fullscreen = 0;
    std::vector<std::string> closed;
  };

  TestApp app;
  PopupController& popups = app.PopupController();
  Ref<Log> log = Make<Log>();
};

TEST_F(WindowsTest, DialogRunsItsButtonThenClosesItself) {
  struct Caller : Object {
    void HandlePressed(BaseWindow<>&, int bound) {
      pressed += bound;
      // Opens a second dialog while the first is still handling its press, so closing whatever is
      // on top afterwards would hit the wrong one.
      DialogWindow::Show("Another", "one");
    }
    int pressed = 0;
  };
  auto caller = Make<Caller>();
  auto args = Make<DialogWindowArgs>();
  args->Title = "Question";
  args->Buttons.push_back({.Label = "Go", .ButtonCallback = {caller, &Caller::HandlePressed, 5}});
  const auto dialog = DialogWindow::Show(args);
  app.test.StepFrame();
  app.finger.Tap("Go");
  EXPECT_EQ(caller->pressed, 5);
  EXPECT_FALSE(dialog->IsAlive());
  EXPECT_EQ(popups.GetWindows<DialogWindow>().size(), 1u) << "the one that was opened meanwhile";
  EXPECT_THAT(log->closed, testing::ElementsAre("DialogWindow button"));
}

TEST_F(WindowsTest, LongTextKeepsTheButtonsOfADialogInReach) {
  std::string text;
  // 200 times 25 characters make 5000, far more than fits beside the button on one screen.
  for (int i = 0; i < 200; ++i) {
    text += "Terms that nobody reads. ";
  }
  const auto dialog = DialogWindow::Show("Terms", text, "Accept");
  app.test.Advance(0.1);
  app.finger.Tap("Accept");
  EXPECT_FALSE(dialog->IsAlive());
}

TEST_F(WindowsTest, PickerHandsOnWhatStandsInTheMiddle) {
  std::vector<int> picked;
  const auto open = [&](int selected = 5, double seconds = 0.5) {
    // It stands where the last one was pressed.
    app.test.Advance(0.5);
    const auto args = Make<IntegerValuePickerWindowArgs>("Take");
    args->Values = {1, 5, 7, 10};
    args->SelectedValue = selected;
    args->SelectCallback = [&](IntegerValuePickerWindow& window, int value) {
      // A -1 in the list would tell that the window was already closed when the callback ran; it
      // has to be called while the window is alive.
      picked.push_back(window.IsAlive() ? value : -1);
    };
    const auto window = IntegerValuePickerWindow::Show(args);
    app.test.Advance(seconds);
    return window;
  };
  // The button that confirms is the last in the window; the picker has buttons of its own before
  // it.
  const auto buttonOf = [](const IntegerValuePickerWindow& window) {
    return window.GetObject().AllBelow<Button>().back();
  };
  const auto first = open();
  app.finger.Tap(*buttonOf(*first));
  EXPECT_FALSE(first->IsAlive());
  const auto second = open();
  const Vector2 middle = Finger::PointOf(*second->GetBelow<ValuePickerScrollSpinner>());
  // Moves the wheel by one value, from 5 to 7, and the second after it lets the wheel settle.
  app.finger.Drag(middle, middle + Vector2{0, 40}, 0.5);
  app.test.Advance(1);
  app.finger.Tap(*buttonOf(*second));
  EXPECT_THAT(picked, testing::ElementsAre(5, 7));

  // What the wheel passes on its way doesn't count.
  for (const double seconds : {0.02, 0.1, 0.2}) {
    picked.clear();
    app.test.Advance(2);
    app.finger.Tap(*buttonOf(*open(10, seconds)));
    app.test.Advance(2);
    // 3 isn't among the values, so the picker falls back to the first of them, 1.
    app.finger.Tap(*buttonOf(*open(3, seconds)));
    app.test.Advance(2);
    const auto third = open();
    // This button takes the wheel from 5 to 10, past 7. Confirming as little as 0.02 s later must
    // already give 10.
    app.finger.Tap(*third->GetBelow<IntegerValuePicker>()->GetObject().AllBelow<Button>()[1]);
    app.test.Advance(seconds);
    app.finger.Tap(*buttonOf(*third));
    EXPECT_THAT(picked, testing::ElementsAre(10, 1, 10)) << seconds;
  }
}

TEST_F(WindowsTest, PressBesideADialogClosesItUnlessItIsAnAlert) {
  app.finger.Tap(Vector2{20, 20});
  const auto dialog = DialogWindow::Show("Title", "Text");
  app.test.StepFrame();
  app.finger.Tap(Vector2{20, 20});
  EXPECT_TRUE(dialog->IsAlive()) << "the second of two quick presses, of which the first has opened it";
  app.test.Advance(0.5);
  app.finger.Tap(Vector2{20, 20});
  EXPECT_FALSE(dialog->IsAlive());
  const auto alert = Alert::Show(Make<AlertArgs>());
  // The same wait as for the dialog, so the alert's survival can't be put down to the rule on
  // quick presses.
  app.test.Advance(0.5);
  app.finger.Tap(Vector2{20, 20});
  EXPECT_TRUE(alert->IsAlive());
}

TEST_F(WindowsTest, ADoublePressThatClosesADialogPressesNothingBehindIt) {
  const auto first = Open();
  const auto second = Open();
  DialogWindow::Show("Title", "Text");
  app.test.Advance(0.5);
  // The back button of the room behind lies beside the dialog, so one point serves both: a press
  // there closes the dialog, and without it would close the room.
  const Vector2 place = second->BackButton().GetRect().WorldRect().Center();
  app.finger.Tap(place);
  app.finger.Tap(place);
  EXPECT_EQ(popups.TopWindow(), second);
  app.test.Advance(0.5);
  // With no dialog in between, both quick presses count. The two rooms have their back buttons in
  // the same place, so the second press meets the first room's button.
  app.finger.Tap(place);
  app.finger.Tap(place);
  EXPECT_EQ(popups.OpenedWindowsCount(), 0u) << "two steps back";
}

TEST_F(WindowsTest, FullscreenWindowHidesWhatLiesBelow) {
  const auto first = Open();
  const auto dialog = DialogWindow::Show("Title", "Text");
  EXPECT_TRUE(IsSeen(*first) && IsSeen(*dialog));
  const auto second = Open();
  EXPECT_FALSE(IsSeen(*first) || IsSeen(*dialog));
  // The two rooms; the dialog between them isn't counted.
  EXPECT_EQ(log->fullscreen, 2);
  app.test.StepFrame();
  app.finger.Tap(second->BackButton());
  EXPECT_TRUE(IsSeen(*first) && IsSeen(*dialog));
  // What was hidden comes back in its old order, with the dialog above the first room.
  EXPECT_EQ(popups.TopWindow(), dialog);
}

TEST_F(WindowsTest, AlertStaysAboveWindowsOfLowerLayers) {
  auto args = Make<AlertArgs>();
  args->Layer = LayerId::System;
  const auto alert = Alert::Show(args);
  // Opened later and as large as the screen, but on a lower layer, so it neither covers nor hides
  // the alert.
  const auto room = Open();
  EXPECT_TRUE(IsSeen(*alert) && IsSeen(*room));
}

TEST_F(WindowsTest, WhatLeavesNoWayOutStaysUntilCodeClosesIt) {
  const auto args = Make<AlertArgs>();
  args->Buttons.clear();
  const auto lastWord = Alert::Show(args);
  const auto room = Open();
  app.test.StepFrame();
  app.finger.Tap(room->CloseButton());
  EXPECT_FALSE(room->IsAlive());
  EXPECT_TRUE(lastWord->IsAlive());
  // A direct call still works where the user has no button to press.
  lastWord->Close(WindowCloseReason::unknown);
  EXPECT_FALSE(popups.TopWindow());
}

TEST_F(WindowsTest, AForgottenBaseCallIsToldByName) {
  const auto args = Make<RoomArgs>();
  // Skips the base class's OnShow. The mistake is reported as an error in the log with the
  // window's name, and Show doesn't throw.
  args->forgetsBase = true;
  popups.Show<RoomWindow>(args);
  // The fixture's own Log hides the engine's, hence the leading colons.
  EXPECT_EQ(app.test.log.back().kind, ::Log::Kind::ERROR);
  EXPECT_THAT(app.test.log.back().text, testing::HasSubstr("RoomWindow"));
}

TEST_F(WindowsTest, WhatIsClosedOnItsWayToTheFrontIsNotOnTop) {
  const auto first = Open();
  const auto args = Make<RoomArgs>();
  const auto second = popups.Show<RoomWindow>(args);
  // Set once both rooms are open. Bringing the first to the front takes the focus from the second,
  // whose hook then closes the first in the middle of its move. The second must end up on top and
  // visible again.
  args->closedWhenCovered = Weak<BaseWindow<>>(first.Get());
  first->BringToFront();
  EXPECT_FALSE(first->IsAlive());
  EXPECT_EQ(popups.TopWindow(), second);
  EXPECT_TRUE(IsSeen(*second));
}

TEST_F(WindowsTest, CloseAllStopsAtTheFirstThatRefuses) {
  const auto lowest = Open();
  // The lowest room wouldn't refuse, so its survival shows that nothing beneath a refusing window
  // is closed.
  const auto refusing = Open(LayerId::Default, true);
  const auto top = Open();
  app.test.StepFrame();
  app.finger.Tap(top->CloseButton());
  EXPECT_FALSE(top->IsAlive());
  EXPECT_TRUE(refusing->IsAlive() && lowest->IsAlive());
  EXPECT_EQ(popups.TopWindow(), refusing);
  // Doesn't heed CheckForClose: the room still refuses, and goes all the same.
  popups.CloseAllForce();
  EXPECT_EQ(popups.OpenedWindowsCount(), 0u);
  EXPECT_FALSE(popups.TopWindow());
}

TEST_F(WindowsTest, WindowOpenedByACloseHookStays) {
  auto args = Make<RoomArgs>();
  args->opensAnother = true;
  const auto first = popups.Show<RoomWindow>(args);
  first->Close(WindowCloseReason::close);
  // Closing a closed window must do nothing. If the hook ran again, it would open another room and
  // the count would be 2.
  first->Close(WindowCloseReason::close);
  EXPECT_EQ(popups.OpenedWindowsCount(), 1u);
  EXPECT_EQ(popups.TopWindow(), popups.GetLastWindow<RoomWindow>());
  EXPECT_NE(popups.TopWindow(), first);
}

TEST_F(WindowsTest, MayCloseItselfInAnyOfItsEvents) {
  const auto room = Open();
  struct Closer : Object {
    explicit Closer(PopupController& popups) : popups(popups) {}
    void CloseTop() { popups.TopWindow()->Close(WindowCloseReason::unknown); }
    void Close(Ref<BaseWindow<>> window) { window->Close(WindowCloseReason::outside); }
    void HandlePressed(BaseWindow<>& dialog) { dialog.Close(WindowCloseReason::unknown); }
    // Relies on the new window being on top by the time the event is raised; otherwise the room
    // below would be closed.
    void HandleOpened(const std::string&, const Ref<BaseWindowArgs>&) { CloseTop(); }
    PopupController& popups;
  };
  const auto closer = Make<Closer>(popups);

  const auto whenShown = Make<RoomArgs>();
  whenShown->closesWhenShown = true;
  // Show returns the window even though it closed itself on the way, so a caller can't take a
  // returned window to be open.
  EXPECT_FALSE(popups.Show<RoomWindow>(whenShown)->IsAlive());

  const auto closing = Open();
  // The handler closes the same window again with another reason, from within its closing. The log
  // must keep one entry with the first reason, unknown.
  closing->onClose += {closer, &Closer::Close, Ref<BaseWindow<>>(closing)};
  closing->Close(WindowCloseReason::unknown);

  const auto args = Make<DialogWindowArgs>();
  // The handler closes the dialog before the dialog would do so itself, so "DialogWindow button"
  // must not follow in the log.
  args->Buttons = {{.Label = "Go", .ButtonCallback = {closer, &Closer::HandlePressed}}};
  DialogWindow::Show(args);
  app.test.StepFrame();
  app.finger.Tap("Go");

  // Added last, since from here on a window is closed as soon as it opens.
  popups.OnWindowOpenedEvent += {closer, &Closer::HandleOpened};
  Open();

  EXPECT_THAT(log->closed, testing::ElementsAre("RoomWindow unknown", "RoomWindow unknown",
                                                "DialogWindow unknown", "RoomWindow unknown"));
  EXPECT_EQ(popups.OpenedWindowsCount(), 1u);
  EXPECT_EQ(popups.TopWindow(), room);
  EXPECT_TRUE(IsSeen(*room));
}

TEST_F(WindowsTest, FaultsOfListenersCostNeitherStackNorCaller) {
  struct Broken : Object {
    void Fail() { throw std::runtime_error("a listener's fault"); }
  };
  const auto broken = Make<Broken>();
  // From here on opening and closing run into throwing listeners. The calls below expect no
  // exception, so one that got through to the caller would fail the test.
  popups.OnChangeStateEvent += {broken, &Broken::Fail};
  popups.OnWindowOpenedEvent += {broken, &Broken::Fail};
  popups.OnWindowClosedEvent += {broken, &Broken::Fail};
  const auto first = Open();
  const auto second = Open();
  second->onClose += {broken, &Broken::Fail};
  second->Close(WindowCloseReason::unknown);
  EXPECT_EQ(popups.TopWindow(), first);
  EXPECT_TRUE(IsSeen(*first));
  Open();
  popups.CloseAll(WindowCloseReason::outside);
  EXPECT_FALSE(popups.TopWindow());
}

TEST_F(WindowsTest, WindowThatCannotOpenLeavesTheStackWhole) {
  const auto room = Open();
  // Four ways to fail: an id without a template, a template without a window in it, a window of
  // another type than the one asked for, and arguments meant for another window. The room opened
  // before must come through them untouched.
  EXPECT_THROW(popups.Show("Prefabs/UI/Windows/Nowhere", Make<RoomArgs>()), NotFoundWindowObject);
  EXPECT_THROW(popups.Show("Prefabs/App/AppCanvas", Make<RoomArgs>()), NotFoundWindowScript);
  EXPECT_THROW(popups.Show(RoomWindow::WINDOW_ID, Make<RoomArgs>(), &typeid(DialogWindow)),
               IncorrectWindowTypeFound);
  EXPECT_THROW(popups.Show(RoomWindow::WINDOW_ID, Make<AlertArgs>()), std::invalid_argument);
  app.test.StepFrame();
  EXPECT_EQ(popups.OpenedWindowsCount(), 1u);
  EXPECT_EQ(popups.TopWindow(), room);
  EXPECT_TRUE(IsSeen(*room));
}

TEST_F(WindowsTest, EndsItsPartsFromTheLastAlsoIfItCannotOpen) {
  struct Part : Object {
    Part(std::string& ended, char name) : ended(ended), name(name) {}
    void Dispose() override {
      // Notes its name before b throws, so "cba" proves both that b's turn came and that a was
      // still ended after the fault.
      ended += name;
      if (name == 'b') {
        throw std::runtime_error("b is broken");
      }
    }
    std::string& ended;
    char name;
  };
  // The parts hold a reference to this string, so it is declared before the arguments that own
  // them and outlives them.
  std::string ended;
  const auto args = Make<RoomArgs>();
  args->parts = {Make<Part>(ended, 'a'), Make<Part>(ended, 'b'), Make<Part>(ended, 'c')};
  const auto room = popups.Show<RoomWindow>(args);
  EXPECT_EQ(ended, "");
  room->Close(WindowCloseReason::button);
  app.test.StepFrame();
  EXPECT_EQ(ended, "cba");
  // The same arguments and parts again. This time the parts end as part of the failed Show, with
  // no frame in between.
  args->fails = true;
  EXPECT_THROW(popups.Show<RoomWindow>(args), std::runtime_error);
  EXPECT_EQ(ended, "cbacba");
}

TEST_F(WindowsTest, OpeningAndClosingLeavesNothingBehind) {
  const auto cycle = [&] {
    Open();
    auto args = Make<DialogWindowArgs>();
    args->Buttons = {{.Label = "A"}, {.Label = "B", .ColorOfButton = DialogButtonsConfig::ButtonColors::RED}};
    DialogWindow::Show(args);
    app.test.StepFrame();
    popups.CloseAll(WindowCloseReason::outside);
    app.test.StepFrame();
  };
  // One round first, so that what is made once and then kept is already in the count. After that,
  // a single object left per round would show as 100.
  cycle();
  const auto before = LiveObjects();
  for (int i = 0; i < 100; ++i) {
    cycle();
  }
  EXPECT_EQ(LiveObjects(), before);
}

/// A list that counts how often it wakes.
class LightSleeper final : public Component {
 public:
  void Awake() override { ++woken; }
  // Static, because the test never holds an instance; it resets the count itself before the
  // rehearsal.
  static inline int woken = 0;

 private:
  // A row is only made when the list fills, so its picture is found only by looking into the
  // template.
  Template<SceneObject> _row{"_row"};
};

TEST_F(WindowsTest, ARehearsedWindowIsReadyAndHasNeverWoken) {
  // Both pictures are missing on purpose: the complaint in the log shows that each was looked for,
  // one in the window and one in the row template.
  Templates::Get().Define(RoomWindow::WINDOW_ID,
                          "<RoomWindow at='fill'><Image sprite='missing/in-window'/><LightSleeper>"
                          "<Template field='_row'><Image sprite='missing/in-row'/></Template>"
                          "</LightSleeper></RoomWindow>");
  const auto texts = [&] {
    std::string all;
    for (const auto& entry : app.test.log) {
      all += entry.text + "\n";
    }
    return all;
  };
  LightSleeper::woken = 0;
  EXPECT_THAT(texts(), testing::Not(testing::HasSubstr("missing/")));
  // The unknown id comes first and must not keep the next one from being rehearsed.
  Routine::Start(RehearseWindows({"Prefabs/UI/Windows/Unknown", RoomWindow::WINDOW_ID}));
  app.test.Advance(0.5);
  EXPECT_THAT(texts(), testing::HasSubstr("no picture missing/in-window"));
  EXPECT_THAT(texts(), testing::HasSubstr("no picture missing/in-row"));
  EXPECT_EQ(LightSleeper::woken, 0);
  EXPECT_EQ(popups.OpenedWindowsCount(), 0u);
}

TEST_F(WindowsTest, ARehearsedWindowDrawsNothingInTheFrameThatOpensIt) {
  Surface surface(Surface::Kind::OFFSCREEN, 1280, 720);
  Templates::Get().Define(
      RoomWindow::WINDOW_ID,
      "<RoomWindow at='fill'><Button field='_closeButton'/><Button field='_backButton'/>"
      "<Picture picture='sky/swords' size='38' at='left'/>"
      "<Picture picture='⚙️' size='22'/><Picture picture='sky/swords' size='92' at='right'/>"
      "<Text text='A room' outline='2' at='top'/>"
      "<Stack name='later' active='false'><Picture picture='🔔' size='30'/></Stack></RoomWindow>");
  // Steps a frame, paints it off the screen and returns how many drawings that frame had to make.
  const auto draw = [&] {
    app.test.StepFrame();
    surface.Draw([](Painter& painter) { Canvases::Get().Paint(painter); });
    return surface.LastFrame().drawings;
  };
  Routine::Start(RehearseWindows({RoomWindow::WINDOW_ID}));
  // Gives the rehearsal 30 painted frames to get its pictures and letters ready.
  for (int i = 0; i < 30; ++i) {
    draw();
  }
  const auto window = Open();
  // What it says wasn't known before.
  window->GetObject().GetBelow<Text>()->SetText("Of Lumi, 12 chairs");
  // This part was inactive in the template, so its picture too must have been prepared without
  // being seen.
  window->GetObject().Find("later")->SetActive(true);
  EXPECT_EQ(draw(), 0);
}

}  // namespace

COMPONENT(RoomWindow);
COMPONENT(LightSleeper);
