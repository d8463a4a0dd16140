/*
 * Checks how the caches share values, group requests and answer their callers. CacheTest drives
 * the common cache logic through a small cache of words whose fetches stay open until the test
 * completes them. PlayersTest builds the game's own caches; requests for users and clans go into a
 * scripted connection, and the tests feed the answers back in the order of sending. Tests move
 * time by hand with Advance and StepFrame.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/caches/ArtifactCache.h"
#include "data/caches/AudioClipCache.h"
#include "data/caches/ClanCache.h"
#include "data/caches/EndOfFrameAccumulativeCacheDataRequest.h"
#include "data/caches/UserCache.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/clans/ClanData.h"
#include "data/contests/TournamentData.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "framework/TriggersAccumulator.h"
#include "net/services/ClanIsleService.h"
#include "net/services/ClansService.h"
#include "net/services/MainService.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModTournaments.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/resources/Bundles.h"

namespace {

using namespace protocol::main;
using testing::ElementsAre;

/// Remembers "value of KEY" for two seconds, and fetches when the test says so.
class WordCache final : public AbstractCache<int, Shared<std::string>> {
 public:
  WordCache() : AbstractCache(2) {}

  // Completes the oldest open fetch; a lost one makes Fetch return an empty list. There must be an
  // open fetch, as front() on an empty vector is undefined.
  void Answer(bool isLost = false) {
    const auto answer = answers.front();
    answers.erase(answers.begin());
    answer->Complete(!isLost);
  }

  std::vector<std::vector<int>> fetched;

 private:
  Task<std::vector<Shared<std::string>>> Fetch(std::vector<int> keys) override {
    fetched.push_back(keys);
    const auto answer = Make<CompletionSource<bool>>();
    answers.push_back(answer);
    if (!co_await answer->Result()) {
      // An empty list tells the cache that the whole fetch failed and is to be repeated, while a
      // null inside a full list only says that this key has no value.
      co_return {};
    }
    std::vector<Shared<std::string>> words;
    for (const int key : keys) {
      // There is no word for 0.
      words.push_back(key ? std::make_shared<std::string>("value of " + std::to_string(key)) : nullptr);
    }
    co_return words;
  }

  std::vector<Ref<CompletionSource<bool>>> answers;
};

struct Reader : Object {
  // Indexes pile up over the calls, but text shows the last call alone. The 9 characters cut off
  // are those of "value of ", so the words for 2 and 0 read "2-".
  void Handle(int64_t index, const std::vector<Shared<std::string>>& words) {
    indexes.push_back(index);
    text.clear();
    for (const auto& word : words) {
      text += word ? word->substr(9) : "-";
    }
  }
  std::vector<int64_t> indexes;
  std::string text;
};

struct CacheTest : testing::Test {
  int64_t Ask(const std::vector<int>& keys) { return cache->GetData({reader, &Reader::Handle}, keys); }

  TestEngine test;
  Ref<WordCache> cache = Make<WordCache>();
  Ref<Reader> reader = Make<Reader>();
};

TEST_F(CacheTest, FreshValuesComeFirstAndAtOnce) {
  // Index 0 means that the handler was already called inside GetData; asking for nothing counts as
  // such.
  EXPECT_EQ(Ask({}), 0);
  EXPECT_THAT(reader->indexes, ElementsAre(0));
  const int64_t first = Ask({2});
  EXPECT_EQ(cache->Count(), 0);
  cache->Answer();
  EXPECT_EQ(Ask({2, 2}), 0);
  EXPECT_EQ(reader->text, "22");

  // 2 is still fresh, so 1, 3, 1 are fetched, repeats included. The handler gets the fresh value
  // first and the fetched ones after it: 2131, not 1231 as asked.
  const int64_t second = Ask({1, 2, 3, 1});
  EXPECT_EQ(second, first + 1);
  cache->Answer();
  EXPECT_EQ(reader->text, "2131");
  EXPECT_THAT(reader->indexes, ElementsAre(0, first, 0, second));

  // Only 3 is held, so one reset is reported, and the next ask for {1, 3} fetches 3 alone.
  EXPECT_EQ(cache->Reset({3, 77}), 1);
  Ask({1, 3});
  test.Advance(2.1);
  Ask({1});
  EXPECT_THAT(cache->fetched,
              ElementsAre(ElementsAre(2), ElementsAre(1, 3, 1), ElementsAre(3), ElementsAre(1)));
  // Neither the reset of 3 nor old age lowers the count; 1, 2 and 3 are still in it.
  EXPECT_EQ(cache->Count(), 3);
}

TEST_F(CacheTest, WhatCannotBeHadIsAskedForAgain) {
  Ask({0, 1});
  cache->Answer();
  // No negative number: "-" is the null for key 0, followed by the word for 1.
  EXPECT_EQ(reader->text, "-1");
  Ask({0});
  EXPECT_EQ(cache->fetched.size(), 2u);
}

TEST_F(CacheTest, CancelForgetsTheCallerButKeepsTheValue) {
  const int64_t index = Ask({1});
  EXPECT_TRUE(cache->Cancel(index));
  EXPECT_FALSE(cache->Cancel(index));
  cache->Answer();
  EXPECT_TRUE(reader->indexes.empty());
  EXPECT_EQ(cache->Count(), 1);

  Ask({2});
  // Disposed while the fetch for 2 is open; after this a new ask starts no fetch.
  cache->Dispose();
  const size_t fetched = cache->fetched.size();
  Ask({3});
  EXPECT_EQ(cache->fetched.size(), fetched) << "the game is over";
  EXPECT_TRUE(reader->indexes.empty());
}

TEST_F(CacheTest, LostFetchesAreRepeatedAfterTheNextLogin) {
  const int64_t index = Ask({1});
  // Two fetches are now open, and the second has lost its only caller. Both fail, time alone
  // repeats neither, and the login brings back {1} but not {2}.
  cache->Cancel(Ask({2}));
  cache->Answer(true);
  cache->Answer(true);
  test.Advance(0.1);
  EXPECT_EQ(cache->fetched.size(), 2u);
  RequestOwners::TellLoggedIn();
  cache->Answer();
  EXPECT_THAT(reader->indexes, ElementsAre(index));
  EXPECT_THAT(cache->fetched.back(), ElementsAre(1)) << "nobody waits for the other";
}

TEST_F(CacheTest, OneRequestForAllThatAFrameAsksFor) {
  using Requests = EndOfFrameAccumulativeCacheDataRequest<int, Shared<std::string>>;
  const auto requests = Make<Requests>(cache);
  const auto other = Make<Reader>();
  EXPECT_EQ(requests->GetData({reader, &Reader::Handle}, {1}), -1);
  requests->GetData({other, &Reader::Handle}, {3});
  requests->GetData({reader, &Reader::Handle}, {2, 1});
  EXPECT_TRUE(cache->fetched.empty());
  test.StepFrame();
  // One request for each handler: the reader's keys 1 and then 2, 1 are joined as they came,
  // repeats included, and the other reader's stay apart.
  EXPECT_THAT(cache->fetched, ElementsAre(ElementsAre(1, 2, 1), ElementsAre(3)));

  requests->GetData({reader, &Reader::Handle}, {4});
  requests->Dispose();
  test.StepFrame();
  EXPECT_EQ(cache->fetched.size(), 2u);
}

struct PlayersTest : testing::Test {
  ~PlayersTest() override {
    users->Dispose();
    basic->Dispose();
    clans->Dispose();
  }

  template <class Message>
  static Shared<Message> Read(const std::string& text) {
    const auto message = std::make_shared<Message>();
    practice::ReadText(text, "the test's record", *message);
    return message;
  }
  // Hands the next unanswered command its answer. Tests must therefore list answers in the order
  // in which the caches send; at() throws when too few requests went out.
  template <class Message>
  void Answer(const std::string& text) {
    const Ref<SrvCommand> command = connection->sent.at(answered++);
    command->Execute(Read<Message>(text), 1);
  }
  auto Keep() {
    return [this](int64_t, const std::vector<Ref<UserData>>& data) { answer = data; };
  }

  ResourcesEngine test;
  Ref<ScriptedConnection> connection = Make<ScriptedConnection>();
  // Members are initialised in the order of declaration, so the factory exists before the static
  // GetService calls below it.
  ServiceFactory factory{connection, Make<AppScope>()};
  Ref<GivenDicts> dicts = Make<GivenDicts>("aprs { apr_id: 1 }");
  Ref<MainService> service = ServiceFactory::GetService<MainService>();
  Ref<UserCacheBasicInfo> basic = Make<UserCacheBasicInfo>(120.f, dicts, service);
  Ref<UserCache> users =
      Make<UserCache>(120.f, basic, dicts, service, ServiceFactory::GetService<ClanIsleService>());
  Ref<ClanCache> clans = Make<ClanCache>(500.f, ServiceFactory::GetService<ClansService>());
  size_t answered = 0;
  std::vector<Ref<UserData>> answer;
};

TEST_F(PlayersTest, EachPlayerIsOneObject) {
  const auto lumi = basic->GetData(
      Read<protocol::UserInfo>("user_id: 1 nick: \"Lumi\" apr_id: 1 level: 3 common_ratings: 50"));
  const auto newer = Read<protocol::UserInfo>("user_id: 1 nick: \"Lumi\" apr_id: 1 level: 4");
  // The known object takes the newer data, and the ratings missing there are copied into the
  // message that was passed in, so newer itself is changed. A player seen for the first time keeps
  // the ratings of its own message.
  EXPECT_EQ(basic->GetDataKeepRatings(newer), lumi);
  EXPECT_EQ(lumi->Level(), 4u);
  EXPECT_EQ(newer->common_ratings(0), 50u);
  EXPECT_EQ(basic->GetDataKeepRatings(Read<protocol::UserInfo>("user_id: 2 apr_id: 1 common_ratings: 7"))
                ->UserInfo()
                ->common_ratings(0),
            7u);
}

TEST_F(PlayersTest, AnswersAreMatchedByTheirIds) {
  // The answer holds 9 before 5 and no 7. The list still comes as asked, with a placeholder that
  // carries id 7 in the middle.
  basic->GetData(Keep(), {5, 7, 9});
  Answer<ProtoGetExtUsersInfoAns>(R"(
      users { user_info { user_id: 9 nick: "Nine" apr_id: 1 } ref_accounts { ref_id: 111 } }
      users { user_info { user_id: 5 nick: "Five" apr_id: 1 } })");
  ASSERT_EQ(answer.size(), 3u);
  EXPECT_EQ(answer[0]->Nick(), "Five");
  EXPECT_EQ(answer[1]->UserId(), 7u) << "unknown to the server";
  EXPECT_EQ(answer[2]->RefAccounts.size(), 1u);

  std::vector<std::string> names;
  clans->GetData(
      [&](int64_t, const auto& data) {
        for (const auto& clan : data) {
          names.push_back(clan->clan_name());
        }
      },
      {5, 7, 9});
  Answer<protocol::clans::ProtoGetShortClansInfoAns>(
      R"(clans_info { clan_id: 5 clan_name: "Storks" } clans_info { clan_id: 9 clan_name: "Owls" })");
  EXPECT_THAT(names, ElementsAre("Storks", "ClanNameStub_7", "Owls"));
}

TEST_F(PlayersTest, ProfileIsCollectedStepByStep) {
  const auto lumi = basic->GetData(
      Read<protocol::UserInfo>("user_id: 1 nick: \"Lumi\" apr_id: 1 clan_info { clan_id: 3 }"));
  // Player 1 is already in basic, so only 2 is fetched there. Then each goes through clan isle,
  // skills, stats and medals, one request after the other; 2 has no clan and starts with the
  // skills.
  users->GetData(Keep(), {2, 1});
  Answer<ProtoGetExtUsersInfoAns>("users { user_info { user_id: 2 apr_id: 1 } }");
  // The skills of 2, then the clan isle of 1.
  ASSERT_EQ(connection->sent.size(), 3u);
  Answer<ProtoGetUserSkillsAns>("character { absolute: 5 }");
  Answer<protocol::clanIsle::ProtoGetIsleInfoAns>(
      "clan_isle_info { clan_info { clan_id: 3 title: \"Owls\" } clan_owner_info { user_id: 1 apr_id: 1 } }");
  // Both chains run side by side, so the answers alternate: stats of 2, skills of 1, medals of 2,
  // stats of 1, medals of 1.
  Answer<ProtoGetUserStatsAns>("");
  Answer<ProtoGetUserSkillsAns>("");
  Answer<ProtoGetUserMedalsAns>("");
  Answer<ProtoGetUserStatsAns>("triggers { trigger_id: 900 value: 12 }");
  // Player 2 is complete by now, but the caller gets one list for both and waits for 1.
  EXPECT_TRUE(answer.empty());
  Answer<ProtoGetUserMedalsAns>("medals { medal_id: 51 } hide_medals: true");
  ASSERT_EQ(answer.size(), 2u);
  EXPECT_EQ(answer[0]->UserId(), 2u);
  EXPECT_EQ(answer[1], lumi) << "the same object as in the basic cache";
  EXPECT_EQ(lumi->ClanData->HeadUser.Get(), lumi.Get());
  EXPECT_EQ(lumi->Triggers()->TryGetValue(900)->value(), 12);
  EXPECT_EQ(lumi->Medals.at(0)->medal_id(), 51u);
  EXPECT_TRUE(lumi->HideMedals);
}

TEST_F(PlayersTest, ANewerProfileReplacesWhatWasKnownOfTheClan) {
  const auto lumi = basic->GetData(Read<protocol::UserInfo>("user_id: 1 apr_id: 1 clan_info { clan_id: 3 }"));
  for (const char* clan : {"clan_id: 3 treasury_flags: 2 user_rank_counts: [1, 9] restrictions {}",
                           "clan_id: 3 user_rank_counts: [1, 8]"}) {
    // Without the reset the second round would be served from the cache and send no requests to
    // answer.
    users->Reset({1});
    users->GetData(Keep(), {1});
    Answer<protocol::clanIsle::ProtoGetIsleInfoAns>(
        fmt::format("clan_isle_info {{ clan_info {{ {} }} }}", clan));
    Answer<ProtoGetUserSkillsAns>("");
    Answer<ProtoGetUserStatsAns>("");
    Answer<ProtoGetUserMedalsAns>("");
  }
  // Replaced, not merged: a protobuf merge would append to the repeated field and give 1, 9, 1, 8.
  // The flags and restrictions that the second record leaves out are gone too.
  EXPECT_THAT(lumi->ClanData->ClanInfo()->user_rank_counts(), ElementsAre(1, 8));
  EXPECT_FALSE(lumi->ClanData->HasCreditDebt());
  EXPECT_TRUE(lumi->ClanData->Restrictions().empty());
}

TEST_F(PlayersTest, TournamentHasItsRowAndTheKnownWinner) {
  const Dicts rows = GivenDicts::Read(R"(
      tournaments { type: 4 start_bet { energy: 5 money_real: 2 } winner_rewards { reward_id: 1 } }
      tournaments { type: 5 })");
  const auto lumi = basic->GetData(Read<protocol::UserInfo>("user_id: 1 apr_id: 1"));
  const auto create = [&](const std::string& text) {
    return TournamentData::Create(Read<protocol::tournaments::TournamentInfo>(text), rows, *basic);
  };
  const auto held = create(
      "type_id: 4 previous_winner_info { user_info { user_info { user_id: 1 nick: \"Lumi\" apr_id: 1 } } }");
  EXPECT_EQ(held->PreviousWinnerData, lumi);
  EXPECT_EQ(lumi->Nick(), "Lumi");
  // The row offers both 5 energy and 2 real money; real money is chosen.
  EXPECT_EQ(held->BetResource, protocol::consts::MONEY_REAL);
  EXPECT_EQ(held->WinnerRewards.size(), 1u);
  EXPECT_FALSE(create("type_id: 5")->PreviousWinnerData);
  EXPECT_FALSE(create("type_id: 6")) << "unknown to the static data";
}

TEST_F(PlayersTest, EachItemIsOneObject) {
  const auto lumi = basic->GetData(Read<protocol::UserInfo>("user_id: 1 apr_id: 1"));
  const auto golem = basic->GetData(Read<protocol::UserInfo>("user_id: 2 apr_id: 1"));
  const auto artifacts = Make<ArtifactCache>(lumi, dicts);
  const auto sword = artifacts->GetArtifact(Read<protocol::ArtifactInfo>("art_id: 8 artikul_id: 5"), lumi);
  const auto newer = Read<protocol::ArtifactInfo>("art_id: 8 artikul_id: 5");
  // Id 8 is already held, so the same object comes back, now owned by golem.
  EXPECT_EQ(artifacts->GetArtifact(newer, golem), sword);
  EXPECT_EQ(sword->OwnerUser, golem);
  artifacts->Dispose();
}

TEST_F(PlayersTest, SoundThatCannotBeLoadedHoldsUpNobody) {
  const auto sounds = Make<AudioClipCache>(std::numeric_limits<float>::max());
  test.http.script = [](const HttpMessage&) { return ScriptedHttp::Ok("", 404); };
  std::vector<Ref<AudioClip>> clips;
  sounds->GetData([&](int64_t, const std::vector<Ref<AudioClip>>& data) { clips = data; }, {"bell", "gong"});
  test.Advance(0.2);
  EXPECT_THAT(clips, ElementsAre(nullptr, nullptr));
  EXPECT_EQ(sounds->Count(), 0);
  // Failed sounds don't count as held, yet Reset still finds an entry for both.
  EXPECT_EQ(sounds->Reset({"bell", "gong"}), 2);
}

}  // namespace
