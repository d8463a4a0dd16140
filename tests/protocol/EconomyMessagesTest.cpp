/*
 * Pins down the bytes of messages about crafting, shops, services and schools. The cases are
 * tables of name, text and hex, which ExpectWireBytes goes through, so a new message needs one
 * more row.
 */
#include "tests/protocol/WireCases.h"

namespace {

TEST(EconomyMessages, ErrorCodesAreWrittenAsTheirModuleDoes) {
  // The form of a code differs even within services: -10 is 13 in zigzag form (2 * 10 - 1 = 19),
  // while elsewhere -1 takes ten plain bytes. A wrong choice in a definition shows here.
  const WireCase cases[] = {
      {"craft.ProtoAcquireProfessionAns", "error_code: -1000", "08 CF 0F"},
      {"shop.ProtoMoveArtifactFromShop2UserAns", "error_code: -21", "08 29"},
      {"services.ProtoBuyMedalAns", "error_code: -10", "08 13"},
      {"services.ProtoApplyMedalAprAns", "error_code: -1", "10 01"},
      {"services.ProtoPayoffBanAns", "error_code: -1", "08 FF FF FF FF FF FF FF FF FF 01"},
      {"services.ProtoAskFriendsForHelpAns", "error: -1", "08 FF FF FF FF FF FF FF FF FF 01"},
      {"services.ProtoGetPaymentDataAns", "error_code: -13", "10 19"},
      {"collections.ProtoImproveUserCollectionAns", "error_code: -1", "08 FF FF FF FF FF FF FF FF FF 01"},
      {"school.ProtoStartLearnSpellAns", "error_code: -280", "08 AF 04"},
  };
  ExpectWireBytes(cases);
}

TEST(EconomyMessages, FieldsKeepTheirNumbersWhereSomeAreUnused) {
  // In the first row the numbers go 1, 3, 4, since 08, 18 and 20 are their keys. Empty messages
  // are still written when set, with a length of 0.
  const WireCase cases[] = {
      {"craft.UserScheme", "scheme_id: 1 quantity: 2 crafted_count: 3", "08 01 18 02 20 03"},
      {"craft.ProtoDismantleArtifactAns", "rewards {} slots {}", "12 00 22 00"},
      {"services.RejectAdPlacementTxCmd.Ans", "placement { placement_id: 3 }", "22 02 08 03"},
      {"school.ProtoStartLearnSpellCmd", "spell_id: 7", "10 07"},
      {"school.ProtoAccelerateLearnSpellCmd", "owner_id: 1 spell_id: 3", "10 01 18 03"},
  };
  ExpectWireBytes(cases);
}

TEST(EconomyMessages, ListsMapsAndPricesHaveTheBytesOfTheServer) {
  // A map's entry is a message of its own, with the key as field 1 and the value as field 2. The
  // price is a double in eight bytes, lowest first, so 100 ends in 59 40.
  const WireCase cases[] = {
      {"shop.ProtoMarketArtifactsRemovedEvt", "artifact_ids: [1, 300]", "0A 03 01 AC 02"},
      {"services.GetAdPlacementsInfoCmd", "placement_ids: [1, 2] source_id: 1", "0A 02 01 02 10 01"},
      {"services.CreateAdPlacementTxCmd.Ans", "payload_params { key: 'a' value: 'b' }",
       "1A 06 0A 01 61 12 01 62"},
      {"services.ProtoGetEndlessPaymentOptionsAns", "options { option_id: 7 is_purchased: true } list_id: 2",
       "0A 04 08 07 10 01 10 02"},
      {"auchan.ProtoBuyAuchanItemCmd", "art_id: 300 dest_slot_id: 3 price { money_game: 100 }",
       "08 AC 02 10 03 1A 09 09 00 00 00 00 00 00 59 40"},
  };
  ExpectWireBytes(cases);
}

}  // namespace
