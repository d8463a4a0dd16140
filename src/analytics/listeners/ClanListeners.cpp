/*
 * Reports what a player does in a clan, in chat and with gifts, as three listeners with a theme
 * each. Their Init methods tie events to record names and to small functions that fill the
 * properties from the event's arguments. AddClan and ResultOf give clans and outcomes the same
 * form in different records. Within such a function order matters: assigning a list replaces the
 * properties, so AddClan, AddPrice and Set have to follow it.
 */
#include "analytics/AnalyticsParts.h"
#include "analytics/listeners/GameAnalyticsListener.h"
#include "clans/chat/ChatData.h"
#include "clans/fight/ClanCombatModel.h"
#include "data/player/UserData.h"
#include "data/rows/DicEventsExt.h"
#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "framework/bus/ChatScope.h"
#include "framework/bus/ClansScope.h"
#include "framework/bus/GiftsScope.h"
#include "framework/users/ClanInfoExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModChat.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/Names.h"
#include "session/isles/BaseBuildingData.h"
#include "session/school/SchoolSpellData.h"

namespace {

// Its subscriptions are split by subject into three methods, which Init calls once each. They
// listen to different events, so their order has no effect on the records.
class ClansAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "clan"; }
  void Init() override;
  void ListenToMembers();
  void ListenToBuildings();
  void ListenToWars();
};

/// As "exit_clan_id" and "exit_clan_nick" for "exit". An opponent may be gone whose clan nobody has told.
void AddClan(EventProperties& properties, const std::string& role,
             const Shared<const protocol::ClanInfo>& clan) {
  // Without a clan neither name is added, so whoever reads the record must expect both to be
  // missing.
  if (clan) {
    // The id is sent as text, the way "clan_member" is further down.
    properties.Set(role + "_clan_id", std::to_string(clan->clan_id()));
    properties.Set(role + "_clan_nick", clan->title());
  }
}

/// How a fight has ended for the player's clan.
EnumProperty ResultOf(const clans::GameOverData& fight) {
  // The reason is checked before IsWin: a war that ran out of time is a draw, whatever IsWin says.
  if (fight.Reason == protocol::clanWar::WAR_FINISHED_ON_TIMEOUT) {
    return {"draw", 2};
  }
  // The numbers go with the texts and don't follow the usual order of booleans: a win is 0, a loss
  // 1 and a draw 2.
  return fight.IsWin ? EnumProperty{"true", 0} : EnumProperty{"false", 1};
}

void ClansAnalyticsListener::Init() {
  ListenToMembers();
  ListenToBuildings();
  ListenToWars();
}

void ClansAnalyticsListener::ListenToMembers() {
  const auto& scope = Bus().ClansScope;
  On(scope, &ClansScope::CreateClanEvent, "create_clan", [](const auto& args, EventProperties& properties) {
    // This has to come before AddPrice, whose properties the assignment would otherwise wipe out.
    properties = {{"clan_id", args.ClanId}, {"clan_nick", args.ClanName}};
    AddPrice(properties, args.Price);
  });
  On(scope, &ClansScope::JoinRequestEvent, "join_request_clan",
     [](const auto& args, EventProperties& properties) {
       // Gives "destination_clan_id" and "destination_clan_nick". The roles differ by event:
       // "exit" for leaving and "deletion" for dissolving.
       AddClan(properties, "destination", args.ClanInfo());
       AddPrice(properties, args.Price);
     });
  On(scope, &ClansScope::ConfirmJoinClanEvent, "confirm_join_clan",
     [](const auto& args, EventProperties& properties) {
       // The id is that of the user whom the event carries, the one being confirmed.
       properties.Set("clan_member", std::to_string(args.UserData->UserId()));
     });
  On(scope, &ClansScope::AddMoneyToClanEvent, "add_money_to_clan",
     [](const auto& args, EventProperties& properties) { AddPrice(properties, args.Price); });
  On(scope, &ClansScope::LeaveClanEvent, "leave_clan",
     [](const auto& args, EventProperties& properties) { AddClan(properties, "exit", args.ClanInfo()); });
  On(scope, &ClansScope::DissolveClanEvent, "dissolve_clan",
     [](const auto& args, EventProperties& properties) { AddClan(properties, "deletion", args.ClanInfo()); });
}

void ClansAnalyticsListener::ListenToBuildings() {
  const auto& scope = Bus().ClansScope;
  On(scope, &ClansScope::StartClanBuildEvent, "start_clan_build",
     [](const auto& args, EventProperties& properties) {
       // The event must carry the building, since the pointer is followed without a check.
       const world::BaseBuildingData& building = *args.ClanBuildingData;
       properties = {{"building_level", building.Level()},
                     {"building_title", building.Title()},
                     {"building_type_id", building.TypeUint()}};
     });
  On(scope, &ClansScope::BuyClanSlotEvent, "buy_clan_slot",
     [](const auto& args, EventProperties& properties) {
       const auto& isle = *args.ClanIsleInformation;
       // The members are counted from the clan's info inside the isle's information, so both
       // numbers below describe the same state of the clan.
       const int64_t members = ClanInfoExt::GetTotalMembersNum(isle.clan_info());
       // Empty slots are capacity less members: 30 slots with 27 members leave 3. The subtraction
       // is signed, so more members than slots would show as a negative number and not as a huge
       // one. The "count" is fixed, one slot for one event.
       properties = {{"available_slots_count", isle.capacity()},
                     {"count", 1},
                     {"empty_slots_count", int64_t{isle.capacity()} - members}};
       AddPrice(properties, args.Price);
     });
  // One function for learning and for using a spell. It is generic because the two events may have
  // arguments of different types; they only need SpellData and Price.
  const auto spell = [](const auto& args, EventProperties& properties) {
    const SchoolSpellData& data = *args.SpellData;
    properties = {{"spell_id", data.Id()},
                  {"spell_level", data.Level()},
                  {"spell_title", SpellDicExt::GetTitle(*data.SpellDic)}};
    AddPrice(properties, args.Price);
  };
  On(scope, &ClansScope::StartLearnSpellEvent, "start_clan_learn", spell);
  On(scope, &ClansScope::UseSpellEvent, "use_clan_spell", spell);
}

void ClansAnalyticsListener::ListenToWars() {
  const auto& scope = Bus().ClansScope;
  // The attacker comes as a clan's info, the defender only as an id and a name. The defender's
  // properties are therefore set by hand, under the names that AddClan gives for "defender", so
  // that they match the other war records.
  On(scope, &ClansScope::WarDeclaredEvent, "war_declaration",
     [](const auto& args, EventProperties& properties) {
       AddClan(properties, "attack", args.Attacker);
       properties.Set("defender_clan_id", args.DefenderClanId);
       properties.Set("defender_clan_nick", args.DefenderName);
     });
  // Shared by the three events that know both sides as clans. A side without info is left out.
  const auto war = [](const auto& args, EventProperties& properties) {
    AddClan(properties, "attack", args.Attacker);
    AddClan(properties, "defender", args.Defender);
  };
  On(scope, &ClansScope::WarPrepareSpeedupEvent, "war_prepare_speedup", war);
  On(scope, &ClansScope::WarPrepareCancelSpeedupEvent, "war_prepare_cancel_speedup", war);
  On(scope, &ClansScope::WarPayoffEvent, "war_pay_off", war);
  // Nothing is added here beyond the event itself.
  On(scope, &ClansScope::TakeGolemOutEvent, "take_golem_out");
  On(scope, &ClansScope::ClanCombatStartedEvent, "clan_combat_started",
     [](const auto& args, EventProperties& properties) {
       // The opponent's info may be missing. The start of the combat is then logged without the
       // two names.
       AddClan(properties, "opponent", args.OpponentClanInfo);
     });
  On(scope, &ClansScope::ClanCombatFinishedEvent, "clan_combat_finished",
     [](const auto& args, EventProperties& properties) {
       AddClan(properties, "opponent", args.OpponentClanInfo);
       // Despite its name this has three outcomes, so it is sent as an enumeration and not as a
       // boolean.
       properties.Set("is_win", ResultOf(*args.GameOverData));
     });
}

// Listens to sent messages only. The room's title comes from the room's row in the static data,
// and the message type is sent by name instead of by number.
class ChatAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "chat"; }
  void Init() override {
    On(Bus().ChatScope, &ChatScope::SendMessageEvent, "send_message",
       [](const auto& args, EventProperties& properties) {
         properties = {{"chat_room_title", ChatRoomDicExt::GetTitle(*args.Room->RoomDic)},
                       {"chat_message", args.Text},
                       {"chat_message_type", protocol::ProgramName(args.MessageType)},
                       {"to_user", args.ToUserId}};
       });
  }
};

class GiftsAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "gifts"; }
  void Init() override {
    On(Bus().GiftsScope, &GiftsScope::GiftSendEvent, "gift_send",
       [](const auto& args, EventProperties& properties) {
         // The event names the gift only by its id. Title and price come from the static tables,
         // which must have a row for that id, as the result is used at once.
         const auto gift = DictExt::GetGiftDic(TablesOf(args), args.GiftId);
         properties = {{"gift_id", gift->gift_id()}, {"gift_title", SocialGiftDicExt::GetTitle(*gift)}};
         // This is the price in the table; the event's arguments aren't asked for one.
         AddPrice(properties, gift->price());
         properties.Set("target_user_id", args.UserId);
       });
  }
};

// The calls run from left to right and stop at the first that returns false, so a listener further
// down depends on those before it.
const bool ARE_KNOWN = AnalyticsParts::AddListener<ClansAnalyticsListener>("ClansAnalyticsListener") &&
                       AnalyticsParts::AddListener<ChatAnalyticsListener>("ChatAnalyticsListener") &&
                       AnalyticsParts::AddListener<GiftsAnalyticsListener>("GiftsAnalyticsListener");

}  // namespace
