/*
 * Checks the auction at two levels. The first fixture feeds offers written as text into the model,
 * with small tables of its own and no server, and reads back categories, order and changes as
 * short strings. The second runs the whole game, opens the auction window and buys the first thing
 * on show, then compares the purse, the bag and the messages with what the practice server should
 * have caused.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/caches/ArtifactCache.h"
#include "data/cost/Payer.h"
#include "items/auction/AuchanArtifactComparers.h"
#include "items/auction/AuchanView.h"
#include "items/auction/AuchanWindow.h"
#include "items/menu/ItemMenu.h"
#include "practice/items/Items.h"
#include "practice/server/ReadText.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/ModAuchan.pb.h"
#include "session/user/UserManager.h"
#include "tests/items/GivenInventory.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/PopupController.h"

using protocol::auchan::AuchanItem;
using testing::ElementsAre;

namespace {

// Each Offer call hands over a complete offer, and a test may call it again to see how the model
// takes a newer one. Seen and Sorted then read the model's categories.
struct AuctionOfferTest : testing::Test {
  /// The whole offer, each item as text.
  void Offer(const std::vector<std::string>& texts) {
    std::vector<Shared<AuchanItem>> items;
    for (const auto& text : texts) {
      items.push_back(std::make_shared<AuchanItem>());
      practice::ReadText(text, "an offer", *items.back());
    }
    // Everything is passed in one call, since the model builds its categories from the whole
    // offer.
    offer->PopulateDictionaries(items);
  }
  /// Their ids, by categories.
  std::vector<std::string> Seen() {
    // One string for each category, its name followed by the ids in their present order, such as
    // "Swords: 12".
    std::vector<std::string> seen;
    for (const auto& category : offer->Categories()) {
      seen.push_back(category.Name + ":");
      for (const auto& item : category.Items) {
        seen.back() += " " + std::to_string(item->ArtifactId());
      }
    }
    return seen;
  }
  // Sorts the first category in place and returns only that one. The next call starts from the
  // order this one left, so an expected order must not depend on where the items stood before.
  std::string Sorted(AuchanArtifactComparers::Comparer& comparer) {
    SortGameData(offer->Categories().front().Items, comparer,
                 [](const auto& item) -> const AuchanArtifactData& { return *item; });
    return Seen().front();
  }

  TestEngine test;
  // An item finds its tab through its type, the filters that list the type and the tabs that name
  // the filter. Type 1 is in filters 1 and 2, so it suits both tabs; type 2 is only in filter 2,
  // which belongs to "Potions"; type 9 is in none. "Swords" has sort order 2 and thus stands
  // before "Potions" with 5, although it is written after it.
  GivenInventory inventory{R"(
    artikuls { artikul_id: 1 type_id: 1 quality_id: 1 } artikuls { artikul_id: 2 type_id: 1 quality_id: 3 }
    artikuls { artikul_id: 3 type_id: 2 } artikuls { artikul_id: 4 type_id: 9 }
    item_qualities { quality_id: 1 } item_qualities { quality_id: 3 }
    artikul_types { type_id: 1 } artikul_types { type_id: 2 } artikul_types { type_id: 9 }
    artikul_type_filters { filter_id: 1 artikul_types: 1 } artikul_type_filters { filter_id: 2 artikul_types: [ 1, 2 ] }
    artikul_type_meta_filters {
      filter_id: 1 filter_type: 32 sort_order: 5 sub_filter_ids: 2
      messages { content_string_id: 57 message: "Potions" }
    }
    artikul_type_meta_filters {
      filter_id: 2 filter_type: 32 sort_order: 2 sub_filter_ids: 1
      messages { content_string_id: 57 message: "Swords" }
    })"};
  // Must stay below the inventory, because members are initialised in the order of their
  // declaration and this one is made from the other's parts.
  Ref<AuchanModel> offer = Make<AuchanModel>(
      inventory.user, Make<ArtifactCache>(inventory.user, inventory.tables), inventory.model);
};

TEST_F(AuctionOfferTest, StandsUnderTheChestsTabs) {
  // The player's own item is offered as well, under its real id, as happens when he sells
  // something himself.
  const auto own = inventory.Put(60, 1);
  Offer({"artifact { art_id: 11 artikul_id: 3 }", "artifact { art_id: 12 artikul_id: 1 }",
         "artifact { art_id: 13 artikul_id: 4 }",
         "artifact { art_id: " + std::to_string(own->ArtifactId()) + " artikul_id: 1 }"});
  // Item 12 has type 1 and suits both tabs, but is listed only under "Swords". Item 11 has type 2
  // and goes to "Potions", and item 13 with type 9 goes nowhere.
  EXPECT_THAT(Seen(), ElementsAre("Swords: 12", "Potions: 11"))
      << "what suits two tabs stands in the first one, what suits none or is the player's isn't there";
  // Reading the offer must not turn the item in the bag into one of the auction's.
  EXPECT_EQ(own->SlotType, InventorySlotType::USER);
}

TEST_F(AuctionOfferTest, ChangesInPlace) {
  Offer(
      {"artifact { art_id: 11 artikul_id: 1 sell_price { money_real: 5 } }"
       "action_info { quantity: 3 normal_price { money_real: 9 } }"});
  const auto item = offer->TryGetAuchanArtifact(11);
  // Fetched before the second offer on purpose: an open window keeps such references, so the newer
  // values have to appear in the same objects.
  const auto info = item->Info();
  double heard = 0;
  item->Artifact()->ArtifactInfoChangedEvent +=
      Callback<void()>([&] { heard = item->Artifact()->SellPrice().money_real() + info->Quantity(); });
  Offer(
      {"artifact { art_id: 11 artikul_id: 1 sell_price { money_real: 6 } }"
       "action_info { quantity: 2 normal_price { money_real: 9 } }"});
  EXPECT_EQ(offer->TryGetAuchanArtifact(11), item);
  EXPECT_EQ(heard, 8) << "an open window shows all of the newer offer";
}

TEST_F(AuctionOfferTest, IsSorted) {
  Offer({
      "artifact { art_id: 1 artikul_id: 1 sell_price { money_game: 900 } }",
      "artifact { art_id: 2 artikul_id: 1 sell_price { money_real: 5 } } action_info { state: HIT }",
      "artifact { art_id: 3 artikul_id: 2 sell_price { money_real: 5 } }",
      "artifact { art_id: 4 artikul_id: 1 sell_price { money_real: 7 } }",
      "artifact { art_id: 5 artikul_id: 2 }",
      "artifact { art_id: 6 artikul_id: 1 sell_price { money_game: 10 } } action_info { state: NORMAL }",
      "artifact { art_id: 7 artikul_id: 1 sell_price { money_real: 5 } }",
  });
  AuchanArtifactComparers::ByCost byCost;
  AuchanArtifactComparers::ByQuality byQuality;
  AuchanArtifactComparers::ByDiscount byDiscount;
  // Real money goes before game money, and what has no price comes last. Items 3, 2 and 7 all cost
  // 5, and the better quality of 3 puts it first.
  EXPECT_EQ(Sorted(byCost), "Swords: 4 3 2 7 1 6 5");
  // Quality 3 comes first, with items 3 and 5; within one quality the order is that of the cost.
  EXPECT_EQ(Sorted(byQuality), "Swords: 3 5 4 2 7 1 6");
  // Item 6, the one in state NORMAL, leads in spite of its low price, and the HIT item 2 now
  // stands before 3, which costs the same.
  EXPECT_EQ(Sorted(byDiscount), "Swords: 6 4 2 3 7 1 5");
  byCost.IsDescending = true;
  // The exact reverse of the first order, also among items of equal price.
  EXPECT_EQ(Sorted(byCost), "Swords: 5 6 1 7 2 3 4");
}

struct AuctionTest : WholeGame {
  /// The first thing in the store.
  void Open() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    window = IApp::Instance().PopupController().Show<AuchanWindow>(Make<AuchanWindowArgs>());
    // The window is there before its goods are, so the first card has to be awaited.
    ASSERT_TRUE(test.RunUntil([&] { return bool(window->GetBelow<AuchanArtifactView>()); }));
    card = window->GetBelow<AuchanArtifactView>();
    offer = card->Artifact();
    payer = ::Game::Instance()->Get<UserManager>()->Payer();
    before = payer->Balance(MoneyType::DIAMONDS);
    // The tests compare balances in diamonds, which would tell nothing if the first thing cost
    // none.
    ASSERT_GT(offer->SellPrice().money_real(), 0);
  }
  void Buy() {
    // Takes the way of the item's menu: asks for the elements of the buy action on this card and
    // presses the first.
    ItemMenu::GetElements({{protocol::dic::ArtikulMenuActionDic::BUY_ACTION}}, *card).front()->Press(*card);
  }

  Ref<AuchanWindow> window;
  Ref<AuchanArtifactView> card;
  Ref<ArtifactData> offer;
  Ref<Payer> payer;
  double before = 0;
};

TEST_F(AuctionTest, BringsWhatWasPaidForThoughItsWindowHasClosed) {
  Open();
  const auto bag = ::Game::Instance()->Get<InventoryManager>()->Model();
  // Counted by kind and not by id, and before the purchase, as the player may own some already.
  const uint32_t had = bag->GetCount(offer->ArtikulId());
  Buy();
  // Closes in the same frame as the press, so the answer finds no window any more.
  window->Close(WindowCloseReason::button);
  ASSERT_TRUE(test.RunUntil([&] { return bag->GetCount(offer->ArtikulId()) == had + 1; }));
  // Awaited apart from the item, as the two may not reach the client at the same moment.
  ASSERT_TRUE(test.RunUntil([&] { return payer->Balance(MoneyType::DIAMONDS) != before; }));
  EXPECT_EQ(payer->Balance(MoneyType::DIAMONDS), before - offer->SellPrice().money_real());
  EXPECT_FALSE(payer->IsPaying());
}

TEST_F(AuctionTest, TellsThatAPriceHasChanged) {
  Open();
  server.Do([&] {
    // Only the server's item is changed here. The purchase then names the older price, which the
    // server has to refuse.
    server.Remembered<practice::Items>().Change(offer->ArtifactId(), [](protocol::ArtifactInfo& info) {
      info.mutable_sell_price()->set_money_real(7);
    });
  });
  Buy();
  EXPECT_TRUE(test.RunUntil([&] { return IsShown("BUY_ARTIFACT_ERRORS/INCORRECT_PRICE"); }));
  // The card's own data must take over the new price, so that the next try can succeed, and the
  // refused one must have cost nothing.
  EXPECT_TRUE(test.RunUntil([&] { return offer->SellPrice().money_real() == 7; }));
  EXPECT_EQ(payer->Balance(MoneyType::DIAMONDS), before);
}

}  // namespace
