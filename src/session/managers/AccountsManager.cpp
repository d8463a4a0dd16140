/*
 * Keeps the `AccountsModel` for as long as the game runs: `Start` builds it if there is a player,
 * `End` disposes of it.
 */
#include "session/managers/AccountsManager.h"

#include "data/tables/IDictProvider.h"
#include "session/accounts/AccountsModel.h"
#include "session/user/UserManager.h"

void AccountsManager::BuildModel() {
  const auto player = Game()->Get<UserManager>();
  // A game in a test may go without.
  if (const auto user = player ? player->User() : Ref<UserData>()) {
    _model = Make<AccountsModel>(Game()->Get<IDictProvider>(), user);
  }
}

void AccountsManager::Start() {
  BuildModel();
  ReportReady();
}

void AccountsManager::End() {
  // The field is emptied first, so `Model()` gives none during `Dispose`.
  if (const auto model = std::exchange(_model, {})) {
    model->Dispose();
  }
}
