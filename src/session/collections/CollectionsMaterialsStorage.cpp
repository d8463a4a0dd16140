/*
 * Builds a reverse index from items and medals to the collections whose ranks take them. `Init()`
 * walks through the ranks of each collection and files their materials; `Find()` then picks one
 * rank for each collection by the player's current rank, so its answer follows a rank increase
 * without a new `Init()`.
 */
#include "session/collections/CollectionsMaterialsStorage.h"

#include <algorithm>

#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/requirements/RequirementsManager.h"

void CollectionsMaterialsStorage::Init(const IGame& game, const CollectionsModel::Collections& collections) {
  const auto requirements = game.Get<RequirementsManager>();
  for (const auto& collection : collections) {
    for (uint32_t rank = 1; rank <= collection->MaxRank(); ++rank) {
      const auto row = collection->CollectionDicGroup()->GetCollectionRanksDic(rank);
      const auto requirement = row ? requirements->GetRequirementDic(row->requirement_id()) : nullptr;
      if (!requirement) {
        continue;
      }
      for (const auto& material : requirement->materials()) {
        const auto& params = material.params();
        if (material.reward_id() == protocol::consts::REMOVE_MATERIAL) {
          // Kinds of items, each with a count.
          for (int i = 0; i < params.size(); i += 2) {
            Add(_artikuls[params[i]], collection, rank);
          }
        } else if (material.reward_id() == protocol::consts::RESET_MEDALS_REWARD) {
          for (const uint32_t medalId : params) {
            Add(_medals[medalId], collection, rank);
          }
        }
      }
    }
  }
}

void CollectionsMaterialsStorage::Add(std::vector<Use>& uses, const Ref<CollectionData>& collection,
                                      uint32_t rank) {
  // Comparing with the last entry is enough because `Init()` finishes one collection before the
  // next. Its rising ranks also keep `ranks` sorted, which the search in `Find()` needs.
  if (uses.empty() || uses.back().collection != collection) {
    uses.push_back({collection, {}});
  }
  uses.back().ranks.push_back(rank);
}

CollectionRow::Ranks CollectionsMaterialsStorage::Find(const Uses& uses, uint32_t id) {
  CollectionRow::Ranks ranks;
  const auto found = uses.find(id);
  if (found != uses.end()) {
    for (const Use& use : found->second) {
      // Finds the first rank above the current one. With ranks 2, 5 and 7, a current rank of 2
      // gives 5, and 7 gives 7 again, as nothing follows.
      const auto next = std::ranges::upper_bound(use.ranks, use.collection->CurrentRank());
      ranks.emplace_back(use.collection->CollectionId(), next == use.ranks.end() ? use.ranks.back() : *next);
    }
  }
  return ranks;
}
