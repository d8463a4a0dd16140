/*
 * Implements the window-opening calls of the collections manager, with both list variants sharing
 * one private helper.
 */
#pragma once

#include "session/managers/CollectionsManager.h"

/// The body of `CollectionsManager`: it opens the windows.
class Collections final : public CollectionsManager {
 public:
  using CollectionsManager::CollectionsManager;

  void ShowOwnCollectionsWindow(std::function<bool(const CollectionData&)> filter) override;
  void ShowCollectionsWindow(Ref<UserData> owner) override;
  void ShowCollectionInfoWindow(uint32_t collectionId, uint32_t rank) override;

 private:
  // An empty filter leaves nothing out; the owner may be the logged-in user.
  void ShowWindow(Ref<UserData> owner, std::function<bool(const CollectionData&)> filter);
};
