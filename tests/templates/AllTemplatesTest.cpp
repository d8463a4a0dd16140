/*
 * Copies templates and samples into a scene and compares what comes of it: lists of mistakes,
 * places of rectangles, pixels and numbers of live objects. Each test makes its own TestEngine
 * before it touches a template or an object. IsChosen narrows the work to some names in every test
 * but the pixel comparison, which goes through the samples whatever the environment says.
 * FindOverflow walks down a tree, takes rectangles from PlaceIn and names what sticks out with
 * PathOf.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <string_view>

#include "engine/Log.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/gallery/Samples.h"
#include "tests/gallery/Stage.h"

namespace {

// Applies to each side on its own: in a room that starts at 0, a child at -0.6 passes and one at
// -1.5 is reported.
constexpr float TOLERANCE = 1;

/// Those whose name contains `TEMPLATES` of the environment, or all.
bool IsChosen(std::string_view name) {
  // The result is null when the variable isn't set, and that chooses every name. The comparison
  // minds upper and lower case.
  const char* part = std::getenv("TEMPLATES");
  return !part || name.find(part) != std::string_view::npos;
}

std::string PathOf(const SceneObject& object) {
  // Climbs to the object without a parent, so a label in a row of the canvas reads like
  // "Canvas/Row/Label".
  return (object.Parent() ? PathOf(*object.Parent()) + "/" : "") + object.Name();
}

/// The child's rectangle as its parent sees it, from the parent's pivot.
Rect PlaceIn(const SceneObject& child) {
  const Rect own = const_cast<SceneObject&>(child).GetRect().LocalRect();
  const Vector3 position = child.LocalPosition();
  // The own rectangle counts from the child's pivot, and the position moves it into the parent's
  // terms: x -50 and width 100 at position 30 reach from -20 to 80. Scale and rotation are not
  // taken into account.
  return {own.x + position.x, own.y + position.y, own.width, own.height};
}

/// Lists the children that reach out of the parent that lays them out, and texts that reach out of whatever
/// they stand on, unless it cuts them off or lets them scroll.
void FindOverflow(SceneObject& parent, std::vector<std::string>& found) {
  const BoxStyle& style = parent.GetRect().Style();
  const Rect room = parent.GetRect().LocalRect();
  // Under NONE and STACK the children may stick out, unless they are texts.
  const bool isLine = style.layout != LayoutKind::NONE && style.layout != LayoutKind::STACK;
  for (const auto& child : parent.Children()) {
    // This also skips whatever is below the inactive child.
    if (!child->IsActive()) {
      continue;
    }
    const Rect place = PlaceIn(*child);
    // Floating frees a child from its parent's line, but a text has to fit even then.
    const bool mustFit = (isLine && !child->GetRect().Style().isFloating) || child->Get<Text>();
    if (mustFit && !style.clips &&
        (place.x < room.x - TOLERANCE || place.Right() > room.Right() + TOLERANCE ||
         place.y < room.y - TOLERANCE || place.Top() > room.Top() + TOLERANCE)) {
      found.push_back(PathOf(*child) + ": " + testing::PrintToString(place.width) + " x " +
                      testing::PrintToString(place.height) + " in " + testing::PrintToString(room.width) +
                      " x " + testing::PrintToString(room.height));
    }
    // Goes on below children that fit, that overflow and that are clipped alike. Each object is
    // measured against its direct parent only, so clipping higher up excuses nothing further down.
    FindOverflow(*child, found);
  }
}

TEST(AllTemplates, AreWithoutMistakes) {
  TestEngine engine;
  // The found objects aren't used; the lookups come first so that the mistakes they bring up are
  // in the list read below.
  for (const std::string& path : Templates::Get().Paths()) {
    if (IsChosen(path)) {
      Templates::Get().FindObject(path);
    }
  }
  std::string mistakes;
  for (const TemplateMistake& mistake : Templates::Get().Mistakes()) {
    mistakes += mistake.ToString() + "\n";
  }
  EXPECT_EQ(mistakes, "");
}

TEST(AllTemplates, FitTheirContent) {
  TestEngine engine;
  // Such as a picture that isn't there.
  std::string complaints;
  // Hooked up before the first sample is copied, so warnings and errors from copying and from the
  // frames count too.
  Log::WrittenEvent() +=
      [&](const Log::Entry& entry) { complaints += entry.kind == Log::Kind::INFO ? "" : entry.text + "\n"; };
  auto canvas = SceneObject::New("Canvas");
  canvas->Add<Canvas>();
  for (const Sample& sample : Sample::All()) {
    if (!IsChosen(sample.Name())) {
      continue;
    }
    const auto original = sample.Original();
    ASSERT_TRUE(original) << sample.Name();
    if (!original->HasRect()) {
      continue;
    }
    auto shown = original->Copy(canvas.Get());
    engine.StepFrame();
    std::vector<std::string> overflow;
    FindOverflow(*shown, overflow);
    EXPECT_THAT(overflow, testing::ElementsAre()) << sample.Name();
    shown->Destroy();
  }
  EXPECT_EQ(complaints, "");
  Log::WrittenEvent().Clear();
}

TEST(AllTemplates, LookTheSameWithoutAGraphicsCard) {
  TestEngine engine;
  engine.device.screen = {640, 360};
  Surface surface(Surface::Kind::OFFSCREEN, 640, 360);
  for (const Sample& sample : Sample::All()) {
    const auto original = sample.Original();
    if (!original->HasRect() && !sample.Name().starts_with("Sky")) {
      // Other worlds need a game.
      continue;
    }
    const auto stage = ShowSample(*original, engine, surface);
    // EXPECT_TRUE on the comparison keeps a failure from printing both pixel arrays.
    EXPECT_TRUE(surface.Screenshot(true).pixels == surface.Screenshot(false).pixels) << sample.Name();
    stage->Destroy();
    engine.StepFrame();
  }
}

TEST(AllTemplates, LeaveNothingBehind) {
  TestEngine engine;
  auto canvas = SceneObject::New("Canvas");
  canvas->Add<Canvas>();
  for (const Sample& sample : Sample::All()) {
    if (!IsChosen(sample.Name())) {
      continue;
    }
    const auto original = sample.Original();
    const auto cycle = [&] {
      auto shown = original->Copy(original->HasRect() ? canvas.Get() : nullptr);
      engine.Advance(0.1);
      shown->Destroy();
      // Motions that nobody has stopped hold their objects until they end.
      engine.StepFrame(5);
    };
    // The first round is not counted, so what is made once and then kept isn't taken for a leak.
    // After that, one object lost per round would show as a difference of 2.
    cycle();
    const auto before = LiveObjects();
    cycle();
    cycle();
    EXPECT_EQ(LiveObjects(), before) << sample.Name();
  }
}

TEST(AllTemplates, GoWithTheirLanguage) {
  TestEngine engine;
  const auto cycle = [&] {
    for (const std::string& path : Templates::Get().Paths()) {
      if (IsChosen(path)) {
        Templates::Get().FindObject(path);
      }
    }
    Templates::Get().SetTranslator({});
    // Motions without parts end in the next frame.
    engine.StepFrame();
  };
  cycle();
  const auto before = LiveObjects();
  cycle();
  EXPECT_EQ(LiveObjects(), before) << "an original is never told to end, so it must not hold itself";
}

}  // namespace
