/*
 * Visits a scene full of pictures twice, first with a content server and then without one. The
 * second visit has to manage with what the first left on the device. Each visit ends by leaving
 * the scene through its button and checking that no textures remain.
 */
#include "ui/dev/scenes/PicturesTest.h"

#include <gtest/gtest.h>

#include "engine/io/CurlHttp.h"
#include "engine/scene/SceneLoader.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "practice/content/ContentServer.h"
#include "resources/GameResourcesManager.h"
#include "tests/resources/Bundles.h"
#include "ui/assets/GameImage.h"

namespace {

struct PicturesSceneTest : testing::Test {
  /// Shows the scene until all pictures are there.
  void Visit() {
    SceneLoader::Get().Load("Temp/PicturesScene");
    const auto isFull = [] {
      const auto pictures = World::Get().Root().AllBelow<GameRawImage>();
      // all_of is true for an empty list, so without the first condition the wait could end before
      // there is a picture.
      return !pictures.empty() && std::all_of(pictures.begin(), pictures.end(), [](const auto& picture) {
        return picture->Loader().IsReady();
      });
    };
    EXPECT_TRUE(test.RunUntil(isFull));
    World::Get().Find<PicturesTest>()->GetObject().GetBelow<Button>()->Click();
    test.Advance(0.5);
    EXPECT_FALSE(World::Get().Find<PicturesTest>());
    EXPECT_EQ(GameResourcesManager::GetTotalTexturesCount(), 0u);
  }

  ResourcesEngine test;
};

TEST_F(PicturesSceneTest, PicturesStayOnTheDeviceAndNothingElseStays) {
  {
    // Server and client live only in this block, so neither is there for the second visit.
    const practice::ContentServer server(".", "tls://localhost:1");
    const CurlHttp http(server.Certificate());
    AssetBundleSource::Default().cdnUri = [uri = server.Uri()] { return uri; };
    Visit();
  }
  // Counted after the first visit, so that objects made once and kept don't look like leaks.
  const auto before = LiveObjects();
  Visit();
  EXPECT_TRUE(test.http.sent.empty());
  EXPECT_EQ(LiveObjects(), before);
}

}  // namespace
