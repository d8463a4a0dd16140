/*
 * Checks which actions an item's menu offers, where they stand, what a press on them does, and how
 * a pile is split. ItemMenuTest gives small static tables and builds items by hand; Offered turns
 * the result of ItemMenu::GetElements into one line of names. OpenItemMenuTest goes on from there
 * with a menu already open on a card, so its tests can change the item behind the menu's back and
 * then tap with the finger. Actions are checked again when pressed, not only when the menu opens,
 * and several tests rest on that.
 */
#include "data/player/UserData.h"
#include "framework/locale/GameLocalization.h"
#include "items/menu/ArtifactContextMenu.h"
#include "items/menu/ArtifactContextMenuElement.h"
#include "items/menu/ItemMenu.h"
#include "items/windows/ConfirmSplitArtifactWindow.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/Names.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/InventoryManager.h"
#include "tests/views/ViewsTest.h"
#include "ui/IGuideTarget.h"
#include "ui/windows/PopupController.h"

using testing::ElementsAre;

namespace {

// These match the artikul_id values of the rows given in ItemMenuTest. The golem sword shares its
// type with the sword and differs by its flags.
constexpr uint32_t SWORD = 1;
constexpr uint32_t HERB = 2;
constexpr uint32_t GOLEM_SWORD = 3;

struct ItemMenuTest : ViewsTest {
  ItemMenuTest() {
    // Rows for a type override the general ones: for type 1, "Sell" moves from place 4 to place 5,
    // and action 30 gets no place at all, which hides it in the open menu though GetElements still
    // returns it.
    tables = GiveTables(R"(
      artikuls { artikul_id: 1 quality_id: 1 type_id: 1 regenable: true }
      artikuls { artikul_id: 2 quality_id: 1 type_id: 2 }
      artikuls { artikul_id: 3 quality_id: 1 type_id: 1 flags: 32 regenable: true }
      artikul_types { type_id: 1 flags: 2 possible_slots: 1 } artikul_types { type_id: 2 }
      item_qualities { quality_id: 1 }
      artikul_menu_actions { action_id: 1 menu_position: 8 messages { content_string_id: 10 message: "Take apart" } }
      artikul_menu_actions { action_id: 5 menu_position: 2 messages { content_string_id: 10 message: "About" } }
      artikul_menu_actions { action_id: 6 menu_position: 1 messages { content_string_id: 10 message: "Put on" } }
      artikul_menu_actions { action_id: 13 menu_position: 1 messages { content_string_id: 10 message: "To bag" } }
      artikul_menu_actions { action_id: 15 menu_position: 4 messages { content_string_id: 10 message: "Sell" } }
      artikul_menu_actions { action_id: 18 menu_position: 9 messages { content_string_id: 10 message: "Reforge" } }
      artikul_menu_actions { action_id: 30 menu_position: 3 messages { content_string_id: 10 message: "Compare" } }
      artikul_type_menu_actions { type_id: 1 action_id: 15 menu_position: 5 }
      artikul_type_menu_actions { type_id: 1 action_id: 30 messages { content_string_id: 13 message: "Duel" } })");
    const auto game = As<SmallGame>(Game::Instance());
    // The menu finds its managers through the running game, so they are added before any item is
    // shown.
    game->Add<InventoryManager>(inventory);
    game->Add<ArtifactDropManager>(Make<ArtifactDropManager>(game));
  }

  /// By what is left of it, how much there could be, and how many lie on one pile.
  Ref<ArtifactData> Item(uint32_t kind, int32_t left = 40, int32_t pile = 0, int32_t secondsBroken = 0) {
    const auto record = std::make_shared<protocol::ArtifactInfo>();
    // A new id each time keeps two items of the same kind distinct.
    record->set_art_id(++lastId);
    record->set_artikul_id(kind);
    // Skills are told apart by position alone: the second is what is left, or the count of a pile,
    // the eighth is the most a pile can hold, the tenth the seconds it has been broken.
    for (const int32_t skill : {40, left, 1, 0, 0, 0, 0, pile, 0, secondsBroken}) {
      record->mutable_skills()->add_art_skills(skill);
    }
    const auto item = ArtifactData::Create(record, player, *tables);
    item->OwnerUser = player;
    item->SlotType = InventorySlotType::USER;
    item->SetSlotId(70);
    return item;
  }
  // The order of the names is the order in which GetElements returns them, not that of the places
  // in the menu, so a changed order fails the comparison too.
  std::string Offered(const Ref<ArtifactData>& item) {
    const auto view = Show<ArtifactView>("<ItemView at='center'/>");
    view->SetData(item);
    std::string names;
    for (const auto& element : ItemMenu::GetElements({}, *view)) {
      names += (names.empty() ? "" : " ") + protocol::ProgramName(element->ActionId());
    }
    return names;
  }

  Ref<GivenDicts> tables;
  // Made without a game of its own; the constructor then adds it to the running one.
  Ref<InventoryManager> inventory = Make<InventoryManager>(Ref<IGame>());
  Ref<UserData> player = Make<UserData>(std::make_shared<protocol::UserInfo>());
  Ref<UserData> somebody = Make<UserData>(std::make_shared<protocol::UserInfo>());
  uint64_t lastId = 0;
};

TEST_F(ItemMenuTest, OffersWhatCanBeDoneWithTheItem) {
  struct Case {
    const char* what;
    Ref<ArtifactData> item;
    InventorySlotType place;
    int32_t slot;
    const char* offered;
  };
  using enum InventorySlotType;
  // Each row differs from a neighbour in one respect, which shows what decides. With 17 of 40
  // left, repair appears; with 0 left, restore takes its place and dismantling, equipping and
  // reforging go; a pile of 1 cannot be split but can still be joined.
  const Case cases[] = {
      {"in the chest", Item(SWORD), USER, 70,
       "DismantleAction ToFavAction InfoAction EquipAction ToBagAction SellAction ReforgeAction Compare"},
      {"in the bag, used", Item(SWORD, 17), USER, 57,
       "DismantleAction ToFavAction InfoAction EquipAction ToChestAction SellAction RepairAction "
       "ReforgeAction "
       "Compare"},
      {"worn", Item(SWORD, 17), USER, 1,
       "DismantleAction ToFavAction InfoAction UnequipAction SellAction RepairAction Compare"},
      {"broken, but not for good", Item(SWORD, 0, 0, 100), USER, 57,
       "ToFavAction InfoAction ToChestAction SellAction RestoreAction Compare"},
      {"won", Item(SWORD), DROP, 0,
       "DismantleAction InfoAction TakeFromDropAction SellAction EquipFromDrop Compare"},
      {"a pile", Item(HERB, 5, 20), USER, 57,
       "ToFavAction InfoAction ToChestAction SellAction SplitAction JoinAction"},
      {"a pile of one", Item(HERB, 1, 20), USER, 57,
       "ToFavAction InfoAction ToChestAction SellAction JoinAction"},
      {"for golems only", Item(GOLEM_SWORD), USER, 57,
       "ToFavAction InfoAction ToChestAction SellAction ReforgeAction"},
      // Their slots have the same numbers as the player's own, where another item may lie.
      {"in the own shop", Item(SWORD), SHOP, 1, "TakeoffFromShopAction InfoAction Compare"},
      {"with the assistant", Item(HERB, 5, 20), MANUFACTURE_ASSISTANT, 57, "InfoAction"},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.what);
    // Set after building, as Item places everything in the player's own slot 70.
    each.item->SlotType = each.place;
    each.item->SetSlotId(each.slot);
    EXPECT_EQ(Offered(each.item), each.offered);
  }
  // Ownership counts before place: the same sword in the same chest slot offers only looking and
  // comparing once it is somebody else's.
  const auto others = Item(SWORD);
  others->OwnerUser = somebody;
  EXPECT_EQ(Offered(others), "InfoAction Compare");
}

struct OpenItemMenuTest : ItemMenuTest {
  OpenItemMenuTest() {
    card->SetData(Item(SWORD));
    menu = app.ContextMenuController().Show<ArtifactContextMenu>(ContextMenuId::Items, {.ItemView = card},
                                                                 {640, 360});
    // Long enough for the actions to fly out to their places; before that they cannot be pressed
    // reliably by their titles.
    app.test.Advance(0.3);
  }
  // An empty place gives an empty title, so the index in the result is the menu position less one.
  std::vector<std::string> Places() const {
    std::vector<std::string> titles;
    for (const auto& place : menu->GetObject().AllBelow<ArtifactContextMenuElement>()) {
      titles.push_back(place->Element() ? place->Element()->Title() : "");
    }
    return titles;
  }

  Ref<ArtifactView> card = Show<ArtifactView>("<ItemView at='center'/>");
  Ref<ArtifactContextMenu> menu;
};

TEST_F(OpenItemMenuTest, ActionsStandWhereTheStaticDataSays) {
  // "To bag" wants the first place too, which is taken; "Compare" is hidden for this type, "Reforge" stands
  // beyond the last place.
  EXPECT_THAT(Places(), ElementsAre("Put on", "About", "", "", "Sell", "", "", "Take apart"));
}

TEST_F(OpenItemMenuTest, AHintThatPointsAtAnActionEndsWithItsPress) {
  struct Log : Object {
    void HandleResolved(IGuideTarget&) { ++count; }
    int count = 0;
  };
  const auto log = Make<Log>();
  // Index 4 is the fifth place, where "Sell" stands for this type.
  const auto sell = menu->GetObject().AllBelow<ArtifactContextMenuElement>()[4];
  sell->OwnTarget()->ResolveEvent += {log, &Log::HandleResolved};
  // Makes the sale impossible, so the press sells nothing. The hint must be resolved all the same,
  // and once only.
  card->Data()->SlotType = InventorySlotType::SHOP;
  app.finger.Tap("Sell");
  EXPECT_EQ(log->count, 1);
}

TEST_F(OpenItemMenuTest, ASecondPressOnTheItemHitsNoneOfTheActionsThatFlyOutFromThere) {
  const Vector2 beside{300, 360};
  app.finger.Tap(beside);
  menu =
      app.ContextMenuController().Show<ArtifactContextMenu>(ContextMenuId::Items, {.ItemView = card}, beside);
  // Only 0.02 seconds in, the actions are still close to the point they start from, so the next
  // tap lands where they are. It must neither choose one nor close the menu.
  app.test.Advance(0.02);
  app.finger.Tap(beside);
  app.test.Advance(0.3);
  ASSERT_TRUE(menu->IsAlive());
  // Once they are out, the same menu takes presses as usual and closes after one.
  app.finger.Tap("Take apart");
  EXPECT_FALSE(menu->IsAlive());
}

TEST_F(OpenItemMenuTest, ClosesWhenTheItemHasGone) {
  // Same kind but another id: the menu must compare the item itself and not its kind.
  inventory->Events()->ArtifactLeftEvent(Item(SWORD));
  app.test.Advance(0.1);
  EXPECT_TRUE(menu->IsAlive()) << "that was another one";
  inventory->Events()->ArtifactLeftEvent(card->Data());
  app.test.Advance(0.1);
  EXPECT_FALSE(menu->IsAlive());
}

TEST_F(OpenItemMenuTest, WhatCanNoLongerBeDoneIsNotDone) {
  struct Log : Object {
    void HandleAction(ItemMenu::Actions) { ++actions; }
    int actions = 0;
  };
  const auto log = Make<Log>();
  // The event is static and outlives the test, so the listener is taken off again below, before
  // the expectations.
  ItemMenu::ActionHandledEvent() += {log, &Log::HandleAction};
  card->Data()->SlotType = InventorySlotType::SHOP;
  app.finger.Tap("Sell");
  ItemMenu::ActionHandledEvent() -= {log, &Log::HandleAction};
  EXPECT_EQ(log->actions, 0);
  // The refused press still closes the menu, since what it offered is out of date.
  EXPECT_FALSE(menu->IsAlive());
}

TEST_F(ItemMenuTest, AStackIsSplitByWhatIsTyped) {
  struct Case {
    int32_t count;
    std::vector<const char*> presses;
    /// Of the left part.
    uint32_t split;
  };
  // The typed number is the right part, and the callback gets the rest: 7 of 25 gives 18.
  // Untouched, the left part is half rounded down, 25 / 2 = 12. Too much is cut so that one stays:
  // 30 becomes 24 and leaves 1. After "+" the first 3 only wakes the pad, so 3 and not 33 is
  // typed, which leaves 22.
  const Case cases[] = {
      {25, {}, 12},
      // Beyond what leaves one thing for the other part.
      {25, {"3", "0", "✓"}, 1},
      {25, {"0", "7", "✓"}, 18},
      // Not confirmed.
      {25, {"3"}, 12},
      {25, {"✓"}, 12},
      {25, {"9", "8", "⌫", "⌫", "5", "✓"}, 20},
      // The pad is off after the slider has moved; a press wakes it.
      {25, {"+", "3", "3", "✓"}, 22},
      {2, {"7", "✓"}, 1},
  };
  for (const Case& each : cases) {
    // Zero is not expected in any case, so a window that never calls back is noticed.
    uint32_t split = 0;
    ConfirmSplitArtifactWindow::Show(Item(HERB, each.count, 99),
                                     [&](uint32_t quantity) { split = quantity; });
    app.test.Advance(0.3);
    for (const char* press : each.presses) {
      app.finger.Tap(press);
    }
    // The window's own button confirms the split; the "✓" of the pad only accepts the typed
    // number.
    app.finger.Tap(GameLocalization::GetValue("INVENTORY/SPLIT"));
    app.test.Advance(0.3);
    EXPECT_EQ(split, each.split) << testing::PrintToString(each.presses);
    EXPECT_EQ(app.PopupController().OpenedWindowsCount(), 0u);
  }
}

}  // namespace
