/*
 * Checks what the listeners for shop, auction, craft, manufacture, discounts and inventory report
 * when their events are raised. Items are put into slots of the listened game or built from ROWS,
 * passed along in the event arguments, and compared with the expected call by PlayTable. Several
 * rows share one item, so a change made in one row is still there in the next.
 */
#include "framework/bus/AuchanScope.h"
#include "framework/bus/CraftScope.h"
#include "framework/bus/DiscountsScope.h"
#include "framework/bus/InventoryScope.h"
#include "framework/bus/ManufactureAssistScope.h"
#include "framework/bus/ShopScope.h"
#include "protocol/Consts.pb.h"
#include "session/discounts/DiscountData.h"
#include "tests/analytics/ListenedGame.h"

namespace {

constexpr const char* ROWS = R"(
    artikuls { artikul_id: 5 messages { content_string_id: 1 message: "Elixir" } }
    discounts { discount_id: 3 messages { content_string_id: 90 message: "Cheap" } })";

struct ThingListeners : testing::Test {
  TestEngine test;
  ListenedGame game{ROWS};
};

TEST_F(ThingListeners, TellWhatTradeCosts) {
  const auto item = game.Put(67, 5);
  // The price skill is kept in hundredths: 15000 is reported as 150.0 crystals. The durability set
  // next comes back in the auction rows as a stack_size of 20.
  item->SetArtSkillValue(protocol::consts::ART_SKILL_GAME_PRICE, 15000);
  item->SetArtSkillValue(protocol::consts::ART_SKILL_CURRENT_DURABILITY, 20);
  PlayTable(KnownListener("ShopAnalyticsListener"),
            {{Raise(&EventBus::ShopScope, &ShopScope::BuyShopArtifactEvent,
                    [=](auto& args) { args.ShopArtifact = item; }),
              "shop/buy_artifact",
              {{"artikul_id", 5u},
               {"artikul_title", "Elixir"},
               {"artifact_id", uint64_t{1}},
               {"price_crystals", 150.0}}}});
  // Both auction rows raise this same event with the same item; what differs is the item's sell
  // price at that moment.
  const auto buys = Raise(&EventBus::AuchanScope, &AuchanScope::AuchanBuyArtifactEvent,
                          [=](auto& args) { args.ArtifactData = item; });
  // Without a sell price the property is left out, not sent as zero.
  const EventProperties free{{"artikul_id", 5u}, {"artikul_title", "Elixir"}, {"stack_size", 20}};
  EventProperties sold = free;
  sold.Set("price_onyxes", 8.0);
  PlayTable(KnownListener("AuchanAnalyticsListener"),
            {{buys, "auchan/buy_artifact", free},
             {[&](EventBus& bus) {
                // The price is set inside the second row because the item is shared. Set before
                // PlayTable, it would show up in the first row too, which expects none. Here 8
                // stays 8.0, with no division by a hundred.
                item->SetSellPrice(*Read<protocol::ResourceSet>("new_resource: 8"));
                buys(bus);
              },
              "auchan/buy_artifact", sold}});
}

TEST_F(ThingListeners, TellOfWork) {
  PlayTable(KnownListener("CraftAnalyticsListener"),
            {{Raise(&EventBus::CraftScope, &CraftScope::StartCraftEvent,
                    [](auto& args) {
                      args.SchemeId = 4;
                      args.Quantity = 2;
                    }),
              "craft/start",
              {{"scheme_id", 4u}, {"quantity", 2u}}}});
  PlayTable(KnownListener("ManufactureAssistAnalyticsListener"),
            {{Raise(&EventBus::ManufactureAssistScope, &ManufactureAssistScope::DismantleStartEvent,
                    [](auto& args) { args.StackSize = 9; }),
              "manufacture/start_dismantle",
              {{"stack_size", 9u}}}});
}

TEST_F(ThingListeners, TellOfAPressedDiscount) {
  PlayTable(
      KnownListener("DiscountsAnalyticsListener"),
      {{Raise(&EventBus::DiscountsScope, &DiscountsScope::DiscountClickEvent,
              [this](auto& args) { args.DiscountData = DiscountData::Create(3, 60, game.tables->D()); }),
        "discounts/discount_click",
        {{"discount_id", 3u}, {"discount_title", "Cheap"}}}});
}

TEST_F(ThingListeners, TellOfSlots) {
  // Worn, in the bag, and in a chest of three.
  game.Put(1, 5);
  game.Put(57, 5);
  // Six slots are touched in this test, 1, 57, 58, 67, 68 and 69, which agrees with the 6
  // available slots expected. Slots 58, 68 and 69 are given 0 instead of an artikul, which makes
  // the 3 empty ones.
  game.model->ParseSlotChanges(
      {game.Change(58, 0), game.Change(67, 5), game.Change(68, 0), game.Change(69, 0)});
  PlayTable(
      KnownListener("InventoryAnalyticsListener"),
      {{Raise(&EventBus::InventoryScope, &InventoryScope::BuySlotEvent,
              [](auto& args) {
                args.Quantity = 2;
                // This amount is taken as it stands, so 100 becomes 100.0 crystals, unlike the
                // price skill of an item.
                args.Price = Read<protocol::ResourceSet>("money_game: 100");
              }),
        "inventory/buy_slot",
        {{"price_crystals", 100.0}, {"count", 2u}, {"available_slots_count", 6}, {"empty_slots_count", 3}}},
       {Raise(&EventBus::InventoryScope, &InventoryScope::UsingNumpadEvent,
              [](auto& args) {
                args.ArticleTitle = "Elixir";
                args.ArticleId = 5;
                args.Amount = 20;
                args.Value = 7;
              }),
        "inventory/using_numpad",
        {{"article_title", "Elixir"}, {"article_id", uint64_t{5}}, {"amount", 20}, {"value", 7}}}});
}

}  // namespace
