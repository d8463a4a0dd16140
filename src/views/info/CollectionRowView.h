#pragma once

#include "views/collections/CollectionView.h"
#include "views/info/TitleRowView.h"

/// A `CollectionRow`: the collections that take an item or a medal.
class CollectionRowView final : public TitleRowView {
 private:
  void HandleDataChanged() override;

  Template<CollectionView> _collectionViewTemplate{"_collectionViewTemplate"};
  Authored<SceneObject> _content{"_content"};
  std::vector<Ref<CollectionView>> _instances;
};
