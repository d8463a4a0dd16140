/*
 * Answers refusals of fights, bosses, tournaments, duels and portals. Where a fight was already
 * being prepared, the handler shows the reason and then runs the callback that ends it.
 * ExpectedCombatErrors does so for whatever code it gets, and its subclasses change only the text
 * or add to it. The competitions mostly use tables through TabledErrors, and portal bets put two
 * callbacks in front of theirs.
 */
#include "net/errors/CombatErrors.h"

#include "framework/text/StringExt.h"
#include "net/errors/FeatureCalls.h"
#include "net/errors/Show.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "protocol/ModBoss.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModDuel.pb.h"
#include "protocol/ModPortal.pb.h"
#include "protocol/ModTournaments.pb.h"

using GameLocalization::GetValue;
using protocol::blitz_tournaments::ProtoJoinQueueAns;
using protocol::duel::ProtoAttackUserAns;
using protocol::duel::ProtoPayOffAns;
using namespace protocol::combat;
using namespace protocol::portal;
namespace boss = protocol::boss;
namespace tournaments = protocol::tournaments;

namespace {

// A table row has no place for a theme, so it is bound here and each row names only the key.
constexpr auto BossToast = show::ToastOf<ToastTheme::Boss>;
// The keys nearly repeat the names of the codes, but not quite: USER_NOT_REGISTRED is spelled
// differently in its key. They are therefore written out and can't be built from the names.
constexpr ExpectedError BOSS[] = {
    {boss::INSTANCE_NOT_FOUND, "ERRORS/BOSS/INSTANCE_NOT_FOUND", BossToast},
    {boss::TEAM_NOT_FOUND, "ERRORS/BOSS/TEAM_NOT_FOUND", BossToast},
    {boss::MERCENARY_NOT_FOUND, "ERRORS/BOSS/MERCENARY_NOT_FOUND", BossToast},
    {boss::NO_FREE_SLOTS, "ERRORS/BOSS/NO_FREE_SLOTS", BossToast},
    {boss::CHANGE_SLOT_STATE_ERROR, "ERRORS/BOSS/CHANGE_SLOT_STATE_ERROR", BossToast},
    {boss::MERCENARY_ALREADY_HAS_ACTIVE_TEAM, "ERRORS/BOSS/MERCENARY_ALREADY_HAS_ACTIVE_TEAM", BossToast},
    {boss::INVALID_ACTIVE_CAPTAIN_ID, "ERRORS/BOSS/INVALID_ACTIVE_CAPTAIN_ID", BossToast},
    {boss::MERCENARY_NOT_HAS_LICENSE, "ERRORS/BOSS/MERCENARY_NOT_HAS_LICENSE", BossToast},
    {boss::TEAM_ALREADY_EXISTS, "ERRORS/BOSS/TEAM_ALREADY_EXISTS", BossToast},
    {boss::NOT_TEAM_CAPTAIN_USER, "ERRORS/BOSS/NOT_TEAM_CAPTAIN_USER", BossToast},
    {boss::CAPTAIN_ALREADY_IN_COMBAT, "ERRORS/BOSS/CAPTAIN_ALREADY_IN_COMBAT", BossToast},
    {boss::COMBAT_NOT_ALLOWED, "ERRORS/BOSS/COMBAT_NOT_ALLOWED", BossToast},
    {boss::LICENSE_PAYMENT_ERROR, "ERRORS/BOSS/LICENSE_PAYMENT_ERROR", BossToast},
    {boss::DISTRIBUTE_REWARDS_ERROR, "ERRORS/BOSS/DISTRIBUTE_REWARDS_ERROR", BossToast},
    {boss::INVALID_INSTANCE_STATE, "ERRORS/BOSS/INVALID_INSTANCE_STATE", BossToast},
    {boss::TEAM_NOT_READY, "ERRORS/BOSS/TEAM_NOT_READY", BossToast},
    {boss::TEAM_IN_BATTLE, "ERRORS/BOSS/TEAM_IN_BATTLE", BossToast},
    {boss::TEAM_INVALID_STATE, "ERRORS/BOSS/TEAM_INVALID_STATE", BossToast},
    {boss::NOT_ALLOWED_INVITE_HIMSELF, "ERRORS/BOSS/NOT_ALLOWED_INVITE_HIMSELF", BossToast},
    {boss::SOFT_STOP_NOW, "ERRORS/BOSS/SOFT_STOP_NOW", BossToast},
    {boss::BOSS_NOT_FOUND, "ERRORS/BOSS/BOSS_NOT_FOUND", BossToast},
    {boss::INVALID_MERCENARY, "ERRORS/BOSS/INVALID_MERCENARY", BossToast},
    {boss::NOT_PARTICIPATED_IN_BATTLES, "ERRORS/BOSS/NOT_PARTICIPATED_IN_BATTLES", BossToast},
    {boss::USER_NOT_REGISTRED, "ERRORS/BOSS/USER_NOT_REGISTERED", BossToast},
    {boss::CANCEL_MINION_ATTACK_NOT_ALLOWED, "ERRORS/BOSS/CANCEL_MINION_ATTACK_NOT_ALLOWED", BossToast},
    {boss::MINION_ATTACK_SERVER_CANCELATION, "ERRORS/BOSS/MINION_ATTACK_SERVER_CANCELATION", BossToast},
    {boss::MINION_JUMP_TO_COMBAT_NOT_ALLOWED, "ERRORS/BOSS/MINION_JUMP_TO_COMBAT_NOT_ALLOWED", BossToast},
    {boss::MINION_JUMP_TO_COMBAT_ALREADY_STARTED, "ERRORS/BOSS/MINION_JUMP_TO_COMBAT_ALREADY_STARTED",
     BossToast},
};

constexpr auto TournamentToast = show::ToastOf<ToastTheme::Tournaments>;
// A row with show::Nothing is not the same as no row: the code is known and is kept from the
// player on purpose. BET_IS_SMALL has a key that differs from its name.
constexpr ExpectedError TOURNAMENT[] = {
    {tournaments::INTERNAL_ERROR, "", show::Nothing},
    {tournaments::INCORRECT_STATE, "TOURNAMENTS/INCORRECT_STATE", TournamentToast},
    {tournaments::BET_IS_TOO_HIGH, "TOURNAMENTS/BET_IS_TOO_HIGH", TournamentToast},
    {tournaments::BET_IS_SMALL, "TOURNAMENTS/BET_IS_TOO_SMALL", TournamentToast},
};

// Gives the same text twice, as an alert and as a toast. A row names one function, so showing both
// needs this wrapper.
void TournamentAlertAndToast(std::string_view key) {
  show::Alert(key);
  TournamentToast(key);
}
// Opens a dialog instead of showing a text. The key is taken only to fit the table and is ignored.
void LinkAccount(std::string_view) { FeatureCalls::Get().ShowAccountLinkDialog(); }

// Mixes two enums: YOU_ARE_IN_BATTLE comes from the combat protocol, the others from
// ProtoJoinQueueAns. Rows are told apart by number alone, so the numbers of the two must not meet.
constexpr ExpectedError BLITZ_TOURNAMENT[] = {
    {YOU_ARE_IN_BATTLE, "ERRORS/COMBAT/YOU_ARE_IN_BATTLE", TournamentToast},
    {ProtoJoinQueueAns::BLOCKED_BY_OTHER_MODULE, "", show::Nothing},
    {ProtoJoinQueueAns::TOURNAMENTS_DISABLED, "TOURNAMENTS/TOURNAMENTS_DISABLED", TournamentToast},
    {ProtoJoinQueueAns::SOFT_STOP_NOW, "TOURNAMENTS/SOFT_STOP_NOW", TournamentAlertAndToast},
    {ProtoJoinQueueAns::QUICK_NOT_ALLOWED, "", LinkAccount},
    {ProtoJoinQueueAns::ALREADY_THERE, "TOURNAMENTS/ALREADY_IN_QUEUE", TournamentToast},
    {ProtoJoinQueueAns::MAX_TOURNAMENTS_COUNT_GAINED, "TOURNAMENTS/MAX_TOURNAMENTS_COUNT_GAINED",
     TournamentToast},
    {ProtoJoinQueueAns::CONDITIONS_NOT_SATISFIED, "", show::Nothing},
    {ProtoJoinQueueAns::ALREADY_IN_OTHER_QUEUE, "TOURNAMENTS/ALREADY_IN_OTHER_QUEUE", TournamentToast},
    {ProtoJoinQueueAns::QUEUE_IS_FULL, "TOURNAMENTS/QUEUE_IS_FULL", TournamentToast},
};

// Only two of these refusals are told, both as alerts. The other rows make their codes known
// without a message.
constexpr ExpectedError ATTACK[] = {
    {ProtoAttackUserAns::OPPONENT_PROTECTED_BY_SHIELD, "", show::Nothing},
    {ProtoAttackUserAns::SOFT_STOP_NOW, "DUEL/ERRORS/ATTACK/SOFT_STOP_NOW", show::Alert},
    {ProtoAttackUserAns::LEVEL_DIFF_MISSMATCH, "", show::Nothing},
    {ProtoAttackUserAns::USER_CURRENT_STATE_INVALID, "", show::Nothing},
    {ProtoAttackUserAns::OPPONENT_ALREADY_ATTACKED, "DUEL/ERRORS/ATTACK/OPPONENT_ALREADY_ATTACKED",
     show::Alert},
};

constexpr ExpectedError PAYOFF[] = {
    {ProtoPayOffAns::DUEL_NOT_FOUND, "DUEL/DUEL_NOT_FOUND", show::Toast},
    {ProtoPayOffAns::TOO_LATE_TO_PAYOFF, "DUEL/TOO_LATE_TO_PAYOFF", show::Toast},
};

// Apart from PORTAL_NOT_AVAIL, which stays silent, these refusals use LoggedToast where most
// tables here use a plain toast.
constexpr ExpectedError PORTAL[] = {
    {INTERNAL_PORTAL_ERROR, "ERRORS/PORTAL/INTERNAL_PORTAL_ERROR", show::LoggedToast},
    {BOSS_DEFEATED, "ERRORS/PORTAL/BOSS_DEFEATED", show::LoggedToast},
    {MONSTER_NOT_FOUND, "ERRORS/PORTAL/MONSTER_NOT_FOUND", show::LoggedToast},
    {STAGE_TIMEOUT, "ERRORS/PORTAL/STAGE_TIMEOUT", show::LoggedToast},
    {STAGE_NOT_AVAIL, "ERRORS/PORTAL/STAGE_NOT_AVAIL", show::LoggedToast},
    {PORTAL_RESTRICTED, "ERRORS/PORTAL/PORTAL_RESTRICTED", show::LoggedToast},
    {PORTAL_NOT_AVAIL, "", show::Nothing},
};

// Has a single row, because the other two bet refusals run callbacks that belong to the handler
// object, and a constexpr row can't hold those. The text is the one used for
// INTERNAL_PORTAL_ERROR.
constexpr ExpectedError PORTAL_BETS[] = {
    {INTERNAL_PORTAL_BET_ERROR, "ERRORS/PORTAL/INTERNAL_PORTAL_ERROR", show::LoggedToast},
};

}  // namespace

// Each branch only chooses the text. Showing it, ending the fight and returning true come after
// the switch, so no code can skip them. That is why a handler placed after this one in a chain
// would never get a code.
bool ExpectedCombatErrors::Handle(int32_t errorCode) const {
  std::string text;
  switch (errorCode) {
    case YOU_ARE_IN_BATTLE:
      text = GetValue("ERRORS/COMBAT/YOU_ARE_IN_BATTLE");
      break;
    case TECHNICAL:
      text = GetValue("ERRORS/COMBAT/TECHNICAL");
      break;
    // The one text that subclasses may replace, through a virtual call.
    case INSUFFICIENT_CONDITIONS:
      text = GetInsufficientConditionsText();
      break;
    case RESTRICTED:
      text = GetValue("ERRORS/COMBAT/RESTRICTED");
      break;
    // Shown as an alert here and again as a toast below, like the other codes.
    case COMBAT_REQUEST_IS_NOT_BE_STARTED:
      show::Alert("ERRORS/COMBAT/COMBAT_REQUEST_IS_NOT_BE_STARTED");
      text = GetValue("ERRORS/COMBAT/COMBAT_REQUEST_IS_NOT_BE_STARTED");
      break;
    case NO_SUCH_GAME:
      text = GetValue("ERRORS/COMBAT/COMBAT_NOT_FOUND");
      break;
    // Puts the number into the key itself, so -42 asks for "ERRORS/COMBAT/UNHANDLED/CODE: -42".
    // Even an unknown code thus ends the fight.
    default:
      text = GetValue("ERRORS/COMBAT/UNHANDLED/CODE: " + std::to_string(errorCode));
  }
  // The player is told first, and only then does the callback dispose of what was prepared. It
  // runs once per call.
  show::LoggedToastText(text);
  _endCombat();
  return true;
}

std::string ExpectedCombatErrors::GetInsufficientConditionsText() const {
  return GetValue("ERRORS/COMBAT/INSUFFICIENT_CONDITIONS");
}

// Fills the lowest level into the text: with a minLevel of 15, {"min_level"} is replaced by 15. It
// reads only this object's own level, so it can be called without any error having come.
std::string ExpectedVortexCombatErrors::GetInsufficientConditionsText() const {
  return StringExt::Replacer(GetValue("VORTEX/COMBAT/ERRORS/INSUFFICIENT_CONDITIONS"),
                             {{"min_level", std::to_string(_minLevel)}});
}

bool ExpectedThemeDuelCombatErrors::Handle(int32_t errorCode) const {
  // The base has already shown a text and run _endCombat, so the callback must not be run again
  // here. Its result is ignored because it is true for every code.
  ExpectedCombatErrors::Handle(errorCode);
  if (errorCode == THEMEDUEL_COMBAT_END) {
    show::LoggedToast("ERRORS/COMBAT/THEMEDUEL_COMBAT_END");
  }
  return true;
}

// Knows a single code. For any other it returns false and leaves the callback alone, so the
// handler that does take the code has to end the fight. Running _endCombat before this test could
// end it twice.
bool ExpectedArenaWhitMonsterErrors::Handle(int32_t errorCode) const {
  if (errorCode != COMMON_ERROR) {
    return false;
  }
  show::LoggedToast("ERRORS/COMBAT/ARENA/MONSTER/MONSTER_ERROR");
  _endCombat();
  return true;
}

ExpectedBossErrors::ExpectedBossErrors() : TabledErrors(BOSS) {}
ExpectedTournamentErrors::ExpectedTournamentErrors() : TabledErrors(TOURNAMENT) {}
ExpectedJoinBlitzTournamentErrors::ExpectedJoinBlitzTournamentErrors() : TabledErrors(BLITZ_TOURNAMENT) {}
ExpectedAttackErrors::ExpectedAttackErrors() : TabledErrors(ATTACK) {}
ExpectedPayoffErrors::ExpectedPayoffErrors() : TabledErrors(PAYOFF) {}
ExpectedPortalCommonErrors::ExpectedPortalCommonErrors() : TabledErrors(PORTAL, Otherwise::IS_LOGGED) {}

// Both callbacks are moved into const members, so they stay the same for the life of the handler.
ExpectedPortalBetsErrors::ExpectedPortalBetsErrors(Callback<void()> participantsForBetNotAvail,
                                                   Callback<void()> betRestricted)
    : TabledErrors(PORTAL_BETS, Otherwise::IS_LOGGED),
      _participantsForBetNotAvail(std::move(participantsForBetNotAvail)),
      _betRestricted(std::move(betRestricted)) {}

// For these two codes the callback takes the place of a message: nothing is shown here, and true
// is returned whatever the callback does. Other codes go to PORTAL_BETS.
bool ExpectedPortalBetsErrors::Handle(int32_t errorCode) const {
  switch (errorCode) {
    case PARTICIPANTS_FOR_BET_NOT_AVAIL:
      _participantsForBetNotAvail();
      return true;
    case BET_RESTRICTED:
      _betRestricted();
      return true;
    default:
      return TabledErrors::Handle(errorCode);
  }
}
