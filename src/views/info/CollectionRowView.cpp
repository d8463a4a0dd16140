/*
 * Shows a title and, below it, one view for each collection of the row that the model knows. The
 * views made are kept in `_instances`, so that the next change of data can destroy them before it
 * makes new ones.
 */
#include "views/info/CollectionRowView.h"

#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "session/managers/CollectionsManager.h"

COMPONENT(CollectionRowView);

void CollectionRowView::HandleDataChanged() {
  TitleRowView::HandleDataChanged();
  for (const auto& view : std::exchange(_instances, {})) {
    view->GetObject().Destroy();
  }
  const auto row = As<CollectionRow>(Data());
  const auto model = Game::Instance()->Get<CollectionsManager>()->Model();
  // Without a fitting row or a model the title stays and the list is left empty.
  if (!row || !model) {
    return;
  }
  for (const auto& [id, rank] : row->CollectionsWithRank) {
    if (const auto collection = model->GetCollection(id)) {
      const auto view = _collectionViewTemplate.Make(_content.Get());
      view->SetIgnoreAchieved(true);
      view->SetInfo(collection, row->User, rank);
      _instances.push_back(view);
    }
  }
}
