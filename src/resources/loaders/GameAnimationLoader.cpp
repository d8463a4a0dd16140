/*
 * Picks the animation template out of a bundle, completes it with a figure if needed, and copies
 * it for each requester.
 */
#include "resources/loaders/GameAnimationLoader.h"

#include "engine/motion/FigurePlayer.h"
#include "engine/scene/SceneObject.h"
#include "framework/Debug.h"
#include "resources/animations/GameAnimationTags.h"

bool GameAnimationLoader::TakeAsset(const AssetBundle& bundle) {
  for (const auto& object : bundle.All<SceneObject>()) {
    if (!object->Tag().starts_with(GameAnimationTags::BASE_TAG_ANIMATION)) {
      continue;
    }
    const auto player = object->Get<FigurePlayer>();
    const auto figures = bundle.All<Figure>();
    // A player that came without a figure gets the bundle's first one.
    if (player && !player->GetFigure() && !figures.empty()) {
      player->SetFigure(figures.front());
    }
    if (!object->Get<IGameAnimation>() || (player && !player->GetFigure())) {
      Debug::LogWarning("The animation '{0}' has nothing to play, or nothing that plays it", Url());
      // The first object with the tag decides; later ones aren't tried.
      return false;
    }
    SetAsset(object);
    return true;
  }
  return false;
}

Ref<IGameAnimation> GameAnimationLoader::HandOut(const Ref<SceneObject>& original) {
  // The original stays untouched as the template for later requests.
  return original->Copy(nullptr)->Get<IGameAnimation>();
}
