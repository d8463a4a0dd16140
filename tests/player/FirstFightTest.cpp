/*
 * Starts the game without a kept sign-in, so that the tutorial comes up, and checks that the shade
 * over its first fight leaves the right places lit on screens of many shapes. SetUp waits until
 * the tutorial takes clicks; the test clicks on until the shade appears, then compares its holes
 * with the places of a player's plate and of the hinted cells.
 */
#include <fmt/format.h>

#include "combat/panels/CombatPlayerView.h"
#include "combat/tutorial/TutorialCombatView.h"
#include "engine/draw/Camera.h"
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
    // Has to precede Start, which would otherwise find the device's kept account.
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
  // The condition also acts: each try clicks whatever the tutorial offers, the fight's start
  // button first, until the shade is up.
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
  // The stone that is to be moved, and where to.
  std::vector<Ref<TurnHintCell>> cells;
  ASSERT_TRUE(test.RunFastUntil([&] {
    cells = view->CombatView().GetObject().AllBelow<TurnHintCell>();
    return cells.size() == 2;
  }));
  for (const ScreenSize& screen : {ScreenSize{1280, 720},
                                   {1800, 720},
                                   {1280, 960},
                                   {800, 600},
                                   {600, 900},
                                   {1080, 1920},
                                   {2160, 3840}}) {
    SCOPED_TRACE(fmt::format("{}x{}", screen.width, screen.height));
    test.device.screen = screen;
    // Lets the layout follow the new size before anything is measured.
    test.Advance(0.1);
    const auto holes = shade.GetObject().AllBelow<MaskShape>();
    const auto isLit = [&](Vector2 point) {
      return std::ranges::any_of(holes, [&](const auto& hole) { return hole->Covers(point, 0.9f); });
    };
    const Rect plate = plates[1]->GetRect().WorldRect();
    EXPECT_TRUE(isLit({plate.Center().x, plate.Top() - plate.height / 6}));
    for (const auto& cell : cells) {
      // Cells stand in the world and need the camera to give a screen point; the plate's rectangle
      // is used as it is.
      EXPECT_TRUE(isLit(Camera::Main()->ToScreen(cell->GetObject().Position())));
    }
  }
}

}  // namespace
