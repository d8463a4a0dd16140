#include "combat/panels/CombatPlayerView.h"
#include "combat/tutorial/TutorialCombatView.h"
#include "engine/ui/Button.h"
#include "engine/ui/PointerData.h"
#include "engine/ui/ShapeMask.h"
#include "player/tutorial/TutorialView.h"
#include "tests/session/WholeGame.h"
#include "ui/guide/ShapePointer.h"

namespace {

/// Somebody without an account is shown a fight.
class FirstFight : public WholeGame {
 protected:
  void SetUp() override {
    Preferences::Get().Delete("QuickAuth");
    Start();
    ASSERT_TRUE(test.RunFastUntil([&] {
      view = World::Get().Root().GetBelow<TutorialView>();
      return view && view->ClickHandler().GetObject().IsActive();
    }));
  }

  Ref<TutorialView> view;
};

TEST_F(FirstFight, WhatIsLitFollowsTheScreen) {
  const ShapePointer& shade = view->CombatOverlap();
  PointerData press;
  ASSERT_TRUE(test.RunFastUntil([&] {
    if (view->StartCombatButton().GetObject().IsActive()) {
      view->StartCombatButton().ClickedEvent();
    } else if (view->ClickHandler().GetObject().IsActive()) {
      view->ClickHandler().OnClickEvent(press);
    }
    return shade.GetObject().IsActive();
  }));
  const auto plates = view->CombatView().GetObject().AllBelow<CombatPlayerView>();
  ASSERT_EQ(plates.size(), 2u);
  for (const ScreenSize& screen : {ScreenSize{1280, 720}, {1800, 720}, {1280, 960}, {800, 600}}) {
    test.device.screen = screen;
    test.Advance(0.1);
    const Rect plate = plates[1]->GetRect().WorldRect();
    const auto holes = shade.GetObject().AllBelow<MaskShape>();
    const Vector2 nick{plate.Center().x, plate.Top() - plate.height / 6};
    EXPECT_TRUE(std::ranges::any_of(holes, [&](const auto& hole) { return hole->Covers(nick, 0.9f); }))
        << screen.width << "x" << screen.height;
  }
}

}  // namespace
