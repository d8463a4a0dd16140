#pragma once

#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "data/collections/CollectionData.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/OwnedModel.h"
#include "session/collections/CollectionMaterials.h"
#include "ui/lists/GenericListElement.h"
#include "ui/tabs/TabBarItemData.h"

class IGame;
namespace protocol::collections {
class ProtoGetUserCollectionsAns;
}

/// What a list's row shows of a collection.
class CollectionListElementArgs final : public GenericListElementArgs {
 public:
  Ref<::CollectionData> CollectionData;
  Ref<UserData> Owner;
  /// Whether the owner looks at it himself.
  bool SameUser = false;
  /// How much the owner has of what the next rank takes, up to 1; 0 for others' collections.
  float Progress = 0;
  Event<> DataChangedEvent;
  Callback<void(Ref<CollectionListElementArgs>)> ClickEventHandler;
};

/// One player's collections: all that the static data has, each with his rank.
class CollectionsModel final : public OwnedModel {
 public:
  using Elements = std::vector<Ref<CollectionListElementArgs>>;
  using Collections = std::vector<Ref<CollectionData>>;

  /// `owner`: whose collections they are. `loggedUser`: who looks at them.
  CollectionsModel(Ref<IGame> game, Ref<UserData> owner, Ref<UserData> loggedUser);
  ~CollectionsModel() override;
  void Dispose() override;

  /// All of them, in the order of the static data; empty before the server has told of them.
  const Collections& All() const { return _collections; }
  /// None for an unknown id.
  Ref<CollectionData> GetCollection(uint32_t collectionId) const;

  // Rows of lists, sorted.

  const Elements& GetAllCollections() const { return _allElements; }
  const Elements& GetCollections(uint32_t categoryId) const;
  /// The categories, behind one for all.
  std::vector<Ref<TabBarItemData<>>> GetTabBarData() const;
  /// How many of them the owner has at their last rank.
  static int32_t GetAcquiredCollectionsWhitMaxLevelCount(const Elements& elements);
  void ClearCallbacks();

  /// What the requirement takes, with what the player has of it.
  CollectionMaterials GetMaterials(uint32_t requirementId) const;
  /// How much of it the player has, up to 1.
  float GetProgress(uint32_t requirementId) const;

  // ---- For the controller.

  /// Again after a lost line: the same objects get their ranks.
  void PopulateModel(const protocol::collections::ProtoGetUserCollectionsAns& answer);
  /// How far each next rank is; whose row changes is told.
  void RecalculateProgress();

 private:
  void MakeElements();
  /// One that a rank takes: a look, if the medal brings one.
  void AddMedal(uint32_t medalId, CollectionMaterials& materials) const;

  Ref<IGame> _game;
  Collections _collections;
  Elements _allElements;
  std::unordered_map<uint32_t, Elements> _byCategory;
};

class CollectionsEvents final : public AbstractMVCEvents {
 public:
  /// One has gone up a rank.
  Event<> UserCollectionImprovedEvent;
  /// The player's items or medals have changed, and with them what he lacks for a rank.
  Event<> DependenciesChangedEvent;
};
