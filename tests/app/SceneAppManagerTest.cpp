#include <gmock/gmock.h>

#include "app/SceneAppManager.h"
#include "engine/scene/SceneLoader.h"
#include "engine/testing/TestEngine.h"

namespace {

using testing::ElementsAre;

class SceneAppManagerTest : public testing::Test {
 protected:
  SceneAppManagerTest() {
    manager.SceneLoadedEvent += [this](const std::string& name) { told.push_back("+" + name); };
    manager.SceneUnloadedEvent += [this](const std::string& name) { told.push_back("-" + name); };
  }

  TestEngine engine;
  SceneAppManager& manager = SceneAppManager::Instance();
  std::vector<std::string> told;
};

TEST_F(SceneAppManagerTest, CarriesOutRequestsOneAfterTheOther) {
  manager.LoadScene<std::string>(Scenes::AppLoader, "given");
  manager.LoadScene(Scenes::AppLoader);
  manager.UnloadScene(Scenes::AppLoader);
  manager.UnloadScene(Scenes::AppLoader);
  // What the scene is given is there before it is.
  EXPECT_EQ(*manager.TryGetSceneArgs<std::string>(Scenes::AppLoader), "given");
  EXPECT_THROW(manager.TryGetSceneArgs<int>(Scenes::AppLoader), std::bad_any_cast);
  EXPECT_THAT(manager.CurrentScenes(), ElementsAre());
  engine.Advance(0.5);
  EXPECT_THAT(told, ElementsAre("+AppLoader", "+AppLoader", "-AppLoader", "-AppLoader"));
  EXPECT_FALSE(manager.TryGetSceneArgs<std::string>(Scenes::AppLoader));
  EXPECT_FALSE(SceneLoader::Get().Find("AppLoader"));
}

TEST_F(SceneAppManagerTest, SwitchedOffItStillUnloads) {
  manager.LoadScene(Scenes::AppLoader);
  engine.Advance(0.2);
  EXPECT_THAT(manager.CurrentScenes(), ElementsAre(Scenes::AppLoader));
  manager.SetEnableLoad(false);
  manager.UnloadScene(Scenes::AppLoader);
  manager.LoadScene(Scenes::AppLoader);
  engine.Advance(0.2);
  EXPECT_THAT(manager.CurrentScenes(), ElementsAre());
  EXPECT_THAT(told, ElementsAre("+AppLoader", "-AppLoader", "+AppLoader"));
}

TEST_F(SceneAppManagerTest, ASceneThatIsMissingHoldsUpNobody) {
  const auto missing = static_cast<Scenes>(99);
  manager.LoadScene<int>(missing, 1);
  manager.LoadScene(Scenes::AppLoader);
  engine.Advance(0.2);
  EXPECT_THAT(manager.CurrentScenes(), ElementsAre(Scenes::AppLoader));
  EXPECT_FALSE(manager.TryGetSceneArgs<int>(missing));
}

}  // namespace
