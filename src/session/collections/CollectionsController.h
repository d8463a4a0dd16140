#pragma once

#include "framework/AbstractController.h"
#include "session/collections/CollectionsModel.h"

namespace protocol::collections {
class ProtoImproveUserCollectionAns;
}

/// The player's: `game->Get<CollectionsManager>()->Controller()`.
class CollectionsController final : public AbstractController<CollectionsModel, CollectionsEvents> {
 public:
  using AbstractController::AbstractController;

  /// To its next rank, for what that takes. One at a time: another press would pay for the rank after it.
  void ImproveUserCollection(const Ref<CollectionData>& collection);
  bool IsImproving() const { return IsBusy(); }

 private:
  void HandleRun() override;
  void RequestFirstData() override;
  void HandleCollections(AnswerToken<protocol::collections::ProtoGetUserCollectionsAns>& token);
  void HandleImproved(AnswerToken<protocol::collections::ProtoImproveUserCollectionAns>& token,
                      const Ref<CollectionData>& collection);
  void HandleDependenciesChanged();
};
