/*
 * Raises clan, chat and gift events and compares what their listeners tell with the expected
 * calls. The events are filled from protobuf text, while titles and the gift's price come from the
 * table rows of the fixture's game. IDs in the events therefore have to match those rows.
 * Resources in a price become properties with names of their own, such as `money_game` as
 * "price_crystals".
 */
#include "clans/chat/ChatData.h"
#include "clans/fight/ClanCombatModel.h"
#include "data/clans/ClanData.h"
#include "framework/bus/ChatScope.h"
#include "framework/bus/ClansScope.h"
#include "framework/bus/GiftsScope.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModChat.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "session/isles/ClanBuildingData.h"
#include "session/school/SchoolSpellData.h"
#include "tests/analytics/ListenedGame.h"

namespace {

// The messages come out as titles: building type 2 as "Tower", spell 4 as "Storm" and gift 6 as
// "Rose". Changing an ID or a text here means changing the events and expectations below.
constexpr const char* ROWS = R"(
    clan_building_types { type_id: 2 messages { content_string_id: 129 message: "Tower" } }
    spells { spell_id: 4 messages { content_string_id: 30 message: "Storm" } }
    social_gifts { gift_id: 6 price { money_game: 40 } messages { content_string_id: 82 message: "Rose" } })";

// Two clans with different IDs and titles, so that mixing up attacker and defender, or the own
// clan and the opponent, changes the expected properties.
Shared<protocol::ClanInfo> Owls() { return Read<protocol::ClanInfo>("clan_id: 50 title: 'Owls'"); }
Shared<protocol::ClanInfo> Foxes() { return Read<protocol::ClanInfo>("clan_id: 51 title: 'Foxes'"); }

struct ClanListeners : testing::Test {
  TestEngine test;
  // Declared after the test engine, so it is built when the engine exists and destroyed before it.
  ListenedGame game{ROWS};
};

/// An event of the clans.
template <class Event, class Fill>
auto Clan(Event event, Fill fill) {
  // Needs a function that fills the arguments; an event raised without one, such as
  // TakeGolemOutEvent, uses Raise directly.
  return Raise(&EventBus::ClansScope, event, fill);
}

TEST_F(ClanListeners, TellWhoComesAndGoes) {
  const auto owls = [this](auto& args) { args.ClanData = world::ClanData::Create(Owls(), game.tables->D()); };
  // Builds on `owls`, so the arguments hold both clan and price. It fits only events with both
  // fields, while leaving and dissolving take `owls` alone.
  const auto pays = [=](auto& args) {
    owls(args);
    args.Price = Read<protocol::ResourceSet>("money_game: 100");
  };
  // The type of a clan's ID depends on the event: creation tells the number 50, the others the
  // text "50". Adding money is expected to tell the price only, although the clan is filled in
  // too. The confirmed member "7" is the ID of the fixture's user.
  PlayTable(
      KnownListener("ClansAnalyticsListener"),
      {{Clan(&ClansScope::CreateClanEvent,
             [](auto& args) {
               args.ClanId = 50;
               args.ClanName = "Owls";
             }),
        "clan/create_clan",
        {{"clan_id", uint64_t{50}}, {"clan_nick", "Owls"}}},
       {Clan(&ClansScope::JoinRequestEvent, pays),
        "clan/join_request_clan",
        {{"destination_clan_id", "50"}, {"destination_clan_nick", "Owls"}, {"price_crystals", 100.0}}},
       {Clan(&ClansScope::ConfirmJoinClanEvent, [this](auto& args) { args.UserData = game.user; }),
        "clan/confirm_join_clan",
        {{"clan_member", "7"}}},
       {Clan(&ClansScope::AddMoneyToClanEvent, pays), "clan/add_money_to_clan", {{"price_crystals", 100.0}}},
       {Clan(&ClansScope::LeaveClanEvent, owls),
        "clan/leave_clan",
        {{"exit_clan_id", "50"}, {"exit_clan_nick", "Owls"}}},
       {Clan(&ClansScope::DissolveClanEvent, owls),
        "clan/dissolve_clan",
        {{"deletion_clan_id", "50"}, {"deletion_clan_nick", "Owls"}}}});
}

TEST_F(ClanListeners, TellWhatTheClanBuildsAndLearns) {
  const auto building = Shared<protocol::BuildingInfo>(Read<protocol::BuildingInfo>("type: 2 level: 3"));
  // Takes the isle as protobuf text, so that a row shows the capacity and rank counts its expected
  // slots are worked out from.
  const auto slotOf = [](const std::string& isle) {
    return [=](auto& args) {
      args.ClanIsleInformation = Read<protocol::clanIsle::ProtoGetIsleInfoAns_ClanIsleInformation>(isle);
      args.Price = Read<protocol::ResourceSet>("money_real: 9");
    };
  };
  const auto spell = [this](auto& args) {
    args.SpellData =
        Make<SchoolSpellData>(Read<protocol::ShortSpellInfo>("i_spell_id: 4 i_level: 2"), game.tables->D());
    args.Price = Read<protocol::ResourceSet>("energy: 3");
  };
  // Shared by the rows for learning and using a spell, which differ only in the event's name. The
  // title is not in the spell's message but is looked up by ID 4 in the tables.
  const EventProperties storm{
      {"spell_id", 4u}, {"spell_level", 2u}, {"spell_title", "Storm"}, {"price_energy", 3.0}};
  // The ranks add up to 1 + 20 = 21 members against a capacity of 20, so the empty slots are 20 -
  // 21 = -1. The expected value is signed for that reason; unsigned arithmetic would wrap to a
  // huge number. `money_real` is told as "price_diamonds".
  PlayTable(
      KnownListener("ClansAnalyticsListener"),
      {{Clan(&ClansScope::StartClanBuildEvent,
             [&](auto& args) {
               args.ClanBuildingData = world::ClanBuildingData::Create(building, 1, game.tables->D());
             }),
        "clan/start_clan_build",
        {{"building_level", 3u}, {"building_title", "Tower"}, {"building_type_id", 2u}}},
       {Clan(&ClansScope::BuyClanSlotEvent, slotOf("capacity: 20 clan_info { user_rank_counts: [1, 20] }")),
        "clan/buy_clan_slot",
        {{"available_slots_count", 20u},
         {"count", 1},
         {"empty_slots_count", int64_t{-1}},
         {"price_diamonds", 9.0}}},
       {Clan(&ClansScope::StartLearnSpellEvent, spell), "clan/start_clan_learn", storm},
       {Clan(&ClansScope::UseSpellEvent, spell), "clan/use_clan_spell", storm}});
}

TEST_F(ClanListeners, TellOfWars) {
  using namespace protocol::clanWar;
  // Fits the three events that bring both clans as whole messages. The declaration brings only an
  // ID and a name for the defender and fills its arguments itself.
  const auto war = [](auto& args) {
    args.Attacker = Owls();
    args.Defender = Foxes();
  };
  // Reason and win flag are set apart from each other, because the told result depends on both.
  const auto end = [](ClanWarFinishReasons reason, bool isWin) {
    return [=](auto& args) {
      args.OpponentClanInfo = Foxes();
      args.GameOverData = Make<clans::GameOverData>();
      args.GameOverData->Reason = reason;
      args.GameOverData->IsWin = isWin;
    };
  };
  // The outcome is an enum property, so a row has to match its text and its number: "true" is 0,
  // "false" is 1 and "draw" is 2.
  const auto ended = [](const char* result, int value) {
    return EventProperties{
        {"opponent_clan_id", "51"}, {"opponent_clan_nick", "Foxes"}, {"is_win", EnumProperty{result, value}}};
  };
  const EventProperties clans{{"attack_clan_id", "50"},
                              {"attack_clan_nick", "Owls"},
                              {"defender_clan_id", "51"},
                              {"defender_clan_nick", "Foxes"}};
  // A timeout is a draw even though its win flag is true, so the reason goes before the flag. With
  // the other two reasons the flag decides. In the declaration the defender's ID is told as a
  // number, as it comes without a clan message; elsewhere it is text.
  PlayTable(KnownListener("ClansAnalyticsListener"),
            {{Clan(&ClansScope::WarDeclaredEvent,
                   [](auto& args) {
                     args.Attacker = Owls();
                     args.DefenderClanId = 51;
                     args.DefenderName = "Foxes";
                   }),
              "clan/war_declaration",
              {{"attack_clan_id", "50"},
               {"attack_clan_nick", "Owls"},
               {"defender_clan_id", uint64_t{51}},
               {"defender_clan_nick", "Foxes"}}},
             {Clan(&ClansScope::WarPrepareSpeedupEvent, war), "clan/war_prepare_speedup", clans},
             {Clan(&ClansScope::WarPrepareCancelSpeedupEvent, war), "clan/war_prepare_cancel_speedup", clans},
             {Clan(&ClansScope::WarPayoffEvent, war), "clan/war_pay_off", clans},
             {Raise(&EventBus::ClansScope, &ClansScope::TakeGolemOutEvent), "clan/take_golem_out"},
             {Clan(&ClansScope::ClanCombatStartedEvent, [](auto& args) { args.OpponentClanInfo = Foxes(); }),
              "clan/clan_combat_started",
              {{"opponent_clan_id", "51"}, {"opponent_clan_nick", "Foxes"}}},
             {Clan(&ClansScope::ClanCombatFinishedEvent, end(WAR_FINISHED_ON_TIMEOUT, true)),
              "clan/clan_combat_finished", ended("draw", 2)},
             {Clan(&ClansScope::ClanCombatFinishedEvent, end(WAR_FINISHED_ON_FIGHTERS_KILLED, true)),
              "clan/clan_combat_finished", ended("true", 0)},
             {Clan(&ClansScope::ClanCombatFinishedEvent, end(WAR_CANCELED, false)),
              "clan/clan_combat_finished", ended("false", 1)}});
}

TEST_F(ClanListeners, TellOfWordsAndGifts) {
  const auto row = Read<protocol::dic::ChatRoomDic>("title: 'Square'");
  // The room takes its title from the row, which is where the expected "Square" comes from.
  const auto room = Make<chat::ChatRoomData>(protocol::chat::RoomRight(), row);
  PlayTable(KnownListener("ChatAnalyticsListener"),
            {{Raise(&EventBus::ChatScope, &ChatScope::SendMessageEvent,
                    [=](auto& args) {
                      args.Room = room;
                      args.Text = "Hello";
                      // The enum value is told by name in mixed case, as "Private", not as its
                      // number.
                      args.MessageType = protocol::chat::ChatMessage::PRIVATE;
                      args.ToUserId = 9;
                    }),
              "chat/send_message",
              {{"chat_room_title", "Square"},
               {"chat_message", "Hello"},
               {"chat_message_type", "Private"},
               {"to_user", uint64_t{9}}}}});
  // The event names just the gift and the receiver. Title "Rose" and price 40.0 are looked up
  // under gift 6 in ROWS, so this table needs the fixture's game.
  PlayTable(KnownListener("GiftsAnalyticsListener"),
            {{Raise(&EventBus::GiftsScope, &GiftsScope::GiftSendEvent,
                    [](auto& args) {
                      args.GiftId = 6;
                      args.UserId = 9;
                    }),
              "gifts/gift_send",
              {{"gift_id", 6u},
               {"gift_title", "Rose"},
               {"price_crystals", 40.0},
               {"target_user_id", uint64_t{9}}}}});
}

}  // namespace
