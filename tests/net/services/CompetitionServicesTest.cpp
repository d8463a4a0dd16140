/*
 * Checks what the tournament, blitz tournament, rating, duel and theme duel services send, and
 * that they accept the pushes of their modules. A table row calls one service method and gives the
 * command name and request JSON that must come out of it; after the table, the module's pushes go
 * in through the same scripted connection. GoogleTest builds a new fixture for each test, so
 * recorded commands and subscriptions don't carry over.
 */
#include "net/services/BlitzTournamentService.h"
#include "net/services/DuelService.h"
#include "net/services/RatingService.h"
#include "net/services/ThemeDuelService.h"
#include "net/services/TournamentsService.h"
#include "protocol/ModRating.pb.h"
#include "tests/net/services/ServiceCases.h"

using namespace protocol;

namespace {

TEST_F(ServiceCases, Tournaments) {
  using S = TournamentsService;
  // The JSON is compared as exact text. Protobuf prints 64-bit integers in quotes and 32-bit ones
  // bare, so SetBet(3, 42) must give "tnmType":3 but "userId":"42". The empty ResourceSet in
  // AddBet still shows as {} because the message field itself is set.
  ExpectRequests<S>({
      {[](S& s) { s.GetTournamentsList(); }, "GetTournamentsList", ""},
      {[](S& s) { s.GetTournamentHistory(3); }, "GetTournamentHistory", R"({"tnmType":3})"},
      {[](S& s) { s.AddBet(3, ResourceSet()); }, "AddBet", R"({"tnmType":3,"betValue":{}})"},
      {[](S& s) { s.SetBet(3, 42); }, "SetBet", R"({"tnmType":3,"userId":"42"})"},
      {[](S& s) { s.LeaveTournament(); }, "LeaveTournament", "{}"},
      {[](S& s) { s.BrowseCombat(42); }, "JoinBattleAsViewer", R"({"userId":"42"})"},
      {[](S& s) { s.LeaveCombatBrowsing(); }, "UnjoinBattle", "{}"},
      {[](S& s) { s.Subscribe(); }, "Subscribe", "{}"},
      {[](S& s) { s.Unsubscribe(); }, "Unsubscribe", "{}"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, BlitzTournament) {
  using S = BlitzTournamentService;
  // "" and "{}" aren't interchangeable: the first demands an empty payload and no request type,
  // the second a request type with no field to print.
  ExpectRequests<S>({
      {[](S& s) { s.GetTournamentInfo(); }, "GetTournamentInfo", "{}"},
      {[](S& s) { s.GetTournamentList(); }, "GetTournamentList", ""},
      {[](S& s) { s.JoinQueue(3); }, "JoinQueue", R"({"tnmType":3})"},
      {[](S& s) { s.LeaveQueue(); }, "LeaveQueue", "{}"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, Rating) {
  using S = RatingService;
  using namespace rating;
  // Enum values are expected by name, and a true flag is printed. The names are those of the log,
  // which can differ from the method: VoteRTRating must log "VoteRtRating".
  ExpectRequests<S>({
      {[](S& s) { s.RequestUsersRating(2, TODAY); }, "GetUsersRating",
       R"({"ratingType":2,"ratingPeriod":"TODAY"})"},
      {[](S& s) { s.RequestCultRating(2, TODAY); }, "GetCultsRating",
       R"({"ratingType":2,"ratingPeriod":"TODAY"})"},
      {[](S& s) { s.RequestClansRating(2, TODAY); }, "GetClansRating",
       R"({"ratingType":2,"ratingPeriod":"TODAY"})"},
      {[](S& s) { s.GetUserTdRating(THIS_WEEK); }, "GetUserTdRating", R"({"ratingPeriod":"THIS_WEEK"})"},
      {[](S& s) { s.GetAllUsersTdRating(THIS_WEEK); }, "GetAllUsersTdRating",
       R"({"ratingPeriod":"THIS_WEEK"})"},
      {[](S& s) { s.GetUserPortalRating(); }, "GetUserPortalRating", "{}"},
      {[](S& s) { s.GetAllUsersPortalRating(); }, "GetAllUsersPortalRating", "{}"},
      {[](S& s) { s.GetGreatTop(); }, "GetGreatTop", ""},
      {[](S& s) { s.SetGreatSetId(4); }, "SetGreatSetId", R"({"greatSetId":4})"},
      {[](S& s) { s.VoteGreatRating(42); }, "VoteGreatRating", R"({"userId":"42"})"},
      {[](S& s) { s.ExitGreatRating(); }, "ExitGreatRating", ""},
      {[](S& s) { s.VoteRTRating(42, true); }, "VoteRtRating", R"({"userId":"42","isLike":true})"},
      {[](S& s) { s.GetVoteRTRating(TODAY, true); }, "GetVoteRtRating",
       R"({"ratingPeriod":"TODAY","ownerOnly":true})"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, UnknownPushesAreReportedAndSkipped) {
  ServiceFactory::GetService<RatingService>();
  connection->PushEvent({13, rating::VOTE_RT_RATING_CHANGED, nullptr, ""});
  EXPECT_EQ(test.log.back().kind, Log::Kind::INFO);
  // Only the newest log entry is looked at. The expected kind changes from INFO to ERROR, so the
  // entry of the first push can't satisfy the second check.
  connection->PushEvent({13, 5, nullptr, ""});
  EXPECT_EQ(test.log.back().kind, Log::Kind::ERROR);
}

TEST_F(ServiceCases, Duel) {
  using S = DuelService;
  ExpectRequests<S>({
      {[](S& s) { s.GetDuelsInfo(42); }, "GetDuelsInfo", R"({"opponentId":"42"})"},
      {[](S& s) {
         s.GetUserInfo({7, 9});
       },
       "GetUserInfo", R"({"userIds":["7","9"]})"},
      {[](S& s) { s.Attack(42, 2); }, "Attack", R"({"opponentId":"42","attackType":2})"},
      {[](S& s) { s.PayOff(42); }, "Payoff", R"({"opponentId":"42"})"},
      {[](S& s) { s.GetDuelStateInfo(); }, "GetDuelStateInfo", ""},
      {[](S& s) { s.PerformIntelligence(42, 1); }, "PerformIntelligence",
       R"({"opponentId":"42","intelligenceType":1})"},
      {[](S& s) { s.UnsubscribeOpponent(42); }, "UnsubscribeOpponent", R"({"opponentId":"42"})"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, ThemeDuel) {
  using S = ThemeDuelService;
  // These commands carry an empty name. Fields come in the order of their protobuf numbers, not of
  // the arguments: BuyEventShopItem(300, 77, 2) takes the price first, but the JSON ends with it.
  ExpectRequests<S>({
      {[](S& s) { s.GetThemeDuelState(); }, "", "{}"},
      {[](S& s) { s.GetEventStoreItemsInfo(); }, "", "{}"},
      {[](S& s) { s.BuyEventShopItem(300, 77, 2); }, "", R"({"artId":"77","destSlotId":2,"price":"300"})"},
  });
  ExpectTakesPushes<S>();
}

}  // namespace
