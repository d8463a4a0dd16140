/*
 * Checks what of a game outlives its server. A test changes the state of one player inside Do(),
 * lets Restart() replace the server by a new one that keeps the same file, and looks at the state
 * again through My(). Some tests change the file, the content tables or the WorldClock in between.
 * They destroy the server before they touch the file, for by then it has been written and no
 * running server can write over the change.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>
#include <thread>

#include "engine/io/WholeFile.h"
#include "practice/clans/Clan.h"
#include "practice/content/ContentServer.h"
#include "practice/items/Items.h"
#include "practice/items/Spells.h"
#include "practice/liveops/Rounds.h"
#include "practice/Player.h"
#include "practice/player/Purse.h"
#include "practice/server/Keeping.h"
#include "practice/server/WorldClock.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/Dic.pb.h"

using namespace practice;
using namespace std::chrono_literals;
using nlohmann::json;
using testing::IsEmpty;

namespace {

constexpr uint64_t NEWCOMER = Hero::FIRST_NEWCOMER + 7;
constexpr uint32_t SWORD = 21;
constexpr uint32_t SPELL = 1;

struct KeepingTest : testing::Test {
  // The server has to be gone before its folder is removed, since the file it keeps lies there.
  ~KeepingTest() override {
    server.reset();
    std::filesystem::remove_all(folder);
  }

  void Restart() {
    // Assigning alone would build the new server while the old one still lived. Destroying the old
    // one first lets it finish with the file before Keep() opens it again.
    server.reset();
    server = std::make_unique<GameServer>();
    ScriptPlayer(*server, content);
    server->Keep(file);
  }
  void Do(const std::function<void()>& work) { server->DoFor(NEWCOMER, work); }
  // The tests call this inside Do(), and ask anew after each Restart(), since a reference would
  // not outlive the server it came from.
  template <class T>
  T& My() {
    return server->Remembered<T>(NEWCOMER);
  }

  // The process id keeps test runs apart that go on at the same time.
  const std::filesystem::path folder =
      std::filesystem::temp_directory_path() / ("keeping-" + std::to_string(getpid()));
  const std::filesystem::path file = folder / "game";
  // Declared before the server, so it is destroyed after it. It also outlasts Restart(), so a
  // change to its tables reaches the next server.
  ContentServer content{".", ""};
  std::unique_ptr<GameServer> server;
};

TEST_F(KeepingTest, ANewcomerGoesOnWhereHeWas) {
  Restart();
  Do([&] {
    Rise(*server);
    Count(*server, 941);
    My<Items>().Give(SWORD, 1);
    protocol::NullableResourceSet amounts = AsNews(My<Purse>().Amounts());
    amounts.set_money_real(77);
    My<Purse>().Set(amounts);
    My<Spellbook>().work[SPELL] = server->After(1h, [] {});
  });
  Restart();
  Do([&] {
    EXPECT_EQ(My<Hero>().info.level(), 2u);
    EXPECT_EQ(My<Counters>().totals[941], 1);
    EXPECT_EQ(My<Items>().Count(SWORD), 1u);
    EXPECT_EQ(My<Purse>().Amounts().money_real(), 77);
    // An hour is 3,600,000 ms; the lower bound leaves ten seconds for the restart.
    EXPECT_THAT(My<Spellbook>().work[SPELL].Left(),
                testing::AllOf(testing::Gt(3'590'000u), testing::Le(3'600'000u)));
    // What he gets next is another thing.
    const uint64_t old = My<Items>().All(Place::SLOT).front()->info.art_id();
    // Were ids counted from the start again, the new sword could get the id of the old one.
    EXPECT_GT(My<Items>().Give(SWORD, 1), old);
  });
}

TEST_F(KeepingTest, WorkGoesOnWhileNobodyPlays) {
  Restart();
  Do([&] { My<Spellbook>().work[SPELL] = server->After(100ms, [] {}); });
  server.reset();
  // The work falls due while there is no server, so the next one has to finish it.
  std::this_thread::sleep_for(100ms);
  Restart();
  const auto end = std::chrono::steady_clock::now() + 10s;
  // Polls until the work has ended, but for ten seconds at most, so that a failure ends in the
  // check below and not in an endless loop.
  for (bool isOn = true; isOn && std::chrono::steady_clock::now() < end;) {
    Do([&] { isOn = My<Spellbook>().work[SPELL].IsOn(); });
  }
  // The callback given to After() was empty, so the level comes from the server's own handling of
  // the kept work.
  Do([&] { EXPECT_EQ(My<Spellbook>().levels[SPELL], 1u); });
}

TEST_F(KeepingTest, AClockThatWasPutBackStopsNothing) {
  WorldClock::Move(24h);
  Restart();
  Do([&] { My<Spellbook>().work[SPELL] = server->After(1h, [] {}); });
  server.reset();
  // Undoes the first move, so later tests find the clock as it was. If the end were kept as a
  // plain time of day and date, 25 hours would now be left instead of one.
  WorldClock::Move(-24h);
  Restart();
  Do([&] { EXPECT_LE(My<Spellbook>().work[SPELL].Left(), 3'600'000u); });
}

TEST_F(KeepingTest, RoundsGoOnWhereTheyWereOnceAClockIsPutBack) {
  const auto present = [&] {
    practice::Run run{};
    Do([&] { run = PresentRun(*server, ROUND - 1h); });
    return run;
  };
  for (const std::chrono::hours ahead : {24h, 366 * 24h}) {
    // Each pass begins without a file, so no rounds of the pass before are taken over.
    server.reset();
    std::filesystem::remove(file);
    Restart();
    WorldClock::Move(ahead);
    const practice::Run before = present();
    server.reset();
    WorldClock::Move(-ahead);
    Restart();
    EXPECT_EQ(present().number, before.number);
    // Compared in whole seconds: the rest may have shrunk by less than a minute, but must not have
    // grown by the hours the clock was put back.
    EXPECT_THAT(present().left / 1s,
                testing::AllOf(testing::Le(before.left / 1s), testing::Gt(before.left / 1s - 60)));
  }
}

/// Its day would end 24 hours after the login.
TEST_F(KeepingTest, AnOlderGameHasItsNextDayAtMidnight) {
  Restart();
  Do([&] { UntilTomorrow(*server); });
  server.reset();
  json players = json::from_cbor(*WholeFile::Read(file));
  // Without "written", and with an end 24 hours from now, the file looks like one of the older
  // form.
  players.erase("written");
  players[std::to_string(NEWCOMER)]["day"]["end"] = WorldClock::UtcMillis() + 24h / 1ms;
  const auto bytes = json::to_cbor(players);
  WholeFile::Write(file, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
  Restart();
  Do([&] {
    const auto midnight = WorldClock::Tomorrow() - WorldClock::now();
    // If midnight is 9 hours off, about 32,400,000 ms may be left, not the 86,400,000 written
    // above. The extra 1000 ms allow for rounding.
    EXPECT_LE(UntilTomorrow(*server), static_cast<uint64_t>(midnight / 1ms) + 1000);
  });
}

TEST_F(KeepingTest, AFoundedClanGoesOnWithAllThatItBuilds) {
  constexpr uint32_t ZIGGURAT = 1;
  Restart();
  Do([&] {
    Clan clan = MakeClan(*server, FIRST_FOUNDED);
    clan.info.set_title("Lanterns");
    clan.members = {NEWCOMER, 20};
    clan.buildings[ZIGGURAT].timer = server->After(1h, [] {});
    // The clan is moved away here; from now on it is reached through OwnClan().
    Join(*server, std::move(clan));
    protocol::ResourceSet gift;
    gift.set_money_game(70);
    Earn(OwnClan(*server)->treasury, gift);
  });
  Restart();
  Do([&] {
    Clan* clan = OwnClan(*server);
    // On failure this leaves the lambda only, not the test.
    ASSERT_TRUE(clan);
    EXPECT_EQ(clan->treasury.Amounts().money_game(), 70);
    EXPECT_GT(clan->buildings[ZIGGURAT].timer.Left(), 3'590'000u);
    EXPECT_EQ(Person(*server, 20).clan_info().clan_name(), "Lanterns");
    Leave(*server);
  });
  // Leaving must be kept as well: the second restart must not bring the clan back.
  Restart();
  Do([&] { EXPECT_FALSE(OwnClan(*server)); });
}

TEST_F(KeepingTest, OnlyWhatCannotBeReadBeginsAnew) {
  Restart();
  Do([&] {
    Rise(*server);
    My<Items>().Give(SWORD, 1);
    Isle(*server, NEWCOMER);
  });
  server.reset();
  json players = json::from_cbor(*WholeFile::Read(file));
  // Spoils the items alone, so the level of the same player must still be read.
  players[std::to_string(NEWCOMER)]["items"]["byId"] = "rubbish";
  // An isle of an older form; without its buildings no login would end well.
  for (auto& part : players[std::to_string(NEWCOMER)]["isles"]["byOwner"]) {
    if (part.is_object()) {
      part.erase("info");
    }
  }
  const auto bytes = json::to_cbor(players);
  WholeFile::Write(file, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
  Restart();
  Do([&] {
    EXPECT_EQ(My<Hero>().info.level(), 2u);
    EXPECT_EQ(My<Items>().Count(SWORD), 0u);
    // The isle lost its info, so it begins anew with a tree of level 1.
    EXPECT_EQ(Building(*server, NEWCOMER, protocol::consts::BUILDING_TREE).building_info().level(), 1u);
  });
  // The file that could not be read in full is put aside whole; if it were missing, the size here
  // would be 0.
  EXPECT_EQ(WholeFile::Read(file.string() + ".unread").value_or("").size(), bytes.size());

  server.reset();
  // Now nothing can be read: the player starts at level 1, and the file put aside before is
  // replaced.
  WholeFile::Write(file, "rubbish");
  Restart();
  Do([&] { EXPECT_EQ(My<Hero>().info.level(), 1u); });
  EXPECT_EQ(WholeFile::Read(file.string() + ".unread"), "rubbish");
}

TEST_F(KeepingTest, ThingsAreGoneWhoseKindIsGone) {
  Restart();
  Do([&] { My<Items>().Give(SWORD, 1); });
  content.Change([](protocol::dic::Dictionaries& tables) {
    auto& kinds = *tables.mutable_artikuls();
    // The result of find is erased unchecked, so the tables must contain SWORD.
    kinds.erase(std::ranges::find(kinds, SWORD, &protocol::dic::ArtikulDic::artikul_id));
  });
  Restart();
  Do([&] { EXPECT_THAT(My<Items>().All(Place::SLOT), IsEmpty()); });
}

/// Whoever fails here says beside his class what is kept of it, by `PlayerKept`, or `PlayerForgets`.
TEST(KeptTest, NothingIsForgottenUnawares) { EXPECT_THAT(KeptByNobody(), IsEmpty()); }

}  // namespace
