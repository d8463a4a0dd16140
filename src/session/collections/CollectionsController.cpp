/*
 * Loads the player's collections, asks the server to raise a rank and keeps the progress current.
 * The first answer fills the model and completes the initialization. After that, changes in the
 * inventory or the medals lead to a new calculation and then to `DependenciesChangedEvent`, so
 * listeners find the new numbers in the model.
 */
#include "session/collections/CollectionsController.h"

#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/bus/CollectionsScope.h"
#include "framework/EventBus.h"
#include "net/services/CollectionsService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModCollections.pb.h"
#include "session/inventory/InventoryEvents.h"
#include "session/managers/InventoryManager.h"
#include "session/managers/MedalsManager.h"

namespace {

Ref<CollectionsService> Collections() { return ServiceFactory::GetService<CollectionsService>(); }

}  // namespace

void CollectionsController::HandleRun() {
  const auto game = Game::Instance();
  if (const auto inventory = game->Get<InventoryManager>()) {
    Listen(inventory->Events(), &InventoryEvents::InventoryChangedEvent,
           {this, &CollectionsController::HandleDependenciesChanged});
  }
  if (const auto medals = game->Get<MedalsManager>(); medals && medals->Events()) {
    Listen(medals->Events(), &MedalsEvents::MedalAddedEvent,
           {this, &CollectionsController::HandleDependenciesChanged});
    Listen(medals->Events(), &MedalsEvents::MedalRemovedEvent,
           {this, &CollectionsController::HandleDependenciesChanged});
  }
}

void CollectionsController::RequestFirstData() {
  AddRequestToken(Collections()->GetUserCollections(Model()->User()->UserId()))
      ->AddResultHandler({this, &CollectionsController::HandleCollections});
}

void CollectionsController::HandleCollections(
    AnswerToken<protocol::collections::ProtoGetUserCollectionsAns>& token) {
  Model()->PopulateModel(*token.Result());
  // Only the first answer completes the initialization; a later one is announced as a change.
  IsInit() ? Events()->DependenciesChangedEvent() : CompleteInit();
}

void CollectionsController::ImproveUserCollection(const Ref<CollectionData>& collection) {
  if (IsImproving()) {
    return;
  }
  // The busy token is what `IsImproving()` reports, so further presses are ignored while the
  // request runs. The collection goes along to the handler, as the handler reads only the error
  // code from the answer.
  AddBusyRequestToken(Collections()->ImproveUserCollection(collection->CollectionId()))
      ->AddResultHandler({this, &CollectionsController::HandleImproved, collection});
}

void CollectionsController::HandleImproved(
    AnswerToken<protocol::collections::ProtoImproveUserCollectionAns>& token,
    const Ref<CollectionData>& collection) {
  // A negative code means refusal: the rank stays, and no event is raised here.
  if (token.Result()->error_code() < 0) {
    return;
  }
  // The rank is raised locally, without loading the collections again. It has to come before the
  // calculation, and both before the events, or listeners would read the old state.
  collection->IncreaseRank();
  Model()->RecalculateProgress();
  Events()->UserCollectionImprovedEvent();
  EventBus::Instance().CollectionsScope->CollectionImprovedEvent.Publish(
      [&](auto& args) { args.CollectionData = collection; });
}

void CollectionsController::HandleDependenciesChanged() {
  // Before the first answer the model has no elements, so this calculates nothing.
  Model()->RecalculateProgress();
  Events()->DependenciesChangedEvent();
}
