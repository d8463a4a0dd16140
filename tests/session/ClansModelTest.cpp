/*
 * Checks three separate things: how the clan model reads the founding conditions out of a static
 * parameter, what a change of the clan's head leaves untouched, and when a treasury tells of a new
 * balance. The first two build a ClansModel with an empty user and wrapper. The treasury is fed
 * server messages directly.
 */
#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "engine/testing/TestEngine.h"
#include "protocol/Common.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "session/clans/ClansModel.h"
#include "tests/data/GivenDicts.h"

namespace {

TEST(ClansModelTest, ReadsWhatFoundingAClanAsksFor) {
  const struct {
    const char* text;
    std::vector<std::pair<int32_t, int64_t>> conditions;
  } CASES[] = {
      {"[]", {}},
      {"", {}},
      {"[", {}},
      {R"x(["(900,15,0)"])x", {{900, 15}}},
      {R"x(["(900,15)","(920,3,7,8)"])x", {{900, 15}, {920, 3}}},
      {R"x(["(900,-2)"])x", {{900, -2}}},
      // One that can't be read costs only itself.
      {R"x(["(level,15)","(920,3)","(7","("])x", {{920, 3}}},
  };
  TestEngine test;
  for (const auto& [text, conditions] : CASES) {
    std::string escaped;
    // The value is placed inside a quoted string of the text format, so its own quotes need a
    // backslash: ["(900,15)"] goes in as [\"(900,15)\"].
    for (const char* letter = text; *letter; ++letter) {
      escaped += *letter == '"' ? "\\\"" : std::string(1, *letter);
    }
    const auto dicts =
        Make<GivenDicts>("parameters { name: \"clan_create_conditions\" value: \"" + escaped + "\" }");
    std::vector<std::pair<int32_t, int64_t>> read;
    for (const auto& condition :
         Make<ClansModel>(Ref<UserData>(), dicts, Ref<IUserInfoWrapper>())->GetClanCreationRestrictions()) {
      read.emplace_back(condition.trigger_id(), condition.lower_bound());
    }
    EXPECT_EQ(read, conditions) << text;
  }
}

/// The players' cache holds his record as a part of the isle's.
TEST(ClansModelTest, AnOldHeadStaysWhoHeIs) {
  TestEngine test;
  const auto clans = Make<ClansModel>(Ref<UserData>(), Make<GivenDicts>(""), Ref<IUserInfoWrapper>());
  const auto isle = std::make_shared<ClansModel::IsleInformation>();
  isle->mutable_clan_info()->set_clan_id(7);
  isle->mutable_clan_owner_info()->set_user_id(1);
  clans->SetOwnClanIsleInfo(isle);
  // Shares ownership with the isle but points at the owner record inside it. Were SetHead to write
  // into that record, this pointer would turn from 1 to 2 as well.
  const Shared<protocol::UserInfo> old(isle, isle->mutable_clan_owner_info());
  protocol::UserInfo head;
  head.set_user_id(2);
  clans->SetHead(head);
  EXPECT_EQ(clans->ClanIsleInfo()->clan_owner_info().user_id(), 2u);
  EXPECT_EQ(old->user_id(), 1u);
}

TEST(TreasuryDataTest, TellsOnlyARealChange) {
  protocol::clans::ProtoGetClanTreasuryAns first;
  first.mutable_treasury()->set_money_game(100);
  const auto data = Make<TreasuryData>(first);
  TreasuryData& treasury = *data;
  std::vector<double> changes;
  treasury.BalanceChangedEvent +=
      [&](const protocol::ResourceSet& balance, const protocol::ResourceSet& delta) {
        changes.insert(changes.end(), {balance.money_game(), delta.money_game()});
      };
  protocol::clans::ProtoTreasuryChangedEvt news;
  // The balance field is unset here. Taking it for zero would wipe the 100 and tell a false loss.
  treasury.ChangeTreasury(news);
  EXPECT_EQ(treasury.Money()->money_game(), 100) << "a news without a balance";
  news.mutable_balance()->set_money_game(100);
  treasury.ChangeTreasury(news);
  EXPECT_THAT(changes, testing::IsEmpty());
  // The delta is new minus old: 40 - 100 = -60.
  news.mutable_balance()->set_money_game(40);
  treasury.ChangeTreasury(news);
  EXPECT_THAT(changes, testing::ElementsAre(40, -60));
}

}  // namespace
