/*
 * Sends load and unload requests to the scene manager, lets simulated time pass, and compares what
 * its events told with the scenes that are there. Requests are queued and carried out in order, so
 * nothing is loaded until the engine advances. A request is told even if its work was skipped,
 * refused or failed, which keeps listeners from waiting in vain.
 */
#include <gmock/gmock.h>

#include "app/SceneAppManager.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"

namespace {

using testing::ElementsAre;

class SceneAppManagerTest : public testing::Test {
 protected:
  // The style and scene files must exist before Templates is built on that folder. WorldScene is
  // the one scene written here, which lets other names serve as missing scenes.
  SceneAppManagerTest() {
    Files::Get().Write("style.xml", "<styles/>");
    Files::Get().Write("Scenes/WorldScene.xml", "<Object/>");
    templates.emplace(engine.folder.path);
    manager.SceneLoadedEvent += [this](const std::string& name) { told.push_back("+" + name); };
    manager.SceneUnloadedEvent += [this](const std::string& name) { told.push_back("-" + name); };
  }

  TestEngine engine;
  /// With scenes of its own.
  std::optional<Templates> templates;
  SceneAppManager& manager = SceneAppManager::Instance();
  // What the events told, in order: "+" before a loaded scene's name, "-" before an unloaded
  // one's.
  std::vector<std::string> told;
};

TEST_F(SceneAppManagerTest, CarriesOutRequestsOneAfterTheOther) {
  manager.LoadScene<std::string>(Scenes::WorldScene, "given");
  manager.LoadScene(Scenes::WorldScene);
  manager.UnloadScene(Scenes::WorldScene);
  manager.UnloadScene(Scenes::WorldScene);
  // What the scene is given is there before it is.
  EXPECT_EQ(*manager.TryGetSceneArgs<std::string>(Scenes::WorldScene), "given");
  // The arguments keep their type. Asking for another type throws, while arguments that aren't
  // there give an empty result.
  EXPECT_THROW(manager.TryGetSceneArgs<int>(Scenes::WorldScene), std::bad_any_cast);
  EXPECT_THAT(manager.CurrentScenes(), ElementsAre());
  engine.Advance(0.5);
  // Four requests give four entries, although the second unload finds no scene left to remove.
  EXPECT_THAT(told, ElementsAre("+WorldScene", "+WorldScene", "-WorldScene", "-WorldScene"));
  EXPECT_FALSE(manager.TryGetSceneArgs<std::string>(Scenes::WorldScene));
  EXPECT_FALSE(SceneLoader::Get().Find("WorldScene"));
}

TEST_F(SceneAppManagerTest, LoadsNothingThatIsUnloadedNext) {
  // Queues unload and load in turn, three times. The load of 2 is followed by another unload and
  // is left out, so only those of 1 and 3 reach the log, while all six requests are told.
  for (const int given : {1, 2, 3}) {
    manager.UnloadScene(Scenes::WorldScene);
    manager.LoadScene<int>(Scenes::WorldScene, given);
  }
  engine.Advance(0.5);
  EXPECT_EQ(*manager.TryGetSceneArgs<int>(Scenes::WorldScene), 3);
  EXPECT_EQ(told.size(), 6);
  // The first was under way by then.
  EXPECT_EQ(std::ranges::count_if(engine.log,
                                  [](const auto& entry) {
                                    return entry.text.find("START_LOAD_SCENE: WorldScene") != entry.text.npos;
                                  }),
            2);
}

TEST_F(SceneAppManagerTest, SwitchedOffItStillUnloads) {
  manager.LoadScene(Scenes::WorldScene);
  engine.Advance(0.2);
  EXPECT_THAT(manager.CurrentScenes(), ElementsAre(Scenes::WorldScene));
  // The switch affects loads alone: the unload queued after it is carried out, and the load behind
  // that is told without bringing the scene back.
  manager.SetEnableLoad(false);
  manager.UnloadScene(Scenes::WorldScene);
  manager.LoadScene(Scenes::WorldScene);
  engine.Advance(0.2);
  EXPECT_THAT(manager.CurrentScenes(), ElementsAre());
  // The next request runs before the last one is told.
  EXPECT_THAT(told, ElementsAre("+WorldScene", "+WorldScene", "-WorldScene"));
}

TEST_F(SceneAppManagerTest, ASceneThatIsMissingHoldsUpNobody) {
  // No file exists for this scene. Its load fails, its arguments are dropped, and the queue moves
  // on to the next request.
  manager.LoadScene<int>(Scenes::GuideScene, 1);
  manager.LoadScene(Scenes::WorldScene);
  engine.Advance(0.2);
  EXPECT_THAT(manager.CurrentScenes(), ElementsAre(Scenes::WorldScene));
  EXPECT_FALSE(manager.TryGetSceneArgs<int>(Scenes::GuideScene));
  EXPECT_THAT(told, ElementsAre("+GuideScene", "+WorldScene"));
}

}  // namespace
