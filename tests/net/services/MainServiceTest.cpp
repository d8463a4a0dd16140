/*
 * Runs the main service's requests through one table and then feeds it every push of its module.
 * The rows cover the user's data, inventory slots, drops and event rewards, and pin down both the
 * log name and the request of each call.
 */
#include "net/services/MainService.h"
#include "protocol/ModMain.pb.h"
#include "tests/net/services/ServiceCases.h"

using namespace protocol::main;

namespace {

TEST_F(ServiceCases, Main) {
  using S = MainService;
  // A slot of -1 goes out in an unsigned 32-bit field, so SellArtifact(-1) must send 4294967295,
  // that is 2^32 - 1. Values equal to the protobuf default aren't printed:
  // SetMedalsVisibility(true, false) shows only hideMedals.
  ExpectRequests<S>({
      {[](S& s) { s.Ping(); }, "Ping", ""},
      {[](S& s) { s.GetClientState(); }, "GetClientState", ""},
      {[](S& s) { s.SetUserId(42); }, "SetUserId", R"({"userId":"42"})"},
      {[](S& s) { s.InitComplete(); }, "InitComplete", ""},
      {[](S& s) { s.UserSettingsSave("{}"); }, "UserSettingsSave", R"({"settings":"{}"})"},
      {[](S& s) { s.GetUserInfo(); }, "MainService.GetUserInfo", ""},
      {[](S& s) {
         // The ids also go into the name, joined by a bare comma.
         s.GetShortUserInfo({7, 9});
       },
       "GetShortUsersInfo 7,9", R"({"userIds":["7","9"]})"},
      {[](S& s) { s.GetUserSkills(42); }, "GetUserSkills 42", R"({"userId":"42"})"},
      {[](S& s) { s.GetUserArtifacts(42); }, "GetUserArtifacts", R"({"userId":"42"})"},
      {[](S& s) { s.GetUserStats(42); }, "GetUserStats 42", R"({"userId":"42"})"},
      {[](S& s) { s.GetUserMedals(42); }, "GetUserMedals 42", R"({"userId":"42"})"},
      {[](S& s) { s.SetMedalsVisibility(true, false); }, "SetMedalsVisibility", R"({"hideMedals":true})"},
      {[](S& s) { s.SellArtifact(-1); }, "SellArtifact", R"({"slotId":4294967295})"},
      {[](S& s) { s.SwapSlots(1, 2); }, "SwapSlots", R"({"fromSlotId":1,"toSlotId":2})"},
      {[](S& s) { s.MergeAllStackableItems(3); }, "MergeAllStackableItems", R"({"slotId":3})"},
      {[](S& s) { s.SplitStackableItems(3, 10); }, "SplitStackableItems", R"({"slotId":3,"quantity":10})"},
      {[](S& s) { s.ChangeFavoriteArtifact(5, true); }, "ChangeFavoriteArtifact",
       R"({"artifactId":"5","favorite":true})"},
      {[](S& s) { s.GetLastDrop(DEFAULT_DROP); }, "GetLastDropDefaultDrop", R"({"dropId":"DEFAULT_DROP"})"},
      {[](S& s) {
         // The name ends with the drop type in camel case, MEDAL_DROP becoming MedalDrop, while
         // the JSON keeps the enum's own spelling. In the next row type, slot and list are all
         // defaults, so the request prints as {} though the name still tells the type.
         s.TakeArtifactFromDrop(MEDAL_DROP, 4, {8, 9});
       },
       "TakeArtifactFromDropMedalDrop", R"({"artifactIds":["8","9"],"startSlotId":4,"dropId":"MEDAL_DROP"})"},
      {[](S& s) { s.TakeArtifactFromDrop(UNKNOWN_DROP_TYPE, 0, {}); }, "TakeArtifactFromDropUnknownDropType",
       "{}"},
      {[](S& s) { s.TakeAllDrop(MULTIDROP); }, "TakeAllDropMultidrop", R"({"dropId":"MULTIDROP"})"},
      {[](S& s) {
         // Here the name holds the ids as a bracketed list with spaces, unlike the "7,9" of
         // GetShortUserInfo.
         s.SellArtifactFromDrop({8, 9});
       },
       "SellArtifactFromDrop [8, 9]", R"({"dropArtifactIds":["8","9"]})"},
      {[](S& s) { s.SellAllFromDrop(EVENT_DROP); }, "SellAllFromDropEventDrop", R"({"dropId":"EVENT_DROP"})"},
      {[](S& s) { s.GetGameEventsRewardsInfo(6); }, "GetGameEventsRewardsInfo", R"({"eventId":6})"},
      {[](S& s) {
         s.GetEventMilestonesRewardsInfo(6, {1, 2});
       },
       "GetEventMilestonesRewardsInfo", R"({"eventId":6,"milestoneNumbers":[1,2]})"},
      {[](S& s) { s.GetUserLevelReward(); }, "", ""},
  });
  ExpectTakesPushes<S>();
}

}  // namespace
