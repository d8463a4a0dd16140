#pragma once

#include <functional>

#include "framework/app/GameManager.h"
#include "session/collections/CollectionsController.h"
#include "session/collections/CollectionsMaterialsStorage.h"

/// The player's collections. Its model and controller aren't there without a player, as in the tutorial.
class CollectionsManager : public GameManager {
 public:
  using GameManager::GameManager;

  const Ref<CollectionsModel>& Model() const { return _model; }
  const Ref<CollectionsEvents>& Events() const { return _events; }
  const Ref<CollectionsController>& Controller() const { return _controller; }
  /// Always there.
  const Ref<CollectionsMaterialsStorage>& MaterialsStorage() const { return _materials; }

  /// The player's, or those that the filter lets through.
  virtual void ShowOwnCollectionsWindow(std::function<bool(const CollectionData&)> = {}) {
    NotBuilt(__func__);
  }
  virtual void ShowCollectionsWindow(Ref<UserData> /*owner*/) { NotBuilt(__func__); }
  virtual void ShowCollectionInfoWindow(uint32_t /*collectionId*/, uint32_t /*rank*/) { NotBuilt(__func__); }

 protected:
  void Start() override;
  void End() override;

 private:
  void HandleInit();

  Ref<CollectionsModel> _model;
  Ref<CollectionsEvents> _events;
  Ref<CollectionsController> _controller;
  const Ref<CollectionsMaterialsStorage> _materials = Make<CollectionsMaterialsStorage>();
};
