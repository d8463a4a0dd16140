/*
 * Checks the requests of the services around payments, items and trade: paid services, shop,
 * Auchan, balance, craft, collections and school. Each table calls the methods one by one on a
 * scripted connection and compares the single command sent with the expected name and JSON. Where
 * a test ends with the push check, the same service must also take its module's pushes without
 * throwing. A separate test follows one balance push through to the event and the value its
 * handler receives.
 */
#include "net/services/AuchanService.h"
#include "net/services/BalanceService.h"
#include "net/services/CollectionsService.h"
#include "net/services/CraftService.h"
#include "net/services/SchoolService.h"
#include "net/services/ServicesService.h"
#include "net/services/ShopService.h"
#include "protocol/Common.pb.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModServices.pb.h"
#include "tests/net/services/ServiceCases.h"

using namespace protocol;

namespace {

// Builds the payment options for GetPaymentData. The ids run 7, 5 rather than upwards, so a
// request that sorted them would not match the expected JSON.
std::vector<Shared<protocol::services::OptionEntry>> TwoOptions() {
  std::vector<Shared<protocol::services::OptionEntry>> options;
  for (int id : {7, 5}) {
    // Each option gets its own entry; sharing one would leave both with the id set last.
    options.push_back(std::make_shared<protocol::services::OptionEntry>());
    options.back()->set_option_id(id);
  }
  return options;
}

TEST_F(ServiceCases, Services) {
  using S = ServicesService;
  using namespace protocol::services;
  // False flags and empty lists don't show in the JSON: ChangeApr(4, false) prints only newAprId
  // and RepairGolemItem({}) prints {}. ChangeNick("Owl", true) shows that a true flag does appear,
  // as checkOnly.
  ExpectRequests<S>({
      {[](S& s) {
         // The slots must be sent in the order given, 2 before 1.
         s.RepairUserItem({2, 1});
       },
       "RepairUserItem", R"({"slotIds":[2,1]})"},
      {[](S& s) { s.ReforgeUserItem(2); }, "ReforgeUserItem", R"({"slotId":2})"},
      {[](S& s) { s.RestoreUserItem(2); }, "RestoreUserItem", R"({"slotId":2})"},
      {[](S& s) { s.BuyUserSlots(5); }, "BuyUserSlots", R"({"quantity":5})"},
      {[](S& s) { s.RepairGolemItem({}); }, "RepairGolemItem", "{}"},
      {[](S& s) { s.ReforgeGolemItem(2); }, "ReforgeGolemItem", R"({"slotId":2})"},
      {[](S& s) { s.RestoreGolemItem(2); }, "RestoreGolemItem", R"({"slotId":2})"},
      {[](S& s) { s.BuyGolemSlots(5); }, "BuyGolemSlots", R"({"quantity":5})"},
      {[](S& s) { s.BuyNextLevel(); }, "BuyNextLevel", ""},
      {[](S& s) { s.ChangeNick("Owl", true); }, "ChangeNick", R"({"newNick":"Owl","checkOnly":true})"},
      {[](S& s) { s.ChangeApr(4, false); }, "ChangeApr", R"({"newAprId":4})"},
      {[](S& s) { s.BuyMedal(4); }, "BuyMedal", R"({"medalId":4})"},
      {[](S& s) { s.ApplyMedalApr(4); }, "ApplyMedalApr", R"({"medalId":4})"},
      {[](S& s) { s.PayoffBan(); }, "PayoffBan", "{}"},
      {[](S& s) { s.GetAssistantsStatus(); }, "GetAssistantsStatus", ""},
      {[](S& s) { s.GetAccountOptions(); }, "GetAccountOptions", ""},
      {[](S& s) { s.BuyAccount(7); }, "BuyAccount", R"({"optionId":7})"},
      {[](S& s) { s.DoExchange(7); }, "DoExchange", R"({"optionId":7})"},
      {[](S& s) { s.GetOptionArtikuls(7); }, "GetOptionArtikuls", R"({"optionId":7})"},
      {[](S& s) { s.GetPaymentData(TwoOptions(), ProtoGetPaymentDataCmd::LITE); }, "GetPaymentData",
       R"({"options":[{"optionId":7},{"optionId":5}],"format":"LITE"})"},
      {[](S& s) { s.GetEndlessPaymentOptions(); }, "", ""},
      {[](S& s) { s.EvaluatePaymentRewards(); }, "EvaluatePaymentRewards", ""},
      {[](S& s) { s.GetPaymentBonus(); }, "GetPaymentBonus", ""},
      {[](S& s) { s.GetDiscounts(); }, "GetDiscounts", ""},
      {[](S& s) { s.GetActivePromotions(); }, "GetActivePromotions", ""},
      {[](S& s) { s.GetSpecialOffer(); }, "GetSpecialOffer", "{}"},
      {[](S& s) { s.CancelSpecialOffer(7, true); }, "CancelSpecialOffer",
       R"({"optionId":7,"purchased":true})"},
      {[](S& s) {
         // The log name has a plural that the method lacks, "GetAdPlacementsInfo". Both the
         // placement ids and the source id are 32-bit, so they print without quotes.
         s.GetAdPlacementInfo({1, 2}, 3);
       },
       "GetAdPlacementsInfo", R"({"placementIds":[1,2],"sourceId":3})"},
      {[](S& s) { s.CreateAdPlacementTx(AdPlacement(2), 3, 7); }, "CreateAdPlacementTx",
       R"({"placementId":2,"sourceId":3,"optionId":7})"},
      {[](S& s) { s.RejectAdPlacement("tx"); }, "RejectAdPlacementTx", R"({"transactionId":"tx"})"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, Shop) {
  using S = ShopService;
  // Owner and artifact ids are 64-bit and quoted, slots are 32-bit and bare: BuyArtifact(42, 8, 3)
  // gives "42", "8" and 3. The artifact's field is artId in some requests and artifactId in
  // others, and the exact comparison holds each row to its own spelling.
  ExpectRequests<S>({
      {[](S& s) { s.GetShopItemsInfo(42); }, "GetShopItemsInfo", R"({"ownerId":"42"})"},
      {[](S& s) { s.BuyArtifact(42, 8, 3); }, "BuyArtifact",
       R"({"ownerId":"42","artId":"8","destSlotId":3})"},
      {[](S& s) { s.MoveArtifactFromUserToShop(8, 3); }, "MoveArtifactFromUserToShop",
       R"({"artId":"8","destSlotId":3})"},
      {[](S& s) { s.MoveArtifactFromShopToUser(8, 3); }, "MoveArtifactFromShopToUser",
       R"({"artId":"8","destSlotId":3})"},
      {[](S& s) { s.GetArtifactMinPrice(8); }, "GetArtifactMinPrice", R"({"artifactId":"8"})"},
      {[](S& s) { s.GetMarketArtifacts(); }, "GetMarketArtifacts", ""},
      {[](S& s) { s.GetUserOtherMarketArtifacts(8); }, "GetUserOtherMarketArtifacts",
       R"({"artifactId":"8"})"},
      {[](S& s) { s.BuyMarketArtifact(8, 3); }, "BuyMarketArtifact", R"({"artifactId":"8","destSlotId":3})"},
      {[](S& s) { s.ExitMarket(); }, "ExitMarket", ""},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, Auchan) {
  using S = AuchanService;
  // The slot -1 wraps to 4294967295 in its unsigned field, as in the main service's SellArtifact.
  // The price is an empty resource set but is still sent, so it prints as {} instead of being left
  // out.
  ExpectRequests<S>({
      {[](S& s) { s.GetAuchanItemsInfo(); }, "GetAuchanItemsInfo", ""},
      {[](S& s) { s.BuyAuchanItem(8, -1, ResourceSet()); }, "BuyAuchanItem",
       R"({"artId":"8","destSlotId":4294967295,"price":{}})"},
  });
}

TEST_F(ServiceCases, Balance) {
  using S = BalanceService;
  // Only the first name carries the "BalanceCommands." prefix. Both requests have a message type
  // with nothing to print, hence "{}" and not "".
  ExpectRequests<S>({
      {[](S& s) { s.GetUserBalance(); }, "BalanceCommands.GetUserBalance", "{}"},
      {[](S& s) { s.GetEnergyRegenStatus(); }, "GetEnergyRegenStatus", "{}"},
  });
  ExpectTakesPushes<S>();
}

// The push carries a whole number of hundredths and the event passes on whole units: 12345 must be
// heard as 123.45.
TEST_F(ServiceCases, TheBankTellsItsMoneyInHundredths) {
  std::vector<double> heard;
  // Has to be attached before the push, as the list is filled only while the event is raised.
  ServiceFactory::GetService<BalanceService>()->ExternalMoneyChangedEvent +=
      [&](double money) { heard.push_back(money); };
  auto message = std::make_shared<protocol::balance::ProtoBalanceChangedEvt>();
  message->set_current_value(12345);
  connection->PushEvent({27, protocol::balance::MONEY_CHANGED, message});
  // ElementsAre compares the doubles exactly, without tolerance, and also requires that one push
  // raises the event once.
  EXPECT_THAT(heard, testing::ElementsAre(123.45));
}

TEST_F(ServiceCases, Craft) {
  using S = CraftService;
  // In DismantleArtifact(4, true, false, 42) the true flag is sellDrop and the false one goes
  // unprinted; the owner comes last in the call but before sellDrop in the JSON.
  // DismantleArtifactFromDrop(8, false, true) has it the other way round, so only wholeStack
  // shows. RemoveUserSheme must log "RemoveUserScheme", spelled differently from the method.
  ExpectRequests<S>({
      {[](S& s) { s.GetUserProfessions(); }, "GetUserProfessions", "{}"},
      {[](S& s) { s.AcquireProfession(2); }, "AcquireProfession", R"({"professionId":2})"},
      {[](S& s) { s.GetUserSchemes(); }, "GetUserSchemes", "{}"},
      {[](S& s) { s.RemoveUserSheme(3); }, "RemoveUserScheme", R"({"schemeId":3})"},
      {[](S& s) { s.GetUserCraftSlotsInfo(); }, "GetUserCraftSlotsInfo", "{}"},
      {[](S& s) { s.OpenCraftSlot(1); }, "OpenCraftSlot", R"({"craftSlotId":1})"},
      {[](S& s) { s.StartCraft(3, 10); }, "StartCraft", R"({"schemeId":3,"quantity":10})"},
      {[](S& s) { s.CancelCraft(1); }, "CancelCraft", R"({"craftSlotId":1})"},
      {[](S& s) { s.SpeedupCraft(1); }, "SpeedupCraft", R"({"craftSlotId":1})"},
      {[](S& s) { s.DismantleArtifact(4, true, false, 42); }, "DismantleArtifact",
       R"({"slotId":4,"ownerId":"42","sellDrop":true})"},
      {[](S& s) { s.DismantleArtifactFromDrop(8, false, true); }, "DismantleArtifactFromDrop",
       R"({"dropArtifactId":"8","wholeStack":true})"},
      {[](S& s) { s.ManufactureGetInfo(); }, "ManufactureGetInfo", ""},
      {[](S& s) { s.ManufacturePutArtifact(8); }, "ManufacturePutArtifact", R"({"artifactId":"8"})"},
      {[](S& s) { s.ManufactureTakeArtifact(8, 4); }, "ManufactureTakeArtifact",
       R"({"artifactId":"8","slotId":4})"},
      {[](S& s) { s.ManufactureDismantle(10); }, "ManufactureDismantle", R"({"stackSize":10})"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, Collections) {
  using S = CollectionsService;
  // The user id is quoted as a 64-bit value, and the collection ids are bare 32-bit numbers. This
  // test checks requests only.
  ExpectRequests<S>({
      {[](S& s) { s.GetUserCollections(42); }, "GetUserCollections", R"({"userId":"42"})"},
      {[](S& s) { s.ImproveUserCollection(3); }, "ImproveUserCollection", R"({"collectionId":3})"},
      {[](S& s) { s.BuyUserCollection(3); }, "BuyUserCollection", R"({"collectionId":3})"},
  });
}

TEST_F(ServiceCases, School) {
  using S = SchoolService;
  // These names hold a "MagicTowerCommands." prefix and the name of the request message, not that
  // of the method. AccelerateLearnSpell takes the spell before the owner, while the JSON has
  // ownerId first.
  ExpectRequests<S>({
      {[](S& s) { s.GetSchoolInfo(42); }, "MagicTowerCommands.ProtoGetSchoolInfoCmd", R"({"ownerId":"42"})"},
      {[](S& s) { s.GetUserSpells(); }, "MagicTowerCommands.ProtoGetUserSpellsCmd", "{}"},
      {[](S& s) { s.StartLearnSpell(12); }, "MagicTowerCommands.ProtoStartLearnSpellCmd",
       R"({"spellId":12})"},
      {[](S& s) { s.CancelLearnSpell(12); }, "MagicTowerCommands.ProtoCancelLearnSpellCmd",
       R"({"spellId":12})"},
      {[](S& s) { s.AccelerateLearnSpell(12, 42); }, "MagicTowerCommands.ProtoAccelerateLearnSpellCmd",
       R"({"ownerId":"42","spellId":12})"},
  });
  ExpectTakesPushes<S>();
}

}  // namespace
