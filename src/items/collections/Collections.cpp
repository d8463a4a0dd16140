/*
 * Opens the collection windows for the manager. Both list calls meet in `ShowWindow`, which packs
 * the owner, the logged-in user and the filter into arguments, while the info window gets the
 * manager's controller directly.
 */
#include "items/collections/Collections.h"

#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "items/collections/CollectionInfoWindow.h"
#include "items/collections/CollectionsWindow.h"
#include "ui/windows/PopupController.h"

namespace {

// The initializer does the work: it registers the class during static initialization, without an
// explicit call.
const bool IS_KNOWN = GameManagers::Add<CollectionsManager, Collections>("CollectionsManager");

}  // namespace

void Collections::ShowOwnCollectionsWindow(std::function<bool(const CollectionData&)> filter) {
  ShowWindow(Model()->User(), std::move(filter));
}

void Collections::ShowCollectionsWindow(Ref<UserData> owner) { ShowWindow(std::move(owner), {}); }

void Collections::ShowWindow(Ref<UserData> owner, std::function<bool(const CollectionData&)> filter) {
  const auto args = Make<CollectionsWindowArgs>();
  args->Owner = std::move(owner);
  // The window compares this with the owner to choose its controller.
  args->LoggedUser = Model()->User();
  args->CustomFilter = std::move(filter);
  IApp::Instance().PopupController().Show<CollectionsWindow>(args);
}

void Collections::ShowCollectionInfoWindow(uint32_t collectionId, uint32_t rank) {
  CollectionInfoWindow::Show(Controller(), collectionId, rank);
}
