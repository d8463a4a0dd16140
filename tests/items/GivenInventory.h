/*
 * Builds the inventory part of a game from dictionary rows given as text and lets tests fill slots
 * directly. Put goes through the same slot changes that the model parses, and the controller is
 * reached through a small manager registered in the game. Tests that expect a reaction to an
 * altered item raise the matching event through Events themselves.
 */
#pragma once

#include "data/caches/ArtifactCache.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "items/inventory/InventoryActionsMiddleware.h"
#include "protocol/Common.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"

/// A running game in which the player has just the items that a test gives him, without a server.
class GivenInventory {
 public:
  // The cache needs the user and the tables, and the model needs all three. The manager is added
  // to the game last, when its model and controller are set.
  explicit GivenInventory(const std::string& rows) : tables(Make<GivenDicts>(rows)) {
    const auto record = std::make_shared<protocol::UserInfo>();
    record->set_level(10);
    user = Make<UserData>(record);
    artifacts = Make<ArtifactCache>(user, tables);
    model = Make<InventoryModel>(tables, artifacts, user);
    game->Add<IDictProvider>(tables);
    manager->model = model;
    manager->controller = Make<InventoryController>(
        model, manager->Events(), Make<InventoryActionsMiddleware>(model, Ref<Payer>()), nullptr);
    game->Add<InventoryManager>(manager);
  }
  GivenInventory(const GivenInventory&) = delete;
  // The controller is disposed before the model it was made with, and the global game is cleared
  // for the next test.
  ~GivenInventory() {
    manager->controller->Dispose();
    model->Dispose();
    Game::SetInstance({});
  }

  /// What the server tells of a slot; packed bonuses in the order of the skills' ids. Kind 0 frees it.
  SlotChange Change(int32_t slot, uint32_t kind, const std::vector<uint32_t>& skills = {}) {
    if (kind == 0) {
      return {slot, {}, {}};
    }
    const auto record = std::make_shared<protocol::ArtifactInfo>();
    // Each item gets a new id, starting at 1, even if its change is never parsed.
    record->set_art_id(++lastId);
    record->set_artikul_id(kind);
    record->mutable_skills()->mutable_user_skills()->Add(skills.begin(), skills.end());
    return {slot, record, {}};
  }
  /// The item that lies there now; it isn't new.
  Ref<ArtifactData> Put(int32_t slot, uint32_t kind, const std::vector<uint32_t>& skills = {}) {
    model->ParseSlotChanges({Change(slot, kind, skills)});
    return model->GetArtifactBySlotId(slot);
  }
  const Ref<InventoryEvents>& Events() const { return manager->Events(); }

  Ref<SmallGame> game = SmallGame::Run();
  Ref<GivenDicts> tables;
  Ref<UserData> user;
  Ref<ArtifactCache> artifacts;
  Ref<InventoryModel> model;
  uint64_t lastId = 0;

 private:
  // Returns the model and controller that the constructor above puts into its public fields.
  class Manager final : public InventoryManager {
   public:
    using InventoryManager::InventoryManager;
    Ref<InventoryModel> Model() const override { return model; }
    Ref<InventoryController> Controller() const override { return controller; }

    Ref<InventoryModel> model;
    Ref<InventoryController> controller;
  };

 public:
  // Must stay below game, which it is made with, and below the class it names.
  Ref<Manager> manager = Make<Manager>(game);
};
