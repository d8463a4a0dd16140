/*
 * Checks when a data renderer listens, announces and draws, by letting MedalView write its
 * callbacks into one string. Setting data swaps the subscription and raises the event at once,
 * while drawing waits for the next frame unless immediate validation is on. Take empties the
 * string, so an expectation covers only what happened since the one before.
 */
#include <gmock/gmock.h>

#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "protocol/DicAssets.pb.h"
#include "ui/renderers/AbstractDataRenderer.h"

namespace {

/// Equal by its name.
class Medal final : public Object {
 public:
  explicit Medal(std::string_view name) : Name(name) {}
  // Makes two separate medals of one name count as the same data, which SetData then ignores.
  friend bool operator==(const Medal& a, const Medal& b) { return a.Name == b.Name; }
  std::string Name;
};

class MedalView final : public AbstractDataRenderer<Ref<Medal>> {
 public:
  std::string log;
  bool isImmediate = false;
  void Touch() { InvalidateProperties(); }

 protected:
  static std::string NameOf(const Ref<Medal>& medal) { return medal ? medal->Name : "none"; }
  void HandleDataChanged() override { log += "draw " + NameOf(Data()) + ";"; }
  // Uses the medal unchecked: for null data the base class makes no call, as the expected logs
  // show.
  void StartListenEvents(const Ref<Medal>& medal) override { log += "+" + medal->Name + ";"; }
  void StopListenEvents(const Ref<Medal>& medal) override { log += "-" + medal->Name + ";"; }
  bool ValidateDataImmediately() const override { return isImmediate; }
};

struct DataRendererTest : testing::Test {
  DataRendererTest() {
    view = SceneObject::New("View")->Add<MedalView>();
    // Goes into the same string, so its order among the callbacks is checked too.
    view->DataChangedEvent += Callback<void()>([this] { view->log += "changed;"; });
  }
  std::string Take() { return std::exchange(view->log, {}); }
  std::string NextFrame() {
    test.StepFrame();
    return Take();
  }

  TestEngine test;
  Ref<MedalView> view;
};

TEST_F(DataRendererTest, DrawsOnceAFrameHoweverOftenItChanges) {
  EXPECT_EQ(NextFrame(), "draw none;");
  const auto a = Make<Medal>("a");
  view->SetData(a);
  view->SetData(Make<Medal>("a"));
  EXPECT_EQ(view->Data(), a) << "an equal one changes nothing";
  view->SetData(Make<Medal>("b"));
  view->SetData(nullptr);
  // The second "a" left no trace, "b" replaced "a" with "-a;+b;", and null only ended the
  // listening to "b".
  EXPECT_EQ(Take(), "+a;changed;-a;+b;changed;-b;changed;");
  EXPECT_EQ(NextFrame(), "draw none;");
  view->Touch();
  // Invalid properties alone are not changed data, so HandleDataChanged isn't called.
  EXPECT_EQ(NextFrame(), "");
}

TEST_F(DataRendererTest, RestsWhileItIsHidden) {
  view->SetData(Make<Medal>("a"));
  view->GetObject().SetActive(false);
  EXPECT_EQ(NextFrame(), "+a;changed;-a;");
  view->SetData(Make<Medal>("b"));
  EXPECT_EQ(NextFrame(), "changed;");
  view->GetObject().SetActive(true);
  EXPECT_EQ(NextFrame(), "+b;draw b;");
  view->isImmediate = true;
  view->GetObject().SetActive(false);
  view->SetData(Make<Medal>("c"));
  // Hiding gave "-b;". Immediate validation then draws inside SetData, even while hidden and
  // before the event.
  EXPECT_EQ(Take(), "-b;draw c;changed;");
}

TEST_F(DataRendererTest, DrawsNoMoreOnceDestroyed) {
  view->SetData(Make<Medal>("a"));
  Take();
  view->GetObject().Destroy();
  // Destroying ends the listening and clears the data with an event, but draws nothing.
  EXPECT_EQ(NextFrame(), "-a;changed;");
  EXPECT_TRUE(view->IsDisposed());
  EXPECT_EQ(view->Data(), nullptr);
}

class Plain final : public Object {};

TEST(SameData, ComparesWhatIsMeant) {
  const auto row = [](const char* path) {
    auto made = std::make_shared<protocol::dic::AssetDic>();
    made->set_path(path);
    return made;
  };
  EXPECT_TRUE(SameData(row("a"), row("a")));
  EXPECT_FALSE(SameData(row("a"), row("b")));
  EXPECT_FALSE(SameData(row("a"), std::shared_ptr<protocol::dic::AssetDic>()));
  // Plain has no equality of its own, so two objects differ even with nothing to tell them apart.
  EXPECT_FALSE(SameData(Make<Plain>(), Make<Plain>()));
}

}  // namespace

COMPONENT(MedalView);
