/*
 * Maps the refusals of item, shop, gift and medal requests to what the player sees, almost wholly
 * through tables. A constructor picks the table, and TabledErrors searches it and calls the row's
 * function with the row's key. Functions that need no key ignore it, which is why their rows leave
 * it empty. The catalogues differ in what happens to a code without a row: some pass it on, while
 * those built with IS_LOGGED log it and end the chain. Just one catalogue, for special offers,
 * overrides Handle, because it must run a callback.
 */
#include "net/errors/ItemErrors.h"

#include "framework/text/StringExt.h"
#include "net/errors/FeatureCalls.h"
#include "net/errors/Show.h"
#include "net/PlayerNotices.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModAuchan.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModPortal.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/ModShop.pb.h"
#include "protocol/ModSocial.pb.h"
#include "protocol/ModThemeDuel.pb.h"
#include "protocol/Names.h"

using GameLocalization::GetValue;
using protocol::auchan::ProtoBuyAuchanItemAns;
using protocol::combat::YOU_ARE_IN_BATTLE;
using protocol::portal::ProtoBuyArtifactItemAns;
using protocol::services::ProtoBuyMedalAns;
using protocol::services::ProtoBuySlotsAns;
using protocol::shop::ProtoBuyArtifactAns;
using protocol::shop::ProtoMoveArtifactFromShop2UserAns;
using protocol::shop::ProtoMoveArtifactFromUser2ShopAns;
using protocol::social::ProtoSendGiftCmd;
using protocol::themeduel::ProtoBuyEventStoreItemAns;
using namespace protocol::consts;
using namespace protocol::main;

namespace {

// SLOT_ERROR opens the window about free slots instead of showing a text, so its key is empty.
constexpr ExpectedError ITEMS[] = {
    {SLOT_NOT_FOUND, "CRAFT/SLOT_NOT_FOUND", show::Toast},
    {ITEM_NOT_FOUND, "FROM_USER_TO_SHOP_ERRORS/ARTIFACT_NOT_FOUND", show::Toast},
    {SLOT_ERROR, "", show::LackingSlot},
    {TARGET_SLOT_IS_BUSY, "ITEM_ERRORS/TARGET_SLOT_NOT_EMPTY", show::Toast},
};

// Makes one table per text for CANT_MERGE; the other rows are the same in both. The key is a
// reference parameter because a std::string_view can't be a template argument by value, so the
// argument must be a constant with static storage.
template <std::string_view const& CANT>
constexpr ExpectedError STACKS[] = {
    {YOU_ARE_IN_BATTLE, "STACKABLE_CHANGES_ERRORS/USER_IN_COMBAT", show::Toast},
    {USER_IN_COMBAT, "STACKABLE_CHANGES_ERRORS/USER_IN_COMBAT", show::Toast},
    {PERMISSION_DENIED, "STACKABLE_CHANGES_ERRORS/PERMISSION_DENIED", show::Toast},
    {EMPTY_SLOT_NOT_FOUND, "", show::LackingSlot},
    {STACK_TOO_SMALL, "STACKABLE_CHANGES_ERRORS/STACK_TOO_SMALL", show::Toast},
    {CANT_MERGE, CANT, show::Toast},
    {ARTIFACT_NOT_FOUND, "FROM_USER_TO_SHOP_ERRORS/ARTIFACT_NOT_FOUND", show::Toast},
};
// STACKS is instantiated with these two by name, in the constructor further down; a string literal
// could not take their place as the argument.
constexpr std::string_view CANT_MERGE_KEY = "STACKABLE_CHANGES_ERRORS/CANT_MERGE";
constexpr std::string_view CANT_SPLIT_KEY = "STACKABLE_CHANGES_ERRORS/CANT_SPLIT";

// Other codes are passed on, so this catalogue can stand anywhere in a chain.
constexpr ExpectedError BUY_SLOT[] = {
    {ProtoBuySlotsAns::SLOTS_NOT_ENOUGH, "ERRORS/BUY_SLOT/SLOTS_NOT_ENOUGH_TOAST", show::Toast},
};

// A row holds just a code, a key and a plain function, so the number for the text can't come from
// the table. It is asked for when the toast is shown: a difference of 3 puts "3" in place of
// "diff".
void LevelsDifference(std::string_view key) {
  const std::string diff = std::to_string(FeatureCalls::Get().ShoppingLevelsDiff());
  show::ToastText(StringExt::Replacer(GetValue(key), {{"diff", diff}}));
}

// The row for the level difference is the one whose text has a number to fill in, hence its own
// function.
constexpr ExpectedError BUY_ARTIFACT[] = {
    {ProtoBuyArtifactAns::USER_IN_COMBAT, "BUY_ARTIFACT_ERRORS/USER_IN_COMBAT", show::Toast},
    {ProtoBuyArtifactAns::USER_LEVELS_DIFFERENCE_TOO_BIG,
     "BUY_ARTIFACT_ERRORS/USER_LEVELS_DIFFERENCE_TOO_BIG", LevelsDifference},
    {ProtoBuyArtifactAns::BUYER_NO_MARKET_ACCOUNT, "BUY_ARTIFACT_ERRORS/BUYER_NO_MARKET_ACCOUNT",
     show::Toast},
    {ProtoBuyArtifactAns::SELLER_NO_MARKET_ACCOUNT, "BUY_ARTIFACT_ERRORS/SELLER_NO_MARKET_ACCOUNT",
     show::Toast},
    {ProtoBuyArtifactAns::ARTIFACT_NOT_FOUND_INMARKET, "BUY_ARTIFACT_ERRORS/ARTIFACT_NOT_FOUND_IN_MARKET",
     show::Toast},
};

// The section of these keys ends in "_ERROR", not in "_ERRORS" as in the tables around it; a key
// must match the translation's name exactly.
constexpr ExpectedError FROM_SHOP[] = {
    {ProtoMoveArtifactFromShop2UserAns::SLOT_OF_SHOP_IS_NOT_EMPTY,
     "MOVE_ARTIFACT_FROM_SHOP_TO_USER_ERROR/SLOT_OF_SHOP_IS_NOT_EMPTY", show::Toast},
    {ProtoMoveArtifactFromShop2UserAns::ARTIFACT_NOT_FOUND,
     "MOVE_ARTIFACT_FROM_SHOP_TO_USER_ERROR/ARTIFACT_NOT_FOUND", show::Toast},
    {ProtoMoveArtifactFromShop2UserAns::USER_IN_COMBAT,
     "MOVE_ARTIFACT_FROM_SHOP_TO_USER_ERROR/USER_IN_COMBAT", show::Toast},
};

/// This one has no translation.
void ShopWhileInCombat(std::string_view) {
  show::ToastText("ExpectedFromUser2ShopErrors: " +
                  protocol::ProgramName(ProtoMoveArtifactFromUser2ShopAns::USER_IN_COMBAT));
}

// Two codes share the text for an artifact that isn't found, one for the user's slot and one for
// the artifact itself. The text about durability also serves DISMANTLE in CraftErrors.cpp.
constexpr ExpectedError TO_SHOP[] = {
    {ProtoMoveArtifactFromUser2ShopAns::USER_IN_COMBAT, "", ShopWhileInCombat},
    {ProtoMoveArtifactFromUser2ShopAns::USER_BANNED, "FROM_USER_TO_SHOP_ERRORS/USER_BANNED", show::Toast},
    {ProtoMoveArtifactFromUser2ShopAns::NO_MARKET_ACCOUNT, "FROM_USER_TO_SHOP_ERRORS/NO_MARKET_ACCOUNT",
     show::Toast},
    {ProtoMoveArtifactFromUser2ShopAns::TOO_LOW_PRICE, "FROM_USER_TO_SHOP_ERRORS/TOO_LOW_PRICE", show::Toast},
    {ProtoMoveArtifactFromUser2ShopAns::TAXED_PRICE_IS_TOO_LOW,
     "FROM_USER_TO_SHOP_ERRORS/TAXED_PRICE_IS_TOO_LOW", show::Toast},
    {ProtoMoveArtifactFromUser2ShopAns::ARTIKUL_IS_NOT_FOR_SALE_,
     "FROM_USER_TO_SHOP_ERRORS/ARTIKUL_IS_NOT_FOR_SALE", show::Toast},
    {ProtoMoveArtifactFromUser2ShopAns::ARTIFACT_NOT_ENOUGH_DURABILITY,
     "FROM_USER_TO_SHOP_ERRORS/ARTIFACT_NOT_ENOUGH_DURABILITY", show::Toast},
    {ProtoMoveArtifactFromUser2ShopAns::ARTIFACT_NOT_FOUND_IN_USER_SLOT,
     "FROM_USER_TO_SHOP_ERRORS/ARTIFACT_NOT_FOUND", show::Toast},
    {ProtoMoveArtifactFromUser2ShopAns::SLOT_OF_SHOP_IS_NOT_EMPTY,
     "FROM_USER_TO_SHOP_ERRORS/SHOP_SLOT_NOT_EMPTY", show::Toast},
    {ProtoMoveArtifactFromUser2ShopAns::ARTIFACT_NOT_FOUND, "FROM_USER_TO_SHOP_ERRORS/ARTIFACT_NOT_FOUND",
     show::Toast},
};

// The texts are those of BUY_ARTIFACT_ERRORS, but the codes belong to this request's own answer,
// so the shops can't simply share one table.
constexpr ExpectedError THEME_DUEL_SHOP[] = {
    {ProtoBuyEventStoreItemAns::NO_MARKET_ACCOUNT, "BUY_ARTIFACT_ERRORS/BUYER_NO_MARKET_ACCOUNT",
     show::Toast},
    {ProtoBuyEventStoreItemAns::INCORRECT_PRICE, "BUY_ARTIFACT_ERRORS/INCORRECT_PRICE", show::Toast},
    {ProtoBuyEventStoreItemAns::ACTION_TIME_EXPIRED, "BUY_ARTIFACT_ERRORS/ACTION_TIME_EXPIRED", show::Toast},
    {ProtoBuyEventStoreItemAns::ITEM_NOT_FOUND, "BUY_ARTIFACT_ERRORS/ARTIFACT_NOT_FOUND_IN_MARKET",
     show::Toast},
};

// Unlike THEME_DUEL_SHOP, this one also has a row for too little currency; the other four rows
// show the same texts as there.
constexpr ExpectedError PORTAL_SHOP[] = {
    {ProtoBuyArtifactItemAns::NOT_ENOUGH_CURRENCY, "BUY_ARTIFACT_ERRORS/NOT_ENOUGH_CURRENCY", show::Toast},
    {ProtoBuyArtifactItemAns::NO_MARKET_ACCOUNT, "BUY_ARTIFACT_ERRORS/BUYER_NO_MARKET_ACCOUNT", show::Toast},
    {ProtoBuyArtifactItemAns::INCORRECT_PRICE, "BUY_ARTIFACT_ERRORS/INCORRECT_PRICE", show::Toast},
    {ProtoBuyArtifactItemAns::ACTION_TIME_EXPIRED, "BUY_ARTIFACT_ERRORS/ACTION_TIME_EXPIRED", show::Toast},
    {ProtoBuyArtifactItemAns::ITEM_NOT_FOUND, "BUY_ARTIFACT_ERRORS/ARTIFACT_NOT_FOUND_IN_MARKET",
     show::Toast},
};

// Both texts are fixed, so the row's key isn't used.
void OfferIsOver(std::string_view) {
  PlayerNotices::Get().ShowDialog(DialogNotice::Simple(GetValue("AUCHAN/ACTION_IS_OVER_WND_TITLE"),
                                                       GetValue("AUCHAN/ACTION_IS_OVER_WND_DESCRIPTION")));
}

// An expired offer and an item that is gone look the same to the player: both open the dialog that
// the offer is over. NO_MARKET_ACCOUNT has no row, since ExpectedAuchanError::Handle takes it
// before the search and a row for it would never be reached.
constexpr ExpectedError OVER_OFFERS[] = {
    {ProtoBuyAuchanItemAns::ACTION_TIME_EXPIRED, "", OfferIsOver},
    {ProtoBuyAuchanItemAns::ITEM_NOT_FOUND, "", OfferIsOver},
    {ProtoBuyAuchanItemAns::INCORRECT_PRICE, "BUY_ARTIFACT_ERRORS/INCORRECT_PRICE", show::Toast},
};

// A gift to oneself is refused without a word, but its row is still needed: without it the code
// would go on down the chain and end in the log as unexpected.
constexpr ExpectedError SEND_GIFT[] = {
    {ProtoSendGiftCmd::SELF_GIFTING_NOT_ALLOWED, "", show::Nothing},
    {ProtoSendGiftCmd::GIFT_ALREADY_SENT_TO_USER, "GIFTS/GIFT_ALREADY_SENT_TO_USER", show::Toast},
    {ProtoSendGiftCmd::RECEIVER_LIMIT_REACHED, "GIFTS/RECEIVER_LIMIT_REACHED", show::Toast},
    {ProtoSendGiftCmd::SEND_LIMIT_REACHED, "GIFTS/SEND_LIMIT_REACHED", show::Toast},
};

// A single row is enough, as whatever else goes wrong is left to the next catalogue.
constexpr ExpectedError BUY_MEDAL[] = {
    {ProtoBuyMedalAns::NO_PREVIOUS_MEDAL, "ERRORS/BUY_MEDAL/NO_PREVIOUS_MEDAL_TOAST", show::Toast},
};

}  // namespace

ExpectedItemErrors::ExpectedItemErrors() : TabledErrors(ITEMS) {}
// Anything but MERGE gets the text about splitting, so DEFAULT behaves like SPLIT.
ExpectedStackableChangesErrors::ExpectedStackableChangesErrors(Action action)
    : TabledErrors(action == Action::MERGE ? std::span(STACKS<CANT_MERGE_KEY>) : STACKS<CANT_SPLIT_KEY>) {}
ExpectedBuySlotErrors::ExpectedBuySlotErrors() : TabledErrors(BUY_SLOT) {}
// With IS_LOGGED this takes every negative code, known or not, so it must come last among a
// chain's catalogues: one placed after it would never be tried. The same holds for the others
// below that are built this way.
ExpectedBuyArtifactErrors::ExpectedBuyArtifactErrors() : TabledErrors(BUY_ARTIFACT, Otherwise::IS_LOGGED) {}
ExpectedFromShop2UserErrors::ExpectedFromShop2UserErrors() : TabledErrors(FROM_SHOP, Otherwise::IS_LOGGED) {}
ExpectedFromUser2ShopErrors::ExpectedFromUser2ShopErrors() : TabledErrors(TO_SHOP, Otherwise::IS_LOGGED) {}
ExpectedFromThemeDuelShop2UserErrors::ExpectedFromThemeDuelShop2UserErrors()
    : TabledErrors(THEME_DUEL_SHOP, Otherwise::IS_LOGGED) {}
ExpectedPortalBuyArtifactItemErrors::ExpectedPortalBuyArtifactItemErrors()
    : TabledErrors(PORTAL_SHOP, Otherwise::IS_LOGGED) {}
ExpectedSendGiftErrors::ExpectedSendGiftErrors() : TabledErrors(SEND_GIFT) {}
ExpectedBuyMedalErrors::ExpectedBuyMedalErrors() : TabledErrors(BUY_MEDAL) {}

ExpectedAuchanError::ExpectedAuchanError(Callback<void()> showNoTradeAccount)
    : TabledErrors(OVER_OFFERS), _showNoTradeAccount(std::move(showNoTradeAccount)) {}

bool ExpectedAuchanError::Handle(int32_t errorCode) const {
  // This comes before the table because a row's plain function can't hold the callback, which
  // belongs to this object.
  if (errorCode == ProtoBuyAuchanItemAns::NO_MARKET_ACCOUNT) {
    _showNoTradeAccount();
    return true;
  }
  // OVER_OFFERS passes on what it lacks, so false here lets the next catalogue try.
  return TabledErrors::Handle(errorCode);
}
