/*
 * Shows the decorations of a player's isle, one view for each decoration id. The mediator listens
 * to the isle's events, turns ids into dictionary rows and hands those to the component, which
 * makes the views from a template and keeps them in a map. A change of the whole isle information
 * clears that map and fills it again, while single additions and removals touch one entry.
 */
#include "world/isles/IsleDecorationsView.h"

#include "data/rows/DicIslesExt.h"
#include "data/tables/DictExt.h"
#include "framework/Debug.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/ModWorld.pb.h"

COMPONENT(world::IsleDecorationsView);

namespace world {

void IsleDecorationsView::AddDecoration(const protocol::dic::IsleDecorationsDic& row) {
  // Indexing creates an empty slot for a new id, and `view` refers to that slot, so the assignment
  // below fills the map itself. An id already shown keeps its view.
  auto& view = _decorationsById[row.decoration_id()];
  if (view) {
    Debug::LogWarning("IsleDecorationsView already contains decoration with id: {0}, skip it",
                      row.decoration_id());
    return;
  }
  view = _decoration.Make(*this);
  view->SetAssetId(IsleDecorationsDicExt::GetAnimationAssetId(row));
  view->SetInteractable(false);
}

void IsleDecorationsView::RemoveDecoration(uint32_t id) {
  const auto found = _decorationsById.find(id);
  if (found == _decorationsById.end()) {
    Debug::LogWarning("IsleDecorationsView does not contains decoration with id: {0}, skip removing it", id);
    return;
  }
  found->second->GetObject().Destroy();
  _decorationsById.erase(found);
}

void IsleDecorationsView::Clear() {
  // The map is emptied before the first object is destroyed, so it never holds views that are
  // already gone.
  for (const auto& [id, view] : std::exchange(_decorationsById, {})) {
    view->GetObject().Destroy();
  }
}

Ref<Object> IsleDecorationsView::MakeMediator(const UserIsle& isle) {
  return Make<IsleDecorationsViewMediator>(Ref<IsleDecorationsView>(this), isle.Model(), isle.Events(),
                                           isle.Controller());
}

void IsleDecorationsViewMediator::SetupView(const Ref<IsleDecorationsView>& view) {
  Listen(Events(), &UserIsleEvents::DecorationAddedEvent, {this, &IsleDecorationsViewMediator::Add});
  // Removal needs no more than the id and goes straight to the view; an addition passes through
  // `Add` to find its row.
  Listen(Events(), &UserIsleEvents::DecorationRemovedEvent, {view, &IsleDecorationsView::RemoveDecoration});
  Listen(Events(), &UserIsleEvents::IsleInformationChangedEvent,
         {this, &IsleDecorationsViewMediator::ShowAll});
  ShowAll();
}

void IsleDecorationsViewMediator::ShowAll() {
  // Without this, ids still shown would be refused as duplicates and vanished ones would stay. An
  // isle without information ends up bare.
  View()->Clear();
  if (const auto& information = Model()->IsleInformation()) {
    for (const uint32_t id : information->decoration_ids()) {
      Add(id);
    }
  }
}

void IsleDecorationsViewMediator::Add(uint32_t id) {
  // An unknown one has been reported.
  if (const auto row = DictExt::GetIsleDecorationsDic(Model()->Dictionaries(), id)) {
    View()->AddDecoration(*row);
  }
}

}  // namespace world
