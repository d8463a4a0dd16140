/*
 * Pins down the exact bytes of the static data's tables and rows by giving pairs of text and hex
 * to ExpectWireBytes, which checks both directions. Fields are written by ascending number,
 * however the text orders them.
 */
#include "tests/protocol/WireCases.h"

namespace {

TEST(StaticData, TablesComeInTheOrderOfTheirNumbers) {
  // The tag F8 FF FF FF 0F stands for field 536870911, the highest that protobuf allows, so
  // locale_id comes last although the text names it first.
  const WireCase cases[] = {
      {"dic.Dictionaries", "locale_id: 1", "F8 FF FF FF 0F 01"},
      // Appearances and spells have late numbers, behind the last of the other tables.
      {"dic.Dictionaries", "locale_id: 1 aprs {} spells {} preloaders {}",
       "B2 0C 00 92 3F 00 C2 3F 00 F8 FF FF FF 0F 01"},
  };
  ExpectWireBytes(cases);
}

TEST(StaticData, RowsHaveTheBytesOfTheFile) {
  // The declared integer kind decides how a negative number looks. With zigzag, -1 becomes 01 and
  // -2 becomes 03, as in DuelUserStateFlags and effect_skills; a plain -1 takes ten bytes, as in
  // ChatRoomDic.
  const WireCase cases[] = {
      {"dic.ArtikulTypeFilters", "filter_id: 1 filter_type: 4 sort_order: 3 artikul_types: [10, 11]",
       "08 01 20 03 2A 02 0A 0B 30 04"},
      {"dic.ClanLeagueDic", "modifiers: [1, 300]", "3A 03 01 AC 02"},
      {"dic.GameFieldGemSetsDic", "gems {} assets {}", "12 00 52 00"},
      {"dic.SpellDic", "template {} effects: 3 assets {} messages {}", "52 00 62 01 03 82 01 00 8A 01 00"},
      {"dic.EffectLevelDic", "effect_skills: -2 user_skills: 1 caster_skills_scaler: 1",
       "1A 01 03 22 01 01 2A 04 00 00 80 3F"},
      {"dic.TriggerDic", "name: 'a' messages {}", "32 00 3A 01 61"},
      {"dic.EventTypeDic", "legacy_tags: 1 datapipe_title: 'a'", "92 06 01 01 9A 06 01 61"},
      {"dic.DuelUserStateFlags", "flag: -1", "08 01"},
      {"dic.ChatRoomDic", "flags: -1", "48 FF FF FF FF FF FF FF FF FF 01"},
  };
  ExpectWireBytes(cases);
}

}  // namespace
