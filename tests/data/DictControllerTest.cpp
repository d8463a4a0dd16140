/*
 * Runs the controller that fetches the static data file named at login and follows the name when
 * it changes. The name and its path come from the login data, and the files from a scripted HTTP
 * side that the tests answer by hand. Once a file is unpacked, DictChangedEvent fires, and the
 * fixture notes the greeting that can be read at that moment, so greetings shows which files were
 * taken over and in what order.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/tables/DictController.h"
#include "engine/io/Files.h"
#include "framework/config/IPlatformConfigurationProvider.h"
#include "framework/locale/GameLocalization.h"
#include "practice/content/StaticData.h"
#include "resources/files/FileDownloadLogger.h"
#include "tests/data/GivenDicts.h"
#include "tests/resources/Bundles.h"

namespace {

using testing::ElementsAre;

class Login final : public Object, public IAuthDataProvider {
 public:
  Ref<::AuthData> AuthData() const override { return data; }
  Ref<::AuthData> data = Make<::AuthData>();
};

class Configuration final : public Object, public IPlatformConfigurationProvider {
 public:
  Configuration() { _record.CdnUri = "https://cdn.test/game/"; }
  const ConfigRecord& Config() const override { return _record; }
  const ::LaunchAppVars& LaunchAppVars() const override { return _vars; }
  Task<> UpdateLaunchAppVars() override { co_return; }
  void SetCurator(Ref<ICuratorDataProvider>) override {}
  void SetAuthData(const std::string&) override {}
  Ref<ICuratorDataProvider> TryGetCurator() const override { return {}; }

 private:
  ConfigRecord _record;
  ::LaunchAppVars _vars;
};

std::string File(const std::string& greeting) {
  return practice::PackStaticData(
      *GivenDicts::Read("ui_strings { key: \"TEST/HELLO\" value: \"" + greeting + "\" }"));
}

struct DictControllerTest : testing::Test {
  DictControllerTest() {
    login->data->DictPath = "dictionaries/";
    login->data->DictNameSource = Make<DictNameSource>("v1");
    // Read inside the event, so this also proves that the new texts are in place before listeners
    // hear of them.
    events->DictChangedEvent += [this] { greetings.push_back(GameLocalization::GetValue("TEST/HELLO")); };
  }
  ~DictControllerTest() override {
    if (!controller->IsDisposed()) {
      controller->End();
    }
  }
  // The pause lets the download run on after its answer; it counts towards the waits in the tests.
  void Answer(std::string body) {
    test.http.Answer(ScriptedHttp::Ok(std::move(body)));
    test.Advance(0.1);
  }
  std::string LastPath() const {
    return test.http.sent.back().url.substr(std::string("https://cdn.test/game/").size());
  }

  ResourcesEngine test;
  Ref<Login> login = Make<Login>();
  Ref<DictModel> model =
      Make<DictModel>(test.files, login, Make<Configuration>(), Make<FileDownloadLogger>(false));
  Ref<DictEvents> events = Make<DictEvents>();
  Ref<DictController> controller = Make<DictController>(model, events);
  /// As they read when each file was ready.
  std::vector<std::string> greetings;
};

TEST_F(DictControllerTest, FollowsTheServerToNewerFiles) {
  controller->Run();
  EXPECT_EQ(LastPath(), "dictionaries/v1");
  login->data->DictNameSource->SetValue("v2");
  // v2 is overtaken while v1 is still on its way, so it is never fetched; v3 follows v1.
  login->data->DictNameSource->SetValue("v3");
  EXPECT_EQ(test.http.sent.size(), 1u) << "one after the other";
  Answer(File("one"));
  EXPECT_EQ(LastPath(), "dictionaries/v3");
  Answer(File("three"));
  login->data->DictNameSource->SetValue("v4");
  Answer(File("four"));
  EXPECT_THAT(greetings, ElementsAre("one", "three", "four"));
  test.Advance(100);
  EXPECT_EQ(test.http.sent.size(), 3u);
}

TEST_F(DictControllerTest, SpoiltFilesAreFetchedAgain) {
  controller->Run();
  const std::string file = File("hello");
  // Half of a packed file can't be unpacked, so no tables are set and a new try is due.
  Answer(file.substr(0, file.size() / 2));
  EXPECT_FALSE(model->RawData());
  test.Advance(1);
  Answer("<html>Sign in to this network</html>");
  test.Advance(2);
  // Sent without the fixture's Answer, which gives no way to set the status. With the 0.1 seconds
  // that Answer adds, the new tries fit into waits of 1.1, 2.1 and 4.1 seconds.
  test.http.Answer(ScriptedHttp::Ok("", 404));
  test.Advance(4.1);
  ASSERT_EQ(test.http.sent.size(), 4u) << "after growing pauses";
  // A proxy may have unpacked it on the way.
  Answer(*InflateZlib(file));
  EXPECT_THAT(greetings, ElementsAre("hello"));

  login->data->DictNameSource->SetValue("v2");
  Answer("rubbish");
  EXPECT_EQ(model->RawData()->ui_strings(0).value(), "hello") << "the old tables stay meanwhile";
}

TEST_F(DictControllerTest, NamesLeadNowhereElse) {
  login->data->DictNameSource->SetValue("../cfg.txt");
  controller->Run();
  // A scheme, a leading slash, an empty part, a step upwards and no name at all: none of them
  // sends a request.
  for (const char* name : {"https://elsewhere.test/v1", "/etc/passwd", "a//b", "x/../../y", ""}) {
    login->data->DictNameSource->SetValue(name);
  }
  // Even a plain name is not fetched while the path is empty. A good pair afterwards works, so
  // refused names don't stop the controller.
  login->data->DictPath = "";
  login->data->DictNameSource->SetValue("cfg.txt");
  EXPECT_TRUE(test.http.sent.empty());
  login->data->DictPath = "dictionaries/";
  login->data->DictNameSource->SetValue("v1");
  Answer(File("hello"));
  EXPECT_THAT(greetings, ElementsAre("hello"));
}

TEST_F(DictControllerTest, OldFilesAreRemovedAtTheStart) {
  for (const char* name : {"dictionaries/v0", "dictionaries/v1", "dictionaries/deeper/v0", "rates.json"}) {
    Files::Get().Write(name, "bytes");
  }
  controller->Run();
  // Only files directly beside the current v1 are removed; the deeper folder and files elsewhere
  // stay.
  EXPECT_THAT(Files::Get().List("dictionaries"), ElementsAre("dictionaries/deeper/v0", "dictionaries/v1"));
  EXPECT_TRUE(Files::Get().Exists("rates.json"));
}

TEST_F(DictControllerTest, NothingComesAfterTheEnd) {
  controller->Run();
  test.http.Answer(ScriptedHttp::Ok(File("late")));
  // The answer is there but not yet handled when Stop comes, so it is dropped. Run may follow
  // Stop, as below.
  controller->Stop();
  test.Advance(1);
  EXPECT_THAT(greetings, ElementsAre());

  // A handler ends the game.
  events->DictChangedEvent += [this] { controller->End(); };
  // The fixture's handler was added first, so "last" is noted before the second handler ends the
  // controller.
  controller->Run();
  Answer(File("last"));
  test.Advance(100);
  EXPECT_THAT(greetings, ElementsAre("last"));
}

TEST_F(DictControllerTest, RowsOutliveTheirTables) {
  controller->Run();
  Answer(practice::PackStaticData(*GivenDicts::Read(R"(
      assets { asset_id: "sword" path: "old" } assets { asset_id: "sword" path: "new" })")));
  const auto sword = model->FindAsset("sword");
  EXPECT_EQ(sword->path(), "new") << "the last one counts";
  EXPECT_FALSE(model->FindAsset("Sword"));
  controller->End();
  EXPECT_EQ(sword->path(), "new");
}

}  // namespace
