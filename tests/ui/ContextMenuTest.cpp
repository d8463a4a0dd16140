/*
 * Exercises the context menu controller with a small menu whose template the fixture defines:
 * where it is placed, what closes it and what happens to the press that does. The text given to
 * Show becomes the name of the menu's object, and by that name Log records which menu was hidden.
 * Log also counts the presses that reach a button lying elsewhere on the screen. Open shows a menu
 * and lets 0.2 seconds pass before the test goes on.
 */
#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "tests/ui/TestApp.h"
#include "ui/canvas/ContextMenu.h"
#include "ui/guide/GuideTargets.h"
#include "ui/windows/PopupController.h"

namespace {

class SmallMenu final : public Component, public IContextMenu<std::string>, public IPointerClickHandler {
 public:
  void Show(const std::string& name) override { GetObject().SetName(name); }
  SceneObject& MenuObject() override { return GetObject(); }
  Vector2 MenuSize() const override { return {200, 300}; }
  void OnPointerClick(PointerData&) override { ++clicks; }

  int clicks = 0;
};

struct ContextMenuTest : testing::Test {
  ContextMenuTest() {
    // Has to be defined before the first Show; the size repeats MenuSize().
    Templates::Get().Define("Prefabs/UI/ContextMenu/ItemsContextMenu", "<SmallMenu size='200 300'/>");
    menus.ContextMenuHideEvent += {log, &Log::HandleHidden};
    button->ClickedEvent += {log, &Log::HandlePressed};
    app.test.StepFrame();
  }
  ~ContextMenuTest() override {
    // GuideTargets outlives the test, so the predicate goes back to one that matches nothing.
    GuideTargets::Get().PointsInto = [](const SceneObject&) { return false; };
  }

  Ref<SmallMenu> Open(const char* name = "Sword", Vector2 point = {400, 400}) {
    auto menu = menus.Show<SmallMenu>(ContextMenuId::Items, name, point);
    app.test.Advance(0.2);
    return menu;
  }

  struct Log : Object {
    void HandleHidden(IBaseContextMenu& menu) { hidden.push_back(menu.MenuObject().Name()); }
    void HandlePressed() { ++presses; }
    std::vector<std::string> hidden;
    int presses = 0;
  };
  // Declared first, because menus and button are initialised from it and members are built in the
  // order of declaration.
  TestApp app;
  ContextMenuController& menus = app.ContextMenuController();
  Ref<Log> log = Make<Log>();
  Ref<Button> button = Templates::Get()
                           .Parse("<Stack at='fill'><Button at='top right' size='100'/></Stack>")
                           ->Copy(&app.TopLayer())
                           ->GetBelow<Button>();
};

TEST_F(ContextMenuTest, StandsWholeOnTheScreen) {
  app.test.device.screen = {1920, 1080};
  app.test.StepFrame();
  struct Case {
    Vector2 point, place;
  };
  // The places fit a menu held by its centre and drawn at 1.5 times its size, 300 by 450. Half of
  // that is 150 and 225, so the centre stays between {150, 225} and {1920 - 150, 1080 - 225} =
  // {1770, 855}.
  for (const Case& each :
       {Case{{5, 5}, {150, 225}}, Case{{900, 500}, {900, 500}}, Case{{1900, 1079}, {1770, 855}}}) {
    const Vector3 place = Open("Sword", each.point)->GetObject().Position();
    EXPECT_NEAR(place.x, each.place.x, 0.01);
    EXPECT_NEAR(place.y, each.place.y, 0.01);
  }
}

TEST_F(ContextMenuTest, APressElsewhereOnlyClosesIt) {
  const auto menu = Open();
  app.finger.Tap(*menu);
  EXPECT_EQ(menu->clicks, 1);
  EXPECT_TRUE(menu->IsAlive());
  app.finger.Tap(*button);
  EXPECT_FALSE(menu->IsAlive());
  // The press that closed the menu isn't passed on to the button; the next one is.
  EXPECT_EQ(log->presses, 0);
  app.finger.Tap(*button);
  EXPECT_EQ(log->presses, 1);
}

TEST_F(ContextMenuTest, TheSecondOfTwoQuickPressesOnAnEntryHitsNothingBelow) {
  const auto windows = app.PopupController().TryGetLayer(LayerId::Default);
  // Moves the button into the window layer. The menu then opens at the button's own point, so one
  // place has both, the menu above.
  button->GetObject().SetParent(&windows->GetObject(), SceneObject::Keep::LOCAL);
  app.test.StepFrame();
  const Vector2 place = Finger::PointOf(*button);
  const auto menu = Open("Sword", place);
  app.finger.Tap(place);
  EXPECT_EQ(menu->clicks, 1);
  menus.ForceHide();
  // The menu is already gone, yet a press this soon is swallowed. Half a second later the same
  // press gets through.
  app.finger.Tap(place);
  EXPECT_EQ(log->presses, 0);
  app.test.Advance(0.5);
  app.finger.Tap(place);
  EXPECT_EQ(log->presses, 1);
}

TEST_F(ContextMenuTest, OneOfAnotherKindLeavesNothingBehind) {
  // This template has no SmallMenu in it, so Show fails after copying it; the number of buttons in
  // the world tells whether the copy was left over.
  Templates::Get().Define("Prefabs/UI/ContextMenu/UsersContextMenu", "<Stack with='Button' size='99'/>");
  const auto buttons = [] { return World::Get().Root().AllBelow<Button>().size(); };
  const size_t before = buttons();
  EXPECT_THROW(menus.Show<SmallMenu>(ContextMenuId::Users, "Aurelian", {400, 400}), NullReference);
  EXPECT_EQ(buttons(), before);
}

TEST_F(ContextMenuTest, AnotherOneTakesItsPlace) {
  const auto first = Open("Sword");
  // The request is still pending when the next menu opens, and must not carry over to it.
  menus.RequestHide();
  const auto second = Open("Shield");
  EXPECT_FALSE(first->IsAlive());
  EXPECT_TRUE(second->IsAlive()) << "the request was meant for the first";
  EXPECT_THAT(log->hidden, testing::ElementsAre("Sword"));
}

TEST_F(ContextMenuTest, StaysWhileTheGuidePointsIntoIt) {
  auto& guide = GuideTargets::Get();
  // The guide points at whatever is named "Sword", which is the name Open gives by default.
  guide.PointsInto = [](const SceneObject& object) { return object.Name() == "Sword"; };
  guide.IsTransparent = [] { return true; };
  const auto menu = Open();
  app.finger.Tap(*button);
  guide.TargetAchievedStartEvent();
  app.test.Advance(0.1);
  EXPECT_TRUE(menu->IsAlive());
  guide.IsTransparent = [] { return false; };
  app.finger.Tap(*button);
  EXPECT_TRUE(menu->IsAlive());
  const auto other = Open("Shield");
  app.finger.Tap(*button);
  EXPECT_FALSE(other->IsAlive()) << "it points at something else";
  const auto next = Open();
  guide.TargetAchievedStartEvent();
  app.test.Advance(0.1);
  EXPECT_TRUE(next->IsAlive()) << "nobody has pressed beside this one";
}

}  // namespace

COMPONENT(SmallMenu);
