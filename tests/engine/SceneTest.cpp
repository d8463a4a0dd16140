/*
 * Checks the life of scene objects and components: small component classes write their hooks into
 * one shared string, which the tests compare word for word. The fixture serves as the clock's
 * source and moves time and the world on by one frame when a test asks for it. Originals are built
 * detached, where their hooks stay silent, and a copy placed under the world's root wakes at once.
 * Starts, updates and the removal of what was destroyed wait for the next frame.
 */
#include <gmock/gmock.h>

#include "engine/Clock.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "engine/scene/World.h"
#include "engine/Scheduler.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

namespace {

std::string heard;

class Label final : public Component {
 public:
  Authored<std::string> Text{"_text"};
  Event<> ClickedEvent;
};

class Panel final : public Component {
 public:
  void Awake() override { heard += GetObject().Name() + ":awake "; }
  void OnEnable() override { heard += "enable "; }
  void Start() override { heard += "start "; }
  void OnDisable() override { heard += "disable "; }
  void OnDestroy() override { heard += "destroy "; }
  // Destroys its own object in the middle of the label's event and still reads Title afterwards,
  // which relies on destroyed parts staying readable until they are removed at the end of a frame.
  void HandleClicked() {
    GetObject().Destroy();
    heard += Title->Text.Get();
  }

  Authored<Label> Title{"_title"};
  Template<Label> Row{"_row"};

 private:
  void Update() override { heard += "update "; }
};

/// Ends as it was: shows where it stood, and still wants to show something more.
class Farewell final : public Component {
 public:
  void Awake() override {
    if (GetObject().Name() == "host") {
      GetObject().Add<Panel>();
    }
    heard += "farewell ";
  }
  void OnDisable() override {
    heard += GetObject().Parent()->Name() + std::to_string(static_cast<int>(GetObject().Position().x)) + " ";
    // Comes while the object is being removed. The Panel on this new child never wakes, yet its
    // OnDestroy() writes the "destroy " that the test expects.
    SceneObject::New("late", &GetObject())->Add<Panel>();
  }
};

/// Not yet: hides its object as soon as it wakes.
class Shy final : public Component {
 public:
  void Awake() override { GetObject().SetActive(false); }
};

/// Repeats what others say, one of them at a time.
class Echo final : public Component {
 public:
  void Hear(Label& label) { Listen(label, &Label::ClickedEvent, {this, &Echo::Say, "own "}); }
  void Show(const Ref<Label>& label) {
    // Ends what ListenToData() subscribed, but not what Listen() did: after Show(second) the first
    // label still brings "own " and no longer "shown ".
    ForgetData();
    ListenToData(label, &Label::ClickedEvent, {this, &Echo::Say, "shown "});
  }

 private:
  void Say(std::string words) { heard += words; }
};

class SceneTest : public testing::Test, public ClockSource {
 protected:
  SceneTest() { heard.clear(); }
  int64_t SteadyMicros() override { return _now; }
  int64_t UtcMillis() override { return 0; }
  void Frame() {
    _now += 16'667;
    clock.BeginFrame();
    // Starts come before updates, so a component has started before its first update. Removal
    // comes last, so that what is destroyed during a frame stays usable until its end.
    world.StartDue();
    world.Update();
    scheduler.ResumeDue();
    world.LateUpdate();
    world.RemoveDestroyed();
  }
  Ref<SceneObject> MakePanel() {
    auto panel = SceneObject::NewDetached("panel");
    auto title = SceneObject::NewDetached("title");
    panel->Adopt(title);
    title->Add<Label>()->Text.SetText("hello");
    panel->Add<Panel>()->Title.SetObject(*title, {});
    return panel;
  }

  // Declared before the clock, so that it is already zero should the clock ask for the time while
  // it is made.
  int64_t _now = 0;
  Clock clock{*this};
  Scheduler scheduler;
  World world;
};

TEST_F(SceneTest, HooksComeInOrder) {
  auto original = MakePanel();
  EXPECT_EQ(heard, "");
  auto panel = original->Copy(&world.Root());
  EXPECT_EQ(heard, "panel:awake enable ");
  Frame();
  panel->SetActive(false);
  panel->SetActive(false);
  Frame();
  // Showing the panel again brings neither a second awake nor a second start. After Destroy() it
  // counts as dead at once and gets no further update.
  panel->SetActive(true);
  panel->Destroy();
  EXPECT_FALSE(panel->IsAlive());
  Frame();
  EXPECT_EQ(heard, "panel:awake enable start update disable enable disable destroy ");
}

TEST_F(SceneTest, ParentsComeFirstAndEachHookForAll) {
  auto original = SceneObject::NewDetached("above");
  original->Add<Panel>();
  auto below = SceneObject::NewDetached("below");
  original->Adopt(below);
  // Shy stands before the Panel and hides the object before the Panel's turn, so the Panel's awake
  // is put off. Shy itself wakes only once, so the later SetActive(true) lasts.
  below->Add<Shy>();
  below->Add<Panel>();
  auto copy = original->Copy(&world.Root());
  EXPECT_EQ(heard, "above:awake enable ");
  copy->Child(0).SetActive(true);
  EXPECT_EQ(heard, "above:awake enable below:awake enable ") << "what was due waits for the next activation";
  heard.clear();
  copy->SetActive(false);
  copy->SetActive(true);
  Frame();
  EXPECT_EQ(heard, "disable disable enable enable start start update update ");
}

TEST_F(SceneTest, AComponentAddedWhileAnotherWakesWakesAlone) {
  auto original = SceneObject::NewDetached("host");
  original->Add<Farewell>();
  original->Add<Label>();
  // Each Farewell adds its Panel while the components are being woken. That Panel wakes within
  // Add(), and the round under way must not wake it a second time.
  original->Add<Farewell>();
  original->Copy(&world.Root());
  EXPECT_EQ(heard, "host:awake enable farewell host:awake enable farewell ");
}

TEST_F(SceneTest, TheDestroyedKnowTheirPlaceUntilTheyAreRemoved) {
  auto parent = SceneObject::New("parent");
  parent->SetLocalPosition({100, 0});
  auto child = SceneObject::New("child", parent.Get());
  child->SetLocalPosition({20, 0});
  child->Add<Farewell>();
  heard.clear();
  child->Destroy();
  // 100 of the parent plus 20 of its own: the destroyed child still hangs on its parent. Only the
  // removal in the frame cuts that link.
  EXPECT_EQ(child->Position().x, 120);
  parent->Destroy();
  Frame();
  EXPECT_EQ(heard, "parent120 destroy ") << "what joins the dead never wakes";
  EXPECT_FALSE(child->Parent());
}

TEST_F(SceneTest, CopyRefersToItsOwnParts) {
  auto original = MakePanel();
  auto first = original->Copy(&world.Root())->Get<Panel>();
  first->Title->Text = "changed";
  auto second = first->GetObject().Copy(&world.Root())->Get<Panel>();
  second->Title->Text = "again";
  EXPECT_EQ(*first->Title->Text, "changed");
  EXPECT_EQ(&second->Title->GetObject(), &second->GetObject().Child(0));
}

TEST_F(SceneTest, ObjectMayEndItselfInItsOwnCall) {
  const auto before = LiveObjects();
  {
    auto panel = MakePanel()->Copy(&world.Root())->Get<Panel>();
    panel->Title->ClickedEvent += {panel, &Panel::HandleClicked};
    panel->Title->ClickedEvent();
    heard.clear();
    Frame();
    // Destroyed before its first frame, the panel gets neither start nor update. As the string was
    // emptied after the click, both words come from the frame and not from Destroy().
    EXPECT_EQ(heard, "disable destroy ");
    EXPECT_EQ(*panel->Title->Text, "hello");
    EXPECT_TRUE(panel->Title->ClickedEvent.IsEmpty());
  }
  EXPECT_EQ(LiveObjects(), before);
}

TEST_F(SceneTest, DestroyedChildrenAreGoneAtOnce) {
  auto parent = SceneObject::New("parent");
  for (int i = 0; i < 3; ++i) {
    SceneObject::New("row", parent.Get());
  }
  for (const auto& child : parent->Children()) {
    child->Destroy();
  }
  // No frame has run, yet only this row counts: destroyed children leave the list without waiting
  // for their removal.
  SceneObject::New("row", parent.Get());
  EXPECT_EQ(parent->ChildCount(), 1u);
}

TEST_F(SceneTest, PartsOfACoveredWindowAreFound) {
  const auto window = SceneObject::New("window");
  const auto row = SceneObject::New("row", window.Get());
  const auto label = SceneObject::New("label", row.Get())->Add<Label>();
  window->SetActive(false);
  // A search ignores whether its starting object or those above it are hidden, and minds only what
  // is hidden below. So the label is found from the window and from the row, while the search of
  // the whole world misses it.
  EXPECT_EQ(window->GetBelow<Label>(), label);
  EXPECT_EQ(row->AllBelow<Label>().size(), 1u);
  EXPECT_FALSE(world.Find<Label>());
  row->SetActive(false);
  EXPECT_FALSE(window->GetBelow<Label>());
  EXPECT_TRUE(window->AllBelow<Label>().empty());
  EXPECT_EQ(window->GetBelow<Label>(true), label);
}

TEST_F(SceneTest, AFaultNamesThePartThatIsMissingAndWhere) {
  const auto told = [](void (*use)(const SceneObject& object), const SceneObject& object) -> std::string {
    try {
      use(object);
    } catch (const NullReference& fault) {
      return fault.what();
    }
    return {};
  };
  const auto row = SceneObject::New("row", SceneObject::New("window").Get());
  const auto here = [](const SceneObject& object) { object.Get<CanvasGroup>()->SetInteractable(true); };
  const auto below = [](const SceneObject& object) { object.GetBelow<Button>()->Click(); };
  EXPECT_THAT(told(here, *row),
              testing::AllOf(testing::HasSubstr("CanvasGroup"), testing::EndsWith("window/row")));
  EXPECT_THAT(told(below, *row->Parent()),
              testing::AllOf(testing::HasSubstr("Button"), testing::EndsWith("window")));
  // Its search was in vain, too, but it is another reference that was empty.
  const auto harmless = [](const SceneObject& object) {
    object.Get<CanvasGroup>();
    Ref<CanvasGroup>()->SetInteractable(true);
  };
  EXPECT_THAT(told(harmless, *row), testing::HasSubstr("; the latest search there found no CanvasGroup at "));
}

TEST_F(SceneTest, PlaceInTheWorldIsKept) {
  auto parent = SceneObject::New("parent");
  parent->SetLocalPosition({10, 0, 0});
  // The child's offset from the parent is (-7, 4). Turned back by a quarter and divided by the
  // scale, it measures 2 and 3.5 in the parent's terms. The turn brings rounding into x and y,
  // while z stays exact.
  parent->SetLocalScale({-2, 2, 1});
  parent->SetLocalRotation(90);
  auto child = SceneObject::New("child");
  child->SetPosition({3, 4, 5});
  child->SetParent(parent.Get(), SceneObject::Keep::WORLD);
  EXPECT_NEAR(child->Position().x, 3, 1e-4);
  EXPECT_NEAR(child->Position().y, 4, 1e-4);
  EXPECT_EQ(child->Position().z, 5);
}

TEST_F(SceneTest, SubscriptionsEndWithTheComponentOrItsData) {
  const auto echo = SceneObject::New("echo")->Add<Echo>();
  const auto first = SceneObject::New("first")->Add<Label>();
  const auto second = SceneObject::New("second")->Add<Label>();
  Frame();
  const int references = first->RefCount();
  echo->Hear(*first);
  echo->Show(first);
  first->ClickedEvent();
  EXPECT_EQ(std::exchange(heard, {}), "own shown ");
  echo->Show(second);
  first->ClickedEvent();
  second->ClickedEvent();
  EXPECT_EQ(std::exchange(heard, {}), "own shown ");
  echo->GetObject().Destroy();
  Frame();
  // The component is removed but still held here. Subscribing through it must do nothing: no words
  // are heard, and the label's reference count is back where it began.
  echo->Hear(*first);
  echo->Show(second);
  first->ClickedEvent();
  second->ClickedEvent();
  EXPECT_EQ(heard, "");
  EXPECT_EQ(first->RefCount(), references);
}

}  // namespace

COMPONENT(Label);
COMPONENT(Panel);
COMPONENT(Farewell);
COMPONENT(Shy);
COMPONENT(Echo);
