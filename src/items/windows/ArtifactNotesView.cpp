/*
 * Shows what is special about an item as rows of an icon and a text. Five kinds of change to the
 * item lead to HandleDataChanged, which builds the whole list anew instead of altering single
 * rows. Without an item, or with nothing to note, the content is hidden.
 */
#include "items/windows/ArtifactNotesView.h"

#include "data/items/InventorySlots.h"
#include "framework/locale/GameLocalization.h"

void ArtifactNoteView::Show(const std::string& icon, const std::string& text) {
  _icon->SetName(icon);
  _text->SetText(text);
}

void ArtifactNotesView::StartListenEvents(const Ref<ArtifactData>& artifact) {
  for (const auto event : {&ArtifactData::IsFavoriteChangedEvent, &ArtifactData::IsFreshChangedEvent,
                           &ArtifactData::IsFreshWatchedChangedEvent,
                           &ArtifactData::IsMostPowerfulChangedEvent, &ArtifactData::SlotIdChangedEvent}) {
    ListenToData(artifact, event, {this, &ArtifactNotesView::HandleDataChanged});
  }
}

void ArtifactNotesView::HandleDataChanged() {
  // The list is emptied before its rows are destroyed, so AddNote starts from nothing and _notes
  // keeps no destroyed row.
  for (const auto& note : std::exchange(_notes, {})) {
    note->GetObject().Destroy();
  }
  if (const auto& artifact = Data()) {
    // The order of the calls is the order of the rows: a worn favourite gets the favourite note
    // first, then the equipped one.
    AddNote(artifact->IsFavorite(), _favIcon, "ARTIFACT_NOTE/FAVORITE");
    AddNote(artifact->IsFresh(), _freshIcon, "ARTIFACT_NOTE/FRESH");
    AddNote(artifact->IsMostPowerful(), _bestIcon, "ARTIFACT_NOTE/MOST_POWERFUL");
    AddNote(ArtifactDataUtils::IsInEquip(*artifact), _equippedIcon, "ARTIFACT_NOTE/EQUIPPED");
  }
  _content->SetActive(!_notes.empty());
}

void ArtifactNotesView::AddNote(bool isTrue, const std::string& icon, const char* key) {
  if (isTrue) {
    _notes.push_back(_noteViewTemplate.Make(_notesCont.Get()));
    _notes.back()->Show(icon, GameLocalization::GetValue(key));
  }
}

COMPONENT(ArtifactNoteView);
COMPONENT(ArtifactNotesView);
