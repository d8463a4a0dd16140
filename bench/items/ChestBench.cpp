/*
 * Measures the chest window with a thousand items: opening it, scrolling its grid, and the frame
 * after the hero's skills change. Stage adds the managers and items to a WindowStage. Times are
 * reported by hand: the benchmarks here add the thread time of their own change to what Frame
 * returns. Scrolling and changing first let 60 frames pass, so the opening isn't part of them.
 */
#include <benchmark/benchmark.h>

#include "bench/WindowStage.h"
#include "items/chest/InventoryChestWindow.h"
#include "items/comparer/ArtifactComparerController.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/DiscountsManager.h"
#include "session/user/UserManager.h"
#include "tests/items/GivenInventory.h"
#include "ui/windows/PopupController.h"

namespace {

constexpr int KINDS = 20;

std::string Tables() {
  std::string rows = R"(
    item_qualities { quality_id: 1 } item_qualities { quality_id: 2 } item_qualities { quality_id: 3 }
    parameters { name: "slot_price_step" value: "10" }
    parameters { name: "slot_price_start_value" value: "[50,0,0,0,0]" }
    parameters { name: "slot_price_per_step_modifier" value: "[50,0,0,0,0]" }
    artikul_type_meta_filters { filter_id: 1 filter_type: 32 sub_filter_ids: 1 })";
  // These 18 skills match the 18 values of each item in Stage and the 18 numbers in PutOnARing;
  // change them together.
  for (int i = 1; i <= 18; ++i) {
    rows += "user_skills { skill_id: " + std::to_string(i) + " item_cmp_coeff: 2 }";
  }
  std::string types;
  for (int i = 1; i <= KINDS; ++i) {
    const std::string id = std::to_string(i);
    // Each kind has a type of its own. Qualities stay within 1 to 3 and slots within 1 to 8: kind
    // 20 gets quality 1 + 20 % 3 = 3 and slots 1 + 20 % 8 = 5.
    rows += "artikuls { artikul_id: " + id + " type_id: " + id + " quality_id: " + std::to_string(1 + i % 3) +
            " }" + "artikul_types { type_id: " + id + " possible_slots: " + std::to_string(1 + i % 8) + " }";
    // Gathered apart from the rows, because the filter must name all the types in one entry at the
    // end.
    types += " artikul_types: " + id;
  }
  return rows + "artikul_type_filters { filter_id: 1" + types + " }";
}

/// A thousand items in the chest.
struct Stage : WindowStage {
  Stage() {
    // The managers are in the game before the items are parsed and a window is opened.
    inventory.game->Add<UserManager>(Make<UserManager>(inventory.game));
    inventory.game->Add<DiscountsManager>(Make<DiscountsManager>(inventory.game));
    SlotChanges changes;
    for (int i = 0; i < 1000; ++i) {
      // Values repeat after 50 items and the marked skill after 18, so neighbours differ. Item 67
      // has 17 everywhere but in skill 67 % 18 = 13.
      std::vector<uint32_t> skills(18, i % 50);
      // Some add percentages.
      skills[static_cast<size_t>(i % 18)] = 0x80000005;
      // Places run from 67 to 1066 without a gap or a duplicate. The kinds go round from 1 to 20,
      // 50 items of each.
      changes.push_back(inventory.Change(67 + i, 1 + i % KINDS, skills));
    }
    inventory.model->ParseSlotChanges(changes);
  }
  Ref<UserInventoryChestWindow> Open() {
    return app.PopupController().Show<UserInventoryChestWindow>(Make<InventoryChestWindowOptions>());
  }

  GivenInventory inventory{Tables()};
};

void OpenChest(benchmark::State& state) { MeasureOpening<Stage>(state); }
BENCHMARK(OpenChest)->UseManualTime()->Unit(benchmark::kMillisecond);

void ScrollChest(benchmark::State& state) {
  Stage stage;
  const auto window = stage.Open();
  for (int i = 0; i < 60; ++i) {
    stage.Frame();
  }
  auto& grid = window->InventoryGridView().Grid();
  int64_t frame = 0;
  for (auto _ : state) {
    // A swing of the finger: 20 units in each frame.
    ++frame;
    const double begin = ThreadTime();
    // Five frames take the grid one row on: frame 7 is at row 1 and 0.4 of the next. After row 89
    // it jumps back to the top, at frame 450.
    grid.ScrollTo(static_cast<int>(frame / 5 % 90), 0, static_cast<float>(frame % 5) / 5);
    const double moved = ThreadTime() - begin;
    state.SetIterationTime(moved + stage.Frame());
  }
}
BENCHMARK(ScrollChest)->UseManualTime()->Unit(benchmark::kMillisecond);

/// The frame in which the server tells the hero's new numbers, while his chest is open.
void PutOnARing(benchmark::State& state) {
  Stage stage;
  const auto model = Make<ArtifactComparerModel>(stage.inventory.user, stage.inventory.model);
  const auto controller =
      Make<ArtifactComparerController>(model, Make<ArtifactComparerEvents>(), stage.inventory.Events());
  // Runs before the window opens, so the comparer is already at work when the inventory changes.
  controller->Run();
  const auto window = stage.Open();
  for (int i = 0; i < 60; ++i) {
    stage.Frame();
  }
  protocol::main::ProtoSkillsChangedEvt skills;
  for (auto* part : {skills.mutable_character(), skills.mutable_items(), skills.mutable_medals()}) {
    // Gives the lists their 18 entries; the loop reads and writes entry 3, which must exist.
    part->mutable_absolute()->Resize(18, 100);
  }
  for (auto _ : state) {
    const double begin = ThreadTime();
    // Goes to and fro between 100 and 100 ^ 7 = 99, so that every pass brings a real change and
    // the numbers don't drift.
    skills.mutable_items()->set_absolute(3, skills.items().absolute(3) ^ 7);
    stage.inventory.user->SetRawUserSkills(skills);
    // The skills are set first, so that whoever handles this event reads the new ones.
    stage.inventory.Events()->InventoryChangedEvent();
    const double changed = ThreadTime() - begin;
    state.SetIterationTime(changed + stage.Frame());
  }
  controller->End();
}
BENCHMARK(PutOnARing)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
