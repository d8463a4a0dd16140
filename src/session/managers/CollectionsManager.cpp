/*
 * Builds the collections for a player and runs their controller, but is ready without waiting for
 * it. Once `InitEvent` comes, `HandleInit` fills the materials from the model.
 */
#include "session/managers/CollectionsManager.h"

#include "session/user/UserManager.h"

void CollectionsManager::Start() {
  const auto manager = Game()->Get<UserManager>();
  const auto player = manager ? manager->User() : Ref<UserData>();
  if (!player) {
    ReportReady();
    return;
  }
  _model = Make<CollectionsModel>(Game(), player, player);
  _events = Make<CollectionsEvents>();
  _controller = Make<CollectionsController>(_model, _events);
  // Must come before `Run`, or an early `InitEvent` would leave the materials unfilled.
  Listen(_events, &CollectionsEvents::InitEvent, {this, &CollectionsManager::HandleInit});
  _controller->Run();
  // Nothing at the start needs them.
  ReportReady();
}

void CollectionsManager::End() {
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
  _model = nullptr;
  _events = nullptr;
}

void CollectionsManager::HandleInit() { _materials->Init(*Game(), _model->All()); }
