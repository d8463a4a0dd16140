/*
 * Tests the tab bar by finger, by arrow and by code, including handlers that change the bar while
 * it reports a change. Tabs are shared records that a test keeps, while their views belong to the
 * bar and are looked up again at each use. Open builds the bar and notes the title of the selected
 * tab at every change. Geometry is read only after the engine has had time to finish its
 * movements.
 */
#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"
#include "tests/engine/CanvasFixture.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/tabs/TabBar.h"

namespace {

using testing::ElementsAre;

struct TabBarTest : CanvasFixture {
  void Open(std::string_view xml) {
    bar = Show(xml)->GetBelow<TabBar>();
    bar->ChangeEvent += Callback<void()>([this] {
      // A change may also come when nothing is selected, for instance from an empty bar; it adds
      // no title.
      if (const auto item = bar->SelectedItem()) {
        changes.push_back(item->Title);
      }
      // The function is taken out before it runs, so a selection made inside it can't call it
      // again.
      if (const auto then = std::exchange(onChange, nullptr)) {
        then();
      }
    });
  }
  /// Tabs with these titles.
  static std::vector<Ref<TabBarItemData<int>>> Tabs(const std::vector<std::string>& titles) {
    std::vector<Ref<TabBarItemData<int>>> tabs;
    for (const std::string& title : titles) {
      // The values are 0, 10, 20 and so on, so that a value can't be mistaken for an index.
      tabs.push_back(Make<TabBarItemData<int>>(title, static_cast<int>(tabs.size()) * 10));
    }
    return tabs;
  }
  // Asked for anew each time, because Init may replace the views.
  std::vector<Ref<ITabBarItemView>> Views() const { return bar->GetObject().AllBelow<ITabBarItemView>(); }
  SceneObject& View(size_t index) const { return Views().at(index)->GetSceneObject(); }
  Ref<Button> Arrow(size_t index) const { return bar->GetObject().AllBelow<Button>().at(index); }

  Ref<TabBar> bar;
  std::vector<std::string> changes;
  std::function<void()> onChange;
};

TEST_F(TabBarTest, FingerSelectsTabsAndArrowsStepThroughThem) {
  Open("<Row at='top left'><TabBar arrows='true'/></Row>");
  // Equal titles are still two tabs.
  bar->Init(Tabs({"Bag", "Chest", "Bag"}));
  // With true the selection isn't reported: no title is noted for it.
  bar->SelectByIndex(0, true);
  engine.StepFrame();
  EXPECT_FALSE(Arrow(0)->IsInteractable());

  finger.Tap(Finger::PointOf(View(2)));
  EXPECT_EQ(bar->SelectedIndex(), 2);
  EXPECT_FALSE(Arrow(1)->IsInteractable());
  // The last tab is selected and this arrow is off, so the tap does nothing. The other arrow then
  // goes from 2 to 1, and tapping the tab that is already selected reports "Chest" once more.
  finger.Tap(*Arrow(1));
  finger.Tap(*Arrow(0));
  EXPECT_EQ(bar->SelectedIndex(), 1);
  finger.Tap(Finger::PointOf(View(1)));
  EXPECT_THAT(changes, ElementsAre("Bag", "Chest", "Chest"));
  EXPECT_TRUE(Views()[1]->Selected());
  EXPECT_FALSE(Views()[2]->Selected());
}

TEST_F(TabBarTest, SelectorStandsUnderTheSelectedTab) {
  Open("<Row at='top left'><TabBar/></Row>");
  // The third round fills the bar with two tabs while index 2 is selected, which by then no longer
  // exists.
  for (const int index : {0, 2, 1}) {
    if (index == 1) {
      // The selector outlives the tabs that it stood on.
      bar->Init(Tabs({"Longer than before", "Longer"}));
    } else if (index == 0) {
      bar->Init(Tabs({"One", "Two", "Three"}));
    }
    bar->SelectByIndex(index);
    engine.Advance(1);
    const Rect tab = Place(View(static_cast<size_t>(index)));
    // The selector is the first child of the selected view and sticks out by 15 on both sides,
    // hence 30 more in width.
    const Rect selector = Place(View(static_cast<size_t>(index)).Child(0));
    EXPECT_NEAR(selector.x, tab.x - 15, 0.1);
    EXPECT_NEAR(selector.width, tab.width + 30, 0.1);
    EXPECT_NEAR(selector.y, tab.y, 0.1);
  }
}

TEST_F(TabBarTest, SelectedTabComesIntoView) {
  Open("<Row at='top left' width='300'><TabBar/></Row>");
  bar->Init(Tabs({"First of all", "Second one", "Third of them", "Fourth", "Fifth and last"}));
  const auto view = Place(bar->GetObject().GetBelow<ScrollArea>()->GetObject());
  EXPECT_LE(view.Right(), 300.1);
  const auto select = [&](int index) {
    bar->SelectByIndex(index);
    engine.Advance(1);
    return Place(View(static_cast<size_t>(index)));
  };
  // A tab moves only as far as needed: one beyond the right edge ends flush with that edge, and
  // one beyond the left edge starts flush with the left.
  EXPECT_NEAR(select(4).Right(), view.Right(), 0.1);
  EXPECT_NEAR(select(1).x, view.x, 0.1);
  const float before = Place(View(0)).x;
  EXPECT_GE(select(2).x, view.x);
  EXPECT_EQ(Place(View(0)).x, before) << "a tab that is seen moves nothing";
}

TEST_F(TabBarTest, RecordsFindTheirTabsAndBadges) {
  Open("<Row at='top left'><TabBar/></Row>");
  // Selecting is allowed before there are any tabs; once they are filled in, the first one is
  // selected.
  bar->SelectByIndex(0);
  const auto tabs = Tabs({"Gifts", "Letters"});
  bar->Init(tabs);
  EXPECT_EQ(bar->GetItem<int>(10), tabs[1]);
  // No tab has the value 11, so the result is null.
  EXPECT_EQ(bar->GetItem<int>(11), nullptr);
  EXPECT_EQ(bar->SelectedItem(), tabs[0]);

  const auto badge = [&] { return View(1).GetBelow<CounterAutoHide>(); };
  EXPECT_FALSE(badge());
  // The badge follows the record without another Init. It is there only for a count above 0, and
  // 100 is shortened to "99+".
  tabs[1]->SetCount(5);
  EXPECT_EQ(badge()->GetBelow<Text>()->GetText(), "5");
  tabs[1]->SetCount(100);
  EXPECT_EQ(badge()->GetBelow<Text>()->GetText(), "99+");
  tabs[1]->SetCount(0);
  EXPECT_FALSE(badge());
  EXPECT_THAT(changes, ElementsAre());
}

TEST_F(TabBarTest, ChangeHandlerMayFillOrCloseTheBar) {
  Open("<Row at='top left'><TabBar arrows='true'/></Row>");
  bar->Init(Tabs({"A", "B", "C"}));
  // When the handler returns, SelectByIndex(2) goes on with a bar that has a single tab. That tab
  // is both first and last, so both arrows are off.
  onChange = [this] {
    bar->Init(Tabs({"D"}));
    bar->SelectByIndex(0, true);
  };
  bar->SelectByIndex(2);
  EXPECT_FALSE(Arrow(0)->IsInteractable());
  EXPECT_FALSE(Arrow(1)->IsInteractable());
  onChange = [this] { bar->Init(Tabs({})); };
  bar->SelectByIndex(0);
  bar->Init(Tabs({"E", "F"}));
  onChange = [this] { bar->GetObject().Destroy(); };
  engine.StepFrame();
  finger.Tap(Finger::PointOf(View(1)));
  // Time goes on after the bar is gone, so that a movement begun by the tap would still have its
  // turn.
  engine.Advance(1);
  EXPECT_FALSE(bar->IsAlive());
}

TEST_F(TabBarTest, LeavesNothingBehind) {
  // These records outlive every bar, so a view that stayed subscribed to one of them would be
  // counted.
  const auto tabs = Tabs({"A", "B", "C"});
  const auto original = Templates::Get().Parse("<Row at='top left'><TabBar arrows='true'/></Row>");
  const auto cycle = [&](int i) {
    const auto shown = CopyOf(original, canvas.Get());
    shown->GetBelow<TabBar>()->Init(tabs);
    shown->GetBelow<TabBar>()->SelectByIndex(i % 3);
    // From 0 to 0.99 s, so that the bar is destroyed at many different points of its movement.
    engine.Advance(0.01 * i);
    shown->Destroy();
    engine.StepFrame();
  };
  // One cycle runs before the count, so that things made only once are already there.
  cycle(0);
  const auto before = LiveObjects();
  for (int i = 0; i < 100; ++i) {
    cycle(i);
  }
  EXPECT_EQ(LiveObjects(), before);
}

}  // namespace
