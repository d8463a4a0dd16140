/*
 * Looks up the collections that take a medal and either hands them to the row view or hides it.
 * Both public functions go through `RenderRow` and differ only in the title.
 */
#include "views/info/CollectionRowHelper.h"

#include "data/player/UserData.h"
#include "data/tables/DictWrappers.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "session/managers/CollectionsManager.h"
#include "session/user/UserManager.h"
#include "views/info/CollectionRowView.h"

namespace {

void RenderRow(CollectionRowView& view, const MedalDicWrapper& medal, std::string title) {
  const auto game = Game::Instance();
  auto collections = game->Get<CollectionsManager>()->MaterialsStorage()->GetMedalCollections(medal.Id());
  view.GetObject().SetActive(!collections.empty());
  // With no collections the view is only hidden and keeps its former data. The emptiness checks
  // must come before the move below, which gives the list away.
  if (!collections.empty()) {
    const auto row = Make<CollectionRow>(std::move(collections), game->Get<UserManager>()->User());
    row->Title = std::move(title);
    view.SetData(row);
  }
}

}  // namespace

void CollectionRowHelper::RenderMedalCollectionRow(CollectionRowView& row, const MedalDicWrapper& medal) {
  RenderRow(row, medal, GameLocalization::GetValue("MEDAL/COLLECTION_ANNOTATION"));
}

void CollectionRowHelper::RenderAprCollectionRow(CollectionRowView& row, const MedalDicWrapper& medal) {
  RenderRow(row, medal, "");
}
