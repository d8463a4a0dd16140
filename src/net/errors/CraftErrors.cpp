/*
 * Turns the server's refusals of crafting, dismantling, learning and changes of look or nick into
 * something the player sees. Plain cases are rows of a table, which a constructor hands to
 * TabledErrors. A code that needs more than a fixed text, such as a count, a requirement or a list
 * from the answer, is taken by an overridden Handle. Each override tests its own codes first and
 * leaves the others to its table or, by returning false, to the next catalogue in the chain.
 */
#include "net/errors/CraftErrors.h"

#include "framework/Debug.h"
#include "framework/text/StringExt.h"
#include "net/errors/FeatureCalls.h"
#include "net/errors/Show.h"
#include "net/PlayerNotices.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModSchool.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/Names.h"

using GameLocalization::GetValue;
using protocol::craft::ProtoDismantleArtifactAns;
using protocol::craft::ProtoOpenCraftSlotAns;
using protocol::craft::ProtoStartCraftAns;
using protocol::services::ProtoChangeAprAns;
using protocol::services::ProtoChangeNickAns;

namespace {

void UserBanned(std::string_view) {
  Debug::Log(protocol::ProgramName(ProtoDismantleArtifactAns::USER_BANNED) + " TODO");
}

// TabledErrors keeps only a span of such a table, so the arrays must have static storage, as they
// do at namespace scope. The rows for a broken item and for combat borrow texts of the shop and
// stack errors: changing those texts changes them here too.
constexpr ExpectedError DISMANTLE[] = {
    {ProtoDismantleArtifactAns::USER_BANNED, "", UserBanned},
    {ProtoDismantleArtifactAns::CANNOT_SELL_DROP, "DISMANTLE_ARTIFACT_ERRORS/CANNOT_SELL_DROP", show::Alert},
    {ProtoDismantleArtifactAns::CANNOT_WHOLE_STACK, "DISMANTLE_ARTIFACT_ERRORS/CANNOT_WHOLE_STACK",
     show::Alert},
    {ProtoDismantleArtifactAns::BROKEN_ITEM, "FROM_USER_TO_SHOP_ERRORS/ARTIFACT_NOT_ENOUGH_DURABILITY",
     show::Toast},
    {ProtoDismantleArtifactAns::SLOT_IS_EMPTY, "DISMANTLE_ARTIFACT_ERRORS/SLOT_IS_EMPTY", show::Toast},
    {ProtoDismantleArtifactAns::CANT_IN_COMBAT, "STACKABLE_CHANGES_ERRORS/USER_IN_COMBAT", show::Toast},
};

// The key names only the description; title and button are the same for every row that uses this.
void NoFreeSlots(std::string_view key) {
  DialogNotice notice = DialogNotice::Simple(GetValue("NOT_AVAILABLE_SLOTS_WND_TITLE"), GetValue(key));
  notice.Buttons = {{GetValue("BLITZ/CONTINUE")}};
  PlayerNotices::Get().ShowDialog(notice);
}

// A row with show::Nothing still counts as dealt with, so the code neither reaches the next
// catalogue nor the log. The first row's code is also taken by ExpectedRequirementsErrors, so in a
// chain with both, the earlier one decides between toast and window.
constexpr ExpectedError START_CRAFT[] = {
    {ProtoStartCraftAns::RESTRICTIONS_NOT_SATISFIED, "CRAFT/REQUIREMENTS_NOT_MET", show::Toast},
    {ProtoStartCraftAns::HAS_NOT_REQUIRED_PROFESSION, "CRAFT/HAS_NOT_REQUIRED_PROFESSION", show::Toast},
    {ProtoStartCraftAns::INVALID_SCHEME_QUANTITY, "", show::Nothing},
    {ProtoStartCraftAns::DROP_IS_NOT_EMPTY, "CRAFT/DROP_IS_NOT_EMPTY", show::Toast},
    {ProtoStartCraftAns::WRONG_CULT, "CRAFT/WRONG_CULT", show::Toast},
    {ProtoStartCraftAns::HAS_NOT_EMPTY_SLOTS, "CRAFT/NOT_ENOUGH_SLOTS", NoFreeSlots},
    {ProtoStartCraftAns::SCHEMES_NOT_ENOUGH, "CRAFT/SCHEMES_NOT_ENOUGH", show::Toast},
    {ProtoStartCraftAns::SCHEME_NOT_FOUND, "CRAFT/SCHEME_NOT_FOUND", show::Toast},
};

// A missing profession stays silent here, while START_CRAFT shows a toast for it.
constexpr ExpectedError OPEN_CRAFT_SLOT[] = {
    {ProtoOpenCraftSlotAns::RESTRICTIONS_NOT_SATISFIED, "CRAFT/REQUIREMENTS_NOT_MET", show::Toast},
    {ProtoOpenCraftSlotAns::HAS_NOT_REQUIRED_PROFESSION, "", show::Nothing},
    {ProtoOpenCraftSlotAns::SLOT_NOT_FOUND, "CRAFT/SLOT_NOT_FOUND", show::Toast},
    {ProtoOpenCraftSlotAns::ALREADY_OPENED, "CRAFT/SLOT_ALREADY_OPENED", show::Toast},
};

// USER_HAS_PROHIBITING_MEDAL has no row, because its text needs the medals from the answer;
// ExpectedChangeAprErrors::Handle takes it before the table is searched.
constexpr ExpectedError CHANGE_APR[] = {
    {ProtoChangeAprAns::MERCENARY_IN_ACTIVE_BOSS_TEAM, "CHANGE_APR_ERRORS/MERCENARY_IN_ACTIVE_BOSS_TEAM",
     show::Toast},
    {ProtoChangeAprAns::SAME_CULT_AND_GENDER, "CHANGE_APR_ERRORS/SAME_CULT_AND_GENDER", show::Toast},
    {ProtoChangeAprAns::CLAN_REQUEST_IN_PROGRESS, "CHANGE_APR_ERRORS/CLAN_REQUEST_IN_PROGRESS", show::Toast},
};

/// All modules share these codes.
constexpr int32_t RESTRICTIONS_NOT_SATISFIED = ProtoDismantleArtifactAns::RESTRICTIONS_NOT_SATISFIED;
constexpr int32_t TARGET_RESTRICTIONS_NOT_SATISFIED =
    ProtoDismantleArtifactAns::TARGET_RESTRICTIONS_NOT_SATISFIED;

/// Below this one, a code says how many free slots the parts of the item need.
constexpr int32_t FREE_SLOTS_NEEDED = -1000;
// With this limit the counted codes run from -1001 for one slot down to -2999 for 1999 slots.
constexpr int32_t MOST_FREE_SLOTS = 1999;

}  // namespace

void ExpectedRequirementsErrors::Show() const {
  // The same user is both the one who pays and the one who must meet the restrictions; the empty
  // title keeps the window's usual one.
  FeatureCalls::Get().ShowRequirementsWindow(_user, _user, _requirement, "");
}

bool ExpectedRequirementsErrors::Handle(int32_t errorCode) const {
  if (errorCode != RESTRICTIONS_NOT_SATISFIED) {
    return false;
  }
  Show();
  return true;
}

bool ExpectedTargetRequirementsErrors::Handle(int32_t errorCode) const {
  if (errorCode != TARGET_RESTRICTIONS_NOT_SATISFIED) {
    return false;
  }
  // The user still pays, but the player is left empty, since the restrictions are the target's.
  FeatureCalls::Get().ShowRequirementsWindow(_user, {}, _requirement,
                                             GetValue("REQUIREMENTS_WINDOW/REQUIREMENTS_TARGET_TITLE"));
  return true;
}

bool ExpectedSchoolErrors::Handle(int32_t errorCode) const {
  // This replaces the base's test, so RESTRICTIONS_NOT_SATISFIED is passed on here; only the
  // window is shared.
  if (errorCode != protocol::school::ProtoStartLearnSpellAns::SPELL_CANNOT_BE_UPGRADED) {
    return false;
  }
  Show();
  return true;
}

ExpectedCraftErrors::ExpectedCraftErrors(Callback<void()> repeat)
    : TabledErrors(DISMANTLE), _repeat(std::move(repeat)) {}

bool ExpectedCraftErrors::Handle(int32_t errorCode) const {
  // The code itself carries the count: -1003 gives -1000 + 1003 = 3 slots. The subtraction is done
  // in 64 bits because a large positive code would overflow 32.
  const int64_t slots = int64_t{FREE_SLOTS_NEEDED} - errorCode;
  if (slots >= 1 && slots <= MOST_FREE_SLOTS) {
    // The cast can't lose anything after the range check. The request is repeated only once there
    // is room.
    FeatureCalls::Get().ResolveEmptySlots(static_cast<int32_t>(slots), _repeat);
    return true;
  }
  // Codes outside the range, such as -1000 (0 slots) or -3000 (2000 slots), are looked up in
  // DISMANTLE.
  return TabledErrors::Handle(errorCode);
}

ExpectedStartCraftErrors::ExpectedStartCraftErrors() : TabledErrors(START_CRAFT) {}
ExpectedOpenCraftSlotErrors::ExpectedOpenCraftSlotErrors() : TabledErrors(OPEN_CRAFT_SLOT) {}

ExpectedChangeAprErrors::ExpectedChangeAprErrors(Shared<const ProtoChangeAprAns> answer)
    : TabledErrors(CHANGE_APR), _answer(std::move(answer)) {}

bool ExpectedChangeAprErrors::Handle(int32_t errorCode) const {
  if (errorCode != ProtoChangeAprAns::USER_HAS_PROHIBITING_MEDAL) {
    return TabledErrors::Handle(errorCode);
  }
  std::string titles;
  // The comma goes in front of each title but the first, so two medals read "A, B". The answer
  // must not be null here.
  for (const uint32_t medalId : _answer->medal_id()) {
    titles += (titles.empty() ? "" : ", ") + FeatureCalls::Get().MedalTitle(medalId);
  }
  show::ToastText(StringExt::Replacer(GetValue("CHANGE_APR_ERRORS/USER_HAS_PROHIBITING_MEDAL"),
                                      {{"medal_titles", titles}}));
  return true;
}

bool ExpectedChangeNickErrors::Handle(int32_t errorCode) const {
  if (errorCode != ProtoChangeNickAns::NICK_ALREADY_EXISTS) {
    return false;
  }
  // No text is shown from here; the callback takes over, and the code counts as dealt with.
  _suggestNickVariants();
  return true;
}
