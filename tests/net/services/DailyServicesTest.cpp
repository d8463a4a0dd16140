/*
 * Checks the requests of the events, daily quests, small games and announcements services, one
 * table per service, by running each row against a scripted connection. All but the daily quests
 * test then feed the service the pushes of its module.
 */
#include "net/services/AnnouncementsService.h"
#include "net/services/DailyQuestsService.h"
#include "net/services/EventsService.h"
#include "net/services/SmallGamesService.h"
#include "protocol/ModDailyQuests.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "tests/net/services/ServiceCases.h"

using namespace protocol;

namespace {

TEST_F(ServiceCases, Events) {
  using S = EventsService;
  // Some names include the event id, so a row with another id needs another name too:
  // GetEventReward(1001) must log "GetEventReward 1001".
  ExpectRequests<S>({
      {[](S& s) { s.GetEventsList(); }, "GetEventList", ""},
      {[](S& s) {
         s.DeleteEvents({5, 6});
       },
       "DeleteEvents", R"({"events":["5","6"]})"},
      {[](S& s) { s.GetEventReward(1001); }, "GetEventReward 1001", R"({"eventId":"1001"})"},
      {[](S& s) {
         // The event id is 64-bit and quoted, while the actions are 32-bit and stay bare: [1,2].
         s.ProcessEvent(1001, {1, 2});
       },
       "ProcessEvent 1001", R"({"eventId":"1001","actions":[1,2]})"},
      {[](S& s) { s.ClearArchive(); }, "ClearArchive", "{}"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, DailyQuests) {
  using S = DailyQuestsService;
  // Without ids the questIds field is left out altogether, as protobuf doesn't print an empty
  // list. With {3, 4} it must appear as [3,4].
  ExpectRequests<S>({
      {[](S& s) { s.GetQuests(daily_quests::ProtoGetQuestsCmd::GOALS); }, "GetQuests",
       R"({"questKind":"GOALS"})"},
      {[](S& s) {
         s.GetQuests(daily_quests::ProtoGetQuestsCmd::DAILY_QUESTS, {3, 4});
       },
       "GetQuests", R"({"questKind":"DAILY_QUESTS","questIds":[3,4]})"},
      {[](S& s) { s.TakeDailyQuestReward(3); }, "TakeDailyQuestReward", R"({"questId":3})"},
      {[](S& s) { s.TakeGoalReward(4); }, "TakeGoalReward", R"({"questId":4})"},
  });
}

TEST_F(ServiceCases, SmallGames) {
  using S = SmallGamesService;
  using namespace small_games;
  // The machine must reach the request as the enum value given, which the JSON shows by name.
  // DIAMOND_MACHINE and ONYX_MACHINE both occur, so a fixed machine would fail.
  ExpectRequests<S>({
      {[](S& s) { s.GetJackpotInfo(DIAMOND_MACHINE); }, "GetJackpotInfo",
       R"({"machineId":"DIAMOND_MACHINE"})"},
      {[](S& s) { s.GetLastJackpotInfo(ONYX_MACHINE); }, "GetLastJackpotInfo",
       R"({"machineId":"ONYX_MACHINE"})"},
      {[](S& s) { s.GetFreeAttempts(ONYX_MACHINE); }, "GetFreeAttempts", R"({"machineId":"ONYX_MACHINE"})"},
      {[](S& s) { s.LaunchWheelsDiamond(3); }, "LaunchWheelsDiamond", R"({"scrollCount":3})"},
      {[](S& s) { s.LaunchWheelsOnyx(3); }, "LaunchWheelsOnyx", R"({"scrollCount":3})"},
      {[](S& s) { s.RegisterVisit(); }, "RegisterVisit", ""},
      {[](S& s) { s.TakeDailyBonus(); }, "TakeDailyBonus", ""},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, Announcements) {
  using S = AnnouncementsService;
  // Both commands have an empty name, so a failed check in this table prints no name to tell the
  // rows apart.
  ExpectRequests<S>({
      {[](S& s) { s.GetList(); }, "", ""},
      {[](S& s) { s.Read(8); }, "", R"({"announcementId":"8"})"},
  });
  ExpectTakesPushes<S>();
}

}  // namespace
