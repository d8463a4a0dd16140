#include <gmock/gmock.h>

#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "tests/gallery/Samples.h"

namespace {

constexpr float TOLERANCE = 1;

std::string PathOf(const SceneObject& object) {
  return (object.Parent() ? PathOf(*object.Parent()) + "/" : "") + object.Name();
}

/// Lists the children that are larger than the parent that lays them out, unless that one cuts them off or
/// lets them scroll.
void FindOverflow(SceneObject& parent, std::vector<std::string>& found) {
  const BoxStyle& style = parent.GetRect().Style();
  const Vector2 room = parent.GetRect().Size();
  const bool laysOut = style.layout != LayoutKind::NONE && style.layout != LayoutKind::STACK;
  for (const auto& child : parent.Children()) {
    if (!child->IsActive()) {
      continue;
    }
    const Vector2 size = child->GetRect().Size();
    if (laysOut && !style.clips && !child->GetRect().Style().isFloating &&
        (size.x > room.x + TOLERANCE || size.y > room.y + TOLERANCE)) {
      found.push_back(PathOf(*child) + " is " + testing::PrintToString(size.x) + " x " +
                      testing::PrintToString(size.y) + " in " + testing::PrintToString(room.x) + " x " +
                      testing::PrintToString(room.y));
    }
    FindOverflow(*child, found);
  }
}

TEST(AllTemplates, AreWithoutMistakes) {
  TestEngine engine;
  for (const std::string& path : Templates::Get().Paths()) {
    Templates::Get().FindObject(path);
  }
  std::string mistakes;
  for (const TemplateMistake& mistake : Templates::Get().Mistakes()) {
    mistakes += mistake.ToString() + "\n";
  }
  EXPECT_EQ(mistakes, "");
}

TEST(AllTemplates, FitTheirContent) {
  TestEngine engine;
  auto canvas = SceneObject::New("Canvas");
  canvas->Add<Canvas>();
  for (const Sample& sample : Sample::All()) {
    auto shown = sample.Show(canvas.Get());
    ASSERT_TRUE(shown) << sample.Name();
    engine.StepFrame();
    std::vector<std::string> overflow;
    FindOverflow(*shown, overflow);
    EXPECT_THAT(overflow, testing::ElementsAre()) << sample.Name();
    shown->Destroy();
  }
  EXPECT_THAT(Templates::Get().Mistakes(), testing::IsEmpty());
}

}  // namespace
