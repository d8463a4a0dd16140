/*
 * Runs the dictionary and cache managers against a scripted HTTP connection, with no real server.
 * The app brings up configuration first and file loading second, then the game creates its two
 * managers by name and counts those that are ready. A test starts the game, answers the pending
 * request with rows packed as static data, and then reads the tables, pictures and caches. Much of
 * that state is reached through global accessors, so the game has to be taken down before the app
 * goes.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "app/managers/ConfigurationManager.h"
#include "app/managers/FilesAppManager.h"
#include "data/caches/CacheManager.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/DictManager.h"
#include "engine/io/Files.h"
#include "framework/app/GameManagers.h"
#include "practice/content/StaticData.h"
#include "protocol/ModMain.pb.h"
#include "resources/files/FileDownloadLogger.h"
#include "tests/data/GivenDicts.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/resources/Bundles.h"
#include "tests/ui/TestApp.h"
#include "ui/assets/AssetTable.h"
#include "ui/assets/GameImage.h"
#include "ui/GameTable.h"

namespace {

/// The application with what brings files.
struct DataApp : EngineOfTestApp, InterfaceApp {
  // The order matters: the configuration file has to be written before the manager that reads it
  // starts, and time is advanced so that its start can finish before the file manager is made.
  DataApp() {
    Files::Get().Write("cfg.txt", R"({"CdnUri":"https://cdn.test/game/","EndpointUri":"tls://localhost:1"})");
    const auto configuration = Make<ConfigurationManager>(*this);
    _managers.Set<ConfigurationManager>(configuration);
    configuration->Init();
    test.Advance(0.1);
    const auto files = Make<FilesAppManager>(*this);
    _managers.Set<FilesAppManager>(files);
    files->Init();
    AssetBundleSource::Default() = {[files] { return files.Get(); }, [] { return "https://cdn.test/game/"; }};
  }
  // The default source is global and its function holds the file manager, so it is emptied here,
  // or it would outlive this app and reach into the next test.
  ~DataApp() { AssetBundleSource::Default() = {}; }
  ::FileDownloadLogger& FileDownloadLogger() const override { return *_logger; }

 private:
  // The leading colons are needed because the method of the same name hides the type inside this
  // struct.
  Ref<::FileDownloadLogger> _logger = Make<::FileDownloadLogger>(false);
};

class Login final : public Object, public IAuthDataProvider {
 public:
  Login() {
    data->UserId = 1;
    data->DictPath = "dictionaries/";
    data->DictNameSource = Make<DictNameSource>("v1");
  }
  Ref<::AuthData> AuthData() const override { return data; }
  Ref<::AuthData> data = Make<::AuthData>();
};

/// A game of two managers.
class DataGame final : public IGame {
 public:
  explicit DataGame(IApp& app) : _app(app) {}
  IApp& Application() const override { return _app; }
  IAuthDataProvider& Login() const override { return *login; }
  bool IsInit() const override { return true; }
  bool IsDeInitProcess() const override { return false; }
  // Subscribes before calling Init, so a manager that completes at once is counted too.
  void Init(IApp&) override {
    for (const char* name : {"DictManager", "CacheManager"}) {
      queue.push_back(GameManagers::Bodies().at(name)(name, Ref<IGame>(this), _managers));
      queue.back()->InitCompleteEvent += [this](IBaseManager&) { ++ready; };
      queue.back()->Init();
    }
  }
  // Takes the managers down in the reverse order of their start. The queue is left empty, so a
  // second call finds nothing to stop. The first test relies on this, since it calls Deinit itself
  // and the fixture's destructor calls it again.
  void Deinit() override {
    for (; !queue.empty(); queue.pop_back()) {
      queue.back()->Deinit();
    }
    _managers.Clear();
  }

  Ref<::Login> login = Make<::Login>();
  std::vector<Ref<GameManager>> queue;
  int ready = 0;

 private:
  IApp& _app;
};

struct GameDataTest : testing::Test {
  ~GameDataTest() override { game->Deinit(); }

  // Advances time after the answer, so that the file is unpacked and handed out before the test
  // looks at the tables.
  void Answer(const std::string& rows) {
    app.test.http.Answer(ScriptedHttp::Ok(practice::PackStaticData(*GivenDicts::Read(rows))));
    app.test.Advance(0.1);
  }

  // The game keeps a reference to the app, so the app is declared first and is destroyed last.
  DataApp app;
  ServiceFactory services{Make<ScriptedConnection>(), Make<AppScope>()};
  Ref<DataGame> game = Make<DataGame>(app);
};

TEST_F(GameDataTest, PicturesComeByTheIdsOfTheNewestFile) {
  game->Init(app);
  EXPECT_EQ(game->ready, 1) << "only the caches need no file";
  EXPECT_EQ(GameTable::Get().GetBoolParameter("enable_ny_skin"), std::nullopt);
  Answer(R"(assets { asset_id: "sword" path: "old/sword" asset_kind_id: 1 }
            ui_resources { key: "ICON" asset_id: "sword" }
            parameters { name: "enable_ny_skin" value: "true" }
            parameters { name: "supported_modules" value: "2,10, 29" }
            artikul_type_filters { filter_id: 1 filter_type: 3 } artikul_type_filters { filter_id: 2 filter_type: 4 })");
  EXPECT_EQ(game->ready, 2);
  EXPECT_EQ(GameTable::Get().GetBoolParameter("enable_ny_skin"), true);
  // Two filters were sent, and the one with id 2 is not counted here.
  EXPECT_EQ(GameTable::Get().GetItemFilters(1).size(), 1u);
  const auto manager = game->Get<DictManager>();
  // The list is matched entry by entry: 1 is not found inside "10", and the entry with a leading
  // blank does not match 29.
  EXPECT_TRUE(manager->CheckSupportedService(10));
  EXPECT_FALSE(manager->CheckSupportedService(1));
  EXPECT_FALSE(manager->CheckSupportedService(29)) << "blanks count";

  // Follows the whole path from key to picture: "ICON" gives "sword", whose path becomes part of
  // the address. The image is destroyed each time, so the next call starts with a new one and has
  // to look up the path again.
  const auto show = [&] {
    auto image = Templates::Get().Parse("<Canvas><GameImage/></Canvas>")->Copy(&World::Get().Root());
    image->GetBelow<GameImage>()->SetAssetId(AssetTable::Get().GetUIResourceAssetId("ICON"));
    EXPECT_THAT(app.test.http.sent.back().url, testing::HasSubstr("/sword"));
    app.test.http.Answer(ScriptedHttp::Ok(PictureBundle()));
    app.test.Advance(0.1);
    EXPECT_TRUE(image->GetBelow<GameImage>()->Loader().IsReady());
    image->Destroy();
    return app.test.http.sent.back().url;
  };
  EXPECT_EQ(show(), "https://cdn.test/game/android/bundles/old/sword.engine3d");
  // A new name makes the manager ask for another file, which the next answer supplies. The key and
  // the asset id stay the same, so a changed address proves that the path comes from the newer
  // rows.
  game->login->data->DictNameSource->SetValue("v2");
  Answer(R"(assets { asset_id: "sword" path: "new/sword" asset_kind_id: 1 }
            ui_resources { key: "ICON" asset_id: "sword" })");
  EXPECT_EQ(show(), "https://cdn.test/game/android/bundles/new/sword.engine3d");
  EXPECT_EQ(game->ready, 2) << "once each";

  game->Deinit();
  EXPECT_EQ(AssetTable::Get().GetAssetPath("sword"), "");
}

TEST_F(GameDataTest, CachesShareTheirRequestsWithinAFrame) {
  game->Init(app);
  Answer("aprs { apr_id: 1 }");
  const auto caches = game->Get<CacheManager>();
  const auto requests = caches->GetEndOfFrameCacheRequestAccumulator(caches->UsersBasic());
  EXPECT_EQ(caches->GetEndOfFrameCacheRequestAccumulator(caches->UsersBasic()), requests);
  app.test.StepFrame();
  EXPECT_NE(caches->GetEndOfFrameCacheRequestAccumulator(caches->UsersBasic()), requests);

  // The user id equals the one in the login data, and the look is a row of the file sent above.
  // This is how the artifact, made without an owner, can still find this user as the logged one.
  const auto record = std::make_shared<protocol::UserInfo>();
  record->set_user_id(1);
  record->set_apr_id(1);
  const auto lumi = caches->UsersBasic()->GetData(Shared<protocol::UserInfo>(record));
  const auto sword =
      caches->Artifacts()->GetArtifact(std::make_shared<protocol::ArtifactInfo>(), Ref<UserData>());
  EXPECT_EQ(sword->LoggedUser, lumi);
}

}  // namespace
