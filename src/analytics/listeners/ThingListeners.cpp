/*
 * Tells analytics what the player does with items: buying, crafting, dismantling, clicking on
 * discounts and using the inventory. Each listener subscribes in Init to one scope and fills the
 * properties directly from the event's arguments; only the purchase of a slot also asks a manager
 * for the current state. Where a set is assigned whole, the price is added afterwards, or it would
 * be lost. The listeners keep no fields.
 */
#include "analytics/AnalyticsParts.h"
#include "analytics/listeners/GameAnalyticsListener.h"
#include "data/items/ArtifactData.h"
#include "data/rows/DicBankExt.h"
#include "framework/app/IGame.h"
#include "framework/bus/AuchanScope.h"
#include "framework/bus/CraftScope.h"
#include "framework/bus/DiscountsScope.h"
#include "framework/bus/InventoryScope.h"
#include "framework/bus/ManufactureAssistScope.h"
#include "framework/bus/ShopScope.h"
#include "protocol/Common.pb.h"
#include "protocol/DicBank.pb.h"
#include "session/discounts/DiscountData.h"
#include "session/inventory/InventoryModel.h"
#include "session/managers/InventoryManager.h"

namespace {

/// Players' shops.
class ShopAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "shop"; }
  void Init() override {
    // The auction store's listener uses the same event name, buy_artifact, so it is the theme that
    // tells the two kinds of purchase apart.
    On(Bus().ShopScope, &ShopScope::BuyShopArtifactEvent, "buy_artifact",
       [](const auto& args, EventProperties& properties) {
         const ArtifactData& item = *args.ShopArtifact;
         properties = {{"artikul_id", item.ArtikulId()},
                       {"artikul_title", item.Title()},
                       {"artifact_id", item.ArtifactId()}};
         // Here the price is Price, while the auction store below takes SellPrice of the same
         // ArtifactData type; the two are not interchangeable.
         AddPrice(properties, item.Price());
       });
  }
};

/// The auction store.
class AuchanAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "auchan"; }
  void Init() override {
    On(Bus().AuchanScope, &AuchanScope::AuchanBuyArtifactEvent, "buy_artifact",
       [](const auto& args, EventProperties& properties) {
         const ArtifactData& item = *args.ArtifactData;
         // stack_size is read from CurrentDurability. Unlike the shop's event, this one does not
         // send artifact_id.
         properties = {{"artikul_id", item.ArtikulId()},
                       {"artikul_title", item.Title()},
                       {"stack_size", item.CurrentDurability()}};
         AddPrice(properties, item.SellPrice());
       });
  }
};

// Tells that crafting has begun, with the scheme and the quantity asked for; nothing is sent here
// about how it ends.
class CraftAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "craft"; }
  void Init() override {
    // The name is just "start", so it makes sense only together with the theme "craft".
    On(Bus().CraftScope, &CraftScope::StartCraftEvent, "start",
       [](const auto& args, EventProperties& properties) {
         properties = {{"scheme_id", args.SchemeId}, {"quantity", args.Quantity}};
       });
  }
};

/// The assistant that dismantles items.
class ManufactureAssistAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "manufacture"; }
  void Init() override {
    On(Bus().ManufactureAssistScope, &ManufactureAssistScope::DismantleStartEvent, "start_dismantle",
       [](const auto& args, EventProperties& properties) { properties.Set("stack_size", args.StackSize); });
  }
};

// Tells which discount the player has clicked on; what he does afterwards is not followed here.
class DiscountsAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "discounts"; }
  void Init() override {
    On(Bus().DiscountsScope, &DiscountsScope::DiscountClickEvent, "discount_click",
       [](const auto& args, EventProperties& properties) {
         // The static row gives both the id and the title, so DiscountData and its Dic must be set
         // when the event comes.
         const auto& row = *args.DiscountData->Dic;
         properties = {{"discount_id", row.discount_id()},
                       {"discount_title", DiscountsDicExt::GetTitle(row)}};
       });
  }
};

// Tells of slots bought and of amounts entered on the numpad. The two events have no properties in
// common.
class InventoryAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "inventory"; }
  void Init() override {
    On(Bus().InventoryScope, &InventoryScope::BuySlotEvent, "buy_slot",
       [](const auto& args, EventProperties& properties) {
         // The set is only added to in this function, never assigned, so the price may come first.
         AddPrice(properties, args.Price);
         properties.Set("count", args.Quantity);
         // The model is read while the event is handled, so the two slot counts below show the
         // inventory as it is at that moment.
         const auto inventory = args.Game->template Get<InventoryManager>()->Model();
         // Outside the chest the artifacts themselves are counted; for the chest its total number
         // of slots is added, filled or not. With 30 in the bag, 10 worn and a chest of 60, the
         // result is 100.
         const size_t outsideChest = inventory->BagArtifacts().size() + inventory->Equipment().size();
         // The cast comes before the addition, so that the sum is made in signed numbers and not
         // in size_t.
         properties.Set("available_slots_count",
                        static_cast<int32_t>(outsideChest) + inventory->ChestTotalSlotsNum());
         // Counted over all scopes, not just the one in which the slot was bought.
         properties.Set("empty_slots_count", inventory->EmptySlotsNum(InvetoryScope::ALL));
       });
    On(Bus().InventoryScope, &InventoryScope::UsingNumpadEvent, "using_numpad",
       [](const auto& args, EventProperties& properties) {
         properties = {{"article_title", args.ArticleTitle},
                       {"article_id", args.ArticleId},
                       {"amount", args.Amount},
                       {"value", args.Value}};
       });
  }
};

// Each listener is added under the name of its class, so the text and the type in a line must be
// changed together.
const bool ARE_KNOWN =
    AnalyticsParts::AddListener<ShopAnalyticsListener>("ShopAnalyticsListener") &&
    AnalyticsParts::AddListener<AuchanAnalyticsListener>("AuchanAnalyticsListener") &&
    AnalyticsParts::AddListener<CraftAnalyticsListener>("CraftAnalyticsListener") &&
    AnalyticsParts::AddListener<ManufactureAssistAnalyticsListener>("ManufactureAssistAnalyticsListener") &&
    AnalyticsParts::AddListener<DiscountsAnalyticsListener>("DiscountsAnalyticsListener") &&
    AnalyticsParts::AddListener<InventoryAnalyticsListener>("InventoryAnalyticsListener");

}  // namespace
