/*
 * Checks the bytes of messages about the world, fights, tournaments, events and ratings, row by
 * row as name, text and hex. Clients and server agree on field numbers and number forms alone, so
 * a mistake there would not show in the names.
 */
#include "tests/protocol/WireCases.h"

namespace {

TEST(GameMessages, ErrorCodesAreWrittenAsTheirModuleDoes) {
  // One module may use both forms: in duel -2000 is plain and takes ten bytes, while -2 is zigzag
  // and becomes 03. Negative enum values, such as TAKE_ERROR, are written in the plain form, as
  // protobuf has no zigzag for enums.
  const WireCase cases[] = {
      {"world.ProtoGetMonsterInfoAns", "error_code: -210", "08 A3 03"},
      {"world.ProtoAccelerateBuildingAns", "error_code: -22", "08 EA FF FF FF FF FF FF FF FF 01"},
      {"world.ProtoGetUserIsleInfoAns", "status_code: USERS_OVER_LIMIT", "18 FD FF FF FF FF FF FF FF FF 01"},
      {"boss.DefaultAns", "error_code: INSTANCE_NOT_FOUND", "08 FF FF FF FF FF FF FF FF FF 01"},
      {"boss.BuyLicenseAns", "ext_error_code: -14", "10 1B"},
      {"tree.ProtoGetBonusAns", "error_code: -777", "08 91 0C"},
      {"events.ProtoGetEventRewardAns", "error_code: -1", "10 01"},
      {"small_games.ProtoTakeDailyBonusAns", "error_code: TAKE_ERROR", "08 FF FF FF FF FF FF FF FF FF 01"},
      {"small_games.ProtoGetLastJackpotInfoAns", "errorCode: -1", "08 01"},
      {"tournaments.ProtoAddBetAns", "error_code: -2", "08 03"},
      {"tournaments.ProtoSetBetAns", "error_code: -1", "08 FF FF FF FF FF FF FF FF FF 01"},
      {"duel.ProtoAttackUserAns", "error_code: -2000", "08 B0 F0 FF FF FF FF FF FF FF 01"},
      {"duel.ProtoPerformIntelligenceAns", "error_code: -2", "08 03"},
      {"blitz_tournaments.ProtoJoinQueueAns", "error_code: -2", "08 FE FF FF FF FF FF FF FF FF 01"},
      {"themeduel.ProtoBuyEventStoreItemAns", "error_code: -4", "08 07"},
      {"rating.ProtoVoteGreatRatingAns", "error_code: -2", "08 03"},
  };
  ExpectWireBytes(cases);
}

TEST(GameMessages, FieldsKeepTheirNumbersWhereSomeAreUnused) {
  // The coordinates are zigzag numbers, too: 1 and 2 become 02 and 04, and the 04 before them is
  // the length of the inner message. In the last row even a single value is written as a packed
  // list, with its length first.
  const WireCase cases[] = {
      {"combat.CellInfo", "coordinate { x: 1 y: 2 } stone_id: SKULL", "12 04 08 02 10 04 18 04"},
      {"boss.KickRequestInfo", "requester_id: 1 backtimer: 2", "08 01 18 02"},
      {"boss.GetTeamInfoAns", "team_info {} captain_rating {}", "12 00 22 00"},
      {"tutorial.ProtoStartTutorialAns", "dic_name: 'a' dic_path: 'b' cdn_path: 'c'",
       "2A 01 61 3A 01 62 5A 01 63"},
      {"events.ProtoDeleteEventsCmd", "events: [1, 300]", "12 03 01 AC 02"},
      {"tournaments.TournamentInfo", "type_id: 1 participiants_count: 2 previous_winner_info {}",
       "08 01 38 02 6A 00"},
      {"tournaments.ProtoJoinForBrowsingCombatCmd", "user_id: 5", "10 05"},
      {"blitz_tournaments.ProtoHealthChangedEvt", "user_id: 5 health: -1", "10 05 18 01"},
      {"rating.ProtoTotalRatingChangedEvt", "user_rating: 1 user_places: 2", "12 01 01 1A 01 02"},
  };
  ExpectWireBytes(cases);
}

}  // namespace
