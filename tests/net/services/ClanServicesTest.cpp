/*
 * Checks the requests of the clan, clan war, isle, magic tower and colossus services by the
 * command name and JSON message each call must produce. The names are part of the agreement with
 * the server and sometimes differ from the method's name, even in spelling, so they are compared
 * exactly. One further test answers the founding and dissolving of a clan, to fix the order in
 * which the token's handler and the service's events are called.
 */
#include "net/services/ClanIsleService.h"
#include "net/services/ClansService.h"
#include "net/services/ClanWarsService.h"
#include "net/services/ColossusService.h"
#include "net/services/MagicTowerService.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "tests/net/services/ServiceCases.h"

using namespace protocol;

namespace {

TEST_F(ServiceCases, Clans) {
  using S = ClansService;
  using namespace protocol::clans;
  // Two commands go by names unlike their methods: PutRequestForJoin is sent as
  // PutRequiestForJoin, and GetGolemArtifacts as GetGolemSlotsInfo. Clan, user and artifact ids
  // are 64-bit and appear as strings, while flags and slots are plain numbers. The golem slot -1
  // wraps to 4294967295 in its unsigned field.
  ExpectRequests<S>({
      {[](S& s) { s.CreateClan("Owls", "We fly", 3); }, "CreateClan",
       R"({"name":"Owls","description":"We fly","flags":3})"},
      {[](S& s) { s.UnregisterClan(); }, "UnregisterClan", "{}"},
      {[](S& s) { s.ChangeClanInfo(7, ProtoCreateClanCmd()); }, "ChangeClanInfo",
       R"({"clanId":"7","clanSetting":{}})"},
      {[](S& s) { s.SetClanStateFlags(7, 2); }, "SetClanStateFlags", R"({"clanId":"7","flags":2})"},
      {[](S& s) { s.GetOwnClanInfo(); }, "GetOwnClanInfo", "{}"},
      {[](S& s) {
         // The ids must keep the caller's order, 7 before 5, and not be sorted.
         s.GetShortClansInfo({7, 5});
       },
       "GetShortClansInfo", R"({"clanIds":["7","5"]})"},
      {[](S& s) { s.GetMembersList(7); }, "GetMembersList", R"({"clanId":"7"})"},
      {[](S& s) { s.KickMember(7, 42); }, "KickMember", R"({"clanId":"7","userId":"42"})"},
      {[](S& s) { s.AppointHead(7, 42); }, "AppointHead", R"({"clanId":"7","userId":"42"})"},
      {[](S& s) { s.LeaveClan(7); }, "LeaveClan", R"({"clanId":"7"})"},
      {[](S& s) { s.BuyAddPlace(7); }, "BuyAddPlace", R"({"clanId":"7"})"},
      {[](S& s) { s.GetClanVacanciesList(ProtoGetClanVacanciesListCmd()); }, "GetClanVacanciesList", "{}"},
      {[](S& s) { s.PutRequestForJoin(7); }, "PutRequiestForJoin", R"({"clanId":"7"})"},
      {[](S& s) { s.CancelRequestForJoin(); }, "CancelRequestForJoin", "{}"},
      {[](S& s) { s.GetJoinRequestList(ProtoGetJoinRequestListCmd()); }, "GetJoinRequestList", "{}"},
      {[](S& s) { s.ApproveJoinRequest(7, 42); }, "ApproveJoinRequest", R"({"clanId":"7","userId":"42"})"},
      {[](S& s) {
         // One command refuses several users at once, again in the order given.
         s.RefuseJoinRequests(7, {42, 41});
       },
       "RefuseJoinRequests", R"({"clanId":"7","userIds":["42","41"]})"},
      {[](S& s) { s.GetClanTreasury(); }, "GetClanTreasury", "{}"},
      {[](S& s) { s.AddToTreasury(7, ResourceSet()); }, "AddToTreasury", R"({"clanId":"7","toAdd":{}})"},
      {[](S& s) { s.RepayCreditDebt(); }, "RepayCreditDebt", ""},
      {[](S& s) { s.GetGolemArtifacts(9); }, "GetGolemSlotsInfo", R"({"golemId":"9"})"},
      {[](S& s) { s.SwapGolemSlots(2, -1); }, "SwapGolemSlots", R"({"fromSlotId":2,"toSlotId":4294967295})"},
      {[](S& s) { s.PutUserItemToGolem(8, 3); }, "PutUserItemToGolem", R"({"artId":"8","slotId":3})"},
      {[](S& s) { s.SellGolemItem(3); }, "SellGolemItem", R"({"slotId":3})"},
  });
  ExpectTakesPushes<S>();
}

// Both events come after the token's own handler, but they treat a refusal differently: a refused
// founding still raises its event, a refused dissolving does not.
TEST_F(ServiceCases, ClansAreFoundedAndDissolvedAfterTheirTokens) {
  using namespace protocol::clans;
  const auto service = ServiceFactory::GetService<ClansService>();
  std::vector<std::string> heard;
  // The event hands over the whole answer, so a listener can read the error code and tell a
  // refusal from a new clan.
  service->ClanCreatedEvent += [&](const Shared<ProtoCreateClanAns>&) { heard.push_back("created"); };
  service->ClanUnregisteredEvent +=
      [&](const Shared<ProtoUnregisterClanAns>&) { heard.push_back("dissolved"); };
  // Generic because the two answers are different types that share an error_code field; a negative
  // code stands for a refusal here.
  const auto refuse = [](auto& answer) { answer.set_error_code(-1); };

  // The handler is added before the answer is given, since Answer runs the command at once.
  service->CreateClan("Owls", "", 0)->AddResultHandler([&](auto&) { heard.push_back("token"); });
  connection->Answer<ProtoCreateClanAns>(refuse);
  EXPECT_THAT(heard, testing::ElementsAre("token", "created"));

  // A clan that could not be dissolved is still there.
  heard.clear();
  service->UnregisterClan()->AddResultHandler([&](auto&) { heard.push_back("token"); });
  // Only the token hears this refusal. If the event were raised too, listeners would take a living
  // clan for a dissolved one.
  connection->Answer<ProtoUnregisterClanAns>(refuse);
  EXPECT_THAT(heard, testing::ElementsAre("token"));
  // Nothing is bound to this token, so the only new entry can come from the event. The list is not
  // cleared in between, which is why "token" from the refusal still stands first.
  service->UnregisterClan();
  connection->Answer<ProtoUnregisterClanAns>([](auto&) {});
  EXPECT_THAT(heard, testing::ElementsAre("token", "dissolved"));
}

TEST_F(ServiceCases, ClanWars) {
  using S = ClanWarsService;
  using namespace protocol::clanWar;
  // DeclareWar is sent as DeclarateWar and AcceleratePreparation as AccelerateWarPreparation. War
  // ids are plain numbers in the JSON, unlike the clan id beside them. The history takes the
  // number of lines first and then the war to go on from, so 20 and 5 must not change places.
  ExpectRequests<S>({
      {[](S& s) { s.DeclareWar(7); }, "DeclarateWar", R"({"targetClanId":"7"})"},
      {[](S& s) { s.RequestPolitics(ProtoRequestClanPolicyCmd()); }, "RequestPolitics", "{}"},
      {[](S& s) { s.AcceleratePreparation(5); }, "AccelerateWarPreparation", R"({"warId":5})"},
      {[](S& s) { s.CancelAcceleration(5); }, "CancelAcceleration", R"({"warId":5})"},
      {[](S& s) { s.PayOff(5); }, "PayOff", R"({"warId":5})"},
      {[](S& s) { s.GetActiveWarInfo(); }, "GetActiveWarInfo", ""},
      {[](S& s) { s.GetWarsHistory(20, 5); }, "GetWarsHistory", R"({"linesCount":20,"previousWarId":5})"},
      {[](S& s) { s.RepairGolem(); }, "RepairGolem", "{}"},
      {[](S& s) { s.TakeOutGolem(); }, "TakeOutGolem", ""},
      {[](S& s) { s.RequestClanCombat(5); }, "RequestClanCombat", R"({"clanWarId":5})"},
      {[](S& s) { s.JoinCombatAsViewer(5); }, "JoinCombatAsViewer", R"({"clanWarId":5})"},
      {[](S& s) { s.UnjoinCombatAsViewer(); }, "UnjoinCombatAsViewer", "{}"},
      {[](S& s) { s.GetCurrentSeasonInfo(); }, "GetCurrentSeasonInfo", ""},
      {[](S& s) { s.GetSeasonBankDistribution(); }, "GetSeasonBankDistribution", ""},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, ClanIsle) {
  using S = ClanIsleService;
  using namespace protocol::consts;
  // These command names carry their arguments, such as "GetClanIsleInfo 42 3". A building is
  // written by name where it has one; type 7 has none and is written as its number. Starting a
  // build sends the type as a number, 3 for the golem, while accelerating and cancelling send the
  // enum's name, so the two kinds of message are not interchangeable.
  ExpectRequests<S>({
      {[](S& s) { s.GetClanIsleInfo(42, 3); }, "GetClanIsleInfo 42 3", R"({"clanId":"42","flags":3})"},
      {[](S& s) { s.StartClanBuild(BUILDING_GOLEM); }, "StartClanBuilding BuildingGolem",
       R"({"buildingType":3})"},
      {[](S& s) { s.StartClanBuild(ClanBuildingTypes(7)); }, "StartClanBuilding 7", R"({"buildingType":7})"},
      {[](S& s) { s.AccelerateClanBuilding(BUILDING_ZIGGURAT); }, "AccelerateClanBuilding BuildingZiggurat",
       R"({"buildingType":"BUILDING_ZIGGURAT"})"},
      {[](S& s) { s.CancelClanBuilding(BUILDING_CLAN_SHOP); }, "CancelClanBuilding BuildingClanShop",
       R"({"buildingType":"BUILDING_CLAN_SHOP"})"},
      {[](S& s) { s.KickFromIsle(42); }, "KickFromIsle 42", R"({"userId":"42"})"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, MagicTower) {
  using S = MagicTowerService;
  // AccelerateLearnSpell takes the spell first and the clan second, though the JSON lists the clan
  // first. The distinct values 5 and 1001 would reveal a swap.
  ExpectRequests<S>({
      {[](S& s) { s.GetMagicTowerInfo(7); }, "GetMagicTowerInfo", R"({"clanId":"7"})"},
      {[](S& s) { s.StartLearnSpell(5); }, "StartLearnSpell", R"({"spellId":5})"},
      {[](S& s) { s.CancelLearnSpell(5); }, "CancelLearnSpell", R"({"spellId":5})"},
      {[](S& s) { s.AccelerateLearnSpell(5, 1001); }, "AccelerateLearnSpell",
       R"({"clanId":"1001","spellId":5})"},
      {[](S& s) { s.UseSpell(5); }, "UseSpell", R"({"spellId":5})"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, Colossus) {
  using S = ColossusService;
  // Many arguments here are bare numbers of like type, so the cases give them different values to
  // catch a mix-up. FromGolemToDoll(8, 6, 2) means artifact 8, doll 6 and slot 2, while
  // FromDollToGolem has no doll to name. Some commands have shorter or reversed names, such as
  // GetAvailDolls, GetDollArts and DollItemToGolem.
  ExpectRequests<S>({
      {[](S& s) { s.GetColossusInfo(); }, "GetColossusInfo", "{}"},
      {[](S& s) { s.GetSchedule(); }, "GetSchedule", "{}"},
      {[](S& s) { s.GetPartyInfo(); }, "GetPartyInfo", "{}"},
      {[](S& s) { s.SwapPartySlot(1, 2, 42); }, "SwapPartySlot",
       R"({"partyId":1,"slotId":2,"targetId":"42"})"},
      {[](S& s) { s.BuyParty(); }, "BuyParty", "{}"},
      {[](S& s) { s.BuyPartySlot(1); }, "BuyPartySlot", R"({"partyId":1})"},
      {[](S& s) { s.GetAvaliableDolls(); }, "GetAvailDolls", "{}"},
      {[](S& s) { s.UserDollSelect(6); }, "UserDollSelect", R"({"dollId":"6"})"},
      {[](S& s) { s.GetDollSlots(6, 42); }, "GetDollSlots", R"({"dollId":"6","userId":"42"})"},
      {[](S& s) { s.SwapDollSlots(6, 1, 2); }, "SwapDollSlots",
       R"({"dollId":"6","fromSlotId":1,"toSlotId":2})"},
      {[](S& s) { s.FromDollToGolem(8, 2); }, "DollItemToGolem", R"({"artifactId":"8","toSlotId":2})"},
      {[](S& s) { s.FromGolemToDoll(8, 6, 2); }, "DollItemFromGolem",
       R"({"artifactId":"8","dollId":"6","toSlotId":2})"},
      {[](S& s) {
         // Deliberately unsorted: the dolls must be sent as 3, 1, 2.
         s.GetDollSkills(42, {3, 1, 2});
       },
       "GetDollsSkills", R"({"userId":"42","dollIds":["3","1","2"]})"},
      {[](S& s) { s.GetDollSpellsInfo(6); }, "GetDollSpellsInfo", R"({"dollId":"6"})"},
      {[](S& s) { s.GetDollArtifacts(); }, "GetDollArts", "{}"},
      {[](S& s) { s.TakeOffDollArtifacts(42, {6}); }, "TakeOffDollArts",
       R"({"ownerId":"42","dollIds":["6"]})"},
      {[](S& s) { s.GetTreasuryOptions(4); }, "GetTreasuryOptions", R"({"colossusId":4})"},
      {[](S& s) { s.BuyTreasuryItem(5); }, "BuyTreasuryItem", R"({"optionId":5})"},
      {[](S& s) { s.GetColossusRating(4); }, "GetColossusRating", R"({"colossusId":4})"},
      {[](S& s) { s.GetSeasonRating(); }, "GetSeasonRating", "{}"},
      {[](S& s) { s.GetHeroesRating(); }, "GetHeroesRating", "{}"},
      {[](S& s) { s.GetColossusBattles(2, 4, true); }, "GetColossusBattles",
       R"({"pageNumber":2,"colossusId":4,"clanBattles":true})"},
      {[](S& s) { s.GetColossusBattleInfo(77); }, "GetColossusBattleInfo", R"({"battleId":"77"})"},
  });
  ExpectTakesPushes<S>();
}

}  // namespace
