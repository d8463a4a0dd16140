#pragma once

#include "data/tables/IDictProvider.h"
#include "framework/ToastTheme.h"

class ArtifactData;
class GameFeatureRouterManager;

/// Tells the player what came of taking an item apart.
class DismantleMiddleware final : public Object {
 public:
  /// Items of `recipeType` teach something: their dialog leads to the workshop.
  DismantleMiddleware(Ref<IDictProvider> dictionaries, Ref<GameFeatureRouterManager> router,
                      uint32_t recipeType);
  ~DismantleMiddleware() override;

  void Notify(const ArtifactData& artifact) const;
  /// For one that lay in a drop.
  void Notify(const Ref<ArtifactData>& artifact, ToastTheme theme) const;

 private:
  std::string GetText(const ArtifactData& artifact) const;
  void ShowRecipeLearnedWindow(const std::string& title, const ArtifactData& artifact) const;

  const Ref<IDictProvider> _dictionaries;
  const Ref<GameFeatureRouterManager> _router;
  const uint32_t _recipeType;
};
