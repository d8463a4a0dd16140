/*
 * Checks that a tab bar and its pages keep in step: which view is active, when a page's mediator
 * is built and when it hears events. The fixture gives two of its three tabs a page, a mediator
 * paired with a view. Open sets up the bar, Choose moves it, and the tests read the views'
 * activity and two counters, one of mediators built and one of showings.
 */
#include <gmock/gmock.h>

#include "tests/engine/CanvasFixture.h"
#include "ui/tabs/TabPages.h"

namespace {

using testing::ElementsAre;

class PageEvents final : public AbstractMVCEvents {
 public:
  Event<> ChangedEvent;
};
using PageController = AbstractController<AbstractModel, PageEvents>;

class PageView final : public Component {
 public:
  void Awake() override { isAwake = true; }

  bool isAwake = false;
  int shown = 0;
};

class PageMediator final : public TabMediator<AbstractModel, PageEvents, PageController, PageView> {
 public:
  PageMediator(Ref<AbstractModel> model, Ref<PageEvents> events, Ref<PageController> controller, int* made)
      : TabMediator(std::move(model), std::move(events), std::move(controller)) {
    ++*made;
  }

 private:
  // Runs at each showing, not just the first, so it subscribes anew. ShowChange counts one for the
  // showing and one for each event heard, so a subscription left from an earlier showing would
  // push the count too high.
  void SetupView(const Ref<PageView>& view) override {
    Listen(Events(), &PageEvents::ChangedEvent, {this, &PageMediator::ShowChange});
    EXPECT_TRUE(view->isAwake);
    ShowChange();
  }
  void ShowChange() { ++View()->shown; }
};

// Ids aren't places in the bar: Choose(1) selects the second tab, whose id is 7.
enum Page : uint32_t { MEMBERS = 3, TREASURY = 7, CHRONICLE = 9 };

struct TabPagesTest : CanvasFixture {
  TabPagesTest() {
    pages->Add<PageMediator>(MEMBERS, views[0], controller, &made[0]);
    pages->Add<PageMediator>(TREASURY, views[1], controller, &made[1]);
  }
  // The first test has disposed of the pages by then, so Dispose has to bear a second call.
  ~TabPagesTest() override { pages->Dispose(); }

  void Open(std::optional<uint32_t> first) {
    pages->Init(root->GetBelow<TabBar>(),
                {Make<TabBarItemData<>>("Members", MEMBERS), Make<TabBarItemData<>>("Treasury", TREASURY),
                 Make<TabBarItemData<>>("Chronicle", CHRONICLE)},
                first);
  }
  void Choose(int tab) { root->GetBelow<TabBar>()->SelectByIndex(tab); }
  std::vector<bool> Seen() const {
    return {views[0]->GetObject().IsActive(), views[1]->GetObject().IsActive()};
  }

  Ref<SceneObject> root =
      Show("<Column at='top left'><TabBar/><PageView active='false'/><PageView active='false'/></Column>");
  std::vector<Ref<PageView>> views = root->AllBelow<PageView>(true);
  Ref<PageEvents> events = Make<PageEvents>();
  Ref<TabPages> pages = Make<TabPages>();
  Ref<PageController> controller = Make<PageController>(Make<AbstractModel>(nullptr), events);
  int made[2] = {};
};

TEST_F(TabPagesTest, OnlyTheOpenPageIsSeenAndHearsOfChanges) {
  Open(TREASURY);
  EXPECT_THAT(Seen(), ElementsAre(false, true));
  EXPECT_THAT(made, ElementsAre(0, 1)) << "made when it is first shown";
  EXPECT_TRUE(controller->IsRun());
  Choose(0);
  events->ChangedEvent();
  EXPECT_THAT(Seen(), ElementsAre(true, false));
  EXPECT_EQ(views[0]->shown, 2);
  EXPECT_EQ(views[1]->shown, 1);
  Choose(1);
  // Choosing the open tab again shows nothing anew: the count goes from 1 to 2, not to 3.
  Choose(1);
  EXPECT_EQ(views[1]->shown, 2);
  EXPECT_THAT(made, ElementsAre(1, 1));
  // Behind which nothing stands.
  Choose(2);
  EXPECT_THAT(Seen(), ElementsAre(false, false));

  Choose(0);
  pages->Hide();
  EXPECT_THAT(Seen(), ElementsAre(false, false));
  // The same tab as before Hide, yet it has to open its page again.
  Choose(0);
  EXPECT_THAT(Seen(), ElementsAre(true, false));
  pages->Dispose();
  EXPECT_TRUE(events->ChangedEvent.IsEmpty());
  Choose(1);
  EXPECT_EQ(views[1]->shown, 2);
}

TEST_F(TabPagesTest, AnUnknownTabOpensTheFirstAndNoneOpensNone) {
  Open(std::nullopt);
  EXPECT_THAT(Seen(), ElementsAre(false, false));
  Open(42);
  EXPECT_THAT(Seen(), ElementsAre(true, false));
}

}  // namespace

COMPONENT(PageView);
