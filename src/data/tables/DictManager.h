#pragma once

#include <optional>

#include "data/tables/DictController.h"
#include "data/tables/DictWrappers.h"
#include "framework/app/Feature.h"
#include "framework/app/GameManager.h"

/// The static data of a game: `game->Get<IDictProvider>()->D()`. It is ready with the first file, and follows
/// the server to newer ones.
class DictManager final : public GameManager, public IDictProvider, public IGameAssetProvider {
 public:
  using GameManager::GameManager;

  const Dicts& D() const override;
  const Ref<DictWrappersStorage>& WrappersStorage() const override { return _wrappersStorage; }

  Row<protocol::dic::AssetDic> GetAsset(const std::string& assetId) const override;
  std::string GetAssetPath(const std::string& assetId) const override;
  /// Whether the game server has this module, by its number.
  bool CheckSupportedService(int32_t moduleId);

 private:
  void Start() override;
  void End() override;
  void NotifyDictChanged();
  void ConfigureApp();

  Feature<DictModel, DictEvents, DictController> _feature;
  Ref<DictWrappersStorage> _wrappersStorage;
  bool _isConfigured = false;
  std::optional<std::string> _supportedServices;
};
