/*
 * Opens the inventory chest window over a small game and checks what the player would read there:
 * the tab titles, the grid's slots by category, and the texts on screen. Items go into the model
 * through GivenInventory, and the window is then opened or told by an event that the inventory has
 * changed. Open keeps the shown window in the fixture, where Tabs and Grid turn its data into
 * plain values that can be compared.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/ui/TextField.h"
#include "items/chest/InventoryChestWindow.h"
#include "session/managers/DiscountsManager.h"
#include "session/user/UserManager.h"
#include "tests/items/GivenInventory.h"
#include "tests/ui/TestApp.h"
#include "ui/windows/PopupController.h"

using testing::ElementsAre;

namespace {

struct ChestWindowTest : testing::Test {
  ChestWindowTest() {
    inventory.game->Add<UserManager>(Make<UserManager>(inventory.game));
    inventory.game->Add<DiscountsManager>(Make<DiscountsManager>(inventory.game));
    // Makes slots 70 and 71 known to the model while they are still empty.
    inventory.model->ParseSlotChanges({inventory.Change(70, 0), inventory.Change(71, 0)});
  }
  void Open(ChestWindowOptions options = {}) {
    window = app.PopupController().Show<UserInventoryChestWindow>(
        Make<InventoryChestWindowOptions>(std::move(options)));
  }
  // Raises the event by hand, so that a test can alter several things in the model first and have
  // the window learn of them together.
  void Change() { inventory.Events()->InventoryChangedEvent(); }
  std::vector<std::string> Tabs() const {
    std::vector<std::string> titles;
    for (const auto& tab : window->TabBarView().Data()) {
      titles.push_back(tab->Title);
    }
    return titles;
  }
  /// The slots of the items in the grid, with their categories.
  std::string Grid() const {
    // A category without items still leaves its name, so an empty chest reads "All:; ".
    std::string shown;
    for (const auto& category : window->InventoryGridView().Grid().Data()) {
      shown += category.Name + ":";
      for (const auto& item : category.Items) {
        shown += " " + std::to_string(item->SlotId());
      }
      shown += "; ";
    }
    return shown;
  }

  TestApp app;
  // Kind 4 has no quality, and its type 3 is in no filter, so it can appear only under "All".
  // "Drinks" comes before "Things" by sort_order, 1 against 2, while sub_filter_ids [ 2, 1 ] puts
  // "Potions" before "Swords" inside "Things".
  GivenInventory inventory{R"(
    artikuls { artikul_id: 1 type_id: 1 quality_id: 1 messages { content_string_id: 1 message: "Old sword" } }
    artikuls { artikul_id: 2 type_id: 1 quality_id: 3 messages { content_string_id: 1 message: "Sword" } }
    artikuls { artikul_id: 3 type_id: 2 quality_id: 1 messages { content_string_id: 1 message: "Potion" } }
    artikuls { artikul_id: 4 type_id: 3 messages { content_string_id: 1 message: "Pebble" } }
    item_qualities { quality_id: 1 } item_qualities { quality_id: 3 }
    artikul_types { type_id: 1 possible_slots: 1 } artikul_types { type_id: 2 } artikul_types { type_id: 3 }
    artikul_type_filters { filter_id: 1 artikul_types: 1 messages { content_string_id: 57 message: "Swords" } }
    artikul_type_filters { filter_id: 2 artikul_types: 2 messages { content_string_id: 57 message: "Potions" } }
    artikul_type_meta_filters {
      filter_id: 1 filter_type: 32 sort_order: 2 sub_filter_ids: [ 2, 1 ]
      messages { content_string_id: 57 message: "Things" }
    }
    artikul_type_meta_filters {
      filter_id: 2 filter_type: 32 sort_order: 1 sub_filter_ids: 2 messages { content_string_id: 57 message: "Drinks" }
    }
    parameters { name: "slot_price_step" value: "10" } parameters { name: "chest_pages_count" value: "1" }
    parameters { name: "slots_per_chest_page" value: "5" }
    parameters { name: "slot_price_start_value" value: "[50,0,0,0,0]" }
    parameters { name: "slot_price_per_step_modifier" value: "[50,0,0,0,0]" })"};
  Ref<UserInventoryChestWindow> window;
};

TEST_F(ChestWindowTest, TheBestStandFirstInEachCategory) {
  inventory.Put(67, 1);
  inventory.Put(68, 3);
  inventory.Put(69, 2);
  inventory.Put(72, 2);
  // Of no quality at all.
  inventory.Put(71, 4);
  Open();
  EXPECT_THAT(Tabs(), ElementsAre("All", "Drinks", "Things"));
  // Slots 69 and 72 hold quality 3, then come 67 and 68 with quality 1, and 71 without any is
  // last.
  EXPECT_EQ(Grid(), "All: 69 72 67 68 71; ");
  app.test.Advance(0.6);
  app.finger.Tap("Things");
  EXPECT_EQ(Grid(), "Potions: 68; Swords: 69 72 67; ");
  // Of the slots 67 to 72 only 70 is empty, which makes one of six.
  EXPECT_TRUE(Finger::FindText("1/6"));
}

TEST_F(ChestWindowTest, ATabStaysChosenWhileOthersComeAndGo) {
  inventory.Put(67, 1);
  inventory.Put(68, 3);
  Open();
  app.test.Advance(0.6);
  app.finger.Tap("Things");
  // Both marks bring a tab of their own in front of "Things", which moves from index 2 to index 4.
  // The choice therefore has to follow the tab and not its index.
  inventory.model->SetFavorite(inventory.model->GetArtifactBySlotId(67), true);
  inventory.model->SetFresh({inventory.model->GetArtifactBySlotId(68)}, true);
  Change();
  EXPECT_THAT(Tabs(), ElementsAre("All", "New", "Favourites", "Drinks", "Things"));
  EXPECT_EQ(Grid(), "Potions: 68; Swords: 67; ");
  EXPECT_EQ(window->TabBarView().GetItem(1)->Count(), 1);
  // Its last item goes, and the tab with it.
  inventory.Put(67, 0);
  // With both slots freed "Things" has nothing left to show, and the choice falls back to "All".
  inventory.Put(68, 0);
  Change();
  EXPECT_EQ(Grid(), "All:; ");
}

TEST_F(ChestWindowTest, ASearchNarrowsChestAndBag) {
  inventory.Put(57, 1);
  inventory.Put(58, 3);
  inventory.Put(67, 1);
  inventory.Put(68, 2);
  Open();
  app.test.Advance(0.6);
  // Counts the slot views of the bag, filled or empty.
  const auto pockets = [&] { return window->UserBag().GetObject().AllBelow<InventoryBagSlotView>().size(); };
  EXPECT_EQ(pockets(), 10u);
  app.finger.Tap(*window->FiltersView().GetObject().GetBelow<TextField>());
  // The item is called "Old sword", so the search must ignore case. It leaves slot 67 in the chest
  // and slot 57 in the bag.
  app.finger.Type("OLD");
  app.test.Advance(1);
  EXPECT_EQ(Grid(), "All: 67; ");
  EXPECT_EQ(pockets(), 1u) << "empty ones would only be in the way";
}

TEST_F(ChestWindowTest, WhoeverOpensItToChooseSeesOnlyWhatSuits) {
  inventory.Put(57, 3);
  inventory.Put(67, 1);
  inventory.Put(68, 3);
  // Only the swords are of type 1. "Drinks" has the potion filter alone and goes away, while
  // "Things" stays for its swords.
  Open({.CustomFilter = [](const ArtifactData& item) { return item.TypeId() == 1; }});
  EXPECT_THAT(Tabs(), ElementsAre("All", "Things"));
  EXPECT_EQ(Grid(), "All: 67; ");
}

TEST_F(ChestWindowTest, SaysSoIfNothingSuits) {
  inventory.Put(67, 3);
  // Opens the window for swords only and returns whether the text for an empty choice can be
  // found.
  const auto open = [this] {
    Open({.CustomFilter = [](const ArtifactData& item) { return item.TypeId() == 1; }});
    app.test.Advance(0.6);
    return static_cast<bool>(Finger::FindText("INVENTORY/NOTHING_FITS"));
  };
  EXPECT_TRUE(open());
  window->Close(WindowCloseReason::button);
  inventory.Put(57, 1);
  EXPECT_FALSE(open()) << "the sword is in the bag";
}

TEST_F(ChestWindowTest, NothingIsNewAfterwards) {
  const auto item = inventory.Put(67, 1);
  inventory.model->SetFresh({item}, true);
  Open();
  EXPECT_EQ(Tabs()[1], "New");
  window->Close(WindowCloseReason::button);
  EXPECT_FALSE(item->IsFresh());
  // The event comes once more after the window has closed, while the fixture still holds a
  // reference to it.
  Change();
}

}  // namespace
