/*
 * Follows toasts through their life on a simulated clock: queueing, fading, moving up, being
 * refused, moving to another place and being stopped. Show hands a text to the controller, time is
 * advanced by hand, and Seen turns the views into strings such as "B 74" to compare. The times add
 * up within a test, so changing one step shifts the checks after it.
 */
#include <gmock/gmock.h>

#include "engine/ui/Text.h"
#include "tests/ui/TestApp.h"
#include "ui/GameTable.h"
#include "ui/toasts/ToastController.h"
#include "ui/toasts/ToastView.h"

namespace {

/// Three at once, each for 3 s, 74 apart; a slide-up takes 0.3 s.
struct ToastsTest : testing::Test {
  void Show(const std::string& text) { toasts.Show(ToastTheme::Info, text); }
  /// What is seen, from the top, with the place of each.
  std::vector<std::string> Seen() {
    std::vector<std::string> seen;
    for (const auto& view : toasts.GetObject().AllBelow<ToastView>()) {
      // Places further down have a negative y, so -74 reads as 74. The cast drops fractions, so a
      // toast less than one unit from its place already counts as there.
      const auto place = static_cast<int>(-view->GetRect().AnchoredPosition().y);
      seen.push_back(view->GetObject().AllBelow<Text>().back()->GetText() + " " + std::to_string(place));
    }
    return seen;
  }

  TestApp app;
  const Ref<SceneObject> shown = Templates::Get()
                                     .Parse(R"(
      <ToastController at="top" size="388 72" _elementSize="74">
        <Stack field="_container" at="fill"/>
        <Template field="_toastViewTemplate"><Toast/></Template>
        <Template field="_gameRawImageTemplate"><GameRawImage size="64"/></Template>
      </ToastController>)")
                                     ->Copy(&app.TopLayer());
  ToastController& toasts = *shown->Get<ToastController>();
};

TEST_F(ToastsTest, TheOldestLeavesAndTheOthersMoveUp) {
  for (const char* text : {"A", "B", "C", "D"}) {
    Show(text);
  }
  EXPECT_THAT(Seen(), testing::ElementsAre("A 0", "B 74", "C 148"));
  app.test.Advance(2.95);
  EXPECT_THAT(Seen(), testing::ElementsAre("A 0", "B 74", "C 148"));
  // 2.95 + 0.1 = 3.05 s, just past A's 3 s.
  app.test.Advance(0.1);
  Show("E");
  app.test.Advance(0.2);
  const auto moving = Seen();
  ASSERT_EQ(moving.size(), 2u) << "A has faded out, and nothing new comes while the rest moves";
  EXPECT_NE(moving[0], "B 0");
  app.test.Advance(0.1);
  EXPECT_THAT(Seen(), testing::ElementsAre("B 0", "C 74", "D 148"));
  // B came second, so it has a quarter of the time, and a tenth less for the one that waits: 0.68 s.
  app.test.Advance(0.55);
  EXPECT_EQ(Seen()[0], "B 0");
  // 0.55 + 0.45 = 1 s, which covers B's 0.68 s and the slide of 0.3 s after it.
  app.test.Advance(0.45);
  EXPECT_THAT(Seen(), testing::ElementsAre("C 0", "D 74", "E 148"));
  app.test.Advance(5);
  EXPECT_THAT(Seen(), testing::ElementsAre());
}

TEST_F(ToastsTest, AFightDropsThem) {
  GameTable::Get().GetToastRefusal = [] { return "CombatState: Process"; };
  Show("A");
  // Counted after the first refusal, so the comparison is about what B alone leaves behind.
  const auto before = LiveObjects();
  Show("B");
  // The refusal is lifted before time moves on, and still nothing appears: a refused toast is
  // dropped, not kept for later.
  GameTable::Get() = {};
  app.test.Advance(0.1);
  EXPECT_EQ(LiveObjects(), before);
  EXPECT_THAT(Seen(), testing::ElementsAre());
  EXPECT_THAT(app.test.log.back().text, testing::EndsWith("Toast Skip Reason: CombatState: Process"));
}

TEST_F(ToastsTest, AFightHasAPlaceOfItsOwnForThem) {
  const auto place = [&] {
    // A change of place shows in the rectangle once a frame has passed.
    app.test.StepFrame();
    return app.ToastController().GetRect().WorldRect();
  };
  const Rect usual = place();
  const auto open = [&] {
    return Templates::Get()
        .Parse(R"(<Stack with="ToastPlace" at="top left" x="6" y="106" size="300 0"/>)")
        ->Copy(&app.TopLayer());
  };
  const auto first = open();
  EXPECT_EQ(place(), Rect(6, usual.Top() - 104 - usual.height, 300, usual.height));
  // The next fight's scene is there before the last one's goes.
  const auto next = open();
  first->Destroy();
  EXPECT_EQ(place().x, 6);
  next->Destroy();
  EXPECT_EQ(place(), usual);
}

TEST_F(ToastsTest, StopAllMakesRoomAtOnce) {
  for (const char* text : {"A", "B", "C", "D"}) {
    Show(text);
  }
  app.test.Advance(2.9);
  toasts.StopAll();
  Show("E");
  // The stopped toasts may still be fading here, so only the last entry is certain; 0.3 s later
  // they must be gone, along with D, which was waiting.
  const auto seen = Seen();
  EXPECT_EQ(seen.back(), "E 0");
  app.test.Advance(0.3);
  EXPECT_THAT(Seen(), testing::ElementsAre("E 0"));
}

}  // namespace
