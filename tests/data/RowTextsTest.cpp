/*
 * Checks how rows of the tables pick a text or a picture out of their lists of entries, each
 * tagged with a kind. The getters try kinds in a fixed order, and they differ in when they move on
 * to the next one: some when an entry is empty, others just when it is missing. One getter has no
 * fallback and throws.
 */
#include <gtest/gtest.h>

#include "data/rows/DicBankExt.h"
#include "data/rows/DicColossusExt.h"
#include "data/rows/DicContestsExt.h"
#include "data/rows/DicEventsExt.h"
#include "data/rows/DicOptionsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "protocol/DicColossus.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/DicPlayer.pb.h"

using namespace protocol::dic;

namespace {

void AddText(auto& row, uint32_t kind, const std::string& text) {
  auto& entry = *row.add_messages();
  entry.set_content_string_id(kind);
  entry.set_message(text);
}

void AddAsset(auto& row, uint32_t kind, const std::string& assetId) {
  auto& entry = *row.add_assets();
  entry.set_content_resource_id(kind);
  entry.set_asset_id(assetId);
}

TEST(RowTexts, TakeTheNextKindWhereOneIsEmpty) {
  AprDic apr;
  EXPECT_EQ(AprDicExt::Get128AssetId(apr), "");
  AddAsset(apr, AprDic::ANIMATION_128_UI, "");
  AddAsset(apr, AprDic::IMAGE_ISLE, "isle");
  EXPECT_EQ(AprDicExt::Get128AssetId(apr), "isle");
  // The first entry is filled in place, and it now wins over the picture that was used until then.
  apr.mutable_assets(0)->set_asset_id("animation");
  EXPECT_EQ(AprDicExt::Get128AssetId(apr), "animation");
}

TEST(RowTexts, TakeTheNextKindOnlyWhereOneIsMissing) {
  ColossusRatingDic rating;
  AddText(rating, ColossusSeasonRatingDic::NAME, "season");
  EXPECT_EQ(ColossusRatingDicExt::GetTitle(rating), "season");
  // This entry is added last and yet it wins, so the order of kinds decides and not the order in
  // the row. Being present is enough, even with an empty text.
  AddText(rating, ColossusHeroesRatingDic::NAME, "");
  EXPECT_EQ(ColossusRatingDicExt::GetTitle(rating), "");

  ChatRoomDic room;
  room.set_title("plain");
  EXPECT_EQ(ChatRoomDicExt::GetTitle(room), "plain");
  AddText(room, ChatRoomDic::TITLE, "");
  EXPECT_EQ(ChatRoomDicExt::GetTitle(room), "");
}

TEST(RowTexts, ThrowForPicturesThatHaveToBeThere) {
  AccountDic account;
  // A missing picture throws here, where the getters above would return an empty text.
  EXPECT_THROW(AccountDicExt::GetFullImageAssetId(account), std::out_of_range);
  AddAsset(account, AccountDic::FULL_IMAGE, "picture");
  EXPECT_EQ(AccountDicExt::GetFullImageAssetId(account), "picture");
}

}  // namespace
