#include <gmock/gmock.h>

#include <fstream>
#include <nlohmann/json.hpp>

#include "engine/io/Compression.h"
#include "engine/io/CurlHttp.h"
#include "engine/testing/TestEngine.h"
#include "practice/Bundles.h"
#include "practice/ContentServer.h"
#include "practice/StaticData.h"
#include "protocol/Dic.pb.h"
#include "protocol/Wire.h"

namespace {

using testing::HasSubstr;

class ContentServerTest : public testing::Test {
 protected:
  HttpAnswer Get(const std::string& path) {
    const auto request = Make<HttpRequest>(server.Uri() + path);
    request->Send();
    EXPECT_TRUE(test.RunUntil([&] { return request->IsDone(); }));
    return request->Answer();
  }

  TestEngine test;
  practice::ContentServer server{".", "tls://localhost:1"};
  CurlHttp http{server.Certificate()};
};

TEST_F(ContentServerTest, TheDataNamesOnlyWhatIsThere) {
  const HttpAnswer answer = Get("dictionaries/" + server.DataName());
  ASSERT_TRUE(answer.IsSuccess()) << answer.error;
  protocol::dic::Dictionaries tables;
  ASSERT_TRUE(protocol::ReadMessage(InflateZlib(answer.body).value_or(""), tables));
  EXPECT_EQ(tables.user_skills_size(), 18);
  // A row's one picture serves for all.
  EXPECT_EQ(tables.cults(0).assets_size(), 11);
  for (const auto& asset : tables.assets()) {
    EXPECT_TRUE(practice::MakeBundle(asset.path(), "assets")) << asset.asset_id();
  }
  const HttpAnswer bundle = Get("android/bundles/" + tables.assets(0).path() + ".engine3d");
  EXPECT_THAT(bundle.body, HasSubstr("index.json")) << bundle.error;
}

TEST_F(ContentServerTest, NothingElseIsServed) {
  for (const char* path : {"android/bundles/sounds/..%2f..%2frun.engine3d", "android/bundles/emoji/.engine3d",
                           "android/bundles/other/x.engine3d", "CMakeLists.txt"}) {
    EXPECT_EQ(Get(path).status, 404) << path;
  }
}

TEST_F(ContentServerTest, TheBootServiceNamesTheGameServer) {
  const auto boot = nlohmann::json::parse(Get("boot?platform=android&lang=en-us").body);
  EXPECT_EQ(boot["endpoint"], "tls://localhost:1");
}

TEST(StaticDataTest, AMistakeIsToldWithItsPlace) {
  const TemporaryFolder folder;
  std::ofstream(folder.path / "a.txtpb") << "cults { cult_id: 1 }\ncults { colour: 2 }\n";
  try {
    practice::ReadStaticData(folder.path);
    FAIL();
  } catch (const std::exception& error) {
    EXPECT_THAT(error.what(), HasSubstr("a.txtpb:2:"));
  }
}

}  // namespace
