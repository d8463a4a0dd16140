/*
 * Tells the player why a clan, clan war, squad or chat action was refused. Most handlers only pass
 * a table of codes, text keys and show functions to TabledErrors. Those whose text needs a value
 * from the answer, such as a waiting time, override Handle, catch that one code first and leave
 * the rest to the table. Clan wars have no table and build the text key from the name of the code.
 */
#include "net/errors/ClanErrors.h"

#include "engine/text/Format.h"
#include "framework/Debug.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/Show.h"
#include "net/PlayerNotices.h"
#include "protocol/ModChat.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModMagicTower.pb.h"

using GameLocalization::GetValue;
using protocol::chat::ProtoSendComplaintAns;
using protocol::chat::ProtoSendMessageAns;
using protocol::clans::ProtoCreateClanAns;
using protocol::clans::ProtoKickMemberAns;
using protocol::clans::ProtoPutRequestForJoinAns;
using protocol::clans::ProtoUnregisterClanAns;
namespace clanWar = protocol::clanWar;
namespace colossus = protocol::colossus;

namespace {

// The theme is fixed as a template argument, which leaves a function that takes only the key, as a
// table row needs.
constexpr auto InfoToast = show::ToastOf<ToastTheme::Info>;
constexpr auto ChatToast = show::ToastOf<ToastTheme::Chat>;

// Takes finished text, while the overload below takes a key. A std::string argument comes here,
// but a bare literal would be ambiguous between the two.
void JoinImpossible(const std::string& text) {
  PlayerNotices::Get().ShowDialog(DialogNotice::Simple(GetValue("CLANS/OFFICE/JOIN_IMPOSSIBLE_TITLE"), text));
}
// The overload used by the rows of JOIN_CLAN. It relies on GetValue giving a std::string: a
// string_view would call this same function again without end.
void JoinImpossible(std::string_view key) { JoinImpossible(GetValue(key)); }

// The cooldown arrives in milliseconds but is formatted from seconds, so 90000 becomes 90 before
// TimeUtils::Format.
std::string CooldownText(uint32_t milliseconds) {
  return StringExt::Replacer(GetValue("CLANS/ERRORS/JOIN/COOLDOWN_IS_ACTIVE"),
                             {{"cooldown", TimeUtils::Format(TimeUtils::MsToSec(milliseconds))}});
}

// The bare -7 also stands in MAGIC_TOWER with another text. A code has its meaning only within its
// own table, so the two can't be merged.
constexpr ExpectedError CLAN_BUILDING[] = {{-7, "CLANS/ERRORS/BUILDING_LEVEL_RESTRICTION", show::Toast}};

// COOLDOWN_IS_ACTIVE has no row, because its text needs the remaining time, which a row can't
// carry. ExpectedCreateClanErrors::Handle deals with it.
constexpr ExpectedError CREATE_CLAN[] = {
    {ProtoCreateClanAns::INVALID_DESCRIPTION, "CLANS/ERRORS/CREATE/INVALID_DESCRIPTION", show::Toast},
    {ProtoCreateClanAns::INVALID_NAME, "CLANS/ERRORS/CREATE/INVALID_NAME", show::Toast},
    {ProtoCreateClanAns::SAME_NAME_ALREADY_EXISTS, "CLANS/ERRORS/CREATE/SAME_NAME_ALREADY_EXISTS",
     show::Toast},
    {ProtoCreateClanAns::HAS_REQUEST_TO_ANOTHER_CLAN, "CLANS/ERRORS/JOIN/ALREADY_HAVE_REQUEST", show::Toast},
};

constexpr ExpectedError KICK_MEMBER[] = {
    {ProtoKickMemberAns::USER_DOLL_DRESSED, "CLANS/ERRORS/USER_DOLL_DRESSED", InfoToast},
    {ProtoKickMemberAns::USER_NOT_FOUND, "CLANS/ERRORS/USER_NOT_FOUND", InfoToast},
};

constexpr ExpectedError MAGIC_TOWER[] = {
    {-7, "CLANS/BUILDINGS/SPELL_MAX_LEVEL_TIP", show::Toast},
    {protocol::magicTower::ProtoStartLearnSpellAns::LEARNING_ALREADY_STARTED,
     "CLANS/ERRORS/MAGIC_TOWER/LEARNING_ALREADY_STARTED", show::Toast},
};

// These refusals open a dialog instead of a toast. The cooldown is missing here too and is added
// in Handle with the same title.
constexpr ExpectedError JOIN_CLAN[] = {
    {ProtoPutRequestForJoinAns::NO_FREE_SPACE, "CLANS/ERRORS/JOIN/NO_FREE_SPACE", JoinImpossible},
    {ProtoPutRequestForJoinAns::SET_IN_CLAN_CLOSED, "CLANS/ERRORS/JOIN/SET_IN_CLAN_CLOSED", JoinImpossible},
    {ProtoPutRequestForJoinAns::ALREADY_HAVE_CLAN, "CLANS/ERRORS/JOIN/ALREADY_HAVE_CLAN", JoinImpossible},
    {ProtoPutRequestForJoinAns::ALREADY_HAVE_REQUEST, "CLANS/ERRORS/JOIN/ALREADY_HAVE_REQUEST",
     JoinImpossible},
};

constexpr ExpectedError UNREGISTER_CLAN[] = {
    {ProtoUnregisterClanAns::NEED_TO_UNDRESS_DOLLS, "CLANS/ERRORS/NEED_TO_UNDRESS_DOLLS", InfoToast},
    {ProtoUnregisterClanAns::HAS_CREDIT_DEBT, "CLANS/ERRORS/HAS_CREDIT_DEBT", InfoToast},
    {ProtoUnregisterClanAns::CLAN_IS_NOT_EMPTY, "CLANS/ERRORS/CLAN_IS_NOT_EMPTY", InfoToast},
    {ProtoUnregisterClanAns::YOU_HAVE_WAR, "CLANS/ERRORS/YOU_HAVE_WAR", InfoToast},
};

constexpr ExpectedError SQUAD[] = {
    {colossus::CLAN_RESTRICTED, "WORLD_AXIS/SQUAD/ERRORS/CLAN_RESTRICTED", show::Toast},
    {colossus::CLAN_HAS_HAS_CREDIT_DEBT, "CLANS/ERRORS/HAS_CREDIT_DEBT", show::Toast},
    {colossus::TARGET_USER_BANNED, "WORLD_AXIS/SQUAD/ERRORS/TARGET_USER_BANNED", show::Toast},
    {colossus::USER_BANNED, "GET_BONUS_ERRORS/USER_BANNED/DESC", show::Toast},
    {colossus::SLOT_ALREADY_TAKEN, "WORLD_AXIS/SQUAD/ERRORS/SLOT_ALREADY_TAKEN", show::Toast},
    {colossus::WRONG_TARGET_SLOT, "WORLD_AXIS/SQUAD/ERRORS/WRONG_TARGET_SLOT", show::Toast},
    {colossus::WRONG_TARGET_PARTY, "WORLD_AXIS/SQUAD/ERRORS/WRONG_TARGET_PARTY", show::Toast},
    {colossus::CANT_MOVE_OTHERS, "WORLD_AXIS/SQUAD/ERRORS/CANT_MOVE_OTHERS", show::Toast},
};

constexpr ExpectedError CHAT_COMPLAINT[] = {
    {ProtoSendComplaintAns::DbError, "CHAT/COMPLAINT_ALREADY_SENDED", ChatToast},
};

constexpr ExpectedError CHAT_MESSAGE[] = {
    {ProtoSendMessageAns::InvalidMessageText, "CHAT/SEND_MESSAGE_ERROR.INVALID_MESSAGE_TEXT", ChatToast},
};

}  // namespace

ExpectedClanBuildingErrors::ExpectedClanBuildingErrors() : TabledErrors(CLAN_BUILDING) {}

// Returns false without showing anything if there is no text for the code, so another handler can
// still take it.
bool ExpectedClanWarErrors::Handle(int32_t errorCode) const {
  const auto text = GetClanWarErrorLocalization(errorCode, _blitzModeEnabled);
  if (text) {
    show::ToastText(*text);
  }
  return text.has_value();
}

std::optional<std::string> ExpectedClanWarErrors::GetClanWarErrorLocalization(int32_t errorCode,
                                                                              bool blitzModeEnabled) {
  // IsValid is true only for numbers declared in the enum. Without this check an unknown number
  // would have no name, and the key would end after its last slash.
  if (errorCode >= 0 || !clanWar::ClanWarErrors_IsValid(errorCode)) {
    return {};
  }
  // The keys are named after the codes; two of them share one number.
  std::string name = clanWar::ClanWarErrors_Name(static_cast<clanWar::ClanWarErrors>(errorCode));
  // Protobuf gives one name per number, so it can't tell which of the two is meant. The flag
  // decides, and both names are set explicitly so as not to depend on which one protobuf returns.
  if (errorCode == clanWar::CANCEL_ACCELERATION_BEFORE_PAYOFF) {
    name = blitzModeEnabled ? "PAYOFF_NOT_ALLOWED_IN_BLITZ_MODE" : "CANCEL_ACCELERATION_BEFORE_PAYOFF";
  }
  // A value added to the enum needs a text under its exact name, and renaming a value changes its
  // key.
  return GetValue("CLANS/CLAN_WARS/ERRORS/" + name);
}

ExpectedCreateClanErrors::ExpectedCreateClanErrors(std::optional<uint32_t> cooldown)
    : TabledErrors(CREATE_CLAN), _cooldown(cooldown) {}

bool ExpectedCreateClanErrors::Handle(int32_t errorCode) const {
  // The optional is tested for presence and not for its value, so a cooldown of 0 still gives the
  // cooldown text. Without one the code goes on to the table, which has no row for it.
  if (errorCode == ProtoCreateClanAns::COOLDOWN_IS_ACTIVE && _cooldown) {
    show::ToastText(CooldownText(*_cooldown));
    return true;
  }
  return TabledErrors::Handle(errorCode);
}

ExpectedKickMemberErrors::ExpectedKickMemberErrors() : TabledErrors(KICK_MEMBER) {}
ExpectedMagicTowerErrors::ExpectedMagicTowerErrors() : TabledErrors(MAGIC_TOWER) {}

ExpectedPutJoinRequestErrors::ExpectedPutJoinRequestErrors(uint32_t cooldown)
    : TabledErrors(JOIN_CLAN), _cooldown(cooldown) {}

// The waiting time is required by the constructor, so the cooldown is always answered here and
// never reaches the table.
bool ExpectedPutJoinRequestErrors::Handle(int32_t errorCode) const {
  if (errorCode == ProtoPutRequestForJoinAns::COOLDOWN_IS_ACTIVE) {
    JoinImpossible(CooldownText(_cooldown));
    return true;
  }
  return TabledErrors::Handle(errorCode);
}

ExpectedUnregisterClanErrors::ExpectedUnregisterClanErrors() : TabledErrors(UNREGISTER_CLAN) {}
ExpectedSlotsChangedErrors::ExpectedSlotsChangedErrors() : TabledErrors(SQUAD) {}
ExpectedChatComplaintErrors::ExpectedChatComplaintErrors() : TabledErrors(CHAT_COMPLAINT) {}

ExpectedChatSendMessageErrors::ExpectedChatSendMessageErrors(uint32_t minMessageInterval)
    : TabledErrors(CHAT_MESSAGE), _minMessageInterval(minMessageInterval) {}

// Three steps in order: the interval text, then the table, then the log for whatever neither of
// them knew.
bool ExpectedChatSendMessageErrors::Handle(int32_t errorCode) const {
  if (errorCode == ProtoSendMessageAns::MinMessageIntervalExceeded) {
    // Divides by 1000.0 to keep the fraction: 1500 gives 1.5, where whole numbers would give 1.
    const std::string interval = ToText(_minMessageInterval / 1000.0);
    show::ToastText(StringExt::Replacer(GetValue("CHAT/SEND_MESSAGE_TOO_QUICKLY"), {{"interval", interval}}),
                    ToastTheme::Chat);
    return true;
  }
  if (TabledErrors::Handle(errorCode)) {
    return true;
  }
  Debug::LogError("Chat Unhandled errorCode: {}", errorCode);
  // A negative code without a text counts as handled although the player is told nothing, so it
  // goes no further than the log.
  return errorCode < 0;
}
