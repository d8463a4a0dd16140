/*
 * These tests ask a practice ContentServer for its data, bundles, pages and forms over HTTP and
 * check what arrives. Get sends a request and runs the engine until it is done; GetTables builds
 * on it, asking for the current data name of a language and then unpacking and parsing what is
 * served under it. As the name is asked for anew each time, a test can change the data and read it
 * again.
 */
#include <gmock/gmock.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/io/Compression.h"
#include "engine/io/CurlHttp.h"
#include "engine/SystemClock.h"
#include "engine/testing/TestEngine.h"
#include "practice/content/Bundles.h"
#include "practice/content/ContentServer.h"
#include "practice/content/StaticData.h"
#include "protocol/Dic.pb.h"
#include "protocol/RowContent.h"
#include "protocol/Wire.h"

namespace {

using namespace protocol::dic;
using testing::HasSubstr;

class ContentServerTest : public testing::Test {
 protected:
  HttpAnswer Get(const std::string& path) {
    // The path is put straight after the server's address, so it must not begin with a slash.
    const auto request = Make<HttpRequest>(server.Uri() + path);
    request->Send();
    EXPECT_TRUE(test.RunUntil([&] { return request->IsDone(); }));
    return request->Answer();
  }

  Dictionaries GetTables(const std::string& culture = "en-US") {
    // The culture is first mapped to one of the server's languages, since each language has data
    // of its own.
    const HttpAnswer answer = Get("dictionaries/" + server.DataName(server.LanguageOf(culture)));
    Dictionaries tables;
    EXPECT_TRUE(protocol::ReadMessage(InflateZlib(answer.body).value_or(""), tables)) << answer.error;
    return tables;
  }

  TestEngine test;
  practice::ContentServer server{".", "tls://localhost:1"};
  // Needs the server's certificate, so it has to be declared after `server`.
  CurlHttp http{server.Certificate()};
};

TEST_F(ContentServerTest, TheDataNamesOnlyWhatIsThere) {
  const Dictionaries tables = GetTables();
  EXPECT_EQ(tables.user_skills_size(), 18);
  std::string missing;
  for (const auto& asset : tables.assets()) {
    // Gathers the names instead of stopping at the first one, so a failure lists every asset
    // without a bundle.
    missing += practice::MakeBundle(asset.asset_id(), "assets") ? "" : asset.asset_id() + "\n";
  }
  EXPECT_EQ(missing, "");
  const HttpAnswer bundle = Get("android/bundles/" + tables.assets(0).path() + ".engine3d");
  EXPECT_THAT(bundle.body, HasSubstr("index.json")) << bundle.error;
}

TEST_F(ContentServerTest, RowsAreWrittenShort) {
  const Dictionaries tables = GetTables();
  // One picture serves for all, but for those that have their own.
  const auto& look = tables.aprs(0);
  EXPECT_EQ(protocol::FindAsset(look.assets(), AprDic::IMAGE_INFO)->asset_id(), "pictures/mages/valour-man");
  EXPECT_EQ(protocol::FindAsset(look.assets(), AprDic::IMAGE_ISLE)->asset_id(),
            "pictures/mages/valour-man-face");
  // A festival has begun, and goes on.
  const auto now = static_cast<uint64_t>(SystemClock().UtcMillis());
  const auto& event = tables.game_events(0);
  // Times are in milliseconds, so the start may lie up to a second after `now`.
  EXPECT_LT(event.start_date(), now + 1000);
  EXPECT_GT(event.expiration_date(), now);
  const auto page = std::ranges::find(tables.parameters(), "portal_url", &ServerParameter::name);
  // Holds the full address of the running server, so it must be filled in at run time.
  EXPECT_EQ(page->value(), server.Uri() + "help");
  EXPECT_TRUE(Get("help").IsSuccess());
}

TEST_F(ContentServerTest, EachThingAndEachMonsterHasAPage) {
  const Dictionaries tables = GetTables();
  const auto look = [&](const std::string& path, const std::string& title) {
    const HttpAnswer page = Get(path + "?language=en-us");
    EXPECT_EQ(page.status, 200) << path;
    EXPECT_THAT(page.body, HasSubstr("<h1>" + title + "</h1>")) << path;
    // This ending is that of a sized but empty box, which is what a page without its picture would
    // contain.
    EXPECT_THAT(page.body, testing::Not(HasSubstr("px\"></div>"))) << path << " has no picture";
  };
  for (const auto& kind : tables.artikuls()) {
    look("items/" + std::to_string(kind.artikul_id()),
         *protocol::FindText(kind.messages(), ArtikulDic::TITLE));
  }
  for (const auto& monster : tables.monsters()) {
    look("monsters/" + std::to_string(monster.monster_id()),
         *protocol::FindText(monster.messages(), MonsterDic::TITLE));
  }
  EXPECT_THAT(Get("monsters/107?language=ru-ru").body, HasSubstr("Снежок"));
  EXPECT_EQ(Get("monsters/1").status, 404);
  for (const char* rules : {"tournament_rules_url", "blitz_tournament_rules_url"}) {
    const auto page = std::ranges::find(tables.parameters(), rules, &ServerParameter::name);
    // The parameter holds a full address. Its beginning is cut off because Get adds it again.
    EXPECT_THAT(Get(page->value().substr(server.Uri().size())).body, HasSubstr("two by two")) << rules;
  }
}

TEST_F(ContentServerTest, LongFormsAndPackedRecordsArrive) {
  practice::ContentServer::Form arrived;
  server.OnForm("feedback", [&](const auto& form) {
    arrived = form;
    return "0";
  });
  const auto post = [&](const std::function<void(HttpMessage&)>& fill) {
    const auto request = Make<HttpRequest>(server.Uri() + "feedback", "POST");
    fill(request->message);
    request->Send();
    EXPECT_TRUE(test.RunUntil([&] { return request->IsDone(); }));
    EXPECT_EQ(request->Answer().body, "0");
    // Returns a copy, so the next request can overwrite `arrived` without touching it.
    return arrived;
  };
  // In a plain form an ampersand separates fields, so each of these has to be escaped, which makes
  // 300,000 characters out of 100,000. A multipart form can carry them as they are. Both must
  // arrive the same.
  const std::string log(100'000, '&');
  for (const bool isMultipart : {false, true}) {
    const auto form = post([&](HttpMessage& message) {
      message.form = {{"theme", "Bugs & more"}, {"zip", log}};
      message.isMultipart = isMultipart;
    });
    EXPECT_EQ(form, (practice::ContentServer::Form{{"theme", "Bugs & more"}, {"zip", log}}));
  }
  const std::string records = "{\"a\": 1}\r\n{\"b\": 2}";
  const auto packed = post([&](HttpMessage& message) {
    message.headers = {{"Content-Type", "application/json"}, {"Content-Encoding", "gzip"}};
    message.body = Gzip(records);
  });
  // A body that is no form arrives unpacked under an empty name, with its line break kept.
  EXPECT_EQ(packed, (practice::ContentServer::Form{{"", records}}));
}

TEST_F(ContentServerTest, DataCanChangeAndBreakOff) {
  const std::string before = server.DataName();
  server.SetParameter("min_left_time_to_join", "7");
  // The name changes with the content, so data under one name stays the same. The old name is
  // still served at the end of the test.
  EXPECT_NE(server.DataName(), before);
  // Spoils a single answer: the Get below fails, and the one inside GetTables succeeds again.
  server.SpoilNext();
  EXPECT_FALSE(Get("dictionaries/" + server.DataName()).IsSuccess());
  const Dictionaries tables = GetTables();
  const auto changed =
      std::ranges::find(tables.parameters(), "min_left_time_to_join", &ServerParameter::name);
  EXPECT_EQ(changed->value(), "7");
  EXPECT_TRUE(Get("dictionaries/" + before).IsSuccess());
}

TEST_F(ContentServerTest, PlayersReadTheirOwnLanguageAlsoInChangedData) {
  server.SetParameter("min_left_time_to_join", "7");
  // Ukrainian players get the Russian text; German and an empty culture fall back to English. The
  // changed parameter must show up whichever language is read.
  const std::pair<const char*, const char*> CULTS[] = {
      {"ru-RU", "Доблесть"}, {"uk-UA", "Доблесть"}, {"en-GB", "Valour"}, {"de-DE", "Valour"}, {"", "Valour"}};
  for (const auto& [culture, cult] : CULTS) {
    const Dictionaries tables = GetTables(culture);
    EXPECT_EQ(*protocol::FindText(tables.cults(0).messages(), CultDic::TITLE), cult) << culture;
    const auto changed =
        std::ranges::find(tables.parameters(), "min_left_time_to_join", &ServerParameter::name);
    EXPECT_EQ(changed->value(), "7") << culture;
  }
}

TEST_F(ContentServerTest, NothingElseIsServed) {
  // Here `%2f` stands for a slash, so these names try to leave their folder. The others have an
  // empty name, an unknown folder or a file that is not offered.
  for (const char* path : {"android/bundles/sounds/..%2f..%2frun.engine3d", "android/bundles/emoji/.engine3d",
                           "android/bundles/other/x.engine3d", "android/bundles/pictures/..%2fstyle.engine3d",
                           "dictionaries/other", "CMakeLists.txt"}) {
    EXPECT_EQ(Get(path).status, 404) << path;
  }
}

TEST_F(ContentServerTest, TheBootServiceNamesTheGameServer) {
  const auto boot = nlohmann::json::parse(Get("boot?platform=android&lang=en-us").body);
  // The same address that the fixture gave the server as its second argument.
  EXPECT_EQ(boot["endpoint"], "tls://localhost:1");
}

TEST(StaticDataTest, AMistakeIsToldWithItsPlace) {
  const TemporaryFolder folder;
  // The stream is a temporary, so the file is written and closed before it is read. Its first row
  // is valid and the unknown field stands in the second, hence the 2 in the expected message.
  std::ofstream(folder.path / "a.txtpb") << "cults { cult_id: 1 }\ncults { colour: 2 }\n";
  try {
    practice::ReadStaticData(folder.path);
    // Reached only if the mistake goes unnoticed.
    FAIL();
  } catch (const std::exception& error) {
    EXPECT_THAT(error.what(), HasSubstr("a.txtpb:2:"));
  }
}

}  // namespace
