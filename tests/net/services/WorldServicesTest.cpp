/*
 * Checks the requests of the world, tree, cave, tutorial and portals services against tables of
 * expected names and JSON. Each row must produce exactly one command on the scripted connection.
 * All but the tutorial test then push the module's events into the service, which must take them
 * without throwing.
 */
#include "net/services/CaveService.h"
#include "net/services/PortalsService.h"
#include "net/services/TreeService.h"
#include "net/services/TutorialService.h"
#include "net/services/WorldService.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModPortal.pb.h"
#include "protocol/ModWorld.pb.h"
#include "tests/net/services/ServiceCases.h"

using namespace protocol;

namespace {

TEST_F(ServiceCases, World) {
  using S = WorldService;
  using namespace protocol::world;
  // The names are built in several ways and must match to the dot and space.
  // AccelerateBuilding(77, 2) logs the building before the owner, "2 77", whereas KickMonster(77,
  // 5) keeps the order of its arguments. The isle flag is in camel case in the name but in the
  // enum's own spelling in the JSON. GetHordeInfo(true) prints isCave, while ExitHorde(false)
  // leaves just {}.
  ExpectRequests<S>({
      {[](S& s) { s.GetUserIsleInfo(42, ProtoGetUserIsleInfoCmd::LIST_OF_USERS_CONTINUE); },
       "WorldService.GET_USER_ISLE_INFO_42_ListOfUsersContinue",
       R"({"userId":"42","Flag":"LIST_OF_USERS_CONTINUE"})"},
      {[](S& s) { s.KickFromIsle(42); }, "KickFromIsle", R"({"userId":"42"})"},
      {[](S& s) { s.StartBuilding(2); }, "WorldService.StartBuilding 2", R"({"buildingType":2})"},
      {[](S& s) { s.AccelerateBuilding(77, 2); }, "WorldService.AccelerateBuilding. 2 77",
       R"({"ownerId":"77","buildingType":2})"},
      {[](S& s) { s.CancelBuilding(2); }, "WorldService.CancelBuilding. 2", R"({"buildingType":2})"},
      {[](S& s) { s.GetMonsterInfo(77); }, "WorldService.GetMonsterInfo 77", R"({"ownerId":"77"})"},
      {[](S& s) { s.KickMonster(77, 5); }, "KickMonster 77 5", R"({"ownerId":"77","monsterId":5})"},
      {[](S& s) { s.AttackMonster(77); }, "WorldService.AttackMonster 77", R"({"ownerId":"77"})"},
      {[](S& s) { s.GetHordeInfo(true); }, "GetHordeStateInfo", R"({"isCave":true})"},
      {[](S& s) { s.ExitHorde(false); }, "ExitHorde", "{}"},
      {[](S& s) { s.StartAnimation(3, 77); }, "StartAnimation", R"({"ownerId":"77","animationId":3})"},
      {[](S& s) { s.GetAnimationsInfo(); }, "GetAnimationsInfo", "{}"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, Tree) {
  using S = TreeService;
  // BuyLicense has no request message, so its payload must be empty. GetBonus quotes the 64-bit
  // owner and leaves the bonus id bare.
  ExpectRequests<S>({
      {[](S& s) { s.GetBonus(77, 3); }, "GetBonus", R"({"ownerId":"77","bonusId":3})"},
      {[](S& s) { s.BuyLicense(); }, "BuyLicense", ""},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, Cave) {
  using S = CaveService;
  // Both commands are sent without a message, and their log names have a "CaveCommands." prefix
  // and a "Cmd" ending that the methods don't.
  ExpectRequests<S>({
      {[](S& s) { s.SearchCave(); }, "CaveCommands.SearchCaveCmd", ""},
      {[](S& s) { s.GetCaveInfo(); }, "CaveCommands.GetCaveInfoCmd", ""},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, Tutorial) {
  using S = TutorialService;
  // The params "{}" are an ordinary string to protobuf and come back quoted, not as a nested
  // object. GetUserIsleInfo is called with LIST_OF_USERS, and the expected JSON has the user id
  // alone, without a flag.
  ExpectRequests<S>({
      {[](S& s) { s.StartTutorial("en", consts::ANDROID); }, "StartTutorial",
       R"({"language":"en","platform":"ANDROID"})"},
      {[](S& s) { s.LogTutorialStep(1, 2, "{}"); }, "LogTutorialStep",
       R"({"tutorialId":1,"stepId":2,"params":"{}"})"},
      {[](S& s) { s.StartTutorialBattle(); }, "StartTutorialBattle", "{}"},
      {[](S& s) { s.ResumeTutorialBattle(); }, "ResumeTutorialBattle", "{}"},
      {[](S& s) { s.GetUserInfo(); }, "GetUserInfo", "{}"},
      {[](S& s) { s.GetUserIsleInfo(42, protocol::world::ProtoGetUserIsleInfoCmd::LIST_OF_USERS); },
       "GetUserIsleInfo", R"({"userId":"42"})"},
  });
}

TEST_F(ServiceCases, Portals) {
  using S = PortalsService;
  // DoBet gets one choice with no fields set. A list element is printed even when it is empty, so
  // the result is [{}]; an empty list would give {} for the whole request. BuyShopItem(500, 42, 3)
  // takes the price first, but the JSON puts it last. RequestCombat is the one row here with an
  // empty name.
  ExpectRequests<S>({
      {[](S& s) { s.Subscribe(); }, "Subscribe", "{}"},
      {[](S& s) { s.Unsubscribe(); }, "Unsubscribe", "{}"},
      {[](S& s) { s.RegisterUser(); }, "RegisterUser", "{}"},
      {[](S& s) { s.GetPortalInfo(); }, "GetPortalInfo", "{}"},
      {[](S& s) { s.GetStageInfo(); }, "GetStageInfo", "{}"},
      {[](S& s) { s.GetMonsterInfo(); }, "GetMonsterInfo", "{}"},
      {[](S& s) { s.RequestCombat(); }, "", "{}"},
      {[](S& s) { s.ComebackToStage(); }, "ComebackToStage", "{}"},
      {[](S& s) { s.GetBetList(3); }, "GetBetList", R"({"id":"3"})"},
      {[](S& s) { s.UpdateBetList(); }, "UpdateBetList", "{}"},
      {[](S& s) { s.DoBet({std::make_shared<protocol::portal::ProtoDoBetCmd::BetChoice>()}); }, "DoBet",
       R"({"bets":[{}]})"},
      {[](S& s) { s.GetBetsHistory(); }, "GetBetHistory", "{}"},
      {[](S& s) { s.GetBetPoolInfo(); }, "GetBetPoolInfo", "{}"},
      {[](S& s) { s.GetJackpotInfo(); }, "GetJackpotInfo", "{}"},
      {[](S& s) { s.GetStoreItemsInfo(); }, "GetStoreArtifactItems", "{}"},
      {[](S& s) { s.BuyShopItem(500, 42, 3); }, "BuyStoreArtifactItem",
       R"({"artId":"42","destSlotId":3,"price":"500"})"},
  });
  ExpectTakesPushes<S>();
}

}  // namespace
