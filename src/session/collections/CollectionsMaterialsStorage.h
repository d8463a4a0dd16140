#pragma once

#include <unordered_map>

#include "data/info/InformationRows.h"
#include "session/collections/CollectionsModel.h"

/// Which collections take an item or a medal. Empty until the server has told of the player's collections.
class CollectionsMaterialsStorage final : public Object {
 public:
  void Init(const IGame& game, const CollectionsModel::Collections& collections);

  // Each collection with the next rank that needs it, or the last that did.

  CollectionRow::Ranks GetArtikulCollections(uint32_t artikulId) const { return Find(_artikuls, artikulId); }
  CollectionRow::Ranks GetMedalCollections(uint32_t medalId) const { return Find(_medals, medalId); }

 private:
  struct Use {
    Ref<CollectionData> collection;
    /// In ascending order.
    std::vector<uint32_t> ranks;
  };
  using Uses = std::unordered_map<uint32_t, std::vector<Use>>;

  static void Add(std::vector<Use>& uses, const Ref<CollectionData>& collection, uint32_t rank);
  static CollectionRow::Ranks Find(const Uses& uses, uint32_t id);

  Uses _artikuls;
  Uses _medals;
};
