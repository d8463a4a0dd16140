/*
 * Runs the market's model and controller against a scripted connection: a request is kept in
 * `sent`, and the test answers it with protobuf text when it likes. Running the controller asks
 * for the lots, and Enter answers that. Lists for the side panel are announced by an event, whose
 * handler notes their ids in `extraLots`, so tests can check both the contents and how often
 * something was shown. Lots are told apart by their artifact ids, such as 101, and their kinds
 * refer to the rows in ROWS.
 */
#include <gmock/gmock.h>

#include "data/cost/Payer.h"
#include "items/market/MarketController.h"
#include "net/services/ShopService.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModShop.pb.h"
#include "session/bank/BankModel.h"
#include "session/bank/ZnBillingModel.h"
#include "tests/items/GivenInventory.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/protocol/Read.h"
#include "tests/resources/Bundles.h"
#include "tests/session/Till.h"
#include "tests/ui/InterfaceApp.h"

using namespace protocol::shop;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Kinds 1 and 3 share set 8, and kinds 1 and 2 share type 1, which is what the tests on sets and
// similar items rest on. The chest has one page of five slots, and at most two similar items are
// shown.
constexpr const char* ROWS = R"(
    artikuls { artikul_id: 1 type_id: 1 set_id: [ 7, 8 ] messages { content_string_id: 1 message: "b" } }
    artikuls { artikul_id: 2 type_id: 1 set_id: 9 messages { content_string_id: 1 message: "a" } }
    artikuls { artikul_id: 3 type_id: 2 set_id: 8 messages { content_string_id: 1 message: "Äh" } }
    artikul_types { type_id: 1 possible_slots: 1 } artikul_types { type_id: 2 possible_slots: 2 }
    parameters { name: "chest_pages_count" value: "1" } parameters { name: "slots_per_chest_page" value: "5" }
    parameters { name: "market_similar_items_count" value: "2" }
    market_options { base_option { option_id: 11 resources { money_real: 3 } } artifacts { art_id: 901 artikul_id: 1 } }
    market_options { base_option { option_id: 12 resources { money_real: 3 } } artifacts { art_id: 902 artikul_id: 1 } }
    market_options { base_option { option_id: 13 resources { money_real: 3 } } artifacts { art_id: 903 artikul_id: 1 } }
    market_options { base_option { option_id: 14 resources { money_real: 3 } } })";

// Text for one lot; texts can be joined with + because the field is repeated.
std::string Lot(int id, int kind) {
  return "artifacts { artifact { artifact { artifact { art_id: " + std::to_string(id) +
         " artikul_id: " + std::to_string(kind) + " } } price { money_game: 5 } } }";
}

std::vector<uint64_t> IdsOf(const MarketLotList& lots) {
  std::vector<uint64_t> ids;
  for (const auto& lot : lots) {
    ids.push_back(lot->ArtifactId());
  }
  return ids;
}

/// A player with one free slot, 67, looks at the market.
struct MarketTest : testing::Test {
  MarketTest() {
    inventory.model->ParseSlotChanges({inventory.Change(67, 0)});
    model = Make<MarketModel>(inventory.user, inventory.artifacts, bank, inventory.game);
    controller = Make<MarketController>(model, events, Make<BalancePayer>());
    // The ids are copied when the event comes, as the model's result is replaced by the next
    // request.
    events->ExtraArtifactsRequestedEvent +=
        [this] { extraLots.push_back(IdsOf(*model->ExtraArtifactsResult())); };
    controller->Run();
  }
  // Ending twice must be harmless, as one test has already ended the controller by then.
  ~MarketTest() override { controller->End(); }

  template <class Message>
  void Answer(const std::string& text) {
    // Answers the latest request only. The Ref keeps it alive while its handler runs, which may
    // send others and make the list grow.
    const Ref<SrvCommand> question = connection->sent.back();
    question->Execute(Read<Message>(text), 1);
  }
  void Enter(const std::string& lots) { Answer<ProtoGetMarketArtifactsAns>(lots); }

  ResourcesEngine engine;
  InterfaceApp app;
  Ref<ScriptedConnection> connection = Make<ScriptedConnection>();
  // Built right after the connection it uses, before the model and the controller ask for any
  // service.
  ServiceFactory factory{connection, Make<AppScope>()};
  GivenInventory inventory{ROWS};
  Ref<bank::BankModel> bank = Make<bank::BankModel>(
      inventory.user, inventory.tables,
      Make<bank::ZnBillingModel>(nullptr, Make<Till>(), inventory.game, inventory.user));
  Ref<MarketEvents> events = Make<MarketEvents>();
  Ref<MarketModel> model;
  Ref<MarketController> controller;
  std::vector<std::vector<uint64_t>> extraLots;
};

TEST_F(MarketTest, LotsStandByTheirTitlesTheOldestFirst) {
  Enter(Lot(101, 1) + Lot(102, 2) + Lot(103, 2));
  // Titles come first: "a" of kind 2 before "b" of kind 1. Equal titles go by id, so 102 stands
  // before 103.
  EXPECT_THAT(IdsOf(model->UserLots()), ElementsAre(102, 103, 101));
  const auto service = ServiceFactory::GetService<ShopService>();
  service->MarketArtifactsAddedEvent(
      Read<ProtoMarketArtifactsAddedEvt>(Lot(104, 2) + Lot(101, 1) + Lot(105, 3)));
  // "Äh" sorts as a letter near "a" and so comes before "b"; by plain bytes it would stand last.
  EXPECT_THAT(IdsOf(model->UserLots()), ElementsAre(102, 103, 104, 105, 101))
      << "the repeated one stands there once";
  // The unknown id 404 is passed over without disturbing the rest.
  service->MarketArtifactsRemovedEvent(Read<ProtoMarketArtifactsRemovedEvt>("artifact_ids: [ 103, 404 ]"));
  EXPECT_THAT(IdsOf(model->UserLots()), ElementsAre(102, 104, 105, 101));
}

TEST_F(MarketTest, WhatWasPaidForArrivesThoughTheWindowIsClosed) {
  Enter(Lot(101, 1));
  controller->BuyMarketArtifact(101);
  // Kept before End, so that the answer reaches this very request afterwards.
  const auto purchase = connection->sent.back();
  controller->End();
  purchase->Execute(
      Read<ProtoBuyArtifactAns>("changes { slot_id: 67 artifact { art_id: 101 artikul_id: 1 } }"), 1);
  const auto bought = inventory.model->GetArtifactBySlotId(67);
  ASSERT_TRUE(bought);
  // The item is no longer a lot: it lies in slot 67 and belongs to the player, though the
  // controller had stopped listening.
  EXPECT_EQ(bought->SlotType, InventorySlotType::USER);
}

TEST_F(MarketTest, AnOldRecordDoesNotOfferWhatThePlayerHas) {
  const auto own = inventory.Put(67, 1);
  // The first lot carries the id of an item the player already holds. Its slot type must stay
  // USER, while a real lot such as 101 becomes SHOP.
  Enter(Lot(static_cast<int>(own->ArtifactId()), 1) + Lot(101, 1));
  EXPECT_EQ(own->SlotType, InventorySlotType::USER);
  EXPECT_EQ(model->FindUserLot(101)->Lot->Artifact->SlotType, InventorySlotType::SHOP);
}

TEST_F(MarketTest, ASellersLotsAreAskedForOnceAndShownOnlyIfStillWanted) {
  Enter(Lot(101, 1) + Lot(102, 2) + Lot(103, 3));
  controller->GetUserOtherMarketArtifacts(101);
  const size_t asked = connection->sent.size();
  // Answered from the lots at hand without a request, so the seller's question is still the last
  // one sent when the answer comes below.
  controller->GetSimilarArtifacts(*model->FindUserLot(103)->Lot, model->UserLots());
  Answer<ProtoGetUserOtherMarketArtifactsAns>("artifact_ids: [ 102, 404 ]");
  EXPECT_THAT(extraLots, ElementsAre(ElementsAre(103))) << "the player has gone on to something else";
  controller->GetUserOtherMarketArtifacts(102);
  // The late answer was not shown but was remembered, for every lot it links: 102 finds 101 as its
  // seller's other lot without a new request.
  EXPECT_EQ(connection->sent.size(), asked);
  EXPECT_THAT(extraLots.back(), ElementsAre(102, 101));
  model->RemoveArtifacts(std::vector<uint64_t>{102});
  controller->GetUserOtherMarketArtifacts(101);
  // The remembered list is filtered by what is still on the market, so the removed 102 does not
  // come back.
  EXPECT_THAT(extraLots.back(), ElementsAre(101));

  // After a lost line what he sells is asked for anew.
  model->PopulateMarketArtifacts(Read<ProtoGetMarketArtifactsAns>(Lot(101, 1) + Lot(104, 2)));
  controller->GetUserOtherMarketArtifacts(101);
  EXPECT_EQ(connection->sent.size(), asked + 1);
}

TEST_F(MarketTest, LotsOfTheGuildComeAndGoByTheClock) {
  EXPECT_THAT(IdsOf(model->MarketOptions()), ElementsAre(901, 902, 903)) << "the last one has no item";
  Enter(
      R"(options { option_id: 11 end_backtimer: 0 } options { option_id: 12 start_backtimer: 20 end_backtimer: 900 }
           options { option_id: 13 end_backtimer: 60 })");
  // Timers count in seconds from the answer: 11 has already ended, 12 begins in 20, and 13 runs
  // for another 60.
  EXPECT_THAT(IdsOf(model->MarketOptions()), ElementsAre(903));
  engine.Advance(22);
  EXPECT_THAT(IdsOf(model->MarketOptions()), ElementsAre(903, 902));
  // That makes 62 seconds in all, past the end of 13 but well before the 900 of 12.
  engine.Advance(40);
  EXPECT_THAT(IdsOf(model->MarketOptions()), ElementsAre(902));
}

TEST_F(MarketTest, WhatMakesASetComesBeforeWhatIsSimilar) {
  Enter(Lot(101, 1) + Lot(102, 2) + Lot(103, 3));
  const auto beside = [&](uint64_t id, const MarketLotList& candidates) {
    controller->GetOptionsLots(*model->FindUserLot(id)->Lot, candidates);
    return extraLots.back();
  };
  // 103 and 101 both carry set 8 and fill the two places, so 102, which is only of the same type,
  // is left out.
  EXPECT_THAT(beside(101, model->UserLots()), ElementsAre(103, 101));
  // Set 9 has no other member here, so the type decides: 101 shares type 1 with 102, and 103 does
  // not.
  EXPECT_THAT(beside(102, {model->FindUserLot(101), model->FindUserLot(103)}), ElementsAre(101));
  controller->GetOtherOptionsArtifacts(model->UserLots());
  // Three candidates are given, but the limit of two holds for this list as well.
  EXPECT_EQ(extraLots.back().size(), 2);
}

}  // namespace
