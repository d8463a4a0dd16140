/*
 * Measures what a ranking window costs in an idle frame, while scrolling, after a changed label,
 * when painted, when laid out anew and when opened. Office builds the window from the WINDOW
 * template, fills its list and draws one frame, so the loops start from a settled screen. Some
 * benchmarks call Office::Frame, which also paints when needed; others call the engine, the
 * surface or Canvases directly to leave a part out.
 */
#include <benchmark/benchmark.h>

#include "engine/draw/Surface.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/ListStore.h"
#include "engine/ui/Text.h"

namespace {

// The order of the elements matters: RankRow takes the row's name by its index, and ChangedLabel
// reaches the title as the first child of the first child.
constexpr std::string_view WINDOW = R"(
  <Column at="center" width="1180" height="624" look="window" padding="3 3 20 3">
    <Row height="62" look="header" padding="0 20"><Text name="title" text="Clan Office" style="title" grow="1"/></Row>
    <Column grow="1" padding="14 20 0 20" look="well">
      <RankList grow="1" spacing="7" rowSize="56">
        <Template field="_row">
          <Row look="card" padding="0 18 0 12" spacing="12">
            <Stack size="30" look="place1"><Text text="1" at="center" style="strong"/></Stack>
            <Picture picture="🏆" size="30" shade="0.4"/><Picture picture="🐉" size="30" shade="0.4"/>
            <Text style="strong" textSize="16" grow="1"/>
            <Text text="1 284 000" style="number" textAlign="right" width="110"/>
            <Picture picture="⭐" size="18" shade="0.4"/>
          </Row>
        </Template>
      </RankList>
    </Column>
  </Column>)";

class RankRow final : public ListHolder {
 public:
  Ref<Text> Name;

 private:
  // Child 3 is the text that grows, after the place and the two pictures, counted from 0.
  void CollectViews() override { Name = Root().Child(3).Get<Text>(); }
};

class RankList final : public ScrollList {
 public:
  std::vector<std::string> Names;

 private:
  Ref<ListHolder> CreateViewsHolder(int index) override {
    auto row = Make<RankRow>();
    row->Init(RowTemplate(), Content(), index);
    return row;
  }
  void UpdateViewsHolder(ListHolder& holder) override {
    // Names is read without a check of the index, so it must have a name for each item before the
    // list shows it.
    static_cast<RankRow&>(holder).Name->SetText(Names[static_cast<size_t>(holder.ItemIndex())]);
  }
};

/// The ranking window with so many rows, on the screen.
struct Office {
  explicit Office(int rows) {
    auto canvas = SceneObject::New("Canvas");
    canvas->Add<Canvas>();
    window = CopyOf(Templates::Get().Parse(WINDOW), canvas.Get());
    engine.StepFrame();
    list = window->GetBelow<RankList>();
    // The names come before ResetItems, because UpdateViewsHolder reads them.
    for (int i = 0; i < rows; ++i) {
      list->Names.push_back("Ember Wardens " + std::to_string(i));
    }
    list->ResetItems(rows);
    Frame();
  }
  /// Time doesn't count, the layout and the gathering of the picture do.
  void Frame() {
    engine.StepFrame();
    if (Canvases::NeedsPainting()) {
      surface.Draw([](Painter& painter) { Canvases::Get().Paint(painter); });
    }
  }

  // The engine is declared first, so it exists before the surface and the scene's references and
  // is destroyed after them.
  TestEngine engine;
  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  Ref<SceneObject> window;
  Ref<RankList> list;
};

}  // namespace

COMPONENT(RankList);

namespace {

void IdleFrame(benchmark::State& state) {
  Office office(1000);
  // The constructor has already painted the window, so a pass costs a step of the engine and the
  // question whether to paint, unless something asks for it.
  for (auto _ : state) {
    office.Frame();
  }
}
BENCHMARK(IdleFrame);

/// Rows come and go; their layout without the drawing.
void ScrolledList(benchmark::State& state) {
  Office office(static_cast<int>(state.range(0)));
  float place = 1;
  for (auto _ : state) {
    // A row takes 56 units and 7 of spacing, so a step is 5 units' share of the rows' height. With
    // 100 rows it is 5 / 63 / 100, about 0.0008, and the list needs some 1250 passes to get from 1
    // to below 0.01, where it jumps back.
    place = place < 0.01f ? 1 : place - 5.0f / 63 / static_cast<float>(state.range(0));
    office.list->SetNormalizedPosition(place);
    office.engine.StepFrame();
  }
}
BENCHMARK(ScrolledList)->Arg(100)->Arg(1000)->Arg(10000);

void ChangedLabel(benchmark::State& state) {
  Office office(1000);
  auto title = office.window->Child(0).Child(0).Get<Text>();
  int i = 0;
  for (auto _ : state) {
    // The two texts take turns, so the label really changes. Only the first pass sets the text
    // that the template already has.
    title->SetText(++i % 2 ? "Clan Office" : "Office of the Clan");
    office.engine.StepFrame();
  }
}
BENCHMARK(ChangedLabel);

void GatheredPicture(benchmark::State& state) {
  Office office(1000);
  for (auto _ : state) {
    // Painted without asking NeedsPainting, which would skip an unchanged window.
    office.surface.Draw([](Painter& painter) { Canvases::Get().Paint(painter); });
  }
}
BENCHMARK(GatheredPicture);

void WholeLayout(benchmark::State& state) {
  Office office(1000);
  // A lambda can't call itself by name, so it gets itself as an argument. It marks the window and
  // everything below it, to leave no part of the old layout in use.
  const auto mark = [](auto& self, SceneObject& object) -> void {
    object.GetRect().MarkForRebuild();
    for (size_t i = 0; i < object.ChildCount(); ++i) {
      self(self, object.Child(i));
    }
  };
  for (auto _ : state) {
    mark(mark, *office.window);
    Canvases::Get().Update();
  }
}
BENCHMARK(WholeLayout);

void OpenedWindow(benchmark::State& state) {
  Office office(10);
  auto original = Templates::Get().Parse(WINDOW);
  for (auto _ : state) {
    // The copy stands beside the Office's own window, under the same canvas. Its list gets no
    // names and no ResetItems. The frame after opening and the one after destroying are both in
    // the measured time.
    auto window = original->Copy(office.window->Parent());
    office.engine.StepFrame();
    window->Destroy();
    office.engine.StepFrame();
  }
}
BENCHMARK(OpenedWindow);

}  // namespace
