/*
 * Turns the error codes of answers about the world, its isles and caves, quests, events and level
 * rewards into what the player gets to see. Each table row joins a code with a localization key
 * and the function that shows it, and a constructor hands its table to TabledErrors. Codes that
 * need more than a row are caught in a Handle override, which returns true for them and passes the
 * rest on to its base class. The code for too many users on an isle also needs the answer itself,
 * since its dialog offers the next isle to visit.
 */
#include "net/errors/WorldErrors.h"

#include "net/errors/FeatureCalls.h"
#include "net/errors/Show.h"
#include "net/PlayerNotices.h"
#include "protocol/ModCave.pb.h"
#include "protocol/ModDailyQuests.pb.h"
#include "protocol/ModEvents.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModTree.pb.h"
#include "protocol/ModWorld.pb.h"

using GameLocalization::GetValue;
using protocol::events::ProtoProcessEventAns;
using protocol::main::ProtoGetUserLevelRewardAns;
using protocol::tree::ProtoGetBonusAns;
using protocol::world::ProtoGetUserIsleInfoAns;
using protocol::world::ProtoKickMonsterAns;

namespace {

constexpr ExpectedError USER_ISLE[] = {
    {ProtoGetUserIsleInfoAns::NO_NEED_USERS, "GET_USER_ISLE_ERRORS/NO_NEED_USERS", show::TitledAlert},
    {ProtoGetUserIsleInfoAns::INCORRECT_USER_ID, "GET_USER_ISLE_ERRORS/INCORRECT_USER_ID", show::TitledAlert},
};

constexpr ExpectedError ISLE_BONUS[] = {
    {ProtoGetBonusAns::USER_BANNED, "GET_BONUS_ERRORS/USER_BANNED", show::TitledAlert},
};

constexpr ExpectedError KICK_MONSTER[] = {
    {ProtoKickMonsterAns::MONSTER_NOT_FOUND, "ERRORS/WORLD/KICK_MONSTER/MONSTER_NOT_FOUND_DESCRIPTION",
     show::Alert},
    {ProtoKickMonsterAns::KICK_WRONG_MONSTER, "ERRORS/WORLD/KICK_MONSTER/KICK_WRONG_MONSTER_DESCRIPTION",
     show::Alert},
};

// Code -3 is expected here and calls for no notice, so its row has show::Nothing.
constexpr ExpectedError WORLD_ANIMATION[] = {{-3, "", show::Nothing}};

constexpr ExpectedError DAILY_QUESTS[] = {
    {protocol::daily_quests::RESTRICTIONS_NOT_SATISFIED, "DAILY_QUESTS_ERROR/RESTRICTIONS_NOT_SATISFIED",
     show::Toast},
    {protocol::daily_quests::REWARD_TAKEN, "DAILY_QUESTS_ERROR/REWARD_TAKEN", show::Toast},
    {protocol::daily_quests::NO_QUEST, "DAILY_QUESTS_ERROR/NO_QUEST", show::Toast},
};

constexpr ExpectedError GAME_EVENTS[] = {
    {ProtoProcessEventAns::MESSAGE_ALREADY_READ, "PROCESS_EVENT_ERROR/MESSAGE_ALREADY_READ", show::Toast},
};

constexpr ExpectedError LEVEL_REWARD[] = {
    {ProtoGetUserLevelRewardAns::INTERNAL, "ERRORS/USER/LEVEL_REWARD/INTERNAL", show::Alert},
    {ProtoGetUserLevelRewardAns::ALREADY_GET, "ERRORS/USER/LEVEL_REWARD/ALREADY_GET", show::Alert},
};

}  // namespace

// The answer is kept because the dialog is only built when Handle meets the code, and it takes the
// next user from there.
ExpectedGetUserIsleInfoErrors::ExpectedGetUserIsleInfoErrors(Shared<const ProtoGetUserIsleInfoAns> answer)
    : TabledErrors(USER_ISLE), _answer(std::move(answer)) {}

// USERS_OVER_LIMIT has no row in USER_ISLE: a row holds a fixed key, while this dialog has two
// buttons and a target taken from the answer.
bool ExpectedGetUserIsleInfoErrors::Handle(int32_t errorCode) const {
  if (errorCode == ProtoGetUserIsleInfoAns::USERS_OVER_LIMIT) {
    ShowUsersOverLimit();
    return true;
  }
  return TabledErrors::Handle(errorCode);
}

void ExpectedGetUserIsleInfoErrors::ShowUsersOverLimit() const {
  // The second isle entry names where to go next. The size is tested first because index 1 exists
  // only with two entries or more; with none or one, the user is the one FeatureCalls reports.
  const uint64_t nextUser = _answer->isle_data_size() > 1
                                ? _answer->isle_data(1).current_user_isle_info().user_id()
                                : FeatureCalls::Get().UserId();
  const std::string texts = "GET_USER_ISLE_ERRORS/USERS_OVER_LIMIT_WINDOW/";
  DialogNotice notice;
  notice.Title = GetValue(texts + "TITLE");
  notice.Description = GetValue(texts + "DESC");
  notice.ShowCloseButton = false;
  // The buttons are pressed after this method has returned, so nextUser is captured by value and
  // neither action refers to this object or its answer.
  notice.Buttons = {
      {GetValue(texts + "GO_NEXT_BUTTON"), [nextUser] { FeatureCalls::Get().GoToUserIsle(nextUser); }},
      {GetValue(texts + "GO_HOME_BUTTON"), [] { FeatureCalls::Get().GoHome(); }}};
  PlayerNotices::Get().ShowDialog(notice);
}

ExpectedGetIsleBonusErrors::ExpectedGetIsleBonusErrors(Callback<void()> onDiamondIsleFound)
    : TabledErrors(ISLE_BONUS), _onDiamondIsleFound(std::move(onDiamondIsleFound)) {}

// LUCKY_ISLE is passed to the callback instead of being shown, and returning true keeps it from
// going on to the table.
bool ExpectedGetIsleBonusErrors::Handle(int32_t errorCode) const {
  if (errorCode == ProtoGetBonusAns::LUCKY_ISLE) {
    _onDiamondIsleFound();
    return true;
  }
  return TabledErrors::Handle(errorCode);
}

// The monster's code is tested before the billing errors, so it gets its own toast whatever the
// base class makes of that number.
bool ExpectedCaveErrors::Handle(int32_t errorCode) const {
  if (errorCode == protocol::cave::ProtoSearchCaveAns::ACCUPIED_BY_MONSTER) {
    show::Toast("SEARCH_CAVE_ERRORS/ACCUPIED_BY_MONSTER");
    return true;
  }
  return ExpectedBillingErrors::Handle(errorCode);
}

// These classes differ only in their table. The tables have static storage, so they outlive every
// object built on them.
ExpectedKickMonsterErrors::ExpectedKickMonsterErrors() : TabledErrors(KICK_MONSTER) {}
ExpectedWorldAnimationErrors::ExpectedWorldAnimationErrors() : TabledErrors(WORLD_ANIMATION) {}
ExpectedDailyQuestsErrors::ExpectedDailyQuestsErrors() : TabledErrors(DAILY_QUESTS) {}
ExpectedGameEventsErrors::ExpectedGameEventsErrors() : TabledErrors(GAME_EVENTS) {}
ExpectedGetUserLevelRewardErrors::ExpectedGetUserLevelRewardErrors() : TabledErrors(LEVEL_REWARD) {}
