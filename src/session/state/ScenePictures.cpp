/*
 * Waits until no loadable content below a scene's root is still loading, or until the time limit
 * has passed.
 */
#include "session/state/ScenePictures.h"

#include <algorithm>

#include "engine/scene/Component.h"
#include "engine/scene/SceneLoader.h"
#include "engine/Time.h"
#include "framework/IAsyncLoadableContent.h"

namespace {

constexpr double LONGEST_WAIT = 3;

bool HasPicturesToLoad(const std::string& scene) {
  const auto root = SceneLoader::Get().Find(scene);
  // A scene that isn't found counts as having nothing to load, so the wait ends at once instead of
  // lasting the full limit.
  return root && std::ranges::any_of(root->AllBelow<IAsyncLoadableContent>(),
                                     [](const auto& content) { return content->IsLoading(); });
}

}  // namespace

Task<> PicturesOf(std::string scene) {
  // What the scene makes when it starts has its pictures to load.
  co_await NextFrame();
  const double end = Time::SinceStart() + LONGEST_WAIT;
  co_await Until([&] { return !HasPicturesToLoad(scene) || Time::SinceStart() > end; });
}
