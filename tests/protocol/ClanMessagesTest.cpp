/*
 * Holds messages about clans, chat and social actions against the exact bytes they must have on
 * the wire. Each case gives a message's name, its content as text and the expected bytes in hex.
 */
#include "tests/protocol/WireCases.h"

namespace {

TEST(ClanMessages, ErrorCodesAreWrittenAsTheirModuleDoes) {
  // Two forms of negative numbers occur. The zigzag form turns -1001 into 2 * 1001 - 1 = 2001,
  // which is D1 0F; the plain one writes -1 in ten bytes.
  const WireCase cases[] = {
      {"clans.ProtoCreateClanAns", "error_code: -1001", "08 D1 0F"},
      {"clanWar.ProtoDeclarateWarAns", "error_code: -64", "08 7F"},
      {"clanWar.ProtoRequestClanPolicyAns.PolicyInfo", "war_declaration_error: -21",
       "10 EB FF FF FF FF FF FF FF FF 01"},
      {"clanIsle.ProtoGetIsleInfoAns", "error_code: -1", "10 01"},
      {"clanIsle.ProtoKickFromIsleAns", "error_code: -1", "08 FF FF FF FF FF FF FF FF FF 01"},
      {"chat.ProtoSendMessageAns", "error_code: -50", "08 63"},
      {"social.ProtoSendBirthdayGiftAns", "error_code: -1", "08 FF FF FF FF FF FF FF FF FF 01"},
  };
  ExpectWireBytes(cases);
}

TEST(ClanMessages, FieldsKeepTheirNumbersWhereSomeAreUnused) {
  // The first byte is the field's number times 8 plus its wire type: 28 is field 5 and 38 is field
  // 7, both varints.
  const WireCase cases[] = {
      {"clanWar.ClanWarInfo", "war_state: WAR_STATE_ACTIVE attackers_count: 3", "28 02 38 03"},
      {"magicTower.ProtoLearnSpellAcceleratedEvt", "spell_id: 1 remain_time: 2", "08 01 18 02"},
      {"social.ProtoGetGiftsStatusAns", "users_gifted: [1, 300]", "12 03 01 AC 02"},
      {"social.ProtoSendBirthdayGiftCmd", "target: 'abc'", "12 03 61 62 63"},
  };
  ExpectWireBytes(cases);
}

TEST(ClanMessages, SignedFieldsKeepTheirForm) {
  // The list is packed: 12 opens field 2, 02 is its length, and -1 and 1 become 01 and 02 in
  // zigzag form.
  const WireCase cases[] = {
      {"chat.ChatUserInfo.BanInfo", "ban_backtimer: -1", "10 01"},
      {"chat.RoomKey", "type: COMPLAINTS_AGGREGATOR room_id: -1", "08 64 10 FF FF FF FF FF FF FF FF FF 01"},
      {"clanIsle.ProtoGetIsleInfoAns.ClanIsleInformation", "honor_rating_on_win: -1", "58 01"},
      {"social.ProtoDoSocialActionEvt", "action_id: POST_DAILY_WINS_RATING parameters: [-1, 1]",
       "08 01 12 02 01 02"},
  };
  ExpectWireBytes(cases);
}

}  // namespace
